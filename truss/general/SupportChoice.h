// The support of one end while it is being chosen. Only OK writes it to the truss.
#pragma once
#include "truss/properties/BearingClipList.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

// The handlers change the lists and switches held in chosen, while stored is a const view of the
// truss input they are set against.
class SupportChoice {
public:
    SupportChoice(TrussWorkspace& workspace, End end);

    struct Switch {
        bool ticked = false, enabled = false;
    };
    struct Choices {
        quenmar::cListBox bearingType, reinforcement, clip;
        Switch verticalWeb = {}, doublePins = {}, treated = {}, minimumBearing = {};
        double skew = 0;  // radians
    };

    const Choices& choices() const { return chosen; }
    const End end;
    bool bearsOnTop() const;
    bool isCantilevered() const;
    std::string skewText() const;

    // The place handed to these three handlers is a position in the list, not the code of the item
    // found there.
    void chooseBearingType(int place);
    void chooseReinforcement(int place);
    void chooseClip(int place);
    // Takes a pointer to member, so one function serves all four switches. It sets ticked alone
    // and leaves enabled and the other choices as they were.
    void tick(Switch Choices::*which, bool ticked) { (chosen.*which).ticked = ticked; }
    bool enterSkew(platform::Text typed);
    bool takesSkew() const;

    void DrawSupportDetail(platform::Canvas& picture) const;

    bool confirm();  // False is refused, and has been explained

private:
    void FilterReinforcementList();
    void RefreshSupportControls();
    void RefreshBearingOptions();
    void followClip();
    const BearingClipRow* chosenClip() const;
    void ApplyConfigurationInput(TrussInput& input) const;
    void applyClip(const BearingClipRow& clip, TrussInput& input) const;

    TrussWorkspace& workspace;
    // The references below are initialised in order of declaration, each through one above it, so
    // workspace, engine and services must keep this order.
    Engine& engine = workspace.engine;
    Services& services = engine.services;
    const TrussInput& stored = engine.records.input;

    Choices chosen;
    BearingClipList clips;
};

}  // namespace trelvapi
