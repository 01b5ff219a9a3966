// The design of one layout: from its valid mesh to its materials and the use of every part.
#pragma once
#include <cstdint>

#include "DesignContext.h"

namespace trelvapi {

constexpr std::int32_t errChordMaterials = 10000;

// Works out loads, frame and design cases, with the webs and main grades of the layout that this run has set
// up before, or with the locked ones. It sets LoadPlacementStop, and throws for a truss that cannot stand.
void analyseMesh(const DesignContext& context);

// A layout that is too weak, or far too weak, for its loads where they were entered need not be held against
// other arrangements of them.
enum class SetUp { whole, untilTooWeak, untilFarTooWeak };

// Chooses the materials after analyseMesh. It writes the run's tables and use, the design's materials and the
// list of overloads; but none of them under LoadPlacementStop, or when a support only ever lifts
// (ReactionFlags).
//
// With FixedLayoutDesigned the chords get the cheapest grades that carry them, and the rows of bridging are
// placed. The layout is then analysed again, so that all results are those of the materials that are built;
// and where these do not carry it, others are chosen under their forces.
//
// It throws errChordMaterials for materials that cannot be kept, and for locked ones that cannot be checked.
void SetUpDesign(const DesignContext& context, SetUp setUp = SetUp::whole);

}  // namespace trelvapi
