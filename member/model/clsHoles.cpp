/*
 * Edits the web holes of a member on top of the rows and the cursor of RowTable. Sizes are inches
 * and locations feet, measured to the middle of the hole. The setters work on the current row, and
 * Shape ties height and width together. When an end of the member moves, holes that no longer fit
 * are removed.
 */
#include "clsHoles.h"

#include "clsGeometry.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

void checkNotNegative(float value) {
    if (value < 0) throw platform::Error(34640, "Hole sizes and locations cannot be less than zero.");
}

bool hasEqualSides(const HoleRow& hole) {
    return hole.Shape == roundHole || hole.Shape == squareHole;
}

float halfWidth(const HoleRow& hole, float baseUnit) {
    return hole.Width / 2 / baseUnit;
}

// Comments count, ids do not.
bool sameHole(const HoleRow& a, const HoleRow& b) {
    return a.Shape == b.Shape && a.Height == b.Height && a.Width == b.Width &&
           platform::roundEven(a.Location, 4) == platform::roundEven(b.Location, 4) && a.Notes == b.Notes;
}

}  // namespace

int clsHoles::Append(HoleRow hole, bool updateOnly) {
    // A round hole takes its width from the height. Otherwise the sides decide, whatever shape was
    // passed in: 4 by 4 becomes square, 4 by 6 rectangular.
    if (hole.Shape == roundHole)
        hole.Width = hole.Height;
    else
        hole.Shape = hole.Height == hole.Width ? squareHole : rectangularHole;
    return store(std::move(hole), updateOnly);
}

void clsHoles::RemoveSelect(const std::vector<std::int32_t>& keptIDs) {
    // With an empty list nothing is kept.
    removeRows([&](const HoleRow& hole) { return std::ranges::find(keptIDs, hole.HoleID) == keptIDs.end(); });
}

void clsHoles::DeleteAllHoles() {
    removeRows([](const HoleRow&) { return true; });
}

void clsHoles::Height(float inches) {
    HoleRow& hole = change();
    // Checked before anything is written, so a refused size leaves the hole as it was.
    checkNotNegative(inches);
    hole.Height = inches;
    if (hasEqualSides(hole)) hole.Width = inches;
}

void clsHoles::Width(float inches) {
    HoleRow& hole = change();
    checkNotNegative(inches);
    hole.Width = inches;
    if (hasEqualSides(hole)) hole.Height = inches;
}

void clsHoles::Diameter(float inches) {
    HoleRow& hole = change();
    checkNotNegative(inches);
    hole.Shape = roundHole;
    hole.Height = hole.Width = inches;
}

void clsHoles::Location(float feet) {
    HoleRow& hole = change();
    checkNotNegative(feet);
    hole.Location = feet;
}

void clsHoles::AdjustLeftEnd(float change) {
    // Tested before the shift, while the locations still count from the old end. A 12 in wide hole
    // at 3 ft begins at 2.5, so a change of 2.5 keeps it and moves it to 0.5.
    removeRows(
        [&](const HoleRow& hole) { return isBefore(hole.Location - halfWidth(hole, baseUnit), change); });
    for (HoleRow& hole : table) hole.Location -= change;
}

void clsHoles::AdjustRightEnd(float newLength) {
    removeRows(
        [&](const HoleRow& hole) { return isBefore(newLength, hole.Location + halfWidth(hole, baseUnit)); });
}

clsHoles clsHoles::Clone(std::int32_t newCopyID) const {
    clsHoles clone = *this;
    // The last row becomes current in the clone, whatever it was here.
    clone.cursor = clone.size();
    clone.CopyID(newCopyID);
    return clone;
}

bool clsHoles::HasChanged(const clsHoles& other) const {
    // Compared in order, so the same holes in another order, or one more of them, count as a
    // change.
    return !std::ranges::equal(table, other.table, sameHole);
}

}  // namespace selvara
