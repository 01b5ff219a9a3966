// Which classes of load a group holds.
#pragma once
#include "truss/records/JobRecords.h"
#include "truss/records/TrussLoadList.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Throws the engine's error, with the text and the group's number.
[[noreturn]] void refuseGroup(Services& services, TextId fault, const TrussLoadGroup& group);

// Enters a class in the group, unless it is LoadClass::none or there already. A fifth class is refused.
void RegisterGroupLoadClass(Services& services, const JobRecords& job, TrussLoadGroup& group,
                            LoadClass loadClass);

// Enters both classes of each load of the group.
void registerLoadClasses(Services& services, const JobRecords& job, TrussLoadGroup& group);

// The base loads of the top chord in psi. Partitions are dead load by the Canadian code, else live load.
struct TopChordLoads {
    double dead = 0;
    double live = 0;
};
TopChordLoads topChordLoads(const JobRecords& job);

// What share of the top chord's base loads this dead load is.
double deadLoadFraction(const AreaLoads& base, double dead);

// A group that the engine adds: without loads, for the trusses at their own spacing.
TrussLoadGroup addedGroup(const Services& services, const JobRecords& job, int number, TextId name);

}  // namespace trelvapi
