/*
 * Passes a stored truss through the input forms and back into the records, as if entered by hand.
 * The unit settings are loaded on construction because filling and reading both use them.
 */
#include "EnteredTruss.h"

#include "truss/input/GeneralForm.h"
#include "truss/input/HeaderLists.h"
#include "truss/input/InputReader.h"

namespace trelvapi {

EnteredTruss::EnteredTruss(Fixture fixture) : StoredTruss(fixture) {
    units.LoadUnitSettings();
}

void EnteredTruss::fillForms() {
    LoadHeaderLists(units, job, records, forms.gMDI);
    FillGeneralDialog(units, records.input, forms.gfrmGeneral);
}

std::string EnteredTruss::readForms() {
    return ReadTrussInputs(units, forms, job, PropertyDB, options, records);
}

std::string EnteredTruss::enter() {
    // Filled first, so that readForms finds this truss in the forms.
    fillForms();
    return readForms();
}

}  // namespace trelvapi
