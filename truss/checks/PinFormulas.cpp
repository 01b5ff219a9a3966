/*
 * Turns the force and moment, or the pin forces, at one drilled pin into ratios of demand over
 * capacity. DrilledChord looks a capacity up by pin and rout, the strength factors scale it, and
 * ratioOf divides, so a capacity of 0 throws instead of giving a ratio. The functions keep no
 * state, and the checks with a moment share bendingRatio.
 */
#include "PinFormulas.h"

#include <cmath>

namespace trelvapi {

namespace {

using Grade = ChordMaterialRow;

double bendingRatio(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors) {
    return ratioOf(load.moment, factors.duration * chord[&Grade::BendingCapacity] * factors.repetitive);
}

double compressionRatio(const DrilledChord& chord, ForceAndMoment load, double factor) {
    return ratioOf(load.force, factor * chord[&Grade::CompressionCapacity]);
}

}  // namespace

double CheckPinLinear(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors) {
    return compressionRatio(chord, load, factors.duration * factors.repetitive) +
           bendingRatio(chord, load, factors);
}

// This is NDS 3.9.2 without buckling.
double CheckPinSquared(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors) {
    // bendingRatio leaves spacing out, so dividing by it here equals multiplying the bending
    // capacity by it. Compression takes spacing in place of the repetitive factor.
    return squared(compressionRatio(chord, load, factors.duration * factors.spacing)) +
           bendingRatio(chord, load, factors) / factors.spacing;
}

double CheckPinSquaredAlt(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors) {
    // Ratios of 0.5 in compression and 0.6 in bending give 0.25 + 0.6 = 0.85 here, but 1.1 in
    // CheckPinLinear.
    return squared(compressionRatio(chord, load, factors.duration * factors.repetitive)) +
           bendingRatio(chord, load, factors);
}

// This is NDS 3.9.1.
double CheckTensionPin(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors,
                       double shortPanelLength) {
    double capacity = factors.spacing * factors.duration * chord[&Grade::TensionCapacity] *
                      factors.repetitive * factors.lengthEffect;
    // A panel of exactly the minimum length keeps the full capacity.
    if (shortPanelLength < chord.grade.MinimumPanelLengthForFullFt) {
        capacity *= chord.grade.FtReductionFactorForShortPanels;
    }
    return ratioOf(load.force, capacity) + bendingRatio(chord, load, factors);
}

double PinBearingRatio(const DrilledChord& chord, PinForces forces, const StrengthFactors& factors) {
    const double factor = factors.spacing * factors.cappedDuration;
    return hankinsonRatio(forces, {factor * chord[&Grade::ParallelToGrainForce],
                                   factor * chord[&Grade::PerpendicularToGrainForce]});
}

double CrossGrainBendingRatio(const DrilledChord& chord, PinForces forces, const StrengthFactors& factors) {
    return ratioOf(forces.acrossGrain, factors.cappedDuration * chord[&Grade::CrossGrainBendingForce]);
}

// The wood splits along the grain before the pin crushes it.
double ParallelToGrainRatio(const DrilledChord& chord, PinForces forces, const StrengthFactors& factors) {
    return ratioOf(forces.alongGrain, factors.cappedDuration * chord[&Grade::EndSplitForce]);
}

// R / N with N = P Q / (P sin^2 + Q cos^2), as in appendix J of the NDS.
double hankinsonRatio(PinForces forces, PinForces capacities) {
    // Forces of 300 along and 400 across the grain on capacities of 1000 and 500 give (90 + 320) /
    // 500 = 0.82.
    const double resultant = std::sqrt(squared(forces.alongGrain) + squared(forces.acrossGrain));
    const double weighted = ratioOf(squared(forces.alongGrain), capacities.alongGrain) +
                            ratioOf(squared(forces.acrossGrain), capacities.acrossGrain);
    // Without any force this avoids 0 / 0; the capacities have been checked by then all the same.
    return resultant == 0 ? 0 : weighted / resultant;
}

}  // namespace trelvapi
