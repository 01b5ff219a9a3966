// What DesignProject tells of the members of a project file.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "member/app/clsArdeno.h"

namespace selvara {

struct ListedMember {
    std::int32_t SpanID = 0;
    std::string Mark;
};
// All members of the open file, project by project, each by its name.
std::vector<ListedMember> membersOf(clsArdeno& document);

// The product that the design stands on, with its plies: 2 x 1.75 x 9.5" Kestrum.
std::string productText(const IDesign& design);

// What uses the largest share of its limit.
struct Control {
    std::string Name;
    double Share = 0;
};
Control governing(const DesignRun& run);

}  // namespace selvara
