/*
 * Builds the Design page with its four tabs and keeps it in step with the DesignPage logic and the
 * workspace. Handlers pass input on to page or form, and display() writes the resulting state back
 * to the controls. A run starts in design() and stays inside page.design() until it ends;
 * meanwhile the logic calls back through the DesignWindow overrides. runBegins() redraws the frame
 * and showProgress() lets waiting events through, which is how the stop button can be clicked in
 * the middle of a run.
 */
#include "frmDesign.h"

#include <QApplication>
#include <QTabBar>

#include "ShopNotesTab.h"
#include "frmCosts.h"
#include "frmUserInfo.h"
#include "platform/Numbers.h"
#include "platform/qt/PageTabs.h"
#include "platform/qt/QtText.h"
#include "truss/loadentry/window/LoadGroupWindows.h"
#include "truss/printing/window/frmLatticaPrint.h"
#include "truss/printing/window/frmOutputViewer.h"
#include "truss/workspace/window/BoxKeys.h"
#include "truss/workspace/window/LineList.h"
#include "truss/workspace/window/TextPane.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionMonitor{7021}, captionResults{7034}, captionMessages{7040}, captionShopNotes{7004};
constexpr TextId captionCurrent{7022}, captionPrevious{7023};
constexpr TextId captionTemplates{7024}, tipTemplates{7281}, tipPaintedEnd{10252};
constexpr TextId captionLayoutNumber{7025}, tipLayoutNumber{7284}, captionTopPanels{7026}, tipTopPanels{7285};
constexpr TextId captionUniform{7027}, tipUniform{7282}, captionQuillory{7028}, tipQuillory{7283};
constexpr TextId captionDesign{7030}, tipDesign{7272}, captionStop{7031}, tipStop{7273},
    tipDisplayTypes{7286};
constexpr TextId captionCosts{7527}, tipCosts{7529}, tipOutputType{7279}, captionFontSize{7037},
    tipFontSize{7280};
constexpr TextId captionPrint{7035}, tipPrint{7277}, captionUserInformation{7036}, tipUserInformation{7270};
constexpr TextId captionProfile{7525}, tipProfile{10251}, captionOutput{7526}, tipOutput{7528};

constexpr int templateDigits = 3, numberWidth = 6, listWidth = 18;  // characters
// Factor from screen dots to the twips that page expects: 100 dots are 1500 twips.
constexpr float twipsPerDot = 15;

QWidget* holding(QLayout* content) {
    auto* tab = new QWidget;
    fill(*tab, content);
    return tab;
}

}  // namespace

frmDesign::frmDesign(PageFrame& frame) : Page(frame, "frmDesign"), ssTabDesign(new PageTabs("ssTabDesign")) {
    // The shop notes tab gets the same DesignPage as this window, so both work on one set of
    // notes.
    shopNotes = new ShopNotesTab(frame, page);
    ssTabDesign->addPage(qtText(text(captionMonitor)), monitorTab());
    ssTabDesign->addPage(qtText(text(captionResults)), resultsTab());
    ssTabDesign->addPage(qtText(text(captionMessages)), messagesTab());
    ssTabDesign->addPage(qtText(text(captionShopNotes)), shopNotes);
    ssTabDesign->onChanged([this] {
        // Only a tab that differs from page.tab() is a request by the user; without this test the
        // open() in display() could ask for the same tab again. If page does not take the new tab,
        // the next display() returns to the one it holds.
        const DesignTab clicked{ssTabDesign->current()};
        if (clicked != page.tab()) run([&] { page.openTab(clicked); });
    });

    // The button stands at the free end of the row of tabs, as it serves three of them.
    cmdCosts = opener("cmdCosts", captionCosts, tipCosts,
                      [this] { showCosts(services, workspace.run.costs, this); });
    // Both widgets share cell 0,0, so the button lies over the top right corner of the tabs and
    // takes no row of its own.
    auto* all = new QGridLayout(this);
    all->setContentsMargins({});
    all->addWidget(ssTabDesign, 0, 0);
    all->addWidget(cmdCosts, 0, 0, Qt::AlignTop | Qt::AlignRight);
}

QWidget* frmDesign::monitorTab() {
    return holding(
        column({Piece(row({Piece(currentDesign(), 1), Piece(previousDesign(), 1)}), 1), runButtons()}));
}

QWidget* frmDesign::currentDesign() {
    // What was typed goes to page, and displayMonitor() fills the box from page.templateCount(),
    // so the count that page holds is the one that ends up in the box.
    const auto enterCount = [this](Text typed) {
        page.enterTemplateCount(typed);
        return true;
    };
    txtNbrTemplates = textBox("txtNbrTemplates", enterCount, numberKeys(services, "", "."));
    txtNbrTemplates->limitTyping(templateDigits);
    tip(*txtNbrTemplates, tipTemplates);
    cboPaintedEnd = choice("cboPaintedEnd", [this](int code) { page.StorePaintedEnd(code); });
    tip(*cboPaintedEnd, tipPaintedEnd);
    chkUniformLayout = checkBox("chkUniformLayout", text(captionUniform),
                                [this](bool ticked) { page.tickUniformLayout(ticked); });
    tip(*chkUniformLayout, tipUniform);
    QCheckBox* chkQuillory = checkBox("chkQuillory", text(captionQuillory),
                                      [this](bool ticked) { form.chkQuillory.Value = ticked; });
    tip(*chkQuillory, tipQuillory);
    chkQuillory->hide();

    txtComment = note("", "txtComment");
    lstOverLoaded = new LineList("lstOverLoaded");
    lstOverLoaded->showInRed();

    QLayout* inputs =
        column({new Field(text(captionTemplates), *txtNbrTemplates, numberWidth),
                new Field("Painted end", *cboPaintedEnd), chkUniformLayout, chkQuillory, stretch});
    return new Section(text(captionCurrent),
                       row({inputs, Piece(column({txtComment, Piece(lstOverLoaded, 1)}), 1)}));
}

QWidget* frmDesign::previousDesign() {
    // Makes a read-only box with its caption. The pointer is taken by reference so that the member
    // is set here, while the caller gets the surrounding field for the layout. Without focus the
    // box is also skipped by the Tab key.
    const auto figure = [this](EditBox*& box, const QString& name, TextId caption, TextId tipText) {
        box = new EditBox(name);
        box->setReadOnly(true);
        box->setFocusPolicy(Qt::NoFocus);
        tip(*box, tipText);
        return new Field(text(caption), *box, numberWidth);
    };
    lstPanels = new LineList("lstPanels");
    QLayout* figures =
        column({figure(txtPreviousLayoutNbr, "txtPreviousLayoutNbr", captionLayoutNumber, tipLayoutNumber),
                figure(txtPreviousNbrTopPanels, "txtPreviousNbrTopPanels", captionTopPanels, tipTopPanels),
                stretch});
    return new Section(text(captionPrevious), row({figures, Piece(lstPanels, 1)}));
}

QLayout* frmDesign::runButtons() {
    cboDisplayTypes = choice("cboDisplayTypes", [this](int place) { page.chooseDisplayType(place); });
    tip(*cboDisplayTypes, tipDisplayTypes);
    fitWidth(*cboDisplayTypes, listWidth);
    chkRelaxDrillConstraints =
        checkBox("chkRelaxDrillConstraints", "Relax Drill Constraints",
                 [this](bool ticked) { form.chkRelaxDrillConstraints.Value = ticked; });
    chkRelaxDrillConstraints->setToolTip(
        "Select to \"relax\" drill constraints during panel layout - Prospect Quality");

    cmdDesign = command("cmdDesign", captionDesign, tipDesign, [this] { design(); });
    emphasize(*cmdDesign);
    // This button is no command of its own: it is clicked in the middle of one.
    cmdStopDesignProcess = button(qtText(text(captionStop)), "cmdStopDesignProcess", [this] {
        // The click arrives while design() is still on the call stack, so the run is not over when
        // this handler returns. The Design button stays disabled until the run has wound down and
        // design() draws the page again.
        workspace.stopDesign();
        display();
    });
    tip(*cmdStopDesignProcess, tipStop);
    // The filter is needed to see the mouse enter and leave the button; see eventFilter().
    cmdStopDesignProcess->installEventFilter(this);
    return row({cboDisplayTypes, chkRelaxDrillConstraints, stretch, cmdStopDesignProcess, cmdDesign});
}

QWidget* frmDesign::resultsTab() {
    cboOutputType = choice("cboOutputType", [this](int place) { page.chooseOutputType(place); });
    tip(*cboOutputType, tipOutputType);
    fitWidth(*cboOutputType, listWidth);
    // These controls share one widget so that displayResults() can hide them together, while the
    // font size stays in view.
    outputCommands = new QWidget;
    outputCommands->setLayout(
        row({cboOutputType, opener("cmdOutput", captionOutput, tipOutput, [this] { showViewer(); }),
             opener("cmdPrint", captionPrint, tipPrint,
                    [this] {
                        frmLatticaPrint(workspace.engine, workspace.run, frame.printers, this).showModal();
                    }),
             opener("cmdProfile", captionProfile, tipProfile, [this] { showProfile(); }),
             opener("cmdUserInformation", captionUserInformation, tipUserInformation,
                    [this] { page.userInformationClosed(showUserInfo(workspace.engine, this)); })}));
    outputCommands->layout()->setContentsMargins({});

    cboFontSize = choice("cboFontSize", [this](int place) { page.chooseFontSize(place); });
    tip(*cboFontSize, tipFontSize);
    fitWidth(*cboFontSize, templateDigits);
    rtbDesignResults = new TextPane("rtbDesignResults");
    // Mouse events in a scrolling widget go to its viewport, so a filter on the pane itself would
    // miss the double click.
    rtbDesignResults->viewport()->installEventFilter(this);
    return holding(
        column({row({outputCommands, stretch, label(text(captionFontSize), "lblFontSize"), cboFontSize}),
                Piece(rtbDesignResults, 1)}));
}

QWidget* frmDesign::messagesTab() {
    lstWarnings = new LineList("lstWarnings");
    lstWarnings->showInRed();
    lstCautions = new LineList("lstCautions");
    return holding(row({Piece(new Section("Warnings", column({lstWarnings})), 1),
                        Piece(new Section("Cautions", column({lstCautions})), 1)}));
}

// Redraws the whole page from the workspace, the form and page, whatever has changed. The tabs are
// locked during a run, so the monitor cannot be left before the run ends.
void frmDesign::display() {
    const bool isIdle = !workspace.isDesigning();
    ssTabDesign->open(numberOf(page.tab()));
    ssTabDesign->bar().setEnabled(isIdle);
    cmdCosts->setVisible(form.cmdCosts.Visible && page.tab() != DesignTab::shopNotes);
    // The costs are there to show only after a finished run; being idle is not enough.
    cmdCosts->setEnabled(isIdle && workspace.run.isFinished);

    displayMonitor();
    displayResults();
    lstWarnings->display(wordsOf(workspace.run.findings.warnings));
    lstCautions->display(wordsOf(workspace.run.findings.cautions));
    shopNotes->display();
}

void frmDesign::displayMonitor() {
    const bool isIdle = !workspace.isDesigning();
    const TrussInput& input = workspace.records.input;
    // The stop button goes by the running state itself, the other controls by isDesigning(). A run
    // that has been told to stop is no longer running but still counts as designing until it
    // returns, so in that gap neither a second stop nor a new design can be started.
    cmdStopDesignProcess->setEnabled(workspace.designState == DesignState::running);
    for (QWidget* control : std::initializer_list<QWidget*>{cmdDesign, cboDisplayTypes, cboPaintedEnd,
                                                            chkUniformLayout, chkRelaxDrillConstraints})
        control->setEnabled(isIdle);

    txtNbrTemplates->display(page.templateCount());
    // The count needs both: no run under way, and a page that accepts a count at present.
    txtNbrTemplates->setEnabled(isIdle && page.takesTemplateCount());
    displayOffered(*cboPaintedEnd, page.paintedEnds(), input.PaintedTrussEnd);
    chkUniformLayout->setChecked(input.RestrictToUniformLayout);
    chkUniformLayout->setVisible(!services.flags.ZipvaneMode);
    setText(*txtComment, form.txtComment.Text());
    txtComment->setVisible(!services.flags.ProductionMode);
    lstOverLoaded->display(form.lstOverLoaded);

    txtPreviousLayoutNbr->display(form.txtPreviousLayoutNbr.Text());
    txtPreviousNbrTopPanels->display(form.txtPreviousNbrTopPanels.Text());
    lstPanels->display(form.lstPanels);

    displayList(*cboDisplayTypes, page.displayTypes());
    // The handler of this box stores a ticked box as true, which reads back here as 1.
    chkRelaxDrillConstraints->setChecked(form.chkRelaxDrillConstraints.Value == 1);
    chkRelaxDrillConstraints->setVisible(form.chkRelaxDrillConstraints.Visible);
}

void frmDesign::displayResults() {
    std::vector<std::string> sizes;
    for (const int size : OutputView::fontSizes) sizes.push_back(plain(size));
    displayOffered(*cboFontSize, sizes, page.chosenFontSize());
    outputCommands->setVisible(form.cboOutputType.Visible);
    displayList(*cboOutputType, form.cboOutputType);
    rtbDesignResults->display(form.rtbDesignResults.Text(), page.resultsFontSize());
}

// Called when the page is entered. The font size is preset first, so results of an automatic
// design already appear in it. Either branch leaves the focus on the Design button, as design()
// ends there too.
void frmDesign::entered() {
    page.presetFontSize(window()->width() * twipsPerDot);
    workspace.AutoRedesignArmed ? design() : cmdDesign->setFocus();
}

// page.design() returns only when the run is over. The redraw must come before the focus, because
// display() enables the Design button again and a disabled widget cannot take the focus that
// runBegins() gave to the stop button.
void frmDesign::design() {
    page.design();
    display();
    cmdDesign->setFocus();
}

void frmDesign::runBegins() {
    // The redraw comes first because it enables the stop button, which could not take the focus
    // before.
    frame.displayAll();
    cmdStopDesignProcess->setFocus();
}

// Called from within a run, so it redraws only the monitor. Processing events here lets a click on
// the stop button through; displayMonitor() has disabled the controls that could start a second
// run beforehand.
void frmDesign::showProgress() {
    displayMonitor();
    QApplication::processEvents();
}

void frmDesign::chooseGroups(LoadGroupChoice& groups) {
    frmLoadGroupSelect(services, groups, this).showModal();
}

bool frmDesign::chooseReport(ReportedGroups& groups) {
    // The outcome of the window goes back to the logic, unlike in chooseGroups(), where only the
    // changed groups count.
    return frmGroupSel(services, groups, this).showModal();
}

void frmDesign::showViewer() {
    frmOutputViewer(workspace.engine, workspace.run, this).showModal();
}

// Passes on the place of the whole window, frame included, as width, height, left and top. A frame
// of 1000 by 700 dots at 100, 50 becomes 15000, 10500, 1500 and 750 twips.
void frmDesign::showProfile() {
    const QRectF place = window()->frameGeometry();
    const auto twips = [](double dots) { return static_cast<float>(dots) * twipsPerDot; };
    page.showProfile({twips(place.width()), twips(place.height()), twips(place.left()), twips(place.top())});
}

// A double click opens the viewer, and the hourglass of a run spares the button that ends it.
bool frmDesign::eventFilter(QObject* watched, QEvent* event) {
    const QEvent::Type type = event->type();
    if (watched == cmdStopDesignProcess) {
        // Over the stop button the pointer turns into an arrow, and back into the hourglass when
        // it leaves. changeOverrideCursor() only replaces a cursor already set for the
        // application, so this is done during a run alone.
        if (workspace.isDesigning() && (type == QEvent::Enter || type == QEvent::Leave))
            QApplication::changeOverrideCursor(type == QEvent::Enter ? Qt::ArrowCursor : Qt::WaitCursor);
        // The event is only watched, so the button still handles it.
        return false;
    }
    // What remains comes from the viewport of the results. Other events, and double clicks without
    // a designed truss, go on to the text pane.
    if (type != QEvent::MouseButtonDblClick || !workspace.isDesigned()) return false;
    run([this] { showViewer(); });
    // The double click is used up here, so the text pane does not also select a word.
    return true;
}

}  // namespace trelvapi
