// The two stages of the search for a layout, and what they remember. Both find it by trial.
#pragma once
#include <optional>

#include "Attempt.h"
#include "ControllingCheck.h"
#include "DesignContext.h"
#include "EndPanelLog.h"
#include "platform/Error.h"

namespace trelvapi {

// A layout that was tried, with all that a later mesh needs to be the same truss.
struct TriedLayout {
    TriedLayout(const MeshRecords& mesh, Attempt attempt);
    void putBack(MeshRecords& mesh) const;

    Attempt attempt;
    int MainPanelIncrement, CurrentTemplate, TemplateReduction;
    BySegment<Table<double>> TemplatePanelLengths;
    CantileverRuns cantilevers;
};

struct LayoutSearchState {
    explicit LayoutSearchState(const EndGeometry& ends) : endPanels(ends.EndPanelLengthLimit) {}

    // Keeps the layout in hand if it passes, or is the best of those that fail; of equals, the last one.
    void keepIfBest(const MeshRecords& mesh, const Attempt& attempt);
    const std::optional<TriedLayout>& kept() const { return passed ? passed : failed; }

    std::optional<TriedLayout> passed, failed;
    bool triesTemplates = true;
    bool isHopeless = false;  // whatever the layout, as one of them has shown
    bool PinMatched = false;  // the last layout that was asked has a pin at the ridge
    int weakTrials = 0;       // overloaded layouts of the templates in hand
    EndPanelLog endPanels;
    std::optional<platform::Error> lastError;  // of a trial; it tells why when none could be designed
};

// Runs both stages of the search, as far as the truss needs them.
void searchLayouts(const DesignContext& context, LayoutSearchState& search);

// Tries layouts of main panels only, from the fewest on, up to the first layout that passes. Answers how many
// of them were heavily overloaded.
int SearchMainPanelLayouts(const DesignContext& context, LayoutSearchState& search);

// How many panels fewer than the first stage has ended with the templates are tried with.
struct Reductions {
    int first = 0, last = 0;
};

// Tries layouts whose end panels have their own lengths. For each reduction the first template that passes
// becomes the best layout.
void SearchTemplates(const DesignContext& context, LayoutSearchState& search, Reductions reductions);

// Whether the trial in hand is overloaded beyond what the project tolerates.
bool failsByRatio(const RunControl& control);

// Checks the webs of a trial that has been set up. Those of a scissors truss are let through.
void checkTrialWebs(const DesignContext& context);

}  // namespace trelvapi
