// The loads on one member: those that the designer entered, and rows that stand for its application loads.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "Receivers.h"
#include "RowTable.h"
#include "member/services/DesignMethod.h"

namespace selvara {

class clsGeometry;

// Locations are feet from the member's left end. Loads are pounds per foot, or with UseOC pounds per square
// foot. A point load has only start values: pounds, or with UseOC pounds per foot of spacing.
struct LoadRow {
    std::string TypeCode = "U";  // "U" uniform, "T" tapered, "P" point load
    float StartingLL = 0, EndingLL = 0;
    float StartingDL = 0, EndingDL = 0;
    float StartLocation = 0, EndLocation = 0;
    std::int16_t LoadDurationIndex = 0;
    bool UseOC = false;             // for each unit of the member's spacing
    std::int16_t AddOrReplace = 0;  // 1 takes the place of the application load
    std::int32_t GridIndex = 0;     // its row in the grid of loads
    std::int32_t LoadID = 0;
    std::int32_t SpanID = 0;
    std::string Notes = {};
    bool ApplicationLoad = false;  // made from the member's application loads, and never stored
    bool IsPartition = false;

    bool PointLoad() const { return TypeCode == "P"; }
    bool hasLiveLoad() const { return StartingLL != 0 || (!PointLoad() && EndingLL != 0); }
    // It takes load off its member: what is entered as the application load, or dead load.
    bool relieves() const { return AddOrReplace != 0 || StartingDL < 0 || (!PointLoad() && EndingDL < 0); }
    bool operator==(const LoadRow&) const = default;
};

// UseOC of a load in these units, in any letter case. Error 13 when such a load cannot have them.
bool isPerSpacing(platform::Text units, bool pointLoad);

constexpr bool isSnowOrRoof(int loadType) {
    return loadType == Snow || loadType == Roof;
}

// One row as a grid shows it. Kind 0 is a point load, 1 a uniform and 2 a tapered one.
struct LoadCells {
    int Kind = 0;
    platform::Values Cells;
};

class clsLoading : public RowTable<LoadRow, &LoadRow::LoadID> {
public:
    clsLoading();

    bool IsBOF() const { return cursor <= 0; }
    void MoveLast() { cursor = size(); }
    void MovePrev() { cursor = std::max(cursor - 1, 0); }
    void Row(int number) { cursor = number; }

    // "U", "T" and "P" count one type, "SP" all that the designer entered, and an empty text every row.
    int Count(platform::Text typeCode = {}) const;
    bool ApplicationLoadExists() const;
    bool NeedOC() const;      // a row is given for each unit of spacing
    bool MixedUnits() const;  // and another one is not

    // Adds an empty load and makes it current; or the load that has the id. The id 0 asks for a new one.
    // Error 457 when a load of another type has it.
    int Add(platform::Text typeCode, std::int32_t loadID = 0, std::int32_t gridIndex = 0);
    // Makes the load with this id current. The answer is what Append is told as "updateOnly": False when
    // there is no such load, and True in an empty table, where Append adds in any case.
    bool EditLoad(std::int32_t loadID) { return edit(loadID, 0); }
    // Adds the load, or with "updateOnly" stores it in the place of the current one. Answers the number of a
    // new row, else 0; a load of another member changes nothing.
    int Append(LoadRow load, bool updateOnly = false);
    // Removes the designer's loads of this type but for these.
    void RemoveSelect(platform::Text typeCode, const std::vector<std::int32_t>& keptIDs);
    void removeRelief() { removeRows(&LoadRow::relieves); }

    // The current row. Locations that are out of order are refused with Errors 33874 and 33875.
    const std::string& TypeCode() const { return row().TypeCode; }
    std::int32_t LoadID() const { return row().LoadID; }
    bool ApplicationLoad() const { return row().ApplicationLoad; }
    float StartingLL() const { return row().StartingLL; }
    void StartingLL(float value) { change().StartingLL = value; }
    float EndingLL() const { return row().EndingLL; }
    void EndingLL(float value) { change().EndingLL = value; }
    float StartingDL() const { return row().StartingDL; }
    void StartingDL(float value) { change().StartingDL = value; }
    float EndingDL() const { return row().EndingDL; }
    void EndingDL(float value) { change().EndingDL = value; }
    float StartingLoad() const { return row().StartingLL + row().StartingDL; }
    float EndingLoad() const { return row().EndingLL + row().EndingDL; }
    float StartLocation() const { return row().StartLocation; }
    void StartLocation(float feet);
    float EndLocation() const { return row().EndLocation; }
    void EndLocation(float feet);
    std::int16_t LoadDurationIndex() const { return row().LoadDurationIndex; }
    void LoadDurationIndex(std::int16_t value) { change().LoadDurationIndex = value; }
    float LoadDuration() const { return UserLoadDuration(row().LoadDurationIndex); }
    bool PointLoad() const { return row().PointLoad(); }
    void PointLoad(bool value);
    bool UseOC() const { return row().UseOC; }
    void UseOC(bool value) { change().UseOC = value; }
    std::int16_t AddOrReplace() const { return row().AddOrReplace; }
    void AddOrReplace(std::int16_t value) { change().AddOrReplace = value; }
    float LiveLoad(float location) const;  // at a place; 0 outside the load
    float DeadLoad(float location) const;

    // Duration factors by load type. Only that of snow can be changed, to 1.00 up to 1.25 under allowable
    // stress design; a value above 10 is a percentage.
    void LimitStatesDesign(bool value) { limitStates = value; }
    bool LimitStatesDesign() const { return limitStates; }
    float UserLoadDuration(int index) const;  // 0 for an unknown index
    void UserLoadDuration(int index, float value);
    // Limit states know no live load of a roof: what was entered as one acts as snow there, and is called so.
    std::int16_t nameUnderCode(std::int16_t loadType) const {
        return limitStates && loadType == Roof ? std::int16_t{Snow} : loadType;
    }
    void makeSnowOrRoof(std::int16_t loadType);  // all snow and roof loads, but for the application loads

    // The rows of the application loads, in psf over the whole member. A load of 0 takes its row away.
    void AppLiveLoad(float loadDuration, std::int16_t loadDurationIndex, float overallLength, float value);
    void AppDeadLoad(std::int16_t loadDurationIndex, float overallLength, float value);
    void AppPartitionLoad(std::int16_t loadDurationIndex, float overallLength, float value);

    // Refuses loads that no design can take: Errors 33875, 33877, 33879.
    void CheckAllLoads() const;
    float MaximumPointLoad() const;  // this and the next one are for clients
    float MaximumUniformLoad() const;

    void OverallLength(float feet) { overallLength = feet; }
    // The left end has moved right by this many feet, or the member has this overall length now. What is on
    // the member stays where it is, and what lies beyond the end is cut off. On new length a load that
    // reached the end goes on along its lines until its live or its dead load is 0. A point load that is
    // nearer to the end than "besideTip" moves with it. The application rows go.
    void AdjustLeftEnd(float change, float besideTip);
    void AdjustRightEnd(float newOverallLength, float besideTip);

    // These hand over all rows, those of the application loads too. A tributary of 0 leaves loads per unit of
    // spacing as they are. No load combination of limit states holds snow and the live load of a roof, though
    // both lie on it: there, the designer's snow and roof loads act with the member's application load.
    void LoadObject(AnalysisReceiver& analysis, const clsGeometry& geometry, double slopeCorrection,
                    std::int16_t applicationLoadType) const;
    void LoadObject(DiagramReceiver& diagram, float tributary) const;

    LoadCells GetRow(int number = currentRow) const;
    // The designer's loads of a kind: [column][row], with the column names as one more row at the end; empty
    // when there is none.
    platform::Grid GetRows(MemberRecordKind kind) const;
    // The rows that the project file holds. The table takes its columns over.
    platform::Grid GetRows(MemberRecordKind kind, const MemberRecords& file);
    // Appends the loads of a row array. When one cannot be read, the error names it and none is added.
    void SetRows(const platform::Grid& rows);

    // Both regard the designer's loads only.
    clsLoading Clone(std::int32_t copyID) const;
    bool HasChanged(const clsLoading& other) const;

private:
    void checkTypeOf(std::int32_t loadID, platform::Text typeCode) const;
    void turnAround();
    float durationOf(const LoadRow& load) const;  // Error 9 for an unknown load type
    int findAppRow(bool partition, bool create);
    bool removeWithoutLoad(int appRow);

    bool limitStates = false;
    DurationFactors allowableStress = allowableStressDurations;
    float overallLength = 0;
};

}  // namespace selvara
