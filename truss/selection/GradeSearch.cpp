#include "GradeSearch.h"

#include <algorithm>
#include <optional>

#include "truss/checks/MemberDesignTables.h"

namespace trelvapi {

namespace {

constexpr double sameLength = 1e-6;

// A pin at which the centre grade may end. The joint lies in the panel outside it.
struct Transition {
    int node = 0;
    double position = 0;  // along the chord
    double outerPanel = 0;
};

// The transitions that are possible, from that end inward.
std::vector<Transition> transitionsToward(End end, const GradedChord& chord) {
    std::vector<Transition> pins;
    const int lastPanel = static_cast<int>(chord.members.size()) - 2;
    double position = 0;
    for (int place = 1; place < lastPanel; ++place) {
        const GradedChord::Member &before = chord.members[place], &after = chord.members[place + 1];
        position += before.length;
        const double outerPanel = (end == End::left ? before : after).length;
        if (outerPanel >= 2 * chord.extension) pins.push_back({before.nodes.end, position, outerPanel});
    }
    if (end == End::right) std::ranges::reverse(pins);
    return pins;
}

// The length of the centre with the joints as near to the two pins as they may be; where that is too short,
// as far away. There is none when that is too short as well.
std::optional<double> CentreLength(const GradedChord& chord, const Transition& left,
                                   const Transition& right) {
    const double betweenPins = right.position - left.position;
    for (const double length : {betweenPins + 2 * chord.extension,
                                betweenPins + left.outerPanel + right.outerPanel - 2 * chord.extension}) {
        if (length >= chord.shortestCentre) return length;
    }
    return std::nullopt;
}

class ZoneSearch {
public:
    ZoneSearch(const GradedChord& chord, const GradesToTry& grades, double limit)
        : chord(chord), grades(grades), limit(limit) {}

    GradeZones run() {
        // No other choice is as cheap as one grade that carries the whole chord.
        if (mayLackCentre()) {
            for (int row = grades.lastRow; row > centreRow; --row) {
                if (trialOf(row).RowRatio < limit) return GradeZones::wholeChord(row);
            }
        }
        for (int endRow = grades.lastRow; endRow > centreRow; --endRow) {
            for (const Transition& left : lefts) {
                for (const Transition& right : rights) {
                    if (right.node >= left.node - 2)
                        consider({centreRow, endRow, {left.node, right.node}}, left, right);
                }
            }
        }
        if (!best) return GradeZones::wholeChord(centreRow);
        if (hasNoCentre(*best)) return GradeZones::wholeChord(best->endRow);
        widen(best->centreNodes);
        return reachesAnEnd(best->centreNodes) ? GradeZones::wholeChord(centreRow) : *best;
    }

private:
    static bool hasNoCentre(const GradeZones& zones) {
        return zones.centreNodes[End::right] < zones.centreNodes[End::left];
    }

    bool mayLackCentre() const {
        return std::ranges::any_of(lefts, [&](const Transition& left) {
            return std::ranges::count(rights, left.node - 2, &Transition::node) > 0;
        });
    }

    const GradeTrial& trialOf(int row) {
        std::optional<GradeTrial>& trial = trials[row];
        if (!trial) trial = grades.tryRow(row);
        return *trial;
    }

    bool isNoBetter(double ratio) const { return ratio >= limit && ratio >= bestRatio; }

    // Of zones that are no better than the best, this is not the largest ratio but one that tells so.
    double PairRatio(const GradeZones& zones) {
        const GradeTrial& ends = trialOf(zones.endRow);
        if (hasNoCentre(zones)) return ends.RowRatio;
        const GradeTrial& centre = trialOf(zones.centreRow);
        double ratio = 0;
        for (int node = firstPin; node <= lastPin && !isNoBetter(ratio); node += 2) {
            ratio = std::max(ratio, (zones.isInCentre(node) ? centre : ends).NodeRatio[node]);
        }
        return ratio;
    }

    void consider(const GradeZones& zones, const Transition& left, const Transition& right) {
        const double length =
            hasNoCentre(zones) ? 0 : CentreLength(chord, left, right).value_or(chord.shortestCentre);
        if (length > chord.longestCentre || (passingLength && length > *passingLength - sameLength)) return;

        const double ratio = PairRatio(zones);
        if (isNoBetter(ratio)) return;
        if (ratio < limit) passingLength = length;
        best = zones;
        bestRatio = ratio;
    }

    bool isBelowMinimum(const ByEnd<int>& centre) const {
        const auto left = std::ranges::find(lefts, centre[End::left], &Transition::node);
        const auto right = std::ranges::find(rights, centre[End::right], &Transition::node);
        return left != lefts.end() && right != rights.end() && !CentreLength(chord, *left, *right);
    }

    // A centre that is too short grows toward the end that is further away.
    void widen(ByEnd<int>& centre) const {
        const End side = 2 * centre[End::left] <= firstPin + lastPin ? End::right : End::left;
        while (isBelowMinimum(centre)) centre[side] -= 2 * inward(side);
    }

    bool reachesAnEnd(const ByEnd<int>& centre) const {
        return centre[End::left] <= firstPin + 2 || centre[End::right] >= lastPin - 2;
    }

    const GradedChord& chord;
    const GradesToTry& grades;
    const double limit;

    const int centreRow = grades.centreRow;
    const int firstPin = chord.members.front().nodes.end;
    const int lastPin = chord.members.back().nodes.start;
    const std::vector<Transition> lefts = transitionsToward(End::left, chord);
    const std::vector<Transition> rights = transitionsToward(End::right, chord);

    Table<std::optional<GradeTrial>> trials =
        Table<std::optional<GradeTrial>>::withBounds(centreRow, grades.lastRow);
    std::optional<GradeZones> best;
    double bestRatio = noCapacityRatio;
    std::optional<double> passingLength;
};

}  // namespace

GradeZones bestGradeZones(const GradedChord& chord, const GradesToTry& grades, double limit) {
    return ZoneSearch(chord, grades, limit).run();
}

}  // namespace trelvapi
