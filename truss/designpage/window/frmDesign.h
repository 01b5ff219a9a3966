// The Design page: the monitor of a run, its results, its messages and the shop notes.
#pragma once
#include "truss/designpage/DesignPage.h"
#include "truss/workspace/window/Page.h"

namespace platform {
class PageTabs;
}

namespace trelvapi {

class LineList;
class ShopNotesTab;
class TextPane;

// The DesignWindow side is inherited privately: page can call back through it, while other code
// sees only a Page.
class frmDesign : public Page, private DesignWindow {
public:
    explicit frmDesign(PageFrame& frame);

    void display() override;
    void entered() override;

private:
    platform::Canvas& picture() override { return frame.picture(); }
    void runBegins() override;
    void showProgress() override;
    void chooseGroups(LoadGroupChoice& choice) override;
    bool chooseReport(ReportedGroups& groups) override;

    bool eventFilter(QObject* watched, QEvent* event) override;

    QWidget* monitorTab();
    QWidget* currentDesign();
    QWidget* previousDesign();
    QLayout* runButtons();
    QWidget* resultsTab();
    QWidget* messagesTab();

    void displayMonitor();
    void displayResults();

    void design();
    void showViewer();
    void showProfile();

    // page receives this window while the widget pointers below are still unset, so DesignPage
    // must not call back during its own construction.
    DesignPage page{workspace, *this};
    quenmar::cfrmDesign& form = workspace.forms.gfrmDesign;

    platform::PageTabs* ssTabDesign;
    // The pointers from here on have no initial value. The constructor and the functions that
    // build the tabs set them, and display() uses nearly all of them, so a new control must be
    // created before the first display().
    platform::EditBox *txtNbrTemplates, *txtPreviousLayoutNbr, *txtPreviousNbrTopPanels;
    platform::InputCombo *cboPaintedEnd, *cboDisplayTypes, *cboOutputType, *cboFontSize;
    QCheckBox *chkUniformLayout, *chkRelaxDrillConstraints;
    QPushButton *cmdDesign, *cmdStopDesignProcess, *cmdCosts;
    LineList *lstOverLoaded, *lstPanels, *lstWarnings, *lstCautions;
    TextPane* rtbDesignResults;
    QLabel* txtComment;
    QWidget* outputCommands;
    ShopNotesTab* shopNotes;
};

}  // namespace trelvapi
