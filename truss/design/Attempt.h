// How far an attempt at a truss has come. Of several the greatest is taken.
#pragma once
#include <compare>

namespace trelvapi {

enum class Reached { noTruss, cannotBeBuilt, isTooWeak, works };

struct Attempt {
    Reached reached = Reached::noTruss;
    double percent = 0;  // of its capacity that the part uses which is used most
    // The same without the ends of the chords: the pieces beyond the last pins, and these pins, which bend
    // with them. Other panels may leave them much shorter.
    double withoutChordEnds = percent;

    // Of two that have come equally far, the one that is used less is greater.
    std::partial_ordering operator<=>(const Attempt& other) const {
        if (reached != other.reached) return reached <=> other.reached;
        return other.percent <=> percent;
    }
    bool operator==(const Attempt&) const = default;
};

}  // namespace trelvapi
