// A continuous member solved under every load condition.
//
// All effects are linear: what is kept stands for a spacing of 1 and, in a condition of its own, for a
// nominal self-weight. Any spacing and weight follow from that without solving again.
#pragma once
#include <array>
#include <vector>

#include "ConditionSolver.h"

namespace selvara {

constexpr double nominalWeight = 10;  // pounds per inch

// Where the shear changes its sign the moment is an extreme.
struct ZeroShearPoint {
    int ConditionIndex = 0;
    double Location = 0, Moment = 0;
    bool IsLowest = false;  // between supports only a load that pulls upward does that
};

// Everything counts from 1. Error 9 for a condition or a station that doesn't exist.
class SolvedBeam {
public:
    SolvedBeam() = default;  // without conditions
    SolvedBeam(const BeamTables& beam, const std::vector<LoadRecord>& loads,
               std::vector<LoadCondition> conditions);

    const std::vector<Station>& stations() const { return stationTable; }
    const std::vector<LoadSet>& loads() const { return loadTable; }
    int conditionCount() const { return static_cast<int>(conditions.size()); }
    const LoadCondition& condition(int index) const { return conditions[row(index)]; }

    const clsReaction& reaction(int condition, int support) const {
        return reactions[row(condition) * supportCount + support - 1];
    }
    // All that the live loads of one type do at the support in one way: lift it, or press on it. Any of them
    // may be absent, and one that presses on a support may lift the next.
    double liveReaction(int support, int durationIndex, bool lifting, double spacing) const;
    // The same where live load of that type pulls that way, else 0.
    double enteredReaction(int support, int durationIndex, bool upward, double spacing) const;
    // Inches, positive downward, for a stiffness EI in lb-in2 and a shear stiffness K in pounds.
    AtDeflectionStations deflections(int condition, int member, double spacing, double EI, double K) const;

    // The forces and points below stand for this spacing, and this share of the nominal self-weight.
    void apply(double newSpacing, double newWeight);
    bool isApplied() const { return applied; }
    StretchForces forces(int condition, int station) const;
    // Per inch; 0 where a part is free.
    double evenLoad(int condition, double support, double upTo, bool withWalls) const;
    const std::vector<ZeroShearPoint>& zeroShearPoints() const { return zeroPoints; }

private:
    std::size_t row(int condition) const;
    void findZeroShear(int condition);

    std::vector<Station> stationTable;
    std::vector<LoadSet> loadTable;
    std::vector<LoadCondition> conditions;
    std::size_t supportCount = 0, memberCount = 0;
    // These tables hold one condition after the other.
    std::vector<clsReaction> reactions;
    std::array<std::vector<clsReaction>, 2> liveReactions;  // to downward and upward loads, by member
    std::vector<BySpacingPart<MemberDeflections>> memberDeflections;
    std::vector<BySpacingPart<StretchForces>> stretchForces;

    bool applied = false;
    double spacing = 1, weight = 0;
    std::vector<ZeroShearPoint> zeroPoints;
};

}  // namespace selvara
