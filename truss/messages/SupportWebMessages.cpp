// The webs that meet the bearing pins. Angles are degrees from the vertical.
#include <cmath>

#include "Builders.h"
#include "truss/geometry/Angles.h"
#include "truss/geometry/StarterWebLimits.h"
#include "truss/geometry/WebAngles.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/selection/EndWebs.h"

namespace trelvapi {

using platform::format;

namespace {

// The sign is taken from the two numbers, so one wording serves a lower and an upper limit: 58
// against a limit of 55 is joined by " > ", 21.4 against 25 by " < ".
MessageText StarterWebAngleText(const MessageContext& context, const StarterWebFailure& failure) {
    return context.text(textEndWeb) + " " + format(failure.web, "00") + " " +
           context.text(failure.hasRange ? textWebOutOfRange : textWebTooSteep) + " " +
           format(failure.angle, "00.0") + (failure.angle < failure.limit ? " < " : " > ") +
           format(failure.limit, "00.0");
}

// The distance from a pressed tube's axis to its edge.
double halfWidthOfTube(double diameter) {
    constexpr double neverClears = 198;  // inches, for a size that cannot be pressed
    // A size without a pressed width counts as 198 / 2 = 99 inches from axis to edge, which makes
    // the computed reach very large instead of leaving the web out.
    return pressedTubeWidth(diameter).value_or(neverClears) / 2;
}

// The distance from the pin of a web to the face of the support that the web passes.
double pinToSupportFace(const MessageContext& context, WebSlot slot) {
    const End end = endOf(slot);
    const double offset = context.bearings.BearingOffset[end];
    // The offset is measured from the inner pin, so the inner web, or the web of a single pin,
    // needs its sign turned and nothing more. The outer web passes the other face. With a support
    // of 4 inches, an offset of -1 and pins 2 apart, the inner web has 1 inch to its face and the
    // outer one 4 - 1 - 2 = 1.
    if (slot == innerSlot(end) || !context.input[end].DoublePinFlag) return -offset;
    // The member one step outward from the bearing member spans the two pins. Its length runs
    // along the chord, so the cosine of the slope makes it a horizontal spacing.
    const int betweenPins = context.index.BearingMember[end] - inward(end);
    const double spacing =
        context.model.MemberLength[betweenPins] * std::cos(endSlope(context.job.chords, Chord::top, end));
    return context.input[end].SupportWidth + offset - spacing;
}

// How high a pin lies above the support, square to the chord: as high as the clip holds it, or as the chord
// itself does.
double pinHeight(const MessageContext& context, End end) {
    const BearingClipRecord& clip = context.input.BearingClipRecords[end];
    const SeriesProperties& series = context.properties.Series;
    // The higher of the two governs, and the reinforcement lies below either, so its depth is
    // added after the choice. A rotation distance of 2 at 30 degrees lifts the pin 1.0; against
    // 1.5 - 0.75 = 0.75 for the chord, 1.0 counts, and 1.5 of added wood makes 2.5.
    return std::max(clip.RotationDistance * std::sin(radiansOf(clip.RotationAngle)),
                    series.ChordDepth - series.PinDepth) +
           context.properties.ChordReinforcementSections[end].Depth;
}

// How far below the top of the support the edge of a web passes its face.
double reachIntoSupport(const MessageContext& context, WebSlot slot, double diameter, double degrees) {
    const End end = endOf(slot);
    const double toFace = pinToSupportFace(context, slot);
    const double angle = radiansOf(degrees);
    const double slope = radiansOf(EndSlopeDegrees(context.job.chords, slot));
    // The tube's edge lies half a width over the cosine beside its axis, measured level. Dividing
    // the whole level distance by the tangent turns it into a drop: half a width of 0.5 at 45
    // degrees and 1 inch to the face give (0.707 + 1) / 1 = 1.707 below the pin.
    const double belowPin = (halfWidthOfTube(diameter) / std::cos(angle) + toFace) / std::tan(angle);
    // The pin height is square to the chord, so it is divided by the cosine to make it vertical,
    // and the last term allows for the slope between pin and face. On a level chord with the pin 1
    // inch up, a drop of 1.707 leaves a reach of 0.707. A negative result means the edge passes
    // above the support.
    return belowPin - pinHeight(context, end) / std::cos(slope) + std::tan(slope) * toFace;
}

// Adds the texts about the clearance at a clip with a centred pin.
void SupportClearanceTexts(const MessageContext& context, End end, MessageLines& lines) {
    const SupportWebs slots = FindSupportWebs(context.model, end);
    const ByWebSlot<double> angles = GetSupportWebAngles(context.model, slots);
    const ByWebSlot<double> diameters =
        GetSupportWebDiameters(context.properties, context.tables.Webs, slots);
    for (WebSlot slot : allWebSlots) {
        if (!slots[slot]) continue;
        const double reach = reachIntoSupport(context, slot, diameters[slot], angles[slot]);
        // An edge that just touches the top of the support, with a reach of 0, still clears it.
        if (reach <= 0) continue;
        MessageText line = context.text(textSupportOfWeb[end]) + " ";
        if (context.input[end].DoublePinFlag)
            line += context.text(slot == innerSlot(end) ? textInnerWeb : textOuterWeb) + " ";
        line += withLength(context, textWebRunsIntoSupport, reach, context.units.DecimalMask(2));
        // The list is named here because bStarterWebWarnings returns these lines together with the
        // angle failures, which leave the list open.
        lines.emplace_back(line, MessageList::cautions);
    }
}

// The order of the tests matters. Both webs must be large before anything is reported, so 7 beside
// 4 passes. Then a 7 conflicts at any angle, while 19 and 20 conflict with each other or
// themselves only in a narrow opening. Pairs such as 5 and 6 pass.
std::optional<TextId> bSupportWebPairConflict(const MessageContext& context, int web, int nextWeb) {
    constexpr int largestTube = 7;
    constexpr double narrowOpening = 45;
    const auto materialOf = [&](int which) {
        return context.properties.WebMaterialTable[context.tables.Webs[which].MaterialRow].WebMaterialID;
    };
    const auto angleOf = [&](int which) {
        return MemberAngle(context.model, context.model.MemberNodes[which].start,
                           context.model.MemberNodes[which].end);
    };
    const auto isHeavy = [](int material) { return material == 19 || material == 20; };
    const auto isLarge = [&](int material) {
        return (material >= 5 && material <= largestTube) || isHeavy(material);
    };

    const int one = materialOf(web), two = materialOf(nextWeb);
    if (!isLarge(one) || !isLarge(two)) return std::nullopt;
    if (one == largestTube || two == largestTube) return textLargeWebsAtPin;
    // Both angles are from the vertical, so their sum is the opening between the webs: 20 and 25
    // degrees make 45, which still counts as narrow.
    if (isHeavy(one) && isHeavy(two) && angleOf(web) + angleOf(nextWeb) <= narrowOpening)
        return textNarrowWebsAtPin;
    return std::nullopt;
}

// What the clip asks of the forked ends of its web, if the web lacks it.
std::optional<TextId> CheckEndWebDetails(const TrussInput& input, End end, const WebDesign& web) {
    // The two tests are not opposites: the first group of clips objects if either flag is 0, the
    // second only if both are 1. A web with flags 1 and 0 is therefore reported with clip 606 but
    // not with 602.
    const int first = web.SideFlag[End::left], second = web.SideFlag[End::right];
    if (hasClip(input, end, {606, 607}) && (first == 0 || second == 0)) return textWebNeedsSpecialEnds;
    if (hasClip(input, end, {602, 603, 608, 609}) && first == 1 && second == 1) return textWebHasSpecialEnds;
    return std::nullopt;
}

}  // namespace

MessageLines bStarterWebWarnings(const MessageContext& context) {
    MessageLines lines;
    for (End end : bothEnds) {
        if (!context.input[end].IsTopChordBearing) continue;
        if (context.input.BearingClipRecords[end].Style == ClipStyle::centredPin)
            SupportClearanceTexts(context, end, lines);
        const StarterWebCheck check = CheckStarterWebAngleLimits(
            context.input, context.job.chords, context.properties, context.model, context.tables.Webs, end);
        for (const std::optional<StarterWebFailure>& failure : check.failures) {
            if (failure) lines.push_back(StarterWebAngleText(context, *failure));
        }
    }
    return lines;
}

// A cantilever on one pin of its bottom chord has two webs in that pin's rout.
MessageLines bDoublePinWebWarnings(const MessageContext& context) {
    if (!isRoutedSeries(context.input.Series)) return {};
    MessageLines lines;
    for (End end : bothEnds) {
        const TrussEndInput& support = context.input[end];
        if (support.DoublePinFlag || support.IsTopChordBearing || !support.EndIsCantilevered()) continue;
        const MembersAtNode& webs = context.model.NodeWebMembers[context.model.SupportNodes[end].pin];
        // The pair test needs a web on both sides of the pin, and the numbers are read from these
        // optionals below, so a pin with one web must be skipped first.
        if (!webs.ending || !webs.starting) continue;
        if (const auto conflict = bSupportWebPairConflict(context, *webs.ending, *webs.starting)) {
            lines.push_back(context.text(*conflict) + " " + context.text(textEndOfWebPair[end]));
        }
    }
    return lines;
}

// Concerns bottom chord bearing alone; ends that fail share one line through lineForEnds.
MessageLines bVerticalWebEndWarning(const MessageContext& context) {
    const auto lacksWeb = [&](End end) {
        return !context.input[end].IsTopChordBearing && !context.input[end].VerticalWeb &&
               hasClip(context.input, end, {202, 203, 208, 301, 302, 303});
    };
    return lineForEnds(context, askBothEnds(lacksWeb), textNoVerticalWeb);
}

MessageLines bEndWebDetailWarnings(const MessageContext& context) {
    if (!hasLowTwinChords(context.input.Series)) return {};
    MessageLines lines;
    for (End end : bothEnds) {
        if (!context.input[end].IsTopChordBearing) continue;
        for (const std::optional<int>& web : FindSupportWebs(context.model, end)) {
            // An empty slot yields no fault, which is what allows the web number to be read below
            // without another test.
            const auto fault =
                web ? CheckEndWebDetails(context.input, end, context.tables.Webs[*web]) : std::nullopt;
            if (fault) lines.push_back(replaceAll(context.text(*fault), "<WEB#>", platform::plain(*web)));
        }
    }
    return lines;
}

}  // namespace trelvapi
