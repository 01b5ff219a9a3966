// The reactions, and the clips and reinforcements that take them.
#include <cmath>

#include "Builders.h"
#include "truss/analysis/SupportReactions.h"
#include "truss/checks/BearingPlates.h"
#include "truss/checks/Ratios.h"
#include "truss/geometry/Angles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

using platform::format;

namespace {

// The length of bearing along the truss: as much of the support as the reinforcement covers.
double reinforcedBearingLength(const TrussInput& input, End end) {
    const TrussEndInput& support = input[end];
    // A skew cut that stays within the adjustment leaves the full width of the support bearing,
    // measured along the skew: 3.5 inches at 0.5236 radians gives 3.5 / 0.866 = 4.04. A longer cut
    // takes part of it away, so the distance is then worked out from the end of the truss.
    if (skewCut(input, end) <= support.TopChordAdjustment)
        return support.SupportWidth / std::cos(support.SkewAngle);
    return BearingEndDistance(input, end, support.TopChordAdjustment + support.SupportWidth);
}

// The number in "[DETAIL#: 10112]".
std::optional<double> detailNumber(const std::string& note) {
    constexpr platform::Text marker = "[DETAIL#:";
    const std::size_t found = platform::findText(note, marker);
    // One test on the bracket covers a missing marker too, as long as findText answers npos for
    // it: a search that starts at npos finds nothing.
    const std::size_t close = note.find(']', found);
    if (close == std::string::npos) return std::nullopt;
    const std::size_t first = found + marker.size();
    const std::string number = platform::trimmed(note.substr(first, close - first));
    // The blank after the colon is trimmed first, so " 10112" is held against the pattern as
    // "10112". Other contents give no number rather than a wrong one.
    if (!platform::matches(number, "#####")) return std::nullopt;
    return platform::wholeNumber(number);
}

}  // namespace

MessageLines bSupportReactionWarning(const MessageContext& context) {
    MessageLines lines;
    for (End end : bothEnds) {
        std::vector<TextId> pins{textBearingOverloaded[end]};
        if (context.model.SupportNodes[end].secondPin) {
            // The percentages are stored by support from left to right, so the outer pin goes
            // first at the left end and last at the right. In another order a pin's percentage
            // would appear under the other pin's text.
            pins.insert(end == End::left ? pins.begin() : pins.end(), textOuterBearingOverloaded[end]);
        }
        int support = firstSupport(context.model, end);
        for (TextId pin : pins) {
            // The index moves on before the test below can skip the pin, so the next pin still
            // reads its own percentage. The limit is itself a percentage here, and a reaction
            // exactly on it gives no line.
            const double percent = context.tables.DesignReactionPercent[support++];
            if (percent <= context.control.OverloadCapacityLimit) continue;
            lines.push_back(context.text(pin) + " " + format(percent, "0.0") + "%");
        }
    }
    return lines;
}

MessageLines bUpliftWarning(const MessageContext& context) {
    MessageLines lines;
    for (End end : bothEnds) {
        const EndReaction uplift = netUplift(context.analysed, end);
        // An end for which netUplift names no case has no line; the value is not looked at to
        // decide that.
        if (uplift.Case)
            lines.push_back(withForceUnit(context, textUplift[end]) + " " + forceText(context, uplift.Value));
    }
    return lines;
}

MessageLines bReinforcedEndWarnings(const MessageContext& context) {
    constexpr double dryBearingStress = 425;  // psi, allowed across the grain under service loads
    const Properties& properties = context.properties;
    MessageLines lines;
    for (End end : bothEnds) {
        if (!context.input[end].hasAddedWood()) continue;
        const double area =
            reinforcedBearingLength(context.input, end) * properties.ChordReinforcementSections[end].Width;
        // Reaction over bearing area: 4000 pounds on 4 by 3.5 inches is 4000 / 14 = 285.7 psi.
        // With a wet use factor of 1 the limit stays 425 and nothing is said; with a factor of
        // 0.67 it falls to 284.8 and the end is reported.
        const double stress = ratioOf(largestReaction(context.analysed, end, false).Value, area);
        const Lumber lumber = properties.ChordReinforcementTable[end].RepetitiveMemberID;
        if (stress <= dryBearingStress * properties.WetUseFactors[lumber].FcPerp) continue;
        lines.push_back(
            replaceAll(context.text(textStressUnderReinforcement[end]), "<ALLOW>", format(stress, "0.0")));
    }
    return lines;
}

// This goes by the design reaction percentage and not by the stress in the wood, so an end can
// appear here, in bReinforcedEndWarnings, or in both.
MessageLines bReinforcedEndCautions(const MessageContext& context) {
    MessageLines lines;
    for (End end : bothEnds) {
        const double percent = context.tables.DesignReactionPercent[firstSupport(context.model, end)];
        if (context.input[end].hasAddedWood() && percent > context.control.OverloadCapacityLimit) {
            lines.push_back(context.text(textReinforcedBearingOverloaded[end]));
        }
    }
    return lines;
}

// One line serves the whole truss, whether one end has outriggers or both.
MessageLines bWetUseReinforcementWarning(const MessageContext& context) {
    const auto hasOutriggers = [&](End end) { return context.input[end].hasOutriggers(); };
    return lineIf(context, context.parameters.WetUse && atEitherEnd(hasOutriggers), textOutriggersInWetUse);
}

MessageLines bSlopedClipCautions(const MessageContext& context) {
    constexpr double leastSlope = 0.005208286;  // radians: 1/16 in 12
    MessageLines lines;
    for (End end : bothEnds) {
        const double slope = endSlope(context.job.chords, context.input[end].bearingChord(), end);
        // The comparison leans on the order of ClipStyle: pedestal and the styles after it are
        // passed over. The slope counts without its sign, so 1/8 in 12, about 0.0104 either way,
        // goes on to the plate test, while a nearly level chord does not.
        if (context.input.BearingClipRecords[end].Style >= ClipStyle::pedestal ||
            std::abs(slope) < leastSlope)
            continue;
        if (BearingPlateRequired(context.input, context.properties, end, slope)) {
            lines.push_back(context.text(textBeveledPlate[end]));
        }
    }
    return lines;
}

// Without a ridge the line names no list, so the builder's place in the table decides where it
// goes. With a ridge the length is followed by a further text, and the line asks for the warnings
// itself.
MessageLines flushClipMessage(const MessageContext& context) {
    constexpr double supportTolerance = 0.25;  // inches
    if (!hasFlushClip(context.input)) return {};
    if (!hasRidge(context.input.Profile))
        return {withLength(context, textFlushClipTolerance, supportTolerance)};
    const MessageText line = withLength(context, textFlushClipWithRidge, supportTolerance);
    return {MessageLine(line + " " + context.text(textOfSpanEntered), MessageList::warnings)};
}

MessageLines doubleClipCaution(const MessageContext& context) {
    const auto isDouble = [&](End end) { return bIsDoubleClipConfiguration(context.input, end); };
    return lineIf(context, atEitherEnd(isDouble), textDoubleFlushClip);
}

// Under other building codes the clip styles are not looked at.
MessageLines bCode4ClipCaution(const MessageContext& context) {
    if (context.job.project.ProjectBuildingCode != clipReducingBuildingCode) return {};
    const auto isRotated = [&](End end) {
        return context.input.BearingClipRecords[end].Style == ClipStyle::rotated;
    };
    return lineForEnds(context, askBothEnds(isRotated), textClipAndBuildingCode);
}

MessageLines bDetailEndWarning(const MessageContext& context) {
    constexpr int firstEndDetail = 10110, lastEndDetail = 10114;
    const auto namesEndDetail = [](const std::string& note) {
        const std::optional<double> detail = detailNumber(note);
        return detail && *detail >= firstEndDetail && *detail <= lastEndDetail;
    };
    // A note does not say which end it means, so one matching note is enough and the clips decide
    // which ends are named: "[DETAIL#: 10112]" with clip 208 at the left alone gives "left end".
    // Without notes there is no line.
    if (std::ranges::none_of(context.job.design.ShopNotes.UserNotes, namesEndDetail)) return {};
    const auto conflicts = [&](End end) { return hasClip(context.input, end, {208, 301}); };
    return lineForEnds(context, askBothEnds(conflicts), textDetailAndClip);
}

}  // namespace trelvapi
