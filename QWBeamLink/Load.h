// One load on a member.
#pragma once
#include <string>

#include "Enums.h"
#include "Fields.h"

namespace mirevo {

// Locations are inches from the member's left end. Magnitudes are pounds for a concentrated load and pounds
// per inch for a distributed one; a spacing-sensitive load is given for each inch of the members' spacing.
class Load {
public:
    std::string Comments;                  // the load's label
    bool IsApplicationLoad = false;        // comes with the member's use
    bool ReplacesApplicationLoad = false;  // stands in its place, and does not add to it
    bool IsSpacingSensitiveLoad = false;
    std::int16_t FictitiousLoad = 0;
    std::int32_t TypeOfLoad = 0;              // LoadType
    std::int32_t StyleOfLoad = 0;             // enmLoadStyle
    std::int32_t LoadGroupID = 0;             // LoadGroupType
    std::int32_t LiveLoadClassification = 0;  // LoadClass
    double StartMagnitudeDead = 0, EndMagnitudeDead = 0;
    double StartMagnitudeLive = 0, EndMagnitudeLive = 0;
    double OffsetDistanceLeft = 0;  // moves both locations as they are read

    double StartLocation() const { return OffsetDistanceLeft + start; }
    void StartLocation(double location) { start = location; }
    double EndLocation() const { return OffsetDistanceLeft + end; }
    void EndLocation(double location) { end = location; }

    bool IsUniform() const { return TypeOfLoad == LT_Distributed && StyleOfLoad == LdStyleDistributed; }

    MIREVO_FIELDS(Comments, IsApplicationLoad, ReplacesApplicationLoad, IsSpacingSensitiveLoad,
                  FictitiousLoad, TypeOfLoad, StyleOfLoad, LoadGroupID, LiveLoadClassification,
                  StartMagnitudeDead, EndMagnitudeDead, StartMagnitudeLive, EndMagnitudeLive,
                  OffsetDistanceLeft, start, end)

private:
    double start = 0, end = 0;
};

}  // namespace mirevo
