// What the entries in the header of the main window mean. A place is that in the list of the virtual form; an
// entry that answers False is refused, has been explained, and has changed nothing.
#pragma once
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class HeaderEdits {
public:
    explicit HeaderEdits(TrussWorkspace& workspace) : workspace(workspace) {}

    bool enterQuantity(platform::Text typed);
    void chooseParameterSet(int place);
    void chooseConfiguration(int place);
    void chooseSeries(int place);
    void chooseProfile(int place);
    bool enterSpacing(platform::Text typed);

    bool enterCamber(platform::Text typed);  // an entry of the list, a length or a percentage
    void chooseMatching(int place);
    void chooseMatchedTruss(int place);
    void switchCeiling();

    bool enterSlope(End end, platform::Text typed);
    void nextSlopeDirection();
    void chooseSlopeMeasure(SlopeMeasure measure);

private:
    void changedShape();  // which no fixed layout outlasts
    void levelChords(SlopeMeasure measure, SlopeSource direction);
    void SyncCamberWithMatching();
    void takeCamber();

    TrussWorkspace& workspace;
    Services& services = workspace.services;
    const Units& units = workspace.engine.units;
    TrussInput& input = workspace.records.input;
    quenmar::cMDI& gMDI = workspace.forms.gMDI;
    quenmar::cfrmGeneral& general = workspace.forms.gfrmGeneral;
};

}  // namespace trelvapi
