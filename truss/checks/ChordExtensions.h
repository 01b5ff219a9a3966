// The chords beyond their supports or last pins, which work as cantilevers.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Writes ChordExtensionResults for a finished design. The lengths are those that the members are cut to: with
// the camber for a final layout, else the model's.
void CheckChordExtensions(const CheckContext& context, MemberDesignTables& tables,
                          const Table<double>& memberLengths);

// How much of the top chord beyond its last pin is used in the strongest wood, in percent. The search for
// that ends at the first wood that is used less than `enough`.
double leastUseBeyondSupport(const CheckContext& context, const MemberDesignTables& tables, End end,
                             double enough);

}  // namespace trelvapi
