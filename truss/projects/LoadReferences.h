// A load's place is stored as its position from the left grid line, and shown as its distance from a
// reference of the user's choice. Inches.
#pragma once
#include "truss/records/TrussInput.h"

namespace trelvapi {

// The position of a load that lies at `distance` from its reference. `location` and `point` are its
// ReferenceLocationID and ReferencePointID. A distance runs from its end towards the other. Without a known
// end it is the position itself; an unknown point of an end gives 0.
double LocationFromReference(const TrussInput& input, double distance, int location, int point);
double LocationToReference(const TrussInput& input, double position, int location, int point);

// The position of the inside face of an end's support; 0 without a known end.
double SupportReferencePoint(const TrussInput& input, int location);

}  // namespace trelvapi
