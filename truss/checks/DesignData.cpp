/*
 * Sizes a fresh set of design tables to the model and has the pin, web and panel steps fill them
 * in that order. The first call of a run also tests the analysed reactions and keeps the answer in
 * ReactionFlags, so the caller must pass the same flags for later layouts. If negative reactions
 * were found, the tables come back sized, but without starting grades.
 */
#include "DesignData.h"

#include "PanelChecks.h"
#include "PinChecks.h"
#include "WebChecks.h"
#include "platform/Error.h"
#include "truss/analysis/SupportReactions.h"

namespace trelvapi {

namespace {

MemberDesignTables emptyTables(const CheckContext& context) {
    const TrussModel& model = context.model;
    const int firstChordMember = model.firstMember(Chord::top);
    MemberDesignTables tables;
    // The bounds keep the model's member numbers as indices, so a chord member is looked up
    // without subtracting the webs.
    tables.ChordMemberDesign = Table<ChordMemberRecord>::withBounds(firstChordMember, model.MemberCount);
    tables.ChordPanelGoverningCase = Table<BySense<int>>::withBounds(firstChordMember, model.MemberCount);
    resetRows(model.WebMemberCount, tables.Webs, tables.WebGoverningCase);
    resetRows(model.NodeCount, tables.PanelPointDesign, tables.PinParallelForceCase,
              tables.PinPerpendicularForceCase, tables.PinBearingCase, tables.PinCheckCase,
              tables.NodeChordRow, tables.NodePinZone, tables.NodeRout);
    for (const ExtraRouts& extra : context.analysed.loads.NodeRouts)
        tables.NodeBridgingRout.add(extra.Bridging);

    // The whole design span is the starting value, as if nothing braced the chord in between.
    const double span = context.job.chords.DesignSpan;
    tables.MaximumUnbracedLength = {.AtSupport = {span, span}, .Interior = span};
    return tables;
}

int startingGrade(const CheckContext& context, Chord chord) {
    const Table<ChordMaterialRow>& grades = context.properties.ChordMaterialTable;
    // With several grades to choose from, the choice starts at row 1; otherwise the entered
    // material is looked up by its ID, which need not equal its row.
    if (grades.size() == 1 || context.input.MultiGradeChord[chord]) return 1;
    for (int row = 1; row <= grades.last(); ++row) {
        if (grades[row].ChordMaterialID == context.input.ChordIndex[chord]) return row;
    }
    throw platform::Error(platform::errIndex, "The series has no chord material " +
                                                  std::to_string(context.input.ChordIndex[chord]) + ".");
}

}  // namespace

MemberDesignTables SetDesignData(const CheckContext& context, ReactionTest& ReactionFlags) {
    MemberDesignTables tables = emptyTables(context);
    if (!ReactionFlags.Made) {
        ReactionFlags = {.Made = true, .NegativeReactionsFound = HasNegativeReactions(context.analysed)};
    }
    if (ReactionFlags.NegativeReactionsFound) return tables;

    for (Chord chord : bothChords) tables.ChordMaterialBySide[chord] = startingGrade(context, chord);
    SetPinDesignData(context, tables);
    SetWebDesignData(context, tables);
    SetPanelDesignData(context, tables);
    return tables;
}

}  // namespace trelvapi
