// The pin of a given layout that lies at the ridge.
#include <algorithm>

#include "FixedLayoutBuilder.h"
#include "truss/geometry/RadiusRidge.h"

namespace trelvapi {

namespace {

// Inches from the ridge
constexpr double atTheRidge = 0.015;
// Inches; for layouts of the user or of panel matching, when neither end is on a pedestal.
constexpr double nearTheRidge = 0.25;
// The left end allows 3.5 and the right one 0.5.
constexpr ByEnd<double> nearTheRidgeOnPedestal{3.5, 0.5};
// Only the starting value of the search. A pin 100 or more away never replaces it.
constexpr double farthestOffset = 100;

}  // namespace

bool FixedLayoutBuilder::FindRidgePanelPoint() {
    if (!hasRidge(input.Profile)) return true;
    // RidgePoint is still 0, so the chords are laid straight. This gives the pins the x that the
    // search needs; LayOutPanelPoints lays them again with the bend.
    for (Chord chord : bothChords) layChord(chord);
    // The rightmost pin of the left bearing counts. With that pin at 3, an offset of 1 and a
    // RidgeDistance of 144, the ridge lies at 146.
    if (const std::optional<int> pin = bearingPoint(End::left, End::right)) {
        state.RidgeX = points[input.LeftEnd.bearingChord()][*pin].x - bearings.BearingOffset[End::left] +
                       input.RidgeDistance;
    }

    PanelPoints& top = points[Chord::top];
    double nearest = farthestOffset;
    // The two chord ends are left out, and without a RidgeX nothing is searched. The first pin
    // within the tolerance is taken, even if a later one lies nearer.
    for (int place = 2; place < top.last() && state.RidgeX; ++place) {
        const double offset = *state.RidgeX - top[place].x;
        if (std::abs(offset) < std::abs(nearest)) nearest = offset;
        if (std::abs(offset) > ridgeTolerance()) continue;
        top[place].Kind = PanelPointKind::topRidge;
        state.RidgePoint = place;
        return true;
    }
    // The sign is turned so that a pin to the right of the ridge gives a positive offset, as in
    // tellOfRidgeOffset.
    tellOfNoRidgePin(-nearest);
    return false;
}

double FixedLayoutBuilder::ridgeTolerance() const {
    if (!isUsers && !matchesPanels(input.Matching)) return atTheRidge;
    // The first end found on a pedestal decides, whatever the other end stands on.
    for (End end : bothEnds) {
        if (onPedestal(end)) return nearTheRidgeOnPedestal[end];
    }
    return nearTheRidge;
}

void FixedLayoutBuilder::tellOfNoRidgePin(double offset) {
    // The flag is shared with tellOfRidgeOffset. Once it is set, neither the list nor
    // FixedLayoutFailureText is written here.
    if (std::exchange(state.ridgeMessageGiven, true)) return;
    const MessageText message = texts.sGetmessage(textRidgeHasNoPin) + " " +
                                context.units.lengthText(offset) +
                                (hasPedestal() ? texts.caption(textPedestalMovesPins) : "");
    if (state.isPreview) {
        context.services.messages.ReportMessage(message);
        return;
    }
    context.display.lstOverLoaded.Clear();
    context.display.lstOverLoaded.AddItem(message.words);
    state.FixedLayoutFailureText = message.words;
}

// The user is told of a ridge pin that only lies near the ridge.
void FixedLayoutBuilder::tellOfRidgeOffset() {
    // A RidgePoint other than 0 implies that RidgeX has a value, because the search that sets it
    // runs only with one.
    if (!isUsers || state.RidgePoint == 0) return;
    const FixedLayoutPoint& ridge = points[Chord::top][state.RidgePoint];
    const double offset = ridge.x - *state.RidgeX;
    // The offset is tested first, so a pin within 0.015 does not use up the single message. An
    // offset of 0.2 is accepted under the tolerance of 0.25, but is told.
    if (std::abs(offset) <= atTheRidge || std::exchange(state.ridgeMessageGiven, true)) return;

    const auto line = [&](TextId text) { return texts.caption(text) + lineBreak; };
    context.services.messages.ReportMessage(
        texts.sGetmessage(textPin) + " " + std::to_string(ridge.PointNumber) + " " +
        texts.caption(textTakenAsRidge) + " " + context.units.lengthText(offset) + " " +
        line(textFromTheRidge) + line(textRidgePanelsChange) + line(textOtherPanelsStay) + lineBreak +
        line(textCorrectThePanels));
}

// The curve runs over two panels on either side of the ridge.
bool FixedLayoutBuilder::CheckRadiusPitchRidge() {
    const auto refuse = [&](TextId reason) {
        return state.isPreview ? report(reason, platform::boxInformation) : list(reason);
    };
    const RadiusPitchSlopes slopes = CheckRadiusPitchSlopes(input.Series, chords.TrussChordSlope);
    // This reason goes to the list even in a preview, unlike those given through refuse.
    if (slopes == RadiusPitchSlopes::notInSeries) return list(textSeriesHasNoRadius);
    if (slopes == RadiusPitchSlopes::tooSteep) return refuse(textSlopesTooSteepForRadius);

    const PanelPoints& top = points[Chord::top];
    const int ridge = state.RidgePoint;
    // The points are looked up before their x is read. A ridge at place 2 has no second point to
    // its left and is refused as too curved.
    if (!top.has(ridge - 2) || !top.has(ridge + 2) ||
        !CheckRadiusPitchCurvature(chords.TrussChordSlope, context.properties.Series.MinimumRadiusOfCurvature,
                                   top[ridge - 2].x, top[ridge + 2].x)) {
        return refuse(textRidgeTooCurved);
    }
    // PanelLength runs from the point before, so this measures the panel left of the ridge.
    if (top[ridge].PanelLength > context.properties.PanelSizes.MaxTopPanelLength)
        return refuse(textRidgePanelTooLong);
    model.RadiusRidgeShiftEnabled = true;
    return true;
}

}  // namespace trelvapi
