/*
 * Finds places in the layout of the other truss and marks which stretch of its panels is carried
 * over. MarkMatchedPanels looks for the main panels of each chord between the bearing pins, stores
 * their length and bounds, then marks both ends of the stretch. The zone functions read those
 * marks, so marking has to come first. Points on a chord count from 1, which leaves 0 free for a
 * stretch that is not marked.
 */
#include "MatchedLayout.h"

#include <cmath>

#include "platform/Error.h"

namespace trelvapi {
namespace {

constexpr double samePanelTolerance = 0.0015;  // inches

platform::Error missing(const char* what) {
    return {platform::errIndex, std::string("The layout of the other truss has no ") + what + "."};
}

// A run of equal panels, between two points.
struct PanelRun {
    int from = 0, to = 0;
    double run = 0;  // of one panel, horizontal
};

using MainPanelRuns = ByChord<std::optional<PanelRun>>;

// Finds the first of the longest runs, of two panels at least.
std::optional<PanelRun> FindMainPanelRun(const MatchedLayout& layout, Chord chord) {
    const PanelPoints& points = layout.MatchedPanels[chord];
    std::optional<PanelRun> best, current;
    const int last = MatchPinIndexOnChord(layout, chord, End::right);
    // Point index closes the panel that starts at index - 1. With pins at 3 and 8 and runs of 20,
    // 24, 24, 24 and 20, the best run goes from 4 to 7. Horizontal runs are compared, so panels
    // that differ only by the slopes at a ridge stay together.
    for (int index = MatchPinIndexOnChord(layout, chord, End::left) + 1; index <= last; ++index) {
        const double run = points[index].PanelLength * points[index].DirectionCosine;
        // A panel is compared with the first of its run, so small differences cannot add up along
        // it.
        if (!current || std::abs(run - current->run) >= samePanelTolerance) current = {index - 1, index, run};
        current->to = index;
        if (current->to - current->from > (best ? best->to - best->from : 1)) best = current;
    }
    return best;
}

const PanelRun& required(const std::optional<PanelRun>& run) {
    if (!run) throw missing("main panels");
    return *run;
}

void mark(PanelPoints& points, int start, int end) {
    points[start].Carried = CarriedOver::first;
    points[end].Carried = CarriedOver::last;
}

// The stretch takes in one main panel: for a run from 4 to 7, points 1 to 5 at the left, or 6 to
// the last at the right.
void markEnd(MatchedLayout& layout, End end, const MainPanelRuns& runs) {
    for (Chord chord : bothChords) {
        PanelPoints& points = layout.MatchedPanels[chord];
        if (end == End::left) {
            mark(points, 1, required(runs[chord]).from + 1);
        } else {
            if (!runs[chord]) return;
            mark(points, runs[chord]->to - 1, points.last());
        }
    }
}

// For a run from 4 to 7 the middle is 5, by integer division. The top gets points 4 to 6, two
// panels, and the bottom 5 to 6, one panel. A ridge point, where there is one, replaces the middle
// of the top.
void markCentre(MatchedLayout& layout, const MainPanelRuns& runs) {
    const auto middleOf = [&](Chord chord) { return (required(runs[chord]).from + runs[chord]->to) / 2; };
    const int top = layout.RidgePoint > 0 ? layout.RidgePoint : middleOf(Chord::top);
    if (!runs[Chord::top]) return;
    mark(layout.MatchedPanels[Chord::top], top - 1, top + 1);
    mark(layout.MatchedPanels[Chord::bottom], middleOf(Chord::bottom), middleOf(Chord::bottom) + 1);
}

}  // namespace

PointOnChord FindMatchBearingPin(const MatchedLayout& layout, End end) {
    using Kind = PanelPointKind;
    const bool hasSecondLeftPin = layout.BearingPins[2] > 0;
    // BearingPins holds one less than the index of the point. Slot 2 is the inner pin of two at
    // the left, slot 3 the inner one at the right.
    const int index = 1 + layout.BearingPins[end == End::right ? 3 : hasSecondLeftPin ? 2 : 1];
    const auto isThePin = [&](Kind kind) {
        if (end == End::right) return kind == Kind::rightOnlyPin || kind == Kind::rightFirstPin;
        return kind == (hasSecondLeftPin ? Kind::leftSecondPin : Kind::leftOnlyPin);
    };
    for (Chord chord : bothChords) {
        const PanelPoints& points = layout.MatchedPanels[chord];
        if (points.has(index) && isThePin(points[index].Kind)) return {chord, index};
    }
    throw missing("bearing pin");
}

double MatchBearingPinX(const MatchedLayout& layout, End end) {
    const auto [chord, index] = FindMatchBearingPin(layout, end);
    return layout.MatchedPanels[chord][index].x;
}

int MatchPinIndexOnChord(const MatchedLayout& layout, Chord chord, End end) {
    const PointOnChord pin = FindMatchBearingPin(layout, end);
    if (pin.chord == chord) return pin.index;
    const std::optional<int> across = layout.MatchedPanels[pin.chord][pin.index].WebTarget[other(end)];
    if (!across) throw missing("web at its bearing pin");
    return *across;
}

int zoneBoundary(const MatchedLayout& layout, Chord chord, End end) {
    const PanelPoints& points = layout.MatchedPanels[chord];
    // When the middle is matched, asking for the right end finds the left edge of the middle
    // stretch.
    const CarriedOver wanted = end == End::left ? CarriedOver::last : CarriedOver::first;
    for (int index = 1; index <= points.last(); ++index) {
        if (points[index].Carried == wanted) return index;
    }
    return 0;
}

double MatchedZoneBoundaryX(const MatchedLayout& layout, Chord chord, End end) {
    const int index = zoneBoundary(layout, chord, end);
    return index == 0 ? 0 : layout.MatchedPanels[chord][index].x;
}

bool IsFixedEndPanelSet(const MatchedLayout& layout, const TrussInput& input, End end) {
    if (!input[end].EndIsCantilevered()) return false;
    const PanelPoints& points = layout.MatchedPanels[input[end].bearingChord()];
    // A web from the outermost pin of the bearing chord towards the end means that the other chord
    // has a pin further out.
    return points[end == End::left ? 2 : points.last() - 1].WebTarget[end].has_value();
}

void MarkMatchedPanels(MatchedLayout& layout, MatchingMode mode, const BySegment<double>& slopes) {
    const MainPanelRuns runs{FindMainPanelRun(layout, Chord::top), FindMainPanelRun(layout, Chord::bottom)};
    for (Segment segment : allSegments) {
        const std::optional<PanelRun>& mains = runs[chordOf(segment)];
        if (!mains) continue;
        // The run is horizontal, the stored length lies along the slope: a run of 24 at a cosine
        // of 0.8 gives 30.
        layout.MatchedMainPanelLengths[segment] = mains->run / std::cos(slopes[segment]);
        layout.MatchedRunBounds[segment] = endOf(segment) == End::left ? mains->from + 1 : mains->to - 1;
    }
    const std::optional<End> end = matchedEnd(mode);
    end ? markEnd(layout, *end, runs) : markCentre(layout, runs);
}

double BearingShiftFactor(BearingChords matchTo, BearingChords current) {
    using ByBearing = FixedTable<double, BearingChords::topTop, BearingChords::bottomBottom>;
    constexpr FixedTable<ByBearing, BearingChords::topTop, BearingChords::bottomBottom> factors{
        ByBearing{0, -0.5, -0.5, 0},
        ByBearing{1, 0, 0, -1},
        ByBearing{1, 0, 0, -1},
        ByBearing{0, 0.5, 0.5, 0},
    };
    // The table starts at topTop, so a bearing that is not set must be answered before the lookup.
    if (matchTo == BearingChords::notSet || current == BearingChords::notSet) return 0;
    return factors[matchTo][current];
}

}  // namespace trelvapi
