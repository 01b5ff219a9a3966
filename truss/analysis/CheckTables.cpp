// The camber, and the results of the design cases as the checks read them.
#include <cmath>

#include "Deflections.h"
#include "LoadCaseSteps.h"
#include "truss/loads/CheckFactors.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

constexpr double leastCamber = 0.001;   // inches
constexpr double shortestPanel = 0.25;  // inches, for the moment of a ceiling
constexpr double panelPointMomentBoost = 1.3;

// The largest downward deflection between the supports; 0 when nothing sinks.
double peakDeflection(const LoadContext& context, const Table<PanelPointResult>& results) {
    const ByEnd<int> nodes = DeflectionNodeRange(context.model, context.input);
    double peak = 0;
    for (int node = nodes[End::left]; node <= nodes[End::right]; node += 2)
        peak = std::max(peak, -results[node].Deflection);
    return peak;
}

double FindPeakLiveDeflection(const LoadContext& context, const LoadCaseTables& cases) {
    double peak = 0;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        if (context.input.Camber == CamberMode::percent || designCase == cases.LiveDeflectionCase)
            peak = std::max(peak, peakDeflection(context, cases.PanelPointResults[designCase]));
    }
    return peak;
}

// The share of the whole deflection that the camber takes out.
double camberShare(const TrussInput& input, const AreaLoads& base) {
    const double dead = base.BCDeadLoad + base.TCDeadLoad, all = base.TCLiveLoad + dead + base.TCPartLoad;
    if (all == 0) return 0;
    return (base.TCLiveLoad * input.CamberLiveLoadFactor + dead * input.CamberDeadLoadFactor) / all;
}

double camberFor(const LoadContext& context, const RunLoads& run, double deflection) {
    switch (context.input.Camber) {
        case CamberMode::standard:
        case CamberMode::reduced:
            return deflection * camberShare(context.input, context.parameters.BaseLoads);
        case CamberMode::matched:
            return MatchedCamber(context.job.chords.DesignSpan, run.MatchSpan, run.MatchCamber).value_or(0);
        case CamberMode::amount:
            return context.input.CamberAmount;
        case CamberMode::percent:
            return deflection * context.input.CamberAmount / 100;
    }
    return context.job.design.CamberComputed;
}

double PanelLengthAtNode(const TrussModel& model, int node) {
    const auto [ending, starting] = model.NodeChordMembers[node];
    return std::max(
        std::min(model.MemberLength[ending.value_or(0)], model.MemberLength[starting.value_or(0)]),
        shortestPanel);
}

// The camber bends the bottom chord up.
double bottomPinBending(double chordMoment, double camberMoment, double ofCeiling) {
    const double moment = chordMoment + camberMoment;
    return moment < 0 ? std::max(-moment - ofCeiling, 0.0) : moment;
}

void addMemberRows(const TrussModel& model, int designCase, LoadCaseTables& cases) {
    for (ByCase<BySense<double>>* table :
         {&cases.WebAxialTable, &cases.ChordAxialTable, &cases.ChordBendingTable})
        table->add(Table<BySense<double>>::withRows(model.MemberCount));

    for (int member = 1; member <= model.MemberCount; ++member) {
        const MemberCaseResult& result = cases.MemberCaseResults[designCase][member];
        const Sense sense = ForceSense(result.AxialForce);
        if (member <= model.WebMemberCount) {
            cases.WebAxialTable[designCase][member][sense] = std::abs(result.AxialForce);
            continue;
        }
        cases.ChordAxialTable[designCase][member][sense] = std::abs(result.AxialForce);
        if (result.CeilingFlag) continue;
        const double camber = chordOfMember(model, member) == Chord::bottom ? cases.CamberMoment : 0;
        cases.ChordBendingTable[designCase][member][sense] =
            std::max({result.PanelMoment + camber, -(result.LeastPanelMoment + camber), 0.0});
    }
}

void addNodeRows(const LoadContext& context, double ceiling, int designCase, LoadCaseTables& cases) {
    const int nodeCount = context.model.NodeCount;
    for (ByCase<double>* table :
         {&cases.PinForceTable, &cases.PinShearTable, &cases.PanelPointMomentBoostTable})
        table->add(Table<double>::withRows(nodeCount));
    for (ByCase<BySense<double>>* table :
         {&cases.PanelPointForceTable, &cases.PanelPointMomentTable, &cases.PanelPointBendingTable})
        table->add(Table<BySense<double>>::withRows(nodeCount));

    for (int node = 1; node <= nodeCount; ++node) {
        if (cases.NodeKind[node] != PanelPointCheckKind::ordinary) continue;
        const PanelPointResult& result = cases.PanelPointResults[designCase][node];
        const Sense sense = ForceSense(result.ChordForce);
        cases.PinForceTable[designCase][node] = std::abs(result.ForceDifference);
        cases.PinShearTable[designCase][node] = std::abs(result.PointLoadTransverse + result.ShearSum);
        cases.PanelPointForceTable[designCase][node][sense] = std::abs(result.ChordForce);
        cases.PanelPointMomentTable[designCase][node][sense] = result.ChordMoment;
        if (result.CeilingFlag) continue;
        const double panel = PanelLengthAtNode(context.model, node);
        cases.PanelPointBendingTable[designCase][node][sense] =
            isTopChord(context.input, node)
                ? std::abs(result.ChordMoment)
                : bottomPinBending(result.ChordMoment, cases.CamberMoment, ceiling * panel * panel / 12);
        cases.PanelPointMomentBoostTable[designCase][node] =
            std::abs(panelPointMomentBoost * result.ChordMoment + cases.CamberMoment);
    }
}

// A chord force that is practically none counts both ways, so that rounding does not choose the rule for its
// bending.
double otherForceAt(const PanelPointResult& result) {
    constexpr double negligible = 0.5;  // lb
    if (result.ReversedForce != 0 || std::abs(result.ChordForce) >= negligible) return result.ReversedForce;
    return ForceSense(result.ChordForce) == Sense::tension ? -negligible : negligible;
}

// A force that comes both ways counts both ways, and the bending goes with either.
void addReversedForces(const TrussModel& model, int designCase, LoadCaseTables& cases) {
    const auto addRow = [&](int row, double force, double reversed, ByCase<BySense<double>>& forces,
                            std::initializer_list<ByCase<BySense<double>>*> bending) {
        if (reversed == 0) return;
        forces[designCase][row][ForceSense(reversed)] = std::abs(reversed);
        for (ByCase<BySense<double>>* table : bending) {
            BySense<double>& moments = (*table)[designCase][row];
            moments[ForceSense(reversed)] = moments[ForceSense(force)];
        }
    };
    for (int member = 1; member <= model.MemberCount; ++member) {
        const MemberCaseResult& result = cases.MemberCaseResults[designCase][member];
        addRow(member, result.AxialForce, result.ReversedForce,
               member <= model.WebMemberCount ? cases.WebAxialTable : cases.ChordAxialTable,
               {&cases.ChordBendingTable});
    }
    for (int node = 1; node <= model.NodeCount; ++node) {
        if (cases.NodeKind[node] != PanelPointCheckKind::ordinary) continue;
        const PanelPointResult& result = cases.PanelPointResults[designCase][node];
        addRow(node, result.ChordForce, otherForceAt(result), cases.PanelPointForceTable,
               {&cases.PanelPointMomentTable, &cases.PanelPointBendingTable});
    }
}

void findPinShearPeak(int node, LoadCaseTables& cases) {
    double peak = 0;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const PanelPointResult& result = cases.PanelPointResults[designCase][node];
        if (result.PointLoadTransverse == 0) continue;
        const double forDuration = std::abs(result.ShearSum) / cases.LoadDurationFactor(designCase);
        if (forDuration < peak) continue;
        peak = forDuration;
        cases.PinShearPeak[node] = std::abs(result.ShearSum);
        cases.PinShearPeakCase[node] = designCase;
    }
}

}  // namespace

void ComputeCamber(const LoadContext& context, const RunLoads& run, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    cases.PeakLiveDeflection = FindPeakLiveDeflection(context, cases);
    cases.CamberComputed = std::max(camberFor(context, run, cases.PeakLiveDeflection), leastCamber);

    const double span = context.job.chords.DesignSpan;
    const double stiffness = deflectionModulus(context.properties, layout.results) *
                             context.properties.wholeChordSection().MomentOfInertia;
    cases.CamberMoment = -8 * cases.CamberComputed * stiffness / (span * span);
}

void BuildCheckTables(const LoadContext& context, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        addMemberRows(context.model, designCase, cases);
        addNodeRows(context, ceilingLoad(context, layout, designCase), designCase, cases);
        addReversedForces(context.model, designCase, cases);
    }
    cases.PinShearPeak.resize(context.model.NodeCount);
    cases.PinShearPeakCase.resize(context.model.NodeCount);
    for (int node = 1; node <= context.model.NodeCount; ++node) {
        if (cases.NodeKind[node] == PanelPointCheckKind::ordinary) findPinShearPeak(node, cases);
    }
}

}  // namespace trelvapi
