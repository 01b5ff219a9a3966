// The bending capacity of one ply: tabulated for I-joists, worked out from the bending stress for solid
// sections, and reduced where the compression edge can buckle sideways.
#include <algorithm>
#include <cmath>
#include <optional>

#include "DepthInterpolation.h"
#include "clsProperties.h"

namespace selvara {
namespace {

constexpr float slendernessLimit = 50;  // NDS 3.3.3.7 and 3.7.1.4, CSA O86
constexpr float tooSlender = 0.005f;    // what is left of the capacity beyond the limit: the maker's rule
constexpr float psiInMillion = 1e6f;

// Without upward loads the bottom edge of a span is in compression near its supports only. Where nothing
// braces it, a part of the length counts.
float bucklingLength(const BendingCase& bending, float bottomShare) {
    const bool partOfSpan = bending.CheckBottom && !bending.AllowNegLoading && !bending.Overhang &&
                            bending.UnbracedLength == bending.MemberLength;
    const float length = partOfSpan ? bottomShare * bending.UnbracedLength : bending.UnbracedLength;
    return length == 0 ? 1 : length;
}

// NDS Supplement, table 4A.
float sawnLumberSizeFactor(float plyWidth, float depth) {
    struct Step {
        float depth, narrow, wide;  // wide from 3.5 in on
    };
    static constexpr Step steps[] = {
        {3.5f, 1.5f, 1.5f},  {5.5f, 1.3f, 1.3f},   {7.25f, 1.2f, 1.3f},
        {9.25f, 1.1f, 1.2f}, {11.25f, 1.0f, 1.1f},
    };
    const auto* step = std::ranges::find_if(steps, [&](const Step& s) { return depth <= s.depth; });
    if (step == std::end(steps)) return plyWidth < 3.5f ? 0.9f : 1.0f;
    return plyWidth < 3.5f ? step->narrow : step->wide;
}

// NDS 8.3.6 leaves this factor to the maker.
float laminatedVeneerSizeFactor(float depth) {
    return static_cast<float>(std::pow(12 / std::max(depth, 3.5f), 0.136));
}

// Glued-laminated beams lose strength with their volume: NDS 5.3.6, and CSA O86 in its edition of 2009.
float volumeFactor(float beamWidth, float depth, float length, bool southernPine, bool limitStates) {
    constexpr double metresInInch = 0.0254;
    if (limitStates) {
        const double area = beamWidth * length * metresInInch * metresInInch;
        return static_cast<float>(std::min(1.0, 1.03 * std::pow(area, -0.18)));
    }
    const double exponent = southernPine ? 1.0 / 20 : 1.0 / 10;
    return static_cast<float>(
        std::min(1.0, std::pow(12.0 / depth * (5.125 / beamWidth) * (252.0 / length), exponent)));
}

// Without a value the beam is too slender.
using Stability = std::optional<float>;

// The lateral stability factor of CSA O86 for glued-laminated beams.
Stability limitStatesStability(float length, float beamWidth, float depth, float modulus, float stress) {
    const float slenderness = std::sqrt(1.92f * length * depth / (beamWidth * beamWidth));
    if (slenderness <= 10) return 1;
    const float elasticFrom = std::sqrt(0.97f * modulus * psiInMillion / stress);
    if (slenderness <= elasticFrom) return static_cast<float>(1 - std::pow(slenderness / elasticFrom, 4) / 3);
    if (slenderness > slendernessLimit) return {};
    return 0.65f * modulus * psiInMillion / (slenderness * slenderness * stress);
}

// How buckling and the stress limit act together. The constant is 0.95 for beams (NDS 3.3.3.8), and 0.9 for
// joist flanges, as NDS 3.7.1.5 has it for laminated ones.
float interaction(float bucklingRatio, float constant) {
    if (std::isinf(bucklingRatio)) return 1;  // nothing to buckle under
    const double mean = (1.0 + bucklingRatio) / (2 * constant);
    return static_cast<float>(mean - std::sqrt(mean * mean - bucklingRatio / constant));
}

// The effective lengths are those of NDS table 3.3.3 for any load.
Stability allowableStressStability(float length, float beamWidth, float depth, float modulus, float stress,
                                   float bucklingConstant) {
    const float ratio = length / depth;
    const float effective = ratio < 7        ? 2.06f * length
                            : ratio <= 14.3f ? 1.63f * length + 3 * depth
                                             : 1.84f * length;
    const float slenderness = std::sqrt(effective * depth / (beamWidth * beamWidth));
    if (slenderness > slendernessLimit) return {};
    const float bucklingStress = bucklingConstant * modulus * psiInMillion / (slenderness * slenderness);
    return interaction(bucklingStress / stress, 0.95f);
}

}  // namespace

// The moment is in inch-pounds.
float clsProperties::SolidSectionMoment(std::int32_t productIndex, float width, float depth,
                                        const BendingCase& bending, int plies) const {
    const PhysicalProductRecord& product = physical(productIndex);
    const bool laminatedVeneer = product.SectionCode == solidLVL;
    const bool sawn = !laminatedVeneer && Series(productIndex) == "SS";
    const float beamWidth = std::max(plies, 1) * width;
    const float stress = bending.LoadDuration * (bending.CheckBottom ? product.FbBottom : product.Fb);
    const float length = bucklingLength(bending, 0.25f);

    const float size = laminatedVeneer ? laminatedVeneerSizeFactor(depth)
                       : sawn          ? sawnLumberSizeFactor(width, depth)
                                       : volumeFactor(beamWidth, depth, bending.MemberLength,
                                                      product.SectionCode == solidSouthernPine, limitStates);
    // A size factor acts together with the stability factor, or else the smaller of the two counts (NDS 5.3.6
    // and 8.3.6). What can buckle does so under the stress that all those factors allow which act together.
    const bool isFree = bending.UnbracedLength != 0;
    const bool together = size > 1 || (sawn && isFree);
    const float fullStress = isFree ? stress * (together ? size : 1) * bending.RepetitiveFactor : stress;
    const Stability stability = limitStates
                                    ? limitStatesStability(length, beamWidth, depth, product.MOE, fullStress)
                                    : allowableStressStability(length, beamWidth, depth, product.StabilityMOE,
                                                               fullStress, sawn ? 0.439f : 0.609f);

    const float combined = !stability ? tooSlender
                           : together ? size * *stability
                                      : std::min(size, *stability);
    return stress * width * depth * depth / 6 * combined * strengthFactor(productIndex);
}

float clsProperties::ISectionMoment(std::int32_t productIndex, float depth, const BendingCase& bending,
                                    int plies) const {
    const PhysicalProductRecord& product = physical(productIndex);
    const float moment = atDepth(productIndex, depth)(&ProductRecord::Moment);
    const float length = bucklingLength(bending, 0.25f * 0.7f / 1.2f) * (bending.CheckBottom ? 1.2f : 1.0f);
    const float slenderness = length / (std::max(plies, 1) * product.FlangeWidth);
    if (slenderness > slendernessLimit) return moment * tooSlender;

    // The flange is a column (NDS 7.3.5, with the 0.418 E of the NDS 2001); its tension side may already
    // limit the tabulated moment.
    const float bucklingStress = 0.418f * product.MOE * psiInMillion / (slenderness * slenderness);
    const float stability = interaction(bucklingStress / (bending.LoadDuration * product.Fc), 0.9f);
    return moment * std::min(1.0f, stability * product.Fc / product.Ft);
}

float clsProperties::AllowableMoment(std::int32_t productIndex, float width, float depth,
                                     const BendingCase& bending, int reinforcement, int plies) const {
    if (!ICrossSection(productIndex))
        return SolidSectionMoment(productIndex, width, depth, bending, plies) / User().BaseUnit();
    const auto reinforced = static_cast<float>(reinforcement * record(productIndex).MomentReinforcement);
    return bending.LoadDuration * (ISectionMoment(productIndex, depth, bending, plies) + reinforced);
}

}  // namespace selvara
