// From the records to the general form: spans, depths and supports.
#pragma once
#include "QWVirtualForms/Forms.h"
#include "truss/records/TrussInput.h"
#include "truss/units/Units.h"

namespace trelvapi {

constexpr int ridgeDepthBox = 3;  // of txtDepth
constexpr int ridgeFrame = 3;     // of fra

// The colour (light yellow) of an end's cmdConfiguration while its support is still to be chosen.
constexpr std::int32_t colourNotConfigured = 0x0080FFFF;

// Writes every box that UpdateEndGeometry reads. A splice connector that does not apply is dropped.
void FillGeneralDialog(const Units& units, TrussInput& input, quenmar::cfrmGeneral& form);

// These functions write single boxes of those.
void showDepth(const Units& units, const TrussInput& input, End end, quenmar::cfrmGeneral& form);
void showRidgeLocation(const Units& units, const TrussInput& input, quenmar::cfrmGeneral& form);

// `reset` is for a new profile: it gets the first connector of the list, or loses its ridge.
enum class RidgeInputs { keep, reset };

// Shows the inputs of the ridge where the profile has one.
void ApplyRidgeConnectorState(const TextDatabase& texts, RidgeInputs inputs, TrussInput& input,
                              quenmar::cfrmGeneral& form);

// Forgets the clip and the kind of the support.
void ResetSupportConfiguration(End end, TrussInput& input, quenmar::cfrmGeneral& form);

}  // namespace trelvapi
