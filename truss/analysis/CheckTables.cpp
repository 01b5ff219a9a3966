// The camber, and the results of the design cases as the checks read them.
#include <cmath>

#include "CheckedForces.h"
#include "Deflections.h"
#include "LoadCaseSteps.h"
#include "truss/loads/CheckFactors.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

// The floor that ComputeCamber puts under every mode, so a mode that yields 0 still gives a small
// camber and a CamberMoment other than zero.
constexpr double leastCamber = 0.001;  // inches

// The largest downward deflection between the supports; 0 when nothing sinks.
double peakDeflection(const LoadContext& context, CaseRows<const PanelPointResult> results) {
    const ByEnd<int> nodes = DeflectionNodeRange(context.model, context.input);
    double peak = 0;
    // Deflections are negative downward, hence the minus sign. Steps of two stay on the pins of
    // the bottom chord. Values of -0.3, 0.1 and -0.45 give 0.45.
    for (int node = nodes[End::left]; node <= nodes[End::right]; node += 2)
        peak = std::max(peak, -results[node].Deflection);
    return peak;
}

double FindPeakLiveDeflection(const LoadContext& context, const LoadCaseTables& cases) {
    double peak = 0;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        // In percent mode every design case competes for the peak; in the other modes only
        // LiveDeflectionCase does, and the peak stays 0 if no case has that number.
        if (context.input.Camber == CamberMode::percent || designCase == cases.LiveDeflectionCase)
            peak = std::max(peak, peakDeflection(context, cases.PanelPointResults[designCase]));
    }
    return peak;
}

// The share of the whole deflection that the camber takes out.
double camberShare(const TrussInput& input, const AreaLoads& base) {
    // The partial load enters only the divisor, so it lowers the share. With a live load of 20,
    // dead loads of 10 and 10, a partial load of 10, and factors of 0.5 for live and 1 for dead,
    // the share is (10 + 20) / 50 = 0.6.
    const double dead = base.BCDeadLoad + base.TCDeadLoad, all = base.TCLiveLoad + dead + base.TCPartLoad;
    // Without any load the division below would be 0 / 0.
    if (all == 0) return 0;
    return (base.TCLiveLoad * input.CamberLiveLoadFactor + dead * input.CamberDeadLoadFactor) / all;
}

// The result is not yet limited from below; ComputeCamber does that. Only the standard, reduced
// and percent modes depend on the deflection passed in.
double camberFor(const LoadContext& context, const RunLoads& run, double deflection) {
    switch (context.input.Camber) {
        case CamberMode::standard:
        case CamberMode::reduced:
            return deflection * camberShare(context.input, context.parameters.BaseLoads);
        case CamberMode::matched:
            // Where no match can be worked out the camber is 0, which the caller raises to
            // leastCamber.
            return MatchedCamber(context.job.chords.DesignSpan, run.MatchSpan, run.MatchCamber).value_or(0);
        case CamberMode::amount:
            return context.input.CamberAmount;
        case CamberMode::percent:
            // CamberAmount is a percentage here but a length in the mode above: a deflection of
            // 0.6 with an amount of 50 gives 0.3.
            return deflection * context.input.CamberAmount / 100;
    }
    // A mode without a branch above keeps the camber already stored in the job's design.
    return context.job.design.CamberComputed;
}

void addMemberRows(const TrussModel& model, const CheckedForces& checked, int designCase,
                   LoadCaseTables& cases) {
    const auto webAxial = cases.WebAxialTable[designCase], chordAxial = cases.ChordAxialTable[designCase],
               chordBending = cases.ChordBendingTable[designCase];
    const auto results = cases.MemberCaseResults[designCase];
    for (int member = 1; member <= model.MemberCount; ++member) {
        const MemberCaseResult& result = results[member];
        const Sense sense = ForceSense(result.AxialForce);
        // Webs have the numbers up to WebMemberCount and chords the numbers after it. Each member
        // fills only the column of the sense its force has in this case, with the magnitude of the
        // force.
        if (member <= model.WebMemberCount) {
            webAxial[member][sense] = std::abs(result.AxialForce);
            continue;
        }
        chordAxial[member][sense] = std::abs(result.AxialForce);
        // The panel applies the ceiling flag and the camber, so this moment can differ from the
        // analysed PanelMoment.
        chordBending[member][sense] =
            checked.panel(member)
                .under(result.AxialForce, result.PanelMoment, result.LeastPanelMoment)
                .bending;
    }
}

void addNodeRows(const LoadContext& context, const CheckedForces& checked, int designCase,
                 LoadCaseTables& cases) {
    const auto pinForce = cases.PinForceTable[designCase], pinShear = cases.PinShearTable[designCase],
               boosted = cases.PanelPointMomentBoostTable[designCase];
    const auto force = cases.PanelPointForceTable[designCase],
               moment = cases.PanelPointMomentTable[designCase],
               bending = cases.PanelPointBendingTable[designCase];
    const auto results = cases.PanelPointResults[designCase];
    for (int node = 1; node <= context.model.NodeCount; ++node) {
        // Nodes of another kind get no values from this function in any of the six tables.
        if (cases.NodeKind[node] != PanelPointCheckKind::ordinary) continue;
        const PanelPointResult& result = results[node];
        pinForce[node] = std::abs(result.ForceDifference);
        // The two shears are added with their signs before the magnitude is taken: 300 and -120
        // give 180.
        pinShear[node] = std::abs(result.PointLoadTransverse + result.ShearSum);
        // The visitor may run twice for a node and then fill both senses. boosted has one place
        // per node, but it does not depend on the force, so the second call writes the same value.
        checked.pin(node).forEachForce(result, [&](const ChordActions& actions) {
            const Sense sense = ForceSense(actions.force);
            force[node][sense] = std::abs(actions.force);
            moment[node][sense] = result.ChordMoment;
            bending[node][sense] = actions.bending;
            boosted[node] = actions.boosted;
        });
    }
}

// Ranks the cases by shear divided by the load duration factor, yet stores the undivided shear. A
// shear of 1150 at a factor of 1.25 counts as 920 and loses to 1000 at a factor of 1, so the peak
// is 1000.
void findPinShearPeaks(const TrussModel& model, LoadCaseTables& cases) {
    cases.PinShearPeak.resize(model.NodeCount);
    cases.PinShearPeakCase.resize(model.NodeCount);
    auto peaks = Table<double>::withRows(model.NodeCount);  // for their duration
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const auto results = cases.PanelPointResults[designCase];
        for (int node = 1; node <= model.NodeCount; ++node) {
            const PanelPointResult& result = results[node];
            if (result.PointLoadTransverse == 0 || cases.NodeKind[node] != PanelPointCheckKind::ordinary)
                continue;
            const double forDuration = std::abs(result.ShearSum) / cases.LoadDurationFactor(designCase);
            // On a tie the later design case replaces the earlier one.
            if (forDuration < peaks[node]) continue;
            peaks[node] = forDuration;
            cases.PinShearPeak[node] = std::abs(result.ShearSum);
            cases.PinShearPeakCase[node] = designCase;
        }
    }
}

}  // namespace

// Needs the panel point results of the design cases. The order inside matters too: the peak
// deflection feeds the camber, and the camber feeds the moment.
void ComputeCamber(const LoadContext& context, const RunLoads& run, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    cases.PeakLiveDeflection = FindPeakLiveDeflection(context, cases);
    cases.CamberComputed = std::max(camberFor(context, run, cases.PeakLiveDeflection), leastCamber);

    const double span = context.job.chords.DesignSpan;
    const double stiffness = deflectionModulus(context.properties, layout.results) *
                             context.properties.wholeChordSection().MomentOfInertia;
    // A constant moment M bends a simple span L by M * L * L / (8 * EI) at the middle; this solves
    // for M. A camber of 0.5, a stiffness of 576,000,000 and a span of 240 give -40,000. The minus
    // sign makes it work against the sagging moment of the bottom chord.
    cases.CamberMoment = -8 * cases.CamberComputed * stiffness / (span * span);
}

// Call it after ComputeCamber, since the bending values include CamberMoment. Every table gets its
// rows before the loop, because the helpers write straight into the row of their design case.
void BuildCheckTables(const LoadContext& context, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    const auto giveRows = [&](int count, auto&... tables) {
        (tables.addCases(cases.DesignCaseCount(), count), ...);
    };
    giveRows(context.model.MemberCount, cases.ChordAxialTable, cases.ChordBendingTable, cases.WebAxialTable);
    giveRows(context.model.NodeCount, cases.PinForceTable, cases.PinShearTable, cases.PanelPointForceTable,
             cases.PanelPointMomentTable, cases.PanelPointBendingTable, cases.PanelPointMomentBoostTable);
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const CheckedForces checked(context, layout, designCase);
        addMemberRows(context.model, checked, designCase, cases);
        addNodeRows(context, checked, designCase, cases);
    }
    findPinShearPeaks(context.model, cases);
}

}  // namespace trelvapi
