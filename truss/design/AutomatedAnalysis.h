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

// A function that designs the layout that the user has fixed, for a run whose input and properties are read.
using FixedLayoutDesign = std::function<void()>;

inline bool designsFixedLayout(const DesignContext& context) {
    return context.job.design.PanelsLocked || context.options.FixedLayoutRequested;
}

// Begins context.run anew, reads the truss from the forms and searches for its layout, or has the layout
// designed that the user has fixed. Answers why the run stopped. Without such an answer there is a design
// only with the run's isFinished: else the comment of the design form says that no layout was found, or a
// message says what is wrong with the one that was.
//
// In ProductionMode it throws nothing: an error is reported, and stops the run.
std::optional<RunStop> AutomatedAnalysis(const DesignContext& context,
                                         const FixedLayoutDesign& designFixed = {});

// Does the first steps of AutomatedAnalysis, with the same answer: up to the first mesh, or through the
// design of the fixed layout. DesignErrorCount and DesignStopFlag may end the run too.
std::optional<RunStop> PrepareDesignRun(const DesignContext& context,
                                        const FixedLayoutDesign& designFixed = {});

// These texts tell why ReactionFlags and LoadPlacementStop end a run.
MessageText NegativeReactionsText(const TextDatabase& texts);
MessageText LoadPlacementText(const TextDatabase& texts);

// What follows are the questions before a run, and the signal at its end.

// Switches the vertical webs of cantilevers off, as none can have them, and says so.
void VerticalWebCantileverShutoff(Services& services, TrussInput& input);

// Asks whether the dead loads of a sloped truss were entered for the slope. The answer True means No: the
// truss is then not to be designed. `questionOff` is the user's wish not to be asked about gentle slopes.
bool bSlopeCorrectDeadLoad(const Services& services, const ChordGeometry& chords,
                           quenmar::cfrmMessage& dialog, bool& questionOff);

// Beeps one to ten times, with a pause after each; for a client not at all, and in the main window once.
void SignalBeeps(const Services& services, int count);

}  // namespace trelvapi
