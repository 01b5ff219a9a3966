// Which end of a truss the plant paints, so that nobody puts it in the wrong way round.
#pragma once
#include <optional>

#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// The end that somebody has chosen, else the left one of a truss that fits turned round, and may be weaker
// so. The others have none.
std::optional<End> paintedEnd(const CheckContext& context, const MemberDesignTables& tables);

}  // namespace trelvapi
