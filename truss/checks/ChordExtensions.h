// The chords beyond their supports or last pins, which work as cantilevers.
#pragma once
#include "CheckContext.h"
#include "MemberDesignTables.h"

namespace trelvapi {

// Writes ChordExtensionResults for a finished design. The lengths are those that the members are cut to: with
// the camber for a final layout, else the model's.
void CheckChordExtensions(const CheckContext& context, MemberDesignTables& tables,
                          const Table<double>& memberLengths);

}  // namespace trelvapi
