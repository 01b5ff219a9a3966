// The ratios of a chord at one pin. Inches and pounds.
#pragma once
#include "Ratios.h"
#include "truss/properties/ChordProperties.h"

namespace trelvapi {

// The section of a grade with the hole of one pin and the rout of its webs.
struct DrilledChord {
    const ChordMaterialRow& grade;
    int pin = standardPin;
    int rout = 0;

    double operator[](ByPinAndRout<double> ChordMaterialRow::*capacity) const {
        return (grade.*capacity)[pin][rout];
    }
};

// What the pin does to the wood, without signs.
struct PinForces {
    double alongGrain = 0;
    double acrossGrain = 0;
};

// The ratio of the net section in compression and bending. The chord does not buckle there.
double CheckPinLinear(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors);
double CheckPinSquared(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors);
double CheckPinSquaredAlt(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors);

// The ratio in tension and bending, with the shorter of the two panels beside the pin.
double CheckTensionPin(const DrilledChord& chord, ForceAndMoment load, const StrengthFactors& factors,
                       double shortPanelLength);

double PinBearingRatio(const DrilledChord& chord, PinForces forces, const StrengthFactors& factors);
double CrossGrainBendingRatio(const DrilledChord& chord, PinForces forces, const StrengthFactors& factors);
double ParallelToGrainRatio(const DrilledChord& chord, PinForces forces, const StrengthFactors& factors);

// The resultant force over what the wood bears at its angle to the grain, by Hankinson's formula.
double hankinsonRatio(PinForces forces, PinForces capacities);

}  // namespace trelvapi
