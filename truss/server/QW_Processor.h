// The engine as a design server: it takes a client's member, designs its truss and writes the results back.
#pragma once
#include "Helpers.h"
#include "JobWindows.h"
#include "truss/design/DesignView.h"
#include "truss/link/DesignServer.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// A member's lengths, support widths and loads are only read, and nothing of one request outlasts it.
class QW_Processor : public DesignServer {
public:
    // The engine has been started, or has failed to start: every request is then answered with that failure.
    // The folder is for the scratch job; it is this server's alone, and its maker removes it. Without windows
    // a save-only run is refused.
    QW_Processor(Engine& engine, platform::Path scratchFolder, DesignView& view,
                 JobWindows* windows = nullptr)
        : engine(engine), scratchFolder(std::move(scratchFolder)), view(view), windows(windows) {}

    void PreInitialize(mirevo::Member& member) override;

    // Designs the member's first product. With several products, depths or spacings the server ranks them,
    // and makes the best one the first product. Any status but trussDesigned comes with a message of type 3,
    // if the member has a product to take it.
    //
    // A save-only run waits for a person, and answers trussDesigned when the truss has been saved.
    std::int32_t RunDesign(mirevo::Member& member) override;

private:
    std::int32_t answer(mirevo::Member& member, bool searchAllLayouts);

    Engine& engine;
    platform::Path scratchFolder;
    DesignView& view;
    JobWindows* windows;
    Helpers helpers{engine.services, scratchFolder};
};

}  // namespace trelvapi
