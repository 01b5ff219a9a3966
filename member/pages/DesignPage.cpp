/*
 * Narrows the products that a design may try, by series, depth and spacing, and starts the design.
 * The section builders run once, in the constructor, and tie the controls to editing functions
 * through editing(). display() goes the other way and fills lists, boxes and captions from the
 * member. It relies on spacingList and customSpacingField, which spacingSection() sets, so it must
 * not run before the sections are built.
 */
#include "DesignPage.h"

#include "EntryControls.h"
#include "member/editing/Notes.h"
#include "member/editing/ProductEdits.h"
#include "member/editing/SpanEdits.h"
#include "member/services/modArdeno.h"
#include "member/workspace/DesignCommand.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

enum Caption {
    textSeries = 4101,
    textWidth = 4103,
    textDepth = 4104,
    textPlies = 4105,
    textTopChordSlope = 4118,
    textCustomDepth = 4136,
    textSpacing = 4137,
};

}  // namespace

DesignPage::DesignPage(PageWindow& owner) : Page(owner) {
    selectedMember->setWordWrap(true);
    selectedMember->setAlignment(Qt::AlignCenter);
    guide.setFocusPolicy(Qt::TabFocus);  // a look at the guide leaves an entry open
    guide.setAccessibleName("Product guide");
    emphasize(*designButton);
    designButton->setAutoDefault(true);  // Enter presses it

    Section* const lists[] = {seriesSection(), depthSection(), spacingSection()};
    auto* chosenKind = new Section("", column({selectedMember, {&guide, 1}}));
    fill(*this,
         row({{lists[0], 1}, {lists[1], 1}, {lists[2], 1}, {column({{chosenKind, 1}, designButton}), 1}}));
}

void DesignPage::onProductGuide(std::function<void()> listener) {
    connect(&guide, &QAbstractButton::clicked, this, std::move(listener));
}

// The common frame of the three lists. The caption serves as accessible name and as heading, and
// the heading has the list as its buddy, so focus sent to the label lands in the list.
Section* DesignPage::listSection(cListBoxExt& list, int caption, void (*pick)(Editing, std::vector<int>),
                                 QLayout* fields) {
    list.setAccessibleName(platform::qtText(text(caption)));
    list.onPicked(editing(pick));
    auto* section = new Section(text(caption), column({{&list, 1}, fields}));
    section->heading->setBuddy(&list);
    return section;
}

Section* DesignPage::seriesSection() {
    onEntryPicked(productWidth, editing(chooseWidth));
    plies.setToolTip("If blank, Selvara will choose number of plies.");
    plies.filterKeys(decimalKeys(Sign::any));
    plies.onEntered(editing(enterPlies));
    alignRight(plies);
    return listSection(series, textSeries, pickSeries,
                       row({new Field(text(textWidth), productWidth, loadCharacters),
                            new Field(text(textPlies), plies, loadCharacters), stretch}));
}

Section* DesignPage::depthSection() {
    depths.MyPartner(customDepth);
    customDepth.setToolTip("For tapered and pitched profiles, this depth is for the left end only.");
    customDepth.filterKeys(numberKeys(Sign::positive));
    customDepth.onEntered(editing(enterCustomDepth));
    alignRight(customDepth);
    topChordSlope.setToolTip("Choose from list or enter slope in inches per foot.");
    topChordSlope.filterKeys(decimalKeys(Sign::any));
    topChordSlope.onEntered(editing(enterSlope));
    alignRight(topChordSlope);
    auto* custom = new Field(text(textCustomDepth), customDepth, loadCharacters);
    keepRoomWhenHidden(*custom);  // the lists end at one height, whichever fields a member has
    return listSection(
        depths, textDepth, pickDepths,
        row({custom, new Field(text(textTopChordSlope), topChordSlope, loadCharacters), stretch}));
}

Section* DesignPage::spacingSection() {
    spacings.MyPartner(customSpacing);
    customSpacing.setToolTip("Write 1 2 or 14\" for 1 foot 2 inches.");
    customSpacing.onEntered(editing(enterCustomSpacing));
    // Gaining the focus offers a zero length in an empty box. Losing it redraws the page from the
    // record, which takes away an offer that was never entered.
    customSpacing.onFocus([this](bool hasIt) { hasIt ? offerZeroSpacing() : display(); });
    // Qt sends textEdited for the user's edits and not for setText(), so the offer does not set
    // itself off again. Rubbing out the last character brings it back.
    connect(&customSpacing, &QLineEdit::textEdited, this, [this] { offerZeroSpacing(); });
    customSpacingField = new Field({}, customSpacing, lengthCharacters);
    return spacingList = listSection(spacings, textSpacing, pickSpacings, row({customSpacingField, stretch}));
}

// An empty box that is being typed into shows how a length is written.
void DesignPage::offerZeroSpacing() {
    if (!customSpacing.text().isEmpty()) return;
    customSpacing.setText(platform::qtText(FormatLength(0)));
    // With the whole offer selected, the first key typed replaces it.
    customSpacing.selectAll();
}

// Opens a page only if run() answers true, so a refused entry leaves the user where the entry is.
// A design that ends without results comes back to this page. hasResults carries the answer out of
// the command.
void DesignPage::design() {
    bool hasResults = false;
    if (owner.run([&] { hasResults = designMember(workspace); }))
        owner.open(hasResults ? Tab::results : Tab::design);
}

void DesignPage::display() {
    const KindInputs inputs = inputsOf(member());
    // One or several picks is settled before the lists are filled, so the picks that come with the
    // choices meet the mode they belong to.
    for (cListBoxExt* list : {&series, &depths, &spacings}) list->MultiSelect(inputs.SeveralPicks);
    series.SetupListBox(seriesChoices(member()));
    depths.SetupListBox(depthChoices(member()));
    spacings.SetupListBox(spacingChoices(member()));

    const Choices widths = widthChoices(member());
    showChoices(productWidth, widths);
    // The parent is the Field built around the box, so its label is switched along with it. The
    // same holds for the other parentWidget() calls below.
    productWidth.parentWidget()->setEnabled(hasWidthChoice(widths));
    showChoices(plies, plyChoices(member()));
    plies.parentWidget()->setEnabled(hasPlyChoice(member()));
    customDepth.parentWidget()->setVisible(inputs.CustomDepth);
    showChoices(topChordSlope, slopeChoices(member()));
    topChordSlope.parentWidget()->setVisible(inputs.TopChordSlope);

    const bool beam = IsBeamSelected(record());
    // For a beam the third list stands for a tributary width, so heading, accessible name and
    // field label change together. The accessible name is read back from the heading and must be
    // set after it.
    setText(*spacingList->heading, beam ? "Tributary Width" : text(textSpacing));
    spacings.setAccessibleName(spacingList->heading->text());
    setText(*customSpacingField->label, beam ? "Custom Width" : "Custom Spacing");

    setText(*selectedMember, selectedMemberCaption(member()));
    guide.setIcon(pictureOf(kindOf(member())));
    // For a member without a guide the button still shows the picture, but cannot be clicked and
    // has no text.
    guide.setEnabled(inputs.ProductGuide);
    guide.setText(inputs.ProductGuide ? "Product guide" : "");
}

}  // namespace selvara
