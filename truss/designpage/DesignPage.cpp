/*
 * Starts a design from the page's inputs and shows what came of it as a picture, an output text or
 * a list of shop notes. Entering the page resets the tab, the template count and the checkboxes;
 * design() then runs the command, and the display type selected afterwards decides what draw()
 * paints. Output texts are read back from files, and a larger hint takes their place where there
 * is nothing to read. Changed shop notes hold the user on the current tab until they are stored.
 */
#include "DesignPage.h"

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/design/UsualOptions.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/geometry/RadiusRidge.h"
#include "truss/input/InvalidateDesign.h"
#include "truss/loadentry/LoadGroupChoice.h"
#include "truss/materials/MaterialPicture.h"
#include "truss/output/ShopNoteOutput.h"
#include "truss/printing/OutputSources.h"
#include "truss/printing/OutputView.h"
#include "truss/records/SeriesRules.h"
#include "truss/reports/TextOutputs.h"
#include "truss/services/Lists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId tableOfDisplayTypes{10010}, tableOfOutputTypes{10011};
// In the order of the codes 0 to 2, so that a name's place in paintedEnds() is the code that
// StorePaintedEnd() takes.
constexpr TextId textsOfPaintedEnds[] = {TextId{10015}, TextId{10016}, TextId{10017}};
constexpr TextId textNoSuchPicture{10502}, textNoSuchOutput{10503}, textNotWritten{10007};
constexpr TextId titleShopNotes{7501}, textSubmitFirst{7508}, textNoWhatIfReport{7524}, textNoProfile{20515};

enum DisplayType { supportDetails = 1, bridgingPicture, analysisPicture, deflectedShape };

constexpr int noPaintedEnd = 0, rightEndPainted = 2;
// Used when the typed count is no number: an empty box gives 100, while a typed 0 stays 0.
constexpr int templatesWithoutNumber = 100;
constexpr int hintPoints = 14;
constexpr int boxAbortRetryIgnore = 2;

// While an object of this class lives the main window takes no command.
class Designing {
public:
    explicit Designing(TrussWorkspace& workspace) : state(workspace.designState) {
        state = DesignState::running;
    }
    // A copy would set the state to idle at its own end while the run still goes on.
    Designing(const Designing&) = delete;
    // Being a destructor, this also ends the running state when the design is left by an
    // exception.
    ~Designing() { state = DesignState::idle; }

private:
    DesignState& state;
};

}  // namespace

DesignPage::DesignPage(TrussWorkspace& workspace, DesignWindow& window)
    : PageRules(workspace, PageButton::design), window(window) {}

void DesignPage::activate() {
    const bool isQuick = services.flags.ZipvaneMode;
    // Takes back the verdict of an earlier run, so that the page opens without a result.
    workspace.run.mesh.model.DesignPasses = false;
    front = DesignTab::monitor;

    if (matchesPanels(input.Matching)) {
        typedCount = plain(allTemplates);
    } else {
        // With locked panels the count stays empty, which design() turns into
        // templatesWithoutNumber.
        typedCount = workspace.isLocked(Lock::panels) ? "" : plain(lastTemplateFor(input));
    }
    FillListFromTable(services, cboDisplayTypes, supportDetails, services.texts.caption(tableOfDisplayTypes));

    if (input.PaintedTrussEnd == noPaintedEnd && isQuick) input.PaintedTrussEnd = rightEndPainted;
    // Comes after the quick default: in quick mode a stored 0 becomes 2, but a stored 3 or -1
    // becomes 0 in either mode.
    if (input.PaintedTrussEnd < 0 || input.PaintedTrussEnd > rightEndPainted)
        input.PaintedTrussEnd = noPaintedEnd;

    form.chkQuillory.Clear();
    // Cleared even where the box is then hidden, because design() reads its value without asking
    // whether it is visible.
    form.chkRelaxDrillConstraints.Clear();
    form.chkRelaxDrillConstraints.Visible = !isQuick && offersRelaxedDrill();
}

// Locked panels are judged by the series alone and unlocked ones by the matching alone, so twin
// chords without the lock are not enough.
bool DesignPage::offersRelaxedDrill() const {
    if (!workspace.isLocked(Lock::panels)) return matchesPanels(input.Matching);
    return hasTwinChords(input.Series);
}

void DesignPage::deactivate() {
    front = DesignTab::monitor;
    workspace.run.findings = {};
    ClearDesignResults(form);
}

void DesignPage::openTab(DesignTab tab) {
    // Asking for the tab already in front neither prompts nor refills the shop notes.
    if (tab == front) return;
    // Refusing before front is set leaves tab() at the old tab, by which the window can go on.
    if (notes.isChanged()) {
        const TextDatabase& texts = services.texts;
        prompt(services, texts.caption(textSubmitFirst), boxInformation, texts.caption(titleShopNotes));
        return;
    }
    front = tab;
    if (tab == DesignTab::results) showResultsTab();
    if (tab == DesignTab::messages)
        form.cmdCosts.Visible = workspace.isDesigned() && !services.flags.ZipvaneMode;
    if (tab == DesignTab::shopNotes) notes.FillShopNotesList();
}

void DesignPage::design() {
    {
        // The inner block ends the running state before a display type is selected below; until
        // then draw() paints the bare geometry.
        const Designing running(workspace);
        RunPicture view(workspace, window);
        cboDisplayTypes.ListIndex(-1);
        window.runBegins();
        command.design(
            view, {.templateCount =
                       isNumeric(typedCount) ? toInt32(leadingNumber(typedCount)) : templatesWithoutNumber,
                   .relaxDrill = form.chkRelaxDrillConstraints.Value == 1,
                   .chooseGroups = [this](LoadGroupChoice& choice) { window.chooseGroups(choice); }});
    }
    form.cmdCosts.Visible = true;
    // Three ends are told apart. A design gets the bridging picture, and an unfinished run goes
    // back to the first entry. A finished run that failed keeps no selection, which makes draw()
    // show the truss picture.
    if (workspace.isDesigned()) {
        selectItemData(cboDisplayTypes, bridgingPicture);
    } else if (!workspace.run.isFinished) {
        cboDisplayTypes.ListIndex(0);
    }
}

std::string DesignPage::templateCount() const {
    // A run leaves typedCount alone, so the user's own number is back when it ends.
    return workspace.isDesigning() ? form.txtNbrTemplates.Text() : typedCount;
}

bool DesignPage::takesTemplateCount() const {
    return !matchesPanels(input.Matching) && !workspace.isLocked(Lock::panels);
}

std::vector<std::string> DesignPage::paintedEnds() const {
    std::vector<std::string> names;
    for (const TextId name : textsOfPaintedEnds) names.push_back(services.texts.caption(name));
    return names;
}

// Expects a place in paintedEnds(), 0 to 2. As with the uniform layout, the change takes an
// existing design away, so the first display type is selected again.
void DesignPage::StorePaintedEnd(int code) {
    input.PaintedTrussEnd = code;
    cboDisplayTypes.ListIndex(0);
    workspace.inputChanged();
}

void DesignPage::tickUniformLayout(bool ticked) {
    input.RestrictToUniformLayout = ticked;
    cboDisplayTypes.ListIndex(0);
    workspace.inputChanged();
}

void DesignPage::chooseDisplayType(int place) {
    // Without a design there is no result to picture, so any place falls back to the first entry.
    cboDisplayTypes.ListIndex(workspace.isDesigned() ? place : 0);
    const int type = ListItemData(cboDisplayTypes);
    if (type > deflectedShape) prompt(services, textNoSuchPicture);
    if (type != deflectedShape) return;
    const DesignRun& run = workspace.run;
    // Only the deflected shape is animated at once; the other types wait for draw(). The callback
    // hands the time between steps to the host.
    AnimateDeflectedShape(window.picture(), run.mesh.model, input, run.analysed.results,
                          [this](double seconds) { services.host.yield(seconds); });
}

// No type is chosen during a run, and after one whose truss fails: that shows where.
bool DesignPage::draw(Canvas& picture) {
    const DesignRun& run = workspace.run;
    const int type = ListItemData(cboDisplayTypes);
    if (workspace.isDesigning() || type == deflectedShape) {
        DrawTrussGeometry(picture, run.mesh.model, input);
    } else if (type == analysisPicture) {
        drawAnalysis(picture, input, run);
    } else {
        // When the bridging picture answers false, the plain truss picture is tried instead. For
        // supportDetails neither is drawn, and the answer is false.
        if (type == bridgingPicture && BridgingPictureDraw(picture, records, run)) return true;
        return (type == bridgingPicture || type == noItem) && DrawTrussPicture(picture, records, run);
    }
    return true;
}

void DesignPage::showResultsTab() {
    // Emptied before the check, so that no earlier result is left standing when there is no
    // design.
    form.rtbDesignResults.Text("");
    form.cboOutputType.Visible = form.cmdPrint.Visible = form.cmdCosts.Visible = workspace.isDesigned();
    if (!workspace.isDesigned()) return;
    FillListFromTable(services, form.cboOutputType, numberOf(OutputType::supplement),
                      services.texts.caption(tableOfOutputTypes));
    // Reads the selected output type, so the list has to be filled first.
    showOutput();
}

void DesignPage::chooseOutputType(int place) {
    form.cboOutputType.ListIndex(place);
    if (workspace.isDesigned()) showOutput();
}

void DesignPage::presetFontSize(double windowWidth) {
    constexpr double wideWindow = 12500;
    // Tests whether a place is set, not its value, so a chosen place 0 counts too. The first call
    // with a width of 12500 sets 2, and a later one with 9000 changes nothing.
    if (!fontPlace) fontPlace = windowWidth >= wideWindow ? largeFont : smallFont;
}

void DesignPage::chooseFontSize(int place) {
    fontPlace = place;
    showsHint = false;
}

int DesignPage::resultsFontSize() const {
    return showsHint ? hintPoints : OutputView::fontSizes[chosenFontSize()];
}

void DesignPage::showOutput() {
    // Has to come first, since the branches below may set it again through showHint().
    showsHint = false;
    const OutputType type{ListItemData(form.cboOutputType)};
    if (type < OutputType::supplement || type > OutputType::engineeringReport) {
        prompt(services, textNoSuchOutput);
    } else if (type == OutputType::loadGroups) {
        ShowResultsReport();
    } else if (type == OutputType::engineeringReport) {
        showHint("Double-click here or click \"Output...\" button to preview.");
    } else {
        showFile(outputPath(jobOutputs(engine), type));
    }
}

void DesignPage::ShowResultsReport() {
    if (workspace.run.loads.groups.LoadGroupsChosen) {
        prompt(services, textNoWhatIfReport);
        return;
    }
    ReportedGroups groups(services.texts, workspace.run.analysed);
    // The choice is made inside chooseReport(), so critical may be read only after it. Cancel and
    // a group other than the critical results both end here with nothing written.
    if (!window.chooseReport(groups) || !groups.critical) return;
    DesignView nobody;
    if (WriteResultsReport(workspace.context(nobody), engine.units))
        showFile(outputPath(jobOutputs(engine), OutputType::loadGroups));
}

void DesignPage::showFile(const Path& file) {
    // A file not yet written is an ordinary case and gives a hint, not an error.
    if (!FileExists(file)) return showHint(services.texts.caption(textNotWritten));
    form.rtbDesignResults.Text(join(readLines(file), "\n"));
}

void DesignPage::showHint(Text hint) {
    showsHint = true;
    form.rtbDesignResults.Text(hint);
}

// The try spans the whole body, so an Error from building the context, from the check or from the
// dialog ends in the same prompt. Known obstacles are told in their own words instead.
void DesignPage::showProfile(const ProfileCaller& caller) try {
    const ProfileContext context = profileContext(engine, workspace.run);
    const ErrorLines obstacles = CheckProfileAvailable(context);
    if (!obstacles.any()) return ShowProfileDialog(context, caller);
    prompt(services, obstacles.text.words, boxInformation, "Unable to draw current profile");
} catch (const Error&) {
    prompt(services, textNoProfile, boxAbortRetryIgnore);
}

void DesignPage::userInformationClosed(bool stored) {
    if (stored) {
        RefreshDesignLists(workspace);
        showOutput();
    }
    // Done whether or not anything was stored.
    RestoreRadiusRidgeNodes(workspace.run.mesh.model);
}

bool DesignPage::hasHeaderLoads() const {
    return !CollectLoadPins(workspace.run.analysed.loadList, appliedOnHeader, Chord::top).empty();
}

}  // namespace trelvapi
