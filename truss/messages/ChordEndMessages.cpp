// Chords that run too little, or too far, past their last pins.
#include "Builders.h"
#include "DesignMessages.h"
#include "truss/checks/EndPins.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

constexpr double cutoffTolerance = 0.02;  // inches

// These two answer the distance from the pin to the chord's end that is needed, if the chord is shorter.

std::optional<double> bBearingChordEndShort(const MessageContext& context, End end, Chord chord) {
    const BearingClipRecord& clip = context.input.BearingClipRecords[end];
    // A flush clip asks for no length past the pin, so such an end is not checked at all.
    if (clip.Style == ClipStyle::flush) return std::nullopt;
    const SeriesProperties& series = context.properties.Series;
    const EndPin& pin = context.tables.EndPinRecord[chord][end];
    // Splitting counts only if all three hold: the ratio exceeds the limit, the force is above the
    // series minimum and the pin is nearer to the end than the tabled distance. Otherwise the
    // clip's PTEFIX alone decides. With a PTEFIX of 1.5 and 2.25 needed against splitting, the
    // answer is 2.25.
    const bool splits = context.exceedsLimit(pin.EndSplitRatio) &&
                        pin.EndPinForce > series.MinimumPinToEndForce &&
                        pin.PinToEndDistance < series.PTETEN[1][1];
    const double required =
        std::max(clip.PTEFIX, splits ? RequiredPinToEnd(context, context.tables, end, chord) : 0);
    if (required - cutoffTolerance <= pin.PinToEndDistance) return std::nullopt;
    return required;
}

std::optional<double> bFreeChordEndShort(const MessageContext& context, End end, Chord chord) {
    const SeriesProperties& series = context.properties.Series;
    const EndPin& pin = context.tables.EndPinRecord[chord][end];
    // The least length for this kind of end comes first. A chord below it is answered with that
    // length, and splitting is not looked at any more.
    const double shortest = GetCheckValue(series, chord, pin.EndCase);
    if (shortest - cutoffTolerance > pin.PinToEndDistance) return shortest;
    if (!context.exceedsLimit(pin.EndSplitRatio) ||
        pin.PinToEndDistance >= series.PTETEN[numberOf(chord)][1]) {
        return std::nullopt;
    }
    return RequiredPinToEnd(context, context.tables, end, chord);
}

std::optional<double> missedCutoff(const MessageContext& context, Segment segment) {
    const End end = endOf(segment);
    const Chord chord = chordOf(segment);
    // Only the bearing chord of an end that is not cantilevered rests on the support. At a
    // cantilevered end both chords are therefore checked as free ends.
    const bool liesOnSupport =
        chord == context.input[end].bearingChord() && !context.input[end].EndIsCantilevered();
    return liesOnSupport ? bBearingChordEndShort(context, end, chord)
                         : bFreeChordEndShort(context, end, chord);
}

std::string nameOfExtension(const MessageContext& context, Segment segment) {
    return context.word(textChordInCapitals[chordOf(segment)]) + " " +
           platform::lower(context.word(textEndInCapitals[endOf(segment)]));
}

}  // namespace

// Uses the same test as bCutoffLengthWarning, so it is true exactly when at least one segment
// would get that warning. It stops at the first one found.
bool hasShortCutoff(const MessageContext& context) {
    return std::ranges::any_of(allSegments,
                               [&](Segment segment) { return missedCutoff(context, segment).has_value(); });
}

MessageLines bCutoffLengthWarning(const MessageContext& context, Segment segment) {
    const std::optional<double> required = missedCutoff(context, segment);
    if (!required) return {};
    const double actual = context.tables.EndPinRecord[chordOf(segment)][endOf(segment)].PinToEndDistance;
    return {withLength(context, textCutoffTooShort[segment], *required) +
            ", [Cutoff Length = " + context.units.lengthText(actual) +
            "]. Longer than min. length may be required. Check forces present."};
}

MessageLines bChordExtensionWarning(const MessageContext& context, Segment segment) {
    // No results means that this end has no extension to judge, which is not an error.
    const auto& ratios = context.tables.ChordExtensionResults[chordOf(segment)][endOf(segment)];
    if (!ratios) return {};
    const std::pair<TextId, double> checks[] = {
        {textExtensionShear, ratios->ShearRatio},
        {textExtensionBending, ratios->MomentRatio},
    };
    std::vector<std::string> entries;
    for (const auto& [name, ratio] : checks) {
        if (context.exceedsLimit(ratio))
            entries.push_back(context.word(name) + " " + platform::format(ratio, "0.00%"));
    }
    if (entries.empty()) return {};
    return {nameOfExtension(context, segment) + " " + context.text(textExtensionOverloaded) + " " +
            platform::join(entries, ", ")};
}

// The tip of a chord that overhangs alone has its own lines, as it moves with the truss.
MessageLines bChordExtensionCaution(const MessageContext& context, Segment segment) {
    const auto& ratios = context.tables.ChordExtensionResults[chordOf(segment)][endOf(segment)];
    // Only the top chord can count as an overhang here; a bottom chord extension is judged at
    // either kind of end.
    const bool isOverhang = chordOf(segment) == Chord::top && isChordOverhang(context.input[endOf(segment)]);
    if (!ratios || isOverhang || !context.exceedsLimit(ratios->DeflectionRatio)) return {};
    // The ratio is the deflection divided by its limit, so multiplying the two gives the
    // deflection back for the text: a ratio of 1.25 with a limit of 0.4 is shown as 0.5.
    const double limit = ratios->DeflectionLimit;
    return {nameOfExtension(context, segment) + " " +
            withLength(context, textExtensionDeflection, ratios->DeflectionRatio * limit) +
            withLength(context, textExceedsLimit, limit)};
}

MessageLines bChordOverhangCaution(const MessageContext& context) {
    // Asks the same isChordOverhang by which bChordExtensionCaution passes over a top chord.
    return lineForEnds(context, askBothEnds([&](End end) { return isChordOverhang(context.input[end]); }),
                       textChordCarriesOverhang);
}

}  // namespace trelvapi
