// The check that uses a layout most: of its webs, pins and panels.
#pragma once
#include <string>

#include "DesignContext.h"

namespace trelvapi {

// A control text is a percentage and the words for its check: "101.20, Web 05 , compression, ...". This is
// the one of the largest check above the limit; empty when there is none. For a layout that has been set up.
std::string FindControllingCheck(const DesignContext& context, double limitPercent);

// The same by DesignCapacityLimit, as the verdict on a trial: it sets ControlText and DesignPasses. A
// cantilever with an overload is not laid out in main panels only by the next mesh.
void FindControllingCheck(const DesignContext& context);

struct ControllingValue {
    double percent = 0;  // largestPercent when nothing has been rated
    std::string text;
};

// By the run's ControlText, which may name a vibration violation; without one, by the largest check.
ControllingValue ControllingRatio(const DesignContext& context);

constexpr double unknownRatio = 999;

// The percentage that the text begins with; unknownRatio without one, or without a blank.
double RatioFromControlText(const std::string& text);

}  // namespace trelvapi
