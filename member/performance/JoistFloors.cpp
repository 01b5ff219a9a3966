// Tells the kind of a series from its name, and whether a trace is wanted.
#include "JoistFloors.h"

#include "member/services/modTools.h"

namespace selvara {

using namespace flooring;
using platform::Text;

SeriesKind seriesKindOf(Text series) {
    if (series.find("Vek-QW") != Text::npos) return SeriesKind::openWeb;
    return series.find("Vek-I") != Text::npos ? SeriesKind::iJoist : SeriesKind::solid;
}

void traceOnRequest(platform::Host& host, const FloorTrace& trace, const std::string& note) {
    constexpr TraceForm form{.LineBreak = "\n", .RatioMask = "###0.0###", .DFv = &FloorSpan::DFv};
    if (hasOption(host.commandLine(), "/v")) offerTrace(host, trace, note, form);
}

}  // namespace selvara
