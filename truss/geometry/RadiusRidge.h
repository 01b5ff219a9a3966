// The ridge of a radius pitched truss, whose top chord is bent through it in one piece.
#pragma once
#include "truss/records/ChordGeometry.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// The mesh has a kink at the ridge. The first function pulls the three pins there onto the curve, and the
// second puts them back; the members follow. Both leave alone a model that is so already, or has no such
// ridge.
void ShiftRadiusRidgeNodes(TrussModel& model, const ChordGeometry& chords);
void RestoreRadiusRidgeNodes(TrussModel& model);

// An object of this class keeps the pins on the curve while it lives, and then leaves the model as it has
// found it.
class RoundedRidge {
public:
    RoundedRidge(TrussModel& model, const ChordGeometry& chords);
    ~RoundedRidge();
    RoundedRidge(const RoundedRidge&) = delete;

private:
    TrussModel& model;
    const bool wasRounded;
};

enum class RadiusPitchSlopes { acceptable, notInSeries, tooSteep };

// Whether the top chord of the series can be bent to these slopes (radians).
RadiusPitchSlopes CheckRadiusPitchSlopes(int series, const BySegment<double>& slopes);

// Whether the arc that turns from the left slope to the right one between two x keeps the radius. Inches.
bool CheckRadiusPitchCurvature(const BySegment<double>& slopes, double minimumRadius, double fromX,
                               double toX);

}  // namespace trelvapi
