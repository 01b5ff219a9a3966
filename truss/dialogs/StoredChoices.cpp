/*
 * Reads the bridging, web and chord choices stored for a member into the design and sets the lock
 * buttons to match. Rows that are marked in the file are deleted and the user is told, so those
 * choices must be made afresh. lockStoredChoices() handles bridging first and materials second;
 * its answer depends on the materials alone.
 */
#include "StoredChoices.h"

#include "DesignDetails.h"
#include "MaterialsForm.h"
#include "Prompts.h"
#include "RunStart.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textWebsChanged{10012}, textChordsChanged{10013}, textMaterialsNotShown{10014};
constexpr TextId textBridgingChanged{10506};

bool takeBridging(const DesignContext& context, int member) {
    BridgingState& bridging = context.job.design.Bridging;
    Table<BridgingPin> pins;
    if (ReadBridgingLocations(context.file, member, bridging, pins).marked) {
        DeleteMarkedRows(context.file, member, DetailTable::bridging);
        // The count follows the rows already in memory, not the pins just read, which are
        // discarded.
        bridging.NumberBridgingRows = bridging.BridgingRows.size();
        return refuse(context.services, textBridgingChanged, boxOK);
    }
    // The rows in memory are replaced once the stored ones are known to be unmarked, so a refused
    // read leaves them untouched.
    bridging.BridgingRows.clear();
    for (const BridgingPin& pin : pins) bridging.BridgingRows.add({pin.NodeNumber, pin.Offset});
    return true;
}

// Answers what is wrong with them. Property data that cannot be read are left to the next pass.
std::optional<TextId> takeMaterials(const DesignContext& context, int member) {
    StoredDesign& design = context.job.design;
    if (!readProperties(context)) return std::nullopt;

    const DetailsRead webs = LoadWebDesigns(context.services, context.file, member,
                                            context.run.properties.WebMaterialTable, design);
    if (webs.marked) DeleteMarkedRows(context.file, member, DetailTable::webs);
    // Webs that are missing count as changed, just like marked ones. The return comes before the
    // chords are read, so marked chord rows stay in the file for a later pass.
    if (webs.marked || !webs.found) return textWebsChanged;

    if (LoadChordDesigns(context.file, member, design.Materials.Chords).marked) {
        DeleteMarkedRows(context.file, member, DetailTable::chords);
        return textChordsChanged;
    }
    const MaterialsForm form{context.services.texts, context.forms.gfrmMaterials, context.job, context.run};
    // A filled form means no fault, hence the empty answer; a form that could not be filled is
    // reported as a fault.
    return FillMaterialsDialog(form, design.Materials) ? std::nullopt : std::optional(textMaterialsNotShown);
}

}  // namespace

bool lockStoredChoices(const DesignContext& context, TrussWorkspace& workspace) {
    const int member = context.job.identity.MemberTypeIDIndex;
    const bool hasBridging = takeBridging(context, member);
    workspace.SetLockButton(Lock::bridging, hasBridging);
    // Without usable bridging the automatic button is released as well. With bridging its state is
    // left as it is.
    if (!hasBridging) context.forms.gMDI.tbrDialog.Buttons[autoButton].Value = 0;

    workspace.SetLockButton(Lock::materials, true);  // under which restricted tubes are read too
    const std::optional<TextId> fault = takeMaterials(context, member);
    // Also reached when the property data could not be read, since takeMaterials() reports no
    // fault then. A bridging refusal does not change this answer either.
    if (!fault) return true;
    workspace.SetLockButton(Lock::panels, false);
    return refuse(context.services, "1. " + context.services.texts.caption(*fault), boxOK);
}

}  // namespace trelvapi
