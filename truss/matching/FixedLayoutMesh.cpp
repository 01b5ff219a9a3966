/*
 * Builds nodes and members from expanded panel lists. BuildFixedLayoutMesh first settles the
 * points, repeating the placement when a pedestal clip is involved, then adjusts the end nodes,
 * makes the members and checks the ends. The cutoff lengths of the chords link the steps:
 * ComputeEndDistances sets them, and settlePoints copies them into the state before the points are
 * laid out. RebuildFixedLayoutModel leaves out the end distances and the ridge, and so needs the
 * points of an earlier build.
 */
#include "FixedLayoutMesh.h"

#include "FixedLayoutBuilder.h"
#include "truss/geometry/Angles.h"
#include "truss/geometry/BearingClips.h"
#include "truss/geometry/NodeCoordinates.h"
#include "truss/geometry/WebAngles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// A fixed number of rounds, with no test of whether the angle has settled.
constexpr int pedestalPasses = 7;
constexpr double shortestEndPiece = 0.2;  // inches, and itself too short

// The distance along the bottom chord from its left end to its first pin, at an end without cantilever.
double bottomEndDistance(const MeshContext& context, double firstWeb) {
    const TrussEndInput& left = context.input.LeftEnd;
    const double offset = context.mesh.bearings.BearingOffset[End::left];
    const double cosine = std::cos(endSlope(context.chords, Chord::bottom, End::left));
    if (!left.IsTopChordBearing) {
        // The distance is measured level, and the cosine turns it into a length along the chord.
        return BearingEndDistance(context.input, End::left, left.SupportWidth + left.BtmChordAdjustment,
                                  offset) /
               cosine;
    }
    const double adjusted =
        (offset + left.BtmChordAdjustment) / cosine + firstWeb + FixedLayoutEndRise(context, firstWeb);
    // With the minimum chosen, a distance that reaches the cutoff gives way to the cutoff length,
    // and a shorter one is kept. The caller must not overwrite that cutoff length before this has
    // read it.
    const bool keepsMinimum =
        left.IsBtmChordMinimum && adjusted >= context.chords.ChordCutoff[Segment::bottomLeft];
    return keepsMinimum ? context.chords.ChordCutoffLength[Segment::bottomLeft] : adjusted;
}

}  // namespace

bool BuildFixedLayoutMesh(const MeshContext& context, FixedLayoutState& state, FixedPanels panels) {
    state.panels = std::move(panels);
    state.FixedLayoutFailureText.clear();
    return FixedLayoutBuilder(context, state).BuildFixedLayoutMesh();
}

double depthAtFirstTopPin(const MeshContext& context, double firstWeb) {
    const ChordGeometry& chords = context.chords;
    const TrussEndInput& left = context.input.LeftEnd;
    const double top = endSlope(chords, Chord::top, End::left),
                 bottom = endSlope(chords, Chord::bottom, End::left);
    const double depth = context.mesh.bearings.BearingPinDepth[End::left];

    // Stays 0 for top chord bearing without a cantilever, so the depth at the bearing pin is used
    // as it is.
    double toBearing = 0;
    if (left.EndIsCantilevered()) {
        toBearing = chords.CantileverChordExtension[Segment::topLeft] -
                    std::cos(top) * chords.ChordCutoffLength[Segment::topLeft];
    } else if (!left.IsTopChordBearing) {
        // With a level bottom chord the divisor is 1 and this is simply firstWeb.
        toBearing =
            (firstWeb + depth * std::sin(bottom)) / (std::cos(bottom) + std::tan(top) * std::sin(bottom));
    }
    // Chords of equal slope leave the depth unchanged. With a level bottom chord, a top slope of 1
    // in 12 and 12 to the bearing, a depth of 20 becomes 19.
    return depth + toBearing * (std::tan(bottom) - std::tan(top));
}

// The part of the end depth that falls along a sloping bottom chord; 0 when that chord is level.
double FixedLayoutEndRise(const MeshContext& context, double firstWeb) {
    return std::sin(endSlope(context.chords, Chord::bottom, End::left)) *
           depthAtFirstTopPin(context, firstWeb);
}

bool FixedLayoutBuilder::BuildFixedLayoutMesh() {
    model.RadiusRidgeShiftEnabled = false;
    if (!settlePoints()) return false;
    tellOfRidgeOffset();
    // Copied again because cutAtPedestals may have changed the lengths since settlePoints stored
    // them.
    state.EndDistances = chords.ChordCutoffLength;

    SetStarterWebs(context);
    AdjustRightEndNodes();
    AdjustEndNodesForClips(context);
    return BuildFixedLayoutMembers() && endPiecesAreLongEnough() && CheckFixedLayoutEnds();
}

bool FixedLayoutBuilder::RebuildFixedLayoutModel() {
    return LayOutPanelPoints() && NumberFixedLayoutNodes() && BuildFixedLayoutMembers();
}

// A pedestal clip moves its pin with the angle of the first web, and the chord's end stays where it is.
bool FixedLayoutBuilder::settlePoints() {
    // Each pass places the clips with the web angles of the pass before. Without a pedestal
    // nothing feeds back, so one pass will do.
    for (int pass = 1; pass <= (hasPedestal() ? pedestalPasses : 1); ++pass) {
        if (isUsers && !ComputeEndDistances()) return false;
        state.EndDistances = chords.ChordCutoffLength;
        startChords();
        if (!FindRidgePanelPoint() || !LayOutPanelPoints() || !NumberFixedLayoutNodes()) return false;
        if (input.Profile == TrussProfile::radiusPitched && !CheckRadiusPitchRidge())
            return list(textRadiusRidgeFailed);
        followPedestalWebs();
    }
    cutAtPedestals();
    return true;
}

// Works out the distances at the ends. Answers false when a clip does not fit.
bool FixedLayoutBuilder::ComputeEndDistances() {
    resetCutoffLengths(chords);
    if (PlaceBearingClips(context, pedestalWebAngles).has_value()) return false;

    const FixedPanels& panels = state.panels;
    BySegment<double>& distances = chords.ChordCutoffLength;
    // The user's end piece counts, except where the top chord bears on a clip at its end; there
    // the length set with the clip stands.
    if (!bIsClipEndConfiguration(input, End::left) || !input.LeftEnd.IsTopChordBearing)
        distances[Segment::topLeft] = panels.PanelLists[Chord::top][1];

    if (!overhangs(End::left)) {
        distances[Segment::bottomLeft] = bottomEndDistance(context, panels.FirstWeb);
        return true;
    }
    const Point toTopPin = direction(Chord::top, End::left) * distances[Segment::topLeft] - bottomChordEnd();
    const Point along = direction(Chord::bottom, End::left);
    // Projects the way to the top pin onto the bottom chord and adds the first web. For level
    // chords whose ends are in line, 48 and a first web of -12 give 36.
    distances[Segment::bottomLeft] = toTopPin.x * along.x + toTopPin.y * along.y + panels.FirstWeb;
    return true;
}

void FixedLayoutBuilder::followPedestalWebs() {
    for (End end : bothEnds) {
        if (!onPedestal(end)) continue;
        pedestalWebAngles[end] =
            radiansOf(MemberAngle(model, nodeFromEnd(model, end, 3), nodeFromEnd(model, end, 4)));
    }
}

void FixedLayoutBuilder::cutAtPedestals() {
    for (End end : bothEnds) {
        if (!onPedestal(end)) continue;
        const Segment top = EndChordToCode(Chord::top, end);
        // Done only after the last pass, when the pin has stopped moving. The cosine turns the
        // level distance into a length along the chord.
        chords.ChordCutoffLength[top] =
            (bearings.BearingOffset[end] + chords.ChordCutoff[top]) / std::cos(slope(Chord::top, end));
    }
}

bool FixedLayoutBuilder::endPiecesAreLongEnough() {
    for (Chord chord : bothChords) {
        // Only the left ends are checked, and the first one that is too short ends the loop, so
        // there is one message even if both are.
        if (chords.ChordCutoffLength[EndChordToCode(chord, End::left)] > shortestEndPiece) continue;
        context.services.messages.ReportMessage(texts.sGetmessage(textThe) + " " +
                                                    texts.caption(textLeftEndOfChord[chord]) +
                                                    texts.caption(textEndPieceTooShort),
                                                0);
        return false;
    }
    return true;
}

}  // namespace trelvapi
