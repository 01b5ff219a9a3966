// One member of the frame: the forces that hold its ends where they have moved to.
#pragma once
#include <array>

#include "AnalysisResults.h"

namespace trelvapi {

// Values of a member's two ends: x, y and rotation of the start node, then of the end node; or the forces and
// moments that go with them. Each is a number, or one for several cases.
template <class Value>
using EndValues = std::array<Value, 6>;

class Element {
public:
    Element(const TrussModel& model, int member, const MemberStiffness& stiffness);

    // The numbers of the freedoms in the order of EndValues. The rotations of a bar count as restrained.
    const std::array<int, 6>& freedoms() const { return numbers; }

    template <class Value>
    EndValues<Value> displacements(const Table<Value>& byFreedom) const {
        EndValues<Value> values;
        for (std::size_t place = 0; place < values.size(); ++place) values[place] = byFreedom[numbers[place]];
        return values;
    }

    template <class Value>
    EndValues<Value> forces(const EndValues<Value>& displacements) const {
        const auto& [startX, startY, startRotation, endX, endY, endRotation] = displacements;
        const Value stretch = cosine * (endX - startX) + sine * (endY - startY);
        const Value sway = (cosine * (endY - startY) - sine * (endX - startX)) / length;
        const Value startTurn = startRotation - sway;
        const Value endTurn = endRotation - sway;

        const Value tension = stiffness.axial * stretch;
        const Value startMoment = stiffness.bending * (fixity.start * startTurn + fixity.carryOver * endTurn);
        const Value endMoment = stiffness.bending * (fixity.carryOver * startTurn + fixity.end * endTurn);
        const Value shear = (startMoment + endMoment) / length;

        const Value x = -cosine * tension - sine * shear;
        const Value y = -sine * tension + cosine * shear;
        return {x, y, startMoment, -x, -y, endMoment};
    }

private:
    // The moment at an end that is turned by 1, and at the other end, in units of EI / L.
    struct EndFixity {
        double start, end, carryOver;
    };

    std::array<int, 6> numbers;
    MemberStiffness stiffness;
    EndFixity fixity{4, 4, 2};
    double length, cosine, sine;
};

}  // namespace trelvapi
