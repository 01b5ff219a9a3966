// What the truss engine reports about a design.
#include "Output.h"

namespace mirevo {

// Compares the MessageSourceID, not the MessageID. Messages marked to be ignored count too.
bool Output::MessageExists(std::int32_t sourceID) const {
    for (std::int32_t i = 1; i <= messages.count(); ++i) {
        if (messages[i]->MessageSourceID == sourceID) return true;
    }
    return false;
}

void Output::ClearCriticalDesignChecks() {
    checks.clear();
    CriticalReactionPercent = 0;
    CriticalComponentPercent = 0;
    CriticalComponentName.clear();
    // Set directly, because the setter keeps the larger value and would ignore a 0.
    bearingClipCapacity = 0;
}

void Output::Optimized_RemoveItem(std::int32_t index) {
    // An index outside the list gives an empty optional, which keeps erase from getting an invalid
    // iterator.
    if (Optimized_GetItem(index)) optimized.erase(optimized.begin() + index - 1);
}

void Output::clear() {
    ClearMessages();
    ClearCriticalDesignChecks();
    ClearLoadCombinationDesignValues();
    optimized.clear();
    AlternateDeflection_MainSpan = 0;
    MaximumUnbracedLength = {};
    BottomChordBraceSpacing = 0;
    NetUplift = {};
    PricingLoad = PricingIndex = 0;
}

}  // namespace mirevo
