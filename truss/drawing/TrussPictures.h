// The pictures of a truss model.
#pragma once
#include <functional>
#include <optional>

#include "CGraphic.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

struct AnalysisResults;

// Puts the truss in the middle of the device, with a margin and on one scale, and answers its length, by
// which the marks are sized. Without a valid model, or on a device without area, it changes nothing and
// answers nothing.
std::optional<double> ScaleToTruss(CGraphic& graphic, const TrussModel& model, const TrussInput& input);

// Scales the device in the same way, and clears it.
std::optional<double> ScalePictureToTruss(CGraphic& graphic, const TrussModel& model,
                                          const TrussInput& input);

// Replaces what the picture shows by the members and supports, and finishes it. Where the truss cannot be
// scaled the picture stays as it is.
void DrawTrussGeometry(platform::Canvas& picture, const TrussModel& model, const TrussInput& input);

// Draws the first case of an analysis: each member is as thick as its force is large, and blue in
// compression.
void DrawAnalysisModel(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                       const AnalysisResults& results);

// Draws the members that store the most strain energy in red over that picture, which it does not finish.
void DrawHighEnergyMembers(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                           const AnalysisResults& results);

// Bends the truss and lets it go again, with a pause after each finished frame. One that does not deflect is
// drawn once.
void AnimateDeflectedShape(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                           const AnalysisResults& results, const std::function<void(double seconds)>& pause);

}  // namespace trelvapi
