/*
 * Edits one shop note held by a ShopNoteEditor, which the edit window, its text box and the list
 * of standard notes share by reference. The box shows the editor's text and gives its own back in
 * finishEntry(); the list window replaces the text with a standard note. OK closes the edit window
 * once the editor confirms, and the caller then takes the finished note from the editor.
 */
#include "frmShopNotesEdit.h"

#include <QMimeData>
#include <QPlainTextEdit>

#include "platform/qt/QtText.h"
#include "truss/jobfiles/StoredField.h"
#include "truss/workspace/window/Dialog.h"
#include "truss/workspace/window/LineList.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionStandardNotes{7010}, captionOK{7011}, captionCancel{7012}, captionDefaults{7016};
constexpr TextId tipStandardNotes{7263}, tipKeep{7264}, tipLeave{7265}, tipNote{7266};
constexpr TextId tipCopy{7267}, tipCopyNone{7268}, tipList{7269};

constexpr int noteWidth = 70;  // characters
constexpr int noteLines = 5;

// One line of text, wrapped.
class NoteBox : public QPlainTextEdit, public Entry {
public:
    explicit NoteBox(ShopNoteEditor& editor) : editor(editor) {
        setObjectName("txt");
        setTabChangesFocus(true);
        setFixedSize(noteWidth * fontMetrics().horizontalAdvance('0'),
                     (noteLines + 1) * fontMetrics().lineSpacing());
    }

    void display() {
        // The text is set when it differs, because setPlainText() also resets the cursor and the
        // undo history.
        if (toPlainText() != qtText(editor.text())) setPlainText(qtText(editor.text()));
    }

    bool finishEntry() override {
        editor.enter(toPlainText().toStdString());
        return true;
    }

private:
    // Counts how many characters may still be added. Selected text is left out of the count
    // because an insertion replaces it: with a limit of 60, a full text with 10 characters
    // selected has room for 10. A text already over the limit gives 0, not a negative number.
    qsizetype room() const {
        const qsizetype kept = toPlainText().size() - textCursor().selectedText().size();
        return std::max<qsizetype>(ShopNoteEditor::mostCharacters - kept, 0);
    }

    void keyPressEvent(QKeyEvent* event) override {
        const QString key = event->text();
        // Backspace and similar keys carry no printable text and so pass even when the box is
        // full. The test is for Control alone, which lets shortcuts through.
        const bool types =
            !key.isEmpty() && key.front().isPrint() && event->modifiers() != Qt::ControlModifier;
        // Enter is dropped because the note is one line, and the separator because it would split
        // the stored field.
        if (isEnter(*event) || (types && (key == fieldSeparator || room() == 0))) return;
        QPlainTextEdit::keyPressEvent(event);
    }

    void insertFromMimeData(const QMimeData* pasted) override {
        // The text is made fit for one field first and cut afterwards, so the limit applies to
        // what is really inserted. insertPlainText() replaces the selection, as room() assumes.
        insertPlainText(qtText(asOneField(pasted->text().toStdString())).left(room()));
    }

    void focusInEvent(QFocusEvent* event) override {
        QPlainTextEdit::focusInEvent(event);
        selectAll();
    }

    ShopNoteEditor& editor;
};

class frmShopNotesDefaults : public Dialog {
public:
    frmShopNotesDefaults(Services& services, ShopNoteEditor& editor, QWidget* parent)
        : Dialog(services, "frmShopNotesDefaults", services.texts.caption(captionDefaults), parent),
          editor(editor) {
        QPushButton* cmdOK = command("cmd(0)", captionOK, tipCopy, [this] { copyNote(); });
        QPushButton* cmdCancel = cancelButton("cmd(1)", text(captionCancel));
        cmdOK->setDefault(true);
        tip(*cmdCancel, tipCopyNone);
        tip(*lst, tipList);
        lst->setMinimumWidth(noteWidth * fontMetrics().horizontalAdvance('0'));
        lst->onChosen([this](int place) { chosen = place; });
        connect(lst, &QListWidget::doubleClicked, cmdOK, &QPushButton::click);
        fill(*this, column({Piece(lst, 1), row({stretch, cmdOK, cmdCancel})}));
    }

private:
    bool opening() override {
        notes = editor.standardNotes();
        // The first note is preselected; -1 stands for an empty list, in which there is nothing to
        // copy.
        chosen = notes.empty() ? -1 : 0;
        return true;
    }

    void display() override { lst->display(notes, chosen); }

    void copyNote() {
        // With an empty list OK still closes the window but leaves the editor's text as it was.
        // The check also keeps at() from being called with -1.
        if (chosen >= 0) editor.enter(notes.at(chosen));
        accept();
    }

    ShopNoteEditor& editor;
    std::vector<std::string> notes;
    int chosen = -1;
    LineList* const lst = new LineList("lst");
};

class frmShopNotesEdit : public Dialog {
public:
    frmShopNotesEdit(Services& services, ShopNoteEditor& editor, QWidget* parent)
        : Dialog(services, "frmShopNotesEdit", editor.caption(), parent), txt(new NoteBox(editor)) {
        QPushButton* cmdDefaults = command("cmd(0)", text(captionStandardNotes) + "...", [this, &editor] {
            // Written with this-> because the bare name would mean the constructor's parameter,
            // which the lambda does not capture.
            frmShopNotesDefaults(this->services, editor, this).showModal();
        });
        QPushButton* cmdOK = command("cmd(1)", captionOK, tipKeep, [this, &editor] {
            // When confirm() refuses, the window stays open and the text can be corrected.
            if (editor.confirm()) accept();
        });
        QPushButton* cmdCancel = cancelButton("cmd(2)", text(captionCancel));
        cmdDefaults->setEnabled(editor.offersStandardNotes());
        tip(*cmdDefaults, tipStandardNotes);
        tip(*cmdCancel, tipLeave);
        tip(*txt, tipNote);
        fill(*this, column({txt, row({cmdDefaults, stretch, cmdOK, cmdCancel})}));
        layout()->setSizeConstraint(QLayout::SetFixedSize);
    }

private:
    void display() override { txt->display(); }

    NoteBox* const txt;
};

}  // namespace

std::optional<std::string> showShopNoteEditor(Services& services, const ShopNoteRequest& request,
                                              QWidget* parent) {
    // Declared outside the window because the window and its box keep references to it, and
    // because the note is read after the window is gone.
    ShopNoteEditor editor(services, request);
    if (!frmShopNotesEdit(services, editor, parent).showModal()) return std::nullopt;
    return editor.sShopNote();
}

}  // namespace trelvapi
