// The holes of a member against its product, its length and the rights of the user.
#include <algorithm>

#include "clsGeometry.h"
#include "clsInput.h"
#include "member/services/clsUser.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// Despite their names, the last two are least distances in inches. They concern holes that are not
// round: a square one of 4 in keeps its centre 6 + 2 = 8 in from the end here, but 24 + 2 = 26 in
// under the usual limits.
constexpr HoleLimits engineeringLimits = {
    .MaxHolesInMember = 5, .MaxSqRectHoles = 3, .MaxHoleToEnd = 6, .MaxHoleToIntSupport = 2};
constexpr HoleLimits usualLimits = {
    .MaxHolesInMember = 3, .MaxSqRectHoles = 1, .MaxHoleToEnd = 24, .MaxHoleToIntSupport = 14};

[[noreturn]] void refuseSize(const std::string& text) {
    throw platform::Error(33802, text);
}

// A web depth of 0 or less switches the limit off. A hole exactly as high as the web passes.
void checkHeight(float height, float webDepth) {
    if (webDepth > 0 && height > webDepth)
        refuseSize("Hole height exceeds maximum of " + platform::signedText(webDepth) + "\".");
}

}  // namespace

const HoleLimits& holeLimits(std::int32_t permissions) {
    // One bit decides, so further rights beside engineer change nothing.
    return (permissions & engineer) != 0 ? engineeringLimits : usualLimits;
}

// Checks the stored holes cell by cell through the same rules as a typed value. The current row
// and column move along, so after an exception they show the refused cell; they are put back only
// when all cells pass.
void clsInput::CheckHoleErrors(const HoleSurroundings& around) {
    const std::int16_t row = CurrentHoleRow, column = CurrentHoleCol;
    const auto check = [&](HoleColumn cell, float value) {
        CurrentHoleCol = cell;
        checkHoleCell(around, value);
    };
    for (int number = 1; number <= Holes.Count(); ++number) {
        const HoleRow hole = Holes.row(number);
        CurrentHoleRow = static_cast<std::int16_t>(number);
        check(holeHeightColumn, hole.Height);
        // The width rule refuses 0, so a round hole must not be sent through it.
        if (hole.Shape != roundHole) check(holeWidthColumn, hole.Width);
        check(holeLocationColumn, hole.Location);
    }
    CurrentHoleRow = row;
    CurrentHoleCol = column;
    // The distance rules move the table's own cursor, which therefore returns to the former row.
    // The clamp keeps that row between 1 and the number of holes, and gives 1 for an empty table.
    Holes.MoveAbsolute(0, std::clamp<int>(row, 1, std::max(1, Holes.Count())));
}

void clsInput::CheckHoleErrors(const HoleSurroundings& around, const platform::Value& typed) {
    if (Holes.Count() > 0) checkHoleCell(around, platform::as<float>(typed));
}

void clsInput::checkHoleCell(const HoleSurroundings& around, float value) {
    // The stored heights come first, so one hole that is too tall blocks a value typed into
    // another cell too.
    checkHeight(Holes.MaxHeight(), around.WebDepth);
    switch (CurrentHoleCol) {
        case 0:
            for (const HoleRow& hole : Holes.rows())
                if (hole.Height > around.WebDepth)
                    refuseSize("Hole height " + platform::signedText(hole.Height) + "\" exceeds maximum of " +
                               platform::signedText(around.WebDepth) + "\".");
            break;
        case holeHeightColumn:
            checkHeight(value, around.WebDepth);
            if (value == 0) refuseSize("Zero height not allowed.");
            break;
        case holeWidthColumn: {
            // With an end depth of 11.875 in this gives 17.8125 in. The cap of 24 in takes over
            // from a depth of 16 in.
            const float widest = std::min(24.0f, 1.5f * around.EndDepth);
            if (value > widest)
                refuseSize("Hole width exceeds maximum of " + platform::plain(widest) + "\".");
            if (value == 0) refuseSize("Zero width not allowed.");
            break;
        }
    }

    // Every value is taken for a location in inches here, also a size, and a location in feet: it is too
    // small then to be refused, and the distance to the member's end refuses it below.
    constexpr float foot = platform::inchesPerFoot;  // in single precision, as all lengths here
    const clsGeometry& geometry = around.Geometry;
    if (value < 0) throw platform::Error(33872, around.Texts[1106]);
    // A value equal to the length is refused: 144 for a member of 12 ft. The first condition lets
    // 0 pass even while the member has no length.
    if (value > 0 && value >= geometry.OverallLength() * foot)
        throw platform::Error(33872, around.Texts[1108]);

    std::vector<float> spans;
    // Grows to the place of the last support in feet, from the left overhang and all spans. A
    // right overhang is not added.
    float end = geometry.OHLeft();
    for (int span = 1; span <= geometry.UpperSpanBound(); ++span) {
        spans.push_back(geometry.TheSpan(span));
        end += spans.back();
    }
    // Distances need at least one span. The value goes along with its cell, so that it is tried in
    // place of the stored one.
    if (!spans.empty() && end * foot > value)
        Holes.CheckRelativeHoleData(spans, geometry.OverallLength(), geometry.OHLeft(),
                                    holeLimits(around.Permissions), around.Permissions,
                                    {CurrentHoleRow, CurrentHoleCol, value});
}

}  // namespace selvara
