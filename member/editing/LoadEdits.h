// The occupancy of a member and its application loads: those that lie on its whole length.
#pragma once
#include <cstdint>

#include "Choices.h"
#include "Editing.h"

namespace selvara {

// ---- Occupancy. The classes on offer are those of the member's use and building code.

Choices occupancyChoices(Editing member);  // a class of the other country stands as its counterpart
// The member's class where it is on offer; else the one that its use starts with, or the first one.
std::int32_t DefaultAppClass(Editing member);
// Takes over the class with its loads and their duration. A snow class makes the use a snow roof. An unknown
// class changes nothing.
void UseAppClass(Editing member, std::int32_t classID);
// What a designer chooses. A load that was typed stays where the class has none of its own, as none has a
// dead or a roaming load. The rows of snow and roof loads follow, too.
void chooseOccupancy(Editing member, std::int32_t classID);
// Makes the member a floor or a roof, with the occupancy that its new use starts with. A load that was typed
// stays when it is higher than the new one, and the member's former use comes back with its own occupancy and
// with no smaller loads than it had.
void changeUse(Editing member, bool floor);

// ---- Application loads: psf, and pounds for the roaming and the concentrated one

enum class AppLoad { live, dead, partition, roaming };

float appLoadOf(const MemberValues& record, AppLoad load);
float MinimumAppLoad(Editing member, AppLoad load);
void enterAppLoad(Editing member, AppLoad load, platform::Text typed);  // corrected to its limits
void raiseAppLoads(Editing member);  // those below their minimum, without a word
// A design makes rows of them, which would count among the designer's own until applyInput().
void dropApplicationRows(Editing member);

Choices concentratedLoadChoices(Editing member);
void enterConcentratedLoad(Editing member, platform::Text typed);

}  // namespace selvara
