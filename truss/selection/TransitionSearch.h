// Between which two webs a truss has standard pins. They weaken the chord less, and large ones bear more.
#pragma once
#include <optional>

#include "truss/records/TrussModel.h"

namespace trelvapi {

// What the two trial designs have found.
struct PinZoneTrials {
    ByEnd<int> range;  // the outermost webs that may be transition webs

    // By node
    Table<double> largePinRatio;     // of the chord's net section
    Table<double> standardPinRatio;  // the largest of the pin's bearing, its cross grain and its webs

    // By web
    Table<MemberEnds> webNodes;
    Table<bool> isSpecialWeb;  // with standard pins; such a web must lie between the transition webs
};

// Chooses the two webs whose largest ratio is lowest; of those that pass, or are as bad, the two furthest
// apart. There is no answer when no web would lie between them.
std::optional<ByEnd<int>> bestTransitionWebs(const PinZoneTrials& trials, bool mirroredOnly);

}  // namespace trelvapi
