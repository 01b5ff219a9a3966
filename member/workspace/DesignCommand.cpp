/*
 * Designs the shown type, turns the products found into rows for the results page and keeps sheet
 * and graphs on the chosen one. designMember and chooseResult both pass their steps to
 * replaceResults, which empties the results first and stores new ones once the steps have
 * succeeded. Failures travel as exceptions to tellFailure, which tells the user or, in a batch,
 * leaves the text in workspace.batch. An IDesign is a cursor over its products, so code that walks
 * through it has to put it back on the chosen position.
 */
#include "DesignCommand.h"

#include <set>

#include "HangerResults.h"
#include "member/editing/MemberKind.h"
#include "member/editing/ProductChoices.h"
#include "member/services/clsErrorHandle.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::plain;
using platform::replaceAll;
using platform::roundEven;

constexpr std::int32_t textTrussNotCompleted = 1283;

constexpr GraphPortion graphView{0.1f, 0.3f, graphViewMargin};

// "1.75 x 14 INCH" becomes 1.75"x14". The depth mark is dropped, so products that differ in
// nothing else get the same text, which trussRows relies on to find duplicates.
std::string productText(const IDesign& design) {
    return replaceAll(withInchMark(replaceAll(design.ProductName(), IDesign::DepthMark(), "")), " x ", "\"x");
}

// The first product, and those after it that pass.
std::vector<ResultRow> joistOrBeamRows(IDesign& design, float tributary) {
    std::vector<ResultRow> rows;
    // The position also counts products that are skipped, because it is later handed to
    // MoveAbsolute and chooseProduct. With the second of three left out, the rows have positions 0
    // and 2.
    for (int position = 0; !design.IndexEOF(); design.MoveNext(), ++position) {
        if (!rows.empty() && !design.OK()) continue;
        const std::string plies = design.Multiple() > 1 ? "(" + plain(design.Multiple()) + ") " : "";
        rows.push_back({plain(roundEven(design.OtimizedRating())),
                        FormatLength(design.IsBeam() ? tributary : design.Tributary()),
                        plies + productText(design), position, design.OK()});
    }
    return rows;
}

// Each truss is listed once for each spacing. Only those that work are ranked, and one alone has been
// designed.
std::vector<ResultRow> trussRows(IDesign& design) {
    std::vector<ResultRow> rows;
    std::set<std::pair<std::string, double>> listed;
    // Spacings are compared to one decimal: 2 and 2.01 both give 2.0, so the same product at both
    // is listed once, with the position of the first.
    for (int position = 0; !design.IndexEOF(); design.MoveNext(), ++position)
        if (listed.emplace(productText(design), roundEven(design.Tributary(), 1)).second)
            rows.push_back({plain(roundEven(design.OtimizedRating(), 2)), FormatLength(design.Tributary()),
                            productText(design), position, design.OK() || design.OptimizedItemCount() > 1,
                            ResultRow::notKnown});
    return rows;
}

ResultRow::Deflection deflectionOf(const DesignRun& run) {
    return run.meetsDeflectionLimits() ? ResultRow::withinLimits : ResultRow::beyondLimits;
}

void judgeDeflections(DesignRun& run, Results& results) {
    if (!results.openWeb) return;
    IDesign& design = run.Design();
    const int chosen = design.Position();
    for (ResultRow& row : results.rows) {
        // The run judges the product that the design stands on, hence the move before each verdict
        // and the move back at the end. Rows whose deflections are not known keep notKnown.
        design.MoveAbsolute(row.position);
        if (design.knowsDeflections()) row.deflection = deflectionOf(run);
    }
    design.MoveAbsolute(chosen);
}

// The chosen row tells what its sheet does.
void judgeChosenTruss(const DesignRun& run, Results& results) {
    if (!results.openWeb) return;
    ResultRow& row = results.rows[results.chosen];
    // This replaces what trussRows assumed from the number of items found. Just an overstressed
    // truss counts as failing here.
    row.passes = run.verdictOnTruss() != trussOverstressed;
    row.deflection = deflectionOf(run);
}

// Throws what there is to say in the place of results.
void requireResults(Editing member) {
    const DesignRun& run = member.output();
    if (!run.Design().hasAnswer())
        throw Error(informationError, member.services.texts[textTrussNotCompleted]);
    run.requireFeasibleDesign();
}

// What the checks before a run refuse comes in a plain box; only mixed durations get a warning sign.
void tellFailure(Workspace& workspace, const Error& failure) {
    const Editing member = workspace.member();
    // Leaves before any message box, so that a batch is not held up. BatchRun picks up the text
    // for its list.
    if (workspace.batch) {
        workspace.batch->problem = failure.what();
        return;
    }
    // For this kind of error just the news is told, not the text of the error itself.
    if (dynamic_cast<const ToldError*>(&failure)) return workspace.tellNews();
    const Error error = workspace.withNews(failure);
    if (error.source != designRefusalSource)
        member.services.errors.EvaluateError(error);
    else if (member.record().MixedLoadDurations())
        member.services.host.ask(error.what(), platform::boxExclamation);
    else
        member.services.host.ask(error.what());
}

// Whether the shown type is still the one that the command is for.
bool isThere(Workspace& workspace) {
    // An error is told here and counts as not there. When refresh itself answers false, nothing is
    // told from here.
    try {
        return workspace.refresh();
    } catch (const Error& error) {
        tellFailure(workspace, error);
    }
    return false;
}

// The results that the steps answer take the place of the former ones; after a failure there are none.
bool replaceResults(Workspace& workspace, const std::function<Results()>& steps) {
    // Emptied before the steps run, so a throw leaves no former results behind. Steps that need
    // something of the former results must therefore hold a copy of it.
    workspace.results({});
    clsOutputData& output = workspace.document().OutputData();
    static_cast<ChosenHangers&>(output) = {};  // a truss has none
    try {
        // Inside the try, so that a refusal is told by tellFailure like any other. It holds for
        // choosing a row as well as for a new design.
        requireLatestProgram(workspace.services().host);
        Results next = steps();
        judgeChosenTruss(output, next);
        output.noteShownProduct();
        workspace.results(std::move(next));
        workspace.tellNews(output.Design().Messages(!output.QW()));
        ShowHangerResults(workspace);
        return true;
    } catch (const Error& error) {
        tellFailure(workspace, error);
        return false;
    }
}

}  // namespace

void requireLatestProgram(const platform::Host& host) {
    if (host.wasUpdated())
        throw Error(informationError, "Selvara was updated while it was open. Start Selvara anew to design.");
}

Results resultsOf(IDesign& design, const MemberValues& record) {
    const bool openWeb = IsLatticaSelected(record);
    const int chosen = design.Position();
    design.MoveFirst();
    Results results{.rows = openWeb ? trussRows(design) : joistOrBeamRows(design, record.Tributary),
                    .listNote = design.ListNote(),
                    .openWeb = openWeb};
    design.MoveAbsolute(chosen);
    // Rows and positions differ once products were left out: with rows at positions 0 and 2, a
    // design standing on 2 gives row 1. If the chosen product has no row, results.chosen keeps its
    // default.
    const auto row = std::ranges::find(results.rows, chosen, &ResultRow::position);
    if (row != results.rows.end()) results.chosen = static_cast<int>(row - results.rows.begin());
    return results;
}

bool designMember(Workspace& workspace, Overhangs overhangs) {
    if (!isThere(workspace)) return false;
    return replaceResults(workspace, [&] {
        const Editing member = workspace.member();
        listPicks(member);
        // A batch passes no windows, so it opens none for load cases.
        member.document.design(workspace.batch ? nullptr : workspace.displayLoadCases, overhangs);
        // Must come before the rows are made, as a run without an answer or a feasible design has
        // nothing to list.
        requireResults(member);
        Results results = resultsOf(member.design(), member.record());
        judgeDeflections(member.output(), results);
        return results;
    });
}

void chooseResult(Workspace& workspace, int row) {
    if (!isThere(workspace)) return;
    // The refresh in isThere comes first, so row is checked against the results that are there
    // now.
    if (!workspace.results() || row < 0 || row >= std::ssize(workspace.results()->rows)) return;
    const Results& before = *workspace.results();
    // A copy, since replaceResults empties the results before the steps use it. Sheet and graphs
    // are not carried over and start from their defaults, while the deflections already judged
    // stay in the rows.
    const Results next{
        .rows = before.rows, .listNote = before.listNote, .chosen = row, .openWeb = before.openWeb};
    replaceResults(workspace, [&] {
        const Editing member = workspace.member();
        member.document.chooseProduct(next.rows[row].position, workspace.displayLoadCases);
        requireResults(member);
        return next;
    });
}

void drawResults(Workspace& workspace, platform::Canvas& picture) {
    if (workspace.results())
        workspace.document().OutputData().drawResults(picture, workspace.results()->sheet);
}

void drawGraphs(Workspace& workspace, platform::Canvas& picture) {
    clsOutputData& output = workspace.document().OutputData();
    if (workspace.results()) output.ShowGraphs(picture, output.Design().Tributary(), graphView);
}

void showTotalLoadGraphs(Workspace& workspace) {
    if (!workspace.results()) workspace.services().host.ask("The member must be designed prior to viewing.");
    workspace.showGraphs(true);
}

void showDetailedResults(Workspace& workspace) {
    if (!workspace.results()) return;
    // The change is made in a copy and stored through workspace.results, which gives the sheet a
    // new number.
    Results detailed = *workspace.results();
    detailed.sheet = SheetResults::all;
    detailed.graphs = false;
    workspace.results(std::move(detailed));
}

void checkVibration(Workspace& workspace) {
    workspace.showGraphs(false);
    if (workspace.results()) workspace.document().InputData().rateFloor();
}

}  // namespace selvara
