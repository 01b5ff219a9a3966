/*
 * Small helpers that adjust a floor's input, word its choices and show its trace.
 */
#include "TrussFloors.h"

#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace flooring;

FloorInput withStiffnessShare(FloorInput input, float share) {
    // Deflection grows as stiffness falls: 0.4 at a share of 0.5 becomes 0.8. The share must not
    // be 0.
    input.AppDefl /= share;
    return input;
}

std::optional<std::string> chosenName(const FloorChoice& choice) {
    if (!choice.isNamed() || platform::wholeNumber(choice.Name) == 0.0) return std::nullopt;
    return platform::trimmed(choice.Name);
}

std::string fasteningOf(const FloorJoist& joist) {
    return joist.GluedFloor ? "glued and nailed" : "nailed";
}

void traceOnRequest(Services& services, const FloorTrace& trace, const std::string& note) {
    constexpr TraceForm form{.LineBreak = lineBreak, .RatioMask = "##0", .DFv = &FloorSpan::FittedDFv};
    // This comes first, since both the trace and the error message below need someone to answer.
    if (services.flags.APIMode) return;
    if (platform::findText(services.host.commandLine(), "/z") == platform::Text::npos) return;
    try {
        // A platform error ends in a message and does not reach the caller.
        offerTrace(services.host, trace, note, form);
    } catch (const platform::Error& error) {
        services.host.ask(error.what(), platform::boxExclamation);
    }
}

}  // namespace trelvapi
