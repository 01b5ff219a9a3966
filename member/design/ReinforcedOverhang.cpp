// clsDesign: which overhangs count, and the reinforcement that may save a short one.
#include "clsDesign.h"
#include "member/model/clsGeometry.h"
#include "member/model/clsHoles.h"

namespace selvara {
namespace {

// These are the maker's rules.
constexpr float shortestOverhang = 6, longestReinforced = 24;  // inches
constexpr float leastHoleDistance = 5;                         // feet from the reinforced end

}  // namespace

// The overhang is held in feet and BaseUnit brings it to inches, so one of less than half a foot
// counts as none.
bool clsDesign::LeftOverhangExists() const {
    return geometry->OHLeft() * services.user.BaseUnit() >= shortestOverhang;
}

bool clsDesign::RightOverhangExists() const {
    return geometry->OHRight() * services.user.BaseUnit() >= shortestOverhang;
}

// There is no least length here: 2 ft passes, 2.1 ft or 25.2 inches does not, and a span counts as
// 0 and is refused.
bool clsDesign::isReinforceable(MemberKind overhang) const {
    const float feet = overhang == leftOverhang    ? geometry->OHLeft()
                       : overhang == rightOverhang ? geometry->OHRight()
                                                   : 0;
    return feet > 0 && feet * services.user.BaseUnit() <= longestReinforced;
}

int clsDesign::reinforceableEnd(int support) const {
    if (support == 1 && isReinforceable(leftOverhang)) return 1;
    return support == geometry->Count(countSupports) && isReinforceable(rightOverhang) ? 2 : 0;
}

// The candidate keeps the results without reinforcement; the design remembers what would make it pass.
void clsDesign::tryReinforcement(const Run& run) {
    if (!candidate().AllowReinforcedOH() ||
        !(isReinforceable(leftOverhang) || isReinforceable(rightOverhang)))
        return;
    // One side is tried before two, so the least that passes is kept. A number kept from an
    // earlier run skips the search until ReinforcedOH(-2) clears it.
    for (int sides = 1; sides <= 2 && reinforcedSides == 0; ++sides) {
        candidate().ReinforcedOH(sides);
        findProduct(run);
        if (OK()) reinforcedSides = sides;
    }
    // The last trial left its results in the candidate, so it is checked once more without
    // reinforcement.
    candidate().ReinforcedOH(0);
    findProduct(run);
}

// ControlReinforcedEnd is read as bits, 1 for left and 2 for right. An end that is flagged has no
// room when there is no holes object.
bool clsDesign::TryReinforcedOH() const {
    const auto hasRoom = [&](int end, float feet) {
        return (candidate().ControlReinforcedEnd() & end) == 0 ||
               (holes && holes->MinimumHoleToX(feet) > leastHoleDistance);
    };
    return !candidate().OK() && reinforcedSides > 0 && hasRoom(1, 0) &&
           hasRoom(2, geometry->OverallLength(slopedLength));
}

void clsDesign::ReinforcedOH(int sides) {
    if (sides == -2) {
        reinforcedSides = 0;
        candidate().SaveReinforcedControl(0);
    }
    // After -2 the number is already 0, so the candidate loses its reinforcement too.
    candidate().ReinforcedOH(sides < 0 ? reinforcedSides : sides);
}

}  // namespace selvara
