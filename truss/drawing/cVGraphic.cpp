/*
 * Fits the general drawing calls to a page of the print preview: other canvases are refused, units
 * are narrowed to three, and a picture's world rectangle becomes a place and a size on the page.
 */
#include "cVGraphic.h"

namespace trelvapi {

using platform::Point;

void cVGraphic::checkDevice(const platform::Canvas& canvas) const {
    if (canvas.kind() != platform::Surface::preview)
        throw platform::Error(errWrongDevice, "Device must be VSPrinter", "cVGraphic.Device");
}

// Pixels and centimetres fall back to twips here, so a width of 12240 in either is 12240 twips.
Point cVGraphic::twipsPer(DeviceUnit unit) const {
    const bool isKnown = unit == DeviceUnit::points || unit == DeviceUnit::inches;
    return CGraphic::twipsPer(isKnown ? unit : DeviceUnit::twips);
}

void cVGraphic::PaintPicture(const platform::Path& file, float x, float y, float width, float height,
                             DeviceUnit) {
    // World y grows upwards and page y downwards, so the top left corner is at y + height. The
    // size is the difference of the two converted corners, which keeps it positive.
    const Point topLeft = onDevice({x, y + height}), bottomRight = onDevice({x + width, y});
    Device().picture(file, topLeft, Point{bottomRight.x - topLeft.x, bottomRight.y - topLeft.y});
}

std::unique_ptr<CGraphic> graphicOn(platform::Canvas& canvas) {
    if (canvas.kind() == platform::Surface::preview) return std::make_unique<cVGraphic>(canvas);
    return std::make_unique<CGraphic>(canvas);
}

}  // namespace trelvapi
