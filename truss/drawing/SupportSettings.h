// What the support detail of one truss end shows. Inches of the truss, unless a field says otherwise.
#pragma once
#include <optional>
#include <string>

#include "truss/records/Enums.h"

namespace trelvapi {

// The values of SupportType.
enum SupportKind : int { wallPlate = 1, ledger = 2, woodBeam = 3, steelPlate = 4, plateOnMasonry = 5 };

constexpr bool isSupportKind(int type) {
    return type >= wallPlate && type <= plateOnMasonry;
}

struct SupportSettings {
    End SupportEnd = End::left;
    float DrawingWidth = 0, DrawingHeight = 0;  // inches of the device
    bool Draw_Dimensions = false;

    // The truss
    int SeriesNumber = 0;
    int ReinforcementStyle = 0;
    trelvapi::ClipStyle ClipStyle = trelvapi::ClipStyle::notSet;
    bool Cantilevered = false;
    bool VerticalWebAtBottomSupport = false;
    bool VerticalWebAtCantilever = false;
    bool DoublePinBearing = false;
    bool paintedEnd = false;

    // How far a chord ends outward of the support's outer face. The bottom chord of a truss that hangs by its
    // top chord counts from the inner face.
    float TopChordAdjustments = 0, BottomChordAdjustments = 0;
    bool MinimumChordCutoff = false;              // of the bottom chord
    double TopChordSlope = 0, BtmChordSlope = 0;  // in 12, rising to the right

    // The support
    Chord SupportChord = Chord::top;
    int SupportType = 0;
    float SupportWidth = 0;

    // The grid line
    SupportFace SupportReferenceLocation = SupportFace::outside;
    float GridOffset = 0;  // from there inward
    std::string GridLabel = {};
    bool centreMark = false;

    bool bearsOnTop() const { return SupportChord == Chord::top; }
    bool hangs() const { return bearsOnTop() && !Cantilevered; }
    bool isFlush() const { return ClipStyle == trelvapi::ClipStyle::flush; }

    bool operator==(const SupportSettings&) const = default;
};

// How the trusses of a series are drawn.
struct DrawnSeries {
    float TrussDrawDepth = 0;
    float chordDepth = 1.5f;
    std::optional<ClipStyle> clipWithBlock = {};  // on the top chord
    float blockDepth = 0;
    bool levelBlock = false;  // its underside, whatever the slope
};

// The wood under the end of the top chord.
struct DrawnReinforcement {
    float height = 0;
    float plyLines[2] = {};  // below the chord; 0 is none
    bool runsOn = false;     // to the edge of the view
};

// How the trusses of this series are drawn. There is no answer for those that cannot be drawn.
std::optional<DrawnSeries> drawnSeries(int series);
std::optional<DrawnReinforcement> drawnReinforcement(int style);

}  // namespace trelvapi
