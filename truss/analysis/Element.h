// One member of the frame: the forces that hold its ends where they have moved to.
#pragma once
#include <array>

#include "AnalysisResults.h"

namespace trelvapi {

// Values of a member's two ends: x, y and rotation of the start node, then of the end node; or the forces and
// moments that go with them.
using EndValues = std::array<double, 6>;

class Element {
public:
    Element(const TrussModel& model, int member, const MemberStiffness& stiffness);

    // The numbers of the freedoms in the order of EndValues. The rotations of a bar count as restrained.
    const std::array<int, 6>& freedoms() const { return numbers; }

    EndValues displacements(const Table<double>& byFreedom) const;
    EndValues forces(const EndValues& displacements) const;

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
