// What the supports do to a top chord that overhangs them alone and lies flat on them. At its outer face a
// support pushes as hard as it must to keep the chord from sinking there. A chord that rises leaves it, as
// where the span sinks or wind lifts the overhang; then the bearing pin alone holds the whole end piece.
#pragma once
#include <vector>

#include "LoadCaseSteps.h"

namespace trelvapi {

class SupportFaces {
public:
    SupportFaces(const LoadContext& context, const AnalysedLayout& layout);

    bool any() const { return !faces.empty(); }

    // How far the chord would sink below the faces in an analysis case. The depths of several cases add up.
    const ByEnd<double>& sinksIn(int analysisCase) const { return sinks[analysisCase]; }

    // The cases of the pushes, with what they come to against such depths.
    std::vector<CaseMultiplier> pushesAgainst(const ByEnd<double>& factored,
                                              const ByEnd<double>& unfactored = {}) const;

    ByEnd<bool> endsHeldAgainst(const ByEnd<double>& depths) const;

private:
    struct Face {
        End end;
        int piece, pushCase;
        double fromPin;
    };

    double sinkUnder(const Face& face, int analysisCase) const;
    double bendingUnder(const Face& face, const MemberLoad& load) const;
    ByEnd<double> pushes(const ByEnd<double>& depths) const;

    const TrussModel& model;
    const AnalysedLayout& layout;
    std::vector<Face> faces;
    Table<ByEnd<double>> sinks;  // by analysis case; 0 at an end without such a face
};

}  // namespace trelvapi
