/*
 * Decides whether a tube may be the first web at an end by comparing its gauge with the highest
 * one, so the thinnest wall, allowed there. The limit comes from the helper for the chord that
 * bears at that end; 99 stands for no real limit and 0 refuses every positive gauge. Gauge 13 on a
 * routed series is settled before any limit is asked for.
 */
#include "StarterWebs.h"

#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// A higher gauge is a thinner wall.
constexpr int anyGauge = 99;
constexpr int noGauge = 0;

int thinnestOnBottomChord(const TrussInput& input, const ChordGeometry& chords, End end) {
    if (!isRoutedSeries(input.Series)) return anyGauge;
    const bool cantilevered = chords.CantileverChordExtension[EndChordToCode(Chord::bottom, end)] != 0;
    return cantilevered && !input[end].DoublePinFlag ? anyGauge : 16;
}

int thinnestOnTopChord(const TrussInput& input, End end, bool madeToStart) {
    const ClipStyle style = input.BearingClipRecords[end].Style;
    // Comes before the test of madeToStart, so with a rotated clip on a routed series the limit
    // does not depend on how the tube is made.
    if (isRoutedSeries(input.Series) && style == ClipStyle::rotated) {
        return input[end].ReinforcementIndex != 0 ? 16 : 18;
    }
    if (!madeToStart) return noGauge;
    return isDoubleChordSeries(input.Series) && style == ClipStyle::pedestal ? 13 : anyGauge;
}

}  // namespace

bool StarterWebAllowed(const TrussInput& input, const ChordGeometry& chords, End end, int starterWebCode,
                       int gauge) {
    const bool madeToStart = starterWebCode == 1;
    if (isRoutedSeries(input.Series) && gauge == 13) return madeToStart;
    return gauge <= (bearsOnTopChord(input.BearingLocation, end) ? thinnestOnTopChord(input, end, madeToStart)
                                                                 : thinnestOnBottomChord(input, chords, end));
}

}  // namespace trelvapi
