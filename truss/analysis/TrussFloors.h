// What both floor checks of the engine add to the shared model.
#pragma once
#include "floor/FloorTrace.h"
#include "truss/services/Services.h"

namespace trelvapi {

// The same floor on trusses of which only a share of the stiffness counts.
flooring::FloorInput withStiffnessShare(flooring::FloorInput input, float share);

// The name of a choice without its blanks; none when it is empty, "None" or the number 0.
std::optional<std::string> chosenName(const flooring::FloorChoice& choice);

std::string fasteningOf(const flooring::FloorJoist& joist);

// Only when the engine was started with "/z", and a person is there to answer.
void traceOnRequest(Services& services, const flooring::FloorTrace& trace, const std::string& note);

}  // namespace trelvapi
