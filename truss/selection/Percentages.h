// The two steps of SelectPins that follow its checks.
#pragma once
#include "LayoutUse.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/records/RunControl.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

// Of the webs, the panels, and the pins as their own checks have them.
LayoutUse percentagesOf(const TrussModel& model, const MemberDesignTables& tables);

// An end pin that is used more than its node takes the node's place in both records.
void foldInEndPins(const TextDatabase& texts, const TrussInput& input, const RunControl& control,
                   MemberDesignTables& tables, LayoutUse& use, ByEnd<double>& CutoffIncrease);

}  // namespace trelvapi
