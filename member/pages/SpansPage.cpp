/*
 * Edits the lengths, supports, bearings, lateral support and slope of a member below a diagram of
 * it. The constructor builds the boxes and supports from two tables and remembers them in lengths
 * and supports, which display() walks to show what the kind of member allows. A part number ties a
 * length's box, its plus or minus button and its place in the diagram to one value of the record,
 * and overhangEnd() tells overhangs from spans. Entries change the record through edit(), and what
 * is shown is read back from the record.
 */
#include "SpansPage.h"

#include <algorithm>
#include <array>
#include <optional>

#include "EntryControls.h"
#include "member/editing/MemberKind.h"
#include "member/services/modArdeno.h"
#include "platform/qt/Pictures.h"

namespace selvara {
namespace {

using platform::Text;

enum Caption { textSlope = 4102, textTop = 4124, textBottom };

constexpr int choiceCharacters = 13;

struct Control {
    int number;
    const char *name, *caption;
};
// The boxes stand in the order of the parts, from left to right.
constexpr Control lengthControls[] = {
    {MemberDiagram::leftOverhang, "txtInput(14)", "OH-Left"},
    {1, "txtInput(9)", "Span-1"},
    {2, "txtInput(10)", "Span-2"},
    {3, "txtInput(11)", "Span-3"},
    {4, "txtInput(12)", "Span-4"},
    {5, "txtInput(13)", "Span-5"},
    {MemberDiagram::rightOverhang, "txtInput(15)", "OH-Right"},
};
// The numbers do not run from left to right: the two ends have their own, and the supports between
// them run from 3 to 6.
constexpr Control supportControls[] = {
    {leftEnd, "cboInput(23)", "Left Support"}, {3, "cboInput(26)", "Support 2"},
    {4, "cboInput(27)", "Support 3"},          {5, "cboInput(28)", "Support 4"},
    {6, "cboInput(29)", "Support 5"},          {rightEnd, "cboInput(24)", "Right Support"},
};

// The end at which an overhang lies. A span has none.
std::optional<MemberEnd> overhangEnd(int part) {
    if (part == MemberDiagram::leftOverhang) return leftEnd;
    if (part == MemberDiagram::rightOverhang) return rightEnd;
    return {};
}

// An overhang is read by its end; for a span the part number is itself the index into Span.
float lengthOf(const MemberValues& record, int part) {
    const std::optional<MemberEnd> end = overhangEnd(part);
    return end ? overhangAt(record, *end) : record.Span[part];
}

// False means that the old length was kept, which enter() passes on to the box.
bool enterLength(Editing member, int part, Text typed) {
    const std::optional<MemberEnd> end = overhangEnd(part);
    return end ? enterOverhang(member, *end, typed) : enterSpan(member, part, typed);
}

// A clear span settles the matter at once. Otherwise one end is enough for the flush wording: it
// must offer a choice of bearing and not bear on the bottom.
const char* kindOfSpanText(const MemberValues& record) {
    if (record.ClearSpan) return "Clear span: measured between the faces of the supports.";
    const bool isFlush = std::ranges::any_of(std::array{leftEnd, rightEnd}, [&](MemberEnd end) {
        return !IsLatticaSelected(record) && hasBearingChoice(record, end) && !bearsOnBottom(record, end);
    });
    return isFlush ? "Spans are measured from center to center of the supports, but to the face of one that "
                     "the member meets flush."
                   : "Spans are measured from center to center of the supports.";
}

void addLength(Editing member, int part) {
    // An entry still open in the box may have given the part a length before the button's command
    // runs; adding would then be one step too many.
    if (lengthOf(member.record(), part) != 0) return;
    const std::optional<MemberEnd> end = overhangEnd(part);
    // addSpan() is not told which part is meant. That fits, because an empty span shows its button
    // just when it is the next one.
    end ? addOverhang(member, *end) : addSpan(member);
}

// One of the equal columns of a row, with this in its middle.
QWidget* cellAround(QLayout* content) {
    auto* cell = new QWidget;
    QHBoxLayout* centred = row({stretch, content, stretch});
    centred->setSpacing(0);
    cell->setLayout(centred);
    return cell;
}

}  // namespace

SpansPage::SpansPage(PageWindow& owner) : Page(owner), kindOfSpan(note({}, "lblKindOfSpan")) {
    auto* picture = new Section({}, column({&diagram}));
    auto* spans = new Section("Spans and Supports", column({lengthRow(), supportRow(), kindOfSpan}));
    auto* bearings = new Section(
        "Bearing",
        column({row({bearingField(leftBearing, leftEnd), bearingField(rightBearing, rightEnd), stretch}),
                stretch}));
    auto* lateral = new Section("Lateral Support (in)",
                                column({row({lateralSupportField(topSupport, topEdge),
                                             lateralSupportField(bottomSupport, bottomEdge), stretch}),
                                        stretch}));
    sloped = slopeSection();
    fill(*this, column({{picture, 1}, spans, row({{bearings, 1}, {lateral, 1}, {sloped, 1}})}));
}

QLayout* SpansPage::lengthRow() {
    QHBoxLayout* cells = row({});
    cells->setSpacing(0);
    // Equal weights make seven columns of the same width, on which the places of the supports
    // below depend.
    for (const Control& control : lengthControls) cells->addWidget(lengthCell(control.number), 1);
    return cells;
}

QWidget* SpansPage::lengthCell(int part) {
    // The part number serves as an index here, as it does for lengths in addOrRemove(), so the
    // table must stay in the order of the part numbers, beginning with 0.
    auto* box = new LengthBox(lengthControls[part].name, workspace.services().host);
    box->onEntered([this, box, part](Text typed) { return enter(*box, part, typed); });
    box->onFocus([this, part](bool hasIt) { diagram.highlight(hasIt ? part : MemberDiagram::noPart); });

    auto* plusMinus = new QToolButton;
    plusMinus->setObjectName(QString("imgPlusMinus(%1)").arg(part));
    plusMinus->setAutoRaise(true);
    // A click leaves the focus in the length box, so an entry there is still open when
    // addOrRemove() looks at the record.
    plusMinus->setFocusPolicy(Qt::NoFocus);
    // Boxes would shift sideways if a button gave up its room whenever it is hidden.
    keepRoomWhenHidden(*plusMinus);
    // The first click turns plus into minus, so a quick second one would take away the length just
    // added.
    takeDoubleClickAsOne(*plusMinus);
    connect(plusMinus, &QToolButton::clicked, this, [this, part] { addOrRemove(part); });

    QHBoxLayout* both = row(
        {new Field(lengthControls[part].caption, *box, lengthCharacters), {plusMinus, 0, Qt::AlignBottom}});
    both->setSpacing(0);
    lengths.push_back({part, box, plusMinus, cellAround(both)});
    return lengths.back().cell;
}

// When loads stay that a shorter member has no place for, the box shows the old length and waits for another.
bool SpansPage::enter(LengthBox& box, int part, Text typed) {
    bool isKept = false;
    const bool isTaken = edit([&](Editing member) { isKept = !enterLength(member, part, typed); });
    // The record still has the old length, so the typed text must be dropped or it would go on
    // looking like the member's.
    if (isKept) box.dropEntry();
    return isTaken && !isKept;
}

// The button means what it showed, also when an open entry changes that first.
void SpansPage::addOrRemove(int part) {
    // Read before run(), which may first take an open entry and so change the length. A button
    // that showed plus then still adds, and one that showed minus still removes.
    const bool adds = lengthOf(record(), part) == 0;
    owner.run([&] {
        edit([&](Editing member) {
            if (adds)
                addLength(member, part);
            else
                enterLength(member, part, "");
        });
    });
    // The length is read again, since the edit may have been refused. The box gets the focus as if
    // by Tab, ready for a length to be typed over the proposed one.
    if (adds && lengthOf(record(), part) != 0) lengths[part].box->setFocus(Qt::TabFocusReason);
}

// Each support stands between the two lengths that it parts.
QLayout* SpansPage::supportRow() {
    // The stretches at both ends must weigh half as much as a support. The row then has 1 + 6 * 2
    // + 1 = 14 parts, and each of the seven lengths above takes 2 of them. The first support
    // covers parts 1 to 3, so its middle lies at 2, where the left overhang ends and Span-1
    // begins.
    QHBoxLayout* cells = row({stretch});
    cells->setSpacing(0);
    for (const Control& control : supportControls) {
        auto* combo = new InputCombo(control.name);
        onEntryPicked(*combo, editing(chooseSupport, control.number));
        auto* field = new Field(control.caption, *combo, choiceCharacters);
        // A support without a choice hides its field but keeps the room, so the other supports
        // stay below their joints.
        keepRoomWhenHidden(*field);
        supports.push_back({control.number, combo, cellAround(row({field}))});
        cells->addWidget(supports.back().cell, 2);
    }
    cells->addStretch(1);
    return cells;
}

Field* SpansPage::bearingField(InputCombo& combo, MemberEnd end) {
    onEntryPicked(combo, editing(chooseBearing, end));
    return new Field(end == leftEnd ? "Left End" : "Right End", combo, choiceCharacters);
}

Field* SpansPage::lateralSupportField(InputCombo& combo, MemberEdge edge) {
    combo.setToolTip("Choose from list or enter unbraced length in inches.");
    combo.filterKeys(decimalKeys(Sign::positive));
    combo.onEntered(editing(enterLateralSupport, edge));
    return new Field(text(edge == topEdge ? textTop : textBottom), combo, choiceCharacters);
}

Section* SpansPage::slopeSection() {
    slope.setToolTip("Choose from list or enter slope in inches per foot.");
    // Unlike the unbraced lengths, a slope may have either sign.
    slope.filterKeys(decimalKeys(Sign::any));
    slope.onEntered(editing(enterSlope));
    alignRight(slope);

    auto* help = new platform::PictureLabel("slopeHelp");
    help->setObjectName("imgSlopeHelp");
    help->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    return new Section(
        {}, row({column({heading("Slope"), new Field(text(textSlope), slope, loadCharacters), stretch}),
                 {help, 1}}));
}

void SpansPage::display() {
    const KindInputs inputs = inputsOf(member());
    diagram.display(record());
    // This is the overload for one length, which also looks after its button.
    for (const Length& length : lengths) display(length, inputs.FurtherSpans);
    setText(*kindOfSpan, kindOfSpanText(record()));
    for (const Support& support : supports) {
        // The two ends stay for each kind of member. This test needs both end numbers to be below
        // 3, the first of the inner supports.
        support.cell->setVisible(inputs.FurtherSpans || support.number <= rightEnd);
        // The cell goes when the kind has no further spans; within a cell that stays, the field
        // alone is hidden when there is nothing to choose.
        support.combo->parentWidget()->setVisible(hasSupportChoice(record(), support.number));
        showChoices(*support.combo, supportChoices(record(), support.number));
    }
    for (const auto& [combo, end] : {std::pair{&leftBearing, leftEnd}, {&rightBearing, rightEnd}}) {
        combo->parentWidget()->setVisible(hasBearingChoice(record(), end));
        showChoices(*combo, bearingChoices(record(), end));
    }

    // Without a use for it, the top edge is merely disabled, while the bottom edge disappears.
    topSupport.parentWidget()->setEnabled(inputs.TopLateralSupport);
    bottomSupport.parentWidget()->setVisible(inputs.BottomLateralSupport);
    showChoices(topSupport, lateralSupportChoices(member(), topEdge));
    showChoices(bottomSupport, lateralSupportChoices(member(), bottomEdge));
    sloped->setVisible(inputs.MemberSlope);
    showChoices(slope, slopeChoices(member()));
}

void SpansPage::display(const Length& length, bool furtherSpans) {
    const float feet = lengthOf(record(), length.part);
    const bool isOverhang = overhangEnd(length.part).has_value();
    // Overhangs and the first span are shown for each kind, further spans just where the kind has
    // them.
    length.cell->setVisible(isOverhang || length.part == 1 || furtherSpans);
    length.box->display(lengthOrNothing(feet));

    const int lastSpan = spanCount(record());
    const bool isNextSpan = length.part == lastSpan + 1 && canAddSpan(member());
    // Spans are added and removed at the right end alone. With two spans, part 2 can be removed
    // and part 3 added if there is room for it, while part 1 has no button. A single span cannot
    // be removed.
    length.plusMinus->setVisible(isOverhang || isNextSpan || (length.part == lastSpan && lastSpan > 1));
    const QString tip =
        QString(feet == 0 ? "Add" : "Remove") + (isOverhang ? " this overhang" : " this span");
    // The tip also remembers which picture the button has, so the icon is loaded again just when
    // the meaning changes. At first the tip is empty, which differs from all four texts.
    if (tip == length.plusMinus->toolTip()) return;
    length.plusMinus->setToolTip(tip);
    length.plusMinus->setIcon(platform::picture(feet == 0 ? "plus" : "minus"));
}

}  // namespace selvara
