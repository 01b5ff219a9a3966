#include "RoamingInFrame.h"

#include <algorithm>
#include <cmath>

#include "CompositeAction.h"
#include "LoadPlaces.h"

namespace trelvapi {

namespace {

// Keeps the furthest of all, and answers how far the value goes the other way.
double widenTo(Extent extent, double& value) {
    extent.reach(value);
    value = extent.furthest();
    return extent.otherWay();
}

}  // namespace

void Extent::reach(double value) {
    least = std::min(least, value);
    most = std::max(most, value);
}

void FrameAnswer::add(const FrameAnswer& more, double factored, double unfactored) {
    for (int member = 1; member <= axial.last(); ++member) {
        axial[member] += factored * more.axial[member];
        for (End end : bothEnds) bending[member][end] += factored * more.bending[member][end];
    }
    for (std::size_t place = 0; place < points.size(); ++place)
        points[place].add(more.points[place], factored, unfactored);
}

RoamingInFrame::RoamingInFrame(const LoadContext& context, const CaseMultipliers& multipliers,
                               const AnalysedLayout& layout)
    : context(context), model(context.model), layout(layout) {
    for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
        const std::vector<Part> parts = partsIn(multipliers[designCase]);
        if (parts.empty()) continue;
        if (extents.empty()) findPlaces();
        extents.push_back(extentsOf(parts, answerWithout(multipliers[designCase], designCase), designCase));
    }
}

void RoamingInFrame::findPlaces() {
    points = panelPoints(context, layout.cases);
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        if (layout.loads.AnalysisCases[number].CaseType != AnalysisType::unitPin) continue;
        const MemberLoad& load = layout.loads.loadsOf(number).front();
        const int member = load.LoadMember;
        analysed[chordOfMember(model, member)].push_back(
            {model.NodeX[model.MemberNodes[member].start] + load.StartPos * model.MemberCos[member],
             answerAt(number)});
    }
}

// With the couples that its reactions cause in eccentric clips.
FrameAnswer RoamingInFrame::answerAt(int analysisCase) const {
    std::vector<CaseMultiplier> multipliers{{analysisCase, 1, 1}};
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        if (const std::optional<int> support = layout.loads.AnalysisCases[number].coupleSupport()) {
            const double reaction = layout.results.Reaction[analysisCase][*support].vertical;
            multipliers.push_back({number, reaction, reaction});
        }
    }

    FrameAnswer answer{
        Table<double>::withRows(model.MemberCount), Table<ByEnd<double>>::withRows(model.MemberCount), {}};
    for (const auto& [number, factor, unfactored, entered] : multipliers) {
        for (int member = 1; member <= model.MemberCount; ++member) {
            const auto& [start, end] = layout.results.EndForce[number][member];
            answer.axial[member] += factor * layout.results.AxialForce[number][member];
            answer.bending[member][End::left] += factor * start.moment;
            answer.bending[member][End::right] += factor * end.moment;
        }
    }
    bendUnderLoad(layout.loads.loadsOf(analysisCase).front(), answer);
    for (const PanelPoint& point : points)
        answer.points.push_back(forcesAt(model, layout.results, point, multipliers));
    return answer;
}

// The panel with the load on it bends most right there.
void RoamingInFrame::bendUnderLoad(const MemberLoad& load, FrameAnswer& answer) const {
    if (load.StartPos == 0) return;
    ByEnd<double>& bending = answer.bending[load.LoadMember];
    const double length = load.StartPos + load.EndPos;
    const double atLoad = std::lerp(bending[End::left], bending[End::right], load.StartPos / length) -
                          load.TransverseLoad * load.StartPos * load.EndPos / length;
    bending = {atLoad, atLoad};
}

std::vector<RoamingInFrame::Part> RoamingInFrame::partsIn(
    const std::vector<CaseMultiplier>& multipliers) const {
    std::vector<Part> parts;
    for (const auto& [number, factored, unfactored, entered] : multipliers) {
        const auto load = roamingPartOf(context, layout.loadList, layout.loads.AnalysisCases[number]);
        if (load) parts.push_back({load->range, load->magnitude * factored, load->magnitude * unfactored});
    }
    return parts;
}

FrameAnswer RoamingInFrame::answerWithout(const std::vector<CaseMultiplier>& multipliers,
                                          int designCase) const {
    FrameAnswer answer{{}, Table<ByEnd<double>>::withRows(model.MemberCount), {}};
    for (const MemberCaseResult& member : layout.cases.MemberCaseResults[designCase])
        answer.axial.add(member.AxialForce);
    for (const PanelPoint& point : points)
        answer.points.push_back(forcesAt(model, layout.results, point, multipliers));
    return answer;
}

// All of them stand as near to one place after the other as they may.
RoamingInFrame::CaseExtents RoamingInFrame::extentsOf(const std::vector<Part>& parts,
                                                      const FrameAnswer& others, int designCase) const {
    const double composite = EffectiveStiffness(model, context.input, context.parameters, context.properties,
                                                layout.groupOf(designCase).LoadGroupOCSpacing);
    CaseExtents reached{designCase, Table<Extent>::withRows(model.MemberCount),
                        Table<Extent>::withRows(model.MemberCount), std::vector<PointExtents>(points.size())};
    for (Chord chord : bothChords) {
        for (const double x : placesOn(chord, parts)) {
            FrameAnswer sum = others;
            for (const Part& part : parts) stand(part, chord, x, sum);
            for (int member = 1; member <= model.MemberCount; ++member) {
                reached.axial[member].reach(sum.axial[member]);
                // The moments of the other loads are at hand as the extremes between the pins alone.
                const MemberCaseResult& alone = layout.cases.MemberCaseResults[designCase][member];
                const auto [least, most] = std::ranges::minmax(sum.bending[member].entries);
                reached.bending[member].reach(alone.PanelMoment + most);
                reached.bending[member].reach(std::min(alone.LeastPanelMoment + least, 0.0));
            }
            for (std::size_t place = 0; place < points.size(); ++place) {
                const PanelPointResult result = resultAt(model, points[place], sum.points[place], composite);
                PointExtents& point = reached.points[place];
                point.force.reach(result.ChordForce);
                point.difference.reach(result.ForceDifference);
                point.moment.reach(result.ChordMoment);
                point.shear.reach(result.ShearSum);
                point.deflection.reach(result.Deflection);
            }
        }
    }
    return reached;
}

// Those that any of the loads can reach, and the ends of their ranges.
std::vector<double> RoamingInFrame::placesOn(Chord chord, const std::vector<Part>& parts) const {
    std::vector<double> places;
    for (const Part& part : parts) {
        if (!part.range.isOn(chord)) continue;
        places.insert(places.end(), {part.range.start, part.range.end});
        for (const Place& at : analysed[chord]) {
            if (at.x > part.range.start && at.x < part.range.end) places.push_back(at.x);
        }
    }
    std::ranges::sort(places);
    const auto repeated = std::ranges::unique(places);
    places.erase(repeated.begin(), repeated.end());
    return places;
}

// Between two places that were analysed, each takes its share.
void RoamingInFrame::stand(const Part& part, Chord chord, double x, FrameAnswer& sum) const {
    const std::vector<Place>& row = analysed[part.range.isOn(chord) ? chord : other(chord)];
    const double place = part.range.nearestTo(x);
    const auto right = std::ranges::lower_bound(row, place, {}, &Place::x);
    const auto carry = [&](const Place& at, double share) {
        if (share > 0) sum.add(at.answer, share * part.factored, share * part.unfactored);
    };
    if (right == row.begin()) return carry(row.front(), 1);
    if (right == row.end()) return carry(row.back(), 1);
    const auto left = std::prev(right);
    const double share = (place - left->x) / (right->x - left->x);
    carry(*left, 1 - share);
    carry(*right, share);
}

void RoamingInFrame::widen(LoadCaseTables& cases) const {
    for (const CaseExtents& reached : extents) {
        Table<MemberCaseResult>& members = cases.MemberCaseResults[reached.designCase];
        for (int member = 1; member <= model.MemberCount; ++member) {
            MemberCaseResult& result = members[member];
            result.ReversedForce = widenTo(reached.axial[member], result.AxialForce);
            result.PanelMoment = std::max(result.PanelMoment, reached.bending[member].most);
            if (reached.bending[member].least < 0)
                result.LeastPanelMoment = std::min(result.LeastPanelMoment, reached.bending[member].least);
        }
        for (std::size_t place = 0; place < points.size(); ++place) {
            PanelPointResult& result = cases.PanelPointResults[reached.designCase][points[place].node];
            const PointExtents& point = reached.points[place];
            result.ReversedForce = widenTo(point.force, result.ChordForce);
            widenTo(point.difference, result.ForceDifference);
            widenTo(point.moment, result.ChordMoment);
            widenTo(point.shear, result.ShearSum);
            widenTo(point.deflection, result.Deflection);
        }
    }
}

}  // namespace trelvapi
