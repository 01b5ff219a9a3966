/*
 * Describes a pound standing at a place on a chord, or spread over a length of the top chord, as a
 * weighted sum of cases that are already analysed. The constructor keeps the number of the first
 * unit case of each panel and relies on the cases for the other three thirds following it
 * directly. Each place is built in two steps: addShares weights the four cases of a panel by cubic
 * interpolation, then finish appends the couples, whose size comes from those weights. The other
 * methods only choose where the load shall stand.
 */
#include "MovingLoad.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "PanelPoints.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// Of the steps 0 to 18 in a panel, the multiples of stepsFromAfar count from afar: 0, 6, 12 and
// 18.
constexpr int stepsInPanel = 18, stepsFromAfar = 6;
constexpr int forAll = 0, onlyClose = 1;  // a step that counts from afar, and one for parts nearby alone

// The polynomial of third degree that is 1 at one of the thirds and 0 at the others.
double shareOfThird(int third, double t) {
    // The thirds lie at t = 0, 1/3, 2/3 and 1. At t = 1/2 the four shares are -1/16, 9/16, 9/16
    // and -1/16: one share may be negative, but together they make 1.
    double share = 1;
    for (int other = 0; other <= 3; ++other) {
        if (other != third) share *= (3 * t - other) / (third - other);
    }
    return share;
}

}  // namespace

MovingLoad::MovingLoad(const TrussModel& model, const AnalysedLayout& layout, double chordDepth)
    : model(model), layout(layout), chordDepth(chordDepth) {
    int previous = 0;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        if (analysed.coupleSupport()) couples.push_back(number);
        if (analysed.CaseType != AnalysisType::unitPlace) continue;
        const int member = layout.loads.loadsOf(number).front().LoadMember;
        // Cases of one panel follow each other with the same member, so only the first of them
        // opens a Panel. The 0 in previous matches no member before the first.
        if (std::exchange(previous, member) == member) continue;
        const auto [start, end] = model.MemberNodes[member];
        panels[chordOfMember(model, member)].push_back(
            {member, model.NodeX[start], model.NodeX[end], number});
    }
    noteEnteredLoads();
}

void MovingLoad::noteEnteredLoads() {
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        if (layout.loads.AnalysisCases[number].CaseGroup == 0) continue;
        for (const MemberLoad& load : layout.loads.loadsOf(number)) {
            if (!load.isConcentrated()) continue;
            std::vector<Panel>& chord = panels[chordOfMember(model, load.LoadMember)];
            const auto panel = std::ranges::find(chord, load.LoadMember, &Panel::member);
            if (panel == chord.end()) continue;
            const double x = panel->start + load.StartPos * model.MemberCos[load.LoadMember];
            // Several cases may load the same place, which is then tried once. The comparison is
            // exact, so places that differ by rounding both stay.
            if (std::ranges::count(panel->entered, x) == 0) panel->entered.push_back(x);
        }
    }
}

// Within a panel, what the pound does to the frame is of third degree in its place, as the moments of a beam
// with fixed ends are.
void MovingLoad::addShares(const Panel& panel, double x, double pounds,
                           std::span<CaseShare, 4> shares) const {
    const double t = (x - panel.start) / (panel.end - panel.start);
    for (int third = 0; third <= 3; ++third) {
        // The weight is added to what is there, so the shares must start at zero; a spread load
        // calls this twice on the same four.
        CaseShare& of = shares[static_cast<std::size_t>(third)];
        of.analysisCase = panel.firstCase + third;
        of.share += pounds * shareOfThird(third, t);
    }
}

void MovingLoad::addCouples(std::vector<CaseShare>& cases) const {
    // The count is taken first because the couples go into the same vector, and one couple must
    // not feed the reaction of the next.
    const std::size_t given = cases.size();
    for (const int couple : couples) {
        const int support = layout.loads.AnalysisCases[couple].coupleSupport().value();
        double reaction = 0;
        for (std::size_t each = 0; each < given; ++each) {
            const auto [analysisCase, share] = cases[each];
            // With shares of 0.25 and 0.75 and vertical reactions of 0.8 and 0.4 at the support,
            // the couple counts 0.2 + 0.3 = 0.5 times.
            reaction += share * layout.results.Reaction[analysisCase][support].vertical;
        }
        cases.push_back({couple, reaction});
    }
}

LoadPlace MovingLoad::pointAt(const Panel& panel, double x) const {
    // Places on the chord are horizontal, but those on a member run along it, hence the division
    // by the cosine. The pound acts downward and splits into -sine along the member and -cosine
    // across it.
    const double cosine = model.MemberCos[panel.member], from = (x - panel.start) / cosine;
    LoadPlace place{.x = x,
                    .onChord = {{.StartPos = from,
                                 .EndPos = model.MemberLength[panel.member] - from,
                                 .AxialLoad = -model.MemberSin[panel.member],
                                 .TransverseLoad = -cosine,
                                 .LoadMember = panel.member,
                                 .LoadShape = Shape::point}}};
    place.cases.resize(4);
    addShares(panel, x, 1, std::span(place.cases).first<4>());
    return place;
}

// What lies beyond the panels is left out, so the shares of the unit cases then add up to less
// than 1.
LoadPlace MovingLoad::spreadAround(double x, double length) const {
    constexpr std::size_t usualPanels = 3;
    LoadPlace place{.x = x};
    place.cases.reserve(4 * usualPanels + couples.size());
    place.onChord.reserve(usualPanels);
    for (const Panel& panel : panels[Chord::top]) {
        const double from = std::max(x - length / 2, panel.start), to = std::min(x + length / 2, panel.end);
        if (from >= to) continue;
        // A horizontal inch carries 1 / length pounds, and an inch along a sloped member covers
        // only a cosine of that. The loads below split this once more into the parts along and
        // across the member.
        const double cosine = model.MemberCos[panel.member], perInch = -cosine / length;
        place.onChord.push_back({.StartPos = (from - panel.start) / cosine,
                                 .EndPos = (to - panel.start) / cosine,
                                 .AxialLoad = perInch * model.MemberSin[panel.member],
                                 .TransverseLoad = perInch * cosine,
                                 .LoadMember = panel.member,
                                 .LoadShape = Shape::uniform});
        // Gauss's two points stand for the spread load exactly.
        const double middle = (from + to) / 2, offset = (to - from) / 2 * std::numbers::inv_sqrt3;
        // The vector grows before the span is taken, since growing may move its storage. Both
        // points add to these four new shares. With 6 of 12 inches on the panel, each point
        // carries 6 / 2 / 12 = 0.25 lb.
        place.cases.resize(place.cases.size() + 4);
        for (const double point : {middle - offset, middle + offset})
            addShares(panel, point, (to - from) / 2 / length, std::span(place.cases).last<4>());
    }
    return place;
}

// To be called once for a place, after its last share: a second call would count the couples among
// the given cases and append them again.
void MovingLoad::finish(LoadPlace& place, int step) const {
    place.countsFromAfar = step % stepsFromAfar == 0;
    addCouples(place.cases);
}

std::vector<LoadPlace> MovingLoad::placesIn(const LoadRange& range) const {
    std::vector<LoadPlace> places;
    const auto add = [&](const Panel& panel, double x, int step) {
        places.push_back(pointAt(panel, x));
        finish(places.back(), step);
    };
    for (const Chord chord : bothChords) {
        if (!range.isOn(chord)) continue;
        for (const Panel& panel : panels[chord]) {
            if (!range.overlaps(panel.start, panel.end)) continue;
            const double from = std::max(range.start, panel.start), to = std::min(range.end, panel.end);
            // The steps divide only the part of the panel inside the range, so both ends of that
            // part are tried.
            for (int step = 0; step <= stepsInPanel; ++step)
                add(panel, std::lerp(from, to, static_cast<double>(step) / stepsInPanel), step);
            const double besidePin = chordDepth * model.MemberCos[panel.member];
            std::vector<double> further = panel.entered;
            further.insert(further.end(), {panel.start + besidePin, panel.end - besidePin});
            for (const double x : further) {
                // The ends are left out because the steps 0 and 18 already stand there.
                if (x > from && x < to) add(panel, x, onlyClose);
            }
        }
    }
    return places;
}

LoadPlace MovingLoad::spreadAt(double x, double length) const {
    LoadPlace place = spreadAround(x, length);
    finish(place, onlyClose);
    return place;
}

std::vector<LoadPlace> MovingLoad::placesOfSpread(double length) const {
    const std::vector<Panel>& chord = panels[Chord::top];
    std::vector<LoadPlace> places;
    const auto add = [&](double x, int step) {
        places.push_back(spreadAround(x, length));
        finish(places.back(), step);
    };
    const auto addWhole = [&](double start, int step) {
        // The start is the left edge of the load, while add takes its middle. A load that would
        // hang over either end of the chord is dropped.
        if (start >= chord.front().start && start + length <= chord.back().end) add(start + length / 2, step);
    };
    for (const Panel& panel : chord) {
        // What it does changes more slowly than under a pound at one place, above all where it covers the
        // panel.
        const bool isCovered = panel.end - panel.start <= length;
        // Both strides divide 18, so the end of the panel is reached: with 7 places where the load
        // covers it, with 10 otherwise. The steps 0, 6, 12 and 18 are among them either way.
        for (int step = 0; step <= stepsInPanel; step += isCovered ? 3 : 2) {
            const double x = std::lerp(panel.start, panel.end, static_cast<double>(step) / stepsInPanel);
            const bool isEndOfLast = step == 0 && panel.member != chord.front().member;
            add(x, isEndOfLast ? onlyClose : step);  // one of the two is enough from afar
        }
        if (!isCovered) addWhole((panel.start + panel.end - length) / 2, onlyClose);
        // Here the left edge stands a chord depth from the left pin, and next the right edge as
        // far from the right pin.
        addWhole(panel.start + chordDepth, onlyClose);
        addWhole(panel.end - chordDepth - length, onlyClose);
    }
    // The calls below read the first and last panel, so a chord without panels must leave here.
    if (chord.empty()) return places;
    // Nowhere else does the whole load pull as hard at the root of a cantilever.
    addWhole(chord.front().start, forAll);
    addWhole(chord.back().end - length, forAll);
    return places;
}

}  // namespace trelvapi
