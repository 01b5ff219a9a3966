// The design of a truss that is matched to another one of its delivery, so that ducts pass through both and
// their ceiling is even. For every MatchingMode but `independent`:
//
//     const std::optional<Match> match = MatchToTruss(context);
//     if (!match) return;
//     context.matchTo = match->matchTo;
//     stop = matchesPanels(input.Matching) ? DesignTruss(context, *match) : AutomatedAnalysis(context);
//
// A truss that only takes the camber may also have a fixed layout.
#pragma once
#include <optional>

#include "Match.h"
#include "truss/design/RunStop.h"

namespace trelvapi {

// Reads the design of the input's MatchToTypeID from the job file and checks that the trusses can be matched.
// Unless only the camber is, it shows the panels that are carried over and asks whether to use them. The
// truss in work is then read again from its input copy: save it first.
//
// None after a failure or Cancel, which has been reported; the input is then as it was. Either way
// context.run is begun anew, and has no model.
std::optional<Match> MatchToTruss(const DesignContext& context);

// Reads the truss from the forms, and designs the first layout around the carried-over panels that passes.
// A tapered or pitched truss takes the slopes of the other one, and with them a new depth at its free end.
// A run that is not finished leaves no model, and the shape as it was entered.
//
// It answers as AutomatedAnalysis does, but has also reported the message of an unexpected error.
std::optional<RunStop> DesignTruss(const DesignContext& context, const Match& match);

}  // namespace trelvapi
