/*
 * Divides a chord into its left and right halves and works out member ranges, lengths and an end
 * offset from them. IsRidgeProfile decides whether a chord has a joint at all, and
 * ChordSegmentNodes turns that into a range of members. GradeTransitionRange narrows this range to
 * the main grade, and CostChords adds up the lengths in it. The joint may be looked up only after
 * IsRidgeProfile has said yes, because the lookups demand a value. ChordEndOffset stands apart and
 * needs just the input and the series.
 */
#include "ChordPieces.h"

#include <cmath>

#include "truss/geometry/MeshQuestions.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// The last member of the left half, and the first of the right one.
ByEnd<int> membersAtJoint(const TrussModel& model, const TrussInput& input, Chord chord) {
    if (chord == Chord::top) return RidgeNodeRange(model).value();
    if (HasSpliceConnector(input, chord)) {
        const int splice = RidgeBottomNode(model).value();
        return {splice, splice};
    }
    // What remains is the bottom chord of a scissors truss. The apex member belongs to neither
    // half: with apex 30 the left half ends at 29 and the right one begins at 31.
    const int apex = model.ScissorsApexMember.value();
    return {apex - 1, apex + 1};
}

// The member of the main grade that begins, seen from that end, at the transition. One at the chord's
// outermost pin is no transition.
std::optional<int> firstOfMainGrade(const TrussModel& model, Chord chord, MemberRange members, End end,
                                    int node) {
    if (node == ChordEndPanelPoint(model, EndChordToCode(chord, end))) return std::nullopt;
    for (int member = members.first; member <= members.last; ++member) {
        // From the left a member begins at its start node, from the right at its end node, so one
        // loop serves both directions.
        if (model.MemberNodes[member].at(end) == node) return member;
    }
    return std::nullopt;
}

}  // namespace

bool HasSpliceConnector(const TrussInput& input, Chord chord) {
    return chord == Chord::bottom && input.Profile == TrussProfile::pitched && input.SpliceTensionConnector;
}

bool IsRidgeProfile(const TrussInput& input, Chord chord) {
    return input.Profile == TrussProfile::scissors || HasSpliceConnector(input, chord) ||
           (input.Profile == TrussProfile::pitched && chord == Chord::top);
}

std::optional<MemberRange> ChordSegmentNodes(const TrussModel& model, const TrussInput& input, Chord chord,
                                             End half) {
    const MemberRange whole{model.firstMember(chord), model.lastMember(chord)};
    // A chord without a joint goes whole to the left half, and the right half answers nothing, so
    // that a sum over both halves counts it once.
    if (!IsRidgeProfile(input, chord)) return half == End::left ? std::optional(whole) : std::nullopt;
    const int atJoint = membersAtJoint(model, input, chord)[half];
    return half == End::left ? MemberRange{whole.first, atJoint} : MemberRange{atJoint, whole.last};
}

std::optional<MemberRange> GradeTransitionRange(const TrussModel& model, const TrussInput& input,
                                                const ChordGradeRecord& grades, Chord chord, End half) {
    const std::optional<MemberRange> members = ChordSegmentNodes(model, input, chord, half);
    if (!grades.MultiGradeChord || !members) return std::nullopt;
    const auto transition = [&](End end, int pin) {
        return firstOfMainGrade(model, chord, *members, end, BridgingRowNode(model, input, chord, pin));
    };
    const std::optional<int> first = transition(End::left, grades.ChordTransitionPinLeft);
    const std::optional<int> last = transition(End::right, grades.ChordTransitionPinRight);
    // One transition is enough: the main grade then runs on to the end of the half on the other
    // side. With none there is no range to tell apart.
    if (!first && !last) return std::nullopt;

    MemberRange main{first.value_or(members->first), last.value_or(members->last)};
    // A single member left over at an outer end joins the main grade. With members 1 to 12 and no
    // joint, transitions giving 2 to 9 become 1 to 9, and 3 to 11 become 3 to 12. The side at a
    // joint is not widened.
    if (half == End::left && main.first == members->first + 1) {
        main.first = members->first;
    } else if ((half == End::right || !IsRidgeProfile(input, chord)) && main.last == members->last - 1) {
        main.last = members->last;
    }
    return main;
}

BySegment<double> CostChords(const TrussModel& model, const TrussInput& input) {
    BySegment<double> lengths;
    for (const Segment segment : allSegments) {
        const std::optional<MemberRange> piece =
            ChordSegmentNodes(model, input, chordOf(segment), endOf(segment));
        if (!piece) continue;
        for (int member = piece->first; member <= piece->last; ++member)
            lengths[segment] += model.MemberLength[member];
    }
    return lengths;
}

double ChordEndOffset(const TrussInput& input, const SeriesProperties& series, End end) {
    constexpr double gapOfTwinChords = 0.25, widthOfWideChord = 3.5;
    if (!bIsSecondClipConfiguration(input, end)) return 0;
    double width = seriesRules(input.Series).hasWideChord ? widthOfWideChord : series.ChordWidth;
    if (hasTwinChords(input.Series)) width += gapOfTwinChords;
    // Half the width times the tangent of the skew, whichever way it turns: a wide twin chord
    // counts 3.5 + 0.25 = 3.75, which at 45 degrees gives 1.875 inches.
    return std::tan(std::abs(input[end].SkewAngle)) * width / 2;
}

}  // namespace trelvapi
