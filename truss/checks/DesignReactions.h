// The reactions against what the clips and their supports carry.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Writes DesignReactionPercent.
void ComputeDesignReactions(const CheckContext& context, MemberDesignTables& tables);

enum class ReactionKind { downward = 1, uplift = 2 };

// What the clip and support of an end carry at one of its pins, in pounds. A single pin counts as an outer
// one.
double AllowableReaction(const CheckContext& context, End end, bool outerPin, int designCase,
                         ReactionKind kind);

}  // namespace trelvapi
