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

    if (model.RidgeHinge == end) fixity = {3, 0, 0};
    if (model.RidgeHinge == start) fixity = {0, 3, 0};
}

EndValues Element::displacements(const Table<double>& byFreedom) const {
    EndValues values;
    for (std::size_t place = 0; place < values.size(); ++place) values[place] = byFreedom[numbers[place]];
    return values;
}

EndValues Element::forces(const EndValues& displacements) const {
    const auto [startX, startY, startRotation, endX, endY, endRotation] = displacements;
    const double stretch = cosine * (endX - startX) + sine * (endY - startY);
    const double sway = (cosine * (endY - startY) - sine * (endX - startX)) / length;
    const double startTurn = startRotation - sway;
    const double endTurn = endRotation - sway;

    const double tension = stiffness.axial * stretch;
    const double startMoment = stiffness.bending * (fixity.start * startTurn + fixity.carryOver * endTurn);
    const double endMoment = stiffness.bending * (fixity.carryOver * startTurn + fixity.end * endTurn);
    const double shear = (startMoment + endMoment) / length;

    const double x = -cosine * tension - sine * shear;
    const double y = -sine * tension + cosine * shear;
    return {x, y, startMoment, -x, -y, endMoment};
}

}  // namespace trelvapi
