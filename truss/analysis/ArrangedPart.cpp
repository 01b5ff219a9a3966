#include "ArrangedPart.h"

#include <cmath>

namespace trelvapi {

namespace {

double reachIn(const Measures& direction, const Measures& forces) {
    return direction[0] * forces[0] + direction[1] * forces[1] + direction[2] * forces[2] +
           direction[3] * forces[3];
}

// Each direction also counts for its opposite. That of bending alone comes first.
constexpr std::size_t bendingDirections = 2;
std::vector<Measures> directionsFor(const ChordSection& chord) {
    const double lever = chord.SectionModulus / chord.Area;
    return {{0, 1}, {lever, 1}, {lever, -1}, {lever}, {0, 0, 1}, {0, 0, 0, 1}};
}

bool isNew(const Arrangement& arrangement, std::vector<Arrangement>& tried) {
    if (std::ranges::count(tried, arrangement) > 0) return false;
    tried.push_back(arrangement);
    return true;
}

}  // namespace

// The loads of a design case in one arrangement.
struct ArrangedPart::Arranged {
    const std::size_t number;
    const std::vector<VaryingLoad>& loads;
    std::vector<const Choices*> choices;
    Arrangement arrangement;
    Effect fixed;  // of all that stays

    bool standsOnPart(std::size_t load) const { return !choices[load]->onPart.empty(); }
    void arrangeIn(std::size_t direction) {
        for (std::size_t load = 0; load < loads.size(); ++load)
            arrangement[load] = choices[load]->furthest[direction ^ (loads[load].factored < 0)];
    }
    // Adds the loads that may stand on the part, or the others.
    void addTo(Effect& effect, bool onPart) const {
        for (std::size_t load = 0; load < loads.size(); ++load) {
            if (arrangement[load] && standsOnPart(load) == onPart)
                effect.add(arrangement[load]->effect, loads[load].factored);
        }
    }
};

void Effect::add(const Effect& more, double factor) {
    ends.add(more.ends, factor, 0);
    for (const End end : bothEnds) sinks[end] += factor * more.sinks[end];
}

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
      directions(directionsFor(context.properties.wholeChordSection())) {
    for (const VaryingCase& each : varying) {
        fixedLoads.emplace_back(context, layout, each.designCase, each.fixed);
        checked.emplace_back(context, layout, each.designCase);
    }
}

ArrangedPart::ArrangedPart(VaryingTruss& truss, const MemberEnds& nodes)
    : truss(truss),
      neighbourhood{model.NodeX[std::max(nodes.start - 2, 1)],
                    model.NodeX[std::min(nodes.end + 2, model.NodeCount)]} {}

void ArrangedPart::lookAtArrangements() {
    const AnalysisResults& results = truss.layout.results;
    byCase.resize(results.LoadCaseCount());
    for (int number = 1; number <= byCase.last(); ++number)
        byCase[number] = {endsIn(results.EndForce[number]), truss.faces.sinksIn(number)};
    for (std::size_t number = 0; number < truss.varying.size(); ++number) {
        const bool isForChord = truss.varying[number].designCase == cases.SafeLoadCheckCase;
        if (!isForChord || countsUnderSafeLoad()) lookAt(number);
    }
}

const Choices& ArrangedPart::choicesOf(const VaryingLoad& load) {
    const auto [found, isNew] = known.try_emplace(load.places.get());
    Choices& choices = found->second;
    if (!isNew) return choices;
    choices.all.reserve(load.places->size());
    for (const LoadPlace& place : *load.places) {
        const bool isClose = place.x >= neighbourhood[End::left] && place.x <= neighbourhood[End::right];
        if (!isClose && !place.countsFromAfar) continue;
        Effect effect;
        for (const auto& [analysisCase, share] : place.cases) effect.add(byCase[analysisCase], share);
        choices.all.push_back({&place, effect, measuresOf(effect.ends, place)});
        if (load.moves && isOnPart(place)) choices.onPart.push_back(&choices.all.back());
    }
    for (const Measures& direction : truss.directions) {
        double most = 0, least = 0;
        const Choice *furthest = nullptr, *opposite = nullptr;
        for (const Choice& choice : choices.all) {
            const double reached = reachIn(direction, choice.measures);
            if (reached > most) {
                most = reached;
                furthest = &choice;
            } else if (reached < least) {
                least = reached;
                opposite = &choice;
            }
        }
        choices.furthest.push_back(furthest);
        choices.furthest.push_back(opposite);
    }
    return choices;
}

// A panel is compared by the moment in its middle, though it may bend most elsewhere, and a bare half of a
// roof that bends it more presses it less. And whether a support pushes on the chord that overhangs it hangs
// on all loads together.
bool ArrangedPart::mayMislead(const VaryingLoad& load) const {
    return !load.moves && (load.places->size() > 1 || truss.faces.any());
}

void ArrangedPart::lookAt(std::size_t number) {
    const VaryingCase& varying = truss.varying[number];
    Arranged all{number, varying.loads, {}, Arrangement(varying.loads.size()), {}};
    for (const VaryingLoad& load : varying.loads) all.choices.push_back(&choicesOf(load));
    for (const CaseMultiplier& each : varying.fixed) all.fixed.add(byCase[each.analysisCase], each.factored);
    tryDirections(all);
    tryPlacesOnPart(all);
}

// In each direction, every load stands where it does most.
void ArrangedPart::tryDirections(Arranged& all) {
    std::vector<Arrangement> tried;
    const auto tryNew = [&] {
        if (!isNew(all.arrangement, tried)) return;
        Effect effect = all.fixed;
        for (const bool onPart : {false, true}) all.addTo(effect, onPart);
        tryOut(all.number, effect, all.arrangement);
    };
    for (std::size_t direction = 0; direction < 2 * truss.directions.size(); ++direction) {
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

// The loads go together over the whole part, while what cannot stand there stays where it bends the part
// most, or is all there.
void ArrangedPart::tryPlacesOnPart(Arranged& all) {
    std::vector<Arrangement> tried;
    for (std::size_t way = 0; way <= bendingDirections; ++way) {
        if (way < bendingDirections) all.arrangeIn(way);
        for (std::size_t load = 0; load < all.loads.size(); ++load) {
            if (way == bendingDirections || all.standsOnPart(load)) all.arrangement[load] = nullptr;
        }
        if (!isNew(all.arrangement, tried)) continue;
        Effect others = all.fixed;
        all.addTo(others, false);
        for (const Choices* ofLoad : all.choices) {
            for (const Choice* choice : ofLoad->onPart) {
                for (std::size_t load = 0; load < all.loads.size(); ++load) {
                    if (!all.standsOnPart(load)) continue;
                    const Choices& own = *all.choices[load];
                    all.arrangement[load] = &own == ofLoad ? choice : own.nearestTo(choice->place->x);
                }
                Effect effect = others;
                all.addTo(effect, true);
                tryOut(all.number, effect, all.arrangement);
            }
        }
    }
}

void ArrangedPart::tryOut(std::size_t number, Effect effect, const Arrangement& arrangement) {
    if (std::ranges::max(effect.sinks.entries) > 0) {
        for (const CaseMultiplier& push : truss.faces.pushesAgainst(effect.sinks))
            effect.add(byCase[push.analysisCase], push.factored);
    }
    note(number, effect.ends, arrangement);
}

}  // namespace trelvapi
