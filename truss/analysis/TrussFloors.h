// What both floor checks of the engine add to the shared model.
#pragma once
#include "floor/FloorTrace.h"
#include "truss/services/Services.h"

namespace trelvapi {

// The input of the same floor on trusses of which only a share of the stiffness counts.
flooring::FloorInput withStiffnessShare(flooring::FloorInput input, float share);

// The name of a choice without its blanks. A choice that is empty, "None" or the number 0 has none.
std::optional<std::string> chosenName(const flooring::FloorChoice& choice);

std::string fasteningOf(const flooring::FloorJoist& joist);

// Shows the trace, but only when the engine was started with "/z", and a person is there to answer.
void traceOnRequest(Services& services, const flooring::FloorTrace& trace, const std::string& note);

}  // namespace trelvapi
