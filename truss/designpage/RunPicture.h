// Lets a person watch a design run, and stop it. It never waits, and draws a few times a second at most.
#pragma once
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class RunWindow {
public:
    virtual platform::Canvas& picture() = 0;
    virtual void runBegins() = 0;     // from now on only the stop button takes input
    virtual void showProgress() = 0;  // the design form as it stands; then the user's clicks are handled

protected:
    ~RunWindow() = default;
};

class RunPicture : public DesignView {
public:
    RunPicture(TrussWorkspace& workspace, RunWindow& window) : workspace(workspace), window(window) {}

    void clearPicture() override;
    void showGeometry() override;
    void showAnalysis() override;
    void showMaterials() override;
    void showResult() override;
    void show(const std::function<void(platform::Canvas&)>& draw) override;

    bool stopWanted() override;

private:
    // Lets through one call in each period.
    class Pace {
    public:
        explicit Pace(double period) : period(period) {}
        bool isDue(const platform::Host& host);

    private:
        const double period;  // seconds
        std::optional<double> last;
    };

    TrussWorkspace& workspace;
    RunWindow& window;
    const platform::Host& host = workspace.services.host;
    const TrussInput& input = workspace.records.input;
    const DesignRun& run = workspace.run;

    Pace pictures{0.25}, clicks{0.05};
};

// Draws the forces of the first load case, and over them the members that work hardest.
void drawAnalysis(platform::Canvas& picture, const TrussInput& input, const DesignRun& run);

}  // namespace trelvapi
