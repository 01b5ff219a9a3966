// How many rows of bridging a truss gets, and at which pins of its bottom chord. What the rows take from the
// strength of those pins is for the caller to apply.
#pragma once
#include "LayoutContext.h"
#include "truss/records/BridgingState.h"
#include "truss/records/DesignParameterInput.h"

namespace trelvapi {

// Places the rows. Only a final layout gets rows in its span; a long cantilever gets one in every layout.
// Locked rows stay, as far as the truss has their nodes. Answers False, and counts no rows, for a model that
// is not valid.
bool DesignBridging(const LayoutContext& context, const DesignParameterInput& parameters,
                    BridgingState& bridging);

// The number of rows by the defaults; 0 when they have no row for the truss. There is no answer when they
// cannot be opened, which is reported.
std::optional<int> ReadBridgingRowCount(Services& services, int series, double span, Application application,
                                        bool directCeiling);

enum class NeighbourRows { keep, part };  // two rows on pins side by side: the left one may move a pin away

// Sorts the rows from the left, and makes one of two that stand at the same place.
void SplitBridgingTable(const TrussModel& model, const TrussInput& input, Table<BridgingRow>& rows,
                        NeighbourRows neighbours);

}  // namespace trelvapi
