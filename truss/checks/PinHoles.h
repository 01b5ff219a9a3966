// What is cut out of the chords: the size of each pin, and the rout for its webs.
#pragma once
#include <optional>

#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Chooses standard pins between the two webs, and large ones outside them and at a ridge; without such webs
// all are large. Writes NodePinZone, and PinZones of every web.
void SetPinZones(const TrussModel& model, const TrussInput& input, MemberDesignTables& tables,
                 std::optional<ByEnd<int>> transitionWebs);

// Writes NodeRout by the webs' tubes and forked ends, the pin zones, and what else hangs on a pin. A double
// chord has no routs.
void SetRoutes(const CheckContext& context, MemberDesignTables& tables);

}  // namespace trelvapi
