// Reading a truss from its job file. Read the project first: the clips depend on its code and method.
#pragma once
#include <optional>

#include "MemberIndex.h"
#include "truss/properties/BearingClipList.h"
#include "truss/records/JobRecords.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Reads the input of a truss with its clips, and the shop notes of the truss in work, which need not be the
// one that is read. The designed copy also brings its slopes, its camber and its panel layout, which is empty
// when the file has no complete one; showing that is the caller's.
//
// The answer is False without a row, and when the property data lack a clip. A value that cannot be used
// throws, and leaves the records as they were.
bool ReadTrussInput(Services& services, JobFile& job, const QueryDatabase& PropertyDB, const MemberKeys& keys,
                    Copy copy, JobRecords& records);

// Reads a truss as ReadTrussInput does, but the input copy stands in for a designed one that cannot be read.
// A truss that a client has just sent is always read from the input copy.
bool ReadMember(Services& services, JobFile& job, const QueryDatabase& PropertyDB, const MemberKeys& keys,
                Copy preferred, JobRecords& records);

// Reads the panels with which a truss was designed. Answers False, with an empty layout, when there is no
// complete one; also when a save had broken off, whose marked rows are then deleted.
bool ReadStoredLayout(Services& services, JobFile& job, const MemberKeys& keys, FixedPanelLayout& layout);

// The last clip of the list with this DIndex.
std::optional<BearingClipRow> FindClip(const BearingClipList& clips, int listIndex);

}  // namespace trelvapi
