// The steps that every way to a design takes, on the records of the run.
#pragma once
#include "DesignContext.h"
#include "DesignResultList.h"
#include "platform/Error.h"
#include "truss/geometry/MeshTruss.h"
#include "truss/layout/Camber.h"

namespace trelvapi {

// Runs a stage of the geometry on the records of the run, and answers what that answers.
template <class Stage>
auto withMeshContext(const DesignContext& context, Stage stage) {
    DesignRun& run = context.run;
    const MeshDisplay display{context.form.lstOverLoaded, context.form.txtNbrTemplates, run.findings.warnings,
                              context.form.cmdStopDesignProcess.Enabled,
                              [&] { ListDesignResults(context, Listing::progress); }};
    return stage(MeshContext{context.services, context.units, context.job.input, run.properties,
                             context.options, run.designed, context.job.chords, run.control, run.mesh,
                             display});
}

// Meshes the layout that the run's MeshRequest asks for. After an obstacle there is no model.
std::optional<MeshObstacle> MeshTruss(const DesignContext& context, Ridge ridge = Ridge::built);
bool hasValidMesh(const DesignContext& context);

// Whether the layout breaks a rule of the mesh or of the webs.
inline bool hasLayoutFailure(const MeshRecords& mesh) {
    return mesh.obstacle || mesh.webAngles.anyAngleFails() || mesh.webAngles.ShortWebFlag;
}

// Checks the angles and the lengths of the webs, by the tubes that were chosen. What a flush clip makes of
// the panel beside its web may rule out the layout.
void checkDesignedWebs(const DesignContext& context);

// Applies the camber of the last analysis. Answers false without a valid mesh.
bool ApplyCamber(const DesignContext& context, const PanelFeedback& feedback = {});

// Rules out the layout when the drill has no room for it or a panel is beyond its limits. Answers whether it
// can be drilled.
bool canBeDrilled(const DesignContext& context);

// Lists the panels in the design form. A client's search ends at the first sound layout within 100 percent.
void BuildPanelLayoutText(const DesignContext& context);

// The stop flag, which the view and a client's time limit may set. When the time was up, that is reported.
bool StopRequested(const DesignContext& context);

// Whether a support only ever lifts, or a load stands where it cannot be carried: no other layout would help.
inline bool loadsForbidDesign(const RunControl& control) {
    return control.ReactionFlags.NegativeReactionsFound || control.LoadPlacementStop;
}
inline bool hasFailed(const RunControl& control) {
    return loadsForbidDesign(control) || control.DesignErrorCount > 0;
}

// Reports the error, unless it only says that its cause has been reported, and counts it against the run.
void failRun(const DesignContext& context, const platform::Error& error);

constexpr int trappedErrorCount = 99999;

}  // namespace trelvapi
