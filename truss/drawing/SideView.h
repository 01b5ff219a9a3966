// The picture of the load windows: a truss from the side with its base loads, and one further load on it.
// Inches, with x from the left grid line and the truss centred on y = 0.
#pragma once
#include <optional>

#include "CGraphic.h"
#include "truss/records/DesignParameterInput.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

class Units;

struct LoadPictureFrame {
    std::optional<double> width;                        // none: that of the truss with its margins
    double leftMargin = 1.0 / 15, rightMargin = 0.075;  // parts of the truss's length
};

// Where a load is drawn, in place of what follows from its chord and its size.
struct LoadPlacement {
    std::optional<double> y;
    std::optional<double> scale;  // inches for each unit of the load
};

// A view holds copies of what it shows: make a new one when the truss or the size of the picture has changed.
class SideView {
public:
    // Scales the picture, which must outlive it, and clears it. An error for a truss without length.
    SideView(platform::Canvas& picture, const TrussInput& input, const AreaLoads& baseLoads,
             const Units& units, const LoadPictureFrame& frame = {});

    void DrawTrussSideView();  // without a further load

    // Each of these functions replaces the picture by the truss with this load, and finishes it. Uplift is
    // red. A load of 0 leaves the picture as it is, except for an angled one and a wind screen.
    void DrawPointLoad(double location, double value, LoadedChord chord, const LoadPlacement& given = {});
    void DrawLinearLoad(double start, double end, double value, LoadedChord chord, bool addsToBaseLoad,
                        const LoadPlacement& given = {});
    void DrawDistributedLoad(double start, double end, double startValue, double endValue, LoadedChord chord,
                             bool addsToBaseLoad, const LoadPlacement& given = {});
    void DrawPartialLoad(double start, double end, double value, LoadedChord chord,
                         const LoadPlacement& given = {});
    // Draws the load as a bar from the chord, opposite to the angle in radians.
    void DrawConcentratedLoad(double location, double value, LoadedChord chord, double angle,
                              const LoadPlacement& given = {});
    void DrawHeaderLoad(End end, double value, LoadedChord chord);  // nothing for both chords
    void DrawWindScreenLoad(double location, bool bottomPin, double screenHeight, double centreLineHeight);

private:
    void SetupLoadPicture(const LoadPictureFrame& frame);
    void drawTruss();
    void DrawSupportTriangles();
    void DrawBaseLoadBlocks();
    void DrawReferenceMarks();
    void drawAlong(Chord chord, double y, double height, Colour colour);
    template <class Symbol>
    void showLoad(Symbol drawSymbol);

    double chordEnd(Chord chord, End end) const;
    double outermost(End end) const;
    double OverallChordLength() const { return outermost(End::right) - outermost(End::left); }
    double topOf(Chord chord) const;
    double topOfBaseLoad(Chord chord) const { return topOf(chord) + loadBlockHeight[chord]; }
    double LoadScale(double value) const;

    CGraphic graphic;
    TrussInput input;
    double PictureScale;  // by which the heights of a short truss are divided
    double SideViewDepth;
    ByChord<double> loadBlockHeight;
};

}  // namespace trelvapi
