/*
 * Edits the least span/deflection ratios and the materials that make up a floor. Each combo sends
 * its entry to an edit of the member, and display() shows the choices and hides the inputs that
 * the member's kind has no use for. For each ratio the page also keeps a least value, which goes
 * along with what is typed. rememberRatios() sets it when the subject changes, and opening the
 * list drops it to 0.
 */
#include "ServiceabilityPage.h"

#include "EntryControls.h"
#include "member/editing/Notes.h"
#include "platform/qt/Pictures.h"

namespace selvara {
namespace {

using platform::Text;

enum Caption {
    textLiveRatio = 4106,
    textTotalRatio = 4107,
    textOtherFactors = 4112,
    textAttachment = 4128,
    textBlocking = 4132,
    textCeiling,
    textSheathing,
    textTopping,
};

constexpr int materialCharacters = 24;

// It grows only so far that its lettering stays near that of the page.
QLayout* sketch(const char* name) {
    // This weight gives the picture nearly all the height until it reaches its maximum; the
    // stretches above and below then share the rest and keep it in the middle.
    constexpr int nearlyAll = 100;
    auto* picture = new platform::PictureLabel(name);
    picture->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    // One and a half times its own height: 200 becomes 300.
    picture->setMaximumHeight(picture->sizeHint().height() * 3 / 2);
    return column({stretch, {picture, nearlyAll}, stretch});
}

}  // namespace

ServiceabilityPage::ServiceabilityPage(PageWindow& owner) : Page(owner) {
    auto* deflection = new Section(
        "Deflection",
        column({row({ratioField(liveRatio, textLiveRatio), ratioField(totalRatio, textTotalRatio), stretch}),
                {sketch("deflection"), 1}}));
    floor = floorSection();
    fill(*this, row({{deflection, 4}, {floor, 5}}));
}

Field* ServiceabilityPage::ratioField(Ratio& ratio, int caption) {
    ratio.combo.setToolTip(
        "Choose from list or enter span/deflection ratio. Must not be less than minimum value in list.");
    ratio.combo.filterKeys(numberKeys(Sign::positive));
    // Once the list has been opened, a smaller ratio may be typed, and it stays so until the
    // subject changes.
    ratio.combo.onListOpened([&ratio] { ratio.least = 0; });
    // The ratio is held by reference, so the edit gets the least value of the moment of entry, not
    // that of construction.
    ratio.combo.onEntered(editing(
        [&ratio](Editing member, Text typed) { enterRatio(member, ratio.load, typed, ratio.least); }));
    alignRight(ratio.combo);
    return new Field(text(caption), ratio.combo, loadCharacters);
}

Field* ServiceabilityPage::materialField(Material& material, int caption) {
    onEntryPicked(material.combo, editing(chooseMaterial, material.part));
    return new Field(text(caption), material.combo, materialCharacters);
}

Section* ServiceabilityPage::floorSection() {
    rated.setObjectName("chkInput(4)");
    // clicked comes from the user alone. toggled would also answer to setChecked() in display()
    // and so start an edit from mere showing.
    connect(&rated, &QCheckBox::clicked, this,
            [this](bool checked) { edit([&](Editing member) { checkFloorRating(member, checked); }); });
    onEntryPicked(attachment, editing(chooseAttachment));

    materials->setLayout(column({
        heading("Factors Affecting Deflection and Vibration", "lblInput(45)"),
        row({materialField(sheathing, textSheathing),
             new Field(text(textAttachment), attachment, materialCharacters), stretch}),
        heading("Factors Affecting Vibration Only", "lblInput(46)"),
        row({materialField(topping, textTopping), materialField(ceiling, textCeiling), stretch}),
        row({materialField(blocking, textBlocking), stretch}),
        {sketch("floorSection"), 1},
        note(text(textOtherFactors), "lblInput(15)"),
    }));
    auto* section = new Section(ratingHeading(member()), column({&rated, canadianNote, {materials, 1}}));
    section->heading->setObjectName("lblInput(16)");
    return section;
}

// Another type or kind brings its ratios as the least ones; another use only proposes them.
void ServiceabilityPage::rememberRatios() {
    // The address of the input data tells one reading of the member from another, even when their
    // values are equal.
    const Subject now{&workspace.document().InputData(), kindOf(member()), IsFloorUse(record())};
    // Leaving early keeps a least value of 0 that the user has gained by opening the list.
    if (now == subject) return;
    // At the first display the remembered input is null, so the ratios found become the least
    // ones. When kind and use change together, the use decides and the least values are 0.
    const bool hasOtherUse = now.input == subject.input && now.floor != subject.floor;
    for (Ratio* ratio : {&liveRatio, &totalRatio})
        ratio->least = hasOtherUse ? 0 : ratioOf(record(), ratio->load);
    subject = now;
}

void ServiceabilityPage::display() {
    rememberRatios();
    for (Ratio* ratio : {&liveRatio, &totalRatio})
        showChoices(ratio->combo, ratioChoices(member(), ratio->load));

    const KindInputs inputs = inputsOf(member());
    floor->setVisible(inputs.FloorRating);
    setText(*floor->heading, ratingHeading(member()));
    rated.setChecked(record().CheckPerformance);
    setText(*canadianNote, vibrationNote(member()));
    canadianNote->setHidden(canadianNote->text().isEmpty());

    materials->setVisible(inputs.FloorMaterials);
    // Hiding the combo's parent, its field, takes the caption away too.
    blocking.combo.parentWidget()->setVisible(inputs.Blocking);
    showChoices(attachment, attachmentChoices(record()));
    for (Material* material : {&sheathing, &topping, &ceiling, &blocking})
        showChoices(material->combo, materialChoices(member(), material->part));
}

}  // namespace selvara
