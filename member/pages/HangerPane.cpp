/*
 * Shows what one end of the member asks of a hanger, takes changes to that request and lets an
 * offered hanger be chosen. The constructor builds the controls once and keeps them by number or
 * by input, so that display() can fill them later. Changes and picks run as commands of the owner,
 * while display() redraws from the workspace and the offer it is handed. Since the grid can be
 * sorted, order links its rows to places in the offered list and is renewed at each filling.
 */
#include "HangerPane.h"

#include <QFormLayout>
#include <QHeaderView>

#include "EntryControls.h"
#include "PageLayout.h"
#include "member/editing/HangerTexts.h"
#include "member/editing/KeyFilters.h"
#include "member/workspace/HangerResults.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::plain;
using platform::Text;

// These are keys of values and also the numbers in the labels' names. Critical loads take 2 to 5
// and maximum loads 6 to 9, in the same order, which lets makeLoads() and ShowHangerRequest()
// count through them. Number 14 is left out because the flange length box has it.
enum ShownValue {
    chosenHanger = 0,
    product = 1,
    criticalLoads = 2,  // load and duration down, load and duration up
    maximumLoads = 6,
    bareBearing = 10,
    stiffenedBearing,
    joistType,
    joistSize,
    joistSlope = 15,
};

constexpr int angleCharacters = 10, headerCharacters = 22;
constexpr int leastRows = 6;

// The order is shared: hangerCells() supplies the cells of a row by it, and hangerOrder() gets the
// index of the sorted column. A column cannot be moved here alone.
std::vector<platform::RowsModel::Column> hangerColumns() {
    return {{"Model", 0, Qt::AlignLeft},
            {"W", 7},
            {"H", 7},
            {"B", 7},
            {"TF", 7},
            {"TF Fstnr", 17, Qt::AlignLeft},
            {"Face Fstnr", 17, Qt::AlignLeft},
            {"Joist Fstnr", 17, Qt::AlignLeft},
            {"Load", 7},
            {"Uplift", 7},
            {"ICost", 7}};
}

QLayout* form(std::initializer_list<std::pair<QLabel*, QWidget*>> lines) {
    auto* made = new QFormLayout;
    for (const auto& [caption, control] : lines) {
        // Qt sets a buddy by itself only when addRow() makes the label from a text, so a ready
        // label is tied here.
        caption->setBuddy(control);
        made->addRow(caption, control);
    }
    return column({made, stretch});
}

QLabel* caption(Text text) {
    QLabel* made = note(text);
    made->setWordWrap(false);
    made->setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    return made;
}

// Empty, which hides the label, when a list has come or the end needs no hanger. A missing list
// without a failure is put down to a header size not yet chosen; otherwise the failure's own words
// end the message.
std::string whyNoList(const EndHangers& hangers) {
    if (hangers.offer.list || !hangers.needed) return {};
    if (!hangers.offer.failure) return "Choose the size of the header.";
    return "The design stands, but without a list to check it by, no hanger is printed for this end. " +
           std::string(hangers.offer.failure->what());
}

}  // namespace

// Members are initialised in the order of their declaration: end comes before flangeLength, whose
// name is made from it, and rows before the grid that shows them.
HangerPane::HangerPane(PageWindow& owner, MemberEnd end)
    : owner(owner), end(end), rows(hangerColumns()), grid(QString("grdHgrInput(%1)").arg(end), rows) {
    makeGrid();
    noList = label({}, named("lblNoHangers", 0));
    noList->setWordWrap(true);
    // This label does not follow the plus 100 of the others: it is number 24 at the left end and
    // 25 at the right.
    QLabel* stiffeners = label("*  Web stiffeners required.", QString("lblHgrInput(%1)").arg(23 + end));
    QVBoxLayout* content =
        column({makeJoistLine(), makeInputs(), makeChoice(), noList, {&grid, 1}, stiffeners});
    content->setContentsMargins(0, content->spacing(), 0, 0);
    setLayout(content);
    // The combo exists only after makeInputs() has run.
    setFocusProxy(combos[hangerStyle]);
}

// The flange length, number 14, is txtHgrInput(14) at the left end and txtHgrInput(114) at the
// right.
QString HangerPane::named(const char* kind, int number) const {
    return QString("%1(%2)").arg(kind).arg(end == leftEnd ? number : number + 100);
}

// Makes the label and files it under its number. A number that display() fills must have been made
// here first, or the map would yield a null pointer.
QLabel* HangerPane::value(int number) {
    return values[number] = label({}, named("txtHgrInput", number));
}

platform::InputCombo* HangerPane::combo(HangerInput which, int characters) {
    auto* made = combos[which] = new platform::InputCombo(named("cboHgrInput", which));
    fitWidth(*made, characters);
    onEntryPicked(*made, [this, which](int entry) {
        // The entry is a place in the list that display() got from hangerChoices() for the same
        // input, so both must keep one order.
        changeRequest([&](Editing member) { chooseHangerInput(member, end, which, entry); });
    });
    return made;
}

QLayout* HangerPane::makeJoistLine() {
    return row({heading("Member"), value(product), stretch,  //
                heading("Joist"), caption("Type"), value(joistType), caption("Size"), value(joistSize),
                caption("Slope"), value(joistSlope)});
}

QLayout* HangerPane::makeInputs() {
    auto* hanger = new Section("Hanger", form({{label("Style"), combo(hangerStyle, angleCharacters)},
                                               {label("Skew"), combo(hangerSkew, angleCharacters)},
                                               {label("Slope"), combo(hangerSlope, angleCharacters)}}));
    auto* header = new Section("Header", form({{label("Type"), combo(headerType, headerCharacters)},
                                               {label("Size"), combo(headerSize, headerCharacters)}}));
    return row({hanger, header, makeTopFlange(), {makeLoads(), 1}});
}

QWidget* HangerPane::makeTopFlange() {
    flangeLength.filterKeys(beeping(owner.workspace.services().host, FeetInchKeyFilter));
    flangeLength.onEntered([this](Text typed) {
        // The answer goes back to the box, which learns from it whether the entry was taken.
        return changeRequest([&](Editing member) { enterFlangeLength(member, end, typed); });
    });
    fitWidth(flangeLength, loadCharacters);
    alignRight(flangeLength);

    const auto numbered = [this](Text text, int number) { return label(text, named("lblHgrInput", number)); };
    auto* section =
        new Section("Top Flange", form({{numbered("Open/Closed", 18), combo(flangeOpen, angleCharacters)},
                                        {numbered("Sloped Down", 19), combo(flangeSloped, angleCharacters)},
                                        {numbered("Offset", 20), combo(flangeOffset, angleCharacters)},
                                        {numbered("Length (in)", 21), &flangeLength}}));
    section->heading->setObjectName(named("lblHgrInput", 22));
    // The loads beside it stay where they are when a style without a top flange hides the section.
    keepRoomWhenHidden(*section);
    return topFlange = section;
}

QWidget* HangerPane::makeLoads() {
    auto* table = new QGridLayout;
    table->setVerticalSpacing(fontMetrics().height() / 5);
    table->setColumnStretch(0, 1);
    const auto put = [table](int line, int place, QLabel* cell) {
        table->addWidget(cell, line, place, Qt::AlignRight);
    };
    put(0, 1, heading("Critical"));
    put(0, 2, heading("Maximum"));
    int line = 0;
    for (const char* name : {"Load Down (lb)", "Duration Down (%)", "Load Up (lb)", "Duration Up (%)"}) {
        table->addWidget(caption(name), line + 1, 0);
        put(line + 1, 1, value(criticalLoads + line));
        put(line + 1, 2, value(maximumLoads + line));
        ++line;
    }
    // After the loop line is 4, the last grid line in use, so the heading goes to 5.
    table->addWidget(heading("Required Bearing Length (in)"), ++line, 0, 1, 3);
    table->addWidget(caption("Without web stiffeners"), ++line, 0);
    put(line, 2, value(bareBearing));
    table->addWidget(caption("With web stiffeners"), ++line, 0);
    put(line, 2, value(stiffenedBearing));
    return new Section({}, table);
}

QLayout* HangerPane::makeChoice() {
    QLabel* name = value(chosenHanger);
    QFont bold = name->font();
    bold.setBold(true);
    name->setFont(bold);
    // The width of a long hanger name is ignored, so it cannot force the page wider.
    name->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    // Ends count from 1 and these buttons from 0. A row of -1 clears the choice.
    QPushButton* clear = button("CE", QString("cmdHgrToolBar(%1)").arg(end - 1), [this] { pick(-1); });
    clear->setToolTip("Clear hanger entry");
    return row({heading("Hanger"), {name, 1}, clear});
}

void HangerPane::makeGrid() {
    grid.setAccessibleName("Hangers");
    grid.setSelectionBehavior(QAbstractItemView::SelectRows);
    grid.setMinimumHeight(grid.heightFor(leastRows));
    grid.onRowChosen([this](int row) { pick(row); });
    // The row that Tab has brought the focus to is not chosen by that.
    for (const auto signal : {&QAbstractItemView::clicked, &QAbstractItemView::activated})
        connect(&grid, signal, this, [this](const QModelIndex& cell) { pick(cell.row()); });

    QHeaderView* headings = grid.horizontalHeader();
    headings->setSectionsClickable(true);
    // Section -1 shows no sort arrow, and until a heading is clicked hangerOrder() is given that
    // -1.
    headings->setSortIndicator(-1, Qt::AscendingOrder);
    headings->setSortIndicatorShown(true);
    for (int column = 1; column < rows.columnCount(); ++column)
        headings->setSectionResizeMode(column, QHeaderView::ResizeToContents);
    // Connected after setSortIndicator(), which can send this signal too and would redraw a page
    // still being built. Sorting needs no more than a redraw, as FillHangerGrid() reads the
    // indicator.
    connect(headings, &QHeaderView::sortIndicatorChanged, this, [this] { owner.display(); });
}

// Both the combos and the flange length box change the request through here; the result is what
// run() answers.
bool HangerPane::changeRequest(const std::function<void(Editing)>& change) {
    return owner.run([&] { changeHangerRequest(owner.workspace, end, change); });
}

void HangerPane::pick(int row) {
    // With an order of {4, 0, 3}, row 2 picks place 3 of the list. at() throws for a row beyond
    // the last filling instead of reading past the end.
    owner.run([&] { pickHanger(owner.workspace, end, row < 0 ? -1 : order.at(row)); });
}

// The combos and the flange length are filled from the member, the grid and the message from the
// offer. The message is set before its label is hidden or shown, because that depends on the new
// text.
void HangerPane::display(const EndHangers& hangers) {
    const Editing member = owner.workspace.member();
    for (int which = 0; which < hangerInputCount; ++which)
        showChoices(*combos[which], hangerChoices(member, end, HangerInput(which)));
    flangeLength.display(flangeLengthText(member, end));
    topFlange->setHidden(!hasTopFlange(member, end));
    setText(*values[chosenHanger], printedHanger(member.output(), end));
    setText(*noList, whyNoList(hangers));
    noList->setHidden(noList->text().isEmpty());
    ShowHangerRequest();
    FillHangerGrid(hangers);
}

// Needs a hanger in the run for this end, since it is dereferenced at once; HangerPage::display()
// skips the call when there are no results with hangers.
void HangerPane::ShowHangerRequest() {
    const Editing member = owner.workspace.member();
    const DesignRun& run = member.output();
    const CHangerVAZ& query = *run.Hanger(end);
    setText(*values[product], withInchMark(run.Design().ProductName()));
    setText(*values[joistType], joistTypeText(query));
    setText(*values[joistSize], joistSizeText(query));
    setText(*values[joistSlope], plain(member.input().SlopeAngleDegrees()) + "\u00BA");
    setText(*values[bareBearing], BearingLengthText(query.BearingLengthWithOutWS));
    setText(*values[stiffenedBearing], BearingLengthText(query.BearingLengthWithWS));
    // The values below must stand in the order of labels 2 to 9: critical before maximum, and in
    // each group load, duration, uplift and its duration. Another order would put a number beside
    // the wrong caption.
    int number = criticalLoads;
    for (const std::int32_t sent :
         {query.CriticalLoad, query.CriticalLoadDuration, query.CriticalUpLift, query.CriticalUpLiftDuration,
          query.MaximumLoad, query.MaximumLoadDuration, query.MaximumUpLift, query.MaximumUpLiftDuration})
        setText(*values[number++], plain(sent));
}

void HangerPane::FillHangerGrid(const EndHangers& hangers) {
    // Without a list the grid is emptied, so no rows of an earlier offer remain.
    const HangerList list = hangers.offer.list.value_or(HangerList());
    const QHeaderView& headings = *grid.horizontalHeader();
    order = hangerOrder(list, headings.sortIndicatorSection(),
                        headings.sortIndicatorOrder() == Qt::DescendingOrder);
    std::vector<platform::RowsModel::Row> cells;
    for (const int place : order) cells.push_back(hangerCells(list[place]));
    rows.display(cells);
    // The choice is kept as a place in the list, so its row is found by searching the order: place
    // 3 in {4, 0, 3} is row 2. This keeps the choice through sorting. A place that is not there
    // gives -1, no row.
    const auto chosen = std::ranges::find(order, hangers.chosen);
    grid.choose(chosen == order.end() ? -1 : static_cast<int>(chosen - order.begin()));
}

}  // namespace selvara
