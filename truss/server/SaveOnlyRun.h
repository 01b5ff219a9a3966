// The request that designs nothing: the member's first product is saved into a job file of the user's choice.
#pragma once
#include "EndTransfer.h"
#include "JobWindows.h"
#include "QWBeamLink/Member.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// Afterwards the member names the project, delivery and truss that it was saved as. When the user quits, the
// truss is refused or the job does not get back to its network folder, the reason is filed and Refused is
// thrown. Either way the job file is closed.
void runSaveOnly(Engine& engine, mirevo::Member& member, const ByEnd<OverhangKind>& overhangs,
                 JobWindows* windows);

}  // namespace trelvapi
