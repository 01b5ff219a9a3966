// The first tab of the Defaults window: the project, and the trusses of one of its deliveries.
#include "DefaultsTabs.h"
#include "platform/qt/PageDocument.h"
#include "platform/qt/Printer.h"
#include "platform/qt/RowsView.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textProjectFrame{20002}, textNumberAndName{20003}, textCityAndState{20004};
constexpr TextId textCode{20006}, textMethodology{20007}, textCapacityLimit{20035};
constexpr TextId textDesignFrame{20005}, textRelease{21003}, textDescription{20033};
constexpr TextId textPrint{20011}, textSubmit{20034};

constexpr TextId tipNumber{20251}, tipName{20252}, tipLocation{20253}, tipOtherProject{20254};
constexpr TextId tipCode{20255}, tipMethodology{20256}, tipCapacityLimit{20264};
constexpr TextId tipRelease{20263}, tipOtherRelease{21252}, tipDescription{20262};
constexpr TextId tipPrint{20260}, tipSubmit{20261};

// Goes by the wording of a heading to align its column: "Qty." and whatever begins with "P." stand
// at the right, as numbers do.
std::vector<RowsModel::Column> summaryColumns() {
    // In the order of the headings. There must be a width for each heading, so a ninth heading
    // needs a ninth number here.
    constexpr int widths[] = {5, 0, 8, 13, 16, 9, 8, 21};  // in digits
    std::vector<RowsModel::Column> columns;
    for (const Text heading : DeliverySummary::headings) {
        const bool isNumber = heading == "Qty." || heading.starts_with("P.");
        // The column is not added yet, so columns.size() is the place of its heading: 0 for the
        // first, which gets width 5.
        columns.push_back(
            {std::string(heading), widths[columns.size()], isNumber ? Qt::AlignRight : Qt::AlignLeft});
    }
    return columns;
}

// Shows the project for reading only and lets the user choose a delivery and one of its trusses.
// Choices go to the rules, and display() brings the result back from there.
class ProjectTab : public DefaultsTab {
public:
    // The controls are made by the member initializers below, before this body runs, so the frames
    // only have to arrange them.
    ProjectTab(const DefaultsContext& context, Printer& printer) : DefaultsTab(context), printer(printer) {
        fill(*this, column({projectFrame(), Piece(designFrame(), 1)}));
    }

    // The base class refreshes the code, methodology and capacity limit, which show themselves.
    // The other controls have no such link and are filled here by hand.
    void display() override {
        DefaultsTab::display();
        const JobIdentity& identity = engine.records.identity;
        txtProjectNumber->display(identity.ProjectNumber);
        txtProjectName->display(identity.ProjectName);
        txtProjectLocation->display(identity.CityState);

        const DeliverySummary& summary = rules.summary;
        displayTexts(*cboReleaseNumber, rules.releases(), summary.keys().ReleaseNumber);
        txtReleaseDescription->display(summary.description());
        trusses->display(summary.rows());
        // The rows must be in the grid first, since the chosen row is a place among them.
        grdProjectSummary->choose(summary.chosenRow());
        grdProjectSummary->setHidden(summary.rows().empty());
        cmdSubmit->setVisible(engine.pricing.PricingConnected);
    }

private:
    EditBox* lockedBox(const QString& name, TextId help) {
        auto* box = new EditBox(name);
        box->setReadOnly(true);
        tip(*box, help);
        return box;
    }

    // frmDefaults finds this frame and its browse button by their object names, so a name changed
    // here must be changed there too.
    Section* projectFrame() {
        fitWidth(*txtProjectNumber, 16);
        QWidget* other = browseButton(JobLevel::project, tipOtherProject);
        // The two boxes and the button become one widget, because a Field takes a single widget
        // under its caption.
        QWidget* numberAndName = panel(row({txtProjectNumber, Piece(txtProjectName, 1), other}));

        QWidget* code = valueList("cboCode", DefaultsList::code, tipCode);
        QWidget* method = valueList("cboMethodology", DefaultsList::methodology, tipMethodology);
        QWidget* limit = percentBox("txtMFRCapacityLimit", DefaultsBox::capacityLimit, tipCapacityLimit);
        QLayout* settings =
            row({Piece(new Field(text(textCityAndState), *txtProjectLocation), 1),
                 new Field(text(textCode), *code, 10), new Field(text(textMethodology), *method, 10),
                 new Field(text(textCapacityLimit), *limit)});
        return frame("fraProjectInformation", textProjectFrame,
                     column({new Field(text(textNumberAndName), *numberAndName), settings}));
    }

    Section* designFrame() {
        const auto besideBoxes = [](QWidget* button) { return Piece(button, 0, Qt::AlignBottom); };
        QLayout* release = row({new Field(text(textRelease), *cboReleaseNumber, 6),
                                besideBoxes(browseButton(JobLevel::release, tipOtherRelease)),
                                Piece(new Field(text(textDescription), *txtReleaseDescription), 1),
                                besideBoxes(command("cmdPrint", textPrint, tipPrint, [this] { print(); })),
                                besideBoxes(cmdSubmit)});
        QLabel* caution =
            note("Report based on last truss design(s).  User's changes to inputs are not tracked.",
                 "lblReleaseMessage");
        return frame("fraDesignInformation", textDesignFrame,
                     column({release, caution, Piece(summaryGrid(), 1)}));
    }

    RowsView* summaryGrid() {
        constexpr int digitsWide = 106, rowsHigh = 6;
        RowsView& grid = *grdProjectSummary;
        // A Qt view does not own its model, so the tab takes the model as a child and deletes it
        // with itself.
        trusses->setParent(this);
        grid.onRowChosen([this](int row) { rules.summary.choose(row); });
        // A click on whichever cell chooses the whole truss.
        grid.setSelectionBehavior(QAbstractItemView::SelectRows);
        // Tab moves on to the next control instead of from cell to cell.
        grid.setTabKeyNavigation(false);
        // The width follows the font of the tab: with a digit 8 pixels wide, 106 digits make 848
        // pixels.
        grid.setMinimumSize(fontMetrics().horizontalAdvance('0') * digitsWide, grid.heightFor(rowsHigh));
        // display() hides the grid when a delivery has no trusses; the controls around it should
        // not move then.
        keepRoomWhenHidden(grid);
        return &grid;
    }

    // The summary writes the pages, and the callback hands them to the printer. It refers to the
    // local document, so it is good only until this method returns.
    void print() {
        PageDocument pages(Surface::printer);
        rules.summary.print(pages, [&] { printer.print(pages); });
    }

    // Members are made in the order written here, and the model has to come before the grid that
    // is built on it.
    Printer& printer;
    EditBox* const txtProjectNumber = lockedBox("txtProjectNumber", tipNumber);
    EditBox* const txtProjectName = lockedBox("txtProjectName", tipName);
    EditBox* const txtProjectLocation = lockedBox("txtProjectLocation", tipLocation);
    EditBox* const txtReleaseDescription = lockedBox("txtReleaseDescription", tipDescription);
    // The list reports the text of a release, not its place. nameList() does not fill it;
    // display() does.
    InputCombo* const cboReleaseNumber = nameList(
        "cboReleaseNumber", tipRelease, [this](const std::string& release) { rules.chooseRelease(release); });
    QPushButton* const cmdSubmit =
        command("cmdSubmit", textSubmit, tipSubmit, [this] { rules.summary.submit(); });
    RowsModel* const trusses = new RowsModel(summaryColumns());
    RowsView* const grdProjectSummary = new RowsView("grdProjectSummary", *trusses);
};

}  // namespace

// The tab is returned without a parent, and the caller has to give it one. What the context refers
// to must outlive the tab.
DefaultsTab* makeProjectTab(const DefaultsContext& context, Printer& printer) {
    return new ProjectTab(context, printer);
}

}  // namespace trelvapi
