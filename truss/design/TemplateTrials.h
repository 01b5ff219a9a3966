// The trials of one template: each designs a layout, records it, and judges whether more are worth making.
#pragma once
#include "LayoutSearch.h"

namespace trelvapi {

enum class Trial { firstLength, laterLength, fixedPin };  // of the template's last free panel

class TemplateTrials {
public:
    TemplateTrials(const DesignContext& context, LayoutSearchState& search)
        : context(context), search(search) {}

    // Designs the layout with the lengths that the current template has. DesignPasses of the model tells
    // whether it is now the best layout.
    void DesignLayout(Trial trial);

    bool KeepVarying() const { return keepsVarying; }     // other lengths of that panel may change something
    bool AbandonTemplate() const { return isAbandoned; }  // after the last trial, none can help
    bool endPatternIsBad() const { return hasBadPattern; }

private:
    enum class Outcome { designed, refused, endPanelOutOfRange, brokenOff };

    // A failure of a web's angle that comes back trial after trial.
    struct Repeat {
        double angle = 0;
        int node = 0, count = 0;

        bool comesOnceTooOften(double failedAngle, int failedNode);
    };

    Outcome meshAndSetUp();
    bool canBeBuilt();
    void judgeDesign(Trial trial);
    void noteOverload(Trial trial);
    void noteRefusal(Trial trial);
    void abandon() { isAbandoned = hasBadPattern = true; }

    const DesignContext& context;
    LayoutSearchState& search;
    const TrussInput& input = context.job.input;
    RunControl& control = context.run.control;
    MeshRecords& mesh = context.run.mesh;
    TrussModel& model = mesh.model;

    bool keepsVarying = true, isAbandoned = false, hasBadPattern = false;
    std::optional<ControllingPart> previous;  // what controlled the last trial
    int FailedTrialCount = 0;                 // since one was last analysed
    int HeavyBendingCalls = 0;
    Repeat WebChordRepeat, WebPairRepeat;
};

}  // namespace trelvapi
