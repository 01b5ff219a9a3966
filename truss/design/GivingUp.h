// When a truss is given up: whatever layout came next, it would not carry the truss. Each rule tells how much
// more processor time some 40 ordinary rankings took without it.
#pragma once
#include "Attempt.h"
#include "DesignContext.h"

namespace trelvapi {

struct LayoutSearchState;

// Panels of other lengths at the ends take off a fifth at most: no layout helps a truss of which more percent
// are used.
constexpr double mostToTakeOff = 130;

// By statics, at least so many percent of a chord are used: the moment of the application loads in the middle
// of the span, over the depth, pulls at wood that a pin has weakened. 12 %.
double leastChordPercent(const JobRecords& job, const Properties& properties);

// Whether the top chord can run on past this support without webs. It cannot when the application loads alone
// would break off every grade of it there. 7 %.
bool canOverhangAlone(const JobRecords& job, const Properties& properties, End end);

// Whether a cantilever that hangs on two pins has no room for the panel that it needs beyond them: then no
// layout can be meshed. 9 %.
bool lacksRoomBeyondSupport(const MeshRecords& mesh);

// Whether a top chord that lies on its support breaks beyond it, in a layout that has been set up: as it
// would in every grade and in every layout. 31 %.
bool breaksOffAtSupport(const DesignContext& context);

// Whether another layout may carry a truss that this attempt has left too weak: where up to mostToTakeOff is
// used without the ends of its chords, or when a part can carry nothing. Then the layout is at fault, as
// where a chord ends too close to a pin. 19 %.
bool comesNear(const Attempt& attempt);

// Whether the templates have left the truss so weak, so often, that none will carry it. The more of them were
// tried, the less the others take off. 12 %.
bool staysTooWeak(const LayoutSearchState& search);

}  // namespace trelvapi
