/*
 * Governs when the materials page opens, what it stores and when it may be left. On opening,
 * activate locks the materials, reads the tubes anew and fills the form. Entries then go into the
 * form alone, and changed renews the error list and drops the results. The selection takes over
 * the form's contents when the page is left, which an entry in the error list prevents. Whether
 * webPrefix is set decides if the webs are checked and stored at all.
 */
#include "MaterialsPage.h"

#include "MaterialPicture.h"
#include "MaterialRules.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/design/RunStart.h"
#include "truss/matching/FixedLayoutDesign.h"
#include "truss/selection/ChordGradeRecords.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textWebOfGrid{6522}, textWebOfTransitions{6526};
constexpr TextId patternOfNoGrade{6529}, textChooseGrade{6530};

constexpr char pageName[] = "Material";

}  // namespace

bool MaterialsPage::mayOpen() {
    // The layout comes first, since the fit is judged against it. The analysis runs only when the
    // selection does not fit.
    return workspace.RequireTrussLayout(pageName) &&
           (materialsFit(selection, workspace.run) || ReanalyseForMaterials());
}

// Analyses the layout anew after a run that was stopped before it had chosen materials. When that fails, the
// design of the fixed layout says why.
bool MaterialsPage::ReanalyseForMaterials() {
    DesignView nobody;
    const DesignContext context = workspace.context(nobody);
    workspace.SetLockButton(Lock::materials, false);
    // The option holds for this one run and is taken back right after it, so that later designs
    // are not bound to the layout.
    engine.options.FixedLayoutRequested = true;
    const std::optional<RunStop> stop = PrepareDesignRun(context, fixedLayoutDesign(context));
    engine.options.FixedLayoutRequested = false;
    workspace.dropResults();
    if (stop && !stop->message.empty()) prompt(services, stop->message);
    // The run may have changed both the layout and the selection, so its success is judged by
    // these and not by the stop.
    return workspace.hasLayout() && materialsFit(selection, workspace.run);
}

void MaterialsPage::activate() {
    // The order matters: the lock lets restricted tubes into the table, the webs then get their
    // new rows, and only then can the form show them.
    workspace.lockWithPanels(Lock::materials);
    admitRestrictedTubes();
    FillMaterialsDialog(form(), selection);
    for (const Chord chord : bothChords) {
        const bool isOffered = records.input.MultiGradeChord[chord];
        ChordControls(controls, chord).hasEndGrade.Visible = isOffered;
        // A chord that may not have several grades loses the end grade that the selection might
        // still hold, but keeps its main grade.
        if (!isOffered) EndChordGradeOff(form(), chord, selection.Chords[chord].DataMain);
    }
    // Filling the form is no entry by the user. Until one follows, the webs are neither checked
    // nor stored.
    webPrefix.reset();
    listErrors();
}

void MaterialsPage::admitRestrictedTubes() {
    DesignRun& run = workspace.run;
    // A copy, because readProperties replaces the table in the run while the old IDs are still
    // needed.
    const Table<WebMaterialRow> before = run.properties.WebMaterialTable;
    DesignView nobody;
    if (!readProperties(workspace.context(nobody))) return;
    // All three tables refer to rows of the same tube table, so they must move together.
    for (Table<WebDesign>* webs : {&selection.Webs, &run.tables.Webs, &run.designed.Webs})
        findTubesAnew(before, run.properties.WebMaterialTable, *webs);
}

bool MaterialsPage::mayLeave() {
    // Without a layout there is nothing to store, which is how cancelChanges gets away from the
    // page.
    return !workspace.hasLayout() || (!listsErrors() && StoreMaterialsDialog());
}

bool MaterialsPage::StoreMaterialsDialog() {
    const MaterialSelection before = selection;
    // Webs that nobody touched stay as designed. If their rows cannot be stored, the page stays
    // open.
    if (webPrefix && !StoreWebRows(services.messages, form(), selection.Webs)) return false;
    for (const Chord chord : bothChords) selection.Chords[chord] = StoreChordGrades(form(), chord);
    // Leaving after a mere look keeps the results of the design.
    if (selection == before) return true;
    workspace.run.tables.PanelPointDesign.clear();  // which the Bridging page would show
    workspace.dropResults();
    return true;
}

bool MaterialsPage::draw(Canvas& picture) {
    return DrawTrussPicture(picture, form());
}

void MaterialsPage::chooseInGrid(WebColumn column, int web, int place) {
    choosePlace(form(), column, web, place);
    // Set before the check, since listErrors passes over the webs without it.
    webPrefix = textWebOfGrid;
    changed();
}

void MaterialsPage::enterWebTransition(End side, Text typed) {
    transitionBox(form(), side).Text(typed);
    webPrefix = textWebOfTransitions;
    changed();
}

void MaterialsPage::tickEndGrade(Chord chord, bool ticked) {
    const MaterialsForm shown = form();
    // Read before the lists are filled again, which clears the choice.
    const int main = chosenGrade(shown, ChordControls(controls, chord).mainGrades);
    const auto usualPin = [&](End side) {
        return DefaultGradeTransitionPin(shown.model, records.input, chord, side).value_or(0);
    };
    // Row 0 is no grade, so the first end grade on offer gets chosen. A pin without a usual place
    // shows 0, which the check then reports as too low.
    ticked ? EndChordGradeOn(shown, chord, {true, 0, main, usualPin(End::left), usualPin(End::right)})
           : EndChordGradeOff(shown, chord, main);
    changed();
}

void MaterialsPage::chooseEndGrade(Chord chord, int place) {
    const ChordControls row(controls, chord);
    chooseGrade(row.endGrades, place);
    row.rightEndGrade.Text(row.endGrades.Text());
    changed();
}

void MaterialsPage::chooseMainGrade(Chord chord, int place) {
    chooseGrade(ChordControls(controls, chord).mainGrades, place);
    changed();
}

// The first entry of a list may only hold a place.
void MaterialsPage::chooseGrade(quenmar::cListBox& grades, int place) {
    // The first entry is passed over only if another follows, so that place 1 exists.
    const bool isNoGrade = place == 0 && grades.ListCount() > 1 &&
                           matches(grades.List(0), services.texts.caption(patternOfNoGrade));
    grades.ListIndex(isNoGrade ? 1 : place);
    if (isNoGrade) prompt(services, textChooseGrade, boxExclamation);
}

void MaterialsPage::enterTransitionPin(Chord chord, End side, Text typed) {
    ChordControls(controls, chord).pin(side).Text(typed);
    changed();
}

void MaterialsPage::changed() {
    listErrors();
    workspace.dropResults();
}

void MaterialsPage::listErrors() {
    quenmar::cListBox& list = controls.lstMaterialErrors;
    // Built anew after every entry, so that errors which have been put right vanish and the others
    // remain.
    list.Clear();
    for (const Chord chord : bothChords) {
        const std::string correction = ReadChordTransitionPins(form(), chord).correction;
        if (!correction.empty()) list.AddItem(correction);
    }
    if (!webPrefix) return;
    for (const std::string& line : webErrors(form(), *webPrefix)) list.AddItem(line);
}

void MaterialsPage::cancelChanges() {
    controls = quenmar::cfrmMaterials();
    // The design has to go before the page changes: with no layout left, mayLeave stores nothing.
    workspace.forgetDesign();
    workspace.openPage(PageButton::general);
}

}  // namespace trelvapi
