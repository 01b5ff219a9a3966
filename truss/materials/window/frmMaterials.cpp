/*
 * Builds the widgets of the materials page once and from then on only copies state into them. What
 * the user picks or types goes from a control's callback straight to rules, which holds the state;
 * the callbacks set no widget themselves. The way back is display(), which takes the form from
 * rules and fills the webs, transition boxes, chords and error list from it. Web rows are the only
 * part that grows later: display() adds the missing ones and hides those that the present truss
 * does not need.
 */
#include "frmMaterials.h"

#include <QGridLayout>
#include <QScrollBar>

#include "platform/Numbers.h"
#include "truss/workspace/window/BoxKeys.h"
#include "truss/workspace/window/LineList.h"
#include "truss/workspace/window/Scrolling.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textWebs{6001}, tipWebs{6251}, textMaterial{6002}, textEnds{6003};
constexpr TextId textTransitions{6025}, tipTransitions{6275};
constexpr ByEnd<TextId> textTransition{TextId{6026}, TextId{6028}}, tipTransition{TextId{6276}, TextId{6278}};
constexpr ByEnd<TextId> tipTransitionBox{TextId{6277}, TextId{6279}};
constexpr TextId textChords{6005}, tipChords{6255}, textRedraw{6029}, tipRedraw{6280};

// The values serve both as grid columns and as places in tipsOfChord, whose two rows list seven
// tips from nameColumn (0) to rightGrade (6). A column put in between therefore needs a tip at the
// same place in both rows. No control stands in spareRoom; it takes the stretch, so that the
// others stay together on the left.
enum ChordColumn { nameColumn, tickColumn, leftGrade, leftPin, mainGrade, rightPin, rightGrade, spareRoom };

struct Heading {
    ChordColumn column;
    const char* name;
    TextId words, toolTip;
};
constexpr Heading headings[] = {
    {leftGrade, "lblEndGrades(0)", TextId{6006}, TextId{6256}},
    {leftPin, "lblPin(0)", TextId{6007}, TextId{6257}},
    {mainGrade, "lblMainGrade", TextId{6008}, TextId{6258}},
    {rightPin, "lblPin(1)", TextId{6009}, TextId{6259}},
    {rightGrade, "lblEndGrades(1)", TextId{6010}, TextId{6260}},
};

constexpr ByChord<TextId> textChord{TextId{6011}, TextId{6018}};
constexpr ByChord<const char*> chordLabel{"lblTopChordMaterials", "lblBtmChordMaterials"};
constexpr ByChord<FixedTable<TextId, nameColumn, rightGrade>> tipsOfChord{{{
    {TextId{6261}, TextId{6262}, TextId{6263}, TextId{6264}, TextId{6265}, TextId{6266}, TextId{6267}},
    {TextId{6268}, TextId{6269}, TextId{6270}, TextId{6271}, TextId{6272}, TextId{6273}, TextId{6274}},
}}};

constexpr int numberCharacters = 2, listCharacters = 8, gradeCharacters = 14;

QString indexed(const char* name, int index) {
    return QString("%1(%2)").arg(name).arg(index);
}

}  // namespace

frmMaterials::frmMaterials(PageFrame& frame) : Page(frame, "frmMaterials") {
    QWidget* webList = webCard();
    QWidget* transitions = transitionCard();
    QLayout* cards = row({transitions, Piece(chordCard(), 1)});
    fill(*this, row({webList, Piece(column({cards, Piece(errorList(), 1)}), 1)}));

    // The button has no action of its own and stands in no layout, so its parent is set by hand
    // and it is hidden, not shown as a window of its own.
    QPushButton* redraw = command("cmdGraphicsRefresh", text(textRedraw), [] {});  // as after every command
    tip(*redraw, tipRedraw);
    redraw->setParent(this);
    redraw->hide();
}

QLabel* frmMaterials::caption(TextId words, TextId toolTip, const QString& name) {
    QLabel* made = label(text(words), name);
    tip(*made, toolTip);
    return made;
}

EditBox* frmMaterials::numberBox(const QString& name, TextId toolTip, std::function<void(Text)> entered) {
    // The text box expects an answer from its callback while entered gives none, so the wrapper
    // calls it and then answers true whatever was typed.
    EditBox* made = textBox(
        name, [entered = std::move(entered)](Text typed) { return entered(typed), true; },
        numberKeys(services, "", "."));
    made->limitTyping(numberCharacters);
    fitWidth(*made, 2 * numberCharacters);
    alignRight(*made);
    tip(*made, toolTip);
    return made;
}

QWidget* frmMaterials::webCard() {
    auto* sheet = new QWidget;
    webCells = new QGridLayout;
    webCells->setVerticalSpacing(1);
    // Room for three digits is kept from the start, so the combos do not shift when the numbers
    // pass 9 or 99.
    webCells->setColumnMinimumWidth(0, fontMetrics().horizontalAdvance("000"));
    webCells->addWidget(label(text(textMaterial)), 0, numberOf(WebColumn::material));
    webCells->addWidget(label(text(textEnds)), 0, numberOf(WebColumn::endOption));
    // The first row is built with the page, so webs[1] exists for entered() even if no web has
    // been displayed yet.
    addWebRow();
    sheet->setLayout(column({webCells, stretch}));

    grdMaterials = scrolling(*sheet, Qt::Vertical);
    grdMaterials->setObjectName("grdMaterials");

    auto* card = new Section(text(textWebs), column({Piece(grdMaterials, 1)}));
    card->heading->setObjectName("lblWebInfo");
    tip(*card->heading, tipWebs);
    return card;
}

// A cell is named by its column and its web: "grdMaterials(1,12)".
void frmMaterials::addWebRow() {
    // Webs count from 1 and row 0 of the grid holds the headings, so web 12 stands in grid row 12.
    const int web = webs.last() + 1;
    const auto cell = [&](WebColumn column) {
        // The callback copies column and web, because it runs long after this call has returned.
        InputCombo* made = choice(QString("grdMaterials(%1,%2)").arg(numberOf(column)).arg(web),
                                  [=, this](int place) { rules.chooseInGrid(column, web, place); });
        fitWidth(*made, listCharacters);
        webCells->addWidget(made, web, numberOf(column));
        return made;
    };
    const WebRow made{label(plain(web)), cell(WebColumn::material), cell(WebColumn::endOption)};
    webCells->addWidget(made.number, web, 0, Qt::AlignRight);
    // Qt's tab order follows the creation of the widgets, so a row added by a later display would
    // come after the controls of the other cards. Linking it behind the end option of the web
    // above keeps the Tab key running down the list. The first row has none above it to link to.
    if (!webs.empty()) {
        setTabOrder(webs[web - 1].endOption, made.material);
        setTabOrder(made.material, made.endOption);
    }
    webs.add(made);
}

QWidget* frmMaterials::transitionCard() {
    auto* cells = new QGridLayout;
    for (const End side : bothEnds) {
        // Ends count from 1, but the control names and the rows of this grid count from 0.
        const int index = numberOf(side) - 1;
        txtWebTransition[side] = numberBox(indexed("txtWebTransition", index), tipTransitionBox[side],
                                           [=, this](Text typed) { rules.enterWebTransition(side, typed); });
        cells->addWidget(
            caption(textTransition[side], tipTransition[side], indexed("lblWebTransition", index)), index, 0);
        cells->addWidget(txtWebTransition[side], index, 1);
    }
    auto* card = new Section(text(textTransitions), column({stretch, cells}));
    card->setObjectName("fraWebTransitions");
    tip(*card, tipTransitions);
    return card;
}

QWidget* frmMaterials::chordCard() {
    auto* cells = new QGridLayout;
    for (const Heading& heading : headings) {
        QLabel* made = caption(heading.words, heading.toolTip, heading.name);
        cells->addWidget(made, 0, heading.column);
        // These four headings make sense only with an end grade, so they are kept for display() to
        // show or hide together. The heading of the main grade stays visible.
        if (heading.column != mainGrade) endGradeHeadings.push_back(made);
    }
    for (const Chord chord : bothChords) addChordRow(*cells, chord);
    cells->setColumnStretch(spareRoom, 1);

    auto* card = new Section(text(textChords), cells);
    card->setObjectName("fraChordMaterials");
    tip(*card, tipChords);
    return card;
}

void frmMaterials::addChordRow(QGridLayout& cells, Chord chord) {
    const int index = numberOf(chord) - 1;
    const auto put = [&]<class Control>(ChordColumn column, Control* control) {
        tip(*control, tipsOfChord[chord][column]);
        cells.addWidget(control, numberOf(chord), column);
        return control;
    };
    // Both grade lists of a chord are built alike and differ in the method of rules that gets the
    // choice, which is passed as a member pointer. The callback copies it together with the chord,
    // as both are gone once the row is built.
    const auto grades = [&](ChordColumn column, const char* name, void (MaterialsPage::*choose)(Chord, int)) {
        InputCombo* made =
            choice(indexed(name, index), [=, this](int place) { (rules.*choose)(chord, place); });
        fitWidth(*made, gradeCharacters);
        return put(column, made);
    };
    const auto pin = [&](ChordColumn column, End side) {
        // The four pin boxes share one run of names: the left pins take 0 and 1, the right pins 2
        // and 3. The right pin of the second chord, with index 1, is thus txtChordTransition(3).
        return put(column, numberBox(indexed("txtChordTransition", side == End::left ? index : index + 2),
                                     tipsOfChord[chord][column], [=, this](Text typed) {
                                         rules.enterTransitionPin(chord, side, typed);
                                     }));
    };

    ChordRow& made = chords[chord];
    put(nameColumn, label(text(textChord[chord]), chordLabel[chord]));
    made.hasEndGrade = put(tickColumn, checkBox(indexed("chkEndChordGrade", index), "End grade",
                                                [=, this](bool on) { rules.tickEndGrade(chord, on); }));
    made.endGrade = grades(leftGrade, "cboEndChordGrade", &MaterialsPage::chooseEndGrade);
    made.pins[End::left] = pin(leftPin, End::left);
    made.mainGrade = grades(mainGrade, "cboMainChordGrade", &MaterialsPage::chooseMainGrade);
    made.pins[End::right] = pin(rightPin, End::right);
    // An end grade is chosen once for each chord, in the list on the left. The right end only
    // shows a grade, so it is a label without a callback.
    made.rightEndGrade = put(rightGrade, label("", indexed("lblEndChordGrade", index)));
}

QLayout* frmMaterials::errorList() {
    lstMaterialErrors = new LineList("lstMaterialErrors");
    lstMaterialErrors->showInRed();
    // With the Ignored policy the list's own height does not count in the layout, so many errors
    // do not push the page taller; the list takes the room that is left.
    lstMaterialErrors->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Ignored);
    cmdRelease = command("cmdRelease", "Cancel Changes", [this] { rules.cancelChanges(); });
    cmdRelease->setToolTip("Click to leave Materials dialog without saving changes.");
    return row({Piece(lstMaterialErrors, 1), Piece(cmdRelease, 0, Qt::AlignBottom)});
}

void frmMaterials::display() {
    const MaterialsForm form = rules.form();
    displayWebs(form);
    for (const End side : bothEnds) txtWebTransition[side]->display(transitionBox(form, side).Text());
    for (const Chord chord : bothChords) displayChord(form, chord);
    // The visibility of the first pin label in the form decides for all the end grade headings,
    // whichever chord has the end grade.
    for (QLabel* heading : endGradeHeadings) heading->setVisible(form.controls.lblPin[0].Visible);
    lstMaterialErrors->display(form.controls.lstMaterialErrors);
    cmdRelease->setVisible(rules.listsErrors());
}

void frmMaterials::displayWebs(const MaterialsForm& form) {
    // Rows are added but not removed. After a truss with 20 webs, one with 12 leaves rows 13 to 20
    // in place and hidden, ready for the next longer truss.
    const int webCount = form.controls.grdMaterials.MaxRows();
    while (webs.last() < webCount) addWebRow();
    for (int web = 1; web <= webs.last(); ++web) {
        const auto displayCell = [&](InputCombo& cell, WebColumn column) {
            // A row past the form's last web is only hidden and not filled, since the form has no
            // entries for it.
            cell.setVisible(web <= webCount);
            if (web <= webCount)
                displayOffered(cell, entriesOf(form, column, web), chosenPlace(form, column, web));
        };
        webs[web].number->setVisible(web <= webCount);
        displayCell(*webs[web].material, WebColumn::material);
        displayCell(*webs[web].endOption, WebColumn::endOption);
    }
}

void frmMaterials::displayChord(const MaterialsForm& form, Chord chord) {
    const ChordControls twin(form.controls, chord);
    const ChordRow& shown = chords[chord];
    shown.hasEndGrade->setChecked(twin.hasEndGrade.Value != 0);
    shown.hasEndGrade->setVisible(twin.hasEndGrade.Visible);
    displayList(*shown.mainGrade, twin.mainGrades);
    displayList(*shown.endGrade, twin.endGrades);
    shown.endGrade->setVisible(twin.endGrades.Visible);
    setText(*shown.rightEndGrade, twin.rightEndGrade.Text());
    for (const End side : bothEnds) {
        shown.pins[side]->display(twin.pin(side).Text());
        shown.pins[side]->setVisible(twin.pin(side).Visible);
    }
}

void frmMaterials::entered() {
    // The list may have been left scrolled down, so it goes back to the top, where the web that
    // gets the focus stands.
    grdMaterials->verticalScrollBar()->setValue(0);
    webs[1].material->setFocus();
}

}  // namespace trelvapi
