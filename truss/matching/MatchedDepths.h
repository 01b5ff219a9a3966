// The shape that a tapered or pitched truss gets from the one whose end it takes. The general form follows.
#pragma once
#include <optional>
#include <string>

#include "Match.h"

namespace trelvapi {

// The object is made for one design run.
class MatchedDepths {
public:
    MatchedDepths(const DesignContext& context, const Match& match) : context(context), match(match) {}

    // Gives the truss the other's slopes and ridge, and its free end the depth that follows. Answers false,
    // and has reported why, when the ridge leaves no room for a panel on that side, or the new shape could
    // not have been entered.
    bool MatchEndDepths();

    // Gives the records and the form the user's shape again, after a run that ended without a design.
    void restoreEntered();

private:
    struct Entered {
        TrussInput input;
        ChordGeometry chords;
        ByEnd<std::string> depthTexts;
        std::string ridgeLocationText;
    };

    const DesignContext& context;
    const Match& match;
    quenmar::cfrmGeneral& form = context.forms.gfrmGeneral;
    std::optional<Entered> entered;  // none while the shape has not been touched
};

}  // namespace trelvapi
