/*
 * Decides whether trusses count as sharing their loads and as repetitive members, and works out
 * the reduction for very long spans. Spacings and spans come in inches.
 */
#include "CheckFactors.h"

#include <cmath>

#include "truss/units/UOMSettings.h"

namespace trelvapi {

namespace {

constexpr double longestSpanWithFullTension = 70;  // feet

}  // namespace

bool shareLoads(double spacing) {
    constexpr double widest = 24.002;  // inches: 24, also where other units have rounded it
    return spacing <= widest;
}

// Needs all four conditions at once. A quantity of 0 passes, a negative one does not.
bool RepetitiveFlag(const TrussInput& input, const DesignParameterInput& parameters, double spacing,
                    int quantity) {
    return shareLoads(spacing) && quantity >= 0 && parameters.RepetitiveMemberIncrease &&
           input.BuildingCodeRepetitiveMember;
}

double LengthEffectFactor(const ChordMaterialRow& grade, TrussProfile profile, double span) {
    const double feet = span / inchesPerFoot;
    // The limit itself is not reduced: 840 inches make 70 feet and give 1.
    if (feet <= longestSpanWithFullTension) return 1;
    const double ofProfile = hasRidge(profile) ? grade.LenEffKp : 1;
    const double factor =
        std::pow(grade.LenEffGage / feet, grade.LenEffZ) * ofProfile * grade.LenEffKb * grade.LenEffKw;
    return factor < 1 ? factor : 1;  // also 1 where the constants give no number
}

}  // namespace trelvapi
