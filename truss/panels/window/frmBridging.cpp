/*
 * Builds the Bridging page once and afterwards only refreshes it. The constructor lays out the
 * status line, the type choice and the grid, and display() copies the state of rules into them.
 * The controls' listeners keep nothing here but pass the input on to rules, so display() has one
 * source to read from. The grid starts with one column and gains more when a truss has more panel
 * points; columns beyond the present truss are hidden, not removed.
 */
#include "frmBridging.h"

#include <QGridLayout>

#include "platform/Numbers.h"
#include "platform/qt/QtText.h"
#include "truss/workspace/window/ControlLooks.h"
#include "truss/workspace/window/Scrolling.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textWhatToDo{4008}, textHasRow{4012}, textPinUse{4013}, textSide{4014};
constexpr TextId textBeforePin{4015}, textAfterPin{4016}, textClear{4017};
constexpr TextId tipClear{4251}, tipType{4253}, tipStatus{4254}, tipWhatToDo{4255}, tipSeriesRule{4256};

enum GridRow { numberRow, tickRow, detailRow };

constexpr int typeCharacters = 26;

}  // namespace

frmBridging::frmBridging(PageFrame& frame) : Page(frame, "frmBridging") {
    lblAutoBridgingStatus = yellowLabel("", "lblAutoBridgingStatus");
    tip(*lblAutoBridgingStatus, tipStatus);

    QLabel* whatToDo = heading(text(textWhatToDo), "lblGeneralInfo");
    tip(*whatToDo, tipWhatToDo);
    cboBridgingType = choice("cboBridgingType", [this](int place) { rules.chooseType(place); });
    fitWidth(*cboBridgingType, typeCharacters);
    tip(*cboBridgingType, tipType);
    lblSpecificInfo = label("", "lblSpecificInfo");
    tip(*lblSpecificInfo, tipSeriesRule);
    QPushButton* clear = command("cmdClear", text(textClear), [this] { rules.clear(); });
    tip(*clear, tipClear);

    QLayout* choices = row({cboBridgingType, Piece(lblSpecificInfo, 1), clear});
    fill(*this,
         column({lblAutoBridgingStatus, new Section("", column({whatToDo, choices, grid()})), stretch}));
}

// The grid scrolls where the window is too narrow for its columns.
QWidget* frmBridging::grid() {
    cells = new QGridLayout;
    cells->setHorizontalSpacing(2);
    secondRowName = label(text(textPinUse));
    cells->addWidget(label("Panel point"), numberRow, 0);
    cells->addWidget(label(text(textHasRow)), tickRow, 0);
    cells->addWidget(secondRowName, detailRow, 0);
    // The caption of the detail row changes in display(). The width of its first wording plus one
    // font height is kept as the least width of the caption column.
    cells->setColumnMinimumWidth(0, secondRowName->sizeHint().width() + fontMetrics().height());
    addColumn();
    // The percentage and the side button share a cell and only one is shown at a time. Taking the
    // height from the button keeps the row from shrinking when the label stands there, and is why
    // one column must exist already.
    cells->setRowMinimumHeight(detailRow, columns[1].side->sizeHint().height());
    auto* sheet = new QWidget;
    sheet->setLayout(column({row({cells, stretch}), stretch}));

    QScrollArea* area = scrolling(*sheet, Qt::Horizontal);
    area->setObjectName("grdBridging");
    return area;
}

// A cell is named by its panel point and its row: "grdBridging(7,1)".
void frmBridging::addColumn() {
    // Column 0 of the layout holds the captions, so the position of a panel point, counted from 1,
    // is also its layout column. The listeners below capture it by value because they outlive this
    // call.
    const int position = columns.last() + 1;
    const auto name = [&](GridRow line) { return QString("grdBridging(%1,%2)").arg(position).arg(line); };
    const Column made{
        .number = label(plain(position)),
        .hasRow = checkBox(name(tickRow), "", [=, this](bool on) { rules.tickPosition(position, on); }),
        .percent = label("", name(detailRow)),
        .side = command(QString("cmdSide(%1)").arg(position), "", [=, this] { rules.turnSide(position); }),
    };
    const int width = fontMetrics().horizontalAdvance("000.000");
    made.side->setCheckable(true);
    made.side->setFixedWidth(width);
    made.number->setFixedWidth(width);
    made.number->setAlignment(Qt::AlignCenter);
    cells->addWidget(made.number, numberRow, position);
    cells->addWidget(made.hasRow, tickRow, position, Qt::AlignCenter);
    cells->addWidget(made.percent, detailRow, position, Qt::AlignCenter);
    cells->addWidget(made.side, detailRow, position);
    columns.add(made);
}

void frmBridging::display() {
    setText(*lblAutoBridgingStatus, rules.status());
    setText(*lblSpecificInfo, rules.seriesRule());
    displayOffered(*cboBridgingType, rules.types(), rules.ChosenTypeListIndex());
    cboBridgingType->setEnabled(rules.offersTypes());
    setText(*secondRowName, text(rules.isAutomatic() ? textPinUse : textSide));

    // The table only grows. With 9 columns made and 7 positions, none is added, and columns 8 and
    // 9 get a null position.
    const Table<BridgingPage::Position> positions = rules.positions();
    while (columns.last() < positions.last()) addColumn();
    for (int number = 1; number <= columns.last(); ++number)
        displayColumn(columns[number], positions.has(number) ? &positions[number] : nullptr);
}

// A null position hides the four controls and leaves their old contents, since the rest of the
// method reads the position.
void frmBridging::displayColumn(const Column& column, const BridgingPage::Position* position) {
    column.number->setVisible(position);
    column.hasRow->setVisible(position);
    column.percent->setVisible(position && rules.isAutomatic());
    column.side->setVisible(position && !rules.isAutomatic());
    if (!position) return;

    column.hasRow->setChecked(position->row.has_value());
    column.hasRow->setEnabled(!position->isSupport);
    setText(*column.percent, position->percent ? format(*position->percent, "0.00") : "");

    // The row is optional, and an empty one equals neither offset. The button then has no wording,
    // is not pressed and cannot be used. A row without either offset also leaves it blank, but it
    // can be pressed unless the point is a support.
    const bool isAfter = position->row == BridgingOffset::afterPin;
    const bool hasSide = isAfter || position->row == BridgingOffset::beforePin;
    column.side->setText(hasSide ? qtText(text(isAfter ? textAfterPin : textBeforePin)) : "");
    column.side->setChecked(isAfter);
    column.side->setEnabled(position->row && !position->isSupport);
}

// The ticks of supports are disabled, so the focus goes to the first column whose tick can be
// changed. If there is none, the focus stays where it is.
void frmBridging::entered() {
    const auto first =
        std::ranges::find_if(columns, [](const Column& one) { return one.hasRow->isEnabled(); });
    if (first != columns.end()) first->hasRow->setFocus();
}

}  // namespace trelvapi
