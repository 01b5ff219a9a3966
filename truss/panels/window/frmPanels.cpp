/*
 * Builds the Panels page and mirrors the entry form on it. Input runs from a control to rules, and
 * display() brings the values back from form, together with a few answers of rules such as which
 * columns are selected. Both chord grids have a fixed number of columns, all made in the
 * constructor, so a refresh fills existing controls and creates none. Keys in the entry boxes
 * first pass the listener made in box(), which also tells rules that typing has begun while there
 * is a layout.
 */
#include "frmPanels.h"

#include <QGridLayout>
#include <QGuiApplication>
#include <QToolButton>

#include "platform/Texts.h"
#include "platform/qt/QtText.h"
#include "truss/services/KeyFilters.h"
#include "truss/workspace/window/ControlLooks.h"
#include "truss/workspace/window/Scrolling.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr ByChord<TextId> textChord{TextId{5034}, TextId{5035}};
constexpr TextId textLeftEndInfo{5030}, textEndToFirstPin{5032}, textFirstWeb{5033}, textNumberOfWebs{5027};
constexpr TextId tipEndToFirstPin{5264}, tipFirstWeb{5256}, tipNumberOfWebs{5254};
constexpr TextId textSupportPins{5029};
constexpr ByEnd<TextId> textEnd{TextId{5026}, TextId{5028}};
constexpr FixedTable<TextId, 1, 4> tipPin{TextId{5257}, TextId{5258}, TextId{5259}, TextId{5260}};
constexpr TextId textInsert{5023}, textDelete{5022}, textClear{5021}, textPreview{5025};
constexpr TextId tipInsert{5253}, tipDelete{5252}, tipClear{5251}, tipPreview{5255};
constexpr FixedTable<TextId, 0, 2> tipStatus{TextId{5261}, TextId{5262}, TextId{5263}};

constexpr ByChord<const char*> gridName{"grdTopPanels", "grdBtmPanels"};
// Places 1 and 2 belong to the left end, 3 and 4 to the right. The tips and the pins table follow
// the same order, and firstPinPlace(end) with its successor must name the pair of an end.
constexpr FixedTable<const char*, 1, 4> pinName{"txtLeftBrgPin1", "txtLeftBrgPin2", "txtRightBrgPin1",
                                                "txtRightBrgPin2"};
constexpr FixedTable<const char*, quantityRow, mainRow> rowCaption{"Quantity", "Length", "Main"};

constexpr std::int32_t selectionColour = 0xFFE4CC;  // light blue
constexpr int rowsOfGrid = 5;                       // with its heads, and the room below it
constexpr int distanceCharacters = 10, pinCharacters = 2;

// The columns share the room, but none cuts off its length, in whatever unit.
void displayLength(EditBox& cell, Text length) {
    const QFontMetrics font = cell.fontMetrics();
    // A short length such as 0.5" still gets the room of "00.000", while 1399.3500mm widens its
    // cell to its own text. Half a font height is added for the edges.
    const int width = std::max(font.horizontalAdvance(qtText(length)), font.horizontalAdvance("00.000"));
    cell.setMinimumWidth(width + font.height() / 2);
    cell.display(length);
}

}  // namespace

frmPanels::frmPanels(PageFrame& frame) : Page(frame, "frmPanels") {
    QWidget* groups = new Section("", column({grids(), commands()}));
    QLayout* ends = column({leftEndCard(), pinsCard()});
    fill(*this, column({row({Piece(groups, 1), ends}), statusStrip(), stretch}));
}

EditBox* frmPanels::box(const QString& name, EntryListener entered, Holds what, const char* refusedKeys) {
    EditBox* made = textBox(name, std::move(entered), [=, this](char key, Text, bool) {
        // The key is reported before the filter is asked, so even a key that is then refused
        // reaches keyPressed(). Once the layout is gone, further keys skip this step. The comma
        // expression makes the edit answer true.
        if (workspace.hasLayout()) edit([this] { return rules.keyPressed(), true; });
        // A length box takes every key, since units are typed there, as in "2 ft". Only a number
        // box asks the filter, so refusedKeys has no effect on lengths.
        return what == Holds::length || NumericKeyFilter(services, key, "", refusedKeys);
    });
    alignRight(*made);
    return made;
}

QPushButton* frmPanels::tippedCommand(const QString& name, TextId caption, TextId toolTip,
                                      void (PanelsPage::*steps)()) {
    QPushButton* made = command(name, text(caption), [this, steps] { (rules.*steps)(); });
    tip(*made, toolTip);
    return made;
}

std::string frmPanels::title(TextId id) const {
    return replaceAll(text(id), "&", "");
}

// Both grids scroll together, where the window is too narrow for their columns.
QWidget* frmPanels::grids() {
    auto* sheet = new QWidget;
    auto* cells = new QGridLayout(sheet);
    cells->setContentsMargins({});
    cells->setSpacing(1);
    for (Chord chord : bothChords) addGrid(*cells, chord);
    // Each chord takes five layout rows: the heads, three rows of cells and an empty one. Row 4 is
    // the gap between the chords, and row 9 takes the spare height so that the cells stay together
    // at the top.
    cells->setRowMinimumHeight(rowsOfGrid - 1, fontMetrics().height());
    cells->setRowStretch(2 * rowsOfGrid - 1, 1);
    return scrolling(*sheet, Qt::Horizontal);
}

void frmPanels::addGrid(QGridLayout& cells, Chord chord) {
    // The bottom chord begins at row 5, so its lengths stand in row 5 + 2 = 7.
    const int top = chord == Chord::top ? 0 : rowsOfGrid;
    for (int place = 1; place <= panelGridColumns; ++place) {
        const Column& made = columns[chord][place] = makeColumn(chord, place);
        cells.setColumnStretch(place, 1);
        cells.addWidget(made.head, top, place);
        cells.addWidget(made.quantity, top + quantityRow, place);
        cells.addWidget(made.length, top + lengthRow, place);
        cells.addWidget(made.main, top + mainRow, place, Qt::AlignCenter);
    }
    QLabel* name = heading(text(textChord[chord]) + "  ");
    // An access key in the label's text moves the focus to its buddy, here the first quantity.
    // That box exists only after the loop above.
    name->setBuddy(columns[chord][1].quantity);
    cells.addWidget(name, top, 0);
    for (int line = quantityRow; line <= mainRow; ++line)
        cells.addWidget(label(rowCaption[line]), top + line, 0);
}

// A cell is named by its column and its row: "grdTopPanels(2,1)". The head has row 0.
frmPanels::Column frmPanels::makeColumn(Chord chord, int column) {
    const auto name = [&](int line) {
        return QString("%1(%2,%3)").arg(gridName[chord]).arg(column).arg(line);
    };
    // Makes an entry cell for the given row and method of rules. The answer of that method goes
    // back to the box, which keeps the focus when an entry is refused.
    const auto cell = [&](int line, bool (PanelsPage::*enter)(Chord, int, Text)) {
        EditBox* made = box(
            name(line), [=, this](Text typed) { return (rules.*enter)(chord, column, typed); },
            line == lengthRow ? Holds::length : Holds::number);
        // With the size hints ignored, the equal stretch of the columns shares out the width. Only
        // the least width set by displayLength() can then make one column wider than the others.
        made->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
        made->setAlignment(Qt::AlignCenter);
        return made;
    };

    auto* head = new QToolButton;
    head->setObjectName(name(0));
    head->setText(QString::number(column));
    head->setToolTip("Click to select this column; with Shift, several");
    head->setCheckable(true);
    head->setAutoRaise(true);
    // A click on a head leaves the focus in the cell that had it, and Tab passes the heads by.
    head->setFocusPolicy(Qt::NoFocus);
    head->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    // This listens to clicked and not to toggled: setChecked() in displayGrid() emits only the
    // latter, so a refresh cannot change the selection. Shift is read at the moment of the click.
    connect(head, &QToolButton::clicked, this, [=, this] {
        const bool extend = QGuiApplication::keyboardModifiers().testFlag(Qt::ShiftModifier);
        run([&] { rules.selectColumn(chord, column, extend); });
    });
    return {head, cell(quantityRow, &PanelsPage::enterQuantity), cell(lengthRow, &PanelsPage::enterLength),
            checkBox(name(mainRow), "", [=, this](bool on) { rules.markMainPanels(chord, column, on); })};
}

QLayout* frmPanels::commands() {
    QPushButton* insert = tippedCommand("cmdInsertColumn", textInsert, tipInsert, &PanelsPage::insertColumns);
    QPushButton* remove = tippedCommand("cmdDeleteColumn", textDelete, tipDelete, &PanelsPage::deleteColumns);
    QPushButton* clear = tippedCommand("cmdClearPanelInputs", textClear, tipClear, &PanelsPage::clear);
    cmdPreview = tippedCommand("cmdPreview", textPreview, tipPreview, &PanelsPage::preview);
    emphasize(*cmdPreview);
    return row({insert, remove, clear, stretch, cmdPreview});
}

QWidget* frmPanels::leftEndCard() {
    txtTopLeftCutoff = box(
        "txtTopLeftCutoff", [this](Text typed) { return rules.enterEndToFirstPin(typed); }, Holds::length);
    tip(*txtTopLeftCutoff, tipEndToFirstPin);

    txtFirstWeb = box(
        "txtFirstWeb", [this](Text typed) { return rules.enterFirstWeb(typed); }, Holds::length);
    tip(*txtFirstWeb, tipFirstWeb);

    cmdNumberWeb = command("cmdNumberWeb", "", [this] { rules.toggleNumberOfWebs(); });
    tip(*cmdNumberWeb, tipNumberOfWebs);

    QLayout* distances = row({new Field(text(textEndToFirstPin), *txtTopLeftCutoff, distanceCharacters),
                              new Field(text(textFirstWeb), *txtFirstWeb, distanceCharacters)});
    return new Section(title(textLeftEndInfo),
                       column({distances, new Field(text(textNumberOfWebs), *cmdNumberWeb), stretch}));
}

QWidget* frmPanels::pinsCard() {
    for (int place = 1; place <= 4; ++place) {
        // This listener answers true whatever is typed, so a pin entry is never refused on leaving
        // the box. The point is refused as a key, which leaves whole numbers of at most two
        // characters.
        pins[place] = box(
            pinName[place], [this, place](Text typed) { return rules.enterBearingPin(place, typed), true; },
            Holds::number, ".");
        pins[place]->limitTyping(pinCharacters);
        fitWidth(*pins[place], 2 * pinCharacters);
        // The second pin of an end is shown or hidden by display(). Its room is kept, so the
        // controls beside it do not move.
        keepRoomWhenHidden(*pins[place]);
        tip(*pins[place], tipPin[place]);
    }
    // This reads the pins table, so it may run only after the loop has filled it.
    const auto ofEnd = [&](End end) {
        QLayout* boxes = row({pins[firstPinPlace(end)], pins[firstPinPlace(end) + 1], stretch});
        boxes->setSpacing(2);
        QLayout* both = column({label(text(textEnd[end])), boxes, stretch});
        both->setSpacing(2);
        return both;
    };
    return new Section(title(textSupportPins), row({ofEnd(End::left), ofEnd(End::right)}));
}

QLayout* frmPanels::statusStrip() {
    QHBoxLayout* strip = row({});
    // The reference is needed because the new label is stored in the member table that display()
    // reads later. The place serves the name first and is advanced only with the tip, its last
    // use.
    for (int place = 0; QLabel * &status : txtStatusBarPanel) {
        status = new QLabel;
        status->setObjectName(QString("txtStatusBarPanel(%1)").arg(place));
        // Plain text keeps Qt from taking characters such as < in a message for markup.
        status->setTextFormat(Qt::PlainText);
        status->setAlignment(Qt::AlignCenter);
        status->setMargin(fontMetrics().height() / 4);
        status->setAutoFillBackground(true);
        tip(*status, tipStatus[place++]);
        strip->addWidget(status, 1);
    }
    return strip;
}

void frmPanels::display() {
    for (Chord chord : bothChords) displayGrid(chord);
    txtTopLeftCutoff->display(form.txtTopLeftCutoff.Text());
    txtTopLeftCutoff->setEnabled(rules.hasEndToFirstPin());
    txtFirstWeb->display(form.txtFirstWeb.Text());
    cmdNumberWeb->setText(qtText(form.cmdNumberWeb.Caption));

    for (int place = 1; place <= 4; ++place) pins[place]->display(pinBoxes(form)[place]->Text());
    for (End end : bothEnds) pins[firstPinPlace(end) + 1]->setVisible(rules.hasSecondPin(end));

    for (int place = 0; QLabel * status : txtStatusBarPanel) {
        const quenmar::cListBox& twin = form.txtStatusBarPanel[place++];
        status->setText(qtText(twin.Text()));
        // A panel in the form's own background colour counts as plain and gets no tint; any other
        // colour is carried over.
        tint(*status, twin.BackColor == form.BackColor ? std::nullopt : std::optional(twin.BackColor));
    }
}

void frmPanels::displayGrid(Chord chord) {
    quenmar::cGrid& grid = gridOf(form, chord);
    for (int place = 1; place <= panelGridColumns; ++place) {
        const Column& shown = columns[chord][place];
        const bool isSelected = rules.isSelected(chord, place);
        shown.head->setChecked(isSelected);
        shown.quantity->display(grid.GetText(place, quantityRow));
        displayLength(*shown.length, grid.GetText(place, lengthRow));
        // The form's grid keeps the tick as a number, and only 1 counts as ticked.
        shown.main->setChecked(grid.Item(place, mainRow).Value == 1);
        // The head shows the selection by being pressed; the two entry boxes need the tint, which
        // is taken away again when the column is not selected.
        for (QWidget* cell : {shown.quantity, shown.length})
            tint(*cell, isSelected ? std::optional(selectionColour) : std::nullopt);
    }
}

void frmPanels::entered() {
    cmdPreview->setFocus();
}

}  // namespace trelvapi
