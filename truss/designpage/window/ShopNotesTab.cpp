/*
 * Shows the editable list of shop notes and turns clicks into calls on it. The tab keeps no notes
 * itself: its handlers work on the EditedShopNotes that belongs to the design page, and display()
 * reads the lines, the chosen place and the permissions back from there. Notes are written either
 * through the callback that editor() makes, which opens the note editor, or by a macro, which
 * hands over finished text.
 */
#include "ShopNotesTab.h"

#include <QStyle>

#include "frmHeaderClipMacro.h"
#include "frmLTBMacro.h"
#include "frmSelectMacro.h"
#include "frmShopNotesEdit.h"
#include "platform/Texts.h"
#include "truss/workspace/window/LineList.h"

namespace trelvapi {

using namespace platform;
using Direction = EditedShopNotes::Direction;

namespace {

constexpr TextId captionEdit{7005}, captionInsert{7006}, captionRemove{7007}, captionSubmit{7008};
constexpr TextId captionCancel{7012}, captionMacro{7020};
constexpr TextId tipEdit{7251}, tipInsert{7252}, tipRemove{7253}, tipSubmit{7254}, tipCancel{7255},
    tipMacro{7275};
constexpr TextId tipList{7256}, tipUp{7257}, tipDown{7258}, tipKind{7259};

}  // namespace

ShopNotesTab::ShopNotesTab(PageFrame& frame, DesignPage& designPage)
    : Page(frame, "shopNotes"),
      page(designPage),
      lstShopNotes(new LineList("lstShopNotes")),
      lbl(label("", "lbl")) {
    tip(*lstShopNotes, tipList);
    tip(*lbl, tipKind);
    // The choice is stored in notes before the redraw, because the label and the state of the
    // buttons depend on which line is chosen.
    lstShopNotes->onChosen([this](int place) {
        notes.choose(place);
        display();
    });
    // The double click goes through the Edit button, so it takes the same path as a click there,
    // and a disabled button ignores it.
    connect(lstShopNotes, &QListWidget::doubleClicked, this, [this] {
        if (notes.isUserNoteChosen()) cmdEdit->click();
    });
    cmdUp = arrow(Direction::up);
    cmdDown = arrow(Direction::down);
    // buttons() sets the remaining button pointers while this layout is put together, so display()
    // must not run before this statement is done.
    fill(*this, column({Piece(row({Piece(lstShopNotes, 1), column({stretch, cmdUp, cmdDown, stretch})}), 1),
                        buttons()}));
}

QLayout* ShopNotesTab::buttons() {
    cmdEdit = opener("cmd(0)", captionEdit, tipEdit, [this] { notes.edit(editor(ShopNoteRequest::edit)); });
    cmdInsert =
        opener("cmd(1)", captionInsert, tipInsert, [this] { notes.insert(editor(ShopNoteRequest::add)); });
    cmdRemove = command("cmd(2)", captionRemove, tipRemove, [this] { notes.remove(); });
    cmdMacro = opener("cmd(5)", captionMacro, tipMacro, [this] { runMacro(); });
    cmdSubmit = command("cmd(3)", captionSubmit, tipSubmit, [this] { notes.StoreShopNotesList(); });
    cmdCancel = command("cmd(4)", captionCancel, tipCancel, [this] { notes.FillShopNotesList(); });
    return row({cmdEdit, cmdInsert, cmdRemove, cmdMacro, stretch, lbl, stretch, cmdSubmit, cmdCancel});
}

QPushButton* ShopNotesTab::arrow(Direction direction) {
    const bool isUp = direction == Direction::up;
    // The direction is captured by value, since the click comes long after this call has returned.
    QPushButton* made =
        command(isUp ? "cmdM(0)" : "cmdM(1)", "", [this, direction] { notes.MoveShopNote(direction); });
    made->setIcon(style()->standardIcon(isUp ? QStyle::SP_ArrowUp : QStyle::SP_ArrowDown));
    tip(*made, isUp ? tipUp : tipDown);
    return made;
}

void ShopNotesTab::display() {
    lstShopNotes->display(notes.lines(), notes.chosen());
    setText(*lbl, notes.kindOfChosen());
    for (QWidget* control : std::initializer_list<QWidget*>{lstShopNotes, cmdInsert, cmdMacro})
        control->setEnabled(notes.isUsable());
    for (QPushButton* control : {cmdEdit, cmdRemove}) control->setEnabled(notes.mayEdit());
    // With no change there is nothing to store or take back, so both stay disabled.
    for (QPushButton* control : {cmdSubmit, cmdCancel}) control->setEnabled(notes.isChanged());
    cmdUp->setEnabled(notes.mayMove(Direction::up));
    cmdDown->setEnabled(notes.mayMove(Direction::down));
}

// Edit and insert differ only in the mode captured here. The note itself arrives when notes calls
// the returned function.
EditedShopNotes::Editor ShopNotesTab::editor(ShopNoteRequest::Mode mode) {
    return [this, mode](const EditedShopNotes::Note& note) {
        return showShopNoteEditor(services, {mode, note.bProgramGenerated, note.text}, this);
    };
}

void ShopNotesTab::runMacro() {
    // Without header loads there is no choice to offer and the transfer block macro runs at once.
    // A choice that is given up leaves the optional empty, which equals neither macro, so nothing
    // happens.
    const std::optional<ShopNoteMacro> macro =
        page.hasHeaderLoads() ? showMacroChoice(services, this) : ShopNoteMacro::transferBlocks;
    if (macro == ShopNoteMacro::transferBlocks) ShowLTBMacroForm();
    if (macro != ShopNoteMacro::headerClip) return;
    // This callback redraws the list itself, because the clip window can add a note while it is
    // still open.
    const auto add = [this](const std::string& note) {
        notes.AddShopNoteToList(note);
        display();
    };
    showHeaderClipMacro(workspace.engine, workspace.run, add, this);
}

void ShopNotesTab::ShowLTBMacroForm() {
    const std::string note(trimmed(showLTBMacro(workspace.engine, workspace.run, this)));
    // Text that is empty after trimming adds no note.
    if (!note.empty()) notes.AddShopNoteToList(note);
}

}  // namespace trelvapi
