// Which boxes of the General page an end has, by its support, and what they begin with.
#pragma once
#include "QWVirtualForms/Forms.h"
#include "truss/records/TrussInput.h"
#include "truss/units/Units.h"

namespace trelvapi {

struct EndControls {
    bool topCutoff;     // a flush clip has none
    bool cutoffLimits;  // of a cantilever, in place of the two "Min" boxes
    bool bottomMinimum, firstWeb;
};

EndControls ShowEndControls(const TrussInput& input, End end);

// Sets the cutoffs of an end that has come to bear on the other chord, or has become a cantilever or ceased
// to be one.
void SetEndCutoffDefaults(const Units& units, const TrussInput& input, End end, quenmar::cfrmGeneral& form);

// Adapts the cutoffs after the end's clip has changed from one of that style.
void fitCutoffsToClip(const Units& units, const TrussInput& input, End end, ClipStyle before,
                      quenmar::cfrmGeneral& form);

// Forgets the support of an end, so that it is chosen anew. A cantilever stays one.
void forgetSupport(End end, TrussInput& input, quenmar::cfrmGeneral& form);

// The entries of a table of lengths, in the user's units.
std::vector<std::string> offeredLengths(const Units& units, platform::Text table);

}  // namespace trelvapi
