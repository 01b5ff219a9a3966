// Where a client's truss is to be saved: what the person at the windows is offered, and the answer.
#pragma once
#include "truss/jobfiles/MemberIndex.h"

namespace trelvapi {

struct TrussToSave {
    std::string MemberTypeID;  // the client's own, or none
    int Quantity = 1;
};

struct ChosenTruss {
    MemberKeys keys;
    std::string ReleaseDescription;  // of a delivery that has no truss yet
    int Quantity = 1;
    bool replaces = false;            // a truss with input, as the person has confirmed
    bool dropsUnknownGroups = false;  // the load groups of which nobody knows who made them
};

}  // namespace trelvapi
