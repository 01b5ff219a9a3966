// Whether the webs of a mesh can be built: their angles at the clips, at the chords and to each other.
// The findings of the checks go to WebAngleResults.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

enum class WebChecks {
    skip,          // the flags of the chords, the pairs and the order stay as they are
    firstFailure,  // of a bare mesh, by the angles of the series
    all,           // of a designed one, by the tubes in DesignedLayout; every failure is recorded
};

// Moves the lower pin of each starter web whose angle a flush clip fixes. There is an obstacle when the panel
// beside that pin is then too short or too long.
std::optional<MeshObstacle> SetStarterWebs(const MeshContext& context);

// Sets the starter webs, with the same answer, and checks all webs; under PinProbe it only clears the flags.
// WebChecks::all first fits StarterWebAngleLimit to the tubes.
std::optional<MeshObstacle> CheckWebAngles(const MeshContext& context, ByEnd<bool> endWebMode,
                                           WebChecks checks);

// Whether one of the webs is shorter than the series allows.
bool WebsTooShort(const TrussModel& model, const TrussInput& input, const SeriesProperties& series);

// The angle of a line from the vertical, 0 to 90 degrees: through two points, or two nodes.
double AngleBetweenPoints(double x1, double y1, double x2, double y2);
double MemberAngle(const TrussModel& model, int from, int to);

}  // namespace trelvapi
