// The members of a project file, each one opened; its design is still to be told what was entered.
#pragma once
#include <functional>

#include "clsInputData.h"

namespace selvara {

// Goes through the projects, and through the members of each one by their names.
void forEachMember(platform::Host& host, const platform::Path& projectFile,
                   const std::function<void(clsInputData&)>& step);

// The product that the design stands on, with its plies: 2 x 1.75 x 9.5" Kestrum.
std::string productText(const IDesign& design);

// What uses the largest share of its limit.
struct Control {
    std::string Name;
    double Share = 0;
};
Control governing(const IDesign& design);

}  // namespace selvara
