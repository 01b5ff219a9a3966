// Whether the webs that the Materials form names can be built, and the way from that form to the selection
// that a design takes. What they carry is for the design to find out. A web that the design in the form has
// chosen is sound.
#pragma once
#include <string>
#include <vector>

#include "MaterialsForm.h"

namespace trelvapi {

class MessageRoutine;

constexpr TextId textWebIsSound{6511}, textTransitionsNotValid{6521};

struct WebCheck {
    int MaterialRow = 0;             // the first that suits the web; 0 when none does
    TextId reason = textWebIsSound;  // without one: what is wrong with the last row tried
    int endOption = 0;
    int zone = 0;  // as PinZones
};
WebCheck CheckMaterialInputs(const MaterialsForm& form, int web);

// The lines of the error list. Those of the transition boxes come alone, and so do those of the end webs.
// `webPrefix` leads the number of a web.
std::vector<std::string> webErrors(const MaterialsForm& form, TextId webPrefix);

// Stores the form's tubes in the webs. Answers False, and reports it, when a web fails its check; no web is
// changed then. No ratio is kept.
bool StoreWebRows(MessageRoutine& messages, const MaterialsForm& form, Table<WebDesign>& webs);

// The form's grades of a chord. A chord that lacks one of its two pins has the main grade alone.
ChordGradeRecord StoreChordGrades(const MaterialsForm& form, Chord chord);

}  // namespace trelvapi
