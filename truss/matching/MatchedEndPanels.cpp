/*
 * Works out the end panels of a matched truss and writes them into the mesh's current template. At
 * the matched end they are copied from the other truss. At a free end the horizontal room beside
 * the carried-over and main panels is measured, and a panel length is sought by halving until the
 * template fills it. SetEndPanelLengths joins these steps and solves the bearing chords first,
 * since an end pattern may lend their panel to the other chord. Trial fits write into the same
 * template, so it holds the lengths of the last one.
 */
#include "MatchedEndPanels.h"

#include <algorithm>
#include <cmath>

#include "MatchedLayout.h"
#include "platform/Error.h"
#include "platform/Numbers.h"

namespace trelvapi {
namespace {

// When the room is longer than the longest panels can fill, the halving does not converge, and
// this count ends it.
constexpr int mostHalvings = 500;

// Inches
constexpr double fitTolerance = 0.0015;
constexpr double samePanelTolerance = 0.001;
constexpr double belowShortestPanel = 2, shortestPanelOfAll = 1;

// By EndPatternCode, these tell the end whose bearing chord lends its panel to the other chord; none for a
// main panel.
constexpr std::optional<End> mainPanel;
// The column is the end to be filled and the value is the end that lends. Code 3 gives the left
// end its own panel and the right end a main one; code 5 gives both the left one.
constexpr FixedTable<ByEnd<std::optional<End>>, 1, 6> endPatterns{{{
    {mainPanel, mainPanel},
    {mainPanel, End::right},
    {End::left, mainPanel},
    {End::left, End::right},
    {End::left, End::left},
    {End::right, End::right},
}}};

}  // namespace

std::optional<double> scaleOfPanel(const LayoutTemplate& layout, Segment segment, int panel,
                                   Segment reference) {
    for (const TemplateTerm& term : layout.TemplateCoefficients) {
        if (term.panel == TemplatePanel{segment, panel} &&
            term.reference == TemplatePanel{reference, panel} && term.weight != 0 && term.weight != 1)
            return term.weight;
    }
    return std::nullopt;
}

// TrussChordSlope is an angle in radians. Panels are measured along the chord but room is
// horizontal, so lengths are multiplied by this and room is divided by it.
double MatchedEndPanels::cosine(Segment segment) const {
    return std::cos(chords.TrussChordSlope[segment]);
}

// The run of a main panel, which is the same on both sides of a ridge.
double MatchedEndPanels::mainPanelRun(Segment segment) const {
    return layout.MatchedMainPanelLengths[segment] * cosine(segment);
}

double MatchedEndPanels::VerticalWebEndOffset(Chord chord, End end) const {
    return chord == Chord::top && input[end].VerticalWeb ? mesh.request.CamberEndShift[end] : 0;
}

double MatchedEndPanels::FreeEndLength(Segment segment, int mainPanels) const {
    const Chord chord = chordOf(segment);
    const End end = endOf(segment), far = other(end);
    if (!matchesPanels(input.Matching) || matchedEnd(input.Matching) == end) return 0;

    const double boundary = MatchedZoneBoundaryX(layout, chord, far);
    const double taken = VerticalWebEndOffset(chord, end) + mainPanels * mainPanelRun(segment);
    if (input.Matching != MatchingMode::centrePanels) {
        // With 288 between the pins, 72 carried over and five main panels of 24, this leaves 96.
        const double carriedOver = inward(far) * (boundary - MatchBearingPinX(layout, far));
        return chords.DesignSpan - carriedOver - taken;
    }

    // A centre keeps its distance from the left bearing pin.
    const double fromLeftPin = boundary - MatchBearingPinX(layout, End::left);
    // The boundary taken from the right end is the left edge of the centre, and the reverse. With
    // edges 96 and 144 from the left pin, one main panel of 24 leaves 72 at the left and, of 288,
    // 120 at the right.
    const double room = end == End::left ? fromLeftPin : chords.DesignSpan - fromLeftPin;
    return room - taken - VerticalWebEndOffset(chord, End::left);
}

int MatchedEndPanels::centrePanels(Chord chord) const {
    if (input.Matching != MatchingMode::centrePanels) return 0;
    return zoneBoundary(layout, chord, End::left) - zoneBoundary(layout, chord, End::right);
}

// The main panels of the pass that lie between the carried-over panels and that end.
int MatchedEndPanels::mainPanelsBeside(Segment segment) const {
    const Chord chord = chordOf(segment), bearing = input.LeftEnd.bearingChord();
    if (input.Matching != MatchingMode::centrePanels) return pass.PassCounters[chord];

    int before = pass.mainsBeforeCentre;
    if (chord != bearing) {
        // Pin by pin, this chord runs half a panel ahead of the one that bears.
        const Segment own = EndChordToCode(chord, End::left), across = EndChordToCode(bearing, End::left);
        // An edge 12 further in with main panels of 24 gives 12 / 24 - 0.5 = 0, so the count
        // stays; 36 gives one more. A chord with more template panels at this end needs that many
        // fewer main ones.
        const double ahead = MatchedZoneBoundaryX(layout, chord, End::right) -
                             MatchedZoneBoundaryX(layout, bearing, End::right);
        const LayoutTemplate& panels = mesh.currentTemplate();
        before += platform::toInt32(ahead / mainPanelRun(own) - 0.5) + panels.TemplatePanelCounts(across) -
                  panels.TemplatePanelCounts(own);
    }
    // This is negative when the pass has too few main panels for the centre, and
    // SetEndPanelLengths then refuses the pass.
    return endOf(segment) == End::left ? before : pass.PassCounters[chord] - centrePanels(chord) - before;
}

// Beside a vertical web the other panels take a length that the truss has at its other end.
std::optional<double> MatchedEndPanels::VerticalWebFirstPanel(Segment segment) const {
    const LayoutTemplate& panels = mesh.currentTemplate();
    const double room = FreeEndLength(segment, mainPanelsBeside(segment)) / cosine(segment);
    for (Chord chord : {Chord::bottom, Chord::top}) {
        const Table<double>& lengths =
            panels.TemplatePanelLengths[EndChordToCode(chord, other(endOf(segment)))];
        for (int panel = lengths.last(); panel >= 1; --panel) {
            // The other panels share one length and the first takes the rest: of 90, three panels
            // of 24 leave 18. The lengths at the other end are tried from the innermost outwards,
            // those of the bottom chord first.
            const double first = room - (panels.TemplatePanelCounts(segment) - 1) * lengths[panel];
            if (first > mesh.ends.MinimumEndPanelLength[End::left] && first < sizes.MaxBottomPanelLength)
                return first;
        }
    }
    return std::nullopt;
}

// Fits the panels of the template, and answers the length of all of them.
double MatchedEndPanels::FitTemplateEndPanels(double base, Segment segment) const {
    LayoutTemplate& panels = mesh.currentTemplate();
    const bool hasVerticalWeb = chordOf(segment) == Chord::bottom && input[endOf(segment)].VerticalWeb;
    for (int panel = 1; panel <= panels.TemplatePanelCounts(segment); ++panel) {
        double& length = panels.length({segment, panel});
        if (hasVerticalWeb && panel == 1) {
            length = VerticalWebFirstPanel(segment).value_or(base);
        } else {
            // A weighted panel depends on the main panel too. With a weight of 0.5, a base of 18
            // and a main panel of 24 make it 21.
            const std::optional<double> scale = scaleOfPanel(panels, segment, panel, Segment::bottomRight);
            length = scale ? (base + layout.MatchedMainPanelLengths[segment]) * *scale : base;
        }
    }
    return panels.length(segment);
}

int MatchedEndPanels::MatchedPanelCount(Segment segment, CountLimit limit) const {
    const End end = endOf(segment);
    if (!matchesPanels(input.Matching) || matchedEnd(input.Matching) == end) return 0;

    const bool isFewest = limit == CountLimit::fewest;
    // The longest end panels leave room for the fewest main ones.
    const double base = (isFewest ? mesh.ends.EndPanelLengthLimit : mesh.ends.MinimumEndPanelLength)[end];
    const double ofTemplate = FitTemplateEndPanels(base, segment) * cosine(segment);
    if (mainPanelRun(segment) <= 0) return 0;
    // For a room of 216 and main panels of 24, end panels of 24 give 8 + 1 = 9 and end panels of
    // 12 give 8. The fewest can thus exceed the most, and a caller must expect an empty range.
    return platform::toInt32(std::trunc((FreeEndLength(segment, 0) - ofTemplate) / mainPanelRun(segment))) +
           (isFewest ? 1 : 0);
}

double MatchedEndPanels::CopyMatchedEndPanels(Segment segment) const {
    const End end = endOf(segment);
    const std::optional<int> bound = layout.MatchedRunBounds[segment];
    if (!bound)
        throw platform::Error(platform::errIndex, "The layout of the other truss has no main panels.");

    const PanelPoints& points = layout.MatchedPanels[chordOf(segment)];
    Table<double>& panels = mesh.currentTemplate().TemplatePanelLengths[segment];
    panels.clear();
    // A point holds the length of the panel on its left, so the higher index of the two is read in
    // either direction. The loop ends only on meeting the bound, which must therefore lie inward
    // of the pin.
    for (int point = MatchPinIndexOnChord(layout, chordOf(segment), end); point != *bound;
         point += inward(end))
        panels.add(points[std::max(point, point + inward(end))].PanelLength);

    // Read before the last panel is replaced: with a single panel, first and last are the same
    // entry.
    const double first = panels[1];
    panels[panels.last()] = layout.MatchedMainPanelLengths[segment];
    return first;
}

std::optional<double> MatchedEndPanels::SolveEndPanelLength(Segment segment) const {
    const End end = endOf(segment);
    if (matchedEnd(input.Matching) == end) return CopyMatchedEndPanels(segment);

    const double room = FreeEndLength(segment, mainPanelsBeside(segment));
    double shortest = mesh.ends.MinimumEndPanelLength[end], longest = mesh.ends.EndPanelLengthLimit[end];
    if (cosine(segment) * shortest > room) {
        // With a minimum of 12 this gives 10. The template is still filled, so that a mesh can be
        // made and refused.
        const double tooShort = std::max(shortestPanelOfAll, shortest - belowShortestPanel);
        FitTemplateEndPanels(tooShort, segment);
        return tooShort;
    }
    // The halving relies on the run growing with the panel length. What it answers is that length,
    // not the run.
    for (int halving = 0; halving < mostHalvings; ++halving) {
        const double middle = (shortest + longest) / 2;
        const double run = FitTemplateEndPanels(middle, segment) * cosine(segment);
        if (std::abs(run - room) < fitTolerance) return middle;
        (run < room ? shortest : longest) = middle;
    }
    return std::nullopt;
}

bool MatchedEndPanels::SetEndPanelLengths() const {
    const auto reachesIntoMatch = [&](Segment segment) { return mainPanelsBeside(segment) < 0; };
    if (std::ranges::any_of(allSegments, reachesIntoMatch)) return false;

    ByEnd<std::optional<double>> onBearingChord;
    // Both ends must be solved before the next loop, because a pattern can lend the panel of one
    // end to the other.
    for (End end : bothEnds)
        onBearingChord[end] = SolveEndPanelLength(EndChordToCode(input[end].bearingChord(), end));
    if (!onBearingChord[End::left] || !onBearingChord[End::right]) return false;

    for (End end : bothEnds) {
        const Segment segment = EndChordToCode(other(input[end].bearingChord()), end);
        // These chords have lengths of their own to meet, so the pattern has no say in them.
        if (matchedEnd(input.Matching) == end || input[end].VerticalWeb) {
            if (!SolveEndPanelLength(segment)) return false;
            continue;
        }
        const std::optional<End> lender = endPatterns[pass.EndPatternCode][end];
        FitTemplateEndPanels(lender ? *onBearingChord[*lender] : layout.MatchedMainPanelLengths[segment],
                             segment);
    }
    return true;
}

std::vector<int> MatchedEndPanels::ListEndPatterns() const {
    const std::optional<End> end = matchedEnd(input.Matching);
    // With a matched centre both ends are free, and each code can give a different layout.
    if (!end) return {1, 2, 3, 4, 5, 6};

    const bool MatchedEndDiffers = std::ranges::any_of(bothChords, [&](Chord chord) {
        const double first = CopyMatchedEndPanels(EndChordToCode(chord, *end));
        return std::abs(first - layout.MatchedMainPanelLengths[Segment::bottomLeft]) > samePanelTolerance;
    });
    // The matched end ignores its column of the table, so only the other one counts. Codes 3, 4
    // and 5 give the right end a main panel, its own and the left one. If the left panel equals a
    // main panel, lending it adds nothing, and codes 1 and 2 are enough.
    if (end == End::left) return MatchedEndDiffers ? std::vector{3, 4, 5} : std::vector{1, 2};
    return MatchedEndDiffers ? std::vector{2, 4, 6} : std::vector{1, 3};
}

}  // namespace trelvapi
