// What a truss's own span and overhangs ask of its chords, whatever its layout.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

// At least so many percent of a chord are used, by statics: the moment of the application loads in the middle
// of the span, over the depth, pulls at wood that a pin has weakened.
double leastChordPercent(const JobRecords& job, const Properties& properties);

// False when the application loads alone break off every grade of the top chord, where it runs on past this
// support without webs.
bool canOverhangAlone(const JobRecords& job, const Properties& properties, End end);

}  // namespace trelvapi
