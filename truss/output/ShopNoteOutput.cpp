/*
 * Builds the list of shop notes by running a fixed table of functions over one context, each of
 * which appends what applies to the truss. Wording comes from numbered captions: noteText fills
 * their tags, and partText first looks up the caption of a part. Notes go through AddShopNote,
 * which trims them, drops empty ones and puts the rest in capitals, so a function may pass an
 * empty text to add nothing. The bridging line can also be had by itself, without the capitals.
 */
#include "ShopNoteOutput.h"

#include <algorithm>

#include "NoteKinds.h"
#include "truss/checks/BridgingPins.h"
#include "truss/checks/PaintedEnd.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

constexpr int longestLine = 350;

// Columns count from 1.
void PutTextAtColumn(std::string& line, std::size_t column, const std::string& text) {
    // Pads with blanks when the line is too short and never shortens it; text already at the
    // column is overwritten. The column must be at least 1, since column - 1 is unsigned and would
    // wrap.
    line.resize(std::max(line.size(), column - 1 + text.size()), ' ');
    line.replace(column - 1, text.size(), text);
}

// The pins' column belongs to its label: a longer label needs a later column, or the pins would
// overwrite its end.
struct BridgingLabel {
    TextId text;
    std::size_t pinsColumn = 0;
};

BridgingLabel bridgingLabel(const BridgingState& bridging) {
    constexpr int heavyBridging = 4;  // a bit of BridgingOptions
    const auto isOnPin = [](const BridgingRow& row) { return row.Offset == BridgingOffset::atPin; };
    // Holds for an empty table too, so no rows at all get this label. It is asked first, so the
    // heavy bit counts only when some row is beside its pin.
    if (std::ranges::all_of(bridging.BridgingRows, isOnPin)) return {textBridgingOnPins, 39};
    if (bridging.BridgingOptions & heavyBridging) return {textHeavyBridgingBesidePins, 48};
    return {textBridgingBesidePins, 44};
}

void addBridgingNote(const ShopNoteContext& context, ShopNotes& notes) {
    AddShopNote(notes, BridgingShopNoteLine(context.services.texts, context.model, context.input,
                                            context.job.design.Bridging));
}

void addMatchingNote(const ShopNoteContext& context, ShopNotes& notes) {
    const TrussInput& input = context.input;
    const std::string mode = context.services.texts.sGetTableText("MatchingForCBO", numberOf(input.Matching));
    const std::string truss = noteText(context, textTrussWord);
    // An independent truss gives "INDEPENDENT TRUSS", another mode for example "MATCH CAMBER TO
    // TRUSS B2".
    const std::string matched =
        input.Matching == MatchingMode::independent ? truss : "TO " + truss + " " + input.MatchToTypeID;
    AddShopNote(notes, platform::cut("* " + mode + " " + matched, longestLine));
}

void AddDrillRelaxNote(const ShopNoteContext& context, ShopNotes& notes) {
    if (context.options.RelaxDrillLocked) AddShopNote(notes, noteText(context, textDrillRelaxed));
}

void AddRidgeConnectorNote(const ShopNoteContext& context, ShopNotes& notes) {
    // The ID decides, not the part: a PartID of 26 without an ID adds nothing. A part that is not
    // in the list gives an empty text, which AddShopNote drops.
    if (!context.input.RidgeConnectorID) return;
    AddShopNote(notes, partText(context, textRidgeConnectors, context.input.RidgeConnector.PartID));
}

void AddPaintedEndNote(const ShopNoteContext& context, ShopNotes& notes) {
    const std::optional<End> end = paintedEnd(context, context.tables);
    if (end) AddShopNote(notes, noteText(context, textPaintEnd[*end]));
}

void AddChordGradeNote(const ShopNoteContext& context, ShopNotes& notes) {
    // A chord counts if either its end or its main material is of the group; however many do,
    // there is one note.
    const auto hasSpecialGrade = [&](const ChordGradeRecord& grades) {
        return IsChordIndexGroup50(chordMaterialID(context, grades.DataEnd)) ||
               IsChordIndexGroup50(chordMaterialID(context, grades.DataMain));
    };
    if (std::ranges::any_of(context.job.design.Materials.Chords, hasSpecialGrade)) {
        AddShopNote(notes, noteText(context, textSpecialGradeChord));
    }
}

void AddSeriesNote(const ShopNoteContext& context, ShopNotes& notes) {
    if (seriesRules(context.input.Series).onlyLvl || hasLvlPairs(context.input))
        AddShopNote(notes, noteText(context, textOwnChordStock));
}

// The order here is the order of the notes. Bridging and matching must stay first, as the header
// promises their places.
constexpr void (*noteKinds[])(const ShopNoteContext&, ShopNotes&) = {
    addBridgingNote,       addMatchingNote,       AddTopChordTensionNotes,
    AddLoadPinNotes,       AddPinSizeLoadNotes,   AddClipReactionNotes,
    AddEndLengthNotes,     AddDrillRelaxNote,     AddReinforcementLengthNotes,
    AddBearingClipNotes,   AddRidgeConnectorNote, AddPaintedEndNote,
    AddReinforcementNotes, AddChordGradeNote,     AddSeriesNote,
};

}  // namespace

void BuildShopNotes(const ShopNoteContext& context, Table<std::string>& ProgramNotes) {
    // Without this a second call would append to the old notes. The functions write straight into
    // the list, so those added before an error remain.
    ProgramNotes.clear();
    for (const auto addNotes : noteKinds) addNotes(context, ProgramNotes);
}

std::string BridgingShopNoteLine(const TextDatabase& texts, const TrussModel& model, const TrussInput& input,
                                 const BridgingState& bridging) {
    constexpr std::size_t labelColumn = 6;
    const BridgingLabel label = bridgingLabel(bridging);
    // The count takes two places, so the star, blank and count fill four columns and the label at
    // column 6 follows after one blank.
    std::string line = "* " + platform::format(platform::plain(bridging.BridgingRows.size()), "@@");
    PutTextAtColumn(line, labelColumn, texts.caption(label.text) + ":");
    PutTextAtColumn(line, label.pinsColumn, BridgingRowsText(texts, model, input, bridging));
    // Trimming comes last, because without rows the line ends in the blanks that led up to the
    // pins' column.
    return platform::trimmed(platform::cut(line, longestLine));
}

void AddShopNote(ShopNotes& notes, platform::Text text) {
    const std::string note = platform::trimmed(text);
    if (!note.empty()) notes.add(platform::upper(note));
}

std::string noteText(const ShopNoteContext& context, TextId text, std::initializer_list<Filling> fillings) {
    std::string note = context.services.texts.caption(text);
    // Tags are replaced in the order given, so a value that holds a later tag has that filled as
    // well. A tag without a filling stays in the text.
    for (const auto& [tag, value] : fillings) note = platform::replaceAll(note, tag, value);
    return note;
}

std::string partText(const ShopNoteContext& context, std::span<const PartText> texts, int part,
                     std::initializer_list<Filling> fillings) {
    // The first entry with the part counts, and the table need not be sorted.
    const auto found = std::ranges::find(texts, part, &PartText::part);
    return found == texts.end() ? "" : noteText(context, found->text, fillings);
}

int chordMaterialID(const ShopNoteContext& context, int row) {
    return context.properties.ChordMaterialTable[row].ChordMaterialID;
}

}  // namespace trelvapi
