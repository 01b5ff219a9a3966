// The holes through the web of one member, and the rules that they must keep.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "Receivers.h"
#include "RowTable.h"

namespace selvara {

class clsGeometry;

enum HoleShapeCode : std::int16_t { roundHole, squareHole, rectangularHole };
HoleShapeCode holeShapeNamed(platform::Text name);  // in any letter case; Error 13 for another word

struct HoleRow {
    std::int16_t Shape = roundHole;
    float Height = 0, Width = 0;  // inches; both are the diameter of a round hole
    float Location = 0;           // feet from the member's left end to the centre
    std::int32_t HoleID = 0;
    std::int32_t SpanID = 0;
    std::string Notes = {};

    float Diameter() const { return Shape == roundHole ? Height : 0; }
    bool operator==(const HoleRow&) const = default;
};

// How many holes a member may have, and how far they stay away from its ends and supports, in inches.
struct HoleLimits {
    int MaxHolesInMember = 0, MaxSqRectHoles = 0;
    float MaxHoleToEnd = 0, MaxHoleToIntSupport = 0;
};
const HoleLimits& holeLimits(std::int32_t permissions);  // of the user

// A cell of the grid of holes, and the value that is being entered there; 0 when none is.
enum HoleColumn : std::int16_t { holeShapeColumn = 1, holeHeightColumn, holeWidthColumn, holeLocationColumn };
struct HoleCell {
    int Row = 0;  // 0 is none
    int Column = 0;
    float NewData = 0;
};

class clsHoles : public RowTable<HoleRow, &HoleRow::HoleID> {
public:
    clsHoles();

    int Count() const { return size(); }
    std::int32_t HoleID(int number) const { return row(number).HoleID; }

    // Adds a round hole without a size and makes it current; or the hole that has the id. The id 0 asks for a
    // new one.
    int Add(std::int32_t holeID = 0) { return add(holeID); }
    // Makes the hole with this id current, or with the id 0 the one of this number. The answer is what Append
    // is told as "updateOnly": False when there is no such hole, and True in an empty table, where Append
    // adds in any case.
    bool EditHole(std::int32_t holeID, int number) { return edit(holeID, number); }
    // Adds the hole, or with "updateOnly" stores it in the place of the current one. The height of a round
    // hole is its diameter; another one is square when both sizes are equal. Answers the number of a new row,
    // else 0; a hole of another member changes nothing.
    int Append(HoleRow hole, bool updateOnly = false);
    void RemoveSelect(const std::vector<std::int32_t>& keptIDs);  // removes all but these
    void DeleteAllHoles();

    // The current hole. Sizes and locations below 0 are refused with Error 34640. A round or square hole
    // keeps its sides equal.
    std::int16_t Shape() const { return row().Shape; }
    void Shape(std::int16_t value) { change().Shape = value; }
    float Height() const { return row().Height; }
    void Height(float inches);
    float Width() const { return row().Width; }
    void Width(float inches);
    float Diameter() const { return row().Diameter(); }
    void Diameter(float inches);  // makes it round
    float Location() const { return row().Location; }
    void Location(float feet);

    // These shift the holes with a left end that moved right by this many feet, and remove those that the
    // ends cut.
    void AdjustLeftEnd(float change);
    void AdjustRightEnd(float newOverallLength);

    // Error 34640 when a hole is too close to an end, a support or another hole, or when there are too many.
    // The supports stand at the ends of the spans, in feet, of which the first one begins at "spanBegin".
    void CheckRelativeHoleData(const std::vector<float>& spans, float overallLength, float spanBegin,
                               const HoleLimits& limits, std::int32_t permissionLevel, const HoleCell& cell);

    float MaxHeight() const;
    float MinimumHoleToX(float feet) const;  // clear distance to the next hole; 0 inside one
    // These are for clients. Places are inches; a round hole counts as its centre, another one as its two
    // edges.
    bool IsHoleLocation(float inches) const;
    int HoleSide(float inches) const;  // 1 at a left edge, 2 at a right one, else 0

    void LoadObject(AnalysisReceiver& analysis, const clsGeometry& geometry, double slopeCorrection) const;
    void LoadObject(DiagramReceiver& diagram) const;

    // The cells are number, shape, height, width, location, id, member and comment.
    platform::Values GetRow(int number = currentRow) const;
    // [column][row], with the column names as one more row at the end; empty when there is none.
    platform::Grid GetRows() const;
    // The rows that the project file holds. The table takes its columns over.
    platform::Grid GetRows(const MemberRecords& file);
    // Appends the holes of a row array. When one cannot be read, the error names it and none is added.
    void SetRows(const platform::Grid& rows);

    clsHoles Clone(std::int32_t copyID) const;
    bool HasChanged(const clsHoles& other) const;
};

}  // namespace selvara
