// One design parameter set: the use, loads and floor that several trusses of a project share.
#pragma once
#include <optional>

#include "Enums.h"

namespace trelvapi {

// Area loads in psi.
struct AreaLoads {
    double TCLiveLoad = 0;  // on the top chord
    double TCDeadLoad = 0;
    double TCPartLoad = 0;  // partitions
    double BCLiveLoad = 0;  // on the bottom chord; stays 0
    double BCDeadLoad = 0;

    bool operator==(const AreaLoads&) const = default;
};

// Codes of CompressionChordAnalysis; the others go by the panel table.
constexpr int interactionAnalysis = 1;
constexpr int nds2001Analysis = 4;
constexpr int nds2005Analysis = 5;

struct DesignParameterInput {
    Application MemberApplication = Application::residentialFloor;
    LoadClass ApplicationLoadTYPE = LoadClass::live;  // the class of the base live load
    float ApplicationLoadFactor = 1;                  // its duration factor
    AreaLoads BaseLoads;
    double ConcentratedLoadRequirement = 0;  // lb, anywhere on a floor
    bool FullUnbalancedSnowLoad = false;
    int DeflectionIndex = 1;  // the code of the deflection criteria

    int CompressionChordAnalysis = nds2005Analysis;  // the rule for compressed panels
    double WoodReductionFactor = 1;  // multiplies every wood strength: 0.9 for a reduction of 10 %
    bool RepetitiveMemberIncrease = false;
    bool WetUse = false;

    // Codes of the material lists; a roof has none.
    std::optional<int> DeckMaterialIndex;
    std::optional<int> CeilingMaterialIndex;
    std::optional<int> ToppingMaterialIndex;
    bool GluedFlooring = false;

    bool isFloor() const { return MemberApplication <= Application::commercialFloor; }
    bool StructureClassOne() const { return MemberApplication == Application::residentialFloor; }

    bool operator==(const DesignParameterInput&) const = default;
};

}  // namespace trelvapi
