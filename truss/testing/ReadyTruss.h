// A fixture's truss where its design begins: the input is read and checked, and the properties are at hand.
#pragma once
#include "EnteredTruss.h"
#include "truss/properties/Properties.h"

namespace trelvapi {

struct ReadyTruss : EnteredTruss {
    explicit ReadyTruss(Fixture fixture = Fixture::sample);

    // Reads the truss anew after a change of the records. It goes a client's way: through the job file, which
    // finds its clips by their ClipIDIndex, and through the forms. Throws with the lines of what is wrong.
    void prepare();

    Properties properties;
};

}  // namespace trelvapi
