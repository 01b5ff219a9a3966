/*
 * Turns the records of a run into text: messages for the lists of the design form, program notes
 * for the stored design, and the sentence shown when no layout was kept. None of the functions
 * calls another; each takes what it needs from the DesignContext. The first two also write to the
 * records, so they are more than output.
 */
#include "MessagesAndNotes.h"

#include "TextNumbers.h"
#include "truss/checks/BridgingPins.h"
#include "truss/checks/ChordExtensions.h"
#include "truss/input/ChordSlopes.h"
#include "truss/layout/Bridging.h"
#include "truss/messages/DesignMessages.h"
#include "truss/output/ShopNoteOutput.h"

namespace trelvapi {

void listMessages(const DesignContext& context) {
    DesignRun& run = context.run;
    CheckChordExtensions(context.checks(), run.tables, run.layout.camber.CamberedMemberLengths);
    const MessageContext finished{
        context.checks(), context.units,      context.options,
        run.control,      run.mesh.webAngles, run.layout,
        run.tables,       run.deflections,    bIsSlopedTruss(context.job.input, context.job.chords)};
    // The flag is overwritten, so a true left from earlier is cleared when no cutoff is short.
    run.mesh.bearings.BearingFailureFlag = hasShortCutoff(finished);
    BuildDesignMessages(finished, context.lists());
}

void writeShopNotes(const DesignContext& context) {
    DesignRun& run = context.run;
    StoredDesign& design = context.job.design;
    // The pins are adjusted only if this answers true. The notes are built either way, but
    // afterwards, because they take the same tables.
    if (DesignBridging(context.layout(), context.job.parameters, design.Bridging)) {
        ApplyBridgingToPins(run.mesh.model, context.job.input, run.properties, design.Bridging, run.tables);
    }
    BuildShopNotes({context.checks(), context.units, context.PropertyDB, context.options, run.tables,
                    run.layout.camber.CamberedMemberLengths},
                   design.ShopNotes.ProgramNotes);
}

MessageText noLayoutText(const DesignContext& context) {
    const TextDatabase& texts = context.services.texts;
    const std::optional<MeshObstacle> obstacle = context.run.mesh.furthestObstacle;
    const MessageText text = texts.sGetmessage(textNoLayout);
    if (!obstacle || obstacle == MeshObstacle::calculation) return text;
    return text + " " + texts.caption(textNearestLayout) + " " + texts.caption(textObstacle[*obstacle]);
}

}  // namespace trelvapi
