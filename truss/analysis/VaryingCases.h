// The loads of a layout that may stand at several places, or be absent while the others act.
#pragma once
#include <memory>
#include <vector>

#include "truss/loads/MemberLoadTables.h"

namespace trelvapi {

// How much of an analysis case counts.
struct CaseShare {
    int analysisCase = 0;
    double share = 0;
};

// How much of an analysis case counts in a design case.
struct CaseMultiplier {
    int analysisCase = 0;
    double factored = 0;
    double unfactored = 0;  // without the load factor
    double entered = 0;     // without any factor of the combination

    bool operator==(const CaseMultiplier&) const = default;
};

// A load at one place.
struct LoadPlace {
    double x = 0;                       // of its middle
    bool countsFromAfar = false;        // for parts far away, which need no smaller steps
    std::vector<CaseShare> cases{};     // these do together what the load does to the frame
    std::vector<MemberLoad> onChord{};  // the load itself
};

struct VaryingLoad {
    std::shared_ptr<const std::vector<LoadPlace>> places;
    double factored = 1, unfactored = 0;
    bool moves = true;  // else its places are ways of being absent

    bool operator==(const VaryingLoad&) const = default;
};

// The loads of one design case. Those of a support's face are left out: its push depends on all others.
struct VaryingCase {
    int designCase = 0;
    std::vector<CaseMultiplier> fixed;
    std::vector<VaryingLoad> loads;
    Table<double> deflections{};  // of the nodes, without what moves

    bool operator==(const VaryingCase&) const = default;
};

}  // namespace trelvapi
