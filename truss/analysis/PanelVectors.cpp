// The axial force and the uniform load of each chord panel in each analysis case.
#include <cmath>

#include "LoadCaseSteps.h"
#include "PanelBending.h"

namespace trelvapi {

namespace {

// The loads of one member in one case.
struct PanelLoads {
    double uniform = 0;  // these four are transverse
    double rising = 0;
    double falling = 0;
    double atStart = 0;
    // A load starts or stops between the pins, so the load is not the same over the whole length.
    bool changesInside = false;
    bool loadOnEndNode = false;

    void add(const MemberLoad& load, double length) {
        const auto isAt = [](double a, double b) { return std::abs(a - b) <= positionTolerance; };
        const auto isInside = [&](double place) { return !isAt(place, 0) && !isAt(place, length); };
        // Only a distributed load has an end to look at. For a concentrated one EndPos is the
        // distance from the far pin, as the next line uses it.
        changesInside |= isInside(load.StartPos) || (!load.isConcentrated() && isInside(load.EndPos));
        loadOnEndNode |= load.isConcentrated() && load.EndPos == 0;

        if (load.isConcentrated() && isAt(load.StartPos, 0)) atStart += load.TransverseLoad;
        if (load.LoadShape == Shape::uniform) uniform += load.TransverseLoad;
        if (load.LoadShape == Shape::rising) rising += load.TransverseLoad;
        if (load.LoadShape == Shape::falling) falling += load.TransverseLoad;
    }
    // Goes by the sums, so loads that cancel each other leave the panel uniform.
    bool isUniform() const { return !changesInside && rising == 0 && falling == 0 && atStart == 0; }
};

void findUniformLoads(const LoadContext& context, const MemberLoadTables& loads, int analysisCase,
                      CaseRows<std::optional<double>> values) {
    const TrussModel& model = context.model;
    if (loads.AnalysisCases[analysisCase].CaseType > AnalysisType::rightCantilever) return;

    // Has chord members only, so each load of these cases must stand on one of them.
    auto panels = Table<PanelLoads>::withBounds(model.firstMember(Chord::top), model.MemberCount);
    for (const MemberLoad& load : loads.loadsOf(analysisCase))
        panels[load.LoadMember].add(load, model.MemberLength[load.LoadMember]);
    // All values are set before any is taken away. In a single pass, a panel ruled out by its left
    // neighbour would get its value back.
    for (int member = panels.first(); member <= panels.last(); ++member) {
        if (panels[member].isUniform()) values[member] = panels[member].uniform;
    }

    for (Chord chord : bothChords) {
        const ByEnd<int>& inner = context.index.InnerChordMembers[chord];
        // Clears a panel and its neighbours, but no end pieces: trouble in panel 7 clears 6, 7 and
        // 8, and trouble in the left end piece clears the first inner panel.
        const auto ruleOut = [&](int member) {
            const int last = std::min(member + 1, inner[End::right]);
            for (int near = std::max(member - 1, inner[End::left]); near <= last; ++near)
                values[near].reset();
        };
        for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
            if (!panels[member].isUniform()) ruleOut(member);
            // A load on the end node also stands at the start of the next panel, which cannot see
            // it among its own loads. Ruling that one out clears this panel too, as its neighbour.
            if (panels[member].loadOnEndNode && member != model.lastMember(chord))
                ruleOut(panelBeside(model, member, End::right));
        }
    }
}

}  // namespace

PanelVectorTables BuildPanelVectors(const LoadContext& context, const MemberLoadTables& loads,
                                    AnalysisResults& results) {
    PanelVectorTables panels;
    panels.LoadVectorValue.addCases(loads.AnalysisCaseCount(), context.model.MemberCount);
    for (int analysisCase = 1; analysisCase <= loads.AnalysisCaseCount(); ++analysisCase) {
        for (const MemberLoad& load : loads.loadsOf(analysisCase)) {
            const double middle = context.model.MemberLength[load.LoadMember] / 2;
            // AxialForce has to hold the tension at the start of the member by now. What acts
            // along it before the middle is taken off: 2 lb/in over a panel of 24 in take off 2 *
            // 12 = 24 lb. A second run would take it off again.
            results.AxialForce[analysisCase][load.LoadMember] -=
                load.AxialLoad * resultantBefore(middle, load).force;
        }
        findUniformLoads(context, loads, analysisCase, panels.LoadVectorValue[analysisCase]);
    }
    return panels;
}

}  // namespace trelvapi
