// The stages that turn given panels into a model. FixedLayoutMesh.cpp has their order.
#pragma once
#include <cmath>

#include "FixedLayoutState.h"
#include "FixedLayoutTexts.h"
#include "QWVirtualForms/cListBox.h"
#include "truss/geometry/MeshContext.h"
#include "truss/geometry/Point.h"
#include "truss/units/Units.h"

namespace trelvapi {

constexpr double apexWidth = 0.00001;  // inches between the two nodes at the apex of a scissors truss

// The number of panels beyond a bearing: on the chord that bears, and on the other one.
struct CantileverPanels {
    int bearing = 0, opposite = 0;

    bool endsOnOppositeChord() const { return opposite >= bearing; }
};

// A builder is made for one call. Every stage that answers false has told why.
class FixedLayoutBuilder {
public:
    FixedLayoutBuilder(const MeshContext& context, FixedLayoutState& state)
        : context(context), state(state) {}

    bool BuildFixedLayoutMesh();

    // Builds the model from the points' own lengths, between the chord ends as they stand.
    bool RebuildFixedLayoutModel();

private:
    // FixedLayoutMesh.cpp
    bool settlePoints();
    bool ComputeEndDistances();
    void followPedestalWebs();
    void cutAtPedestals();
    bool endPiecesAreLongEnough();

    // FixedLayoutPoints.cpp
    void startChords();
    Point bottomChordEnd() const;
    void layChord(Chord chord);
    bool LayOutPanelPoints();
    bool pinsFitSupport(End end);
    PanelPointKind BearingPinKind(Chord chord, int pointNumber) const;
    void linkWebs(Chord chord);
    void MarkCentrePins();
    bool DoublePinPanelFits(End end) const;
    std::optional<int> bearingPoint(End end, End side) const;
    std::optional<CantileverPanels> CantileverPanelCounts(End end) const;
    bool endsOnOppositeChord(End end) const;

    // FixedLayoutRidge.cpp
    bool FindRidgePanelPoint();
    double ridgeTolerance() const;
    void tellOfNoRidgePin(double offset);
    void tellOfRidgeOffset();
    bool CheckRadiusPitchRidge();

    // FixedLayoutModel.cpp
    bool NumberFixedLayoutNodes();
    int numberChord(Chord chord);
    void AdjustRightEndNodes();
    bool BuildFixedLayoutMembers();
    int CountWebs() const;
    bool CheckFixedLayoutEnds();
    bool checkCantilever(End end);
    bool checkEndWeb(End end);

    double slope(Chord chord, End end) const { return chords.TrussChordSlope[EndChordToCode(chord, end)]; }
    Point direction(Chord chord, End end) const {
        return {std::cos(slope(chord, end)), std::sin(slope(chord, end))};
    }
    bool overhangs(End end) const {
        return chords.CantileverChordExtension[EndChordToCode(Chord::top, end)] > 0;
    }
    bool onPedestal(End end) const { return input.BearingClipRecords[end].Style == ClipStyle::pedestal; }
    bool hasPedestal() const { return onPedestal(End::left) || onPedestal(End::right); }

    // These are the three ways to tell why there is no model. They answer false.
    bool failWith(TextId reason) {
        state.FixedLayoutFailureText = texts.caption(reason);
        return false;
    }
    bool list(TextId reason) {
        context.display.lstOverLoaded.AddItem(texts.caption(reason));
        return failWith(reason);
    }
    bool report(TextId reason, int style) const {
        context.services.messages.ReportMessage(texts.sGetmessage(reason), style);
        return false;
    }

    const MeshContext& context;
    FixedLayoutState& state;
    const TrussInput& input = context.input;
    TextDatabase& texts = context.services.texts;
    ChordGeometry& chords = context.chords;
    BearingState& bearings = context.mesh.bearings;
    TrussModel& model = context.mesh.model;
    ByChord<PanelPoints>& points = state.Points;

    const bool isUsers = context.options.FixedLayoutRequested;
    ByEnd<double> pedestalWebAngles;  // radians from the vertical; 0 before the first pass
};

}  // namespace trelvapi
