// Changing what a project and its deliveries are called. Outputs carry these names, so a design that was made
// before counts as a copied one. Each change is one transaction; a failure throws.
#pragma once
#include <string>

#include "truss/jobfiles/MemberIndex.h"

namespace trelvapi {

// How many characters the texts may have. The last limit is that of the location too.
constexpr int shortestProjectNumber = 5, longestProjectNumber = 15, longestProjectName = 30;

struct ProjectNames {
    std::string ProjectNumber, ProjectName, CityState;

    bool operator==(const ProjectNames&) const = default;
};

// Changes the names in every table that holds them. The file keeps its name.
void changeProjectNames(JobFile& job, const std::string& oldNumber, const ProjectNames& names);

// Answers False, and changes nothing, when there is no such delivery.
bool changeReleaseDescription(JobFile& job, const MemberKeys& delivery, const std::string& description);

}  // namespace trelvapi
