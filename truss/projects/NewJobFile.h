// The job file of a new project.
#pragma once
#include <string>

#include "truss/jobfiles/UserInformation.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

struct NewProject {
    std::string ProjectNumber, ProjectName, CityState;
    std::int32_t BuildingCode = 0;
};

// Makes "<number>_PN.JOB" from the template, and answers its path. The file appears only when it is finished,
// and never in the place of another, not even of one that is checked out. The path is empty when the user was
// told why not.
platform::Path bCreateNewJobFile(Services& services, const platform::Path& folder, const NewProject& project,
                                 const UserInformationLines& user, const UOMSettings& screenUnits);

}  // namespace trelvapi
