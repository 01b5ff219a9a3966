// The design of one truss: from the forms to a finished layout with its materials, messages and shop notes.
//
//     DesignRun run;
//     const DesignContext context{services, units, forms, PropertyDB, unitCosts, job, records, options, run,
//     view};
//     VerticalWebCantileverShutoff(services, records.input);
//     if (bSlopeCorrectDeadLoad(services, records.chords, forms.gfrmMessage, slopeQuestionOff)) return;
//     const std::optional<RunStop> stop = AutomatedAnalysis(context);
#pragma once
#include <functional>
#include <optional>

#include "DesignContext.h"
#include "RunStop.h"

namespace trelvapi {

// Designs the layout that the user has fixed, for a run whose input and properties are read.
using FixedLayoutDesign = std::function<void()>;

inline bool designsFixedLayout(const DesignContext& context) {
    return context.job.design.PanelsLocked || context.options.FixedLayoutRequested;
}

// Begins context.run anew, reads the truss from the forms and searches for its layout, unless it takes the
// fixed road. Answers why the run stopped. Without such an answer there is a design only with the run's
// isFinished: else the comment of the design form says that no layout was found, or a message says what is
// wrong with the one that was.
//
// In ProductionMode it throws nothing: an error is reported, and stops the run.
std::optional<RunStop> AutomatedAnalysis(const DesignContext& context,
                                         const FixedLayoutDesign& designFixed = {});

// The first steps of it, with the same answer: up to the first mesh, or through the fixed road.
// DesignErrorCount and DesignStopFlag may end the run too.
std::optional<RunStop> PrepareDesignRun(const DesignContext& context,
                                        const FixedLayoutDesign& designFixed = {});

// Why ReactionFlags and LoadPlacementStop end a run.
MessageText NegativeReactionsText(const TextDatabase& texts);
MessageText LoadPlacementText(const TextDatabase& texts);

// Before a run

// No cantilever can have vertical webs: switches them off, and says so.
void VerticalWebCantileverShutoff(Services& services, TrussInput& input);

// Asks whether the dead loads of a sloped truss were entered for the slope. True when the answer is No: the
// truss is then not to be designed. `questionOff` is the user's wish not to be asked about gentle slopes.
bool bSlopeCorrectDeadLoad(const Services& services, const ChordGeometry& chords,
                           quenmar::cfrmMessage& dialog, bool& questionOff);

// One to ten of them, each with a pause. A client gets neither, and the main window one beep alone.
void SignalBeeps(const Services& services, int count);

}  // namespace trelvapi
