// What the input and the settings of a truss call for, whatever its design.
#include <cmath>

#include "Builders.h"
#include "truss/geometry/Angles.h"

namespace trelvapi {

MessageLines oldDesignMessage(const MessageContext& context) {
    return lineIf(context, context.options.OldDesignFlag, textOldDesign);
}

// Both conditions are tested on the same end. A cantilever on the left with a top chord bearing on
// the right gives no line.
MessageLines bTopBearingCantileverCaution(const MessageContext& context) {
    const auto hangs = [&](End end) {
        return context.input[end].EndIsCantilevered() && context.input[end].IsTopChordBearing;
    };
    return lineIf(context, atEitherEnd(hangs), textCantileverOnTopChord);
}

MessageLines bCantileverEndCaution(const MessageContext& context) {
    const auto isCantilevered = [&](End end) { return context.input[end].EndIsCantilevered(); };
    return lineIf(context, atEitherEnd(isCantilevered), textCantileveredEnd);
}

// Judges one end at a time and gives at most one line for it. The absolute limit is tried before
// the share of the span, so a cantilever that breaks both is reported only as long.
MessageLines bCantileverLengthCaution(const MessageContext& context, End end) {
    constexpr double longCantilever = 120;  // inches
    constexpr double largeShareOfSpan = 0.25;
    const TrussEndInput& cantilever = context.input[end];
    if (!cantilever.EndIsCantilevered()) return {};
    // The chord that reaches further decides, so a short bottom chord does not hide a long top
    // one.
    const double length = std::max(cantilever.TopChordAdjustment, cantilever.BtmChordAdjustment);
    if (length > longCantilever) return {context.text(textLongCantilever[end])};
    // A cantilever of exactly 120 is not long, and reaches this test. A quarter of the span itself
    // already counts: with a span of 400, a length of 100 gives the line and 99 does not.
    if (length < largeShareOfSpan * context.job.chords.DesignSpan) return {};
    return {context.text(textEndInCapitals[end]) + " " + context.text(textCantileverQuarterOfSpan)};
}

MessageLines bCamberSettingCaution(const MessageContext& context) {
    const TrussInput& input = context.input;
    // Only a percentage has its figure written into the line. A camber set as an amount gets a
    // fixed text, and any other mode gets none.
    if (input.Camber != CamberMode::percent)
        return lineIf(context, input.Camber == CamberMode::amount, textCamberAsAmount);
    return {context.text(textCamberIs) + " " + platform::format(input.CamberAmount, "#0") +
            context.text(textPercentOfDeflection)};
}

MessageLines bWetUseCaution(const MessageContext& context) {
    return lineIf(context, context.parameters.WetUse, textWetUse);
}

MessageLines bWoodReductionCaution(const MessageContext& context) {
    // A factor of 0.85 leaves a reduction of 0.15. A factor of 1 or more reduces nothing and gives
    // no line.
    const double reduction = 1 - context.parameters.WoodReductionFactor;
    if (reduction <= 0) return {};
    return {context.text(textWoodReducedBy) + " " + platform::format(reduction, "0.0%") + " " +
            context.text(textAsSetForProject)};
}

MessageLines bSkewedEndCautions(const MessageContext& context) {
    constexpr double slightSkew = 0.0872;  // radians: 5 degrees
    MessageLines lines;
    for (End end : bothEnds) {
        const TrussEndInput& support = context.input[end];
        // Ends that bear on the top chord, and ends with any configuration but plain, are passed
        // over however large their skew.
        if (support.IsTopChordBearing || support.EndConfiguration != SupportGroup::plain) continue;
        // The sign of the skew does not matter. The limit lies just under 5 degrees, which is
        // 0.08727 radians, so a skew of exactly 5 degrees is reported.
        if (std::abs(support.SkewAngle) > slightSkew) lines.push_back(context.text(textSkewedSupport[end]));
    }
    return lines;
}

MessageLines bChordSlopeCaution(const MessageContext& context) {
    // The limit is read from the texts service, so whoever edits that entry changes when this
    // caution appears.
    const double limit = context.services.texts.number(textSteepChordSlope);
    const auto isSteep = [&](End end) {
        return std::abs(endSlope(context.job.chords, Chord::bottom, end)) > limit;
    };
    return lineIf(context, atEitherEnd(isSteep), textSteepChord);
}

}  // namespace trelvapi
