// The webs at the top chord's bearing pins.
#pragma once
#include <optional>
#include <vector>

#include "truss/geometry/ChordIndexTables.h"

namespace trelvapi {

// The webs at a bearing pin. Only a cantilever has an outer one; at any other end both are the same.
enum class EndWeb { inner = 1, outer = 2 };

// The web that reaches the pin, if there is one.
std::optional<int> FirstWebAtEndNode(const TrussModel& model, const TrussInput& input,
                                     const ChordIndexTables& index, End end, EndWeb which);

// The width in inches of a pressed tube of that diameter. A size that is never pressed flat has none.
std::optional<double> pressedTubeWidth(double diameter);

// The webs whose ends are pressed flat, to pass a reinforcement or a clip with a centred pin.
std::vector<int> flattenedEndWebs(const TrussModel& model, const TrussInput& input,
                                  const ChordIndexTables& index);

}  // namespace trelvapi
