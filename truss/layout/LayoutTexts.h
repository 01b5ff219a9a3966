// A layout in words, for the design window and the status bar of the Panels dialog.
#pragma once
#include <string>

#include "LayoutContext.h"
#include "QWVirtualForms/Forms.h"

namespace trelvapi {

// The part of the design form that names the layout last tried.
struct LayoutDisplay {
    explicit LayoutDisplay(quenmar::cfrmDesign& form)
        : lstPanels(form.lstPanels),
          txtPreviousLayoutNbr(form.txtPreviousLayoutNbr),
          txtPreviousNbrTopPanels(form.txtPreviousNbrTopPanels) {}

    quenmar::cListBox &lstPanels, &txtPreviousLayoutNbr, &txtPreviousNbrTopPanels;
};

// Builds the plain groups, and lists the number of different lengths and the panels of both chords.
void listPanelLayout(const LayoutContext& context, const LayoutDisplay& display, int layoutNumber);

// How many lengths the plain groups have. A top panel and the bottom panel beneath it count as one length.
int CountDistinctPanelLengths(const PanelGroupTables& groups, const ChordGeometry& chords);

// The percentage of the webs that stand beside one of their own length.
double WebPairingPercentage(const TrussModel& model);

// Reports the span between the bearing pins, how far the mesh misses the clear span, and the pairing of the
// webs.
void ReportPanelLayout(const LayoutContext& context, quenmar::cfrmPanels& form);

}  // namespace trelvapi
