/*
 * Finds where the pins of both clips lie, and from them the design span, the depths at the pins
 * and the slopes of the lines over them. PlaceBearingClips runs a ClipPlacement for each end, left
 * first, and goes on to the shared values only when both succeed. Results stay in the BearingState
 * and ChordGeometry of the context from pass to pass: an empty SavedCantileverLength marks a new
 * run, and ClipPassCount decides what a later pass may still change. The depths need the offsets,
 * and the ridge slopes need the depths and DesignSpan, so that order must stay.
 */
#include "BearingClips.h"

#include <cmath>
#include <numbers>

#include "Angles.h"
#include "ClipCapacities.h"
#include "ClipPins.h"
#include "MeshQuestions.h"
#include "QWVirtualForms/cListBox.h"
#include "StarterWebLimits.h"
#include "TextNumbers.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/units/Units.h"

namespace trelvapi {

namespace {

constexpr double firstGuessOfWebAngle = std::numbers::pi / 4;
constexpr double fixedAngleRange = 0.1;  // degrees: a flush clip that allows less has one angle
// Compared with ClipPassCount, which a first pass without a model leaves at 1. The next four
// passes with a model then count 2 to 5 and set the limits; the fifth, at 6, leaves them alone.
constexpr int lastPassThatSetsLimits = 5;
constexpr int lastPassThatSetsCapacities = 1;

// Places the clip of one end.
class ClipPlacement {
public:
    ClipPlacement(const MeshContext& context, End end)
        : context(context),
          end(end),
          support(context.input[end]),
          clip(context.input.BearingClipRecords[end]),
          chords(context.chords),
          bearings(context.mesh.bearings),
          onTopChord(bearsOnTopChord(context.input.BearingLocation, end)),
          bearing(EndChordToCode(onTopChord ? Chord::top : Chord::bottom, end)) {}

    // Places the clip. Answers false when it does not fit, which has then been told.
    bool place(double& firstWebAngle) {
        // Only a flush clip sets this angle, so one from an earlier pass must not outlive a change
        // of clip.
        bearings.FixedStarterAngle[end].reset();
        if (clip.Style == ClipStyle::flush) return placeFlushClip();

        // The top chord's entry decides the case even where the bottom chord bears: above 0 the
        // truss runs on past the support, at 0 it ends there.
        const double cantilever = enteredCantilever(EndChordToCode(Chord::top, end));
        if (cantilever < 0) return true;
        if (clip.Style == ClipStyle::pedestal && onTopChord) {
            return cantilever > 0 ? fail("Threaded Pedestal Clip Supports are not allowed.")
                                  : placePedestalClip(firstWebAngle);
        }
        // A pedestal clip under the bottom chord also gets this far, and is refused here.
        if (clip.Style != ClipStyle::rotated && clip.Style != ClipStyle::centredPin) {
            return fail(text(textClipNotPossible));
        }
        return cantilever > 0 ? placeUnderCantilever() : placeAtChordEnd();
    }

private:
    bool placeFlushClip() {
        const ClipDesignRecord& flush = context.input.ClipDesignRecords[end];
        bearings.BearingOffset[end] = roundedOffset(flushPinOffset(flush, support.SkewAngle));
        bearings.FixedStarterAngle[end] = flush.MinStarterWebAngle;
        const bool hasRange =
            std::abs(flush.MinStarterWebAngle - flush.MaxStarterWebAngle) >= fixedAngleRange;
        // The count is still 0 only in a first pass that has no model yet, so later passes do not
        // repeat the message. Angles of 40 and 45 are a range; 40 and 40.05 are not.
        if (hasRange && bearings.ClipPassCount == 0) {
            context.services.messages.ReportMessage(
                context.services.texts.sGetmessage(textSmallestStarterAngleUsed), platform::boxInformation);
        }
        return true;
    }

    bool placePedestalClip(double& firstWebAngle) {
        // The guess is written back to the caller, so the next pass starts from it unless the
        // caller puts a better angle there.
        if (firstWebAngle == 0) firstWebAngle = firstGuessOfWebAngle;
        bearings.BearingOffset[end] = roundedOffset(PedestalPinOffset(clip, firstWebAngle));
        if (!cutoffIsGiven()) measureCutoffFromPin(bearing);
        return true;
    }

    bool placeAtChordEnd() {
        const bool centred = !onTopChord && !support.MinimumPinBearing;
        // The choice of first place matters to a centred clip alone; placePins does not hand it to
        // a rotated one.
        if (!placePins(seat(), centred ? FirstPlace::skewedCentre : FirstPlace::preferredBearing))
            return false;
        // A given length is neither measured from the pin nor held against PTEFIX.
        if (cutoffIsGiven()) return true;

        // With the pin in the bottom chord, the top chord's end is measured from that same pin.
        // With the pin in the top chord, the bottom chord's cutoff stays as it was.
        if (!onTopChord) measureCutoffFromPin(EndChordToCode(Chord::top, end));
        measureCutoffFromPin(bearing);
        const double cutoff = chords.ChordCutoffLength[bearing];
        // With 2 required, a cutoff of 1.99 still passes and one of 1.9 fails.
        if (cutoff >= clip.PTEFIX - cutoffAllowance) return true;
        return fail(text(textCutoffTooShort[bearing]) +
                    ". Cutoff Length: " + context.units.lengthText(cutoff) +
                    " -  Required Length: " + context.units.lengthText(clip.PTEFIX));
    }

    bool placeUnderCantilever() {
        ClipSeat under = seat();
        // A skewed support is longer when measured along the chord: a width of 3.5 at 30 degrees
        // takes up 4.04.
        under.width /= std::cos(support.SkewAngle);
        // A top chord that runs past its support gets two pins whatever the input says; a bottom
        // chord gets them only on request.
        under.doublePin = onTopChord || support.DoublePinFlag;
        if (!onTopChord) under.chordLength = enteredCantilever(bearing);
        if (!placePins(under, onTopChord ? FirstPlace::preferredBearing : FirstPlace::centre)) return false;

        for (Chord chord : bothChords) {
            const Segment segment = EndChordToCode(chord, end);
            // Starts from the saved entry and not from the current value, or each pass would add
            // the offset again: 51.5 with an offset of 1 gives 52.5 every time. A cosine of 1
            // keeps the length horizontal.
            chords.CantileverChordExtension[segment] = CutoffFromPin(enteredCantilever(segment), 1);
        }
        return true;
    }

    // The slope is taken from the support into the span, so its sign is turned at the right end: a
    // chord that falls to the right rises inward there.
    ClipSeat seat() const {
        return {.width = support.SupportWidth,
                .slope = inward(end) * chords.TrussChordSlope[bearing],
                .skew = support.SkewAngle,
                .halfChordWidth = SeriesChordDepth(context.input.Series),
                .chordLength = chords.ChordCutoffLength[bearing]};
    }

    bool placePins(const ClipSeat& on, FirstPlace first) {
        const ClipPins pins =
            clip.Style == ClipStyle::rotated ? PlaceRotatedClip(clip, on) : PlaceCentredClip(clip, on, first);
        // Offset and spacing are stored before the fault is looked at, so they also stand after a
        // clip that does not fit.
        bearings.BearingOffset[end] = pins.offset;
        bearings.DoublePinSpacing[end] = pins.spacing;
        return !pins.fault || fail(faultText(*pins.fault));
    }

    // The user's layout has its own length for the left end of a top chord that bears.
    bool cutoffIsGiven() const { return context.options.FixedLayoutRequested && bearing == Segment::topLeft; }

    double enteredCantilever(Segment segment) const { return (*bearings.SavedCantileverLength)[segment]; }

    // The distance from the pin to the near corner of a chord end that is cut parallel to a skewed support.
    double CutoffFromPin(double fromFace, double slopeCos) const {
        // The offset and the skew cut are horizontal and are divided by the slope's cosine to lie
        // along the chord. `fromFace` must come already measured that way and is only stretched by
        // the skew.
        return bearings.BearingOffset[end] / slopeCos + fromFace / std::cos(support.SkewAngle) -
               skewCut(context.input, end) / slopeCos;
    }

    void measureCutoffFromPin(Segment segment) {
        double& cutoff = chords.ChordCutoffLength[segment];
        // Changes the length in place, from the face to the pin. A second call without a reset
        // would add the offset twice: 3.25, 4.25, 5.25.
        cutoff = CutoffFromPin(cutoff, std::cos(chords.TrussChordSlope[segment]));
    }

    std::string text(TextId id) const { return context.services.texts.caption(id); }

    std::string faultText(ClipFault fault) const {
        if (fault == ClipFault::pinsTooClose) return text(textBearingPinsTooClose);
        if (fault == ClipFault::supportTooNarrow) return text(textSupportTooNarrowForTwoPins);
        return text(textPinTooNearChordEnd) + " " + context.units.lengthText(clip.PTEFIX);
    }

    bool fail(const std::string& reason) const {
        // The next pass clears clipFault and BearingFailureFlag, but DesignStopFlag is not cleared
        // here.
        bearings.clipFault = text(textEndLabel[end]) + ": " + reason;
        context.display.lstOverLoaded.AddItem(bearings.clipFault);
        context.control.DesignStopFlag = true;
        bearings.BearingFailureFlag = true;
        return false;
    }

    const MeshContext& context;
    const End end;
    const TrussEndInput& support;
    const BearingClipRecord& clip;
    ChordGeometry& chords;
    BearingState& bearings;
    // Must be declared before `bearing`, whose initialiser reads it: members are set in the order
    // of their declaration.
    const bool onTopChord;
    const Segment bearing;  // the chord that lies in the clip
};

void beginRun(const MeshContext& context) {
    BearingState& bearings = context.mesh.bearings;
    // Has to be copied before the first placement, which overwrites CantileverChordExtension with
    // lengths from the pin.
    bearings.SavedCantileverLength = context.chords.CantileverChordExtension;
    bearings.StarterWebAngleLimit.entries = context.properties.WebAngles.StarterWebAngles.entries;
}

void BearingDepths(const MeshContext& context) {
    const TrussInput& input = context.input;
    BearingState& bearings = context.mesh.bearings;
    const double pinDepth = context.properties.Series.PinDepth;
    for (End end : bothEnds) {
        const double top = endSlope(context.chords, Chord::top, end);
        const double bottom = endSlope(context.chords, Chord::bottom, end);
        // A parallel truss has one depth, read from the left end for both.
        const double atFace = input[input.Profile == TrussProfile::parallel ? End::left : end].TrussDepth;
        bearings.BearingDepth[end] =
            atFace + inward(end) * bearings.BearingOffset[end] * (std::tan(top) - std::tan(bottom));
        // PinDepth is square to the chord, so its vertical share grows with the slope. Flat chords
        // 16 apart with pins 0.875 deep leave 14.25.
        bearings.BearingPinDepth[end] =
            bearings.BearingDepth[end] - pinDepth / std::cos(top) - pinDepth / std::cos(bottom);
    }
}

// How far a chord that bends at the ridge rises from above or below one bearing pin to the other.
double riseBetweenBearings(const MeshContext& context, Chord chord) {
    const ChordGeometry& chords = context.chords;
    const BearingState& bearings = context.mesh.bearings;
    // Both chords bend at the ridge, so the rise is summed over two stretches, each with its own
    // slope, that together make up DesignSpan.
    if (context.input.Profile == TrussProfile::scissors) {
        const double toRidge = context.input.RidgeDistance - bearings.BearingOffset[End::left];
        return std::tan(endSlope(chords, chord, End::left)) * toRidge +
               std::tan(endSlope(chords, chord, End::right)) * (chords.DesignSpan - toRidge);
    }
    // Here the bottom chord is straight, and the top chord's rise is the bottom's plus the gain in
    // depth: 24.0995 - 16.2425 = 7.857 over a flat one.
    const double bottomRise = std::tan(chords.ChordSlopeAngle[Segment::bottomLeft]) * chords.DesignSpan;
    return bottomRise + bearings.BearingDepth[End::right] - bearings.BearingDepth[End::left];
}

// Sets the slopes of the straight lines over the bearings of a truss with a ridge. The pins are first laid on
// these lines, and the bearings stay where they put them.
void UpdateRidgeSlopes(const MeshContext& context) {
    if (!hasRidge(context.input.Profile)) return;
    ChordGeometry& chords = context.chords;
    for (Segment segment : allSegments) {
        // A straight bottom chord keeps its slope, which riseBetweenBearings reads for the top
        // chord.
        if (chordOf(segment) == Chord::bottom && context.input.Profile != TrussProfile::scissors) continue;
        const double slope = std::atan(riseBetweenBearings(context, chordOf(segment)) / chords.DesignSpan);
        chords.ChordSlopeAngle[segment] = slope;
        chords.ChordSlopeCos[segment] = std::cos(slope);
        chords.ChordSlopeSin[segment] = std::sin(slope);
    }
    // Both halves of a chord now share one slope, so the left pair speaks for every entry.
    chords.ChordSlopeDifferenceCos.entries.fill(
        std::cos(chords.ChordSlopeAngle[Segment::topLeft] - chords.ChordSlopeAngle[Segment::bottomLeft]));
}

}  // namespace

void resetCutoffLengths(ChordGeometry& chords) {
    for (Segment segment : allSegments)
        chords.ChordCutoffLength[segment] =
            chords.ChordCutoff[segment] / std::cos(chords.TrussChordSlope[segment]);
}

std::optional<MeshObstacle> PlaceBearingClips(const MeshContext& context, ByEnd<double>& firstWebAngles) {
    BearingState& bearings = context.mesh.bearings;
    const bool hasModel = IsMeshValid(context.mesh.model, context.input);
    if (!bearings.SavedCantileverLength) beginRun(context);
    // Flush and pedestal clips do not write a spacing, so it must start at 0.
    bearings.DoublePinSpacing = {};
    bearings.BearingFailureFlag = false;
    bearings.clipFault.clear();
    // Counted before the placement, since the limits below are judged by the new count.
    if (hasModel) ++bearings.ClipPassCount;

    for (End end : bothEnds) {
        // A fault at the left end leaves the right one unplaced, and DesignSpan and the depths as
        // they were.
        if (!ClipPlacement(context, end).place(firstWebAngles[end])) return MeshObstacle::bearingClips;
    }
    const double offsets =
        roundedOffset(bearings.BearingOffset[End::left] + bearings.BearingOffset[End::right]);
    // An offset into the span shortens it and a negative one lengthens it: 288 with 1 at each end
    // gives 286, with -1 it gives 290.
    context.chords.DesignSpan = context.input.ClearSpan - offsets - flushClipClearance(context.input);
    BearingDepths(context);

    if (hasModel && bearings.ClipPassCount <= lastPassThatSetsLimits) SetStarterWebAngles(context);
    // Counts this pass even without a model, so that capacities are set at counts 0 and 1 and then
    // stay for the run.
    if (bearings.ClipPassCount <= lastPassThatSetsCapacities) {
        SetClipCapacities(context);
        ++bearings.ClipPassCount;
    }
    UpdateRidgeSlopes(context);
    return std::nullopt;
}

}  // namespace trelvapi
