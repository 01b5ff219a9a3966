// How a floor feels underfoot: what a check is told about the floor and its joist, and what it answers.
// Inches and pounds, except where it says otherwise.
#pragma once
#include <cstdint>
#include <string>

#include "platform/Value.h"

namespace flooring {

enum PerformanceListCode : std::int16_t {
    toppingChoices = 880,
    sheathingChoices,
    ceilingChoices,
    bridgingChoices,
};

// The candidate product.
struct FloorJoist {
    bool GluedFloor = false;  // the deck is glued and nailed, not only nailed
    float MemberDepth = 0;
    float MOE = 0;
    float EIy = 0, Ky = 0;  // bending and shear stiffness
    float FThickness = 0, FWidth = 0;
    bool ISection = false;
    float MemberWeight = 0;  // pounds per foot
    std::int16_t Plies = 1;
};

struct FloorCalculation {
    float BaseUnit = 12;
    float Tributary = 0;  // the spacing of the joists in feet
    std::string Series;
    std::int32_t BeamSupport =
        0;             // bit 0 is set when the left end rests on a beam, bit 1 at the next support
    bool NBC = false;  // designed to the Canadian building code
    bool WithPerformance = false;  // the performance rating is wanted as well
};

class IPerformance {
public:
    virtual ~IPerformance() = default;

    virtual void Reset() = 0;                     // takes the spans and the texts away, and keeps the rest
    virtual void AppendMember(float length) = 0;  // the next span to the right

    // What was chosen for the floor, by the code and text of a choice list.
    virtual void Topping(std::int32_t code, std::string name) = 0;
    virtual void Sheathing(std::int32_t code, std::string name) = 0;
    virtual const std::string& SheathingName() const = 0;
    virtual void Ceiling(std::int32_t code, std::string name) = 0;
    virtual void Bridging(std::int32_t code, std::string name) = 0;
    virtual platform::Grid PickList(PerformanceListCode list) const = 0;  // codes, and their texts

    virtual void Check(const FloorJoist& joist) = 0;
    // Only floors, of class 0, are checked. The load is in pounds per square foot.
    virtual void AppLoad(std::int32_t applicationClass, float load) = 0;
    virtual void AppDefl(float deflection) = 0;  // under that load

    // Checks every span, and answers the note or why there is none.
    virtual std::string Calc(const FloorCalculation& floor) = 0;

    // What the last calculation found; with the flag that of the performance rating.
    virtual const std::string& Note(bool performance = false) const = 0;
    virtual const std::string& Message(bool performance = false) const = 0;
    virtual const std::string& Warning() const = 0;
    virtual double Rating(bool performance = false) const = 0;
};

}  // namespace flooring
