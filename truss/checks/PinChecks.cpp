#include "PinChecks.h"

#include <algorithm>
#include <cmath>

#include "BridgingRouts.h"
#include "CaseValues.h"
#include "PinFormulas.h"
#include "Tarrow.h"
#include "TextNumbers.h"

namespace trelvapi {

namespace {

// One pin with a grade, a zone and a rout, which need not be those that it has.
struct PinTrial {
    const CheckContext& context;
    int node = 0;
    int grade = 0;
    int zone = standardPin;
    int rout = 0;

    // Most cases load the pin in the other sense alone.
    double CheckPin(int designCase, Sense sense) const {
        const LoadCaseTables& cases = context.cases;
        const ForceAndMoment load{cases.PanelPointForceTable[designCase][node][sense],
                                  cases.PanelPointBendingTable[designCase][node][sense]};
        if (load.force == 0 && (load.moment == 0 || sense == Sense::compression)) return 0;
        const StrengthFactors factors = strengthFactors(context, grade, designCase);
        if (sense == Sense::tension)
            return CheckTensionPin(chord(), load, factors, cases.ShortPanelLength[node]);
        return compressionRatio(designCase, load, factors);
    }

    // The formula of a check of the wood around the pin.
    using WoodFormula = double (*)(const DrilledChord&, PinForces, const StrengthFactors&);

    double woodRatio(WoodFormula formula, int designCase) const {
        const LoadCaseTables& cases = context.cases;
        return formula(chord(),
                       {cases.PinForceTable[designCase][node], cases.PinShearTable[designCase][node]},
                       strengthFactors(context, grade, designCase));
    }

    // The pin may bear hardest where the force along the grain, which the wood takes better, is small.
    double bearingRatio(int designCase) const {
        const double ratio = woodRatio(PinBearingRatio, designCase);
        const PanelPointResult& result = context.cases.PanelPointResults[designCase][node];
        if (!result.Hardest) return ratio;
        const PinForces hardest{std::abs(result.Hardest->difference),
                                std::abs(result.PointLoadTransverse + result.Hardest->shear)};
        return std::max(ratio,
                        PinBearingRatio(chord(), hardest, strengthFactors(context, grade, designCase)));
    }

    DrilledChord chord() const { return {context.properties.ChordMaterialTable[grade], zone, rout}; }

    double compressionRatio(int designCase, ForceAndMoment load, const StrengthFactors& factors) const {
        using enum CompressionMethod;
        const CompressionMethod method = compressionMethod(context, designCase, textUnknownPinAnalysis);
        if (method == interaction) return CheckPinLinear(chord(), load, factors);
        if (method == nds2001) return CheckPinSquaredAlt(chord(), load, factors);
        if (method == nds2005) return CheckPinSquared(chord(), load, factors);

        const double byTable = CheckPinTarrowTable(
            context.properties.TarrowConstantTable[grade], context.properties.ChordSectionTable[zone][rout],
            {load.force, context.cases.PanelPointMomentBoostTable[designCase][node]}, factors);
        return method == panelTable ? byTable : std::max(byTable, CheckPinSquared(chord(), load, factors));
    }
};

PinTrial pinAsChosen(const CheckContext& context, const MemberDesignTables& tables, int node) {
    return {context, node, tables.NodeChordRow[node], tables.NodePinZone[node], tables.NodeRout[node]};
}

BySense<double> combinedRatios(const PinTrial& pin, BySense<ByPinZone<GoverningCases>>& governing) {
    BySense<double> ratios;
    for (Sense sense : bothSenses) {
        ratios[sense] = governingRatio(
            pin.context.cases, [&](int designCase) { return pin.CheckPin(designCase, sense); },
            governing[sense][pin.zone]);
    }
    return ratios;
}

// Under the safe load only the force across the grain counts.
void findForceCases(const LoadCaseTables& cases, MemberDesignTables& tables, int node) {
    tables.PinParallelForceCase[node] = findGoverningCases(cases, [&](int designCase) {
        if (designCase == cases.SafeLoadCheckCase) return 0.0;
        return cases.PinForceTable[designCase][node] / cases.LoadDurationFactor(designCase);
    });
    tables.PinPerpendicularForceCase[node] = findGoverningCases(cases, [&](int designCase) {
        return cases.PinShearTable[designCase][node] / cases.LoadDurationFactor(designCase);
    });
}

}  // namespace

void CheckPins(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        tables.PanelPointDesign[node].setPinRatios(
            combinedRatios(pinAsChosen(context, tables, node), tables.PinCheckCase[node]));
    }
}

void CheckPinBearings(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        const PinTrial pin = pinAsChosen(context, tables, node);
        const auto ratioIn = [&](int designCase) {
            return designCase == context.cases.SafeLoadCheckCase ? 0 : pin.bearingRatio(designCase);
        };
        tables.PanelPointDesign[node].PinBearingRatio =
            governingRatio(context.cases, ratioIn, tables.PinBearingCase[node][pin.zone]);
    }
}

void CheckCrossGrainBending(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        tables.PanelPointDesign[node].CrossGrainRatio =
            pinAsChosen(context, tables, node)
                .woodRatio(CrossGrainBendingRatio, tables.PinPerpendicularForceCase[node][allGroups]);
    }
}

void CheckParallelToGrain(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        tables.PanelPointDesign[node].ParallelGrainRatio =
            pinAsChosen(context, tables, node)
                .woodRatio(ParallelToGrainRatio, tables.PinParallelForceCase[node][allGroups]);
    }
}

void CheckPinsAtBridging(const CheckContext& context, MemberDesignTables& tables) {
    for (Chord chord : bothChords) {
        for (int node : ordinaryPins(context, chord)) {
            const BridgingRouts routs = bridgingRouts(context.input, context.properties, tables, node);
            PinTrial pin = pinAsChosen(context, tables, node);
            BySense<ByPinZone<GoverningCases>> governing;  // of a pin that may never be built so
            pin.rout = routs.withoutRow;
            tables.PanelPointDesign[node].BridgingPinRatio = combinedRatios(pin, governing);
            pin.rout = routs.withRow;
            tables.PanelPointDesign[node].ReducedBridgingPinRatio = combinedRatios(pin, governing);
        }
    }
}

void SetPinDesignData(const CheckContext& context, MemberDesignTables& tables) {
    for (Chord chord : bothChords) {
        for (int node : ordinaryPins(context, chord)) findForceCases(context.cases, tables, node);
    }
}

}  // namespace trelvapi
