// What both floor checks of this program add to the shared model.
#pragma once
#include "floor/FloorTrace.h"

namespace selvara {

flooring::SeriesKind seriesKindOf(platform::Text series);

// Shows the trace when the program was started with "/v".
void traceOnRequest(platform::Host& host, const flooring::FloorTrace& trace, const std::string& note);

}  // namespace selvara
