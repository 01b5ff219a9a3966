/*
 * Lays out the page on which one load group is shown with its loads in a grid. The controls hold
 * no rules: what is typed, chosen or clicked goes to the LoadGroupsPage object, and display()
 * fills the controls from that object again. The editor of single loads and the window with a
 * load's description open as modal dialogs on top of the page.
 */
#include "frmAddLoads.h"

#include <QHeaderView>

#include "frmAdditionalLoads.h"
#include "frmDescriptionDisplay.h"
#include "platform/Numbers.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textLoadColumn{3012}, textSummary{3013}, textComment{3014};
constexpr TextId textEditLoads{3040}, tipEditLoads{3451};
constexpr TextId textCopyGroup{3041}, tipCopyGroup{3452};
constexpr TextId textAddGroup{3042}, tipAddGroup{3453};
constexpr TextId tipDeleteGroup{3454};
constexpr TextId tipComment{3455}, tipSpacing{3456}, tipLaminations{3457}, tipQuantity{3458};

// The columns must stand in the order of LoadGroupsPage::Column, because a click casts the grid's
// column number to that type.
std::vector<RowsModel::Column> gridColumns(const TextDatabase& texts) {
    const auto words = [&](TextId heading, int characters) {
        return RowsModel::Column{texts.caption(heading), characters, Qt::AlignLeft};
    };
    return {RowsModel::Column{"", 2}, words(textLoadColumn, 22), words(textSummary, 0),
            words(textComment, 26)};
}

}  // namespace

frmAddLoads::frmAddLoads(PageFrame& frame) : Page(frame, "frmAddLoads"), lines(gridColumns(services.texts)) {
    QLayout* groupBoxes = makeGroupBoxes();
    grdLoadInputs = new RowsView("grdLoadInputs", lines);
    for (const int column : {LoadGroupsPage::typeColumn, LoadGroupsPage::commentColumn})
        grdLoadInputs->horizontalHeader()->setSectionResizeMode(column, QHeaderView::ResizeToContents);
    connect(grdLoadInputs, &QTableView::clicked, this, [this](const QModelIndex& cell) {
        run([&] { rules.clickLine(cell.row(), static_cast<LoadGroupsPage::Column>(cell.column())); });
    });
    commands = makeCommands();
    datLoadGroup = new RowBar("datLoadGroup", *this, [this](int position) { rules.go(position); });
    fill(*this, column({groupBoxes, {grdLoadInputs, 1}, row({commands, stretch, datLoadGroup})}));
}

QLayout* frmAddLoads::makeGroupBoxes() {
    // Wraps an entry that gives no answer of its own, and so reports success. The spacing is wired
    // apart because enterSpacing() does give an answer, and a refused length then stays in the
    // box.
    const auto entering = [this](void (LoadGroupsPage::*enter)(Text)) {
        return [this, enter](Text typed) {
            (rules.*enter)(typed);
            return true;
        };
    };
    txtLoadComment = textBox("txtLoadComment", entering(&LoadGroupsPage::enterComment));
    txtLoadComment->limitTyping(LoadGroupsPage::longestComment);
    DBSpacings = typedChoice("DBSpacings", [this](Text typed) { return rules.enterSpacing(typed); });
    fitWidth(*DBSpacings, LoadGroupsPage::longestSpacing);
    // The list reports a place, while the page wants the DIndex of the entry at that place.
    DBLaminations = choice("DBLaminations",
                           [this](int place) { rules.chooseLamination(rules.laminations()[place].DIndex); });
    fitWidth(*DBLaminations, 26);
    txtLoadGroupTrussQuantity =
        textBox("txtLoadGroupTrussQuantity", entering(&LoadGroupsPage::enterQuantity));
    // Hidden, yet still filled by display().
    txtLoadGroupTrussQuantity->hide();

    tip(*txtLoadComment, tipComment);
    tip(*DBSpacings, tipSpacing);
    tip(*DBLaminations, tipLaminations);
    tip(*txtLoadGroupTrussQuantity, tipQuantity);
    return row({label(text(textComment) + ":"),
                {txtLoadComment, 1},
                label("Spacing:"),
                DBSpacings,
                DBLaminations,
                txtLoadGroupTrussQuantity});
}

QWidget* frmAddLoads::makeCommands() {
    auto* buttons = new QWidget;
    buttons->setLayout(
        row({command("cmdEditLoads", textEditLoads, tipEditLoads, [this] { editLoads(); }),
             command("cmdCopyLG", textCopyGroup, tipCopyGroup, [this] { rules.copy(); }),
             command("cmdAddLG", textAddGroup, tipAddGroup, [this] { rules.add(); }),
             command("cmdDeleteLG", textDeleteGroup, tipDeleteGroup, [this] { rules.remove(); })}));
    return buttons;
}

void frmAddLoads::editLoads() {
    // The page calls this back with the editor, and does not call it when the user has not agreed
    // to give up a stored design. The call to changed() comes first, because showModal() returns
    // only after the dialog closes.
    rules.editLoads([this](LoadEditor& editor) {
        changed();  // the design may have gone
        frmAdditionalLoads(services, editor, this).showModal();
    });
}

void frmAddLoads::ShowLoadDescription(int group, int loadNumber) {
    const std::string description = rules.LoadDescription(group, loadNumber);
    if (!description.empty()) frmDescriptionDisplay(services, description, this).showModal();
}

void frmAddLoads::display() {
    // The group is null when there is none; the boxes are then empty and disabled, and -1 picks no
    // lamination.
    const LoadGroupSummary* group = rules.group();
    txtLoadComment->display(group ? group->LoadGroupComment : "");
    txtLoadGroupTrussQuantity->display(group ? plain(group->LoadGroupTrussQuantity) : "");
    displayTexts(*DBSpacings, rules.spacings(), rules.spacingText());
    displayEntries(*DBLaminations, rules.laminations(), group ? group->LoadGroupLaminationID : -1);
    for (QWidget* box : std::initializer_list<QWidget*>{txtLoadComment, DBSpacings, DBLaminations})
        box->setEnabled(group && !rules.isReadOnly());

    // The old rows must be compared before display() replaces them. When they differ, the
    // selection is cleared, so that it does not stay on a row that now shows another load.
    if (lines.rows() != rules.lines()) grdLoadInputs->choose(-1);
    lines.display(rules.lines());
    commands->setVisible(!rules.isReadOnly());
    datLoadGroup->display(rules.positionText(), rules.position(), rules.count());
}

}  // namespace trelvapi
