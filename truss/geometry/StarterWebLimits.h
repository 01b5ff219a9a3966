// How steep the webs at a bearing on the top chord may be. Angles are degrees from the vertical.
#pragma once
#include <optional>

#include "MeshContext.h"

namespace trelvapi {

constexpr double leastStarterWebAngle = 10;  // a slope takes no clip's limit below it

// Sets StarterWebAngleLimit by the clips, and by the reactions of the layout designed last.
void SetStarterWebAngles(const MeshContext& context);

// How far the top chord rises in the direction in which the web of the slot leans away from its pin. A clip
// that counts from the chord's normal adds it to its limit.
double EndSlopeDegrees(const ChordGeometry& chords, WebSlot slot);

using SupportWebs = ByWebSlot<std::optional<int>>;

// The slots of the other end stay empty. The two tables after it hold 0 for an empty slot.
SupportWebs FindSupportWebs(const TrussModel& model, End end);
ByWebSlot<double> GetSupportWebAngles(const TrussModel& model, const SupportWebs& slots);
ByWebSlot<double> GetSupportWebDiameters(const Properties& properties, const Table<WebDesign>& webs,
                                         const SupportWebs& slots);

struct StarterWebFailure {
    int web = 0;
    double angle = 0;
    double limit = 0;       // the one that it has passed
    bool hasRange = false;  // the clip also has a greatest angle

    bool operator==(const StarterWebFailure&) const = default;
};

struct StarterWebCheck {
    ByWebSlot<std::optional<StarterWebFailure>> failures;
    ByWebSlot<std::optional<double>> limits;  // of a rotated clip, for the tubes that it holds
};

// Checks the designed webs at one end against its clip. A clip with a centred pin has no finding here: its
// webs must clear the support instead.
StarterWebCheck CheckStarterWebAngleLimits(const TrussInput& input, const ChordGeometry& chords,
                                           const Properties& properties, const TrussModel& model,
                                           const Table<WebDesign>& webs, End end);

}  // namespace trelvapi
