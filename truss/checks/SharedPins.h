// How the webs share their pins: which one of a pair takes the other in, and which ends are forked at a
// support. A web's own ends are End::left for its start node and End::right for its end node.
#pragma once
#include <optional>

#include "truss/properties/WebProperties.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"
#include "truss/records/WebDesign.h"

namespace trelvapi {

// The places in a pair of webs: the second web takes the first one in at their pin.
constexpr int firstOfPair = 1;
constexpr int secondOfPair = 2;

// Sets every PairPosition: 1 and 2 in turn, from both supports.
void PairWebs(const TrussModel& model, const TrussInput& input, Table<WebDesign>& webs);

// A web, and those of its ends that must be forked; that may be none.
struct ForkedEnds {
    int web = 0;
    ByEnd<bool> marked;

    bool operator==(const ForkedEnds&) const = default;
};

// What the clip asks for, where `webEnd` of the web stands on its bearing pin. It asks for nothing away from
// the supports, at an end with a vertical web, and for a routed chord on a clip that needs no fork.
std::optional<ForkedEnds> WebEndNode(const TrussModel& model, const TrussInput& input,
                                     const Table<WebDesign>& webs, int web, End webEnd,
                                     const BearingClipRecord& clip);

// What a thick tube asks for as the first web at an end of the truss; with `secondWeb`, also as the one after
// it. A number beyond the webs answers the outermost web, unmarked. An end with a vertical web asks for
// nothing.
std::optional<ForkedEnds> AdjacentEndWeb(const TrussModel& model, const TrussInput& input,
                                         const Table<WebDesign>& webs, int web, End trussEnd,
                                         const WebMaterialRow& tube, bool secondWeb = false);

}  // namespace trelvapi
