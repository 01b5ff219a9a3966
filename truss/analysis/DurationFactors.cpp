// How long the loads of each design case last.
#include <cmath>

#include "LoadCaseSteps.h"

namespace trelvapi {

namespace {

constexpr double lowestLongTermFactor = 0.65;
constexpr double halfSupport = 3;    // inches: a load that is no further away stands on the support
constexpr double roundedOff = 0.01;  // pounds: what the reactions may leave of no load at all

// What the truss carries of an analysis case, and the part of it that bends the truss.
struct CarriedLoad {
    double all = 0;
    double besideSupports = 0;

    void add(const CarriedLoad& other, double share) {
        all += share * other.all;
        besideSupports += share * other.besideSupports;
    }
};

// The pin may stand a little inward of the support.
bool isOnSupport(const LoadContext& context, double x) {
    return std::ranges::any_of(bothEnds, [&](End end) {
        const double fromPin = (x - context.model.NodeX[innerSupportNode(context.model, end)]) * inward(end);
        return fromPin <= halfSupport && fromPin >= -halfSupport - context.input[end].SupportWidth;
    });
}

bool standsOnSupport(const LoadContext& context, const MemberLoad& load) {
    const TrussModel& model = context.model;
    return load.isConcentrated() &&
           isOnSupport(context, model.NodeX[model.MemberNodes[load.LoadMember].start] +
                                    load.StartPos * model.MemberCos[load.LoadMember]);
}

// A wall stands where its middle does. Only live load has a case for each.
bool isWallOnSupport(const LoadContext& context, const AnalysedLayout& layout, const AnalysisCase& analysed) {
    constexpr double widestWall = 28;  // inches, as in Selvara
    if (!analysed.LiveLoad) return false;
    const TrussGroupLoad& load = layout.loadList.Groups[analysed.CaseGroup].Loads[*analysed.LiveLoad];
    const double start = context.model.NodeX[context.index.ChordEndNodes[chordOf(load)][End::left]];
    return isDistributed(load) && load.LoadLength <= widestWall &&
           isOnSupport(context, start + load.LoadStartLocation + load.LoadLength / 2);
}

CarriedLoad carriedIn(const LoadContext& context, const AnalysedLayout& layout, int analysisCase) {
    const TrussModel& model = context.model;
    const AnalysisCase& analysed = layout.loads.AnalysisCases[analysisCase];
    if (analysed.Link) {
        const TrussGroupLoad& roaming = layout.loadList.Groups[analysed.CaseGroup].Loads[analysed.Link->Load];
        const double force =
            analysed.Link->Part == LoadPart::dead ? roaming.StartDeadLoad : roaming.StartLiveLoad;
        return {force, force};
    }
    const double sum = carriedLoad(layout.results.Reaction[analysisCase]);
    if (analysed.CaseType == AnalysisType::leftEndPiece || analysed.CaseType == AnalysisType::rightEndPiece ||
        isWallOnSupport(context, layout, analysed))
        return {sum, 0};

    CarriedLoad carried{sum, sum};
    for (const MemberLoad& load : layout.loads.loadsOf(analysisCase)) {
        if (standsOnSupport(context, load))
            carried.besideSupports += load.AxialLoad * model.MemberSin[load.LoadMember] +
                                      load.TransverseLoad * model.MemberCos[load.LoadMember];
    }
    return carried;
}

// CSA O86 weighs the dead load against the loads of the standard term: live load, that of a roof too, and
// snow. Where floor load and snow meet, one is but a companion and counts by half. With equal factors that is
// the floor load, of a storage area.
double standardTermShare(const ByLoadClass<double>& factors, LoadClass loadClass) {
    if (factors[loadClass] == 0) return 0;
    const bool isFloorPrincipal = factors[LoadClass::live] > factors[LoadClass::snow];
    if (loadClass == LoadClass::live) return isFloorPrincipal ? 1 : 0.5;
    return loadClass == LoadClass::snow && isFloorPrincipal ? 0.5 : 1;
}

// The factor for dead load that lasts. It is below 1 where the dead load is the larger part. Without other
// loads it is 1, as the combination of dead load alone then asks more of the truss.
double longTermFactor(double dead, double standardTerm) {
    const double others = std::abs(standardTerm);
    if (others < roundedOff || dead <= others) return 1;
    return std::max(1 - std::log10(dead / others) / 2, lowestLongTermFactor);
}

// The factor of a design case, also without what stands on the supports, which strains no other part of the
// truss.
float longTermFactorIn(const AnalysedLayout& layout, const Table<CarriedLoad>& carried, int designCase) {
    ByLoadClass<double> factors;
    for (const LoadClass loadClass : allLoadClasses)
        factors[loadClass] = layout.cases.CaseLoadFactors[designCase][loadClass] *
                             layout.cases.CaseCombinationFactors[designCase][loadClass];
    CarriedLoad dead, standardTerm;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        if (analysed.CaseGroup != layout.cases.DesignCases[designCase].GroupPosition) continue;
        if (analysed.CaseClass == LoadClass::dead)
            dead.add(carried[number], 1);
        else
            standardTerm.add(carried[number], standardTermShare(factors, analysed.CaseClass));
    }
    return static_cast<float>(std::min(longTermFactor(dead.all, standardTerm.all),
                                       longTermFactor(dead.besideSupports, standardTerm.besideSupports)));
}

}  // namespace

void setDurationFactors(const LoadContext& context, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    for (const DesignCase& row : cases.DesignCases)
        cases.DurationFactors.add(context.job.durations.uncapped(cases.Method, row.GoverningLoadClass));
    if (cases.Method != DesignMethod::limitStates) return;

    Table<CarriedLoad> carried;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number)
        carried.add(carriedIn(context, layout, number));
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const LoadClass shortest = cases.DesignCases[designCase].GoverningLoadClass;
        if (shortest < LoadClass::live || shortest > LoadClass::roof || designCase == cases.SafeLoadCheckCase)
            continue;
        float& factor = cases.DurationFactors[designCase];
        factor = std::min(factor, longTermFactorIn(layout, carried, designCase));
    }
}

}  // namespace trelvapi
