// The texts that this folder uses.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

constexpr TextId textCamberTooSharp{1587};
constexpr TextId textClipWithoutData{9505};

// Degrees
constexpr TextId textRidgeWebAngleOfSeries6{40721};
constexpr TextId textRidgeTubeAngleOfSeries6{40722};
constexpr TextId textRidgeWebAngle{40723};
constexpr TextId textRidgeTubeAngle{40724};

// Inches: what holds for any clip on masonry or bearing blocks, and on an outrigger
constexpr TextId textReinforcedPreferredPinBearing{80001};
constexpr TextId textReinforcedMinimumPinBearing{80002};
constexpr TextId textReinforcedPinToEnd{80003};
constexpr TextId textReinforcedEccentricity{80004};
constexpr TextId textReinforcedMomentArm{80005};
constexpr TextId textReinforcedBearingPanel{80006};
constexpr TextId textOutriggerPinToEnd{80012};

// Pounds: the reaction that masonry and bearing blocks carry
constexpr TextId textReinforcementWoodForce{80010};
constexpr TextId textReinforcementSteelForce{80011};

}  // namespace trelvapi
