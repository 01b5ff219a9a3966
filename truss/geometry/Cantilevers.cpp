#include "Cantilevers.h"

#include <algorithm>
#include <cmath>

#include "Angles.h"
#include "CantileverChord.h"
#include "Members.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// Inches by which a panel is changed: to a length of its own chord, and to any.
constexpr double reachOfOwnChord = 1;
constexpr double reachOfAnyChord = 1.26;
constexpr double sameLengthTolerance = 0.002;
constexpr std::size_t mostSpanLengths = 20;

CantileverChord cantileverChord(const MeshContext& context, Chord chord, End end, CantileverSlopes slopes) {
    const ChordGeometry& chords = context.chords;
    const Segment segment = EndChordToCode(chord, end);
    const bool real = slopes == CantileverSlopes::realChords;
    const double chordsCos =
        real ? std::cos(angleBetweenChords(chords, end)) : chords.ChordSlopeDifferenceCos[End::left];

    // The main panel is measured on the chord that bears at the left end.
    const bool measured = (chord == Chord::top) == bearsOnTopChord(context.input.BearingLocation, End::left);
    const double factor = measured ? 1 : chord == Chord::top ? 1 / chordsCos : chordsCos;
    return {context, segment, (real ? chords.TrussChordSlope : chords.ChordSlopeAngle)[segment], factor};
}

bool layOutEnd(const MeshContext& context, End end, CantileverSlopes slopes) {
    const Chord bears = bearsOnTopChord(context.input.BearingLocation, end) ? Chord::top : Chord::bottom;
    const CantileverChord bearing = cantileverChord(context, bears, end, slopes);
    const CantileverChord opposite = cantileverChord(context, other(bears), end, slopes);
    const CandidateLengths candidates = BuildTemplateCandidates(context, bearing.segment);
    if (!LayoutBearingChordCantilever(bearing, candidates)) return false;
    if (!LayoutOppositeChordCantilever(opposite, bearing, candidates)) return false;
    return bearing.segment == Segment::topRight ||
           !PanelCountMismatch(context.input[end].DoublePinFlag, bearing.run.panels(), opposite.run.panels());
}

using SpanLengths = ByChord<std::vector<double>>;

// The different lengths of a chord's panels between the supports.
std::vector<double> MainSpanChordLengths(const TrussModel& model, const TrussInput& input, Chord chord) {
    const auto first = FindMemberAtSupport(model, input, MemberGroup::chord, chord, End::left);
    const auto last = FindMemberAtSupport(model, input, MemberGroup::chord, chord, End::right);
    std::vector<double> lengths;
    if (!first || !last) return lengths;
    for (int member = *first; member <= *last && lengths.size() < mostSpanLengths; ++member) {
        const double length = model.MemberLength[member];
        const auto isSame = [&](double known) { return std::abs(known - length) < sameLengthTolerance; };
        if (std::ranges::none_of(lengths, isSame)) lengths.push_back(length);
    }
    return lengths;
}

struct NearestLength {
    double length = 0;
    double difference = INFINITY;
};

NearestLength nearestLength(const std::vector<double>& lengths, double factor, double panel) {
    NearestLength nearest;
    for (double length : lengths) {
        const double difference = std::abs(panel - length * factor);
        if (difference < nearest.difference) nearest = {length * factor, difference};
    }
    return nearest;
}

double matchedLength(const SpanLengths& span, Chord chord, double chordsCos, double panel) {
    const ByChord<NearestLength> nearest{
        nearestLength(span[Chord::top], chord == Chord::top ? 1 : chordsCos, panel),
        nearestLength(span[Chord::bottom], chord == Chord::top ? 1 / chordsCos : 1, panel)};
    if (nearest[chord].difference <= reachOfOwnChord) return nearest[chord].length;
    const bool topIsNearer = nearest[Chord::top].difference < nearest[Chord::bottom].difference;
    const NearestLength& best = nearest[topIsNearer ? Chord::top : Chord::bottom];
    return best.difference <= reachOfAnyChord ? best.length : panel;
}

// From the bearing outward, so that each shift is carried on to the end piece.
void MatchCantileverChordRun(const MeshContext& context, const SpanLengths& span, Chord chord, End end) {
    TrussModel& model = context.mesh.model;
    const std::optional<int> inSpan =
        FindMemberAtSupport(model, context.input, MemberGroup::chord, chord, end);
    if (!inSpan) return;

    const int outward = -inward(end);
    const int endPiece = EndMember(model, chord, end);
    const double slope = endSlope(context.chords, chord, end);
    const double chordsCos = std::cos(angleBetweenChords(context.chords, end));

    for (int member = *inSpan + outward; (endPiece - member) * outward > 0; member += outward) {
        const MemberEnds nodes = model.MemberNodes[member];
        if (model.isBearingPin(nodes.start) && model.isBearingPin(nodes.end)) continue;
        const int inner = end == End::left ? nodes.end : nodes.start;
        const int outer = end == End::left ? nodes.start : nodes.end;
        const double length = matchedLength(span, chord, chordsCos, model.MemberLength[member]);
        model.NodeX[outer] = model.NodeX[inner] + outward * length * std::cos(slope);
        model.NodeY[outer] = model.NodeY[inner] + outward * length * std::sin(slope);
        measureMember(model, member);
    }
    measureMember(model, endPiece);
}

}  // namespace

std::optional<MeshObstacle> LayoutCantileverPanels(const MeshContext& context, CantileverSlopes slopes) {
    for (CantileverRun& run : context.mesh.cantilevers) {
        run = {.CantileverSkipMainLayout = run.CantileverSkipMainLayout};
    }
    for (End end : bothEnds) {
        if (!context.input[end].EndIsCantilevered() || matchedEnd(context.input.Matching) == end) continue;
        if (!layOutEnd(context, end, slopes)) return MeshObstacle::cantileverPanels;
    }
    return std::nullopt;
}

void MatchCantileverChordPanels(const MeshContext& context) {
    const TrussModel& model = context.mesh.model;
    if (!IsMeshValid(model, context.input)) return;
    const SpanLengths span{MainSpanChordLengths(model, context.input, Chord::top),
                           MainSpanChordLengths(model, context.input, Chord::bottom)};
    for (End end : bothEnds) {
        if (!context.input[end].EndIsCantilevered()) continue;
        for (Chord chord : bothChords) MatchCantileverChordRun(context, span, chord, end);
    }
}

bool PanelCountMismatch(bool doublePin, int bearing, int opposite) {
    return (doublePin && bearing <= 0) || bearing > opposite + 1 || opposite > bearing;
}

}  // namespace trelvapi
