// clsDesign: the run, from spacing to spacing and from product to product.
#include <algorithm>

#include "StrengthCases.h"
#include "clsDesign.h"
#include "member/analysis/clsAnalysis.h"
#include "member/model/clsGeometry.h"
#include "member/model/clsHoles.h"
#include "platform/Numbers.h"

namespace selvara {

bool clsDesign::AllowBest() const {
    return holes->Count() == 0;
}

bool clsDesign::DesignBest() const {
    return category.empty() || depths[1] == 0 || tributary == 0 ||
           (item.empty() && !productsOnOffer().empty()) || (width == 0 && !widthsOnOffer().empty());
}

bool clsDesign::OK() const {
    return isPossible() && candidate().OK();
}

// The spacings to design for, in feet. When none is given, a joist is designed at all that are offered, and a
// beam at none.
std::vector<float> clsDesign::openSpacings() const {
    if (tributary > 0) return {tributary};
    std::vector<float> spacings;
    if (!IsBeam())
        for (const float inches : joistSpacings) spacings.push_back(inches / services.user.BaseUnit());
    return spacings;
}

void clsDesign::DoDesign(float basicLoad) {
    constexpr int mostJoistPlies = 2;
    const Run run{basicLoad, DesignBest()};
    const int reinforcedEnds = candidate().ControlReinforcedEnd();
    ResetFind();
    addCandidate();
    candidate().SaveReinforcedControl(reinforcedEnds);
    candidate().ReinforcedOH(std::exchange(reinforcedSides, 0));
    ResetVibration();

    const bool isJoist = familyOf(category) == ProductFamily::iJoist;
    const int offered = properties.MaximumMultiple(category);
    const int most = plies > 0 ? plies : isJoist ? std::min(offered, mostJoistPlies) : offered;
    try {
        for (const float spacing : openSpacings()) {
            if (OK()) addCandidate();  // the one before is kept
            for (int multiple = std::max(plies, 1); multiple <= most && !OK(); ++multiple) {
                LookupItem(spacing, multiple);
                findProduct(run);
            }
            candidate().ReadOnly(true);
        }
        if (ProductCount() == 1 && !OK()) tryReinforcement(run);
    } catch (...) {
        candidate().ResetControls();  // what was not checked to its end does not pass
        throw;
    }
}

// Places the candidate on the first product of its category that passes every check, or else on the last one.
void clsDesign::findProduct(const Run& run) {
    candidate().ResetControls();
    candidate().DeflectionCriteria(platform::toInt32(DeflectionCriteriaLL()),
                                   platform::toInt32(recommendedRatio()),
                                   platform::toInt32(DeflectionCriteriaTL()));
    candidate().TryFirstCategory();
    applyWeight();
    productsLeft = run.Search;
    const auto check = [&] {
        runChecks();
        if (run.BasicLoad != 0) DoBasicLoadCheck(run.BasicLoad);
    };
    do check();
    while (!OK() && advanceCategory());
    if (OK() || !run.Search) return;

    // The search leaves a product that is at its limit for a stronger one. Where none is, the last one is
    // judged as if it had been chosen.
    candidate().ResetControls();
    check();
}

// Every check moves on to a product that it passes. They have all passed, or know the last product, when none
// after the first has moved.
void clsDesign::runChecks() {
    const auto moves = [](auto check) {
        bool moved = false;
        while (!check()) moved = true;
        return moved;
    };
    const StrengthCases cases{*analysis};
    bool moved = false;
    do {
        moves([&] { return isPossible() || !advanceCategory(); });
        moves([&] { return checkReactions(cases); });
        moved = moves([&] { return checkMoments(cases); });
        moved |= moves([&] { return checkDeflections(); });
        moved |= moves([&] { return checkShears(cases); });
    } while (moved);
}

bool clsDesign::advanceCategory() {
    productsLeft = productsLeft && candidate().TryNextCategory();
    if (productsLeft && !ICrossSection()) applyWeight();
    return productsLeft;
}

bool clsDesign::advanceFrom(double ratio, const StrengthCases& cases) {
    return ratio > 1 && !cases.BasicLoad && advanceCategory();
}

void clsDesign::applyWeight() {
    analysis->CalculateShearsMoments(Tributary(), UniformWeight());
}

void clsDesign::DoBasicLoadCheck(float basicLoad) {
    const IAnalysis* source = analysis->BasicLoadAnalysis();
    if (!source) return;
    clsAnalysis check(services.texts);
    source->Clone(check, -1);
    check.DesignMethod(properties.DesignsMethod());
    AnalysisRun run;
    run.OC = Tributary();
    run.BaseUnits = services.user.BaseUnit();
    run.MemberWeight = UniformWeight();
    run.RoofSlope = geometry->Slope();
    run.BasicLoad = basicLoad;
    run.Alone = IsBeam();
    check.DoAnalysis(run);

    const StrengthCases cases{check, true};
    checkReactions(cases);
    checkMoments(cases);
    checkShears(cases);
    if (basicLoad > 0) candidate().BasicLoad(basicLoad, check.halvesCheckLoad(run.OC));
}

}  // namespace selvara
