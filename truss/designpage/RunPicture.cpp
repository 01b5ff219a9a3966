/*
 * Draws the stages of a design run in its window and reports whether the user wants to stop. The
 * stage pictures share one pace and the handling of clicks has another, so frequent calls cost the
 * run little.
 */
#include "RunPicture.h"

#include "truss/drawing/DesignPicture.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/materials/MaterialPicture.h"

namespace trelvapi {

using namespace platform;

// The first call passes. Time is noted for passed calls alone; if refused ones counted too, a
// steady stream of calls closer than the period would never get through again.
bool RunPicture::Pace::isDue(const Host& host) {
    const double now = host.steadyTime();
    if (last && now - *last < period) return false;
    last = now;
    return true;
}

void RunPicture::clearPicture() {
    window.picture().clear();
    window.picture().finish();
}

void RunPicture::showGeometry() {
    // The pace is common to the four stage pictures: one that comes within a quarter second of
    // another is left out.
    if (pictures.isDue(host)) DrawTrussGeometry(window.picture(), run.mesh.model, input);
}

void RunPicture::showAnalysis() {
    if (pictures.isDue(host)) drawAnalysis(window.picture(), input, run);
}

void RunPicture::showMaterials() {
    if (pictures.isDue(host)) DrawTrussPicture(window.picture(), workspace.records, run);
}

void RunPicture::showResult() {
    if (pictures.isDue(host)) DrawDesignResult(window.picture(), input, run);
}

// A question about this picture follows.
void RunPicture::show(const std::function<void(Canvas&)>& draw) {
    // Drawn without asking the pace, since the question needs its picture however recently another
    // was drawn.
    draw(window.picture());
    window.showProgress();
}

bool RunPicture::stopWanted() {
    // Clicks are handled in here, and one of them may set the state that is read next, so this has
    // to come first.
    if (clicks.isDue(host)) window.showProgress();
    return workspace.designState == DesignState::stopping;
}

void drawAnalysis(Canvas& picture, const TrussInput& input, const DesignRun& run) {
    DrawAnalysisModel(picture, run.mesh.model, input, run.analysed.results);
    DrawHighEnergyMembers(picture, run.mesh.model, input, run.analysed.results);
    picture.finish();
}

}  // namespace trelvapi
