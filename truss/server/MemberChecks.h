// Whether a client's member describes a truss at all. The limits of a series are checked by the design.
#pragma once
#include "QWBeamLink/Member.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Refuses the member at the first value that cannot be used.
void checkMember(Services& services, const mirevo::Member& member, const mirevo::Product& product);

}  // namespace trelvapi
