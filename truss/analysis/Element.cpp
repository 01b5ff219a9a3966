/*
 * Gathers from the model what one member needs to turn end displacements into end forces: its
 * geometry, its freedom numbers and its end fixity.
 */
#include "Element.h"

namespace trelvapi {

Element::Element(const TrussModel& model, int member, const MemberStiffness& stiffness)
    : stiffness(stiffness),
      length(model.MemberLength[member]),
      cosine(model.MemberCos[member]),
      sine(model.MemberSin[member]) {
    const auto [start, end] = model.MemberNodes[member];
    const NodeFreedoms& first = model.NodeDofTable[start];
    const NodeFreedoms& second = model.NodeDofTable[end];
    const bool bends = model.MemberKind[member] == MemberType::beam;
    numbers = {first[Freedom::x],  first[Freedom::y],  bends ? first[Freedom::rotation] : restrainedFreedom,
               second[Freedom::x], second[Freedom::y], bends ? second[Freedom::rotation] : restrainedFreedom};

    // A hinged end takes no moment, so the other end resists with 4 - 2 * 2 / 4 = 3 and nothing
    // carries over.
    if (model.RidgeHinge == end) fixity = {3, 0, 0};
    if (model.RidgeHinge == start) fixity = {0, 3, 0};
}

}  // namespace trelvapi
