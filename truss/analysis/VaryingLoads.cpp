/*
 * Splits the loads of a design case into those that stay and those that may move or be absent, and
 * lists the places or ways of the latter. varyingCases sorts the multipliers of the ordinary
 * design cases through one Sorting, which keeps the places it has worked out. safeLoadCases builds
 * its cases directly from the dead load of a group and the concentrated load, with further places
 * from LettingGo where a support stops pushing. Absence is expressed as a load with negative
 * shares, so a reader can add any chosen place to the fixed part.
 */
#include "VaryingLoads.h"

#include <cmath>
#include <map>
#include <numeric>

#include "MovingLoad.h"
#include "SupportFaces.h"
#include "truss/loads/LoadPlaces.h"

namespace trelvapi {

namespace {

// Sorts the multipliers of one design case after another. It keeps references to the context and
// the layout, which must outlive it.
class Sorting {
public:
    Sorting(const LoadContext& context, const AnalysedLayout& layout)
        : context(context),
          layout(layout),
          moving(context.model, layout, context.properties.Series.ChordDepth) {}

    VaryingCase sort(int designCase, const std::vector<CaseMultiplier>& multipliers) {
        VaryingCase sorted{designCase, {}, {}};
        std::map<int, VaryingLoad> roaming;                // these two by the load's number in its group
        std::map<int, std::vector<CaseMultiplier>> alone;  // entered live loads
        for (const CaseMultiplier& each : multipliers) {
            const AnalysisCase& analysed = layout.loads.AnalysisCases[each.analysisCase];
            // The comparison relies on the order of AnalysisType, in which the cases of the
            // support faces come last.
            if (analysed.CaseType >= AnalysisType::leftSupportFace) continue;
            const auto part = roamingPartOf(context, layout.loadList, analysed);
            if (!part) {
                sorted.fixed.push_back(each);
                // An entered live load stays in the fixed part as well. Its absence, added further
                // down, cancels it there.
                if (analysed.LiveLoad) alone[*analysed.LiveLoad].push_back(each);
                continue;
            }
            // The dead and the live part stand together.
            VaryingLoad& load =
                roaming.try_emplace(analysed.Link->Load, placesIn(part->range), 0, 0).first->second;
            // The sums start at the zeros given above, not at the default factor of 1. A dead part
            // of 100 at 1.25 and a live part of 200 at 1.5 make one load of 125 + 300 = 425.
            load.factored += part->magnitude * each.factored;
            load.unfactored += part->magnitude * each.unfactored;
        }
        for (auto& [number, load] : roaming) sorted.loads.push_back(std::move(load));
        // These loads are absent independently of one another, so each gets an entry of its own.
        for (const auto& [number, cases] : alone) addLack({lackOf(cases)}, sorted);
        addBareHalves(multipliers, sorted);
        return sorted;
    }

private:
    // Where a load is absent, what it does is taken away again.
    LoadPlace lackOf(const std::vector<CaseMultiplier>& cases) const {
        LoadPlace lack{.countsFromAfar = true};
        for (const CaseMultiplier& each : cases) {
            // A case with a factor of 1.6 in the fixed part gets -1.6 here, and the two come to 0.
            lack.cases.push_back({each.analysisCase, -each.factored});
            for (MemberLoad load : layout.loads.loadsOf(each.analysisCase)) {
                // The loads on the members are reversed along with the case, so that the local
                // bending between the nodes goes too.
                load.AxialLoad *= -each.factored;
                load.TransverseLoad *= -each.factored;
                lack.onChord.push_back(load);
            }
        }
        moving.addCouples(lack.cases);
        return lack;
    }

    // The shares already hold the factors of the design case, hence a factor of 1 for the whole.
    // The ways are alternatives of a single load, of which one applies at a time.
    static void addLack(std::vector<LoadPlace> ways, VaryingCase& sorted) {
        sorted.loads.push_back(
            {std::make_shared<const std::vector<LoadPlace>>(std::move(ways)), 1, 0, false});
    }

    // Live load or snow may lie on one half of a roof's span alone, with the loads that were entered.
    void addBareHalves(const std::vector<CaseMultiplier>& multipliers, VaryingCase& sorted) const {
        std::vector<LoadPlace> halves;
        for (const End bare : bothEnds) {
            std::vector<CaseMultiplier> absent;
            bool isInHalves = false;
            for (const CaseMultiplier& each : multipliers) {
                const AnalysisCase& analysed = layout.loads.AnalysisCases[each.analysisCase];
                const bool isOfRoof = analysed.CaseClass == context.parameters.ApplicationLoadTYPE &&
                                      !analysed.LiveLoad && !analysed.Link;
                isInHalves |= analysed.HalfSpan.has_value();
                // The cantilever loads of the roof are absent in both ways, whichever half is
                // bare. A case without a HalfSpan equals neither end.
                if (analysed.HalfSpan == bare ||
                    (isOfRoof && (analysed.CaseType == AnalysisType::leftCantilever ||
                                  analysed.CaseType == AnalysisType::rightCantilever)))
                    absent.push_back(each);
            }
            // The flag does not depend on the bare end, so either both halves are listed or none.
            // Both go into one load, as they cannot be bare together in this pattern.
            if (isInHalves) halves.push_back(lackOf(absent));
        }
        if (!halves.empty()) addLack(std::move(halves), sorted);
    }

    // Equal ranges share one list, worked out on first use. VaryingLoad compares its places by
    // pointer, so without this map two loads with the same range would not be equal.
    std::shared_ptr<const std::vector<LoadPlace>> placesIn(const LoadRange& range) {
        auto& places = known[range];
        if (!places) places = std::make_shared<const std::vector<LoadPlace>>(moving.placesIn(range));
        return places;
    }

    const LoadContext& context;
    const AnalysedLayout& layout;
    const MovingLoad moving;
    std::map<LoadRange, std::shared_ptr<const std::vector<LoadPlace>>> known;
};

// A support lets go of a chord that overhangs it alone as the load moves inward. That place strains the
// bearing pin most, and those beside it much less.
class LettingGo {
public:
    // The reference to the moving load is kept, so that object must live longer than this one. The
    // faces are tabulated once and serve all groups.
    LettingGo(const LoadContext& context, const AnalysedLayout& layout, const MovingLoad& moving)
        : moving(moving), faces(context, layout) {}

    // The concentrated load with these places, too.
    VaryingLoad addTo(const VaryingLoad& load, const std::vector<CaseShare>& fixed) const {
        if (!faces.any()) return load;
        // New places go into a copy, while the loop below walks the original list and its
        // neighbours. They are appended at the end, so the result is no longer in order along the
        // chord.
        auto places = *load.places;
        for (std::size_t next = 1; next < load.places->size(); ++next) {
            const LoadPlace &first = (*load.places)[next - 1], &last = (*load.places)[next];
            const ByEnd<bool> held = heldBy(fixed, first, load.factored),
                              heldNext = heldBy(fixed, last, load.factored);
            for (const End end : bothEnds) {
                // Whether the support pushes differs between the neighbours, so the change lies
                // between them.
                if (held[end] == heldNext[end]) continue;
                LoadPlace between = first;
                // The interval is halved until it is within the limit: from 4 inches, eight
                // halvings leave 0.0156. The distance is taken without its sign, so the places may
                // run either way.
                for (double from = first.x, to = last.x; std::abs(to - from) > closeEnough;) {
                    between = moving.spreadAt(std::midpoint(from, to), safeLoadSide);
                    (heldBy(fixed, between, load.factored)[end] == held[end] ? from : to) = between.x;
                }
                places.push_back(std::move(between));
            }
        }
        return {std::make_shared<const std::vector<LoadPlace>>(std::move(places)), load.factored};
    }

private:
    static constexpr double closeEnough = 0.02;  // inches

    // The ends at which the support pushes on the chord.
    ByEnd<bool> heldBy(const std::vector<CaseShare>& fixed, const LoadPlace& place, double pounds) const {
        // The sinks of all loads must be added before asking, because a push exists or not for the
        // whole and cannot be summed from parts. The fixed shares are factored already; those of
        // the place are per pound.
        ByEnd<double> sinks;
        for (const End end : bothEnds) {
            for (const auto& [analysisCase, share] : fixed)
                sinks[end] += share * faces.sinksIn(analysisCase)[end];
            for (const auto& [analysisCase, share] : place.cases)
                sinks[end] += pounds * share * faces.sinksIn(analysisCase)[end];
        }
        return faces.endsHeldAgainst(sinks);
    }

    const MovingLoad& moving;
    const SupportFaces faces;
};

}  // namespace

std::vector<VaryingCase> varyingCases(const LoadContext& context, const AnalysedLayout& layout,
                                      const CaseMultipliers& multipliers) {
    Sorting sorting(context, layout);
    std::vector<VaryingCase> all;
    for (int designCase = 1; designCase <= multipliers.last(); ++designCase) {
        VaryingCase sorted = sorting.sort(designCase, multipliers[designCase]);
        // Cases in which nothing varies are left out, so a position in the result is not a design
        // case number; designCase holds that.
        if (sorted.loads.empty()) continue;
        for (const PanelPointResult& result : layout.cases.PanelPointResults[designCase])
            sorted.deflections.add(result.Deflection);
        all.push_back(std::move(sorted));
    }
    return all;
}

std::vector<VaryingCase> safeLoadCases(const LoadContext& context, const AnalysedLayout& layout) {
    if (!layout.cases.SafeLoadCheckCase) return {};
    const DesignMethodologyProperties& factors = context.properties.DesignMethodology;
    const MovingLoad moving(context.model, layout, context.properties.Series.ChordDepth);
    const VaryingLoad load{
        std::make_shared<const std::vector<LoadPlace>>(moving.placesOfSpread(safeLoadSide)),
        safeLoadOnTruss(context)};
    const LettingGo lettingGo(context, layout, moving);

    std::vector<VaryingCase> all;
    for (int group = 1; group <= layout.loadList.BaseGroupIndex; ++group) {
        // The base group is taken in any case, an earlier one just when it has dead load of its
        // own.
        if (group < layout.loadList.BaseGroupIndex &&
            std::ranges::none_of(layout.loadList.Groups[group].Loads, hasDeadLoad))
            continue;
        std::vector<CaseShare> dead;
        for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
            const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
            if (analysed.CaseGroup == group && analysed.CaseClass == LoadClass::dead &&
                analysed.CaseType == AnalysisType::wholeTruss)
                dead.push_back({number, factors.ConcentratedLoadDeadFactor});
        }
        // The couples must be in before the shares are used, both to find where the supports let
        // go and as the fixed part.
        moving.addCouples(dead);
        // The entries of all groups carry the same design case number and differ in their dead
        // load and in the places added for it.
        all.push_back({*layout.cases.SafeLoadCheckCase, {}, {lettingGo.addTo(load, dead)}});
        for (const auto& [analysisCase, share] : dead) all.back().fixed.push_back({analysisCase, share});
    }
    return all;
}

}  // namespace trelvapi
