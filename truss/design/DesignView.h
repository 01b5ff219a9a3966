// Whoever watches a design run. Nothing happens unless a member is overridden.
#pragma once
#include <functional>

namespace platform {
class Canvas;
}

namespace trelvapi {

class DesignView {
public:
    virtual ~DesignView() = default;

    // The picture, of the layout that the run has in hand
    virtual void clearPicture() {}
    virtual void showGeometry() {}   // it has been meshed
    virtual void showAnalysis() {}   // analysed
    virtual void showMaterials() {}  // set up
    virtual void showResult() {}     // the same, with the use of every part

    // A picture of something else: `draw` is given the canvas, and serves only during this call.
    virtual void show(const std::function<void(platform::Canvas&)>& /*draw*/) {}

    // Gives a person time to look at the picture and the design form.
    virtual void pauseAfterStage() {}
    virtual void pauseAfterTrial() {}

    // Tells whether the run is to stop. A search asks this often, and then ends with what it has found.
    virtual bool stopWanted() { return false; }
};

}  // namespace trelvapi
