// What the jobs window is opened for, and what it answers.
#pragma once
#include <optional>

#include "truss/projects/ChosenTruss.h"

namespace trelvapi {

enum class JobsMode { create = 1, remove = 2, modify = 3 };

struct JobsRequest {
    JobLevel level = JobLevel::member;
    JobsMode mode = JobsMode::create;
    // The truss that the caller will save where the person says. No other item is then made.
    std::optional<TrussToSave> saves = {};
};

struct JobsOutcome {
    // An item was created or deleted. The truss that was shown then is the current one, and has been read.
    bool JobsChanged = false;
    bool gNewMemberCreated = false;

    std::optional<ChosenTruss> chosen;  // for a truss to be saved; nothing when the user quit
};

}  // namespace trelvapi
