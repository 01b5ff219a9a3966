// The webs and chord panels between the nodes of a mesh.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

struct Services;

// Empties the member tables, and sizes them by the three counts and NodeCount.
void dimensionMembers(TrussModel& model);

// These functions give the members their nodes, sections, lengths and directions. Each answers false for a
// member that is too short. The first throws the engine's error when the series has no web with large holes.
bool BuildWebMembers(const Services& services, const TrussInput& input, const Properties& properties,
                     TrussModel& model);
bool BuildTopChordMembers(const TrussInput& input, const Properties& properties, TrussModel& model);
bool BuildBottomChordMembers(const TrussInput& input, const Properties& properties, TrussModel& model);

// Builds the webs and both chords, until one of them answers false.
bool buildMembers(const Services& services, const TrussInput& input, const Properties& properties,
                  TrussModel& model);

// Takes a member's length and direction from where its nodes stand now. Answers false, and sets no direction,
// when they coincide.
bool measureMember(TrussModel& model, int member);

// Sets the direction alone, by the length that the member has.
void setMemberDirection(TrussModel& model, int member);

}  // namespace trelvapi
