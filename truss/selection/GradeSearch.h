// Where a chord of two grades changes from its centre grade to a cheaper one at its ends. Inches.
#pragma once
#include <functional>
#include <vector>

#include "truss/records/TrussModel.h"

namespace trelvapi {

struct GradedChord {
    struct Member {
        MemberEnds nodes;
        double length = 0;
    };
    std::vector<Member> members;  // from the left, with the two pieces beyond the last pins

    // How far the centre grade runs past its last pins, and how long it may be.
    double extension = 0;
    double shortestCentre = 0;
    double longestCentre = 0;
};

// How the chord fares wholly in one grade.
struct GradeTrial {
    double RowRatio = 0;      // the largest of its panels and net sections
    Table<double> NodeRatio;  // the largest of a pin's checks, and of the panels beside it
};

// The grades that a chord may have, as rows of the chord material table, from the centre grade on. Each is
// only tried if it matters.
struct GradesToTry {
    int centreRow = 0;
    int lastRow = 0;
    std::function<GradeTrial(int row)> tryRow;
};

struct GradeZones {
    int centreRow = 0;
    int endRow = 0;
    ByEnd<int> centreNodes;  // the first and the last

    static GradeZones wholeChord(int row) { return {row, row, {}}; }

    bool isInCentre(int node) const {
        return node >= centreNodes[End::left] && node <= centreNodes[End::right];
    }
    int rowAt(int node) const { return isInCentre(node) ? centreRow : endRow; }

    bool operator==(const GradeZones&) const = default;
};

// Chooses the cheapest grade that carries the whole chord; else the shortest centre with which the chord
// stays below `limit`; else the lowest ratio. End zones that would hold no more than the last pin are left
// out.
GradeZones bestGradeZones(const GradedChord& chord, const GradesToTry& grades, double limit);

}  // namespace trelvapi
