// The boxes of the General page: their keys and limits, and the check of all of them.
#pragma once
#include "QWVirtualForms/Forms.h"
#include "truss/records/TrussInput.h"
#include "truss/units/RangeChecks.h"

namespace trelvapi {

enum class GeneralBox {
    // One at each end
    depth,
    gridOffset,
    supportWidth,
    topCutoff,
    bottomCutoff,
    firstWeb,
    topMinimum,
    topMaximum,
    bottomMinimum,
    bottomMaximum,
    // One for the truss, whatever end is named
    span,
    ridgeDepth,
    ridgeLocation,
};

struct GeneralBoxRule {
    const char* name;
    quenmar::cListBox& (*twin)(quenmar::cfrmGeneral& form, int end);
    ValueRule range;
    TextId leftLabel, rightLabel;
    bool ownTitle = false;  // of its messages: "Input check"
};

const GeneralBoxRule& ruleOf(GeneralBox box);

// What the box would show for that text, or what is wrong with it.
CheckedValue checkGeneralBox(const Units& units, GeneralBox box, End end, platform::Text typed);

// Checks an angle in degrees, with or without their mark; `marks` are the letters that count as one too.
CheckedValue checkAngle(const Units& units, platform::Text typed, platform::Text marks,
                        const ValueRule& range, TextId label);

// Lists all that is wrong on the page in numbered lines; it changes nothing.
std::string ValidateGeneralInputs(const Units& units, quenmar::cfrmGeneral& form, const TrussInput& input);

}  // namespace trelvapi
