// Shows a developer what a floor check computed.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "FloorModel.h"
#include "platform/Host.h"

namespace flooring {

using TraceValues = std::vector<std::pair<const char*, double>>;
struct TraceSection {
    const char* Heading;  // may be empty
    TraceValues Values;
};

struct FloorTrace {
    std::vector<FloorSpan> Spans;
    std::vector<TraceSection> Sections;  // of the last span; only the file has them
};

// Where the traces of the two programs differ.
struct TraceForm {
    const char* LineBreak;
    const char* RatioMask;  // of PR
    float FloorSpan::*DFv;
};

// What both checks know of a span, by the alphabet.
TraceValues floorValues(const FloorModel& model, const FloorSpan& span);

// Shows the spans, and offers to add all to the file "Vib_out.txt" in the user's documents. Error 70 when
// that fails.
void offerTrace(platform::Host& host, const FloorTrace& trace, const std::string& note,
                const TraceForm& form);

}  // namespace flooring
