/*
 * Shows a member's own loads as the cells of three grids and carries typed cells back into them. A
 * table of layouts gives each grid its type code, units and columns, and the Field of a column
 * decides what cellOf() reads and what enter() writes. Edits go through clsInputData, whose
 * setters work on the current load, so a load has to be made current first. Grid rows are
 * positions in the list from loadsIn() and are turned into a LoadID for each edit.
 */
#include "LoadRowEdits.h"

#include <span>

#include "Entries.h"
#include "LoadDurations.h"
#include "SpanEdits.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::plain;
using platform::Text;

// Live and dead are those of a load that has no other values at its end.
enum Field {
    live,
    dead,
    startLive,
    endLive,
    startDead,
    endDead,
    // Also the place of a point load, which has no end.
    start,
    end,
    units,
    duration,
    replace,
    comments
};

// Adds to the column that the grid shows the field behind it. The heading cannot serve for that,
// as \"Location\" and \"Start\" show the same field.
struct LoadColumn : GridColumn {
    Field Shows;
};

constexpr LoadColumn liveColumn{{"Live", CellKind::load}, live}, deadColumn{{"Dead", CellKind::load}, dead},
    startColumn{{"Start", CellKind::length}, start}, endColumn{{"End", CellKind::length}, end},
    unitsColumn{{"Units", CellKind::choice}, units}, durationColumn{{"Duration", CellKind::choice}, duration},
    replaceColumn{{"Add/Replace", CellKind::choice}, replace},
    commentsColumn{{"Comments", CellKind::text}, comments};

constexpr LoadColumn uniformColumns[] = {liveColumn,  deadColumn,     startColumn,   endColumn,
                                         unitsColumn, durationColumn, replaceColumn, commentsColumn};
// A point load has a single location and is always added, so End and Add/Replace are missing.
// Column numbers therefore differ between the grids and mean something only together with their
// layout.
constexpr LoadColumn pointColumns[] = {liveColumn,  deadColumn,     {{"Location", CellKind::length}, start},
                                       unitsColumn, durationColumn, commentsColumn};
constexpr LoadColumn taperedColumns[] = {{{"Start Live", CellKind::load}, startLive},
                                         {{"End Live", CellKind::load}, endLive},
                                         {{"Start Dead", CellKind::load}, startDead},
                                         {{"End Dead", CellKind::load}, endDead},
                                         startColumn,
                                         endColumn,
                                         unitsColumn,
                                         durationColumn,
                                         replaceColumn,
                                         commentsColumn};

// UnitPerSpacing is the unit of a load with UseOC, which is given per foot of spacing: lb becomes
// plf, and plf becomes psf. TypeCode is what a LoadRow carries to belong to this grid.
struct GridLayout {
    const char* TypeCode;
    const char *Unit, *UnitPerSpacing;
    std::span<const LoadColumn> Columns;
};
// The layouts stand in the order of LoadGrid.
constexpr GridLayout layouts[] = {
    {"U", "plf", "psf", uniformColumns},
    {"P", "lb", "plf", pointColumns},
    {"T", "plf", "psf", taperedColumns},
};

const GridLayout& layoutOf(LoadGrid grid) {
    return layouts[static_cast<int>(grid)];
}

// A load that was cut at a new end has more digits than anybody typed.
Cell loadCell(float load) {
    // Rounds for display only; the row keeps its own digits until somebody types into the cell.
    return {plain(platform::roundEven(load, 2))};
}

// For a choice, the cell holds the present value and then the list to pick from. A new Field needs
// a case both here and in enter().
Cell cellOf(Editing member, const GridLayout& layout, const LoadRow& load, Field field) {
    switch (field) {
        case live:
        case startLive:
            return loadCell(load.StartingLL);
        case dead:
        case startDead:
            return loadCell(load.StartingDL);
        case endLive:
            return loadCell(load.EndingLL);
        case endDead:
            return loadCell(load.EndingDL);
        case start:
            return {FormatLength(load.StartLocation)};
        case end:
            return {FormatLength(load.EndLocation)};
        case units:
            return {load.UseOC ? layout.UnitPerSpacing : layout.Unit, {layout.Unit, layout.UnitPerSpacing}};
        case duration:
            // The name comes from nameUnderCode(), as the same stored type may go by another name
            // under another code: a roof load is called snow under the Canadian one.
            return {LoadTypeName(member.record().Loading.nameUnderCode(load.LoadDurationIndex)),
                    DurationPickList(member)};
        case replace:
            return {load.AddOrReplace == 1 ? "Replace" : "Add", {"Add", "Replace"}};
        case comments:
            return {load.Notes};
    }
    return {};
}

// The value goes into the current load.
void enter(Editing member, const GridLayout& layout, Field field, Text typed) {
    clsInputData& input = member.input();
    switch (field) {
        case live:
            input.StartingLiveLoad(typedNumber(typed));
            // Reads back what the setter stored instead of using the typed number again, so that
            // both ends are equal whatever the setter made of the entry.
            return input.EndingLiveLoad(input.StartingLiveLoad());
        case dead:
            input.StartingDeadLoad(typedNumber(typed));
            return input.EndingDeadLoad(input.StartingDeadLoad());
        case startLive:
            return input.StartingLiveLoad(typedNumber(typed));
        case endLive:
            return input.EndingLiveLoad(typedNumber(typed));
        case startDead:
            return input.StartingDeadLoad(typedNumber(typed));
        case endDead:
            return input.EndingDeadLoad(typedNumber(typed));
        case start:
            return input.StartingLocation(typedLength(typed));
        case end:
            return input.EndingLocation(typedLength(typed));
        case units:
            // Any text but the unit per spacing means the plain unit. In the same way, anything
            // but \"Replace\" means Add below.
            return input.UseOC(typed == layout.UnitPerSpacing);
        case duration:
            // Goes through chooseDuration() and not the plain setter, because other snow or roof
            // loads may have to follow this one, and the user is told so.
            return chooseDuration(member, DurationIndex(typed));
        case replace:
            return input.AddOrReplace(typed == "Replace" ? 1 : 0);
        case comments:
            return input.LoadComments(std::string(typed));
    }
}

}  // namespace

// Works on a copy, so the record keeps all its rows. Those that remain keep their order, on which
// the row numbers of the grid rest.
std::vector<LoadRow> loadsIn(const clsInput& record, LoadGrid grid) {
    std::vector<LoadRow> loads = record.Loading.rows();
    std::erase_if(loads, [&](const LoadRow& load) {
        return load.ApplicationLoad || load.TypeCode != layoutOf(grid).TypeCode;
    });
    return loads;
}

std::vector<GridColumn> loadColumns(LoadGrid grid) {
    // Copies only the GridColumn part of each column; the Field stays in this file.
    return {layoutOf(grid).Columns.begin(), layoutOf(grid).Columns.end()};
}

// Builds the rows in the order of loadsIn(), so the position of a row here is the number that
// enterLoadCell() and deleteLoad() expect.
CellRows loadCells(Editing member, LoadGrid grid) {
    const GridLayout& layout = layoutOf(grid);
    CellRows rows;
    for (const LoadRow& load : loadsIn(member.record(), grid)) {
        std::vector<Cell>& cells = rows.emplace_back();
        for (const LoadColumn& column : layout.Columns)
            cells.push_back(cellOf(member, layout, load, column.Shows));
    }
    return rows;
}

void enterLoadCell(Editing member, LoadGrid grid, int row, int column, Text typed) {
    // Makes the load current before enter() writes to it. A row that does not exist throws
    // std::out_of_range from at(); the column is not checked and must be one of the layout's.
    member.input().MoveAbsolute(loadRows, 0, loadsIn(member.record(), grid).at(row).LoadID);
    enter(member, layoutOf(grid), layoutOf(grid).Columns[column].Shows, typed);
}

// Leaves the start and the loads at the defaults of LoadRow. The end is set for point loads, too,
// but pasteLoad() passes it over for them.
void addLoad(Editing member, LoadGrid grid) {
    pasteLoad(member, {.TypeCode = layoutOf(grid).TypeCode,
                       .EndLocation = overallLength(member.record()),
                       .LoadDurationIndex = member.record().AppLoadDurIndex});
}

// AddLoad() has to come first, as the setters after it fill the load that it made current. Values
// go in one by one through the same setters that typed cells use, and the duration goes last.
void pasteLoad(Editing member, const LoadRow& load) {
    clsInputData& input = member.input();
    input.AddLoad(load.TypeCode);
    input.StartingLocation(load.StartLocation);
    if (!load.PointLoad()) input.EndingLocation(load.EndLocation);
    input.StartingLiveLoad(load.StartingLL);
    input.StartingDeadLoad(load.StartingDL);
    input.EndingLiveLoad(load.EndingLL);
    input.EndingDeadLoad(load.EndingDL);
    input.UseOC(load.UseOC);
    input.AddOrReplace(load.AddOrReplace);
    input.LoadComments(load.Notes);
    // Limit states would hide a mixture of snow and roof loads until the type returns from them.
    if (member.record().Loading.LimitStatesDesign()) return chooseDuration(member, load.LoadDurationIndex);
    // A load from another member may have a duration that this one does not offer, so
    // durationOnOffer() picks the one to store.
    input.LoadDurationIndex(member.record().durationOnOffer(load.LoadDurationIndex));
}

// Removes by LoadID, since the grid's row number counts neither the loads of other grids nor the
// application's rows. The rows below move up: after row 0 is deleted, the former row 1 is row 0.
void deleteLoad(Editing member, LoadGrid grid, int row) {
    member.input().Remove(loadRows, loadsIn(member.record(), grid).at(row).LoadID);
}

}  // namespace selvara
