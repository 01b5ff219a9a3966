/*
 * Works out a load's location from the right grid line and checks it against the chord. Each new
 * entry withdraws the approval until calculate() renews it.
 */
#include "RightGridReference.h"

#include <algorithm>

#include "truss/workspace/Prompts.h"

namespace trelvapi {

namespace {

constexpr TextId textOutsideChord{11501};

Stretch rangeOn(const TrussInput& input, LoadedChord chord, double margin) {
    if (chord < LoadedChord::top || chord > LoadedChord::both) return {};
    const Stretch extent = chordExtent(input, chord);
    return {extent.start + margin, extent.end - margin};
}

}  // namespace

// The members must stay declared in this order, because found uses span and range, and distance
// uses found.
RightGridReference::RightGridReference(const Units& units, const TrussInput& input, LoadedChord chord,
                                       bool isPointLoad)
    : units(units),
      span(input.ReferenceSpan),
      range(rangeOn(input, chord, isPointLoad ? pointLoadMargin : 0)),
      found(std::min(span, range.end)),
      distance(span - found) {}

bool RightGridReference::enterDistance(platform::Text typed) {
    const Converted length = units.readLength(typed, true);
    if (length.refused()) return refuseLength(units.services, typed);
    distance = length.value;
    isGood = false;
    return true;
}

void RightGridReference::setPastGrid(bool on) {
    pastGrid = on;
    isGood = false;
}

void RightGridReference::calculate() {
    // With a span of 288 and a distance of 24, the location is 264, or 312 past the grid.
    found = pastGrid ? span + distance : span - distance;
    isGood = found >= range.start && found <= range.end;
    if (!isGood) prompt(units.services, textOutsideChord);
}

}  // namespace trelvapi
