// A truss of any profile and bearing in a few words. Inches; by default it is Truss A.
#pragma once
#include "truss/records/TrussInput.h"

namespace trelvapi {

struct EndShape {
    Chord bearing = Chord::top;
    double depth = 16;
    bool verticalWeb = false;
    double cantilever = 0;    // beyond the support; its chords end 4 to 14 past their last pins
    bool doublePins = false;  // of a cantilever on the bottom chord, which then has a wider support
    int clip = 0;             // 0: the default of the series for that chord
    double topOverhang = 0;   // of the top chord alone, beyond the support
};

struct TrussShape {
    TrussProfile profile = TrussProfile::parallel;
    EndShape left = {}, right = {};
    double slope = 0;  // of the bottom chord, in 12; that of a scissors truss falls again by as much
    double ridgeDepth = 0;
    double ridgeShift = 0;  // from the middle to the right
    double span = 288;      // between the supports' outside faces; Truss A's loads need 192
    int series = 1;
};

// Enters the shape. Both cutoffs of an end without cantilever become -0.25, not as a minimum.
// ReadyTruss::prepare() comes next.
void giveShape(const TrussShape& shape, TrussInput& input);

}  // namespace trelvapi
