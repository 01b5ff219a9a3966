// The hanger of one end: what it is asked for with, and which one is chosen. These edits leave the design as
// it is.
#pragma once
#include "SpanEdits.h"
#include "member/input/ApplyHangers.h"

namespace selvara {

// ---- The request

Choices hangerChoices(Editing member, MemberEnd end, HangerInput which);
// Another header type leaves the size open; another size brings its own flange length.
void chooseHangerInput(Editing member, MemberEnd end, HangerInput which, int entry);
bool hasTopFlange(Editing member, MemberEnd end);  // the style allows for one

std::string flangeLengthText(Editing member, MemberEnd end);
void enterFlangeLength(Editing member, MemberEnd end, platform::Text typed);  // inches; 0 is the default

// Slopes the member, and with it the hangers of both ends.
void slopeWithHangers(Editing member, float inches);

// ---- The choice: its name stands in the record, and what is printed in the output data

// Looks for the hanger of the record among those that are offered, and answers its place, or -1. Whether it
// needs web stiffeners may have changed since it was chosen. Only one that is found there gets printed. The
// record keeps its name in any case: the designer may only have tried another product.
int SelectStoredHanger(Editing member, MemberEnd end, const HangerOffer& offer);
void chooseHanger(Editing member, MemberEnd end, const CsstHgrOut& hanger);
void clearHanger(Editing member, MemberEnd end);

// What page and sheets say of this end: its hanger, or why there is none. It is empty where none is needed,
// and where no service is set up. The second text tells header, slope and skew of a hanger.
std::string printedHanger(const ChosenHangers& chosen, MemberEnd end);
std::string printedHangerPlace(const ChosenHangers& chosen, MemberEnd end);

}  // namespace selvara
