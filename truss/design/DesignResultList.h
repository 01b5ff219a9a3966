// The list of overloaded members: what is wrong with the layout in hand.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

enum class Listing {
    progress,  // how many layouts were tried, and what is wrong with the mesh
    full,      // of a layout that has been set up
};

void ListDesignResults(const DesignContext& context, Listing listing);

}  // namespace trelvapi
