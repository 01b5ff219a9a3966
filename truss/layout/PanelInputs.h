// A panel layout on its way into the Panels dialog and out of it.
#pragma once
#include <optional>
#include <string>

#include "LayoutContext.h"
#include "QWVirtualForms/Forms.h"

namespace trelvapi {

class TextDatabase;

// A grid has one column for each group, without the pieces beyond the first and the last pin.
constexpr int panelGridColumns = 15;
constexpr int quantityRow = 1, lengthRow = 2, mainRow = 3;

quenmar::cGrid& gridOf(quenmar::cfrmPanels& form, Chord chord);

// The boxes of the bearing pins, in the order of FixedPanelLayout::BearingPins.
FixedTable<quenmar::cListBox*, 1, 4> pinBoxes(quenmar::cfrmPanels& form);

// The places of an end's two pins in that order.
constexpr int firstPinPlace(End end) {
    return end == End::left ? 1 : 3;
}

// Words a length in the screen's short unit. Reading it back gives inches, and 0 for a text that is no
// length.
std::string FormatPanelLength(const Units& units, double length, int decimals = 4);
double ParsePanelLength(const Units& units, const std::string& text);

void ResetStatusTexts(const TextDatabase& texts, quenmar::cfrmPanels& form);     // nothing is known yet
void showNumberOfWebs(const Units& units, int webs, quenmar::cfrmPanels& form);  // the Value of its button
void ClearPanelInputs(const Units& units, quenmar::cfrmPanels& form);
void LoadPanelInputs(const Units& units, const FixedPanelLayout& layout, quenmar::cfrmPanels& form);

// Reads the bearing pins or the groups. Error 13 for a pin or a quantity that is no number; an empty second
// pin is 0. The groups end before the first column that is empty or 0 in the deciding row.
FixedTable<int, 1, 4> readBearingPins(quenmar::cfrmPanels& form);
PanelGroups readGroups(const Units& units, quenmar::cGrid& grid, int decidingRow);

// Reads the whole dialog. There is no layout when a bearing pin is no number. Error 13 for an empty first
// pin, or a quantity that is no number.
std::optional<FixedPanelLayout> ReadPanelInputs(const Units& units, quenmar::cfrmPanels& form,
                                                bool PanelsLocked);

// A grid that shows the first groups of a longer chord, unchanged, stands for all of them: those that it has
// no room for are added to what was read from it.
void addGroupsBeyondGrid(const Units& units, const FixedPanelLayout& whole, FixedPanelLayout& read);

// Shows the layout of the mesh, and answers it as the dialog holds it: the one to store. Groups that a grid
// has no room for are in the answer too.
FixedPanelLayout ShowPanelLayout(const LayoutContext& context, quenmar::cfrmPanels& form, bool PanelsLocked);

}  // namespace trelvapi
