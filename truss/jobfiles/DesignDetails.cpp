/*
 * Saves the design of one truss to five tables and reads it back. A save marks the old rows, adds
 * the new ones with the current flag and deletes the marked ones, all in one transaction. Reading
 * takes the current rows and falls back on marked ones only when there are none. Each table has
 * one function that lists its columns, and both directions use it, so a column added there is
 * written and also expected when reading. The readers check what they find before they touch the
 * caller's record.
 */
#include "DesignDetails.h"

#include <algorithm>

#include "Columns.h"
#include "TextNumbers.h"
#include "platform/Error.h"

namespace trelvapi {

using namespace platform;

namespace {

// New rows get 0, and the marker and deletion queries are given 1. A reader counts any flag other
// than 1 as current.
constexpr int currentFlag = 0, markedFlag = 1;  // of StatusFlag

// What differs between the tables: the table that gets the new rows, the two queries run before
// and after them, and the caption listed when a new row cannot be written. An entry is found by
// the number of its DetailTable.
struct TableNames {
    const char *table, *marker, *deletion;
    TextId notSaved;
};

// The tables in the order of DetailTable.
constexpr TableNames detailTables[] = {
    {"BridgingDesigns", "qryBridgingMarker", "qryDelMarkedBridgingData", textBridgingNotSaved},
    {"PanelDesigns", "qryPanelMarker", "qryDelMarkedPanelData", textPanelsNotSaved},
    {"PanelDesigns_Misc", "qryPanelMarkerMisc", "qryDelMarkedPanelDataMisc", textPanelMiscNotSaved},
    {"WebDesigns", "qryWebMarker", "qryDelMarkedWebData", textWebsNotSaved},
    {"ChordDesigns", "qryChordMarker", "qryDelMarkedChordData", textChordsNotSaved},
};

QueryParameters markedOf(int member) {
    return {{"Enter MemberTypeIDIndex", member}, {"Enter StatusFlag", markedFlag}};
}

QueryParameters ofChord(int member, Chord chord) {
    return {{"Enter MemberTypeIDIndex", member}, {"Enter Chord", numberOf(chord)}};
}

// The columns of each table

void bridgingColumns(Columns& column, BridgingPin& pin) {
    column("NodeNumber", pin.NodeNumber);
    // A pin without a number is stored as -999, the default of optional().
    column.optional("PinNumber", pin.PinNumber);
    column.choice("Offset", pin.Offset, BridgingOffset::atPin, BridgingOffset::afterPin);
}

// The number counts from 1 on each chord. It is what restores the order of the groups, as rows are
// sorted by it after reading.
struct PanelRow {
    int number = 0;
    PanelGroup group;
};

void panelColumns(Columns& column, PanelRow& row) {
    column("GroupNumber", row.number);
    column("Quantity", row.group.Quantity);
    column("Length", row.group.Length);
    column("Main", row.group.Main);
}

// The summary of a layout. The group counts are stored beside it so that ReadPanelLayout can tell
// whether all groups are there.
struct PanelMiscRow {
    ByChord<int> groupCount;
    FixedPanelLayout layout;
};

void panelMiscColumns(Columns& column, PanelMiscRow& row) {
    column("TopPanelCount", row.groupCount[Chord::top]);
    column("BottomPanelCount", row.groupCount[Chord::bottom]);
    column("EndToLeftFirstPin", row.layout.EndToLeftFirstPin);
    column("FirstWeb", row.layout.FirstWeb);
    column("NumberWebs", row.layout.NumberWebs);
    column("PanelsLocked", row.layout.PanelsLocked);
    for (const int pin : {1, 2, 3, 4})
        column("BearingPins" + std::to_string(pin), row.layout.BearingPins[pin]);
}

struct WebRow {
    int number = 0;
    int materialID = 0;
    WebDesign web;
};

// The material is stored twice, as its ID and as its row in the material table, so that fits() can
// notice when the two no longer belong together. A missing end support is stored as 0, but a
// missing DesignType as -999.
void webColumns(Columns& column, WebRow& row) {
    constexpr int noSupport = 0;
    column("WebNumber", row.number);
    column("WebMaterialID", row.materialID);
    column("SourceDataPointer", row.web.MaterialRow);
    column("CompressionCapacity", row.web.CompressionRatio);
    column("TensionCapacity", row.web.TensionRatio);
    column.optional("LeftEndBearing", row.web.EndSupport[End::left], noSupport);
    column.optional("RightEndBearing", row.web.EndSupport[End::right], noSupport);
    column.optional("DesignType", row.web.PairPosition);
    column("LeftEndType", row.web.SideFlag[End::left]);
    column("RightEndType", row.web.SideFlag[End::right]);
    column("HoleType", row.web.PinZones);
}

// DataEnd and DataMain are rows of the chord material table. The matching IDs are not listed here
// because they are only written, by ReplaceChordDesigns.
void chordColumns(Columns& column, ChordGradeRecord& grades) {
    column("MultiGradeChord", grades.MultiGradeChord);
    column("DataEnd", grades.DataEnd);
    column("DataMain", grades.DataMain);
    column("ChordTransitionPinLeft", grades.ChordTransitionPinLeft);
    column("ChordTransitionPinRight", grades.ChordTransitionPinRight);
}

// `keys` are the columns that the record does not have.
template <class Row>
void addRow(NewRows& rows, void (*columnsOf)(Columns&, Row&), Row row, const QueryParameters& keys = {}) {
    // The row is taken by value because the column functions need a field they can change, even
    // when they only write it. The flag and the keys go through store(), which reading would skip.
    rows.add([&](Columns& column) {
        column.store("StatusFlag", currentFlag);
        for (const auto& [name, value] : keys) column.store(name, value);
        columnsOf(column, row);
    });
}

// The current rows, or else the marked ones.
template <class Row>
Table<Row> readRows(Rows rows, void (*columnsOf)(Columns&, Row&), DetailsRead& result) {
    Table<Row> current, marked;
    // One Columns serves the whole loop, since it follows the current row as next() moves on.
    for (Columns column = Columns::toRead(rows); rows.any(); rows.next()) {
        Row row;
        columnsOf(column, row);
        (as<int>(rows["StatusFlag"]) == markedFlag ? marked : current).add(row);
    }
    // The flag is only ever added to, so a caller that reads chord by chord with one result keeps
    // a mark found on the first chord.
    result.marked |= !marked.empty();
    // The two kinds are never mixed. With 5 marked and 2 current rows the 2 are returned; with 5
    // marked and none current, the 5.
    return current.empty() ? marked : current;
}

// Sorts the rows by their numbers, and tells whether these run from 1 without a gap.
template <class Row>
bool sortByNumber(Table<Row>& rows) {
    // Numbers 3, 1, 2 become 1, 2, 3 and pass. Numbers 1, 3 fail at the second place, and so do 1,
    // 1, 2. An empty table passes, so callers test for that themselves.
    std::ranges::sort(rows, {}, &Row::number);
    int place = 0;
    return std::ranges::all_of(rows, [&](const Row& row) { return row.number == ++place; });
}

// Standard pins need a material with the standard code, and large pins one with any other code.
// The value 3 needs a material whose TransitionWeb is 3 too. Any further value passes without a
// check.
bool holesFit(int pinZones, const WebMaterialRow& material) {
    constexpr int oneOfEach = 3;
    if (pinZones == standardPin) return material.PinCodeID == standardPin;
    if (pinZones == largePin) return material.PinCodeID != standardPin;
    return pinZones != oneOfEach || material.TransitionWeb == oneOfEach;
}

bool fits(const WebRow& row, const Table<WebMaterialRow>& materials) {
    // The row must exist before it is used as an index below.
    if (!materials.has(row.web.MaterialRow)) return false;
    const WebMaterialRow& material = materials[row.web.MaterialRow];
    // One side flag of 1 or more is enough to demand a material that can be split or forked.
    const bool forked = std::ranges::max(row.web.SideFlag) >= 1;
    // The ID catches a material table whose rows have moved: a web saved with row 12 and ID 40
    // does not fit when row 12 now has ID 41.
    return material.WebMaterialID == row.materialID && holesFit(row.web.PinZones, material) &&
           (!forked || material.SplitOrForkTensionWeb != 0);
}

}  // namespace

// Runs one save. An error leaves the transaction by way of together(), so the old rows lose their
// marks again and stay. The new rows must be written after the marking, or they would be marked
// and deleted with the old ones.
bool DetailWriter::replace(DetailTable table, const std::function<void(NewRows&)>& write) {
    const TableNames& names = detailTables[numberOf(table)];
    // True only while the new rows are being written. It separates a row that cannot be stored,
    // which is listed and answered with False, from a failure of marking, deleting or committing,
    // which is thrown on.
    bool writing = false;
    try {
        job.JobDB.file().together([&] {
            job.JobDB.run(names.marker, markedOf(member));
            NewRows rows(job, names.table, member);
            writing = true;
            write(rows);
            writing = false;
            DeleteMarkedRows(job, member, table);
        });
        return true;
    } catch (const Error&) {
        if (!writing) throw;
        lstOverLoaded.AddItem(services.texts.caption(names.notSaved));
        return false;
    }
}

// An empty table is a valid save: the old rows are marked and deleted, and none takes their place.
bool DetailWriter::SaveBridgingDesigns(const Table<BridgingPin>& pins) {
    return replace(DetailTable::bridging, [&](NewRows& rows) {
        for (const BridgingPin& pin : pins) addRow(rows, bridgingColumns, pin);
    });
}

bool DetailWriter::SavePanelDesigns(const FixedPanelLayout& layout) {
    return replace(DetailTable::panels, [&](NewRows& rows) {
        for (const Chord chord : bothChords) {
            // Numbering starts anew for each chord: 2 top and 3 bottom groups get 1, 2 and 1, 2,
            // 3. The Chord column tells them apart.
            int number = 0;
            for (const PanelGroup& group : layout.Groups[chord])
                addRow(rows, panelColumns, {++number, group}, {{"Chord", numberOf(chord)}});
        }
    });
}

bool DetailWriter::SavePanelMisc(const FixedPanelLayout& layout) {
    // These counts must match the rows of SavePanelDesigns, so both functions have to be called
    // with the same layout. Otherwise ReadPanelLayout does not take it.
    const ByChord<int> groupCount{layout.Groups[Chord::top].size(), layout.Groups[Chord::bottom].size()};
    return replace(DetailTable::panelMisc, [&](NewRows& rows) {
        addRow(rows, panelMiscColumns, {groupCount, layout});
    });
}

bool DetailWriter::ReplaceWebDesigns(const Table<WebDesign>& webs, const Table<WebMaterialRow>& materials) {
    return replace(DetailTable::webs, [&](NewRows& rows) {
        int number = 0;
        // The webs are numbered by their place in the table, from 1, and each MaterialRow must be
        // a row of `materials`.
        for (const WebDesign& web : webs)
            addRow(rows, webColumns, {++number, materials[web.MaterialRow].WebMaterialID, web});
    });
}

bool DetailWriter::ReplaceChordDesigns(const ByChord<ChordGradeRecord>& chords,
                                       const Table<ChordMaterialRow>& materials) {
    return replace(DetailTable::chords, [&](NewRows& rows) {
        for (const Chord chord : bothChords) {
            // One row for each chord. The IDs are looked up from the two material rows and stored
            // beside them.
            addRow(rows, chordColumns, chords[chord],
                   {{"Chord", numberOf(chord)},
                    {"ChordMaterialIDEnd", materials[chords[chord].DataEnd].ChordMaterialID},
                    {"ChordMaterialIDMain", materials[chords[chord].DataMain].ChordMaterialID}});
        }
    });
}

bool ClearDesignDetails(Services& services, JobFile& job, int member) {
    if (member < 1) {
        services.messages.ReportMessage(services.texts.sGetmessage(textNoMemberToClear), boxInformation);
        return false;
    }
    bool cleared = true;
    for (const TableNames& names : detailTables) {
        try {
            job.JobDB.run(names.marker, markedOf(member));
            job.JobDB.run(names.deletion, markedOf(member));
        } catch (const Error&) {
            // The loop goes on after a failure, and the user gets a single message at the end
            // however many tables failed.
            cleared = false;  // the other tables shall not keep their share of the design
        }
    }
    if (!cleared)
        services.messages.ReportMessage(services.texts.sGetmessage(textDetailsNotCleared), boxInformation);
    return cleared;
}

void DeleteMarkedRows(JobFile& job, int member, DetailTable table) {
    // Needs rows that were marked before: the query is given the marked flag, and nothing is
    // marked here.
    job.JobDB.run(detailTables[numberOf(table)].deletion, markedOf(member));
}

DetailsRead ReadBridgingLocations(const JobFile& job, int member, BridgingState& bridging,
                                  Table<BridgingPin>& pins) {
    DetailsRead result{.found = true};  // a truss may well have none
    pins = readRows(job.JobDB.read("qryBridgingLocations", ofMember(member)), bridgingColumns, result);
    // The pins and their count are replaced even when no row was found, so a truss without
    // bridging ends with an empty table and 0.
    bridging.NumberBridgingRows = pins.size();
    return result;
}

DetailsRead ReadPanelLayout(const JobFile& job, int member, FixedPanelLayout& layout) {
    DetailsRead result;
    const auto summaries =
        readRows(job.JobDB.read("qryPanelMisc", ofMember(member)), panelMiscColumns, result);
    // Should there be several summaries, the last one counts. The layout is built up in this copy,
    // and the caller's stays untouched until everything has been checked.
    PanelMiscRow stored = summaries.empty() ? PanelMiscRow{} : summaries[summaries.last()];
    result.found = true;
    for (const Chord chord : bothChords) {
        auto rows = readRows(job.JobDB.read("qryPanelGroups", ofChord(member, chord)), panelColumns, result);
        // A summary of 2 top and 3 bottom groups with only 2 bottom rows fails here.
        // sortByNumber() also puts the rows in order, which the loop below relies on when it adds
        // the groups.
        result.found &= !rows.empty() && rows.size() == stored.groupCount[chord] && sortByNumber(rows);
        for (const PanelRow& row : rows) stored.layout.Groups[chord].add(row.group);
    }
    if (result.found) layout = stored.layout;
    return result;
}

DetailsRead LoadWebDesigns(Services& services, const JobFile& job, int member,
                           const Table<WebMaterialRow>& materials, StoredDesign& design) {
    DetailsRead result;
    auto rows = readRows(job.JobDB.read("qryWebData", ofMember(member)), webColumns, result);
    // No stored webs is no error: the result is not found, and the user gets no message.
    if (rows.empty()) return result;
    result.found = sortByNumber(rows) &&
                   std::ranges::all_of(rows, [&](const WebRow& row) { return fits(row, materials); });
    if (!result.found) {
        services.messages.ReportMessage(services.texts.sGetmessage(textStoredWebsDoNotFit), boxExclamation,
                                        {.title = services.texts.caption(titleStoredWebs)});
        return result;
    }
    // Cleared only after every web has passed, so a refused set leaves the design as it was.
    design.Materials.Webs.clear();
    for (const WebRow& row : rows) design.Materials.Webs.add(row.web);
    design.FixedWebMaterials = design.Materials.Webs;
    return result;
}

DetailsRead LoadChordDesigns(const JobFile& job, int member, ByChord<ChordGradeRecord>& chords) {
    DetailsRead result;
    for (const Chord chord : bothChords) {
        const auto rows =
            readRows(job.JobDB.read("qryChordData", ofChord(member, chord)), chordColumns, result);
        // Each chord is read on its own. A chord without rows keeps its former record, and one
        // chord with rows is enough for `found`.
        if (rows.empty()) continue;
        chords[chord] = rows[rows.last()];
        result.found = true;
    }
    return result;
}

}  // namespace trelvapi
