// The shape that a tapered or pitched truss gets from the one whose end it takes. The general form follows.
#pragma once
#include <optional>
#include <string>

#include "Match.h"

namespace trelvapi {

// Made for one design run.
class MatchedDepths {
public:
    MatchedDepths(const DesignContext& context, const Match& match) : context(context), match(match) {}

    // Gives it the other's slopes and ridge, and its free end the depth that follows. False, and reported,
    // when the ridge leaves no room for a panel on that side, or the new shape is one that could not have
    // been entered.
    bool MatchEndDepths();

    // For a run that ends without a design: the records and the form hold the user's shape again.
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
