// clsArdeno: what the controls and grids of the window enter for the selected member.
#include <algorithm>

#include "clsArdeno.h"
#include "member/jobdb/MemberUse.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::as;
using platform::Text;
using platform::Values;
using M = MemberValues;

// The comma fold assigns the named fields one after the other. A field that is not named keeps its
// value in the target, so a new control needs its field in the caller's list.
template <auto... Fields>
void copyFields(MemberValues& to, const MemberValues& from) {
    ((to.*Fields = from.*Fields), ...);
}

// The columns in which a grid shows the values of a load. Column 0 holds the place of the row.
struct LoadColumns {
    Text TypeCode;
    // Two of these may name the same cell: where a grid has one column for both ends, the value is
    // read twice and the load is uniform.
    int StartingLL, EndingLL, StartingDL, EndingDL, StartLocation, EndLocation;
    int Units, LoadDurationIndex;
    int Replace;  // 0 when it cannot
    int LoadID, SpanID, Notes;
};
// In a "P" row {1, 500, 100, 6.5, "plf", ...} the cell 500 becomes both StartingLL and EndingLL,
// 100 both dead loads and 6.5 both locations. Cell 6 of that grid is not read, so the ids start at
// 7.
constexpr LoadColumns loadGrids[] = {
    {"U", 1, 1, 2, 2, 3, 4, 5, 6, 7, 8, 9, 10},
    {"T", 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12},
    {"P", 1, 1, 2, 2, 3, 3, 4, 5, 0, 7, 8, 9},
};

enum HoleColumns {
    shapeCell = 1,
    heightCell,
    widthCell,
    locationCell,
    holeIDCell,
    holeSpanCell,
    holeNotesCell
};

// A text that is no number is Error 13.
float number(const platform::Value& cell) {
    // Text goes through the strict conversion, so "?" throws instead of counting as 0; a cell of
    // another type is converted by as.
    const auto* text = std::get_if<std::string>(&cell);
    return text ? static_cast<float>(platform::strictNumber(*text)) : as<float>(cell);
}

// The cells are read with at, so a row that is too short throws instead of reading past its end.
// The last argument of isPerSpacing depends on the grid: the same "plf" gives UseOC in "P" but not
// in "U" or "T".
LoadRow loadIn(const Values& cells, const LoadColumns& at) {
    return {.TypeCode = std::string(at.TypeCode),
            .StartingLL = number(cells.at(at.StartingLL)),
            .EndingLL = number(cells.at(at.EndingLL)),
            .StartingDL = number(cells.at(at.StartingDL)),
            .EndingDL = number(cells.at(at.EndingDL)),
            .StartLocation = number(cells.at(at.StartLocation)),
            .EndLocation = number(cells.at(at.EndLocation)),
            .LoadDurationIndex = platform::toInt16(number(cells.at(at.LoadDurationIndex))),
            .UseOC = isPerSpacing(textOf(cells.at(at.Units)), at.TypeCode == "P"),
            .AddOrReplace = at.Replace != 0 && as<std::int32_t>(cells.at(at.Replace)) != 0,
            .GridIndex = as<std::int32_t>(cells.at(0)),
            .LoadID = as<std::int32_t>(cells.at(at.LoadID)),
            .SpanID = as<std::int32_t>(cells.at(at.SpanID)),
            .Notes = textOf(cells.at(at.Notes))};
}

HoleRow holeIn(const Values& cells) {
    // The shape is needed first, because it decides whether the width counts. For a round hole the
    // width cell is not even converted, so whatever is left in it can neither fail nor be taken
    // over.
    const HoleShapeCode shape = holeShapeNamed(textOf(cells.at(shapeCell)));
    return {.Shape = shape,
            .Height = number(cells.at(heightCell)),
            .Width = shape == roundHole ? 0 : number(cells.at(widthCell)),
            .Location = number(cells.at(locationCell)),
            .HoleID = as<std::int32_t>(cells.at(holeIDCell)),
            .SpanID = as<std::int32_t>(cells.at(holeSpanCell)),
            .Notes = textOf(cells.at(holeNotesCell))};
}

template <class Row>
std::vector<std::int32_t> idsOf(const std::vector<Row>& rows, std::int32_t Row::*id) {
    std::vector<std::int32_t> ids;
    for (const Row& row : rows) ids.push_back(row.*id);
    return ids;
}

}  // namespace

void clsArdeno::SaveMemberUse(int typeUse) {
    // An index outside the table is ignored and leaves the former use as it was.
    if (typeUse < 0 || typeUse >= static_cast<int>(std::size(memberUses))) return;
    const MemberUse& use = memberUses[typeUse];
    clsInput& entered = InputData().InputDetail();
    // Glued is optional in the table: a use without it leaves the present setting alone.
    if (use.Glued) entered.Glued = *use.Glued;
    entered.MemType = use.MemType;
    entered.AppMemUse = OutputData().Design().TypeUseName(typeUse);
}

void clsArdeno::SaveProject(const ProjectHeader& entered, bool allFields) {
    ProjectHeader& header = *project->header;
    header.JobNo = entered.JobNo;
    // The name belongs to one project. A header that was filled for another ProjID still delivers
    // the job number and the building code, but must not rename the selected project.
    if (entered.ProjID == header.ProjID) header.Project = entered.Project;
    header.BuildingCode = entered.BuildingCode;
    header.BuildingCodeEdition = entered.BuildingCodeEdition;
    if (!allFields) return;
    header.Designer = entered.Designer;
    header.Location = entered.Location;
    header.ProjectDesc = entered.ProjectDesc;
}

void clsArdeno::SaveAppClass(const MemberValues& entered, float loadDuration) {
    clsInput& input = InputData().InputDetail();
    copyFields<&M::AppClassID, &M::AppLiveLoad, &M::AppDeadLoad, &M::AppPartitionLoad, &M::AppSafeLoad,
               &M::AppRoamingLoad, &M::AppLoadDurIndex, &M::AppMemUse, &M::AppDesc>(input, entered);
    // The duration arrives as a factor or as a percentage, and 10 is the limit: 1.15 becomes 115,
    // 115 stays 115, and 10 itself still counts as a factor and becomes 1000.
    input.AppLoadDur = platform::toInt16(loadDuration > 10 ? loadDuration : loadDuration * 100);
}

void clsArdeno::UpdateGeometry(const MemberValues& entered) {
    clsInput& input = InputData().InputDetail();
    copyFields<&M::Span, &M::SType, &M::OHLeft, &M::OHRight, &M::Slope, &M::ClearSpan, &M::Tributary,
               &M::UnBracedTop, &M::UnBracedBottom, &M::SpanDesc, &M::BearingLocation, &M::CheckPerformance>(
        input, entered);
    input.Qty = 1;
}

void clsArdeno::UpdateLoads(const GridRows& grid, Text typeCode) {
    // The comparison is exact, so "u" finds no grid and nothing changes. That differs from an
    // empty grid of a known type, which removes the loads of that type.
    const auto columns = std::ranges::find(loadGrids, typeCode, &LoadColumns::TypeCode);
    if (columns == std::end(loadGrids)) return;
    std::vector<LoadRow> rows;  // all of them are read before the first one changes anything
    for (const Values& cells : grid) rows.push_back(loadIn(cells, *columns));

    clsLoading& loads = InputData().InputDetail().Loading;
    // Loads of this type whose id is missing from the grid go first; loads of the other types
    // stay. Then a row with a known LoadID changes that load, and a row with LoadID 0 becomes a
    // new one.
    loads.RemoveSelect(typeCode, idsOf(rows, &LoadRow::LoadID));
    for (const LoadRow& row : rows) loads.Append(row, loads.EditLoad(row.LoadID));
}

void clsArdeno::UpdateHoles(const GridRows& grid) {
    // As with the loads, a cell that cannot be converted throws here, before a hole has been
    // touched.
    std::vector<HoleRow> rows;
    for (const Values& cells : grid) rows.push_back(holeIn(cells));

    // A grid may still hold the id that the member had before it was stored.
    const auto first = std::ranges::find_if(rows, [](const HoleRow& row) { return row.SpanID != 0; });
    // The first row with a SpanID speaks for the whole grid: if it names another member, nothing
    // is taken. Rows with SpanID 0 and an empty grid pass, and the empty one removes the holes.
    if (first != rows.end() && first->SpanID != member->id() && first->SpanID != member->earlierID()) return;

    clsHoles& holes = InputData().Holes();
    holes.RemoveSelect(idsOf(rows, &HoleRow::HoleID));
    for (const HoleRow& row : rows) holes.Append(row, holes.EditHole(row.HoleID, 0));
}

}  // namespace selvara
