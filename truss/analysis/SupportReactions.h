// The vertical reactions of the two ends over the design cases. Pounds, positive upward.
#pragma once
#include <optional>

#include "AnalysedLayout.h"

namespace trelvapi {

// The reaction of all pins of one end together.
struct EndReaction {
    double Value = 0;
    std::optional<int> Case;
    double Remainder = 0;  // without the share of the dead load

    bool operator==(const EndReaction&) const = default;
};

// Without `useFactored`, limit states design gives the service reactions. The safe load case never has the
// largest one; without any other, all is 0.
EndReaction reactionInCase(const AnalysedLayout& layout, End end, int designCase, bool useFactored);
EndReaction largestReaction(const AnalysedLayout& layout, End end, bool useFactored);

// The factored reaction without the live loads that press on the end: any piece of the top chord may be bare,
// whatever the case's own pattern. A roaming load stands over the other end. It is 0 for a case that no truss
// is in.
double leastReactionInCase(const AnalysedLayout& layout, End end, int designCase);

// What lifts an end most for its duration, factored and below 0. Where nothing lifts it there is no case.
EndReaction netUplift(const AnalysedLayout& layout, End end);

// Whether an end is lifted in every design case.
bool HasNegativeReactions(const AnalysedLayout& layout);

}  // namespace trelvapi
