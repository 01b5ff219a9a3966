// What a user is told and asked before a design, and the signal at its end. AutomatedAnalysis.h declares it.
#include <algorithm>

#include "AutomatedAnalysis.h"
#include "TextNumbers.h"
#include "truss/geometry/Angles.h"
#include "truss/services/Services.h"

namespace trelvapi {

void VerticalWebCantileverShutoff(Services& services, TrussInput& input) {
    bool wasOn = false;
    for (End end : bothEnds) {
        // The exchange runs for each flag, even once wasOn is true, so all of them end up off.
        // Several flags still give one message.
        for (bool& isOn : input[end].CantileverVerticalWebs) wasOn |= std::exchange(isOn, false);
    }
    if (wasOn) services.messages.ReportMessage(services.texts.sGetmessage(textNoCantileverVerticalWebs));
}

// True comes only from the No button; a slope that needs no question gives false.
bool bSlopeCorrectDeadLoad(const Services& services, const ChordGeometry& chords,
                           quenmar::cfrmMessage& dialog, bool& questionOff) {
    const TextDatabase& texts = services.texts;
    const double slope = steepestBottomSlope(chords);
    const bool isSteep = slope > texts.number(limitSteepSlope);
    // A steep slope is asked about every time, even with questionOff set. That switch silences
    // only slopes between the two limits.
    if (!isSteep && (questionOff || slope <= texts.number(limitGentleSlope))) return false;

    const std::string gap = std::string(lineBreak) + lineBreak;
    std::string prompt = texts.caption(isSteep ? textSteepSlope : textGentleSlope) + lineBreak +
                         texts.caption(textLoadsAlongSlope) + gap;
    if (isSteep) prompt += texts.caption(textWeightOnPlan) + gap;

    dialog.sFormCaption = texts.caption(textSlopeTitle);
    dialog.sPrompt(prompt + texts.caption(textSlopeQuestion));
    dialog.nCheckBoxVisible = !isSteep;
    if (!isSteep) {
        dialog.sCheckBoxCaption = texts.caption(textDoNotAskAgain);
        dialog.nCheckBoxValue = 0;
    }
    dialog.Show();
    // Read after the dialog has been shown. A steep slope leaves the user's earlier choice
    // untouched, as its dialog has no check box.
    if (!isSteep) questionOff = dialog.nCheckBoxValue == 1;
    return dialog.nButtonPushed == platform::answerNo;
}

void SignalBeeps(const Services& services, int count) {
    constexpr int mostBeeps = 10;
    constexpr double pause = 0.35;  // seconds
    if (services.flags.APIMode) return BeepUser(services);
    // A count of 0 or less still beeps once, and 25 becomes 10. Each beep is followed by its
    // pause, so the longest signal waits 3.5 seconds in all.
    for (int beep = std::clamp(count, 1, mostBeeps); beep > 0; --beep) {
        BeepUser(services);
        services.host.yield(pause);
    }
}

}  // namespace trelvapi
