/*
 * Puts the stored bridging and materials back into the design and sets the locks to match.
 * Bridging goes first, and a failure there costs only its own lock and the Auto button: the
 * materials are still tried afterwards, and they alone decide the answer. When either step finds
 * marked rows, it deletes them from the table it was reading before it tells the user, so the next
 * read does not meet them again.
 */
#include "StoredChoices.h"

#include "MaterialRules.h"
#include "truss/design/RunStart.h"
#include "truss/jobfiles/DesignDetails.h"
#include "truss/workspace/Prompts.h"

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
        // The pins just read are not taken over on this path, so the count is set from the rows
        // the design holds and the two agree.
        bridging.NumberBridgingRows = bridging.BridgingRows.size();
        return refuse(context.services, textBridgingChanged, boxOK);
    }
    bridging.BridgingRows.clear();
    for (const BridgingPin& pin : pins) bridging.BridgingRows.add({pin.NodeNumber, pin.Offset});
    return true;
}

// Takes the stored materials. Answers false, and tells the user, when they do not suit the truss. Property
// data that cannot be read are left to the next pass.
bool takeMaterials(const DesignContext& context, int member) {
    const auto fail = [&](TextId reason) {
        return refuse(context.services, "1. " + context.services.texts.caption(reason), boxOK);
    };
    StoredDesign& design = context.job.design;
    Properties& properties = context.run.properties;
    // This has to be a copy taken before readProperties, because findTubesAnew is given the web
    // materials from before the read as well as those after it.
    const Table<WebMaterialRow> before = properties.WebMaterialTable;
    // Unreadable properties end the step with true and without a message, so the caller leaves the
    // panels locked.
    if (!readProperties(context)) return true;
    findTubesAnew(before, properties.WebMaterialTable, context.run.tables.Webs);

    const DetailsRead webs =
        LoadWebDesigns(context.services, context.file, member, properties.WebMaterialTable, design);
    if (webs.marked) DeleteMarkedRows(context.file, member, DetailTable::webs);
    // Webs that are not found are refused just like marked ones, but then there is nothing to
    // delete.
    if (webs.marked || !webs.found) return fail(textWebsChanged);

    if (LoadChordDesigns(context.file, member, design.Materials.Chords).marked) {
        DeleteMarkedRows(context.file, member, DetailTable::chords);
        return fail(textChordsChanged);
    }
    const MaterialsForm form{context.services.texts, context.forms.gfrmMaterials, context.job, context.run};
    if (!FillMaterialsDialog(form, design.Materials)) return fail(textMaterialsNotShown);
    // The truss may have got other clips since they were chosen.
    return StoreWebRows(context.services.messages, form, design.Materials.Webs);
}

}  // namespace

bool lockStoredChoices(const DesignContext& context, TrussWorkspace& workspace) {
    const int member = context.job.identity.MemberTypeIDIndex;
    const bool hasBridging = takeBridging(context, member);
    workspace.SetLockButton(Lock::bridging, hasBridging);
    if (!hasBridging) context.forms.gMDI.tbrDialog.Buttons[autoButton].Value = 0;

    workspace.SetLockButton(Lock::materials, true);  // under which restricted tubes are read too
    if (takeMaterials(context, member)) return true;
    workspace.SetLockButton(Lock::panels, false);
    return false;
}

}  // namespace trelvapi
