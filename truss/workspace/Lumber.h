// The lumber and the ridge connectors that a series offers, and the choice among them.
#pragma once
#include <string>
#include <vector>

#include "QWVirtualForms/Forms.h"
#include "truss/records/TrussInput.h"
#include "truss/services/Services.h"

namespace trelvapi {

struct LumberList {
    std::vector<std::string> names;
    int chosen = -1;  // none, when the series does not offer the truss's lumber
};

LumberList FillChordMaterialList(const TextDatabase& texts, const TrussInput& input, Chord chord);
void chooseLumber(const TextDatabase& texts, Chord chord, int place, TrussInput& input);

// Takes the chosen entry of the form's list of ridge connectors, where the profile has one.
void takeRidgeConnector(const TextDatabase& texts, const quenmar::cfrmGeneral& form, TrussInput& input);

// Both functions choose the lumber, and fill the form's list of ridge connectors: for a truss that has been
// read, and for one whose series has changed.
void selectStoredLumber(const Services& services, TrussInput& input, quenmar::cfrmGeneral& form);
void selectDefaultLumber(const TextDatabase& texts, TrussInput& input, quenmar::cfrmGeneral& form);

bool hasRidgeConnector(TrussProfile profile);

}  // namespace trelvapi
