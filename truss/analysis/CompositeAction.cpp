/*
 * Compares the bending stiffness of the bare truss with that of truss and deck acting fully
 * together, then credits only part of the gain. The part depends on whether the floor is glued or
 * nailed.
 */
#include "CompositeAction.h"

#include <algorithm>
#include <cmath>

#include "platform/Error.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

double EffectiveStiffness(const TrussModel& model, const TrussInput& input,
                          const DesignParameterInput& parameters, const Properties& properties,
                          double spacing) {
    if (parameters.ApplicationLoadTYPE != LoadClass::live) return 1;

    const ChordSection& chord = properties.wholeChordSection();
    const double modulus = properties.Series.ChordDeflectionE;
    const double depth = EffectiveDepth(model, input, properties.Series);
    const double trussEA = 2 * chord.Area * modulus;
    // Two chords at half the depth from the middle add 2 * Area * (depth / 2)², which is Area *
    // depth² / 2.
    const double trussEI = modulus * (2 * chord.MomentOfInertia + chord.Area * depth * depth / 2);

    const FloorMaterialProperties& floor = properties.FloorMaterials;
    const double deckFeet = std::min(spacing, floor.DeckMaximumEffectiveWidth) / inchesPerFoot;
    const double deckEA = floor.DeckEAPerpendicular * deckFeet;
    const double deckHeight = (depth + floor.DeckThickness) / 2;  // both above the middle of the truss
    // Measured up from the middle of the truss, as deckHeight is. A stiffer deck draws the axis
    // towards itself.
    const double neutralAxis = deckEA * deckHeight / (trussEA + deckEA);
    // The last product covers the shift of both truss and deck to the common axis, so the truss
    // needs no term of its own.
    const double compositeEI =
        floor.DeckEIPerpendicular * deckFeet + trussEI + deckEA * deckHeight * (deckHeight - neutralAxis);

    const double efficiency = parameters.GluedFlooring ? properties.Miscellaneous.GluedDeckCompositeFactor
                                                       : properties.Miscellaneous.NailedDeckCompositeFactor;
    // If the composite section is 1.5 times as stiff and the efficiency is 0.4, the factor is 1.2.
    const double factor = 1 + efficiency * (compositeEI / trussEI - 1);
    // Zero stiffness shows up here as an infinity or NaN, so the divisions above need no checks of
    // their own.
    if (std::isfinite(factor)) return factor;
    throw platform::Error(platform::errDivisionByZero, "The truss has no bending stiffness.",
                          "EffectiveStiffness");
}

}  // namespace trelvapi
