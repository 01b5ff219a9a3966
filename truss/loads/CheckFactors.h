// The factors on a chord's strength that follow from how the trusses stand, and the sense of a force.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/DesignParameterInput.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

constexpr Sense ForceSense(double axialForce) {
    return axialForce < 0 ? Sense::compression : Sense::tension;
}

// Whether trusses that stand this many inches apart share their loads: the maker's rule.
bool shareLoads(double spacing);

// Whether they also count as repetitive members.
bool RepetitiveFlag(const TrussInput& input, const DesignParameterInput& parameters, double spacing,
                    int quantity);

// The factor for repetitive members. `grade` is a row of the chord material table.
inline double RepetitiveFactor(const Properties& properties, int grade, const TrussLoadGroup& group) {
    if (!group.RepetitiveFlag) return 1;
    const Lumber lumber = properties.ChordMaterialTable[grade].RepetitiveMemberID;
    return properties.DesignMethodology.RepetitiveMemberFactor[lumber];
}

// The factor for the spacing of the trusses, which is below 1 when they stand far apart.
inline double SpacingFactor(const TrussLoadGroup& group) {
    constexpr double wideSpacing = 48, factor = 0.95;  // inches
    return group.LoadGroupOCSpacing >= wideSpacing ? factor : 1;
}

// The factor on the tension of the chords of a very long span, in inches.
double LengthEffectFactor(const ChordMaterialRow& grade, TrussProfile profile, double span);

}  // namespace trelvapi
