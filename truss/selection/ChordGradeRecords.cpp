/*
 * Turns the material rows of the chord nodes into a short record for each chord, an end grade and
 * a main grade with the pins between which the main one runs, and writes such a record back to the
 * nodes. Reading and writing must agree that both transition pins belong to the main grade. A
 * default pin can be worked out for a chord that is to get a second grade.
 */
#include "ChordGradeRecords.h"

#include <algorithm>

#include "ChordNodes.h"
#include "TextNumbers.h"

namespace trelvapi {

namespace {

// The grades of one chord. A chord that lacks a grade, or whose main grade does not lie between two pins, has
// no record.
std::optional<ChordGradeRecord> ScanChordGrades(const TrussModel& model, const TrussInput& input, Chord chord,
                                                const Table<int>& rows) {
    const std::vector<int> nodes = chordNodes(model, input, chord);
    // Finds the first node whose row differs from the one at `from`. For the rows 2 2 5 5 5 2 it
    // stops at the third node, and from there at the sixth, so the main grade runs from the third
    // to the fifth.
    const auto nextChange = [&](auto from) {
        return std::find_if(from, nodes.end(), [&](int node) { return rows[node] != rows[*from]; });
    };
    const int endRow = rows[nodes.front()];
    const auto firstMain = nextChange(nodes.begin());
    if (firstMain == nodes.end()) return ChordGradeRecord{.DataEnd = endRow, .DataMain = endRow};

    const auto afterMain = nextChange(firstMain);
    // A main grade that reaches the end of the chord has no end zone after it. Rows of 0 or less
    // are no grade.
    if (afterMain == nodes.end() || endRow <= 0 || rows[*firstMain] <= 0) return std::nullopt;
    const std::optional<int> left = PanelPointNumber(model, input, chord, *firstMain);
    const std::optional<int> right = PanelPointNumber(model, input, chord, *std::prev(afterMain));
    if (!left || !right) return std::nullopt;
    return ChordGradeRecord{true, endRow, rows[*firstMain], *left, *right};
}

}  // namespace

std::optional<MaterialSelection> SetupChordMaterials(Services& services, const TrussModel& model,
                                                     const TrussInput& input,
                                                     const MemberDesignTables& tables,
                                                     bool UserFixedMaterials) {
    // This case ends without a message, unlike a chord whose grades are incomplete.
    if (tables.Webs.size() < 2) return std::nullopt;

    MaterialSelection selection{.Webs = tables.Webs, .Chords = {}, .UserFixedMaterials = UserFixedMaterials};
    for (Chord chord : bothChords) {
        const std::optional<ChordGradeRecord> grades =
            ScanChordGrades(model, input, chord, tables.NodeChordRow);
        if (!grades) {
            services.messages.ReportMessage(services.texts.sGetmessage(textChordMaterialsIncomplete));
            return std::nullopt;
        }
        selection.Chords[chord] = *grades;
    }
    return selection;
}

void SetChordNodeGrades(const TrussModel& model, const TrussInput& input, Chord chord,
                        const ChordGradeRecord& grades, Table<int>& NodeChordRow) {
    // Both comparisons are strict, so the nodes at the pins keep the main grade. The pins are not
    // looked up for a chord of one grade, which has none.
    const auto isInEndZone = [&](int node) {
        return node < BridgingRowNode(model, input, chord, grades.ChordTransitionPinLeft) ||
               node > BridgingRowNode(model, input, chord, grades.ChordTransitionPinRight);
    };
    for (int node : chordNodes(model, input, chord)) {
        NodeChordRow[node] = grades.MultiGradeChord && isInEndZone(node) ? grades.DataEnd : grades.DataMain;
    }
}

std::optional<int> DefaultGradeTransitionPin(const TrussModel& model, const TrussInput& input, Chord chord,
                                             End side) {
    if (!IsMeshValid(model, input)) return std::nullopt;
    const std::optional<int> near = FindMemberAtSupport(model, input, MemberGroup::chord, chord, side);
    const std::optional<int> far = FindMemberAtSupport(model, input, MemberGroup::chord, chord, other(side));
    if (!near || !far) return std::nullopt;

    // The pin lies two nodes inward of the end member. From the left, with end members on nodes 3
    // to 5 and 21 to 23, it is 7 and may go as far as 23 - 4 = 19. Were the far member on 7 to 9,
    // the limit would be 5, and the outer node 3 is taken instead.
    const int toNextPin = 2 * inward(side);
    const int pin = model.MemberNodes[*near].at(other(side)) + toNextPin;
    const int innermost = model.MemberNodes[*far].at(other(side)) - 2 * toNextPin;
    const bool hasRoom = (innermost - pin) * inward(side) >= 0;
    return PanelPointNumber(model, input, chord, hasRoom ? pin : model.MemberNodes[*near].at(side));
}

}  // namespace trelvapi
