/*
 * Turns the percentages that a layout's design left in run.use into one controlling part and a
 * pass or fail. partsAbove gathers the parts above a limit and largestOf picks one of them. The
 * two forms of judgeTrial store the result in run.control.controlling and DesignPasses, where the
 * functions for ratios and texts look first. The use tables must therefore be filled before a
 * trial is judged, and a stored verdict stays until the next judgement or reset.
 */
#include "ControllingCheck.h"

#include <algorithm>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/checks/ChordExtensions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/Services.h"

namespace trelvapi {
namespace {

constexpr double takenOffByCamber = 0.5;  // percent of an end piece, which a finished design cuts shorter

// The parts in the order in which the first of equal ones controls.
std::vector<ControllingPart> partsAbove(const DesignRun& run, double limit) {
    const TrussModel& model = run.mesh.model;
    const LayoutUse& use = run.use;
    std::vector<ControllingPart> parts;
    const auto rate = [&](const ControllingPart& part) {
        // A part exactly at the limit is not above it: with a limit of 100.5, a use of 100.5
        // passes and 100.51 is gathered.
        if (part.percent > limit) parts.push_back(part);
    };

    for (int web = 1; web <= model.WebMemberCount; ++web) rate({use.WebPercent[web], TrussPart::web, web});
    // The first two and the last two nodes are left out, and so are virtual ones. The four checks
    // of a pin are separate entries, so one pin can appear up to four times.
    for (int node = 3; node <= model.NodeCount - 2; ++node) {
        if (model.isVirtualNode(node)) continue;
        rate({use.PinPercent[node], TrussPart::pin, node, PinCheck::combinedLoad});
        rate({use.ParallelGrainPercent[node], TrussPart::pin, node, PinCheck::parallelToGrain});
        rate({use.CrossGrainPercent[node], TrussPart::pin, node, PinCheck::crossGrain});
        rate({use.PinBearingPercent[node], TrussPart::pin, node, PinCheck::bearing});
    }
    // One run through the member numbers covers both chords, which relies on the top chord being
    // numbered before the bottom one. The first member of the top chord and the last of the bottom
    // chord are not rated.
    for (int member = model.firstMember(Chord::top) + 1; member < model.lastMember(Chord::bottom); ++member)
        rate({use.PanelPercent[member], TrussPart::panel, member});
    return parts;
}

std::optional<ControllingPart> largestOf(const std::vector<ControllingPart>& parts) {
    if (parts.empty()) return std::nullopt;
    // max_element returns the first of equal elements, so the order in partsAbove settles a tie: a
    // web and a pin both at 101.2 give the web. The check for an empty list must come first, as
    // there would be nothing to dereference.
    return *std::ranges::max_element(parts, {}, &ControllingPart::percent);
}

bool holdsEndPiece(const TrussModel& model, int pin) {
    return std::ranges::any_of(allSegments,
                               [&](Segment segment) { return ChordEndPanelPoint(model, segment) == pin; });
}

// Where there is a cantilever at the left, its longer chord extension gives the support.
// Extensions of 24 and 0 give 24, whatever the cutoffs are; only with both at 0 does the longer
// cutoff count.
double leftSupportX(const ChordGeometry& chords) {
    const auto longerOf = [](const BySegment<double>& lengths) {
        return std::max(lengths[Segment::topLeft], lengths[Segment::bottomLeft]);
    };
    const double cantilever = longerOf(chords.CantileverChordExtension);
    return cantilever > 0 ? cantilever : longerOf(chords.ChordCutoffLength);
}

void MarkOverloadLocations(const ChordGeometry& chords, const std::vector<ControllingPart>& overloads,
                           MeshRecords& mesh) {
    const double left = leftSupportX(chords), right = left + chords.DesignSpan;
    ByEnd<bool> liesBeyond;
    for (const ControllingPart& rated : overloads) {
        // Webs and panels share the numbering of members and are placed by their start node alone,
        // while a pin is its own node. A node exactly at a support lies beyond neither end.
        const int node =
            rated.part == TrussPart::pin ? rated.number : mesh.model.MemberNodes[rated.number].start;
        if (mesh.model.NodeX[node] < left) liesBeyond[End::left] = true;
        if (mesh.model.NodeX[node] > right) liesBeyond[End::right] = true;
    }
    // Every segment is written, so a trial without overloads there also takes back the marks of an
    // earlier one.
    for (Segment segment : allSegments)
        mesh.cantilevers[segment].CantileverSkipMainLayout = liesBeyond[endOf(segment)];
}

}  // namespace

std::optional<ControllingPart> FindControllingCheck(const DesignRun& run, double limitPercent) {
    return largestOf(partsAbove(run, limitPercent));
}

double percentWithoutChordEnds(const DesignRun& run) {
    // Starts from the stored percentage, since a vibration is not among the parts that partsAbove
    // can find. The limit of 0 below then lets in each part that is used at all, and only pins at
    // the chord ends are passed over.
    const std::optional<ControllingPart>& vibration = run.control.controlling;
    double percent = vibration ? vibration->percent : 0;
    for (const ControllingPart& part : partsAbove(run, 0)) {
        if (part.part != TrussPart::pin || !holdsEndPiece(run.mesh.model, part.number))
            percent = std::max(percent, part.percent);
    }
    return percent;
}

void judgeTrial(const ChordGeometry& chords, DesignRun& run) {
    const std::vector<ControllingPart> overloads = partsAbove(run, run.control.DesignCapacityLimit);
    run.control.controlling = largestOf(overloads);
    run.mesh.model.DesignPasses = overloads.empty();
    // Called with an empty list too, as that is what clears the marks.
    MarkOverloadLocations(chords, overloads, run.mesh);
}

std::optional<double> overloadBeyondSupport(const DesignContext& context, End end) {
    // With a limit of 100.5 the top chord beyond the support may reach 101.0, so 100.9 gives no
    // overload and 101.2 does.
    const double limit = context.run.control.DesignCapacityLimit + takenOffByCamber;
    const double use = leastUseBeyondSupport(context.checks(), context.run.tables, end, limit);
    return use > limit ? std::optional(use) : std::nullopt;
}

void judgeTrial(const DesignContext& context) {
    DesignRun& run = context.run;
    judgeTrial(context.job.chords, run);
    for (const End end : bothEnds) {
        // The tables are judged first, and the ends are looked at only while the layout still
        // passes. The part stored below thus never replaces an overload found earlier, and once
        // one end fails the other is not asked about.
        if (!run.mesh.model.DesignPasses) return;
        const std::optional<double> use = overloadBeyondSupport(context, end);
        if (!use) continue;
        run.control.controlling = {*use, TrussPart::panel, EndMember(run.mesh.model, Chord::top, end)};
        run.mesh.model.DesignPasses = false;
    }
}

std::optional<ControllingPart> ControllingRatio(const DesignRun& run) {
    // The limit of 0 finds the largest use even in a layout without overloads. A layout whose
    // percentages are all 0 has no ratio.
    return run.control.controlling ? run.control.controlling : FindControllingCheck(run, 0);
}

double ControllingPercent(const DesignRun& run) {
    const std::optional<ControllingPart> part = ControllingRatio(run);
    return part ? part->percent : largestPercent;
}

std::optional<ControllingPart> roundedForTrials(std::optional<ControllingPart> part) {
    if (part) part->percent = platform::roundEven(part->percent, 2);
    return part;
}

double ratioOfTrial(const std::optional<ControllingPart>& part) {
    return part ? roundedForTrials(part)->percent : unknownRatio;
}

std::string wordsFor(const DesignContext& context, const ControllingPart& part) {
    const DesignRun& run = context.run;
    switch (part.part) {
        case TrussPart::web:
            return WebControlText(run.words, run.properties, run.tables, part.number);
        case TrussPart::panel:
            return ChordControlText(run.words, run.mesh.model, run.tables, part.number);
        case TrussPart::vibration:
            return "Vibration violation.";
        // A pin leaves the switch for the return below it, the only one that needs part.check.
        case TrussPart::pin:
            break;
    }
    return NodeControlText(run.words, context.services.messages, run.mesh.model, context.job.input,
                           run.tables, part.number, part.check);
}

std::string controlText(const DesignContext& context, const ControllingPart& part) {
    // A vibration is shown in whole percent, as "104% Vibration violation."; the other parts get
    // two decimals and a comma.
    const std::string percent = part.part == TrussPart::vibration
                                    ? platform::format(part.percent, "0") + "% "
                                    : platform::format(part.percent, "0.00") + ", ";
    return percent + wordsFor(context, part);
}

}  // namespace trelvapi
