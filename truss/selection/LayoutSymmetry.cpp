/*
 * Compares the left end of a layout with its right end, measure by measure, and calls it
 * symmetrical only if each pair agrees within one tolerance. TestLayoutSymmetry asks for an even
 * number of webs, then for matching ends and top panels, and under a ridge also for matching
 * slopes and a ridge halfway between the last pins. The first mismatch settles the answer.
 */
#include "LayoutSymmetry.h"

#include <algorithm>
#include <cmath>

#include "truss/geometry/Angles.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

constexpr double tolerance = 5e-6;  // inches or radians

template <class Measure>
bool isSameAtBothEnds(Measure measure) {
    return std::abs(measure(End::left) - measure(End::right)) < tolerance;
}

int lastPin(const TrussModel& model, Chord chord, End end) {
    return ChordEndPanelPoint(model, EndChordToCode(chord, end));
}

// Each chord reaches as far beyond both supports.
bool endsMirror(const TrussModel& model, const TrussInput& input) {
    if (input.LeftEnd.IsTopChordBearing != input.RightEnd.IsTopChordBearing) return false;
    if (input.LeftEnd.DoublePinFlag != input.RightEnd.DoublePinFlag) return false;
    const auto reachesAlike = [&](Chord chord) {
        return isSameAtBothEnds([&](End end) {
            const int pin = firstPinOfSpan(model, input, chord, end);
            // The factor turns the distance round at the right end, so that both reaches are
            // positive: last pins at 4 and 326 with span pins at 30 and 300 give 26 twice.
            return (model.NodeX[pin] - model.NodeX[lastPin(model, chord, end)]) * inward(end);
        });
    };
    return std::ranges::all_of(bothChords, reachesAlike) &&
           isSameAtBothEnds([&](End end) { return DepthAtNode(model, lastPin(model, Chord::top, end)); });
}

bool ridgeMirrors(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords) {
    const auto risesAlike = [&](Chord chord) {
        // Slopes that mirror each other have opposite signs; 0.02 and -0.02 become equal here.
        return isSameAtBothEnds([&](End end) { return endSlope(chords, chord, end) * inward(end); });
    };
    const auto toRidge = [&](End end) {
        return std::abs(model.NodeX[model.RidgeNode] - model.NodeX[lastPin(model, Chord::top, end)]);
    };
    return model.TopChordMemberCount % 2 == 0 && risesAlike(Chord::top) &&
           (input.Profile != TrussProfile::scissors || risesAlike(Chord::bottom)) &&
           isSameAtBothEnds(toRidge);
}

bool topPanelsMirror(const TrussModel& model) {
    for (int place = 1; place <= model.TopChordMemberCount / 2; ++place) {
        const auto length = [&](End end) {
            // Counting starts at 1 because the piece beyond the last pin, at place 0, may differ.
            return model.MemberLength[EndMember(model, Chord::top, end) + place * inward(end)];
        };
        if (!isSameAtBothEnds(length)) return false;
    }
    return true;
}

}  // namespace

bool TestLayoutSymmetry(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords) {
    return model.WebMemberCount % 2 == 0 && endsMirror(model, input) && topPanelsMirror(model) &&
           (!hasRidge(input.Profile) || ridgeMirrors(model, input, chords));
}

}  // namespace trelvapi
