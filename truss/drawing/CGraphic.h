// Draws on a picture or a printer in world units, with y upward. Attach a device, choose the world window
// with one of the Scale members, then draw. Pen, fill and background are the device's own. Some of its
// members, like the other scales and the Select ones, are there for clients alone.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/Canvas.h"
#include "platform/Error.h"

namespace trelvapi {

using Colour = std::int32_t;  // 0x00BBGGRR

enum class DeviceUnit { twips = 1, points = 2, pixels = 3, inches = 5, centimetres = 7 };
enum class MixMode { none = 0, exclusiveOr = 7, copy = 13 };
enum class Filling { solid = 0, transparent = 1 };

struct WorldPoint {
    float x = 0, y = 0;

    bool operator==(const WorldPoint&) const = default;
};

class CGraphic {
public:
    CGraphic() = default;
    explicit CGraphic(platform::Canvas& canvas) { Device(canvas); }
    virtual ~CGraphic() = default;

    // The canvas must outlive its use here. The canvas of a preview is for cVGraphic. Asking for a canvas
    // without any is Error 91.
    void Device(platform::Canvas& canvas);
    platform::Canvas& Device() const;

    // Draws a picture. Its place counts from the device's top left corner, whatever the world window is.
    virtual void PaintPicture(const platform::Path& file, float x, float y, float width, float height,
                              DeviceUnit unit);

    // These four scales put the origin at the lower left corner. Error 11 for a device without area.
    void ScaleMode(DeviceUnit unit);
    void ScaleToFit(float width, float height);  // at least so much, on one scale; one of them may be 0
    void ScaleFeetPerInch(float feet);
    void ScaleMetersPerCm(float metres);

    void ScaleOffset(float x, float y);  // moves the window, and so the picture back
    void ScaleUser(float left, float bottom, float right, float top);  // what is spare lies right or above

    float X1() const { return lowerLeft.x; }
    float X2() const { return upperRight.x; }
    float Y1() const { return lowerLeft.y; }
    float Y2() const { return upperRight.y; }

    // The font reaches the device with the next text.
    const std::string& FontName() const { return font.name; }
    void FontName(std::string name) { font.name = std::move(name); }
    float FontSize() const { return static_cast<float>(font.size); }
    void FontSize(float points) { font.size = points; }
    bool FontUnderline() const { return font.underline; }
    void FontUnderline(bool on) { font.underline = on; }
    bool FontBold() const { return font.bold; }
    void FontBold(bool on) { font.bold = on; }
    bool FontItalic() const { return font.italic; }
    void FontItalic(bool on) { font.italic = on; }

    Colour ForeColor() const { return foreColour; }  // as last given here
    void ForeColor(Colour colour) { foreColour = Device().pen.colour = colour; }
    Colour BackColor() const { return Device().background; }
    void BackColor(Colour colour) { Device().background = colour; }
    virtual MixMode DrawMode() const { return Device().pen.inverts ? MixMode::exclusiveOr : MixMode::copy; }
    virtual void DrawMode(MixMode mode) { Device().pen.inverts = mode == MixMode::exclusiveOr; }
    platform::PenStyle DrawStyle() const { return Device().pen.style; }
    void DrawStyle(platform::PenStyle style) { Device().pen.style = style; }
    int DrawWidth() const { return Device().pen.width; }
    void DrawWidth(int pixels) { Device().pen.width = pixels; }
    Filling FillStyle() const { return Device().brush.solid ? Filling::solid : Filling::transparent; }
    void FillStyle(Filling filling) { Device().brush.solid = filling == Filling::solid; }
    Colour FillColor() const { return Device().brush.colour; }
    void FillColor(Colour colour) { Device().brush.colour = colour; }

    // The current point.
    float X() const { return current.x; }
    float Y() const { return current.y; }

    const std::string& Text() const { return text; }
    void Text(std::string words) { text = std::move(words); }
    float TextWidth() const;
    float TextHeight() const;

    float RotationX() const { return pivot.x; }
    void RotationX(float x) { pivot.x = x; }
    float RotationY() const { return pivot.y; }
    void RotationY(float y) { pivot.y = y; }
    float RotationA() const { return rotation; }
    void RotationA(float degrees);  // counter-clockwise
    WorldPoint Rotate(float x, float y) const;

    void Cls();    // a printer keeps its page
    void Reset();  // the font, the colour, the current point and the polygon; the device is not touched

    // These functions move the current point to where they end.
    void MoveTo(float x, float y) { current = {x, y}; }
    void LineTo(float x, float y);
    void BoxTo(float x, float y);
    void EllipseTo(float x, float y);
    void PointAt(float x, float y);

    // These functions leave the current point where it is.
    void TextPlot();  // with its top left corner there
    void CircleTo(float radius);
    void PolyTo(float x, float y);  // the first call begins a polygon at the current point
    void PolyDraw();
    void Paint();  // floods a picture from there up to ForeColor

    // The functions of a rubber band. After its end it is gone, and the first corner is the lower left one.
    void SelectBegin(float x, float y);
    void SelectContinue(float x, float y);
    void SelectEnd(float x, float y);
    float SelectX1() const { return bandStart.x; }
    float SelectY1() const { return bandStart.y; }
    float SelectX2() const { return bandEnd.x; }
    float SelectY2() const { return bandEnd.y; }

protected:
    static constexpr std::int32_t errWrongDevice = platform::errObjectBase + 101;

    virtual std::string className() const { return "CGraphic"; }  // for errors
    virtual void checkDevice(const platform::Canvas& canvas) const;
    virtual platform::Point pixel() const { return Device().pixel(); }  // places are whole numbers of these
    virtual platform::Point twipsPer(DeviceUnit unit) const;
    platform::Point onDevice(WorldPoint point) const;

private:
    static platform::Font plainFont() { return {"Courier New", 8}; }

    WorldPoint sizeIn(DeviceUnit unit) const;
    void showWindow(float width, float height);
    platform::Point textExtent() const;
    void toggleBand();

    platform::Canvas* device = nullptr;
    WorldPoint current;
    platform::Font font = plainFont();
    std::string text;
    Colour foreColour = 0;
    std::vector<platform::Point> corners;

    WorldPoint pivot;
    float rotation = 0, cosine = 0, sine = 0;

    WorldPoint lowerLeft, upperRight;
    float xFactor = 0, yFactor = 0;  // pixels in a world unit
    float pixelHeight = 0;

    WorldPoint bandStart, bandEnd;
};

// An object of this class gives a device its pen and fill back at the end of a block.
class KeptStyle {
public:
    explicit KeptStyle(CGraphic& graphic);
    ~KeptStyle();
    KeptStyle(const KeptStyle&) = delete;
    KeptStyle& operator=(const KeptStyle&) = delete;

private:
    CGraphic& graphic;
    const Colour foreColour;
    const platform::Pen pen;
    const platform::Brush brush;
};

}  // namespace trelvapi
