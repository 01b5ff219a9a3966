/*
 * Translates a short description of a truss into the many input fields that have to agree with
 * each other. giveShape() sets the fields of the whole truss and has giveEnd() fill each end. It
 * changes only the records, so clips and properties follow when the truss is prepared.
 */
#include "TrussShape.h"

namespace trelvapi {

namespace {

void giveEnd(const EndShape& shape, int series, TrussEndInput& end) {
    const bool onTop = shape.bearing == Chord::top, overhangs = shape.cantilever > 0;
    end.IsTopChordBearing = onTop;
    end.TrussDepth = shape.depth;
    end.VerticalWeb = shape.verticalWeb;
    // Series 1 gets clip 101 on the top chord and 111 on the bottom chord; series 2 gets 201 and
    // 211.
    end.ClipIDIndex = shape.clip != 0 ? shape.clip : 100 * series + (onTop ? 1 : 11);

    end.EndConfiguration = overhangs ? SupportGroup::cantilever : SupportGroup::plain;
    // A cantilever on the top chord has double pins in any case; on the bottom chord the shape
    // decides.
    end.DoublePinFlag = overhangs && (onTop || shape.doublePins);
    end.TopChordAdjustment = end.BtmChordAdjustment = overhangs ? shape.cantilever : -0.25;
    // Must follow the line above, which gives both chords the same value; this one replaces that
    // of the top chord alone.
    if (shape.topOverhang > 0) end.TopChordAdjustment = shape.topOverhang;
    end.IsTopChordMinimum = end.IsBtmChordMinimum = false;
    end.TopMinimumCutoff = end.BtmMinimumCutoff = overhangs ? 4 : 0;
    end.TopMaximumCutoff = end.BtmMaximumCutoff = overhangs ? 14 : 0;

    end.OffsetLocationIndex = SupportFace::outside;
    // The width and its text state the same size and must change together.
    end.SupportWidth = shape.doublePins ? 9.25 : 3.5;
    end.UsersSupportSize = shape.doublePins ? "9.25\"" : "3.5\"";
}

}  // namespace

void giveShape(const TrussShape& shape, TrussInput& input) {
    const bool doubleChord = shape.series == 2;
    input.Series = shape.series;
    input.SeriesText = doubleChord ? "Vek-N" : "Vek-T";
    input.ChordIndex.entries.fill(doubleChord ? 30 : 10);
    input.MultiGradeChord.entries.fill(!doubleChord);

    input.Profile = shape.profile;
    input.ReferenceSpan = shape.span;
    giveEnd(shape.left, shape.series, input.LeftEnd);
    giveEnd(shape.right, shape.series, input.RightEnd);
    // The left chord counts double, so the four pairs of chords give four different values.
    input.BearingLocation =
        static_cast<BearingChords>(2 * numberOf(shape.left.bearing) + numberOf(shape.right.bearing) - 2);

    // A slope of 3 in 12 gives 0.25 at both ends, or 0.25 and -0.25 for a scissors truss.
    const double tangent = shape.slope / 12;
    input.BottomChordSlopeInput = {tangent, shape.profile == TrussProfile::scissors ? -tangent : tangent};

    const bool ridged = hasRidge(shape.profile);
    input.RidgeDepth = shape.ridgeDepth;
    // Measured from the left: a span of 288 with a shift of 12 puts the ridge at 156. Without a
    // ridge the location is 0 and there is no connector.
    input.RidgeLocation = ridged ? shape.span / 2 + shape.ridgeShift : 0;
    input.RidgeConnectorID = ridged ? std::optional(shape.series) : std::nullopt;
    input.RidgeConnectorName = ridged ? "Ridge plate" : "NA";
}

}  // namespace trelvapi
