// The middle of each chord panel in each analysis case.
#include <cmath>

#include "LoadCaseSteps.h"

namespace trelvapi {

namespace {

// Of a load of 1, what lies before a place on the member: its sum, and its moment about that place.
struct Resultant {
    double force = 0;
    double moment = 0;
};

Resultant resultantBefore(double place, const MemberLoad& load) {
    const double arm = place - load.StartPos;
    if (arm <= 0) return {};
    if (load.isConcentrated()) return arm > positionTolerance ? Resultant{1, arm} : Resultant{};

    const double length = std::min(place, load.EndPos) - load.StartPos;
    const Resultant uniform{length, length * (arm - length / 2)};
    if (load.LoadShape == Shape::uniform) return uniform;

    const double wedge = length * length / (load.EndPos - load.StartPos) / 2;
    const Resultant rising{wedge, wedge * (arm - length * 2 / 3)};
    if (load.LoadShape == Shape::rising) return rising;
    return {uniform.force - rising.force, uniform.moment - rising.moment};
}

// Walks from the start of each chord member to its middle.
Table<double> integrateToMidPanel(const TrussModel& model, const MemberLoadTables& loads, int analysisCase,
                                  AnalysisResults& results) {
    auto moments = Table<double>::withBounds(model.firstMember(Chord::top), model.MemberCount);
    for (int member = moments.first(); member <= moments.last(); ++member) {
        const EndForces& ends = results.EndForce[analysisCase][member];
        const EndActions& fixed = loads.FixedEndActions[analysisCase][member];
        const double length = model.MemberLength[member];
        const double fromBending =
            ends.end.moment - fixed[End::right].Moment - ends.start.moment - fixed[End::left].Moment;
        const double shear = fromBending / length + fixed[End::left].Transverse;
        moments[member] = ends.start.moment + shear * length / 2;
    }
    for (const MemberLoad& load : loads.loadsOf(analysisCase)) {
        const Resultant before = resultantBefore(model.MemberLength[load.LoadMember] / 2, load);
        moments[load.LoadMember] += load.TransverseLoad * before.moment;
        results.AxialForce[analysisCase][load.LoadMember] -= load.AxialLoad * before.force;
    }
    return moments;
}

// The loads of one member in one case.
struct PanelLoads {
    double uniform = 0;  // these four are transverse
    double rising = 0;
    double falling = 0;
    double atStart = 0;
    bool changesInside = false;
    bool loadOnEndNode = false;

    void add(const MemberLoad& load, double length) {
        const auto isAt = [](double a, double b) { return std::abs(a - b) <= positionTolerance; };
        const auto isInside = [&](double place) { return !isAt(place, 0) && !isAt(place, length); };
        changesInside |= isInside(load.StartPos) || (!load.isConcentrated() && isInside(load.EndPos));
        loadOnEndNode |= load.isConcentrated() && load.EndPos == 0;

        if (load.isConcentrated() && isAt(load.StartPos, 0)) atStart += load.TransverseLoad;
        if (load.LoadShape == Shape::uniform) uniform += load.TransverseLoad;
        if (load.LoadShape == Shape::rising) rising += load.TransverseLoad;
        if (load.LoadShape == Shape::falling) falling += load.TransverseLoad;
    }
    bool isUniform() const { return !changesInside && rising == 0 && falling == 0 && atStart == 0; }
};

Table<std::optional<double>> findUniformLoads(const LoadContext& context, const MemberLoadTables& loads,
                                              int analysisCase) {
    const TrussModel& model = context.model;
    auto values = Table<std::optional<double>>::withBounds(model.firstMember(Chord::top), model.MemberCount);
    if (loads.AnalysisCases[analysisCase].CaseType > AnalysisType::rightCantilever) return values;

    auto panels = Table<PanelLoads>::withBounds(values.first(), values.last());
    for (const MemberLoad& load : loads.loadsOf(analysisCase))
        panels[load.LoadMember].add(load, model.MemberLength[load.LoadMember]);
    for (int member = values.first(); member <= values.last(); ++member) {
        if (panels[member].isUniform()) values[member] = panels[member].uniform;
    }

    for (Chord chord : bothChords) {
        const ByEnd<int>& inner = context.index.InnerChordMembers[chord];
        const auto ruleOut = [&](int member) {
            const int last = std::min(member + 1, inner[End::right]);
            for (int near = std::max(member - 1, inner[End::left]); near <= last; ++near)
                values[near].reset();
        };
        for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
            if (!panels[member].isUniform()) ruleOut(member);
            if (panels[member].loadOnEndNode && member != model.lastMember(chord))
                ruleOut(panelBeside(model, member, End::right));
        }
    }
    return values;
}

}  // namespace

PanelVectorTables BuildPanelVectors(const LoadContext& context, const MemberLoadTables& loads,
                                    AnalysisResults& results) {
    PanelVectorTables panels;
    for (int analysisCase = 1; analysisCase <= loads.AnalysisCaseCount(); ++analysisCase) {
        panels.PanelVectorMoment.add(integrateToMidPanel(context.model, loads, analysisCase, results));
        panels.LoadVectorValue.add(findUniformLoads(context, loads, analysisCase));
    }
    return panels;
}

}  // namespace trelvapi
