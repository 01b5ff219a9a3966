// The groups of checks that CheckWebAngles runs one after the other. Each only sets its flag.
#pragma once
#include "WebAngles.h"

namespace trelvapi {

// An angle may fall short of its limit by this much.
constexpr double angleAllowance = 0.1;  // degrees

constexpr bool fallsShort(double measured, double required) {
    return required - angleAllowance > measured;
}

// StarterWebs.cpp
void CheckEndWebs(const MeshContext& context, WebChecks checks);

// InnerWebs.cpp
void CheckWebChordAngles(const MeshContext& context, WebChecks checks);
void CheckWebPairAngles(const MeshContext& context, WebChecks checks);
void CheckWebOrder(const MeshContext& context);

}  // namespace trelvapi
