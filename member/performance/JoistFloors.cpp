// Tells the kind of a series from its name, and whether a trace is wanted.
#include "JoistFloors.h"

#include "member/products/ProductKinds.h"
#include "member/services/modTools.h"

namespace selvara {

using namespace flooring;
using platform::Text;

SeriesKind seriesKindOf(Text series) {
    const ProductFamily family = familyOf(series);
    return family == ProductFamily::openWebTruss ? SeriesKind::openWeb
           : family == ProductFamily::iJoist     ? SeriesKind::iJoist
                                                 : SeriesKind::solid;
}

void traceOnRequest(platform::Host& host, const FloorTrace& trace, const std::string& note) {
    constexpr TraceForm form{.LineBreak = "\n", .RatioMask = "###0.0###", .DFv = &FloorSpan::DFv};
    if (hasOption(host.commandLine(), "/v")) offerTrace(host, trace, note, form);
}

}  // namespace selvara
