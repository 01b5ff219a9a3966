// The check that uses a layout most: of its webs, pins and panels.
#pragma once
#include <optional>
#include <string>

#include "DesignContext.h"

namespace trelvapi {

// The largest check above the limit, if there is one, of a layout that has been set up.
std::optional<ControllingPart> FindControllingCheck(const DesignRun& run, double limitPercent);

// How much a finished design uses, but for the ends of its chords (see Attempt) and its bearings.
double percentWithoutChordEnds(const DesignRun& run);

// How much of the top chord beyond its last pin is used where no wood carries it, in percent. A finished
// design may cut it a little shorter, which is allowed for.
std::optional<double> overloadBeyondSupport(const DesignContext& context, End end);

// Judges a trial by DesignCapacityLimit: sets `controlling` and DesignPasses. That a cantilever with an
// overload must not be laid out in main panels only counts from the next mesh on.
void judgeTrial(const ChordGeometry& chords, DesignRun& run);

// The same for a layout of the search, which also fails where no wood carries an end piece of its top chord.
void judgeTrial(const DesignContext& context);

// What the run has as `controlling`, which may be the vibration; without it, the largest check. There is none
// when nothing has been rated, which counts as largestPercent.
std::optional<ControllingPart> ControllingRatio(const DesignRun& run);
double ControllingPercent(const DesignRun& run);

// Trials are compared by hundredths of a percent. One without an overload counts as unknownRatio.
constexpr double unknownRatio = 999;
std::optional<ControllingPart> roundedForTrials(std::optional<ControllingPart> part);
double ratioOfTrial(const std::optional<ControllingPart>& part);

// The words for a part, as "Web 05 , compression, 1.00016 large pin".
std::string wordsFor(const DesignContext& context, const ControllingPart& part);

// The same words behind the percentage, as "101.20, Web 05 , compression, 1.00016 large pin".
std::string controlText(const DesignContext& context, const ControllingPart& part);

}  // namespace trelvapi
