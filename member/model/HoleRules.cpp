// Where holes may be, where they are, and how they are handed over.
#include <cmath>

#include "clsGeometry.h"
#include "clsHoles.h"
#include "member/services/clsUser.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

constexpr float noHole = 3.402823e+38f;  // farther than any

using platform::plain;
using platform::roundEven;

// Tolerates the noise of single precision: 7.9996 is rounded to 8 and is not less than 8, while
// 7.99 is.
bool isLess(double a, double b) {
    return roundEven(a, 3) - b < -0.001;
}

// The difference is rounded, not the places themselves, so two places close to a rounding boundary
// still match.
bool isSamePlace(double a, double b) {
    return std::abs(roundEven(a - b, 3)) <= 0.001;
}

[[noreturn]] void refuse(const std::string& text) {
    throw platform::Error(34640, text);
}

// Square and rectangular holes are counted together and tested first. Two square holes under the
// usual limits therefore get the message for their kind, though 2 is within the total of 3.
void checkCount(const std::vector<HoleRow>& holes, const HoleLimits& limits) {
    const auto count = [&](HoleShapeCode shape) { return std::ranges::count(holes, shape, &HoleRow::Shape); };
    const auto angular = count(squareHole) + count(rectangularHole);
    const auto refuseMore = [](const std::string& which, int most) {
        refuse("Too many " + which + "holes in member.\rMaximum holes per member is " + std::to_string(most) +
               ".");
    };
    if (angular > limits.MaxSqRectHoles) refuseMore("square and rectangular ", limits.MaxSqRectHoles);
    if (angular + count(roundHole) > limits.MaxHolesInMember) refuseMore("", limits.MaxHolesInMember);
}

void enter(HoleRow& hole, const HoleCell& cell) {
    // A value of 0 means that nothing is entered, and the stored one stays in force for the
    // distances.
    if (cell.NewData == 0) return;
    switch (cell.Column) {
        case holeShapeColumn:
            hole.Shape = platform::toInt16(cell.NewData);
            break;
        case holeHeightColumn:
            hole.Height = cell.NewData;
            break;
        case holeWidthColumn:
            hole.Width = cell.NewData;
            break;
        case holeLocationColumn:
            hole.Location = cell.NewData;
            break;
    }
}

// How far holes keep away from what is next to them. Lengths are inches, but for the locations of holes.
struct Distances {
    // Held by reference, so the limits must outlive this object.
    const HoleLimits& limits;
    bool engineering;
    // Turns the location of a hole from feet into the inches of all other lengths.
    float baseUnit;

    float diameters() const { return engineering ? 1 : 2; }

    void checkEnds(const HoleRow& hole, float memberLength) const {
        const float centre = hole.Location * baseUnit;
        // The distance is counted from the centre. A round hole of 4 in needs 8 in, or 4 for
        // engineers; for others half the width is added to the limit.
        const float distance =
            hole.Shape == roundHole ? hole.Height * diameters() : limits.MaxHoleToEnd + hole.Width / 2;
        // A hole at location 0 is exempt at the left end only. In a member of 144 in, a distance
        // of 8 in allows centres from 8 to 136 in.
        const bool nearLeft = hole.Location != 0 && isLess(centre, distance);
        if (nearLeft || isLess(memberLength - distance, centre))
            refuse("Hole too close to end of joist.\rDistance must be greater than " + plain(distance) +
                   "\".");
    }

    void checkSupport(const HoleRow& hole, float support) const {
        // For engineers the distance grows with the hole: a width of 16 in needs 10 in. Otherwise
        // it is the fixed limit, whatever the width.
        const float angular = engineering ? hole.Width / 2 + 2 : limits.MaxHoleToIntSupport;
        const float distance = hole.Shape == roundHole ? hole.Height * diameters() : angular;
        if (isLess(std::abs(support - hole.Location * baseUnit), distance))
            refuse("Hole too close to intermediate support. Minimum distance is " + plain(distance) + "\".");
    }

    // Needs the holes in order of location, since the clearance would turn negative the other way
    // round.
    void checkNeighbours(const HoleRow& left, const HoleRow& right) const {
        const float largest = std::max({left.Height, left.Width, right.Height, right.Width});
        // Measured from edge to edge: widths of 4 in at 4 and 8 ft leave 48 - 4 = 44 in. Twice the
        // largest size, 8 in, is needed under the usual rules.
        const float clear = (right.Location - left.Location) * baseUnit - (left.Width + right.Width) / 2;
        if (left.Location != 0 && diameters() * largest - 0.001 > clear)
            refuse("Adjacent holes too close.\rHoles must be " + plain(diameters()) +
                   " diameters apart based on largest hole.");
    }
};

// A round hole counts as its centre.
float edge(const HoleRow& hole, int side, float baseUnit) {
    // Side 1 is the left edge, another number the right one. A square hole of 4 in at 6 ft has
    // them at 70 and 74 in.
    const float half = hole.Shape == roundHole ? 0 : hole.Width / 2;
    return hole.Location * baseUnit + (side == 1 ? -half : half);
}

}  // namespace

void clsHoles::CheckRelativeHoleData(const std::vector<float>& spans, float overallLength, float spanBegin,
                                     const HoleLimits& limits, std::int32_t permissionLevel,
                                     const HoleCell& cell) {
    if (cell.Row == 0) return;
    // Makes the row of the cell current before the first rule can throw, so the cursor stands
    // there after a refusal too. Rows count from 1.
    MoveAbsolute(HoleID(cell.Row));
    checkCount(table, limits);

    // The typed value goes into a copy and takes part in the rules without being stored. Sorting
    // comes after it, because a new location can change which holes are neighbours.
    std::vector<HoleRow> holes = table;
    enter(holes[cell.Row - 1], cell);
    std::ranges::stable_sort(holes, {}, &HoleRow::Location);

    // The running sum gives the supports in inches: an overhang of 2 ft and two spans of 12 ft
    // make 24, 168 and 312.
    std::vector<float> supports = {spanBegin * baseUnit};
    for (const float span : spans) supports.push_back(supports.back() + span * baseUnit);

    const Distances distances{limits, (permissionLevel & engineer) != 0, baseUnit};
    for (const HoleRow& hole : holes) distances.checkEnds(hole, overallLength * baseUnit);
    for (const HoleRow& hole : holes)
        for (const float support : supports) distances.checkSupport(hole, support);
    // After sorting, comparing each hole with the one before it covers the neighbours. A single
    // hole has none.
    for (std::size_t i = 1; i < holes.size(); ++i) distances.checkNeighbours(holes[i - 1], holes[i]);
}

// ---- Places along the member

float clsHoles::MaxHeight() const {
    float largest = 0;
    for (const HoleRow& hole : table) largest = std::max(largest, hole.Height);
    return largest;
}

// The clear distance in feet from a place to the nearest edge of a hole, and 0 inside one. A hole
// 12 in wide at 6 ft is 12 - 6 = 6 in from 5 ft, which gives 0.5. An empty table answers with a
// huge number, so comparisons need no special case.
float clsHoles::MinimumHoleToX(float feet) const {
    float nearest = noHole;
    for (const HoleRow& hole : table) {
        const float clear = std::abs(hole.Location - feet) * baseUnit - hole.Width / 2;
        nearest = std::min(nearest, std::max(clear, 0.0f));
    }
    return nearest / baseUnit;
}

bool clsHoles::IsHoleLocation(float inches) const {
    return std::ranges::any_of(table, [&](const HoleRow& hole) {
        return isSamePlace(inches, edge(hole, 1, baseUnit)) || isSamePlace(inches, edge(hole, 2, baseUnit));
    });
}

// The first matching hole in table order decides. The answer 0 stands for the centre of a round
// hole as well as for no hole; IsHoleLocation() tells these two apart.
int clsHoles::HoleSide(float inches) const {
    for (const HoleRow& hole : table) {
        if (isSamePlace(inches, edge(hole, 1, baseUnit))) return hole.Shape == roundHole ? 0 : 1;
        if (isSamePlace(inches, edge(hole, 2, baseUnit))) return 2;
    }
    return 0;
}

// ---- Handing over

void clsHoles::LoadObject(AnalysisReceiver& analysis, const clsGeometry& geometry,
                          double slopeCorrection) const {
    if (analysis.IsLattica()) return;
    for (int number = 1; number <= size(); ++number) {
        const HoleRow& hole = row(number);
        // The analysis gets the place in inches, adjusted to the clear span before the slope is
        // divided out.
        const double place = geometry.ClearSpanAdjustment(hole.Location * baseUnit) / slopeCorrection;
        analysis.AppendHole(hole.Diameter(), hole.Height, hole.Width, static_cast<float>(place), number);
    }
}

// The diagram gets the locations in feet as they are stored, without the adjustments made for the
// analysis.
void clsHoles::LoadObject(DiagramReceiver& diagram) const {
    for (const HoleRow& hole : table)
        diagram.AppendHole(hole.Diameter(), hole.Height, hole.Width, hole.Location);
}

}  // namespace selvara
