// The three windows of a save-only run.
#pragma once
#include <functional>

#include "truss/design/DesignView.h"
#include "truss/server/JobWindows.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

class SaveOnlyWindows : public JobWindows {
public:
    // `startQt` answers whether there is an application that can show windows. When the view wants a stop, as
    // the client has gone, the open windows are closed as if the user had quit.
    SaveOnlyWindows(Engine& engine, DesignView& view, std::function<bool()> startQt)
        : engine(engine), view(view), startQt(std::move(startQt)) {}

    bool canBeShown() override { return startQt(); }
    bool chooseProject() override;
    bool confirmDefaults() override;
    std::optional<ChosenTruss> chooseTruss(const TrussToSave& truss) override;

private:
    Engine& engine;
    DesignView& view;
    std::function<bool()> startQt;
};

}  // namespace trelvapi
