// The webs and chord panels between the nodes of a mesh.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

struct Services;

// Empties the member tables, and sizes them by the three counts and NodeCount.
void dimensionMembers(TrussModel& model);

// They give the members their nodes, sections, lengths and directions. False for a member that is too short.
// The first throws the engine's error when the series has no web with large holes.
bool BuildWebMembers(const Services& services, const TrussInput& input, const Properties& properties,
                     TrussModel& model);
bool BuildTopChordMembers(const TrussInput& input, const Properties& properties, TrussModel& model);
bool BuildBottomChordMembers(const TrussInput& input, const Properties& properties, TrussModel& model);

// All three, until one is false.
bool buildMembers(const Services& services, const TrussInput& input, const Properties& properties,
                  TrussModel& model);

// Length and direction from where its nodes stand now. False, and no direction, when they coincide.
bool measureMember(TrussModel& model, int member);

// The direction alone, by the length that it has.
void setMemberDirection(TrussModel& model, int member);

}  // namespace trelvapi
