// Draws on a page of the print preview, with the calls that draw on a picture or a printer. A preview has no
// pixels: places are exact to the twip.
#pragma once
#include <memory>

#include "CGraphic.h"

namespace trelvapi {

class cVGraphic : public CGraphic {
public:
    cVGraphic() = default;
    explicit cVGraphic(platform::Canvas& preview) { Device(preview); }  // any other canvas is refused

    // The place and the size of a picture are in world units, whatever the unit; it stands on its lower left
    // corner.
    void PaintPicture(const platform::Path& file, float x, float y, float width, float height,
                      DeviceUnit) override;

    // A page cannot mix colours: every pen draws plainly.
    MixMode DrawMode() const override { return MixMode::none; }
    void DrawMode(MixMode) override {}

private:
    std::string className() const override { return "cVGraphic"; }
    void checkDevice(const platform::Canvas& canvas) const override;
    platform::Point pixel() const override { return {1, 1}; }
    platform::Point twipsPer(DeviceUnit unit) const override;
};

// Makes the one of the two classes that draws on this canvas.
std::unique_ptr<CGraphic> graphicOn(platform::Canvas& canvas);

}  // namespace trelvapi
