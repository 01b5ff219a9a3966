/*
 * Gives a tapered or pitched truss the shape that follows from the end it takes over. The entered
 * records and form texts are kept first, then the other's slopes are set, and the depth of the
 * free end is worked out from them. The result goes through the same checks as an input. A run
 * that ends without a design can call restoreEntered to undo all of this.
 */
#include "MatchedDepths.h"

#include <cmath>

#include "MatchTexts.h"
#include "truss/geometry/Angles.h"
#include "truss/input/ChordSlopes.h"
#include "truss/input/GeneralForm.h"
#include "truss/input/InputChecks.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {
namespace {

// Sets the depth of an end from a place of known depth, which lies at that distance along the top chord.
void setEndDepth(const DesignContext& context, End end, double depth, double distance) {
    TrussInput& input = context.job.input;
    ChordGeometry& chords = context.job.chords;
    // The slope must already be the matched one. Where inward gives 1, a depth of 30 at a distance
    // of 240 with a tangent of 0.01 leaves 30 - 2.4 = 27.6 at the end.
    input[end].TrussDepth = depth - inward(end) * distance * std::tan(endSlope(chords, Chord::top, end));
    SetChordSlopes(input, 0, 0, chords);  // the bottom chord is level
    showDepth(context.units, input, end, context.forms.gfrmGeneral);
}

// The matched end takes the other's depth as it is, and the slope carries it over the whole clear
// span to the free end.
void MatchTaperedDepths(const DesignContext& context, const TrussInput& matchTo, End matched) {
    TrussInput& input = context.job.input;
    input[matched].TrussDepth = matchTo[matched].TrussDepth;
    setEndDepth(context, other(matched), input[matched].TrussDepth, input.ClearSpan);
}

// Moves the ridge, which has gone with the right end.
void UpdateMatchedRidgeLocation(const DesignContext& context) {
    TrussInput& input = context.job.input;
    // The location moves by the gap between the new distance and the one computed from the old
    // location: 130 against 120 adds 10.
    input.RidgeLocation += input.RidgeDistance - RidgeDistance(input);
    showRidgeLocation(context.units, input, context.forms.gfrmGeneral);
}

bool MatchPitchedDepths(const DesignContext& context, const Match& match, End matched) {
    TrussInput& input = context.job.input;
    const ChordGeometry& chords = context.job.chords;
    const TrussInput& matchTo = match.MatchToSnapshot.input;
    input.RidgeDepth = matchTo.RidgeDepth;
    // A match at the right end keeps the ridge at its distance from that end. With spans of 450
    // here and 400 there, a ridge at 200 goes to 250, still 200 from the right.
    input.RidgeDistance = input.FixedPinLocation =
        matchTo.RidgeDistance + (matched == End::right ? input.ClearSpan - matchTo.ClearSpan : 0);

    const End free = other(matched);
    const Segment top = EndChordToCode(Chord::top, free);
    // The horizontal distance from the ridge to the free end.
    const double room = free == End::left ? input.RidgeDistance : input.ClearSpan - input.RidgeDistance;
    const double needed =
        match.layout.MatchedMainPanelLengths[top] + (free == End::right ? chords.ChordCutoff[top] : 0);
    // The length needed lies along the chord, so the cosine makes it horizontal before it is
    // compared. An exact fit is refused too, as nothing would be left for a further panel.
    if (needed * std::cos(chords.TrussChordSlope[top]) >= room) {
        context.services.messages.ReportMessage(
            context.services.texts.sGetmessage(textRidgeLeavesNoRoom[matched]), platform::boxOK);
        return false;
    }
    // The ridge depth is set above and serves as the known depth on the free side.
    setEndDepth(context, free, input.RidgeDepth, room);
    if (matched == End::right) UpdateMatchedRidgeLocation(context);
    return true;
}

}  // namespace

bool MatchedDepths::MatchEndDepths() {
    const TrussInput& input = context.job.input;
    const std::optional<End> matched = matchedEnd(input.Matching);
    // Other shapes and modes keep what was entered. Nothing is stored for them, so restoreEntered
    // has nothing to undo.
    if (!matched || !(input.Profile == TrussProfile::tapered || isPitched(input.Profile))) return true;

    // Kept before the first change, so that a failure further down can still be undone.
    entered = {input, context.job.chords, {}, form.txtRidgeLocation.Text()};
    for (End end : bothEnds) entered->depthTexts[end] = form.txtDepth[numberOf(end)].Text();

    // The depths below are computed from these slopes, so they must be replaced first.
    context.job.chords.TrussChordSlope = match.MatchToSnapshot.TrussChordSlope;
    if (input.Profile == TrussProfile::tapered) {
        MatchTaperedDepths(context, match.MatchToSnapshot.input, *matched);
    } else if (!MatchPitchedDepths(context, match, *matched)) {
        return false;
    }

    // Errors make the answer false but leave the new shape in the records and the form until
    // restoreEntered is called.
    const ErrorLines errors =
        CheckInputErrors(context.units, context.file, context.PropertyDB, context.options, context.job);
    if (errors.any()) context.services.messages.ReportMessage(errors.text);
    return !errors.any();
}

void MatchedDepths::restoreEntered() {
    if (!entered) return;
    context.job.input = entered->input;
    context.job.chords = entered->chords;
    // The texts return exactly as they stood in the form, not formatted anew from the records.
    for (End end : bothEnds) form.txtDepth[numberOf(end)].Text(entered->depthTexts[end]);
    form.txtRidgeLocation.Text(entered->ridgeLocationText);
}

}  // namespace trelvapi
