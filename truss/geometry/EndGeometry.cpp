/*
 * Derives the number of main panels, the limits on the end panels and whether layouts with unlike
 * ends can be left out. SetEndGeometry leads: it writes the panel count into the caller's request
 * and returns the rest, asking PitchedEvenPanelRule and CheckSymmetry for the two flags.
 * SetTopBearingAllowances stands apart and changes nothing but cutoffs of the bottom chord. No
 * state is kept between calls.
 */
#include "EndGeometry.h"

#include <algorithm>
#include <cmath>

#include "Angles.h"
#include "platform/Numbers.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// Whether the layout begins on one chord and ends on the other, with half a panel to spare.
bool endsOnOtherChord(const TrussInput& input) {
    const auto layoutReachesTopChord = [&](End end) {
        return input[end].IsTopChordBearing || input[end].VerticalWeb;
    };
    return layoutReachesTopChord(End::left) != layoutReachesTopChord(End::right);
}

bool SymmetricalLayoutsAllowed(const TrussInput& input, const ChordGeometry& chords,
                               const RunOptions& options) {
    const bool isFree = input.Matching == MatchingMode::independent || input.Matching == MatchingMode::camber;
    // Chord adjustments are ignored here, so ends that differ in nothing else still count as
    // alike.
    return !options.FixedLayoutRequested && hasRidge(input.Profile) && isFree &&
           CheckSymmetry(input, chords, Cutoffs::ignored);
}

}  // namespace

void SetTopBearingAllowances(ChordGeometry& chords, const TrussInput& input, const Properties& properties) {
    constexpr double doubleChordAllowance = 15;
    for (End end : bothEnds) {
        // An end that is cantilevered or does not bear on the top chord keeps the cutoff it came
        // with.
        if (input[end].EndIsCantilevered() || !input[end].IsTopChordBearing) continue;
        chords.ChordCutoff[EndChordToCode(Chord::bottom, end)] =
            isDoubleChordSeries(input.Series) ? doubleChordAllowance : properties.Series.PTETEN[2][1];
    }
}

EndGeometry SetEndGeometry(const TrussInput& input, const ChordGeometry& chords, const Properties& properties,
                           const RunOptions& options, MeshRequest& request) {
    const PanelSizeLimits& sizes = properties.PanelSizes;
    request.BasePanelCount = MainPanelCount(input, chords.DesignSpan, sizes.MaxTopPanelLength);

    EndGeometry ends;
    const double runPerDepth = std::tan(radiansOf(90 - properties.WebAngles.MinimumWebChordAngle));
    for (End end : bothEnds) {
        // An end panel spans two webs at the flattest angle allowed. With a minimum of 45 degrees
        // the tangent is 1, so a depth of 16 less a chord of 4 gives 2 * 12 = 24 inches.
        const double twoWebs = 2 * (input[end].TrussDepth - properties.Series.ChordDepth) * runPerDepth;
        ends.EndPanelLengthLimit[end] = std::min(twoWebs, sizes.MaxTopPanelLength);
        ends.MinimumEndPanelLength[end] = sizes.MinimumSpecialPanelSize;
    }
    ends.PitchedEvenPanelFlag = PitchedEvenPanelRule(input, chords);
    ends.SymmetricalLayouts = SymmetricalLayoutsAllowed(input, chords, options);
    return ends;
}

int MainPanelCount(const TrussInput& input, double designSpan, double longestPanel) {
    const double spare = endsOnOtherChord(input) ? 0.5 : 0;
    // A span of 250 over panels of 60 gives 4.17, hence 5 panels; with half a panel to spare it is
    // 3.67, hence 4.
    return std::max(2, platform::toInt32(std::ceil(designSpan / longestPanel - spare)));
}

bool PitchedEvenPanelRule(const TrussInput& input, const ChordGeometry& chords) {
    // The arctangent of 0.5 / 12.
    constexpr double halfInchInTwelve = 0.041642579;  // radians
    const std::optional<double> deepest = seriesRules(input.Series).frame.deepestEvenEnd;
    if (!isPitched(input.Profile) || !deepest) return false;

    const auto isTooDeep = [&](End end) {
        return input[end].TrussDepth > *deepest && !input[end].VerticalWeb;
    };
    const auto chordsPart = [&](End end) {
        return std::abs(angleBetweenChords(chords, end)) >= halfInchInTwelve;
    };
    // One end that is too deep rules out the whole truss, whereas chords that part at one end are
    // enough.
    return std::ranges::none_of(bothEnds, isTooDeep) && std::ranges::any_of(bothEnds, chordsPart);
}

bool CheckSymmetry(const TrussInput& input, const ChordGeometry& chords, Cutoffs cutoffs) {
    constexpr double ridgeTolerance = 0.01;
    // The fields must match exactly, doubles included; only the place of the ridge has a
    // tolerance.
    const auto alike = [&](auto... fields) {
        return ((input.LeftEnd.*fields == input.RightEnd.*fields) && ...);
    };
    using E = TrussEndInput;
    if (!alike(&E::IsTopChordBearing, &E::DoublePinFlag, &E::EndConfiguration, &E::CantileverVerticalWebs,
               &E::SupportWidth)) {
        return false;
    }
    // Both ends bear on the same chord by now, so testing the left one is enough. On the top chord
    // a differing VerticalWeb does not matter.
    if (!input.LeftEnd.IsTopChordBearing && !alike(&E::VerticalWeb)) return false;
    if (cutoffs == Cutoffs::compared &&
        !alike(&E::TopChordAdjustment, &E::BtmChordAdjustment, &E::IsBtmChordMinimum)) {
        return false;
    }

    const auto& [leftClip, rightClip] = input.BearingClipRecords.entries;
    if (leftClip.ClipID != rightClip.ClipID || leftClip.BearingOptionID != rightClip.BearingOptionID)
        return false;

    // Parallel chords must be level, and their depths are not compared. With a ridge and a clear
    // span of 480, a RidgeDistance of 240.005 passes and 240.02 does not.
    if (input.Profile == TrussProfile::parallel) return chords.TrussChordSlope[Segment::topLeft] == 0;
    return alike(&E::TrussDepth) && (!hasRidge(input.Profile) ||
                                     std::abs(input.ClearSpan / 2 - input.RidgeDistance) <= ridgeTolerance);
}

}  // namespace trelvapi
