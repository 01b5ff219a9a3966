// The materials of a design in the controls of the Materials form, and what these controls hold.
#pragma once
#include <optional>
#include <vector>

#include "QWVirtualForms/Forms.h"
#include "truss/design/DesignRun.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

// The form, and the layout whose materials it shows. The struct is made for one call.
struct MaterialsForm {
    const TextDatabase& texts;
    quenmar::cfrmMaterials& controls;
    const JobRecords& job;
    const DesignRun& run;

    const TrussInput& input = job.input;
    const TrussModel& model = run.mesh.model;
    const Properties& properties = run.properties;
};

// Whether the selection has a tube for every web of the run's layout, and grades that its series has.
bool materialsFit(const MaterialSelection& selection, const DesignRun& run);

// Shows the selection in the form. Answers False, and changes nothing, for a selection that does not fit.
bool FillMaterialsDialog(const MaterialsForm& form, const MaterialSelection& selection);

// The materials lock admits restricted tubes to the table, which moves the rows of the others. A tube that
// the new table lacks gets row 0.
void findTubesAnew(const Table<WebMaterialRow>& before, const Table<WebMaterialRow>& now,
                   Table<WebDesign>& webs);

// ---- The webs

enum class WebColumn { material = 1, endOption, zone };  // of grdMaterials, whose row is the web's number

std::vector<std::string> entriesOf(const MaterialsForm& form, WebColumn column, int web);
int chosenPlace(const MaterialsForm& form, WebColumn column, int web);  // from 0; below that for none
std::string chosenEntry(const MaterialsForm& form, WebColumn column, int web);
void choosePlace(const MaterialsForm& form, WebColumn column, int web, int place);

// The end option of a web: 1 for a fork at its start, plus 2 for one at its end.
constexpr int endOptionOf(ByEnd<bool> forked) {
    return forked[End::left] + 2 * forked[End::right];
}
constexpr ByEnd<bool> forksOf(int endOption) {
    return {endOption % 2 == 1, endOption >= 2};
}

// The two webs between which the pins are standard ones. Without them all pins are large.
using TransitionWebs = std::optional<ByEnd<int>>;

quenmar::cListBox& transitionBox(const MaterialsForm& form, End side);

// The transition webs of the form; nothing without a first one. A second one that is missing or out of place
// lies beyond the last web.
TransitionWebs ReadWebTransitions(const MaterialsForm& form);
TransitionWebs transitionWebsOf(const Table<WebDesign>& webs);

// Design tables that hold only NodePinZone, and the PinZones of the webs.
MemberDesignTables pinZonesWith(TransitionWebs transitions, const TrussModel& model, const TrussInput& input);

// ---- The chords

// The controls of one chord. The code of a grade is its "Chord Material ID".
struct ChordControls {
    ChordControls(quenmar::cfrmMaterials& form, Chord chord);

    quenmar::cListBox& pin(End side) const { return side == End::left ? leftPin : rightPin; }

    quenmar::cCheckBox& hasEndGrade;
    quenmar::cListBox &endGrades, &leftPin, &mainGrades, &rightPin, &rightEndGrade;
};

// These two functions choose the first grade in place of one that their list does not offer.
void EndChordGradeOn(const MaterialsForm& form, Chord chord, const ChordGradeRecord& grades);
void EndChordGradeOff(const MaterialsForm& form, Chord chord, int mainRow);

// The row of the chord material table for the grade that is chosen; 0 for a list without a choice.
int chosenGrade(const MaterialsForm& form, const quenmar::cListBox& grades);

struct TransitionPins {
    ByEnd<std::optional<int>> pins;  // none without an end grade
    std::string correction;          // why one of them is not the one in its box
};
TransitionPins ReadChordTransitionPins(const MaterialsForm& form, Chord chord);

}  // namespace trelvapi
