// The units that one device shows. The engine itself calculates in inches, pounds and radians.
#pragma once
#include <string>

#include "platform/Numbers.h"

namespace trelvapi {

using platform::inchesPerFoot;

// The index of the unit that the engine calculates in, for every quantity.
constexpr int baseUnit = 999;

// How a length is shown. A bare whole number that is typed in one of the forms with feet is feet.
enum LengthUnit : int {
    lengthFraction = 0,           // 10' 6 1/2"
    lengthFeetDecimalInches = 1,  // 10' 6.500"
    lengthThreeNumbers = 2,       // 10 6 8: feet, inches, sixteenths
    lengthMillimetres = 3,
    lengthMetres = 4,
    lengthFeet = 5,           // shown like 1
    lengthInches = 6,         // 126.500"
    lengthThreeNumbers2 = 7,  // like 2
    lengthInches2 = 8,        // like 6
    lengthKilometres = 9,
    lengthWithoutForm = 10,  // can only be read
    lengthAsTyped = 11,
};

enum SlopeUnit : int {
    slopePer12 = 0,
    slopePer10 = 1,
    slopeRatio = 2,
    slopeDegrees = 3,
    slopeMillimetresPerMetre = 4,
    slopeRadians = 5,
};

// What is measured, by the tab of the units database that lists its units.
enum class Quantity : int { force = 1, lineLoad = 2, areaLoad = 3, stress = 4, bendingMoment = 5 };

// How a value in one unit becomes one in base units: by a factor, or by the way in which its text is written.
struct UnitFactor {
    enum Kind { withoutMeaning, byFactor, feetInchSixteenths, feetInches, degrees };

    Kind kind = withoutMeaning;
    double number = 0;  // base units in one of this unit; of the other kinds what the units file holds
    bool operator==(const UnitFactor&) const = default;
};
UnitFactor unitFactor(double stored);  // as the units file holds it: a factor above 0, or the code of a kind

struct UnitChoice {
    int Index = 0;
    std::string Label;
    std::string Units;  // written behind values: "PSF"
    UnitFactor Factor;
    bool operator==(const UnitChoice&) const = default;
};

struct UOMSettings {
    UnitChoice Length, Force, LineLoad, AreaLoad, Stress, BendingMoment, Slope;

    const UnitChoice& of(Quantity quantity) const;
    bool isMetric() const { return AreaLoad.Index != 0; }
    bool operator==(const UOMSettings&) const = default;
};

}  // namespace trelvapi
