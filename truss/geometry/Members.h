// The webs and chord panels between the nodes of a mesh.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Empties the member tables, and sizes them by the three counts and NodeCount.
void dimensionMembers(TrussModel& model);

// They give the members their nodes, sections, lengths and directions. False for a member that is too short.
// The first throws the engine's error when the series has no web with large holes.
bool BuildWebMembers(const MeshContext& context);
bool BuildTopChordMembers(const MeshContext& context);
bool BuildBottomChordMembers(const MeshContext& context);

// Length and direction from where its nodes stand now. False, and no direction, when they coincide.
bool measureMember(TrussModel& model, int member);

// The direction alone, by the length that it has.
void setMemberDirection(TrussModel& model, int member);

}  // namespace trelvapi
