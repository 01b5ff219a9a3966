#include "ArrangedPart.h"

#include <cmath>

namespace trelvapi {

namespace {

double reachIn(const Measures& direction, const Measures& forces) {
    return direction[0] * forces[0] + direction[1] * forces[1] + direction[2] * forces[2] +
           direction[3] * forces[3];
}

// Each direction is followed by its opposite. Those of bending alone come first.
constexpr std::size_t bendingDirections = 2;
std::vector<Measures> directionsFor(const ChordSection& chord) {
    const double lever = chord.SectionModulus / chord.Area;
    std::vector<Measures> directions;
    for (const Measures& one : {Measures{0, 1}, {lever, 1}, {lever, -1}, {lever}, {0, 0, 1}, {0, 0, 0, 1}}) {
        directions.push_back(one);
        directions.push_back({-one[0], -one[1], -one[2], -one[3]});
    }
    return directions;
}

}  // namespace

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
        std::vector<CaseShare> shares;
        for (const CaseMultiplier& load : each.fixed) shares.push_back({load.analysisCase, load.factored});
        fixedForces.push_back(forcesUnder(layout.results, shares, {1, context.model.MemberCount}));
        fixedSinks.push_back(sinksUnder(shares));
    }
}

ByEnd<double> VaryingTruss::sinksUnder(const std::vector<CaseShare>& cases) const {
    ByEnd<double> sinks;
    for (const auto& [analysisCase, share] : cases) {
        for (const End end : bothEnds) sinks[end] += share * faces.sinksIn(analysisCase)[end];
    }
    return sinks;
}

ArrangedPart::ArrangedPart(VaryingTruss& truss, const MemberEnds& nodes)
    : truss(truss),
      neighbourhood{model.NodeX[std::max(nodes.start - 4, 1)],
                    model.NodeX[std::min(nodes.end + 4, model.NodeCount)]} {}

void ArrangedPart::lookAtArrangements() {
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
        const Ends ends = endsIn(place.forces);
        const ByEnd<double> sinks = truss.faces.any() ? truss.sinksUnder(place.cases) : ByEnd<double>{};
        choices.all.push_back({&place, ends, sinks, measuresOf(ends, place)});
        if (load.moves && isOnPart(place)) choices.onPart.push_back(&choices.all.back());
    }
    for (const Measures& direction : truss.directions) {
        const Choice* furthest = nullptr;
        double most = 0;
        for (const Choice& choice : choices.all) {
            const double reached = reachIn(direction, choice.measures);
            if (reached <= most) continue;
            most = reached;
            furthest = &choice;
        }
        choices.furthest.push_back(furthest);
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

    Arrangement arrangement(loads.size());
    const auto arrangeIn = [&](std::size_t direction) {
        for (std::size_t load = 0; load < loads.size(); ++load)
            arrangement[load] = choices[load]->furthest[direction ^ (loads[load].factored < 0)];
    };
    std::vector<Arrangement> tried;
    const auto tryNew = [&] {
        if (std::ranges::count(tried, arrangement) > 0) return;
        tryOut(number, arrangement);
        tried.push_back(arrangement);
    };
    for (std::size_t direction = 0; direction < truss.directions.size(); ++direction) {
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
    const std::size_t waysOfOthers = loads.size() > 1 ? bendingDirections + 1 : 1;
    for (const Choices* ofLoad : choices) {
        for (const Choice* choice : ofLoad->onPart) {
            for (std::size_t way = 0; way < waysOfOthers; ++way) {
                if (way < bendingDirections)
                    arrangeIn(way);
                else
                    arrangement.assign(loads.size(), nullptr);
                for (std::size_t load = 0; load < loads.size(); ++load) {
                    if (choices[load]->onPart.empty()) continue;
                    arrangement[load] =
                        choices[load] == ofLoad ? choice : choices[load]->nearestTo(choice->place->x);
                }
                tryOut(number, arrangement);
            }
        }
    }
}

void ArrangedPart::tryOut(std::size_t number, const Arrangement& arrangement) {
    const std::vector<VaryingLoad>& loads = truss.varying[number].loads;
    Ends ends = endsIn(truss.fixedForces[number]);
    ByEnd<double> sinks = truss.fixedSinks[number];
    for (std::size_t load = 0; load < loads.size(); ++load) {
        if (!arrangement[load]) continue;
        ends.add(arrangement[load]->ends, loads[load].factored, 0);
        for (const End end : bothEnds) sinks[end] += loads[load].factored * arrangement[load]->sinks[end];
    }
    for (const CaseMultiplier& push : truss.faces.pushesAgainst(sinks))
        ends.add(endsIn(truss.layout.results.EndForce[push.analysisCase]), push.factored, 0);
    note(number, ends, arrangement);
}

}  // namespace trelvapi
