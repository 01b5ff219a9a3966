/*
 * Rates the chord at each ordinary pin for combined force and bending and for the wood around the
 * hole, and records the design cases that govern. PinTrial joins a node to a grade, zone and rout
 * and does the rating; the functions below build one from the choices in the design tables and
 * write the results back there. SetPinDesignData must run before CheckCrossGrainBending and
 * CheckParallelToGrain, which rate only the case it found. Grade, zone and rout must be chosen
 * before any of the ratios are worked out.
 */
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
    // The fields are filled by position in pinAsChosen, and four of them are plain ints, so a
    // change of their order would mix them up without an error.
    const CheckContext& context;
    int node = 0;
    int grade = 0;
    int zone = standardPin;
    int rout = 0;

    // Keeps the largest ratio of each sense over the case's main actions and its further ones, so
    // the two senses may come from different actions.
    BySense<double> CheckPin(int designCase) const {
        const LoadCaseTables& cases = context.cases;
        BySense<double> largest;
        forEachActions(
            cases.PanelPointForceTable[designCase][node], cases.PanelPointBendingTable[designCase][node],
            cases.PanelPointMomentBoostTable[designCase][node],
            furtherActions(cases.FurtherChordActions, designCase, node),
            [&](Sense sense, const ForceAndMoment& load, double boosted) {
                largest[sense] = std::max(largest[sense], ratioUnder(load, boosted, designCase, sense));
            });
        return largest;
    }

    // The formula of a check of the wood around the pin.
    using WoodFormula = double (*)(const DrilledChord&, PinForces, const StrengthFactors&);

    // Along and across the grain are rated as pairs that act together, never as the largest of
    // each. Only the further actions can need their sign removed here.
    double woodRatio(WoodFormula formula, int designCase) const {
        const LoadCaseTables& cases = context.cases;
        const StrengthFactors& factors = context.strengths[grade][designCase];
        const DrilledChord wood = chord();
        double largest = formula(
            wood, {cases.PinForceTable[designCase][node], cases.PinShearTable[designCase][node]}, factors);
        for (const PinActions& actions : furtherActions(cases.FurtherPinActions, designCase, node)) {
            const PinForces forces{std::abs(actions.alongGrain), std::abs(actions.acrossGrain)};
            largest = std::max(largest, formula(wood, forces, factors));
        }
        return largest;
    }

    // Built anew on each call, so that a rout changed between two checks, as in
    // CheckPinsAtBridging, takes effect.
    DrilledChord chord() const { return {context.properties.ChordMaterialTable[grade], zone, rout}; }

    double ratioUnder(const ForceAndMoment& load, double boostedMoment, int designCase, Sense sense) const {
        // Bending without axial force is rated once, as tension; the compression side gives 0 for
        // it.
        if (load.force == 0 && (load.moment == 0 || sense == Sense::compression)) return 0;
        const StrengthFactors& factors = context.strengths[grade][designCase];
        if (sense == Sense::tension)
            return CheckTensionPin(chord(), load, factors, context.cases.ShortPanelLength[node]);
        return compressionRatio(designCase, load, boostedMoment, factors);
    }

    // Only the table's formula takes the boosted moment; the interaction and squared formulas get
    // the load with its plain moment.
    double compressionRatio(int designCase, ForceAndMoment load, double boostedMoment,
                            const StrengthFactors& factors) const {
        using enum CompressionMethod;
        const CompressionMethod method = compressionMethod(context, designCase, textUnknownPinAnalysis);
        if (method == interaction) return CheckPinLinear(chord(), load, factors);
        if (method == nds2001) return CheckPinSquaredAlt(chord(), load, factors);
        if (method == nds2005) return CheckPinSquared(chord(), load, factors);

        const double byTable = CheckPinTarrowTable(context.properties.TarrowConstantTable[grade],
                                                   context.properties.ChordSectionTable[zone][rout],
                                                   {load.force, boostedMoment}, factors);
        // Any method other than the plain table must satisfy the squared formula as well, so the
        // worse of the two counts.
        return method == panelTable ? byTable : std::max(byTable, CheckPinSquared(chord(), load, factors));
    }
};

PinTrial pinAsChosen(const CheckContext& context, const MemberDesignTables& tables, int node) {
    return {context, node, tables.NodeChordRow[node], tables.NodePinZone[node], tables.NodeRout[node]};
}

// Writes the governing cases only into the entry of the pin's zone and leaves the other zones'
// entries as they were.
BySense<double> combinedRatios(const PinTrial& pin, BySense<ByPinZone<int>>& governing) {
    const auto found =
        findGoverningCases(pin.context.cases, [&](int designCase) { return pin.CheckPin(designCase); });
    for (Sense sense : bothSenses) governing[sense][pin.zone] = found[sense].number;
    return {found[Sense::compression].value(), found[Sense::tension].value()};
}

// Under the safe load only the force across the grain counts.
void findForceCases(const LoadCaseTables& cases, MemberDesignTables& tables, int node) {
    GoverningCase alongGrain, acrossGrain;
    // Design cases are numbered from 1.
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        // The largest along and the largest across the grain may come from different actions,
        // unlike in woodRatio, since each only has to find its own case.
        PinForces largest{cases.PinForceTable[designCase][node], cases.PinShearTable[designCase][node]};
        for (const PinActions& actions : furtherActions(cases.FurtherPinActions, designCase, node)) {
            largest.alongGrain = std::max(largest.alongGrain, std::abs(actions.alongGrain));
            largest.acrossGrain = std::max(largest.acrossGrain, std::abs(actions.acrossGrain));
        }
        // Dividing by duration makes the cases comparable: 3000 pounds at 1.15 counts as 2609 and
        // gives way to 2700 at 1.0.
        const double duration = cases.LoadDurationFactor(designCase);
        const bool isSafeLoad = designCase == cases.SafeLoadCheckCase;
        // The safe load enters as 0 here, as it does in CheckPinBearings, so its force along the
        // grain cannot outweigh another case's.
        alongGrain.look(designCase, isSafeLoad ? 0 : largest.alongGrain / duration);
        acrossGrain.look(designCase, largest.acrossGrain / duration);
    }
    tables.PinParallelForceCase[node] = alongGrain.number;
    tables.PinPerpendicularForceCase[node] = acrossGrain.number;
}

}  // namespace

// Writes the ratios and, through combinedRatios, the cases in PinCheckCase.
void CheckPins(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        tables.PanelPointDesign[node].setPinRatios(
            combinedRatios(pinAsChosen(context, tables, node), tables.PinCheckCase[node]));
    }
}

void CheckPinBearings(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        const PinTrial pin = pinAsChosen(context, tables, node);
        // Unlike the two checks that follow, this one rates the cases itself and does not start
        // from those that findForceCases chose.
        const auto ratioIn = [&](int designCase) {
            return designCase == context.cases.SafeLoadCheckCase ? 0
                                                                 : pin.woodRatio(PinBearingRatio, designCase);
        };
        const GoverningCase governing = findGoverningCase(context.cases, ratioIn);
        tables.PanelPointDesign[node].PinBearingRatio = governing.value();
        tables.PinBearingCase[node][pin.zone] = governing.number;
    }
}

void CheckCrossGrainBending(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        // Rates just the case with the largest force across the grain for its duration, which may
        // be the safe load.
        tables.PanelPointDesign[node].CrossGrainRatio =
            pinAsChosen(context, tables, node)
                .woodRatio(CrossGrainBendingRatio, tables.PinPerpendicularForceCase[node]);
    }
}

void CheckParallelToGrain(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    for (int node : ordinaryPins(context, chord)) {
        // Takes the case chosen for force along the grain; the pair it rates still includes that
        // case's force across the grain.
        tables.PanelPointDesign[node].ParallelGrainRatio =
            pinAsChosen(context, tables, node)
                .woodRatio(ParallelToGrainRatio, tables.PinParallelForceCase[node]);
    }
}

// Rates each bottom chord pin twice, with the rout it would have without and with a row of
// bridging, and keeps its chosen grade and zone.
void CheckPinsAtBridging(const CheckContext& context, MemberDesignTables& tables) {
    for (int node : ordinaryPins(context, Chord::bottom)) {
        const BridgingRouts routs = bridgingRouts(context.input, context.properties, tables, node);
        PinTrial pin = pinAsChosen(context, tables, node);
        // Kept apart from PinCheckCase, which would otherwise lose the cases that CheckPins found
        // for the pin as built. The second rating overwrites the first one's cases, and neither is
        // stored.
        BySense<ByPinZone<int>> governing;  // of a pin that may never be built so
        pin.rout = routs.withoutRow;
        tables.PanelPointDesign[node].BridgingPinRatio = combinedRatios(pin, governing);
        pin.rout = routs.withRow;
        tables.PanelPointDesign[node].ReducedBridgingPinRatio = combinedRatios(pin, governing);
    }
}

// Fills both chords at once, while the checks above take one chord at a time, so a single call
// serves them all.
void SetPinDesignData(const CheckContext& context, MemberDesignTables& tables) {
    for (Chord chord : bothChords) {
        for (int node : ordinaryPins(context, chord)) findForceCases(context.cases, tables, node);
    }
}

}  // namespace trelvapi
