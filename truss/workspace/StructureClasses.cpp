/*
 * Adjusts a set of design parameters when its application changes. The building code selects a
 * block of default loads in the text database, and the application selects which of them become
 * the base loads. The options for snow, gluing and materials are then brought in line with the new
 * use, and the load duration comes last because its class depends on the application.
 */
#include "StructureClasses.h"

#include <algorithm>
#include <array>

#include "Prompts.h"
#include "platform/Error.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;

namespace {

// The default loads of a building code are texts in this order, in psi.
enum DefaultLoad {
    floorDead,
    residentialLive,
    commercialLive,
    partition,
    snowLive,
    roofLive,
    roofDead,
    // This is no load: as the last value it gives the size of DefaultLoads and the bound of the
    // loop that reads them.
    loadCount
};
using DefaultLoads = std::array<double, loadCount>;

struct LoadsOfCode {
    int buildingCode;
    TextId first;
};
constexpr LoadsOfCode loadsOfCodes[] = {
    {1, TextId{20700}}, {4, TextId{20710}}, {5, TextId{20720}}, {7, TextId{20730}}, {2, TextId{20740}},
};

constexpr double commercialConcentratedLoad = 2000;  // lb

// The enumerator is the offset from the first text of the code: for code 4, commercialLive is text
// 20710 + 2 = 20712. An unlisted code goes the same way as an unreadable text: the user is told,
// and what has not been read stays 0.
DefaultLoads SetDefaultApplicationLoads(Services& services, int buildingCode) {
    DefaultLoads loads{};
    try {
        const auto* code = std::ranges::find(loadsOfCodes, buildingCode, &LoadsOfCode::buildingCode);
        if (code == std::end(loadsOfCodes)) throw Error(errInvalidArgument, "The code has no default loads.");
        for (int load = 0; load < loadCount; ++load)
            loads[load] = services.texts.number(TextId(code->first.number + load));
    } catch (const Error&) {
        prompt(services, "Unable to initialize default application loads.");
    }
    return loads;
}

// The partition load is part of the commercial floor alone. A plain roof leaves the switch and
// gets the roof loads below it.
AreaLoads baseLoadsOf(Application application, const DefaultLoads& loads) {
    switch (application) {
        case Application::residentialFloor:
            return {loads[residentialLive], loads[floorDead]};
        case Application::commercialFloor:
            return {loads[commercialLive], loads[floorDead], loads[partition]};
        case Application::snowRoof:
            return {loads[snowLive], loads[roofDead]};
        case Application::roof:
            break;
    }
    return {loads[roofLive], loads[roofDead]};
}

void giveFloorMaterials(Services& services, DesignParameterInput& parameters) {
    for (const auto& [material, table] : {std::pair{&parameters.DeckMaterialIndex, "DeckMaterialForCBO"},
                                          {&parameters.CeilingMaterialIndex, "CeilingMaterialForCBO"},
                                          {&parameters.ToppingMaterialIndex, "ToppingMaterialForCBO"}})
        if (!*material) *material = DefaultListIndex(services, table);
}

}  // namespace

void applyStructureClass(Services& services, Application application, const ProjectDesignInput& project,
                         const LoadDurationFactors& durations, DesignParameterInput& parameters) {
    // Asked before the application is replaced, since isFloor answers for the new use from then
    // on. Without it a change between two floor uses would glue a floor again that the user had
    // set otherwise.
    const bool wasRoof = !parameters.isFloor();
    parameters.MemberApplication = application;
    parameters.BaseLoads =
        baseLoadsOf(application, SetDefaultApplicationLoads(services, project.ProjectBuildingCode));
    parameters.ConcentratedLoadRequirement =
        application == Application::commercialFloor ? commercialConcentratedLoad : 0;
    if (application != Application::snowRoof) parameters.FullUnbalancedSnowLoad = false;

    if (parameters.isFloor()) {
        if (wasRoof) parameters.GluedFlooring = true;
        giveFloorMaterials(services, parameters);
    } else {
        parameters.GluedFlooring = false;
        // With the materials emptied, a later change back to a floor takes the defaults again.
        parameters.DeckMaterialIndex = parameters.CeilingMaterialIndex = parameters.ToppingMaterialIndex = {};
    }
    followLoadDurations(project, durations, parameters);
}

void followLoadDurations(const ProjectDesignInput& project, const LoadDurationFactors& durations,
                         DesignParameterInput& parameters) {
    // The class must be set first, because it is the index for the factor in the next statement.
    parameters.ApplicationLoadTYPE = applicationLoadClass(parameters.MemberApplication);
    parameters.ApplicationLoadFactor =
        durations.Project[project.DesignMethodologyID][parameters.ApplicationLoadTYPE];
}

}  // namespace trelvapi
