/*
 * Holds the typed place of a fixed pin as text and writes it to the truss input when store() is
 * called. The text is read again at that point, so the stored value is the one shown, with its
 * rounding.
 */
#include "FixedPinChoice.h"

#include "truss/input/InputReader.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

namespace {

constexpr bool asLongLength = true;

}  // namespace

bool offerFixedPin(TrussInput& input) {
    if (hasRidge(input.Profile)) input.FixedPin = false;
    return !hasRidge(input.Profile);
}

FixedPinChoice::FixedPinChoice(TrussWorkspace& workspace)
    : workspace(workspace), shown(units.lengthText(input.FixedPinDistanceFromGridInInches, asLongLength)) {}

bool FixedPinChoice::hasCantilever() const {
    return input.LeftEnd.EndIsCantilevered() || input.RightEnd.EndIsCantilevered();
}

bool FixedPinChoice::enter(platform::Text typed) {
    const Converted distance = units.readLength(typed, asLongLength);
    // A refused text leaves the last good one in place.
    if (distance.refused()) return refuseLength(workspace.services, typed);
    shown = distance.text;
    return true;
}

void FixedPinChoice::store() {
    // Taken before the ridge rule is applied, so that a change made by that rule counts as well.
    // Storing equal values leaves the design alone.
    const std::pair before(input.FixedPin, input.FixedPinDistanceFromGridInInches);
    SetRidgeAndFixedPinState(input);
    input.FixedPinDistanceFromGridInInches = units.readLength(shown, asLongLength).value;
    input.FixedPin = input.FixedPinDistanceFromGridInInches > 0;
    if (std::pair(input.FixedPin, input.FixedPinDistanceFromGridInInches) != before) workspace.inputChanged();
}

}  // namespace trelvapi
