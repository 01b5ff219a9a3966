/*
 * Builds the general page: a card for each support, with span, lumber and ridge between them.
 * Entries go to edits, and display then copies the texts and ticks of the form into the widgets,
 * while what is visible at an end follows from the truss input. The boxes made by field() are kept
 * in one map by box and end, so that display can fill them in a single loop. Some layout code
 * reads that map too, which makes the order of construction matter.
 */
#include "frmGeneral.h"

#include <QGridLayout>
#include <cctype>

#include "frmConfiguration.h"
#include "truss/services/KeyFilters.h"
#include "truss/workspace/EndBoxes.h"
#include "truss/workspace/Lumber.h"
#include "truss/workspace/window/BoxKeys.h"
#include "truss/workspace/window/ControlLooks.h"

namespace trelvapi {

using namespace platform;
using enum GeneralBox;

namespace {

// Widths in characters; field() picks one of the three for each box.
constexpr int boxCharacters = 9, limitCharacters = 6, longCharacters = 14;

constexpr ByEnd<int> tipsOfDepthOnTop{1251, 1253}, tipsOfDepthOnBottom{1252, 1254};
constexpr TextId tipHangingBottomChord{1262}, tipBottomChord{1273};

QString ofEnd(const char* name, End end) {
    return name + QString::number(numberOf(end));
}

// Passing no colour takes the tint off again, so this must be called with false as well as with
// true.
void mark(QWidget& control, bool marked) {
    tint(control, marked ? std::optional(attentionColour) : std::nullopt);
}

}  // namespace

frmGeneral::frmGeneral(PageFrame& frame) : Page(frame, "frmGeneral") {
    QWidget* left = endCard(End::left);
    QLayout* middle = middleCards();
    // The two support cards share spare width equally, while the middle one is given no share.
    fill(*this, column({row({{left, 1}, middle, {endCard(End::right), 1}}), stretch}));
}

// Box and end are captured by value, since the listener is used as long as the box exists.
EntryListener frmGeneral::entering(GeneralBox box, End end) {
    return [this, box, end](Text typed) { return edits.enter(box, end, typed); };
}

// Name and range come from the rule of the box. A box that exists once, such as span, is called
// without an end and is filed under End::left, which is also how it must be looked up.
Field* frmGeneral::field(Text caption, GeneralBox which, End end) {
    const GeneralBoxRule& rule = ruleOf(which);
    const bool isLong = rule.range.detailed;
    const KeyFilter keys =
        which == firstWeb ? numberKeys(services, "dany", "\"") : KeyFilter();  // an angle or "any"
    // Relies on the order of GeneralBox: values from span on exist once and keep their plain name,
    // those before it get the number of their end.
    EditBox* box = textBox(which >= span ? rule.name : ofEnd(rule.name, end), entering(which, end), keys);
    alignRight(*box);
    // The four limits must stay next to each other in GeneralBox for this test to hold. A detailed
    // range wins over a limit, so such a box is 14 characters wide and not 6.
    const bool isLimit = which >= topMinimum && which <= bottomMaximum;
    auto* made = new Field(caption, *box,
                           isLong    ? longCharacters
                           : isLimit ? limitCharacters
                                     : boxCharacters);
    made->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    // The box is kept for its text and the field for hiding, so that the caption disappears with
    // it.
    boxes[{which, end}] = {box, made};
    return made;
}

QWidget* frmGeneral::endCard(End end) {
    EndCard& card = ends[end];
    // Must be made before the cutoff rows, because cutoffRow looks this box up for its height.
    Field* depthField = field("Truss depth", GeneralBox::depth, end);
    // The comma makes the listener return true whatever was typed, so a label is not refused.
    card.label = textBox(
        ofEnd("txtReferenceLabel", end),
        [this, end](Text typed) { return edits.enterReferenceLabel(end, typed), true; },
        [this](char key, Text, bool) {
            // The cast is needed because isalpha is undefined for a negative char, which a letter
            // outside ASCII can be.
            return std::isalpha(static_cast<unsigned char>(key)) || NumericKeyFilter(services, key);
        });
    card.label->limitTyping(5);
    Field* offset = field("Offset", gridOffset, end);
    card.reference = choice(ofEnd("cboSupportReference", end),
                            [this, end](int place) { edits.chooseSupportReference(end, place); });
    card.material = choice(ofEnd("cboSupportMaterial", end),
                           [this, end](int place) { edits.chooseSupportMaterial(end, place); });
    // The width is a list that can be typed in and not a plain box, so field() cannot make it. It
    // is missing from boxes and displayEnd fills it separately.
    const GeneralBoxRule& width = ruleOf(supportWidth);
    card.width = typedChoice(ofEnd(width.name, end), entering(supportWidth, end));
    card.configuration =
        command(ofEnd("cmdConfiguration", end), "Configuration...", [this, end] { configure(end); });

    QLayout* gridLine = row({depthField,
                             new Field("Grid line", *card.label, 5),
                             offset,
                             {new Field("to the", *card.reference), 1}});
    QLayout* support = row({new Field("Width (w)", *card.width, boxCharacters - 2),
                            {new Field("Support", *card.material), 1},
                            {card.configuration, 0, Qt::AlignBottom}});
    QLayout* top = cutoffRow(end, Chord::top);
    QLayout* bottom = cutoffRow(end, Chord::bottom);
    return new Section(end == End::left ? "Left support" : "Right support",
                       column({gridLine, support, top, bottom, stretch}));
}

QLayout* frmGeneral::cutoffRow(End end, Chord chord) {
    const bool top = chord == Chord::top;
    Field* cutoff = field(top ? "Top chord (a)" : "Btm chord (b)", top ? topCutoff : bottomCutoff, end);
    // The room is kept so that the controls to the right stay in place when the cutoff is hidden.
    keepRoomWhenHidden(*cutoff);
    QCheckBox* minimum = ends[end].minimum[chord] =
        checkBox(ofEnd(top ? "chkTopMin" : "chkBottomMin", end), "Min",
                 [this, chord, end](bool ticked) { edits.tickMinimum(chord, end, ticked); });
    // With the height of an edit box and alignment to the bottom, the tick stands level with the
    // boxes beside it and not with their captions.
    minimum->setFixedHeight(boxes.at({GeneralBox::depth, end}).box->sizeHint().height());
    Field* least = field("Minimum", top ? topMinimum : bottomMinimum, end);
    Field* most = field("Maximum", top ? topMaximum : bottomMaximum, end);
    QHBoxLayout* all = row({cutoff, {minimum, 0, Qt::AlignBottom}, least, most, stretch});
    if (!top) all->addWidget(field("Min. first web (c)", firstWeb, end));
    return all;
}

QLayout* frmGeneral::middleCards() {
    Field* reference = field("Between grid lines", span);
    clearSpan = label("", "lblClearSpan");
    // As high as the span box beside it, which must therefore have been made already.
    clearSpan->setMinimumHeight(boxes.at({span, End::left}).box->sizeHint().height());
    for (const Chord chord : bothChords) {
        lumber[chord] = choice("cboLumber" + QString::number(numberOf(chord)),
                               [this, chord](int place) { edits.chooseLumber(chord, place); });
    }
    auto* chords =
        new Section("Span and lumber", column({row({reference, {new Field("Clear span", *clearSpan), 1}}),
                                               row({{new Field("Top chord", *lumber[Chord::top]), 1},
                                                    {new Field("Bottom chord", *lumber[Chord::bottom]), 1}}),
                                               stretch}));

    Field* ridgeDepthField = field("Depth", ridgeDepth);
    Field* location = field("Location", ridgeLocation);
    QPushButton* centre = command("cmdCalcRidgeLocation", "C", [this] {
        edits.centreRidge();
        // Puts the user in the box whose value has just been calculated, ready to change it.
        boxes.at({ridgeLocation, End::left}).box->setFocus();
    });
    centre->setToolTip("Puts the ridge in the middle of the clear span");
    fitWidth(*centre, 3);
    ridgeConnector = choice("cboRidgeConnector", [this](int place) { edits.chooseRidgeConnector(place); });
    spliceConnector = checkBox("chkSpliceTensionConnector", "Btm Chord Splice Conn.",
                               [this](bool ticked) { edits.tickSpliceConnector(ticked); });
    ridge =
        new Section("Ridge", column({row({ridgeDepthField, location, {centre, 0, Qt::AlignBottom}, stretch}),
                                     row({{ridgeConnector, 1}, spliceConnector})}));
    return column({{chords, 1}, ridge});
}

// Fills all texts first, also those of hidden boxes; displayEnd and displayMiddle then settle what
// is visible.
void frmGeneral::display() {
    for (const auto& [key, shown] : boxes)
        shown.box->display(ruleOf(key.first).twin(form, numberOf(key.second)).Text());
    for (const End end : bothEnds) displayEnd(end);
    displayMiddle();
}

void frmGeneral::displayEnd(End end) {
    const EndCard& card = ends[end];
    const int index = numberOf(end);
    card.label->display(form.txtReferenceLabel[index].Text());
    displayList(*card.reference, form.cboSupportReference[index]);
    displayList(*card.material, form.cboSupportMaterial[index]);
    // The offered widths follow the units in use, and the form supplies just the current text.
    displayTexts(*card.width, offeredLengths(workspace.engine.units, "SupportWidthsForCBO"),
                 form.cboSupportWidth[index].Text());
    card.minimum[Chord::top]->setChecked(form.chkTopMin[index].Value != 0);
    card.minimum[Chord::bottom]->setChecked(form.chkBottomMin[index].Value != 0);
    // The button is tinted until the end is configured. Moving a bearing to the bottom chord, for
    // example, can leave that end without a valid support.
    mark(*card.configuration, !workspace.isConfigured(end));

    const EndControls shown = ShowEndControls(input, end);
    boxes.at({topCutoff, end}).field->setVisible(shown.topCutoff);
    // When an end has limits, the top tick gives way to the four limit boxes. The bottom tick has
    // a flag of its own and does not follow this rule.
    card.minimum[Chord::top]->setVisible(shown.topCutoff && !shown.cutoffLimits);
    card.minimum[Chord::bottom]->setVisible(shown.bottomMinimum);
    boxes.at({firstWeb, end}).field->setVisible(shown.firstWeb);
    for (const GeneralBox limit : {topMinimum, topMaximum, bottomMinimum, bottomMaximum})
        boxes.at({limit, end}).field->setVisible(shown.cutoffLimits);

    EditBox& depthBox = *boxes.at({GeneralBox::depth, end}).box;
    // The question is put without an end, so both depth boxes are marked together.
    mark(depthBox, edits.areDepthsSuspect());
    // The chord that bears picks the pair and the end picks from it: a left end on the top chord
    // gets 1251, a right end on the bottom chord 1254.
    tip(depthBox, TextId((input[end].IsTopChordBearing ? tipsOfDepthOnTop : tipsOfDepthOnBottom)[end]));
    // The flag that shows the first web box also selects the tip for a hanging bottom chord.
    tip(*boxes.at({bottomCutoff, end}).box, shown.firstWeb ? tipHangingBottomChord : tipBottomChord);
}

void frmGeneral::displayMiddle() {
    setText(*clearSpan, form.lblClearSpan.Caption());
    for (const Chord chord : bothChords) {
        // The lumber list is made afresh from the truss input, not copied from the form as the
        // connector list is.
        const LumberList list = FillChordMaterialList(services.texts, input, chord);
        displayOffered(*lumber[chord], list.names, list.chosen);
    }
    ridge->setVisible(hasRidge(input.Profile));
    displayList(*ridgeConnector, form.cboRidgeConnector);
    // This list lies inside the ridge card, so it is seen only when the profile has both a ridge
    // and a ridge connector.
    ridgeConnector->setVisible(hasRidgeConnector(input.Profile));
    spliceConnector->setChecked(form.chkSpliceTensionConnector.Value != 0);
    spliceConnector->setVisible(form.chkSpliceTensionConnector.Visible);
}

// The window is a temporary that lasts until showModal returns. Its result can be dropped, because
// OK has already stored the support by then.
void frmGeneral::configure(End end) {
    frmConfiguration(workspace, end, this).showModal();
}

// Typing starts at the left end: in its grid line label when ZipvaneMode is on, otherwise in its
// depth.
void frmGeneral::entered() {
    (services.flags.ZipvaneMode ? ends[End::left].label : boxes.at({GeneralBox::depth, End::left}).box)
        ->setFocus();
}

}  // namespace trelvapi
