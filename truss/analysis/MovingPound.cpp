/*
 * Works out between which limits the forces, moments and deflections of the frame move while a
 * pound travels along the chords. The constructor combines the analysed cases into one FrameEffect
 * for each unit case and files them by panel. From the four effects of a panel, effectAt
 * interpolates the effect at a place between them, and effectWithin steps through a range and
 * widens the extents with each place. Results are kept by range in known, so the model, the layout
 * and the points, which are held by reference, must outlive the object and stay as they were.
 */
#include "MovingPound.h"

#include <cmath>

namespace trelvapi {

namespace {

constexpr int stepsInPanel = 18;
// Of the steps 0 to 18, every third is kept, which makes 7 places for a panel; the extents take in
// all 19.
constexpr int stepsBetweenKeptPlaces = 3;  // where forces change evenly within a panel

// The polynomial of third degree that is 1 at one of the thirds and 0 at the others.
double shareOfThird(int third, double t) {
    double share = 1;
    // Each factor vanishes at one of the other thirds, and its divisor makes it 1 at its own. At t
    // = 1/6 the shares are 0.3125, 0.9375, -0.3125 and 0.0625, which add up to 1.
    for (int other = 0; other <= 3; ++other) {
        if (other != third) share *= (3 * t - other) / (third - other);
    }
    return share;
}

void reachPlace(const FrameEffect& effect, bool isKept, RangeEffect& range) {
    for (int member = 1; member <= effect.axial.last(); ++member) {
        range.axial[member].reach(effect.axial[member]);
        // Both pins widen the same extent, so the result no longer tells at which end a moment
        // arose.
        for (const double moment : effect.bending[member]) range.bending[member].reach(moment);
    }
    for (std::size_t place = 0; place < effect.points.size(); ++place) {
        const PointEffect& at = effect.points[place];
        PointExtents& reached = range.points[place];
        reached.difference.reach(at.difference);
        reached.moment.reach(at.moment);
        reached.deflection.reach(at.deflection);
        // The difference is stored with the shear of the same place, since the two act together;
        // it need not be the largest within the range. Of equal shears the first stays.
        if (at.shear < reached.leastShear.shear) reached.leastShear = {at.shear, at.difference};
        if (at.shear > reached.mostShear.shear) reached.mostShear = {at.shear, at.difference};
        if (isKept) reached.places.push_back(at);
    }
}

}  // namespace

void Extent::reach(double value) {
    // An Extent begins with 0 for both limits, so zero always stays within it. That is the value
    // while the pound stands nowhere.
    least = std::min(least, value);
    most = std::max(most, value);
}

void Extent::add(const Extent& ofPound, double pounds) {
    // Negative pounds turn the limits round: -2 to 5 times -10 gives 20 and -50, which minmax puts
    // back in order as -50 and 20.
    const auto [low, high] = std::minmax({pounds * ofPound.least, pounds * ofPound.most});
    least += low;
    most += high;
}

// Members and points are matched by position, so both effects must be made for the same model and
// the same list of points.
void FrameEffect::add(const FrameEffect& more, double share) {
    const auto addAll = [share](auto& sums, const auto& added) {
        std::ranges::transform(sums, added, sums.begin(),
                               [share](double sum, double one) { return sum + share * one; });
    };
    addAll(axial, more.axial);
    for (int member = 1; member <= bending.last(); ++member) addAll(bending[member], more.bending[member]);
    for (std::size_t place = 0; place < points.size(); ++place) {
        PointEffect& sum = points[place];
        const PointEffect& added = more.points[place];
        addAll(sum.chordForces, added.chordForces);
        sum.difference += share * added.difference;
        sum.moment += share * added.moment;
        sum.shear += share * added.shear;
        sum.deflection += share * added.deflection;
    }
}

MovingPound::MovingPound(const TrussModel& model, const AnalysedLayout& layout,
                         const std::vector<PanelPoint>& points)
    : model(model), layout(layout), points(points) {
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        if (layout.loads.AnalysisCases[number].CaseType != AnalysisType::unitPlace) continue;
        const int member = layout.loads.loadsOf(number).front().LoadMember;
        std::vector<Panel>& row = panels[chordOfMember(model, member)];
        // Cases of one member must follow each other in the order of the thirds, because effectAt
        // reads atThirds by the index 0 to 3.
        if (row.empty() || row.back().member != member) {
            const auto [start, end] = model.MemberNodes[member];
            row.push_back({member, model.NodeX[start], model.NodeX[end], {}});
        }
        row.back().atThirds.push_back(analysedEffect(number));
    }
}

// The effect of one analysis case, with the couples that its reactions cause in eccentric clips.
FrameEffect MovingPound::analysedEffect(int analysisCase) const {
    // The case itself counts once. Each couple case is scaled by the vertical reaction that this
    // case causes at its support.
    std::vector<CaseMultiplier> multipliers{{analysisCase, 1, 1}};
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        if (const std::optional<int> support = layout.loads.AnalysisCases[number].coupleSupport()) {
            const double reaction = layout.results.Reaction[analysisCase][*support].vertical;
            multipliers.push_back({number, reaction, reaction});
        }
    }

    FrameEffect effect{
        Table<double>::withRows(model.MemberCount), Table<ByEnd<double>>::withRows(model.MemberCount), {}};
    for (const auto& [number, factor, unfactored, entered] : multipliers) {
        for (int member = 1; member <= model.MemberCount; ++member) {
            const auto& [start, end] = layout.results.EndForce[number][member];
            // The middle of a sloped panel lies now before the pound and now beyond it, its start always
            // before.
            effect.axial[member] +=
                factor * (number == analysisCase ? -along(model, member, start)
                                                 : layout.results.AxialForce[number][member]);
            effect.bending[member][End::left] += factor * start.moment;
            effect.bending[member][End::right] += factor * end.moment;
        }
    }
    // The order of the points is kept, so one index serves for points, for each FrameEffect and
    // for RangeEffect.
    for (const PanelPoint& point : points) {
        const PanelPointForces forces = forcesAt(model, layout.results, point, multipliers);
        const PanelPointResult result = resultAt(model, point, forces, 1);
        effect.points.push_back({chordForces(model, point, forces), result.ForceDifference,
                                 result.ChordMoment, result.ShearSum, result.Deflection});
    }
    return effect;
}

// Within a panel, everything but the bending of that panel is of third degree in the pound's place, as the
// moments of a beam with fixed ends are. The panel itself bends most right under the pound.
FrameEffect MovingPound::effectAt(const Panel& panel, double x) const {
    const double t = (x - panel.start) / (panel.end - panel.start);
    FrameEffect effect{Table<double>::withRows(model.MemberCount),
                       Table<ByEnd<double>>::withRows(model.MemberCount),
                       std::vector<PointEffect>(points.size())};
    for (int third = 0; third <= 3; ++third)
        effect.add(panel.atThirds[static_cast<std::size_t>(third)], shareOfThird(third, t));

    ByEnd<double>& bending = effect.bending[panel.member];
    // A straight line between the end moments, plus the moment of a simple beam under the pound.
    // In a panel of 48 inches at t = 1/4 this adds 3/16 * 48 = 9 inch-pounds, and at the pins
    // nothing. The length is the horizontal one because the pound acts vertically.
    const double atPound =
        std::lerp(bending[End::left], bending[End::right], t) + t * (1 - t) * (panel.end - panel.start);
    // Both ends get the moment under the pound, so whoever reads either end finds it.
    bending = {atPound, atPound};
    return effect;
}

// A load on the end piece of a chord counts as standing on the last pin.
std::vector<const MovingPound::Panel*> MovingPound::panelsUnder(const LoadRange& range, Chord chord) const {
    std::vector<const Panel*> under;
    // A chord without panels must leave here, since the search for the nearest panel below needs
    // at least one.
    if (!range.isOn(chord) || panels[chord].empty()) return under;
    for (const Panel& panel : panels[chord]) {
        if (range.overlaps(panel.start, panel.end)) under.push_back(&panel);
    }
    const auto distance = [&](const Panel& panel) {
        return std::abs(panel.nearestTo(range.start) - range.start);
    };
    // If a chord ends at 480 and the range begins at 490, the last panel is nearest, at a distance
    // of 10. The pointers stay good because panels is filled only in the constructor.
    if (under.empty()) under.push_back(&*std::ranges::min_element(panels[chord], {}, distance));
    return under;
}

const RangeEffect& MovingPound::within(const LoadRange& range) {
    const auto found = known.find(range);
    // References into a std::map stay valid when other ranges are added, so a caller may hold
    // several results at once.
    return found != known.end() ? found->second : known.emplace(range, effectWithin(range)).first->second;
}

RangeEffect MovingPound::effectWithin(const LoadRange& range) const {
    RangeEffect effect{Table<Extent>::withRows(model.MemberCount),
                       Table<Extent>::withRows(model.MemberCount),
                       {},
                       std::vector<PointExtents>(points.size())};
    for (Chord chord : bothChords) {
        for (const Panel* panel : panelsUnder(range, chord)) {
            // For a range beyond the chord, both places fall on the same pin, and all steps repeat
            // it.
            const double from = panel->nearestTo(range.start), to = panel->nearestTo(range.end);
            for (int step = 0; step <= stepsInPanel; ++step) {
                const double x = std::lerp(from, to, static_cast<double>(step) / stepsInPanel);
                const FrameEffect at = effectAt(*panel, x);
                // This takes in the axial force before the pound; the last statement of the loop
                // adds the force beyond it, which differs by the sine of the panel.
                reachPlace(at, step % stepsBetweenKeptPlaces == 0, effect);
                // A panel that merely stands in for a range beyond the chord gets no entry.
                if (range.overlaps(panel->start, panel->end)) {
                    const double place = (x - panel->start) / model.MemberCos[panel->member];
                    effect.underPound.push_back({panel->member, place, at.bending[panel->member][End::left]});
                }
                // A sloped panel has another force beyond the pound.
                effect.axial[panel->member].reach(at.axial[panel->member] + model.MemberSin[panel->member]);
            }
        }
    }
    return effect;
}

}  // namespace trelvapi
