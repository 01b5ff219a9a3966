// The chord at its pins. Each check writes its ratios at every ordinary pin of the chord, by the pin's grade,
// zone and rout, in the case that governs there.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

void CheckPins(const CheckContext& context, MemberDesignTables& tables, Chord chord);
void CheckPinBearings(const CheckContext& context, MemberDesignTables& tables, Chord chord);
void CheckCrossGrainBending(const CheckContext& context, MemberDesignTables& tables, Chord chord);
void CheckParallelToGrain(const CheckContext& context, MemberDesignTables& tables, Chord chord);

// Writes BridgingPinRatio and ReducedBridgingPinRatio of the bottom chord, on which the rows hang.
void CheckPinsAtBridging(const CheckContext& context, MemberDesignTables& tables);

// The cases with the largest forces at every ordinary pin; a step of SetDesignData.
void SetPinDesignData(const CheckContext& context, MemberDesignTables& tables);

}  // namespace trelvapi
