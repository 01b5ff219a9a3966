/*
 * Rates one chord panel under axial force and bending, and works the same kind of formula
 * backwards to find how far apart its braces may stand. The two later compression rules differ
 * only in the ColumnRule they fill in: beamColumnRatio takes the in-plane Euler stress from it,
 * has AllowableCompressionNDS2001 weigh that against sideways buckling, and adds the axial and
 * bending shares. Brace spacing comes either from repeating such a check by bisection or from
 * inverting a column curve. Capacities are read at their noPin entry, and nothing is kept between
 * calls.
 */
#include "PanelFormulas.h"

#include <algorithm>
#include <cmath>

#include "MemberDesignTables.h"
#include "platform/Numbers.h"

namespace trelvapi {

using platform::roundEven;

namespace {

// The width that buckles sideways, and the bounds of the distance between braces: the maker's values
constexpr double doubleChordBracedWidth = 1.9;
constexpr double wideChord = 2.3;
constexpr double leastUnbracedWideChord = 24;
constexpr double leastUnbracedNarrowChord = 18;
constexpr double shortColumnSlenderness = 11;  // NDS 1977
constexpr double greatestSlenderness = 50;     // NDS 3.7.1.4

// What turns factored stresses back into working ones, and the same for a length: the maker's values.
constexpr float limitStatesStressFactor = 1.584f;
constexpr double limitStatesLengthFactor = 1.2;

// Euler's stress, in whole psi.
double eulerStress(double stiffness, double slenderness) {
    return roundEven(stiffness / squared(slenderness));
}

// The largest force that a stress of buckling leaves the whole section.
double bucklingForce(const Properties& properties, double stress) {
    return stress * properties.wholeChordSection().Area *
           properties.DesignMethodology.SoftConversionFactorForWood;
}

// Up to the grade's critical length the panel can only crush. Beyond it Euler's load in the plane
// of the truss takes over, still capped by crushing, so that passing the critical length cannot
// raise the capacity. The distance between braces plays no part here.
double AllowableCompressionNDS68(const ChordPanel& panel) {
    const ChordMaterialRow& grade = panel.grade;
    const double crushing = grade.CompressionCapacity[noPin][0];
    if (panel.length <= grade.CriticalPanelLength) return crushing;
    const double slenderness = panel.length * grade.k / panel.properties.Series.ChordDepth;
    return std::min(bucklingForce(panel.properties, eulerStress(grade.Kce * grade.E, slenderness)), crushing);
}

// The larger factor is the weaker one: it lengthens the column and so lowers its Euler stress.
double effectiveLengthFactor(const BucklingConstants& constants, Restraint restraint) {
    if (restraint == Restraint::weakerOfBoth) return std::max(constants.Ke, constants.Ki);
    return restraint == Restraint::end ? constants.Ke : constants.Ki;
}

// Cp of NDS 3.7.1, for an Euler load that is this share of the crushing load.
double columnStabilityFactor(double eulerShare, double c) {
    // The smaller root of a quadratic. With a share of 1 and c = 0.8, half is 1.25 and the factor
    // 1.25 - sqrt(1.5625 - 1.25) = 0.69. For c up to 1 the root is never taken of a negative
    // number.
    const double half = (1 + eulerShare) / (2 * c);
    return finiteValue(half - std::sqrt(squared(half) - eulerShare / c));
}

// What the editions from 2001 on differ in.
struct ColumnRule {
    // Refers into the grade's row, so a rule must not outlive the grade of its panel.
    const BucklingConstants& constants;
    double modulus = 0;
    double sidewaysLength = 0;
    // Both factors act on capacities after buckling is worked out, so they do not shift the Euler
    // load.
    double axialFactor = 1;
    double bendingFactor = 1;
};

// Gives the capacity before duration, which the caller multiplies in.
double AllowableCompressionNDS2001(const ChordPanel& panel, const ColumnRule& rule, double inPlaneEuler,
                                   double duration) {
    const SeriesProperties& series = panel.properties.Series;
    // Each half of a double chord counts with its own width, which doubles the sideways
    // slenderness.
    const double width = series.DoubleChord ? series.ChordWidth / 2 : series.ChordWidth;
    const double stiffness = rule.modulus * panel.woodReduction * rule.constants.Kce;
    const double euler =
        roundEven(std::min(inPlaneEuler, eulerStress(stiffness, rule.sidewaysLength / width)));

    const double crushing = panel.grade.CompressionCapacity[noPin][0];
    // Duration raises the crushing load but not the Euler load: for 10000 against 8000 at a
    // duration of 1.25 the share is 1, not 1.25.
    const double eulerShare = ratioOf(euler * panel.properties.wholeChordSection().Area, duration * crushing);
    return std::min({crushing, columnStabilityFactor(eulerShare, rule.constants.Kc) * crushing,
                     bucklingForce(panel.properties, euler)});
}

// NDS 3.9.2, for bending in the plane of the truss.
double beamColumnRatio(const ChordPanel& panel, const ColumnRule& rule, ForceAndMoment load,
                       double duration) {
    const double effectiveLength = effectiveLengthFactor(rule.constants, panel.restraint) * panel.length;
    const double stiffness = rule.modulus * panel.woodReduction * rule.constants.Kce;
    const double inPlaneEuler = eulerStress(stiffness, effectiveLength / panel.properties.Series.ChordDepth);
    // The compressed panel bows and so adds to its own moment. At 4000 pounds against an Euler
    // load of 10000 this is 0.6, and the moment's share grows by 1 / 0.6.
    const double amplification =
        1 - ratioOf(load.force, inPlaneEuler * panel.properties.wholeChordSection().Area);
    // From the Euler load on, the divisor below would be zero or negative, and a negative one
    // would lower the ratio of an overloaded panel.
    if (amplification <= 0) return noCapacityRatio;

    const double axial = AllowableCompressionNDS2001(panel, rule, inPlaneEuler, duration);
    const double bending = panel.grade.BendingCapacity[noPin][0];
    return squared(ratioOf(load.force, axial * duration * rule.axialFactor)) +
           ratioOf(load.moment, amplification * duration * bending * rule.bendingFactor);
}

// Serves the limits on brace spacing only; AllowableCompressionNDS2001 takes half the chord's
// width for a double chord instead.
double bracedWidth(const SeriesProperties& series) {
    return series.DoubleChord ? doubleChordBracedWidth : series.ChordWidth;
}

// The length over the width at which a column carries this stress, as in the NDS of 1977: by Euler up to two
// thirds of the strength, and by the fourth-power parabola above.
double slendernessAtStress(double stress, double strength, double modulus, DesignMethod method) {
    const bool factored = method == DesignMethod::limitStates;
    const double stressFactor = factored ? limitStatesStressFactor : 1;
    const double workingStress = stress / stressFactor;
    // The parabola falls to zero at full strength, so the short column's limit is given here
    // instead.
    if (workingStress == strength) return shortColumnSlenderness;
    if (workingStress <= 2.0 / 3 * strength) {
        // For example, 1000 psi against a strength of 2000 with a modulus of 1600000 gives 0.548 *
        // 40 = 21.9 for working stresses.
        return 0.548 * std::sqrt(modulus / stress) * (factored ? limitStatesLengthFactor : 1);
    }
    // The fourth root below would be of a negative number. MaximumUnbracedLength raises the 0 to
    // its shortest length.
    if (stress > strength) return 0;
    return 0.883 * std::sqrt(modulus * stressFactor) *
           std::pow((strength - stress) / std::pow(strength, 3), 0.25);
}

}  // namespace

double longestColumn(const SeriesProperties& series, double designSpan) {
    // A single chord 3.5 inches wide may go to 175 inches and a double one to 95, unless the span
    // is shorter.
    return std::min(designSpan, greatestSlenderness * bracedWidth(series));
}

double CheckPanelNDS68(const ChordPanel& panel, ForceAndMoment load, const StrengthFactors& factors) {
    const double factor = factors.duration * factors.repetitive;
    return ratioOf(load.moment, factor * panel.grade.BendingCapacity[noPin][0]) +
           ratioOf(load.force, factor * AllowableCompressionNDS68(panel));
}

double CheckPanelNDS2001(const ChordPanel& panel, ForceAndMoment load, const StrengthFactors& factors) {
    // The repetitive factor raises bending alone, and the distance between braces is taken in
    // full, without an effective length factor.
    const ColumnRule rule{.constants = panel.grade.NDS2005,
                          .modulus = panel.grade.Emin,
                          .sidewaysLength = panel.braceSpacing,
                          .axialFactor = factors.spacing,
                          .bendingFactor = factors.repetitive * factors.spacing};
    return beamColumnRatio(panel, rule, load, factors.duration);
}

double CheckPanelNDS2001Alt(const ChordPanel& panel, ForceAndMoment load, const StrengthFactors& factors) {
    const BucklingConstants& constants = panel.grade.NDS2001;
    // Unlike CheckPanelNDS2001, this shortens or lengthens the brace distance by the effective
    // length factor, uses E in place of Emin, applies the repetitive factor to axial force too and
    // leaves the spacing factor out.
    const ColumnRule rule{
        .constants = constants,
        .modulus = panel.grade.E,
        .sidewaysLength = effectiveLengthFactor(constants, panel.restraint) * panel.braceSpacing,
        .axialFactor = factors.repetitive,
        .bendingFactor = factors.repetitive};
    return beamColumnRatio(panel, rule, load, factors.duration);
}

double CheckTensionPanel(const ChordMaterialRow& grade, ForceAndMoment load, const StrengthFactors& factors,
                         TensionLimits limits) {
    const double factor = factors.duration * factors.repetitive * factors.lengthEffect * factors.spacing;
    // With a capacity of 10000, a joint of 8000 and a factor of 1.15, the wood carries 9200; steel
    // of 9000 would then govern, as no factor raises it. Limits left infinite drop out.
    const double wood = factor * std::min(grade.TensionCapacity[noPin][0], limits.wood);
    return ratioOf(load.moment, factor * grade.BendingCapacity[noPin][0]) +
           ratioOf(load.force, std::min(wood, limits.steel));
}

double LargestBraceSpacing(ChordPanel panel, ForceAndMoment load, const StrengthFactors& factors,
                           ColumnCheck check, double limit, double designSpan) {
    constexpr double accuracy = 0.1;
    // Writes to the panel, which is why LargestBraceSpacing takes its own copy.
    const auto passesAt = [&](double spacing) {
        panel.braceSpacing = spacing;
        return check(panel, load, factors) <= limit;
    };
    double fails = longestColumn(panel.properties.Series, designSpan);
    if (passesAt(fails)) return fails;
    double passes = deckFastenerSpacing;
    // Relies on the ratio not falling as the spacing grows. From 24 to 175 inches takes 11
    // halvings, and the result stays on the passing side. The deck's spacing itself is not tried:
    // it comes back when no larger spacing tried passes.
    while (fails - passes > accuracy) {
        const double middle = (passes + fails) / 2;
        (passesAt(middle) ? passes : fails) = middle;
    }
    return passes;
}

double MaximumUnbracedLength(const ChordPanel& panel, double force, const StrengthFactors& factors,
                             DesignMethod method, double designSpan) {
    const SeriesProperties& series = panel.properties.Series;
    const double width = bracedWidth(series), longest = longestColumn(series, designSpan);
    // Without force there is no stress to divide by in slendernessAtStress.
    if (force == 0) return longest;

    const double area = panel.properties.wholeChordSection().Area;
    const double strength = factors.duration * panel.grade.CompressionCapacity[noPin][0] / area;
    const double length = width * slendernessAtStress(ratioOf(force, area), strength, panel.grade.E, method);
    const double shortest =
        series.ChordWidth >= wideChord ? leastUnbracedWideChord : leastUnbracedNarrowChord;
    // The longest length is applied last, so it wins where a short span puts it below the
    // shortest.
    return std::min(std::max(finiteValue(length), shortest), longest);
}

}  // namespace trelvapi
