/*
 * Takes one meshed layout through analysis, choice of materials and rating, and stores what was
 * settled in the run and in the job's design. analyseMesh must come first, because SetUpDesign
 * starts from the load cases it leaves in run.analysed. A trial layout is chosen and rated once; a
 * fixed one goes through settleMaterials, where each choice is analysed again under its own
 * stiffness. run.tables, run.use and CutoffIncrease are shared by all these steps, so they are
 * saved and put back together whenever a choice is dropped.
 */
#include "SetUpDesign.h"

#include "ControllingCheck.h"
#include "DesignResultList.h"
#include "GivingUp.h"
#include "TextNumbers.h"
#include "platform/Error.h"
#include "truss/checks/BridgingPins.h"
#include "truss/checks/DesignData.h"
#include "truss/checks/DesignReactions.h"
#include "truss/checks/PinChecks.h"
#include "truss/geometry/RadiusRidge.h"
#include "truss/layout/Bridging.h"
#include "truss/selection/ChordGradeRecords.h"
#include "truss/selection/SelectMaterials.h"
#include "truss/selection/SelectPins.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

platform::Error chordMaterialsError() {
    return {errChordMaterials, "Problem setting up chord materials.", productName};
}

// What an earlier run has left counts only under the lock.
AnalysisMaterials materialsSoFar(const DesignContext& context) {
    const StoredDesign& design = context.job.design;
    // keepMaterials fills designed.Webs, so the first analysis of a run without locked materials
    // starts from nothing, and later ones start from the materials last kept.
    if (!design.UserFixedMaterials && context.run.designed.Webs.empty()) return {};
    const ByChord<ChordGradeRecord>& chords = design.Materials.Chords;
    return {.Webs = design.Materials.Webs,
            .MainGrades = {chords[Chord::top].DataMain, chords[Chord::bottom].DataMain},
            .NodeGrades = {}};
}

void placeBridging(const DesignContext& context) {
    DesignBridging(context.layout(), context.job.parameters, context.job.design.Bridging);
}

void takeAnalysis(const DesignContext& context, AnalysedLayout analysed) {
    DesignRun& run = context.run;
    run.analysed = std::move(analysed);
    // Or-ed in, so a later analysis of the same run cannot take back a stop that an earlier one
    // has set.
    run.control.LoadPlacementStop |= run.analysed.loads.LoadPlacementStop;
    context.job.design.CamberComputed = run.analysed.cases.CamberComputed;

    // Emptied first, as the supports would otherwise pile up with each analysis. What remains has
    // one row for each entry of DesignReactions, with the vertical forces alone.
    run.designed.VerticalReactions.clear();
    for (const SupportForces& supports : run.analysed.cases.DesignReactions) {
        Table<double> vertical;
        for (const SupportForce& support : supports) vertical.add(support.vertical);
        run.designed.VerticalReactions.add(std::move(vertical));
    }
}

void analyseWith(const DesignContext& context, const AnalysisMaterials& materials) {
    // asBuilt is not read again but must last through the analysis, so it needs its name: an
    // unnamed temporary would be gone before the next statement.
    const RoundedRidge asBuilt(context.run.mesh.model, context.job.chords);
    takeAnalysis(context, analyseLayout(context.loads(), context.run.loads, materials));
}

// Lets loads stand anywhere or be absent, too.
void rearrangeLoads(const DesignContext& context) {
    const RoundedRidge asBuilt(context.run.mesh.model, context.job.chords);
    addArrangements(context.loads(), context.run.analysed);
}

// The message says what is missing, and the engineError then ends the run; failRun knows that
// error by its text and does not report it a second time.
void refuseUnloadedTruss(const DesignContext& context) {
    if (!context.run.analysed.cases.DesignCases.empty()) return;
    context.services.messages.ReportMessage(context.services.texts.sGetmessage(textNoLoads));
    throw engineError(context.services);
}

void chooseMaterials(const DesignContext& context) {
    const StoredDesign& design = context.job.design;
    if (!design.UserFixedMaterials) return SelectMaterials(context.selection(), context.run.tables);
    if (!ApplyUserMaterials(context.selection(), context.run.tables, design.Materials))
        throw chordMaterialsError();
}

// Bridging is brought into the tables before SelectPins reads them, and only for a fixed layout.
// That is why a pin at a row of bridging may show a higher use in the final design than in the
// trial.
void ratePins(const DesignContext& context, ByEnd<double>& cutoffIncrease) {
    DesignRun& run = context.run;
    if (run.control.FixedLayoutDesigned) {
        CheckPinsAtBridging(context.checks(), run.tables);
        ApplyBridgingToPins(run.mesh.model, context.job.input, run.properties, context.job.design.Bridging,
                            run.tables);
    }
    run.use = SelectPins(context.selection(), run.tables, cutoffIncrease);
}

void checkUnderOwnForces(const DesignContext& context, SetUp setUp) {
    DesignRun& run = context.run;
    // The tables are rebuilt from the new forces below, so the choice is moved out first and put
    // back by holdMaterials. The analysis takes the grades node by node here, where materialsSoFar
    // gives only the main ones.
    const MemberDesignTables chosen = std::move(run.tables);
    analyseWith(context, {.Webs = chosen.Webs, .MainGrades = {}, .NodeGrades = chosen.NodeChordRow});
    if (setUp == SetUp::whole) rearrangeLoads(context);
    run.tables = SetDesignData(context.checks(), run.control.ReactionFlags);
    holdMaterials(context.selection(), run.tables, chosen);
}

// The materials were chosen under the forces of others, and mostly stiffer ones. Each round strengthens a
// part, or is the last.
void confirmMaterials(const DesignContext& context, SetUp setUp) {
    DesignRun& run = context.run;
    placeBridging(context);
    ByEnd<double> cutoffIncrease;
    do {
        checkUnderOwnForces(context, setUp);
        // Each round starts again from the increase in the request, so increases do not add up
        // over the rounds. Only that of the last round is written back, after the loop. Locked
        // materials get a single round, as nothing may be strengthened.
        cutoffIncrease = run.mesh.request.CutoffIncrease;
        ratePins(context, cutoffIncrease);
    } while (!context.job.design.UserFixedMaterials &&
             strengthenOverloads(context.selection(), run.tables, run.use));
    run.mesh.request.CutoffIncrease = cutoffIncrease;
}

// The largest use of a part, the ends of the chords with them.
double largestUse(const DesignContext& context) {
    const DesignRun& run = context.run;
    double use = 0;
    if (const std::optional<ControllingPart> part = FindControllingCheck(run, 0)) use = part->percent;
    for (const Chord chord : bothChords) {
        // The ratios are fractions while the other uses are percentages: a MomentRatio of 0.97
        // with a ShearRatio of 1.04 counts as 104. Pieces without a value are passed over.
        for (const std::optional<ExtensionRatios>& piece : run.tables.ChordExtensionResults[chord])
            if (piece) use = std::max(use, 100 * std::max(piece->MomentRatio, piece->ShearRatio));
    }
    return use;
}

// What the choice and the confirmation of materials have written.
struct SettledMaterials {
    AnalysedLayout analysed;
    MemberDesignTables tables;
    LayoutUse use;
    ByEnd<double> CutoffIncrease;
    double largestUse;
};

// Other materials draw other forces, for which others may be chosen. The first that carry the truss are
// taken; where none do, those that are overloaded least.
void settleMaterials(const DesignContext& context, SetUp setUp) {
    // With a limit of 100.5 and uses of 108, 103, 105 and 104, no choice returns early and the
    // second is put back at the end. A first use of 99 would have returned at once, with its
    // results already in the run.
    constexpr int mostChoices = 4;
    DesignRun& run = context.run;
    std::optional<SettledMaterials> best;
    for (int choice = 1;; ++choice) {
        const ByEnd<double> cutoffIncrease = run.mesh.request.CutoffIncrease;
        chooseMaterials(context);
        confirmMaterials(context, setUp);
        const double use = largestUse(context);
        if (use <= run.control.DesignCapacityLimit) return;
        // An equal use does not replace the earlier choice. The first round either returns or
        // fills best, so best has a value after the loop.
        if (!best || use < best->largestUse)
            best = {run.analysed, run.tables, run.use, run.mesh.request.CutoffIncrease, use};
        if (choice == mostChoices || context.job.design.UserFixedMaterials) break;
        // The next choice starts from the increase before this one, but on tables made from the
        // forces that this one drew. Without new tables it would choose on those already filled.
        run.mesh.request.CutoffIncrease = cutoffIncrease;
        run.tables = SetDesignData(context.checks(), run.control.ReactionFlags);
    }
    // Goes through takeAnalysis again, so that CamberComputed and VerticalReactions belong to the
    // choice put back and not to the last one tried.
    takeAnalysis(context, std::move(best->analysed));
    run.tables = std::move(best->tables);
    run.use = std::move(best->use);
    run.mesh.request.CutoffIncrease = best->CutoffIncrease;
}

bool hasCantilever(const TrussInput& input) {
    return std::ranges::any_of(bothEnds, [&](End end) { return input[end].EndIsCantilevered(); });
}

// Whether the truss need not be held against other arrangements of its loads. An end piece of the top chord
// that no wood carries fails a layout, but makes no truss far too weak, as other panels may leave it shorter.
// The search for the panels of a cantilever goes by what all arrangements do to them.
bool failsAsEntered(const DesignContext& context, SetUp setUp) {
    // A search that only drops layouts far too weak compares with mostToTakeOff, and the ends of
    // the chords do not count. Otherwise the capacity limit decides, and then the end pieces,
    // unless either end is cantilevered.
    if (setUp == SetUp::untilFarTooWeak) return FindControllingCheck(context.run, mostToTakeOff).has_value();
    if (FindControllingCheck(context.run, context.run.control.DesignCapacityLimit)) return true;
    return !hasCantilever(context.job.input) && std::ranges::any_of(bothEnds, [&](End end) {
        return overloadBeyondSupport(context, end).has_value();
    });
}

void keepMaterials(const DesignContext& context) {
    DesignRun& run = context.run;
    StoredDesign& design = context.job.design;
    // Nothing is stored until the selection has been made, so a failure leaves the design's
    // materials as they were. designed.Webs then tells the next analyseMesh that this run has
    // materials of its own.
    std::optional<MaterialSelection> materials = SetupChordMaterials(
        context.services, run.mesh.model, context.job.input, run.tables, design.UserFixedMaterials);
    if (!materials) throw chordMaterialsError();
    design.Materials = std::move(*materials);
    run.designed.Webs = run.tables.Webs;
    run.designed.ScissorsPanelCode = run.tables.ScissorsPanelCode;
}

}  // namespace

void analyseMesh(const DesignContext& context) {
    placeBridging(context);
    analyseWith(context, materialsSoFar(context));
}

void SetUpDesign(const DesignContext& context, SetUp setUp) {
    DesignRun& run = context.run;
    // Cleared before the early returns, so that a layout given up there does not show the use of
    // the one before.
    run.use = {};
    if (run.control.LoadPlacementStop) return;
    refuseUnloadedTruss(context);
    if (setUp == SetUp::whole) rearrangeLoads(context);
    // The flag for a support that only lifts is read after this call, which is handed
    // ReactionFlags, and before materials are chosen.
    run.tables = SetDesignData(context.checks(), run.control.ReactionFlags);
    if (run.control.ReactionFlags.NegativeReactionsFound) return;

    const ByEnd<double> cutoffIncrease = run.mesh.request.CutoffIncrease;
    if (run.control.FixedLayoutDesigned) {
        settleMaterials(context, setUp);
    } else {
        chooseMaterials(context);
        ratePins(context, run.mesh.request.CutoffIncrease);
    }
    // A layout that holds for the loads as entered is set up once more from the start, with the
    // other arrangements. The increase is put back first, or the second pass would begin with that
    // of the first.
    if (run.analysed.AwaitsArrangements && !failsAsEntered(context, setUp)) {
        run.mesh.request.CutoffIncrease = cutoffIncrease;
        return SetUpDesign(context, SetUp::whole);
    }
    // Comes after the last change of the tables, so the reactions are rated with the materials
    // that are kept.
    ComputeDesignReactions(context.checks(), run.tables);
    keepMaterials(context);

    context.view.showMaterials();
    ListDesignResults(context, Listing::full);
}

}  // namespace trelvapi
