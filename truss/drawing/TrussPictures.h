// The pictures of a truss model.
#pragma once
#include <optional>

#include "CGraphic.h"
#include "TrussInput.h"
#include "TrussModel.h"

namespace trelvapi {

// Puts the truss in the middle of the device, with a margin and on one scale, and answers its length, by
// which the marks are sized. None, and nothing is changed, without a valid model or on a device without area.
std::optional<double> ScaleToTruss(CGraphic& graphic, const TrussModel& model, const TrussInput& input);

// The same, and clears the device.
std::optional<double> ScalePictureToTruss(CGraphic& graphic, const TrussModel& model,
                                          const TrussInput& input);

// Replaces what the picture shows by the members and supports, and finishes it. Where the truss cannot be
// scaled the picture stays as it is.
void DrawTrussGeometry(platform::Canvas& picture, const TrussModel& model, const TrussInput& input);

}  // namespace trelvapi
