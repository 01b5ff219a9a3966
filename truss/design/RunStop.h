// Why a design run ended before it had looked for a layout, or while it designed the one that it had chosen.
#pragma once
#include <string>

namespace trelvapi {

enum class StopReason {
    hardware,    // the data lack a clip or the ridge connector
    input,       // what was entered cannot be designed
    properties,  // the data lack rows
    loads,       // no layout could carry them
    camber,
    layout,  // it cannot be meshed
    user,    // who has stopped the run, or does not want it
    error,
};

struct RunStop {
    StopReason reason;
    std::string message = {};  // may still have to be reported; without one, all has been said

    bool operator==(const RunStop&) const = default;
};

}  // namespace trelvapi
