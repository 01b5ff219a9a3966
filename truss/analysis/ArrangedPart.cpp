#include "ArrangedPart.h"

#include <cmath>

namespace trelvapi {

namespace {

// How far forces go in each direction in which they may strain a part: the bending, the force with it in
// either sense, and so on; the last two are for a pin, which bears by both of its forces. Each direction also
// counts for its opposite.
//
// No check is linear in the forces, so that the directions rest on trials: in hundreds of random trusses,
// with each load tried out every half inch, no governing part was used over 1.3 % more than these tell.
constexpr std::size_t directionCount = 8, ofBending = 0, ofShear = 4, ofOtherForce = 5;
std::array<double, directionCount> reachesOf(const Measures& forces, double lever) {
    const double pull = lever * forces.tension;
    return {forces.moment,
            pull + forces.moment,
            pull - forces.moment,
            pull,
            forces.shear,
            forces.otherForce,
            forces.shear + forces.otherForce,
            forces.shear - forces.otherForce};
}

// Whether the arrangement is none of those in `tried`, where they stand one after the other. It joins them.
bool isNew(const Arrangement& arrangement, std::vector<const Choice*>& tried) {
    for (auto each = tried.begin(); each != tried.end(); each += std::ssize(arrangement)) {
        if (std::equal(arrangement.begin(), arrangement.end(), each, std::equal_to<>{})) return false;
    }
    tried.insert(tried.end(), arrangement.begin(), arrangement.end());
    return true;
}

}  // namespace

// The loads of a design case in one arrangement.
struct ArrangedPart::Arranged {
    const std::vector<VaryingLoad>& loads;
    const std::vector<Choices*>& choices;
    Arrangement arrangement;
    const Effect fixed;  // of all that stays

    bool standsOnPart(std::size_t load) const { return !choices[load]->onPart.empty(); }
    void arrangeIn(std::size_t direction) {
        for (std::size_t load = 0; load < loads.size(); ++load)
            arrangement[load] = choices[load]->furthest[direction ^ (loads[load].factored < 0)];
    }
    // Adds the loads that may stand on the part, or the others.
    Effect addedTo(Effect effect, bool onPart) const {
        for (std::size_t load = 0; load < loads.size(); ++load) {
            if (arrangement[load] && standsOnPart(load) == onPart)
                effect.add(arrangement[load]->effect, loads[load].factored);
        }
        return effect;
    }
};

const Choice* Choices::nearestTo(double x) const {
    const auto distance = [&](const Choice* choice) { return std::abs(choice->place->x - x); };
    return *std::ranges::min_element(onPart, {}, distance);
}

VaryingTruss::VaryingTruss(const LoadContext& context, const std::vector<VaryingCase>& varying,
                           AnalysedLayout& layout)
    : context(context),
      varying(varying),
      layout(layout),
      faces(context, layout),
      lever(context.properties.wholeChordSection().SectionModulus /
            context.properties.wholeChordSection().Area) {
    for (const VaryingCase& each : varying) {
        fixedLoads.emplace_back(context, layout, each.designCase, each.fixed);
        checked.emplace_back(context, layout, each.designCase);
        std::vector<Choices*>& ofCase = choices.emplace_back();
        for (const VaryingLoad& load : each.loads) ofCase.push_back(&byPlaces[load.places.get()]);
    }
}

ArrangedPart::ArrangedPart(VaryingTruss& truss, const MemberEnds& nodes, std::optional<int> ending,
                           int starting)
    : truss(truss),
      ending(ending),
      starting(starting),
      neighbourhood{model.NodeX[std::max(nodes.start - 2, 1)],
                    model.NodeX[std::min(nodes.end + 2, model.NodeCount)]} {}

void ArrangedPart::lookAtArrangements() {
    for (auto& [places, choices] : truss.byPlaces) {
        choices.all.clear();
        choices.furthest.clear();
        choices.onPart.clear();
    }
    for (std::size_t number = 0; number < truss.varying.size(); ++number) {
        const bool isForChord = truss.varying[number].designCase == cases.SafeLoadCheckCase;
        if (!isForChord || countsUnderSafeLoad()) lookAt(number);
    }
}

void ArrangedPart::findChoices(const VaryingLoad& load, Choices& choices) {
    for (const LoadPlace& place : *load.places) {
        const bool isClose = place.x >= neighbourhood[End::left] && place.x <= neighbourhood[End::right];
        if (!isClose && !place.countsFromAfar) continue;
        Effect effect;  // in registers, until it is whole
        for (const auto& [analysisCase, share] : place.cases) effect.add(byCase[analysisCase], share);
        Choice& choice = choices.all.emplace_back(&place, effect);
        for (const MemberLoad& each : place.onChord) {
            if (carries(each)) choice.loadsOnPart.push_back(&each);
        }
    }
    choices.furthest.resize(2 * directionCount);
    std::array<double, 2 * directionCount> most{};
    for (const Choice& choice : choices.all) {
        const auto reaches = reachesOf(measuresOf(choice), truss.lever);
        for (std::size_t direction = 0; direction < directionCount; ++direction) {
            const std::size_t way = 2 * direction + (reaches[direction] < 0);
            if (!(std::abs(reaches[direction]) > most[way])) continue;
            most[way] = std::abs(reaches[direction]);
            choices.furthest[way] = &choice;
        }
        if (load.moves && isOnPart(*choice.place)) choices.onPart.push_back(&choice);
    }
}

// A panel is compared by the moment in its middle, though it may bend most elsewhere, and a bare half of a
// roof that bends it more presses it less. And whether a support pushes on the chord that overhangs it hangs
// on all loads together.
bool ArrangedPart::mayMislead(const VaryingLoad& load) const {
    return !load.moves && (load.places->size() > 1 || truss.faces.any());
}

void ArrangedPart::lookAt(std::size_t number) {
    if (byCase.empty()) {
        const ByCase<EndForces>& forces = truss.layout.results.EndForce;
        byCase.resize(forces.last());
        for (int each = 1; each <= byCase.last(); ++each) {
            if (ending) byCase[each].ends.onLeft = forces[each][*ending].end;
            byCase[each].ends.onRight = forces[each][starting].start;
            byCase[each].sinks = truss.faces.sinksIn(each);
        }
    }
    const VaryingCase& varying = truss.varying[number];
    Effect fixed;
    for (const CaseMultiplier& each : varying.fixed) fixed.add(byCase[each.analysisCase], each.factored);
    Arranged all{varying.loads, truss.choices[number], Arrangement(varying.loads.size()), fixed};
    for (std::size_t load = 0; load < all.loads.size(); ++load) {
        if (all.choices[load]->furthest.empty()) findChoices(all.loads[load], *all.choices[load]);
    }
    begin(number);
    tryDirections(all);
    tryPlacesOnPart(all);
}

// In each direction, every load stands where it does most.
void ArrangedPart::tryDirections(Arranged& all) {
    tried.clear();
    const auto tryNew = [&] {
        if (!isNew(all.arrangement, tried)) return;
        tryOut(all.addedTo(all.addedTo(all.fixed, false), true), all.arrangement);
    };
    for (std::size_t direction = 0; direction < 2 * directionCount; ++direction) {
        all.arrangeIn(direction);
        tryNew();
        for (std::size_t load = 0; load < all.loads.size(); ++load) {
            if (!mayMislead(all.loads[load])) continue;
            const Choice* const chosen = std::exchange(all.arrangement[load], nullptr);
            tryNew();
            for (const Choice& way : all.choices[load]->all) {
                all.arrangement[load] = &way;
                tryNew();
            }
            all.arrangement[load] = chosen;
        }
    }
}

// The loads go together over the whole part, while what cannot stand there stays where it bends or shears the
// part most, or is all there.
void ArrangedPart::tryPlacesOnPart(Arranged& all) {
    tried.clear();
    for (const std::size_t direction : {ofBending, ofShear, ofOtherForce}) {
        for (const std::size_t way : {2 * direction, 2 * direction + 1}) {
            all.arrangeIn(way);
            tryPlacesBesideOthers(all);
        }
    }
    std::ranges::fill(all.arrangement, nullptr);
    tryPlacesBesideOthers(all);
}

void ArrangedPart::tryPlacesBesideOthers(Arranged& all) {
    for (std::size_t load = 0; load < all.loads.size(); ++load) {
        if (all.standsOnPart(load)) all.arrangement[load] = nullptr;
    }
    if (!isNew(all.arrangement, tried)) return;
    const Effect others = all.addedTo(all.fixed, false);
    for (const Choices* ofLoad : all.choices) {
        for (const Choice* choice : ofLoad->onPart) {
            for (std::size_t load = 0; load < all.loads.size(); ++load) {
                if (!all.standsOnPart(load)) continue;
                const Choices& own = *all.choices[load];
                all.arrangement[load] = &own == ofLoad ? choice : own.nearestTo(choice->place->x);
            }
            tryOut(all.addedTo(others, true), all.arrangement);
        }
    }
}

void ArrangedPart::tryOut(const Effect& effect, const Arrangement& arrangement) {
    if (std::ranges::max(effect.sinks.entries) <= 0) return note(effect.ends, arrangement);
    Effect held = effect;
    for (const CaseMultiplier& push : truss.faces.pushesAgainst(effect.sinks))
        held.add(byCase[push.analysisCase], push.factored);
    note(held.ends, arrangement);
}

}  // namespace trelvapi
