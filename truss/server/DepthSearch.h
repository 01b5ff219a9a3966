// Which depths of one series and spacing deserve the whole layout search, after a quick one has tried them
// all.
#pragma once
#include <optional>
#include <set>
#include <vector>

#include "EndTransfer.h"
#include "QWBeamLink/Output.h"
#include "truss/design/Attempt.h"

namespace trelvapi {

struct Candidate {
    mirevo::OptimizedItem item;
    bool isTried = false;
    Attempt attempt = {};
    double costPerArea = 0;
    std::optional<ByEnd<OverhangKind>> overhangs = {};  // as the whole search has carried them
    bool overloadsSupports = false;

    bool isHopeless = false;  // refused, in need of special hardware, or too shallow for its span

    bool works() const { return attempt.reached == Reached::works; }
    bool isDesigned() const { return attempt.reached != Reached::noTruss; }
};

// The whole search is first for the depths without a layout, of which nothing is known; then for those
// between the ones that work, and outward each way until one fails by more than the ends of its chords; or,
// when none works, for all that come near. No layout helps a hopeless depth, and none helps any depth while
// all that were designed overload their supports, as a reaction does not hang on the depth.
class DepthSearch {
public:
    explicit DepthSearch(std::vector<Candidate*> depths);

    // The depths to search next, in any order. They are up to date when it is asked again. None is the end.
    std::vector<Candidate*> next();

private:
    enum class Stage { withoutLayout, near, between, outward, end };
    struct Way {
        int step, index;
        bool goesOn = true;
    };

    std::vector<Candidate*> ofStage();
    std::vector<Candidate*> outward();
    template <class Condition>
    std::vector<Candidate*> unsearched(Condition condition) const;

    std::vector<Candidate*> depths;  // but for hopeless ones, the shallowest first
    std::set<const Candidate*> searched;
    Stage stage = Stage::withoutLayout;
    std::vector<Way> ways;
};

}  // namespace trelvapi
