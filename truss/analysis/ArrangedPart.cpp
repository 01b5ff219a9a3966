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

}  // namespace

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
    byCase.resize(results.LoadCaseCount);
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

// In each direction, every load stands where it does most. Then they go together over the whole part, while
// what cannot stand there stays where it bends the part most, or is all there.
void ArrangedPart::lookAt(std::size_t number) {
    const std::vector<VaryingLoad>& loads = truss.varying[number].loads;
    std::vector<const Choices*> choices;
    for (const VaryingLoad& load : loads) choices.push_back(&choicesOf(load));
    Effect fixed;
    for (const CaseMultiplier& each : truss.varying[number].fixed)
        fixed.add(byCase[each.analysisCase], each.factored);

    Arrangement arrangement(loads.size());
    const auto arrangeIn = [&](std::size_t direction) {
        for (std::size_t load = 0; load < loads.size(); ++load)
            arrangement[load] = choices[load]->furthest[direction ^ (loads[load].factored < 0)];
    };
    const auto addLoads = [&](Effect& effect, bool onPart) {
        for (std::size_t load = 0; load < loads.size(); ++load) {
            if (arrangement[load] && choices[load]->onPart.empty() != onPart)
                effect.add(arrangement[load]->effect, loads[load].factored);
        }
    };
    std::vector<Arrangement> tried;
    const auto isNew = [&] {
        if (std::ranges::count(tried, arrangement) > 0) return false;
        tried.push_back(arrangement);
        return true;
    };
    const auto tryNew = [&] {
        if (!isNew()) return;
        Effect effect = fixed;
        for (const bool onPart : {false, true}) addLoads(effect, onPart);
        tryOut(number, effect, arrangement);
    };
    for (std::size_t direction = 0; direction < 2 * truss.directions.size(); ++direction) {
        arrangeIn(direction);
        tryNew();
        for (std::size_t load = 0; load < loads.size(); ++load) {
            if (!mayMislead(loads[load])) continue;
            const Choice* const chosen = arrangement[load];
            arrangement[load] = nullptr;
            tryNew();
            for (const Choice& way : choices[load]->all) {
                arrangement[load] = &way;
                tryNew();
            }
            arrangement[load] = chosen;
        }
    }

    tried.clear();
    for (std::size_t way = 0; way <= bendingDirections; ++way) {
        if (way < bendingDirections) arrangeIn(way);
        for (std::size_t load = 0; load < loads.size(); ++load) {
            if (way == bendingDirections || !choices[load]->onPart.empty()) arrangement[load] = nullptr;
        }
        if (!isNew()) continue;
        Effect others = fixed;
        addLoads(others, false);
        for (const Choices* ofLoad : choices) {
            for (const Choice* choice : ofLoad->onPart) {
                for (std::size_t load = 0; load < loads.size(); ++load) {
                    if (choices[load]->onPart.empty()) continue;
                    arrangement[load] =
                        choices[load] == ofLoad ? choice : choices[load]->nearestTo(choice->place->x);
                }
                Effect effect = others;
                addLoads(effect, true);
                tryOut(number, effect, arrangement);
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
