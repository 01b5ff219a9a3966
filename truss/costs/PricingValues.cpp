/*
 * Derives the load and the whole feet for pricing from the input and the model, which are in
 * inches and psi.
 */
#include "PricingValues.h"

#include <algorithm>
#include <cmath>

#include "truss/units/UOMSettings.h"

namespace trelvapi {
namespace {

int wholeFeet(double inches) {
    // Keeps noise in the division from adding a foot: 25.0000001 ft stays 25, while 24.5 becomes
    // 25.
    constexpr double roundingError = 1e-6;
    return static_cast<int>(std::ceil(inches / inchesPerFoot - roundingError));
}

}  // namespace

double PricingLoad(const DesignParameterInput& parameters, const TrussInput& input) {
    const AreaLoads& loads = parameters.BaseLoads;
    const double psi = loads.TCLiveLoad + loads.TCDeadLoad + loads.TCPartLoad + loads.BCDeadLoad;
    // For 75 psf at 24 in: 0.5208 psi * 24 * 12 = 150 plf.
    return psi * input.ApplicationOCSpacing * inchesPerFoot;
}

int PricingLength(const TrussInput& input) {
    // The chords may end at different places, so the outermost end counts on either side.
    return wholeFeet(std::max(input.RightEnd.TopChordEnd, input.RightEnd.BottomChordEnd) -
                     std::min(input.LeftEnd.TopChordEnd, input.LeftEnd.BottomChordEnd));
}

int TopChordFeet(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords) {
    double length = 0;
    for (int member = model.firstMember(Chord::top) + 1; member <= model.lastMember(Chord::top); ++member)
        length += model.MemberLength[member];
    for (const End end : bothEnds) {
        if (input[end].IsTopChordMinimum) length -= chords.ChordCutoff[EndChordToCode(Chord::top, end)];
    }
    return wholeFeet(length);
}

}  // namespace trelvapi
