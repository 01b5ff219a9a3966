// The request that designs nothing: the member's first product is saved into a job file of the user's choice.
#pragma once
#include "Engine.h"
#include "JobWindows.h"
#include "Member.h"

namespace trelvapi {

// The member then names the project, delivery and truss that it was saved as. When the user quits or the
// truss is refused, the reason is filed and Refused is thrown. Either way the job file has been given back.
void runSaveOnly(Engine& engine, mirevo::Member& member, JobWindows* windows);

}  // namespace trelvapi
