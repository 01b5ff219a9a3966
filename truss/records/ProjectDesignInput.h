// What holds for all trusses of a project.
#pragma once
#include "Enums.h"

namespace trelvapi {

constexpr int defaultPlantID = 2;
constexpr int clipReducingBuildingCode = 4;  // it allows a rotated clip less
constexpr int canadianBuildingCode = 7;

struct ProjectDesignInput {
    int PlantID = defaultPlantID;
    int ProjectBuildingCode = 1;  // "Building Code ID" of the property data
    DesignMethod DesignMethodologyID = DesignMethod::allowableStress;
    int Methodology = 1;                   // only kept with the job
    double ProjectMFRCapacityLimit = 102;  // percent of its capacity that a part may be used to

    bool operator==(const ProjectDesignInput&) const = default;
};

}  // namespace trelvapi
