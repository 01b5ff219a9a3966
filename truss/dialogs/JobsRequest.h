// What the jobs window is opened for, and what it answers.
#pragma once
#include <optional>

#include "MemberIndex.h"

namespace trelvapi {

enum class JobsMode { create = 1, remove = 2, modify = 3 };

struct JobsRequest {
    JobLevel level = JobLevel::member;
    JobsMode mode = JobsMode::create;
    bool choosesTruss = false;  // the caller will save into the truss that is shown at the end
};

struct JobsOutcome {
    // An item was created or deleted. The truss that was shown then is the current one, and has been read.
    bool JobsChanged = false;
    bool gNewMemberCreated = false;

    // What the window showed when its button closed it: nothing when the user quit.
    std::optional<MemberKeys> chosen;
    int Quantity = 0;  // 0 for a text that is none
};

}  // namespace trelvapi
