// Where a pin of the top chord is to lie: what its window holds until OK.
#pragma once
#include <string>

#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

// Whether the Options menu offers the fixed pin, asked when it opens. It does not for a truss with a ridge,
// which has its pin there and loses any other.
bool offerFixedPin(TrussInput& input);

class FixedPinChoice {
public:
    explicit FixedPinChoice(TrussWorkspace& workspace);

    const std::string& location() const { return shown; }  // from the left grid line
    bool hasCantilever() const;

    bool enter(platform::Text typed);  // False, and told, for what is no length
    void clear() { shown.clear(); }
    void store();  // no location, or one not above 0, asks for no pin

private:
    TrussWorkspace& workspace;
    const Units& units = workspace.engine.units;
    TrussInput& input = workspace.records.input;
    std::string shown;
};

}  // namespace trelvapi
