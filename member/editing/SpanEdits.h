// The shape of a member: spans, overhangs, slope, lateral support, supports and bearings.
#pragma once
#include <vector>

#include "Choices.h"
#include "MemberKind.h"

namespace selvara {

// ---- Lengths. They go into the record alone, so that a stored length that the design refuses stands in the
// way of no other one; applyInput() hands them on. Loads and holes follow the ends of the member.

// The number of an end is that of its support, and its bit in BearingLocation.
enum MemberEnd : int { leftEnd = 1, rightEnd = 2 };

float overhangAt(const MemberValues& record, MemberEnd end);

// A length outside the limits of the member's kind becomes the nearest one. An empty span is taken away, and
// those behind it move up; the first one cannot go. The user is asked before loads or holes go with a length.
// These answer false when they stay, and the old length with them. Who moves a support is told of the loads
// and holes that stay behind it.
bool enterSpan(Editing member, int number, platform::Text typed);
bool enterOverhang(Editing member, MemberEnd end, platform::Text typed);

// The plus buttons: a span like the last one, an overhang of the usual length.
bool canAddSpan(Editing member);
void addSpan(Editing member);
void addOverhang(Editing member, MemberEnd end);

// Leaves one span of this length, without overhangs. Loads and holes go with what they stand on, and the user
// is not asked. What reaches the end of the first span follows it.
void keepOneSpan(Editing member, float feet);

// A truss has its first span alone, all lengths are inside the limits of the kind, and some kinds take no
// holes. The user is asked before a member loses something by that.
bool mayBecome(Editing member, Kind kind);
void fitSpansToKind(Editing member);

// ---- Slope, in inches for each foot: that of the member, or of the top chord of a tapered or pitched truss

Choices slopeChoices(Editing member);
void enterSlope(Editing member, platform::Text typed);

// ---- Lateral support: one of the choices, or the inches between braces. An empty text changes nothing.

Choices lateralSupportChoices(Editing member, MemberEdge edge);
void enterLateralSupport(Editing member, MemberEdge edge, platform::Text typed);

// ---- Supports are numbered 1 and 2 at the ends, and from 3 on between the spans

// A truss takes the code as the material of its support.
enum SupportType : std::int32_t {
    wallSupport = 1,
    ledgerSupport = 3,
    pocketSupport = 8,
    beamSupport = supportOnBeam,
    steelSupport = 19,
};

Choices supportChoices(const MemberValues& record, int support);
void chooseSupport(Editing member, int support, int entry);
// A truss that bears on its top chord beside an overhang leaves no choice.
bool hasSupportChoice(const MemberValues& record, int support);

// A joist or beam that goes on beyond its support rests on it.
bool hasBearingChoice(const MemberValues& record, MemberEnd end);
// The first entry is "Flush" or "Top Chord", the second one "Bottom" or "Bottom Chord".
bool bearsOnBottom(const MemberValues& record, MemberEnd end);
Choices bearingChoices(const MemberValues& record, MemberEnd end);
void chooseBearing(Editing member, MemberEnd end, int entry);

}  // namespace selvara
