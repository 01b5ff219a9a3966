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

// The reactions that control an end. The safe load case never does; without any other, all is 0.
struct ControllingEndReactions {
    EndReaction Minimum;  // when factored, the value is that of leastReactionInCase()
    EndReaction Maximum;
    EndReaction ForDuration;  // the one that is largest when divided by its duration factor

    bool operator==(const ControllingEndReactions&) const = default;
};

// Collects the reactions. Without `useFactored`, limit states design gives the service reactions.
ByEnd<ControllingEndReactions> CollectSupportReactions(const AnalysedLayout& layout, bool useFactored);
EndReaction reactionInCase(const AnalysedLayout& layout, End end, int designCase, bool useFactored);

// The factored reaction without the live loads that press on the end: any piece of the top chord may be bare,
// whatever the case's own pattern. A roaming load stands over the other end. It is 0 for a case that no truss
// is in.
double leastReactionInCase(const AnalysedLayout& layout, End end, int designCase);

// What lifts an end most for its duration, factored and below 0. Where nothing lifts it there is no case.
EndReaction netUplift(const AnalysedLayout& layout, End end);

// Whether an end is lifted in every design case.
bool HasNegativeReactions(const AnalysedLayout& layout);

}  // namespace trelvapi
