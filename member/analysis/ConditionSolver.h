// Solves a continuous member under one load condition after the other.
#pragma once
#include <array>
#include <vector>

#include "LoadConditions.h"
#include "LoadSets.h"
#include "SupportMoments.h"

namespace selvara {

// The first part does not change with the spacing, the second is per unit of it.
template <class T>
using BySpacingPart = std::array<T, 2>;

// Deflections are those for an EI and a K of 10^6, negative downward.
struct MemberDeflections {
    AtDeflectionStations Bending{}, Shear{};
};

// The forces of the stretch that begins at a station. A shear is positive when the part left of it is pushed
// up, a moment when the member sags.
struct StretchForces {
    double ShearStart = 0, ShearEnd = 0;
    double MomentStart = 0;
    double LoadStart = 0;  // per inch
};

// The rows that take the results of a condition. They are empty before.
struct ConditionResults {
    clsReaction* Reactions;                         // of each support
    BySpacingPart<MemberDeflections>* Deflections;  // of each member
    BySpacingPart<StretchForces>* Forces;           // from each station on
};

class ConditionSolver {
public:
    ConditionSolver(const std::vector<BeamMember>& members, const std::vector<Station>& stations,
                    const std::vector<LoadSet>& loads);
    void solve(const LoadCondition& condition, const ConditionResults& into);
    void solveReactions(const LoadCondition& condition, clsReaction* into);

private:
    void holdMember(const LoadCondition& condition);
    void collect(const LoadCondition& condition, const LoadSet& set);
    void addTerms(const LoadSet& set, int member, const LoadTerms& terms);
    void addPointLoad(const LoadSet& set, const MemberLoad& load);
    void findReactions(int spacingPart, int durationIndex);
    void bendMembers(int spacingPart);
    void bendSpan(int spacingPart, const BeamMember& span, AtDeflectionStations& bending) const;
    void turnOverhang(int spacingPart, const BeamMember& overhang, const BeamMember& span,
                      AtDeflectionStations& bending) const;
    void sumForces(int spacingPart);

    const std::vector<BeamMember>& members;
    const std::vector<Station>& stations;
    const std::vector<LoadSet>& loads;
    ThreeMomentEquations equations;

    // The loads of the condition at hand, and what they do at the supports.
    struct StationLoad {
        double Force = 0;  // at the station, unless it stands on a support
        StretchLoad Stretch;
    };
    BySpacingPart<std::vector<StationLoad>> stationLoads;
    BySpacingPart<std::array<bool, loadTypeCount>> loaded{};
    std::vector<clsMoment> moments;
    ConditionResults results{};
};

}  // namespace selvara
