// From the client's member to the engine's records. What the client has no word for gets the value that a
// person would find in the engine's own windows.
#pragma once
#include "EndTransfer.h"
#include "QWBeamLink/Member.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

void TransferUnitsAndApplication(const mirevo::Settings& settings, Engine& engine);

// Transfers all of the member but its added loads, into new records and with new forms. The truss is the
// member's first product, and is refused when it cannot be described.
void transferMember(mirevo::Member& member, Engine& engine, const ByEnd<OverhangKind>& overhangs);

}  // namespace trelvapi
