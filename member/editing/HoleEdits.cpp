/*
 * Shows the web holes of a member as rows of a grid and takes typed cells back into the input. An
 * edit first makes its row the current one, and the setters, the values read back and the check
 * then work on that hole. A value is stored before it is checked, because the check looks at the
 * holes together. Checks wait until the holes that count have a location.
 */
#include "HoleEdits.h"

#include <algorithm>

#include "Entries.h"
#include "MemberKind.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::plain;
using platform::Text;

constexpr int roundText = 131;  // the texts of the other shapes follow it
constexpr int commentsColumn = holeLocationColumn + 1;

std::vector<std::string> shapeNames(const StringTable& texts) {
    return {texts[roundText + roundHole], texts[roundText + squareHole], texts[roundText + rectangularHole]};
}

std::string sizeText(float inches) {
    return inches == 0 ? "" : plain(inches);
}

void setShape(Editing member, Text name) {
    const std::vector<std::string> names = shapeNames(member.services.texts);
    const auto shape = std::ranges::find(names, name);
    if (shape == names.end()) refuseEntry('"' + std::string(name) + "\" is not the shape of a hole.");
    // The place in the list is the code of the shape, so shapeNames has to keep the order round,
    // square, rectangular.
    member.input().HoleShape(static_cast<std::int16_t>(shape - names.begin()));
    // Setting the same height again brings the width along: a 6 by 10 rectangle that turns square
    // ends as 6 by 6.
    member.input().HoleHeight(
        member.record().Holes.Height());  // which a round or square hole has as its width
}

// The rules look at all holes, and would take one that is still to be placed for one at the left support.
bool canBeChecked(const clsHoles& holes) {
    // The current hole needs a location itself. An untouched new row, round and without height,
    // does not hold up the others, but one with a height and no location does.
    return holes.Location() != 0 && std::ranges::none_of(holes.rows(), [](const HoleRow& hole) {
               return hole.Location == 0 && (hole.Height != 0 || hole.Shape != roundHole);
           });
}

void checkCell(Editing member, HoleColumn column, float value) {
    if (!canBeChecked(member.record().Holes)) return;
    clsInputData& input = member.input();
    IDesign& design = member.design();
    if (!input.OutputData().Complete() && !design.DesignBest())
        design.LookupItem();  // for the depth of its web

    // How wide a hole may be is not known before the depth is.
    if (column == holeWidthColumn && member.record().Depth == 0) {
        // The location is checked instead, and its value has to go along with the column.
        column = holeLocationColumn;
        value = member.record().Holes.Location();
    }
    // The check is given only a value, so the column it belongs to has to be set first.
    input.CurrentHoleCol(column);
    input.CheckHoleErrors(platform::widened(value));
}

}  // namespace

std::vector<GridColumn> holeColumns() {
    return {
        {"Shape", CellKind::choice},    {"Height or Diameter (in)", CellKind::size},
        {"Width (in)", CellKind::size}, {"Location", CellKind::length},
        {"Comments", CellKind::text},
    };
}

CellRows holeCells(Editing member) {
    const std::vector<std::string> shapes = shapeNames(member.services.texts);
    CellRows rows;
    for (const HoleRow& hole : member.record().Holes.rows()) {
        // A round hole has its diameter in the height column, so its width is blank and locked. A
        // shape code outside the three shows the nearest name.
        const bool isRound = hole.Shape == roundHole;
        rows.push_back({
            {shapes[std::clamp<int>(hole.Shape, roundHole, rectangularHole)], shapes},
            {sizeText(hole.Height)},
            {.Text = isRound ? "" : sizeText(hole.Width), .Editable = !isRound},
            {lengthOrNothing(hole.Location)},
            {hole.Notes},
        });
    }
    return rows;
}

void enterHoleCell(Editing member, int row, int column, Text typed) {
    clsInputData& input = member.input();
    const clsHoles& hole = member.record().Holes;
    // The grid counts rows from 0, the input from 1. This comes before any setter, or the text
    // would land in another hole.
    input.CurrentHoleRow(static_cast<std::int16_t>(row + 1));
    switch (column + holeShapeColumn) {
        case holeShapeColumn:
            setShape(member, typed);
            // The location stands in for the shape here, and the check starts from it.
            return checkCell(member, holeLocationColumn, hole.Location());
        case holeHeightColumn:
            input.HoleHeight(typedNumber(inchesIn(typed)));
            // Read back after the setter, so the check gets the height as it was stored, not as it
            // was typed.
            return checkCell(member, holeHeightColumn, hole.Height());
        case holeWidthColumn:
            input.HoleWidth(typedNumber(inchesIn(typed)));
            return checkCell(member, holeWidthColumn, hole.Width());
        case holeLocationColumn:
            input.HoleLocation(typedLength(typed));
            return checkCell(member, holeLocationColumn, hole.Location());
        case commentsColumn:
            return input.HoleComments(std::string(typed));
    }
}

bool canAddHole(Editing member) {
    return inputsOf(member).Holes &&
           member.input().HoleCount() < clsInputData::MaxHoleMemProject(member.services.user.Permissions());
}

void addHole(Editing member) {
    pasteHole(member, {});
}

void pasteHole(Editing member, const HoleRow& hole) {
    // A full member, or one that takes no holes, ignores the call without a message.
    if (!canAddHole(member)) return;
    clsInputData& input = member.input();
    // The setters below fill the current hole, so the new one has to be there first.
    input.AddHole();
    input.HoleShape(hole.Shape);
    input.HoleHeight(hole.Height);
    input.HoleWidth(hole.Width);
    input.HoleComments(hole.Notes);
}

void deleteHole(Editing member, int row) {
    // Holes are removed by their ID, which is looked up by a row counted from 1.
    member.input().Remove(holeRows, member.record().Holes.HoleID(row + 1));
}

}  // namespace selvara
