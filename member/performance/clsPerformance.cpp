// Hands a joist's values to the rating, and words what it rests on.
#include "clsPerformance.h"

#include "floor/FloorRating.h"
#include "member/products/ProductKinds.h"
#include "member/services/modTools.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using namespace flooring;

namespace {

// Only named choices are mentioned, while the fastening, the spans and the supports are always
// stated, so the list is never empty. A nailed single span with nothing named gives "nailed only,
// simple span, flexible support" if its supports are not rigid.
std::string noteFor(const FloorInput& input, bool rigidSupports) {
    std::vector<std::string> basis;
    const auto add = [&](const FloorChoice& choice, platform::Text kind) {
        if (choice.isNamed()) basis.push_back(platform::trimmed(choice.Name).append(kind));
    };
    add(input.Sheathing, " sheathing");
    basis.push_back(input.Joist.GluedFloor ? "glued and nailed" : "nailed only");
    add(input.Topping, " topping");
    add(input.Bridging, "");
    add(input.Ceiling, " ceiling");
    basis.push_back(input.Spans.size() > 1 ? "continuous spans" : "simple span");
    basis.push_back(rigidSupports ? "rigid supports" : "flexible support");
    return "Performance rating is based on: " + platform::join(basis, ", ") +
           ". Selvara has not performed a structural analysis of the sheathing.";
}

}  // namespace

std::string clsPerformance::Calc(const FloorCalculation& calculation) {
    constexpr char failed[] = "Cannot check performance.";
    // Cleared first, so that no early return or failure leaves the rating of an earlier call
    // behind.
    result = {};
    // A stiffness that rounds to 0, such as 0.4, counts as not given: the answer is an empty text,
    // not the failure message.
    if (platform::roundEven(input.Joist.EIy) == 0) return {};
    try {
        const FloorModel model(input, calculation, seriesKindOf(calculation.Series));
        if (model.series == SeriesKind::openWeb) return failed;
        const BareJoist joist{input.Joist.EIy, input.Joist.Ky, input.Joist.MemberWeight};
        // The rating asks for the joist through a function of a float. Here the answer is the same
        // joist for any argument.
        const FloorRating rating = rateFloor(model, calculation, [&](float) { return joist; });
        const std::string note = noteFor(input, rating.worst.rigidSupports);
        traceOnRequest(services.host, rating.trace, note);
        // Set last, so a platform::Error from the model, the rating or the trace leaves the result
        // empty and returns the failure text.
        result = {.Note = note, .Rating = rating.worst.overall};
        return note;
    } catch (const platform::Error&) {
        return failed;
    }
}

// Any family other than these two counts as solid.
SeriesKind seriesKindOf(platform::Text series) {
    const ProductFamily family = familyOf(series);
    return family == ProductFamily::openWebTruss ? SeriesKind::openWeb
           : family == ProductFamily::iJoist     ? SeriesKind::iJoist
                                                 : SeriesKind::solid;
}

void traceOnRequest(platform::Host& host, const FloorTrace& trace, const std::string& note) {
    constexpr TraceForm form{.LineBreak = "\n", .RatioMask = "###0.0###", .DFv = &FloorSpan::DFv};
    // Without the option the trace is dropped and the rating goes on unchanged.
    if (hasOption(host.commandLine(), "/v")) offerTrace(host, trace, note, form);
}

}  // namespace selvara
