/*
 * Moves the materials of a truss design between the program's tables and the controls of a dialog.
 * FillMaterialsDialog first has materialsFit check that the selected rows exist, then fills the
 * grid of webs and a set of controls for either chord. The reading functions turn places, texts
 * and item codes back into table rows, web numbers and pins. Table rows count from 1, with 0 for
 * no row, while places in a list count from 0. The grid has one current cell, which gridAt moves
 * for its callers.
 */
#include "MaterialsForm.h"

#include <algorithm>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/checks/PinHoles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/selection/SelectWebs.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;
using quenmar::cListBox;

namespace {

constexpr TextId textEndOptions{6248}, textZones{6249};
constexpr TextId textIsLastPin{6033}, textIsTooNearEnd{6043};
constexpr ByChord<TextId> textLeftPinTooLow{TextId{6031}, TextId{6034}};
constexpr ByChord<TextId> textLeftPinTooNearEnd{TextId{6042}, TextId{6044}};
constexpr ByChord<TextId> textRightPinChanged{TextId{6032}, TextId{6035}};

// Searches one column for the id and answers the table's own row number, or 0 if no row has it.
// Callers must test for 0 before they use it as an index.
template <class Row>
int rowWith(const Table<Row>& table, int Row::*column, int id) {
    const auto found = std::ranges::find(table, id, column);
    return found == table.end() ? 0 : table.first() + static_cast<int>(found - table.begin());
}

// Text that is no whole number gives nothing, so that callers can tell an empty box from a typed
// 0.
std::optional<int> numberIn(const cListBox& box) {
    const std::optional<double> number = wholeNumber(box.Text());
    return number ? std::optional(toInt32(*number)) : std::nullopt;
}

// The combo box of a cell is reached through the grid's current cell, so column and row must be
// set before each use. The form is const, but its controls are a reference and do change.
quenmar::cGrid& gridAt(const MaterialsForm& form, WebColumn column, int web) {
    quenmar::cGrid& grid = form.controls.grdMaterials;
    grid.Col = numberOf(column);
    grid.Row = web;
    return grid;
}

// The tab is also what entriesOf splits at, so the two must stay alike.
std::string BuildWebMaterialList(const Properties& properties) {
    return join({properties.WebLabelList.begin(), properties.WebLabelList.end()}, "\t");
}

void FillMaterialsGrid(const MaterialsForm& form, const Table<WebDesign>& webs) {
    const Properties& properties = form.properties;
    // The captions spell the separator as the word <Tab>; the grid needs the character itself.
    const auto listIn = [&](TextId text) { return replaceAll(form.texts.caption(text), "<Tab>", "\t"); };
    const std::string tubes = BuildWebMaterialList(properties);
    const std::string endOptions = listIn(textEndOptions), zones = listIn(textZones);

    // Starts from an empty grid, so that no cell of a former layout with more webs remains.
    form.controls.grdMaterials = {};
    for (int web = 1; web <= webs.last(); ++web) {
        const auto fill = [&](WebColumn column, Text entries, int place) {
            gridAt(form, column, web).TypeComboBoxString(entries);
            choosePlace(form, column, web, place);
        };
        const WebDesign& design = webs[web];
        const std::string& label = properties.WebMaterialTable[design.MaterialRow].Label;
        // The label index counts from 1 and the place from 0: index 3 becomes place 2. A label
        // that the list lacks falls back to place 0.
        fill(WebColumn::material, tubes, properties.WebLabelIndex(label).value_or(1) - 1);
        // A positive flag means a fork at that end. The option serves directly as the place: a
        // fork on the left alone gives 1, on the right alone 2, on both 3.
        fill(WebColumn::endOption, endOptions,
             endOptionOf({design.SideFlag[End::left] > 0, design.SideFlag[End::right] > 0}));
        fill(WebColumn::zone, zones, design.PinZones - 1);
    }

    const TransitionWebs transitions = transitionWebsOf(webs);
    for (const End side : bothEnds) {
        // A second transition beyond the last web stands for none, so its box stays empty instead
        // of showing a web that does not exist.
        const bool exists = transitions && webs.has((*transitions)[side]);
        transitionBox(form, side).Text(exists ? plain((*transitions)[side]) : "");
    }
}

// The code goes to the last entry, which is the one just added. selectGrade and chosenGrade go by
// this code, because a list may leave out grades and its places then differ from the table's rows.
void offer(cListBox& list, const ChordMaterialRow& grade) {
    list.AddItem(grade.Label);
    list.ItemData(list.ListCount() - 1, grade.ChordMaterialID);
}

void selectGrade(const MaterialsForm& form, cListBox& list, int row) {
    const Table<ChordMaterialRow>& grades = form.properties.ChordMaterialTable;
    // Chooses the first entry, or none in an empty list, before looking for the grade, so that an
    // unknown row still leaves a valid choice.
    list.ListIndex(list.ListCount() > 0 ? 0 : -1);
    if (grades.has(row)) selectItemData(list, grades[row].ChordMaterialID);
}

// Empties the row, and shows the columns that it needs.
ChordControls beginRow(const MaterialsForm& form, Chord chord, bool hasEndGrade) {
    quenmar::cfrmMaterials& controls = form.controls;
    const ChordControls row(controls, chord);
    // The tick is set before the labels are settled, because the row of the other chord reads it
    // when its turn comes.
    row.hasEndGrade.Value = hasEndGrade;
    for (cListBox* list : {&row.endGrades, &row.mainGrades}) {
        list->Clear();
        list->ListIndex(-1);
    }
    for (cListBox* box : {&row.leftPin, &row.rightPin, &row.rightEndGrade}) box->Text("");
    for (cListBox* part : {&row.endGrades, &row.leftPin, &row.rightPin, &row.rightEndGrade})
        part->Visible = hasEndGrade;

    // Both chords share these headings, so they stay visible as long as either chord has an end
    // grade.
    const bool anyEndGrade = hasEndGrade || ChordControls(controls, other(chord)).hasEndGrade.Value != 0;
    for (const int side : {0, 1})
        controls.lblEndGrades[side].Visible = controls.lblPin[side].Visible = anyEndGrade;
    return row;
}

}  // namespace

bool materialsFit(const MaterialSelection& selection, const DesignRun& run) {
    const Properties& properties = run.properties;
    const auto hasTube = [&](const WebDesign& web) {
        return properties.WebMaterialTable.has(web.MaterialRow);
    };
    const auto hasGrades = [&](const ChordGradeRecord& chord) {
        // The end grade counts only for a chord with several grades; otherwise its row may be
        // anything, 0 included.
        return properties.ChordMaterialTable.has(chord.DataMain) &&
               (!chord.MultiGradeChord || properties.ChordMaterialTable.has(chord.DataEnd));
    };
    return selection.Webs.size() == run.mesh.model.WebMemberCount &&
           std::ranges::all_of(selection.Webs, hasTube) && std::ranges::all_of(selection.Chords, hasGrades);
}

bool FillMaterialsDialog(const MaterialsForm& form, const MaterialSelection& selection) {
    // The check must come first, because FillMaterialsGrid uses the material rows as indexes
    // without a test of its own.
    if (!materialsFit(selection, form.run)) return false;
    FillMaterialsGrid(form, selection.Webs);
    for (const Chord chord : bothChords) {
        const ChordGradeRecord& grades = selection.Chords[chord];
        grades.MultiGradeChord ? EndChordGradeOn(form, chord, grades)
                               : EndChordGradeOff(form, chord, grades.DataMain);
    }
    return true;
}

void findTubesAnew(const Table<WebMaterialRow>& before, const Table<WebMaterialRow>& now,
                   Table<WebDesign>& webs) {
    // The ID ties the two tables together: a tube at row 2 that finds its ID at row 3 of the new
    // table moves to row 3. A web without a row in the old table keeps its number.
    for (WebDesign& web : webs) {
        if (before.has(web.MaterialRow))
            web.MaterialRow =
                rowWith(now, &WebMaterialRow::WebMaterialID, before[web.MaterialRow].WebMaterialID);
    }
}

std::vector<std::string> entriesOf(const MaterialsForm& form, WebColumn column, int web) {
    return split(form.controls.grdMaterials.Item(numberOf(column), web).TypeComboBoxString, "\t");
}

int chosenPlace(const MaterialsForm& form, WebColumn column, int web) {
    return gridAt(form, column, web).TypeComboBoxCurSel();
}

std::string chosenEntry(const MaterialsForm& form, WebColumn column, int web) {
    const std::vector<std::string> entries = entriesOf(form, column, web);
    const int place = chosenPlace(form, column, web);
    // Gives an empty text when nothing is chosen or the place lies past the list.
    return place >= 0 && place < std::ssize(entries) ? trimmed(entries[place]) : "";
}

void choosePlace(const MaterialsForm& form, WebColumn column, int web, int place) {
    gridAt(form, column, web).TypeComboBoxCurSel(place);
}

cListBox& transitionBox(const MaterialsForm& form, End side) {
    return form.controls.txtWebTransition[numberOf(side) - 1];
}

// An empty or unreadable box counts as 0. The first web must lie before the last one, and the
// second from the first up to the last. With 22 webs, 5 and 9 stay as they are, 5 and 3 become 5
// and 23, and 22 as the first gives nothing.
TransitionWebs ReadWebTransitions(const MaterialsForm& form) {
    const int webCount = form.model.WebMemberCount;
    const int first = numberIn(transitionBox(form, End::left)).value_or(0);
    const int second = numberIn(transitionBox(form, End::right)).value_or(0);
    if (first < 1 || first >= webCount) return std::nullopt;
    return ByEnd<int>{first, second >= first && second <= webCount ? second : webCount + 1};
}

// The first web with transition holes becomes the left one, and each later one replaces the right.
// Of 12 webs, holes at 4, 6 and 9 give 4 and 9; holes at 4 alone give 4 and 13.
TransitionWebs transitionWebsOf(const Table<WebDesign>& webs) {
    TransitionWebs found;
    for (int web = 1; web <= webs.last(); ++web) {
        if (webs[web].PinZones != transitionHoles) continue;
        found = found ? ByEnd<int>{(*found)[End::left], web} : ByEnd<int>{web, webs.last() + 1};
    }
    return found;
}

MemberDesignTables pinZonesWith(TransitionWebs transitions, const TrussModel& model,
                                const TrussInput& input) {
    const int lastWeb = model.WebMemberCount;
    // Must be known before the next line caps the right web, since the cap removes the sign that
    // there is no second transition.
    const bool runsToEnd = transitions && (*transitions)[End::right] > lastWeb;
    if (runsToEnd) (*transitions)[End::right] = lastWeb;

    MemberDesignTables zones;
    zones.NodePinZone.resize(model.NodeCount);
    zones.Webs.resize(lastWeb);
    SetPinZones(model, input, zones, transitions);
    // The last web only stood in for the missing second transition. The standard pins run on to
    // the end of the truss, so this web and its end node get them too, after SetPinZones has
    // filled the rest.
    if (runsToEnd)
        zones.NodePinZone[model.MemberNodes[lastWeb].end] = zones.Webs[lastWeb].PinZones = standardPin;
    return zones;
}

// The pin boxes of both chords lie in one array, the left ones first: chord number 2 has its left
// pin in box 1 and its right pin in box 3. The members refer to the form's controls, so the form
// must outlive them.
ChordControls::ChordControls(quenmar::cfrmMaterials& form, Chord chord)
    : hasEndGrade(form.chkEndChordGrade[numberOf(chord) - 1]),
      endGrades(form.cboEndChordGrade[numberOf(chord) - 1]),
      leftPin(form.txtChordTransition[numberOf(chord) - 1]),
      mainGrades(form.cboMainChordGrade[numberOf(chord) - 1]),
      rightPin(form.txtChordTransition[numberOf(chord) + 1]),
      rightEndGrade(form.lblEndChordGrade[numberOf(chord) - 1]) {}

// The strongest ordinary grade serves only as a main grade, and those of group 50 only as end grades.
void EndChordGradeOn(const MaterialsForm& form, Chord chord, const ChordGradeRecord& grades) {
    const Table<ChordMaterialRow>& table = form.properties.ChordMaterialTable;
    const ChordControls row = beginRow(form, chord, true);
    for (const ChordMaterialRow& grade : table) {
        const bool isOfGroup50 = IsChordIndexGroup50(grade.ChordMaterialID);
        if (!isOfGroup50) offer(row.mainGrades, grade);
        // The main list is filled just before this test, so its count includes the present grade.
        // With four ordinary grades the main list gets all of them and the end list the second to
        // the fourth.
        if (isOfGroup50 || row.mainGrades.ListCount() >= 2) offer(row.endGrades, grade);
    }
    // A table with a single ordinary grade and none of group 50 would leave the end list empty;
    // that grade then serves for both.
    if (row.endGrades.ListCount() == 0) offer(row.endGrades, table[table.last()]);

    selectGrade(form, row.endGrades, grades.DataEnd);
    selectGrade(form, row.mainGrades, grades.DataMain);
    // Both ends of a chord have the same grade, so the right end merely repeats the text of the
    // left. This has to follow the choice above.
    row.rightEndGrade.Text(row.endGrades.Text());
    row.leftPin.Text(plain(grades.ChordTransitionPinLeft));
    row.rightPin.Text(plain(grades.ChordTransitionPinRight));
}

void EndChordGradeOff(const MaterialsForm& form, Chord chord, int mainRow) {
    const bool offersAll = seriesRules(form.input.Series).hasWholeSpecialChords;
    const ChordControls row = beginRow(form, chord, false);
    for (const ChordMaterialRow& grade : form.properties.ChordMaterialTable) {
        // Grades of group 50 serve as a main grade only in a series that allows whole chords of
        // them.
        if (offersAll || !IsChordIndexGroup50(grade.ChordMaterialID)) offer(row.mainGrades, grade);
    }
    selectGrade(form, row.mainGrades, mainRow);
}

int chosenGrade(const MaterialsForm& form, const cListBox& grades) {
    return rowWith(form.properties.ChordMaterialTable, &ChordMaterialRow::ChordMaterialID,
                   ListItemData(grades));
}

// An end grade of group 50 cannot stop at the second pin from an end.
TransitionPins ReadChordTransitionPins(const MaterialsForm& form, Chord chord) {
    const ChordControls row(form.controls, chord);
    if (row.hasEndGrade.Value == 0) return {};

    const TextDatabase& texts = form.texts;
    const std::optional<int> left = numberIn(row.leftPin), right = numberIn(row.rightPin);
    const bool isOfGroup50 = IsChordIndexGroup50(ListItemData(row.endGrades));
    // Takes the start of the chord's last member, not its end, as the last node at which the main
    // grade may stop.
    const int lastNode = form.model.MemberNodes[form.model.lastMember(chord)].start;
    const int last = PanelPointNumber(form.model, form.input, chord, lastNode).value_or(0);
    // The message names the pin that broke the rule, which is not always the one that replaces it.
    const auto movedRight = [&](int to, int because, TextId why) {
        return TransitionPins{
            {left, to},
            texts.caption(textRightPinChanged[chord]) + " " + plain(because) + " " + texts.caption(why)};
    };

    // The first broken rule decides, and the other pin goes back as it was typed. An empty
    // optional compares as less than any number, so an empty left box is corrected to 1 as well.
    if (left <= 0) return {{1, right}, texts.caption(textLeftPinTooLow[chord])};
    if (left == 2 && isOfGroup50) return {{3, right}, texts.caption(textLeftPinTooNearEnd[chord])};
    // With 10 as the last pin, a right pin of 12 becomes 10. For an end grade of group 50, 9
    // becomes 8, while 10 itself may stay.
    if (right > last) return movedRight(last, last, textIsLastPin);
    if (right == last - 1 && isOfGroup50) return movedRight(last - 2, last - 1, textIsTooNearEnd);
    return {{left, right}, ""};
}

}  // namespace trelvapi
