// Which templates are worth trying on a truss, and which lengths of their free panels. Inches.
#pragma once
#include <string>

#include "DesignContext.h"

namespace trelvapi {

// The questions down to TemplateFitsSpan are about the run's current template, and look at no mesh.

// Whether the template gives panels at this end their own lengths.
bool hasPanelsAt(const LayoutTemplate& layout, End end);

// Whether the template has too many free panels, repeats another, or has unlike ends for a symmetrical truss.
bool RejectTemplate(const DesignContext& context, int freePanels);

// Whether the template has too few panels for the shallow ends of a pitched truss.
bool PitchedEndPanelsTooFew(const LayoutTemplate& layout, int series);

// Whether the template has too few panels for any end that is much shallower than the truss, or its ends
// differ about a ridge in the middle.
bool TemplateUnsuitable(const LayoutTemplate& layout, const TrussInput& input, double designSpan);

// Whether the template has panels at each end that the main panels would be too long for.
bool TemplateFitsSpan(const DesignContext& context);

// Whether the template's one or two free panels are not far longer than their end is deep.
bool VariableLengthFitsDepth(const DesignContext& context, const Table<TemplatePanel>& freePanels);

// A code for the description of a template: "|L2|R1|" for "Left Top:2,Right Top:1". Templates with the same
// code are given up together.
std::string EndPatternCode(const std::string& description);

// The lengths to try for a free panel, from the longest down.
struct PanelRange {
    double StartLength = 0;
    int StepCount = 0;
    double StepLength = 0;

    double at(int step) const { return StartLength - step * StepLength; }
    bool holds(double length) const { return length >= at(StepCount) && length <= StartLength; }
};

// Sets the range to lengths no longer than `longestLogged`, if that leaves room to vary. It narrows the
// limits of the run's end to it.
PanelRange SetVariablePanelRange(const DesignContext& context, End end, double longestLogged);

}  // namespace trelvapi
