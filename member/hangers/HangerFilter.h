// Which of the hangers that the service offers suit the joist and the header, and with which fasteners.
#pragma once
#include "CHangerVAZ.h"

namespace selvara {

// Keeps the hangers for the maximum loads that are offered for the critical loads too, with the same
// fasteners. Drops one whose seat is too short or whose top flange too long. For an I-joist it also changes
// fasteners that do not suit, and marks the hangers that need web stiffeners.
HangerList FilterHangers(const HangerList& forMaximum, const HangerList& forCritical,
                         const CHangerVAZ& query);

}  // namespace selvara
