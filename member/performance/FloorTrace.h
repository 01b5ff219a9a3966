// Shows what a floor check computed, when the program was started with "/v".
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "FloorModel.h"
#include "Services.h"

namespace selvara {

using TraceValues = std::vector<std::pair<const char*, double>>;

// Offers to add the trace to the file "Vib_out.txt" in the user's documents. There the values of the last
// span follow, with those that only this check knows at the end.
void offerTrace(Services& services, const FloorModel& model, const std::vector<FloorSpan>& spans,
                const std::string& note, const TraceValues& ownValues);

}  // namespace selvara
