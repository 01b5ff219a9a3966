// The General page: depths, supports, cutoffs, span, ridge and lumber.
#pragma once
#include "GeneralBoxes.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class GeneralEdits : public PageRules {
public:
    explicit GeneralEdits(TrussWorkspace& workspace) : PageRules(workspace, PageButton::general) {}

    bool enter(GeneralBox box, End end, platform::Text typed);  // False is refused, and changes nothing
    void enterReferenceLabel(End end, platform::Text typed);
    void chooseSupportReference(End end, int place);
    void chooseSupportMaterial(End end, int place);  // which brings the usual width
    void tickMinimum(Chord chord, End end, bool ticked);

    void chooseLumber(Chord chord, int place);
    void chooseRidgeConnector(int place);
    void tickSpliceConnector(bool ticked);
    void centreRidge();

    bool areDepthsSuspect() const;  // they don't make the profile that is chosen

    bool mayLeave() override;
    void deactivate() override { workspace.tellOfMovedLoads(); }

private:
    void WarnSmallCutoffMinimum(double minimum);

    const Units& units = engine.units;
    TrussInput& input = records.input;
    quenmar::cfrmGeneral& form = engine.forms.gfrmGeneral;
};

// Whether the page holds a truss that can be worked on; else the user is told what is wrong, under that
// title. The depths of parallel chords are made equal first.
bool generalInputsPass(TrussWorkspace& workspace, platform::Text title = productName);

}  // namespace trelvapi
