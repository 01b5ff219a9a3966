// What a truss's own span and overhangs ask of its chords, whatever its layout.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

// By statics, at least so many percent of a chord are used: the moment of the application loads in the middle
// of the span, over the depth, pulls at wood that a pin has weakened.
double leastChordPercent(const JobRecords& job, const Properties& properties);

// Whether the top chord can run on past this support without webs. It cannot when the application loads alone
// would break off every grade of it there.
bool canOverhangAlone(const JobRecords& job, const Properties& properties, End end);

}  // namespace trelvapi
