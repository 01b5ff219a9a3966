// The layout in the Panels dialog on its way into a design run.
#pragma once
#include <optional>

#include "QWVirtualForms/Forms.h"
#include "truss/records/FixedPanelLayout.h"
#include "truss/records/TrussInput.h"
#include "truss/services/ErrorLines.h"
#include "truss/units/Units.h"

namespace trelvapi {

// What the dialog does not show of a truss.
struct PanelSetting {
    const TrussInput& input;
    const FixedPanelLayout& stored;  // it may have more groups than the grids hold
    double topChordBeyondPin;        // inches that the left support and cutoff leave beyond the bearing pin
};

// Reads the dialog and checks it. Answers nothing when something is wrong with it, which has then been
// reported.
std::optional<FixedPanelLayout> ApplyPanelInputs(const Units& units, quenmar::cfrmPanels& form,
                                                 const PanelSetting& setting);

// Whether the panels and the pins fit each other, and the supports of the truss.
ErrorLines CheckPanelInputs(const Units& units, const FixedPanelLayout& layout, const PanelSetting& setting);

// Reports a chord without panels, or without main panels.
bool PanelGroupsIncomplete(Services& services, const FixedPanelLayout& layout);

}  // namespace trelvapi
