// What the clip of one end may carry downward. Inches and pounds.
#pragma once
#include <optional>

#include "truss/records/ClipRecords.h"

namespace trelvapi {

// What a clip carries without regard to its chord. "At100" is at a load duration of 100 %.
struct AllowedReactionRow {
    double MaximumDownAt100 = 0;
    double MaximumDown = 0;
    double MinimumDoubleBearingDistance = 0;
    double InboardMaximumDownAt100 = 0;  // the inner one of two pins that stand closer than that

    bool operator==(const AllowedReactionRow&) const = default;
};

struct Quadratic {
    double A = 0, B = 0, C = 0;

    double at(double x) const { return A + B * x + C * x * x; }

    bool operator==(const Quadratic&) const = default;
};

// What a clip carries by the length of chord beyond the pin, less CUTMIN.
struct CutoffEquationRow {
    double CUTMIN = 0;
    double CUTMAX = 0;  // more chord adds nothing
    Quadratic Duration;
    Quadratic Maximum;

    bool operator==(const CutoffEquationRow&) const = default;
};

constexpr bool capacityGoesByCutoff(const BearingClipRecord& clip) {
    return clip.AllowableReactionBasedOnCutoff && clip.Style != ClipStyle::flush;
}

// What the clip of one end carries. A clip whose capacity goes by its cutoff has the equations, any other the
// row.
struct ClipReactions {
    AllowedReactionRow Allowed;
    std::optional<CutoffEquationRow> Equation;
    std::optional<CutoffEquationRow> PlainChordEquation;  // of series 1: serves a wide chord with a short end
    double CodeFactor = 1;                                // the share of these that the building code allows

    bool operator==(const ClipReactions&) const = default;
};

}  // namespace trelvapi
