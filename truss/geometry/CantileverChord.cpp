/*
 * Derives the limits within which one chord of a cantilever is divided into panels: its end piece,
 * its longest inner panel and its longest other panel. The constructor reads them from the records
 * in the context, so the bearings and the model's main panel length must be set before a chord is
 * built. Each chord also refers to its own run in the mesh, where the layout functions leave their
 * choice and a failure is marked. The lengths that those functions try first are collected here
 * too.
 */
#include "CantileverChord.h"

#include <algorithm>
#include <cmath>

#include "Angles.h"
#include "QWVirtualForms/cListBox.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

constexpr double webAngleOfLongCantilever = 0.7853981634;  // radians from the vertical
constexpr double webAngleMargin = 0.001;                   // degrees
constexpr double webRunsInLongestPanel = 2.5;
constexpr double leastCandidateDifference = 0.5;  // inches

double MaxCantileverPanel(const CantileverChord& chord) {
    const PanelSizeLimits& sizes = chord.context.properties.PanelSizes;
    const double byDepth = 2 * chord.depth;
    const double longest =
        byDepth >= sizes.MaxTopPanelLength ? sizes.MaxTopPanelLength : byDepth + chord.pinAllowance;
    if (chordOf(chord.segment) == Chord::bottom && sizes.MaxBottomPanelLength <= longest) {
        return sizes.MaxBottomPanelLength;
    }
    return longest + chord.pinAllowance;
}

// Radians from the vertical. The 45 degrees apply only where the opposite chord runs out farther
// than one inner panel and the top chord does not fall toward the end of the truss.
double CantileverWebAngle(const CantileverChord& chord) {
    const MeshContext& context = chord.context;
    const Segment opposite = EndChordToCode(other(chordOf(chord.segment)), chord.end);
    const bool isLong = context.chords.CantileverChordExtension[opposite] > chord.longestInnerPanel;
    const bool fallsOutward = context.input.Profile != TrussProfile::parallel &&
                              inward(chord.end) * endSlope(context.chords, Chord::top, chord.end) > 0;
    return isLong && !fallsOutward ? webAngleOfLongCantilever
                                   : radiansOf(context.properties.WebAngles.SeriesWebAngle + webAngleMargin);
}

double LongestPanel(const CantileverChord& chord) {
    const double ofSeries = chord.context.properties.PanelSizes.MaxTopPanelLength;
    // At 45 degrees the tangent is 1, so a depth of 10 gives 25. The pin allowance is added only
    // while this stays below the limit of the series.
    const double byWebs = webRunsInLongestPanel * chord.depth * std::tan(CantileverWebAngle(chord));
    return byWebs < ofSeries ? byWebs + chord.pinAllowance : ofSeries;
}

}  // namespace

// Members are initialized in the order of their declaration, and the last two read the object
// while it is being built: MaxCantileverPanel() needs depth and pinAllowance, and LongestPanel()
// also needs longestInnerPanel. Moving those declarations would make them read values that are not
// set yet.
CantileverChord::CantileverChord(const MeshContext& context, Segment segment, double slope,
                                 double mainPanelFactor)
    : context(context),
      segment(segment),
      end(endOf(segment)),
      run(context.mesh.cantilevers[segment]),
      cos(std::cos(slope)),
      sin(std::sin(slope)),
      mainPanel(context.mesh.model.MainPanelLength * mainPanelFactor),
      extension(context.chords.CantileverChordExtension[segment]),
      pinAllowance(context.input[end].DoublePinFlag ? context.mesh.bearings.DoublePinSpacing[end] : 0),
      shortestEndPiece(context.chords.ChordCutoff[segment]),
      longestEndPiece(context.chords.ChordCutoffMaximum[segment]),
      depth(context.mesh.bearings.BearingDepth[end] - context.properties.Series.ChordDepth),
      longestInnerPanel(MaxCantileverPanel(*this)),
      longestPanel(LongestPanel(*this)) {}

bool CantileverChord::ReportCantileverFailure(const std::string& line) const {
    context.display.lstOverLoaded.Clear();
    context.display.lstOverLoaded.AddItem(line);
    run.CantileverLayoutFailed = true;
    return false;
}

bool CantileverChord::ReportCantileverFailure(TextId text) const {
    return ReportCantileverFailure(context.services.texts.caption(text));
}

CandidateLengths BuildTemplateCandidates(const MeshContext& context, Segment bearing) {
    CandidateLengths lengths;
    const auto add = [&](double length) {
        const auto isNear = [&](double kept) { return std::abs(kept - length) <= leastCandidateDifference; };
        // The first of two near lengths stays, so the order of the calls is an order of
        // preference: 20.4, 20 and 15 leave 20.4 and 15. A run without panels of its own length
        // has 0, which is dropped.
        if (length > 0 && std::ranges::none_of(lengths, isNear)) lengths.push_back(length);
    };
    const LayoutTemplate& layout = context.mesh.currentTemplate();
    for (Segment segment : allSegments) {
        for (double panel : layout.TemplatePanelLengths[segment]) add(panel);
        if (segment < bearing) add(context.mesh.cantilevers[segment].CantileverPanelLength);
    }
    return lengths;
}

}  // namespace trelvapi
