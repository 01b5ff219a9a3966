// What a member is designed for: the task of the truss engine, the code, the building and the project.
#pragma once
#include <string>

#include "Enums.h"
#include "Fields.h"

namespace mirevo {

struct Settings {
    std::int32_t Action = 0;       // Trelvapi_Actions and option bits
    std::int32_t BuildCode = 0;    // BuildingCode
    std::int32_t CodeEdition = 0;  // the year of the code; 0 for the largest load factors of all editions
    std::int32_t DesignMeth = 0;   // DesignMethod
    std::int32_t User = 0;         // UserType
    std::int32_t UOMLength = 0;    // 3 and 4 are metric

    std::int32_t MembType = 0;              // MemberType
    std::int32_t ApplicationType = 0;       // SystemType; any other value is a use of its own
    std::int32_t StructuralClass = 0;       // StructuralClassification
    std::int32_t Profile = 0;               // ProfileType that new products get
    double RoofSlope = 0, MemberSlope = 0;  // inches of rise in 12
    bool WetUse = false;
    double WoodReductions = 0;
    bool AllowMemberIncrease = false;  // for repetitive members

    std::int32_t CeilingType = 0;       // enmCeilingType
    std::int32_t SheathingPanelID = 0;  // the topping's code * 4096 + the deck's
    bool UseGlueNailedDecking = false;

    bool AllowUnbalancedSnowLoading = false;
    double ConcentratedLoadRequirement = 0;  // pounds
    bool DoAlternateDeflectionCheck = false;
    float LoadDurationFactorFloor = 0;  // below 0.001 the engine takes its own factors
    float LoadDurationFactorSnow = 0;
    float LoadDurationFactorRoof = 0;
    float LoadDurationFactorWind = 0;
    float LoadDurationFactorSeismic = 0;
    float LoadDurationFactorDead = 0;

    std::string UserName, UserPhone;
    std::string ProjectName, ProjectLocation, ProjectNumber, ReleaseNumber;

    // The two parts of SheathingPanelID. Both codes of a deck are understood; an unknown one is the thinnest.
    QW_DeckMaterial deck() const;
    std::int32_t topping() const { return (SheathingPanelID & 0x7FFF000) / 4096; }

    bool operator==(const Settings&) const = default;

    MIREVO_FIELDS(Action, BuildCode, CodeEdition, DesignMeth, User, UOMLength, MembType, ApplicationType,
                  StructuralClass, Profile, RoofSlope, MemberSlope, WetUse, WoodReductions,
                  AllowMemberIncrease, CeilingType, SheathingPanelID, UseGlueNailedDecking,
                  AllowUnbalancedSnowLoading, ConcentratedLoadRequirement, DoAlternateDeflectionCheck,
                  LoadDurationFactorFloor, LoadDurationFactorSnow, LoadDurationFactorRoof,
                  LoadDurationFactorWind, LoadDurationFactorSeismic, LoadDurationFactorDead, UserName,
                  UserPhone, ProjectName, ProjectLocation, ProjectNumber, ReleaseNumber)
};

}  // namespace mirevo
