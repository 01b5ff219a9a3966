// Which truss of which job is in work.
#pragma once
#include <string>

#include "platform/Value.h"

namespace trelvapi {

// Areas are not used: every truss lies in this one.
inline constexpr char unusedAreaName[] = "** UNUSED **";

struct JobIdentity {
    std::string ProjectNumber;
    std::string ProjectName;
    std::string CityState;      // the project's location
    std::string ReleaseNumber;  // the delivery
    std::string AreaName = unusedAreaName;
    std::string MemberTypeID;   // the truss's mark, "A"
    int MemberTypeIDIndex = 0;  // its key in the job file; 0 while it has none
    platform::Date LastDesigned_DateTime;

    bool operator==(const JobIdentity&) const = default;
};

}  // namespace trelvapi
