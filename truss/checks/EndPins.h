// The last pin of each chord, and the wood between it and the chord's end.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Makes the four records of EndPinRecord anew; the check then writes their ratios.
void SetPinToEndDesign(const CheckContext& context, MemberDesignTables& tables);
void CheckEndSplits(const CheckContext& context, MemberDesignTables& tables);

// The shortest distance from the pin to the chord's end that is allowed at all.
double GetCheckValue(const SeriesProperties& series, Chord chord, EndKind endCase);

// The distance that an overloaded end pin needs, as far as more distance helps.
double RequiredPinToEnd(const CheckContext& context, const MemberDesignTables& tables, End end, Chord chord);

// Whether the pin lies on the support, so that only the designer can give it more chord.
bool EndPinApplies(const TrussInput& input, Chord chord, End end);

}  // namespace trelvapi
