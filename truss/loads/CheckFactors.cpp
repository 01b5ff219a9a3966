#include "CheckFactors.h"

#include <cmath>

#include "truss/units/UOMSettings.h"

namespace trelvapi {

namespace {

constexpr double widestRepetitiveSpacing = 24.002;  // inches
constexpr double longestSpanWithFullTension = 70;   // feet

}  // namespace

bool RepetitiveFlag(const TrussInput& input, const DesignParameterInput& parameters, double spacing,
                    int quantity) {
    return spacing <= widestRepetitiveSpacing && quantity >= 0 && parameters.RepetitiveMemberIncrease &&
           input.BuildingCodeRepetitiveMember;
}

double LengthEffectFactor(const ChordMaterialRow& grade, TrussProfile profile, double span) {
    const double feet = span / inchesPerFoot;
    if (feet <= longestSpanWithFullTension) return 1;
    const double ofProfile = hasRidge(profile) ? grade.LenEffKp : 1;
    const double factor =
        std::pow(grade.LenEffGage / feet, grade.LenEffZ) * ofProfile * grade.LenEffKb * grade.LenEffKw;
    return factor < 1 ? factor : 1;  // also 1 where the constants give no number
}

}  // namespace trelvapi
