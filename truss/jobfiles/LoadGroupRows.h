// Storing and reading the additional loads of a truss.
#pragma once
#include "JobFile.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

constexpr int mostStoredGroups = 9;

// Stores these groups in place of all groups and loads that the truss had; a failure leaves those. A group
// without loads, such as the base group, is left out: no design could read it.
void SaveLoadGroups(JobFile& job, int member, const Table<TrussLoadGroup>& groups);
// Adds one more group, under a number that the truss does not have yet.
void addLoadGroup(JobFile& job, int member, TrussLoadGroup group);

// The groups by their numbers, and as they were entered: in their own units, an angled load not yet resolved.
Table<TrussLoadGroup> ReadLoadGroupRows(const JobFile& job, int member);

// The lowest number from 1 that no group of the truss has.
int NextLoadGroupNumber(const JobFile& job, int member);

}  // namespace trelvapi
