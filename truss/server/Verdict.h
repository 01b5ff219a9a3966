// Whether a designed truss can be built and carries its loads.
#pragma once
#include <string>

#include "DesignContext.h"
#include "Output.h"

namespace trelvapi {

struct PartUse {
    double percent = 0;  // of its capacity
    std::string name;    // what controls, and where
};

// The part of each kind that is used most.
struct CriticalParts {
    PartUse pin, web, chord, bearing;
};

struct Verdict {
    bool works = false;
    PartUse controlling;  // of all parts, and the vibration of the floor
    CriticalParts parts;
    std::string failureReasons;  // numbered lines
};

// For a finished design, with the messages that it has filed. Files why it does not work.
Verdict judgeDesign(const DesignContext& context, const mirevo::Output& messages);

}  // namespace trelvapi
