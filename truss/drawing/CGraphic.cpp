/*
 * Draws in world coordinates on a canvas that measures in twips. A device must be set first, then
 * a scale, which showWindow() keeps as a window of world units and a number of pixels per unit.
 * onDevice() uses these to place points, with y growing upwards. Lines, boxes, ellipses and dots
 * move a shared current point, from which text, circles and fills take their place. The selection
 * methods draw a rubber band that disappears when it is drawn a second time.
 */
#include "CGraphic.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/Numbers.h"

namespace trelvapi {

using platform::Error;
using platform::Point;

namespace {

constexpr std::int32_t errNoExtent = platform::errObjectBase + 102;

constexpr double inchInTwips = 1440, pointInTwips = 20, centimetreInTwips = inchInTwips / 2.54;
constexpr float degreeInRadians = 0.017453292f;
constexpr Colour bandColour = 0xFFFF00;  // red on white

// Guards the scales: a float division by zero would give infinity or NaN and spread into later
// coordinates without notice.
float divided(float dividend, float divisor) {
    if (divisor == 0) throw Error(platform::errDivisionByZero, "The picture has no area.", "CGraphic");
    return dividend / divisor;
}

}  // namespace

void CGraphic::checkDevice(const platform::Canvas& canvas) const {
    if (canvas.kind() == platform::Surface::preview) {
        throw Error(errWrongDevice, "Device must be either a Picturebox, a Printer, or a Form",
                    "CGraphic.Device");
    }
}

void CGraphic::Device(platform::Canvas& canvas) {
    // Checked before the pointer changes, so a refused canvas leaves the former device in place.
    // The canvas is not owned and must outlive its use here.
    checkDevice(canvas);
    device = &canvas;
}

platform::Canvas& CGraphic::Device() const {
    if (!device) throw Error(platform::errObjectNotSet, "There is no device to draw on.", "CGraphic.Device");
    return *device;
}

Point CGraphic::twipsPer(DeviceUnit unit) const {
    switch (unit) {
        case DeviceUnit::twips:
            return {1, 1};
        case DeviceUnit::points:
            return {pointInTwips, pointInTwips};
        case DeviceUnit::pixels:
            return pixel();
        case DeviceUnit::inches:
            return {inchInTwips, inchInTwips};
        case DeviceUnit::centimetres:
            return {centimetreInTwips, centimetreInTwips};
    }
    throw Error(platform::errInvalidArgument, "The device has no such unit.", "CGraphic.ScaleMode");
}

// An area 14400 twips wide measures 14400 / 1440 = 10 inches.
WorldPoint CGraphic::sizeIn(DeviceUnit unit) const {
    const Point area = Device().area(), twips = twipsPer(unit);
    return {static_cast<float>(area.x / twips.x), static_cast<float>(area.y / twips.y)};
}

void CGraphic::PaintPicture(const platform::Path& file, float x, float y, float width, float height,
                            DeviceUnit unit) {
    const Point twips = twipsPer(unit);
    Device().picture(file, {x * twips.x, y * twips.y}, Point{width * twips.x, height * twips.y});
}

void CGraphic::showWindow(float width, float height) {
    const WorldPoint pixels = sizeIn(DeviceUnit::pixels);
    lowerLeft = {};
    upperRight = {width, height};
    pixelHeight = pixels.y;
    // Pixels per world unit: 800 pixels across a width of 40 give a factor of 20.
    xFactor = divided(pixels.x, width);
    yFactor = divided(pixels.y, height);
}

void CGraphic::ScaleMode(DeviceUnit unit) {
    const WorldPoint size = sizeIn(unit);
    showWindow(size.x, size.y);
}

void CGraphic::ScaleToFit(float width, float height) {
    const WorldPoint inches = sizeIn(DeviceUnit::inches);
    lowerLeft = {};
    if (width == 0 && height == 0)
        throw Error(errNoExtent, "X and Y scaling units are both 0", className() + ".ScaleToFit");
    // Keeps one scale for both axes by widening the window in the direction with space to spare.
    // On a device of 8 by 10 inches an extent of 40 by 20 gives 400 >= 160, so the width stays 40
    // and the height becomes 40 * 10 / 8 = 50. An extent of 10 by 20 gives 100 < 160, so the
    // height stays 20 and the width becomes 16.
    if (width != 0 && inches.y * width >= inches.x * height) {
        showWindow(width, divided(width * inches.y, inches.x));
    } else {
        showWindow(divided(height * inches.x, inches.y), height);
    }
}

void CGraphic::ScaleFeetPerInch(float feet) {
    const WorldPoint inches = sizeIn(DeviceUnit::inches);
    // At 4 feet per inch, a device 8 inches wide shows 32 feet.
    showWindow(feet * inches.x, feet * inches.y);
}

void CGraphic::ScaleMetersPerCm(float metres) {
    const WorldPoint centimetres = sizeIn(DeviceUnit::centimetres);
    showWindow(metres * centimetres.x, metres * centimetres.y);
}

// Moves the window without touching the factors, so the scale stays the same. Repeated calls add
// up.
void CGraphic::ScaleOffset(float x, float y) {
    lowerLeft = {lowerLeft.x + x, lowerLeft.y + y};
    upperRight = {upperRight.x + x, upperRight.y + y};
}

void CGraphic::ScaleUser(float left, float bottom, float right, float top) {
    // The fit must come first, because it puts the lower left corner back to zero and would undo
    // the offset. From 10 to 50, a width of 40 is fitted and then shifted by 10.
    ScaleToFit(right - left, top - bottom);
    ScaleOffset(left, bottom);
}

// The place on the device, in the twips of the nearest pixel.
Point CGraphic::onDevice(WorldPoint point) const {
    const std::int32_t across = platform::toInt32((double{point.x} - lowerLeft.x) * xFactor);
    const std::int32_t up = platform::toInt32((double{point.y} - lowerLeft.y) * yFactor);
    // World y grows upwards and device y downwards, so the height is turned over: with 600 pixels,
    // a point 5 units up at 20 pixels per unit lies at 600 - 100 = 500. Rounding to whole pixels
    // happens before the change to twips.
    return {across * pixel().x, platform::toInt32(double{pixelHeight} - up) * pixel().y};
}

// The size of a text, in pixels.
Point CGraphic::textExtent() const {
    // The device measures with its own font, so this object's font has to be set there first.
    Device().font = font;
    const Point twips = Device().extent(text);
    return {twips.x / pixel().x, twips.y / pixel().y};
}

float CGraphic::TextWidth() const {
    // A text 50 pixels wide at 20 pixels per unit is 2.5 units wide. The factor is negative when
    // the window was given a negative width, hence the absolute value.
    return std::abs(divided(static_cast<float>(textExtent().x), xFactor));
}

float CGraphic::TextHeight() const {
    return std::abs(divided(static_cast<float>(textExtent().y), yFactor));
}

void CGraphic::TextPlot() {
    Device().font = font;
    Device().at = onDevice(current);
    Device().print(text);
}

void CGraphic::RotationA(float degrees) {
    rotation = degrees;
    // Sine and cosine are kept here so that Rotate() need not work them out for each point.
    cosine = std::cos(degreeInRadians * degrees);
    sine = std::sin(degreeInRadians * degrees);
}

// Turns the point about the pivot, anticlockwise for a positive angle: with the pivot at 0, 0 and
// 90 degrees, the point 1, 0 goes to 0, 1. It answers the new place and moves nothing.
WorldPoint CGraphic::Rotate(float x, float y) const {
    const float right = x - pivot.x, up = y - pivot.y;
    return {pivot.x + (right * cosine - up * sine), up * cosine + right * sine + pivot.y};
}

void CGraphic::Cls() {
    if (Device().kind() != platform::Surface::printer) Device().clear();
}

// Clears the begun polygon, colour, current point and font. The device, the scale and the rotation
// stay as they were.
void CGraphic::Reset() {
    corners.clear();
    foreColour = 0;
    current = {};
    font = plainFont();
}

void CGraphic::LineTo(float x, float y) {
    Device().line(onDevice(current), onDevice({x, y}));
    MoveTo(x, y);
}

void CGraphic::BoxTo(float x, float y) {
    Device().box(onDevice(current), onDevice({x, y}));
    MoveTo(x, y);
}

void CGraphic::EllipseTo(float x, float y) {
    Device().ellipse(onDevice(current), onDevice({x, y}));
    MoveTo(x, y);
}

void CGraphic::PointAt(float x, float y) {
    Device().dot(onDevice({x, y}));
    MoveTo(x, y);
}

void CGraphic::CircleTo(float radius) {
    const Point centre = onDevice(current);
    // The horizontal factor serves both directions, so the figure has equal width and height in
    // twips. A radius of 2 at 20 pixels per unit and 15 twips per pixel gives 600 twips.
    const double twips = radius * xFactor * pixel().x;
    Device().ellipse({centre.x - twips, centre.y - twips}, {centre.x + twips, centre.y + twips});
}

void CGraphic::PolyTo(float x, float y) {
    // The first call also adds the current point as the starting corner. Corners are kept in
    // device twips, so a later change of scale does not move them, and the current point stays
    // where it is.
    if (corners.empty()) corners.push_back(onDevice(current));
    corners.push_back(onDevice({x, y}));
}

void CGraphic::PolyDraw() {
    // Hands over the corners and leaves the list empty, so the next PolyTo() begins a new polygon.
    Device().polygon(std::exchange(corners, {}));
}

void CGraphic::Paint() {
    Device().floodFill(onDevice(current), foreColour);
}

void CGraphic::toggleBand() {
    // Puts colour, pen and brush back when the function ends, even if drawing throws.
    const KeptStyle kept(*this);
    // With exclusive or, drawing the same box twice restores the picture beneath, so one function
    // both shows and removes the band.
    DrawMode(MixMode::exclusiveOr);
    ForeColor(bandColour);
    Device().box(onDevice(bandStart), onDevice(bandEnd));
}

void CGraphic::SelectBegin(float x, float y) {
    bandStart = bandEnd = {x, y};
    toggleBand();
}

void CGraphic::SelectContinue(float x, float y) {
    // Removes the band at its old end. This must happen before bandEnd changes, or the old box
    // would stay on the picture.
    toggleBand();
    bandEnd = {x, y};
    toggleBand();
}

void CGraphic::SelectEnd(float x, float y) {
    toggleBand();
    // Orders the corners whichever way the user dragged: from 5, 2 to 1, 6 the start becomes 1, 2
    // and the end 5, 6. The end is worked out first because it still needs the original start.
    bandEnd = {std::max(bandStart.x, x), std::max(bandStart.y, y)};
    bandStart = {std::min(bandStart.x, x), std::min(bandStart.y, y)};
}

KeptStyle::KeptStyle(CGraphic& graphic)
    : graphic(graphic),
      foreColour(graphic.ForeColor()),
      pen(graphic.Device().pen),
      brush(graphic.Device().brush) {}

KeptStyle::~KeptStyle() {
    // The colour goes back first, so the kept pen and brush have the last word on the device's
    // style.
    graphic.ForeColor(foreColour);
    graphic.Device().pen = pen;
    graphic.Device().brush = brush;
}

}  // namespace trelvapi
