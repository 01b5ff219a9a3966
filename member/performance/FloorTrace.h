// Shows what a floor check computed, when the program was started with "/v".
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "FloorModel.h"
#include "Services.h"

namespace selvara {

using TraceValues = std::vector<std::pair<const char*, double>>;
struct TraceSection {
    const char* Heading;  // may be empty
    TraceValues Values;
};

// What both checks know of a span, by the alphabet.
TraceValues floorValues(const FloorModel& model, const FloorSpan& span);

// Offers to add the trace to the file "Vib_out.txt" in the user's documents, where the sections follow it.
void offerTrace(Services& services, const std::vector<FloorSpan>& spans, const std::string& note,
                const std::vector<TraceSection>& sections);

}  // namespace selvara
