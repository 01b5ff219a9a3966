// The windows in which a person tells where a client's truss is to be saved. Each waits until it is closed.
#pragma once
#include <optional>

#include "truss/projects/ChosenTruss.h"

namespace trelvapi {

// The windows work on the server's engine, and answer False or nothing when the user quits.
class JobWindows {
public:
    virtual ~JobWindows() = default;

    virtual bool canBeShown() = 0;  // asked first; False where there is no display

    virtual bool chooseProject() = 0;    // which becomes the engine's job
    virtual bool confirmDefaults() = 0;  // and choose the delivery
    virtual std::optional<ChosenTruss> chooseTruss(const TrussToSave& truss) = 0;
};

}  // namespace trelvapi
