// The webs at the top chord's bearing pins.
#pragma once
#include <optional>
#include <vector>

#include "truss/geometry/ChordIndexTables.h"

namespace trelvapi {

// Only a cantilever has an outer one; at any other end both are the same.
enum class EndWeb { inner = 1, outer = 2 };

// None when no web reaches the pin.
std::optional<int> FirstWebAtEndNode(const TrussModel& model, const TrussInput& input,
                                     const ChordIndexTables& index, End end, EndWeb which);

// In inches, of a tube of that diameter; none for a size that is never pressed flat.
std::optional<double> pressedTubeWidth(double diameter);

// Those that are pressed flat, to pass a reinforcement or a clip with a centred pin.
std::vector<int> flattenedEndWebs(const TrussModel& model, const TrussInput& input,
                                  const ChordIndexTables& index);

}  // namespace trelvapi
