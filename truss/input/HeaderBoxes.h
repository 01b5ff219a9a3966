// The boxes of the header that take typed values: spacing, camber and the slopes of the bottom chord.
#pragma once
#include <string>

#include "QWVirtualForms/Forms.h"
#include "truss/records/TrussInput.h"
#include "truss/units/Units.h"

namespace trelvapi {

// What is wrong with the spacing; empty when it is within its limits.
MessageText ValidateSpacing(const Units& units, platform::Text spacing);

// Sets Camber and CamberAmount from the box, and rewrites a typed value as it was taken.
void ValidateCamber(const Units& units, quenmar::cListBox& cboCamber, TrussInput& input);

// Sets the end's BottomChordSlopeInput, and answers the text as it was taken. A blank one changes nothing.
std::string ReadChordSlope(const Units& units, platform::Text typed, End end, TrussInput& input);

// Reads the left slope box, and the right one while it is shown.
void readSlopeBoxes(const Units& units, const quenmar::cMDI& gMDI, TrussInput& input);

// The tool tips of the two slope boxes.
void SetSlopeCaptions(const TextDatabase& texts, const TrussInput& input, quenmar::cMDI& gMDI);

}  // namespace trelvapi
