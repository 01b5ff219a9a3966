// One member with its design, as the diagrams and the sheets read it.
#pragma once
#include <string>

#include "member/design/IDesign.h"
#include "member/diagram/clsGraph.h"
#include "member/model/MemberInput.h"
#include "member/model/clsGeometry.h"
#include "member/services/Services.h"

namespace selvara {

struct DesignedMember {
    Services& services;
    const clsProperties& properties;
    const MemberInput& input;
    IDesign& design;
    IAnalysis& analysis;
    const clsGeometry& geometry;
    const clsLoading& loading;
    const clsHoles& holes;
    bool ratesFloor;
};

// No deflection reaches the limit.
bool SpanDeflectionsOK(const IDesign& design);
bool OverhangDeflectionsOK(const IDesign& design, const clsGeometry& geometry);
inline bool DeflectionsOK(const IDesign& design, const clsGeometry& geometry) {
    return SpanDeflectionsOK(design) && OverhangDeflectionsOK(design, geometry);
}

// What the sheet of an open-web truss says of it. One that is strong enough and deflects too far gets a
// caution where another product may do better.
enum TrussVerdict : int { trussPasses, trussCaution, trussOverstressed };  // as error control of its notes
TrussVerdict verdictOnTruss(const IDesign& design, const clsGeometry& geometry);

// Its diagrams with the loads at this spacing. Shears and moments are there once the analysis has results,
// and so is the member's own weight, as one load more than the loads table has.
clsGraph diagramOf(const DesignedMember& member, float spacing);

}  // namespace selvara
