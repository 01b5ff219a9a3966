// What a load does to the one member that carries it, as if the member stood alone: a span rests on its two
// ends, an overhang is held at its support.
#pragma once
#include <array>

#include "LineLoad.h"
#include "member/model/Receivers.h"

namespace selvara {

constexpr int deflectionStations = 5;
using AtDeflectionStations = std::array<double, deflectionStations>;

struct BeamMember {
    MemberKind Kind = spanMember;
    double Start = 0, Length = 0;
    std::array<int, 2> Supports{};        // at its left and right end, from 0; -1 at a free end
    AtDeflectionStations DeflectionAt{};  // from its left end

    BeamMember(MemberKind kind, double start, double length, std::array<int, 2> supports);
};

// Effects carry the sign of the load, but for the reactions, which are positive upward.
struct LoadTerms {
    // The values are those of the left and the right end. A span has the E-theta terms of the three-moment
    // equations, six times EI times the end's rotation; an overhang the moment that it puts on its support.
    std::array<double, 2> Ends{};
    std::array<double, 2> Reactions{};
    AtDeflectionStations Bending{};  // deflection for an EI of 10^6
    AtDeflectionStations Shear{};    // shear deflection for a K of 10^6

    LoadTerms& operator+=(const LoadTerms& other);
};

LoadTerms loadTerms(const BeamMember& member, const LineLoad& load);

}  // namespace selvara
