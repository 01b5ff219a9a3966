// The vertical reactions of the two ends over the design cases. Pounds, positive upward.
#pragma once
#include <optional>

#include "AnalysedLayout.h"

namespace trelvapi {

// Of all pins of one end together.
struct EndReaction {
    double Value = 0;
    std::optional<int> Case;
    double Remainder = 0;  // without the share of the dead load

    bool operator==(const EndReaction&) const = default;
};

// The safe load case never controls; without any other, all is 0.
struct ControllingEndReactions {
    EndReaction Minimum;
    EndReaction Maximum;
    EndReaction ForDuration;  // the one that is largest when divided by its duration factor

    bool operator==(const ControllingEndReactions&) const = default;
};

// Without `useFactored`, limit states design gives the service reactions.
ByEnd<ControllingEndReactions> CollectSupportReactions(const AnalysedLayout& layout, bool useFactored);
EndReaction reactionInCase(const AnalysedLayout& layout, End end, int designCase, bool useFactored);

// What lifts an end most for its duration, factored and below 0. Without a case where nothing does.
EndReaction netUplift(const AnalysedLayout& layout, End end);

// An end is lifted in every design case.
bool HasNegativeReactions(const AnalysedLayout& layout);

}  // namespace trelvapi
