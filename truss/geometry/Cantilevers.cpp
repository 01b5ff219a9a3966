/*
 * Divides the chords beyond a cantilevered bearing into panels, and later adjusts those panels in
 * a finished mesh. The layout clears the runs in the mesh, then takes each cantilevered end in
 * turn: first the chord that bears, then the opposite one, whose panels depend on the first. It
 * stops at the first obstacle, and the runs then hold an incomplete layout. The matching works on
 * the model instead: it collects the panel lengths between the supports, moves the cantilever's
 * pins to repeat them, and undoes this where the end piece no longer fits.
 */
#include "Cantilevers.h"

#include <algorithm>
#include <cmath>

#include "Angles.h"
#include "CantileverChord.h"
#include "Members.h"
#include "MeshSteps.h"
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
    // The chord on which the main panel is measured is the same for both ends. With a cosine of
    // 0.8 and a main panel of 24, the other chord gets 24 / 0.8 = 30 if it is the top one, and 24
    // * 0.8 = 19.2 if it is the bottom one.
    const double factor = measured ? 1 : chord == Chord::top ? 1 / chordsCos : chordsCos;
    return {context, segment, (real ? chords.TrussChordSlope : chords.ChordSlopeAngle)[segment], factor};
}

// Whether even the longest panels would be more than a chord may have.
bool needsTooManyPanels(const MeshContext& context, End end) {
    const double longest = mostBottomMembers * context.properties.PanelSizes.MaxTopPanelLength;
    return std::ranges::any_of(bothChords, [&](Chord chord) {
        return context.chords.CantileverChordExtension[EndChordToCode(chord, end)] > longest;
    });
}

bool layOutEnd(const MeshContext& context, End end, CantileverSlopes slopes) {
    const Chord bears = bearsOnTopChord(context.input.BearingLocation, end) ? Chord::top : Chord::bottom;
    const CantileverChord bearing = cantileverChord(context, bears, end, slopes);
    const CantileverChord opposite = cantileverChord(context, other(bears), end, slopes);
    // Collected before either chord is laid out, so both try the same lengths. A new length cut
    // for the bearing chord is not among them; the opposite chord tries that one separately.
    const CandidateLengths candidates = BuildTemplateCandidates(context, bearing.segment);
    if (!LayoutBearingChordCantilever(bearing, candidates)) return false;
    if (!LayoutOppositeChordCantilever(opposite, bearing, candidates)) return false;
    // The counts are read only now, because the layout of the opposite chord may have changed the
    // run of the bearing one. A chord that bears at the top right is exempt from the comparison.
    return bearing.segment == Segment::topRight ||
           !PanelCountMismatch(context.input[end].DoublePinFlag, bearing.run.panels(), opposite.run.panels());
}

using SpanLengths = ByChord<std::vector<double>>;

// The different lengths of a chord's panels between the supports.
std::vector<double> MainSpanChordLengths(const TrussModel& model, const TrussInput& input, Chord chord) {
    const auto first = FindMemberAtSupport(model, input, MemberGroup::chord, chord, End::left);
    const auto last = FindMemberAtSupport(model, input, MemberGroup::chord, chord, End::right);
    std::vector<double> lengths;
    // An empty list is a valid answer: nearestLength() then finds nothing within reach, and this
    // chord offers no length to match.
    if (!first || !last) return lengths;
    // The limit counts different lengths, not members. Once there are 20, the members farther
    // right are no longer looked at.
    for (int member = *first; member <= *last && lengths.size() < mostSpanLengths; ++member) {
        const double length = model.MemberLength[member];
        const auto isSame = [&](double known) { return std::abs(known - length) < sameLengthTolerance; };
        if (std::ranges::none_of(lengths, isSame)) lengths.push_back(length);
    }
    return lengths;
}

struct NearestLength {
    double length = 0;
    // Infinite until a length is found, so that an empty list can never pass a comparison with a
    // reach.
    double difference = INFINITY;
};

NearestLength nearestLength(const std::vector<double>& lengths, double factor, double panel) {
    NearestLength nearest;
    for (double length : lengths) {
        const double difference = std::abs(panel - length * factor);
        // The length is kept as projected onto the chord of the panel, ready to be laid. Of two
        // equally near ones the first stays.
        if (difference < nearest.difference) nearest = {length * factor, difference};
    }
    return nearest;
}

// The chord's own lengths come first, even if the other chord has a nearer one. For a panel of 20,
// an own length of 20.9 wins over 20.1 from the other chord. If the own one is 21.1, 20.1 is
// taken. With 21.3 and 18.7, both are farther than 1.26 and the panel stays 20.
double matchedLength(const SpanLengths& span, Chord chord, double chordsCos, double panel) {
    const ByChord<NearestLength> nearest{
        nearestLength(span[Chord::top], chord == Chord::top ? 1 : chordsCos, panel),
        nearestLength(span[Chord::bottom], chord == Chord::top ? 1 / chordsCos : 1, panel)};
    if (nearest[chord].difference <= reachOfOwnChord) return nearest[chord].length;
    const bool topIsNearer = nearest[Chord::top].difference < nearest[Chord::bottom].difference;
    const NearestLength& best = nearest[topIsNearer ? Chord::top : Chord::bottom];
    return best.difference <= reachOfAnyChord ? best.length : panel;
}

// The panels beyond the bearing pins, from there outward.
std::vector<int> panelsOfRun(const TrussModel& model, const TrussInput& input, Chord chord, End end) {
    std::vector<int> panels;
    const std::optional<int> inSpan = FindMemberAtSupport(model, input, MemberGroup::chord, chord, end);
    if (!inSpan) return panels;
    const int outward = -inward(end), endPiece = EndMember(model, chord, end);
    // Member numbers rise from left to right, so the walk counts down at the left end. From 5 in
    // the span to an end piece 1 it visits 4, 3 and 2; the product becomes 0 at the end piece and
    // ends the loop.
    for (int member = *inSpan + outward; (endPiece - member) * outward > 0; member += outward) {
        const auto [start, finish] = model.MemberNodes[member];
        // The piece between two bearing pins is left out, since its length is the spacing of the
        // pins and must not be matched.
        if (!model.isBearingPin(start) || !model.isBearingPin(finish)) panels.push_back(member);
    }
    return panels;
}

// Lays the panels of a run. Each shift is carried on to the end piece.
void layRun(const MeshContext& context, Chord chord, End end, const std::vector<int>& panels,
            const std::vector<double>& lengths) {
    TrussModel& model = context.mesh.model;
    const double slope = endSlope(context.chords, chord, end);
    // The panels must come in order from the bearing outward: each one starts at the inner pin
    // that the step before has just placed.
    for (std::size_t index = 0; index < panels.size(); ++index) {
        const MemberEnds nodes = model.MemberNodes[panels[index]];
        const int inner = end == End::left ? nodes.end : nodes.start;
        const int outer = end == End::left ? nodes.start : nodes.end;
        const double run = -inward(end) * lengths[index];
        model.NodeX[outer] = model.NodeX[inner] + run * std::cos(slope);
        model.NodeY[outer] = model.NodeY[inner] + run * std::sin(slope);
        measureMember(model, panels[index]);
    }
    // The chord's outermost node is not moved, so the end piece absorbs the sum of all changes. It
    // has to be measured again before endPieceFits() can judge it.
    measureMember(model, EndMember(model, chord, end));
}

// A run keeps its own lengths where the others would leave too long or too short an end piece.
void MatchCantileverChordRun(const MeshContext& context, const SpanLengths& span, Chord chord, End end) {
    const TrussModel& model = context.mesh.model;
    const std::vector<int> panels = panelsOfRun(model, context.input, chord, end);
    const double chordsCos = std::cos(angleBetweenChords(context.chords, end));
    std::vector<double> own, matched;
    for (const int member : panels) {
        // The old lengths must be saved before the first layRun(), which overwrites MemberLength.
        // They are restored for the whole run, never for a single panel.
        own.push_back(model.MemberLength[member]);
        matched.push_back(matchedLength(span, chord, chordsCos, own.back()));
    }
    layRun(context, chord, end, panels, matched);
    if (!endPieceFits(context, EndChordToCode(chord, end))) layRun(context, chord, end, panels, own);
}

}  // namespace

std::optional<MeshObstacle> LayoutCantileverPanels(const MeshContext& context, CantileverSlopes slopes) {
    for (CantileverRun& run : context.mesh.cantilevers) {
        // All but the search's flag returns to 0, so lengths of an earlier layout cannot turn up
        // among the candidates. A matched end, skipped below, keeps these zeros.
        run = {.CantileverSkipMainLayout = run.CantileverSkipMainLayout};
    }
    for (End end : bothEnds) {
        if (!context.input[end].EndIsCantilevered() || matchedEnd(context.input.Matching) == end) continue;
        if (needsTooManyPanels(context, end)) return MeshObstacle::panelCount;
        if (!layOutEnd(context, end, slopes)) return MeshObstacle::cantileverPanels;
    }
    return std::nullopt;
}

void MatchCantileverChordPanels(const MeshContext& context) {
    const TrussModel& model = context.mesh.model;
    // The steps below look up members at the supports and follow their numbers, which needs a
    // complete mesh.
    if (!IsMeshValid(model, context.input)) return;
    const SpanLengths span{MainSpanChordLengths(model, context.input, Chord::top),
                           MainSpanChordLengths(model, context.input, Chord::bottom)};
    for (End end : bothEnds) {
        if (!context.input[end].EndIsCantilevered()) continue;
        for (Chord chord : bothChords) MatchCantileverChordRun(context, span, chord, end);
    }
}

bool endPieceFits(const MeshContext& context, Segment segment) {
    constexpr double tolerance = 0.01;  // inches
    const TrussModel& model = context.mesh.model;
    const double length = model.MemberLength[EndMember(model, chordOf(segment), endOf(segment))];
    // The tolerance keeps a piece cut exactly to a limit from failing through rounding: with a
    // least length of 4, 3.995 still fits and 3.98 does not.
    return length >= context.chords.ChordCutoff[segment] - tolerance &&
           length <= context.chords.ChordCutoffMaximum[segment] + tolerance;
}

bool PanelCountMismatch(bool doublePin, int bearing, int opposite) {
    // Beside an opposite chord with 2 panels, the bearing one may have 2 or 3, but not 1 or 4. No
    // panels on either chord pass only with a single pin.
    return (doublePin && bearing <= 0) || bearing > opposite + 1 || opposite > bearing;
}

}  // namespace trelvapi
