// The checks of the chord grades: those that are asked for, or while the materials are locked those of the
// design.
#include <algorithm>

#include "Checks.h"
#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {
namespace {

constexpr int lvlRow = 1;  // of a double chord

// What the grades 50, 52 and 54 are approved for, and the analysis options that they cannot take.
constexpr int group50Codes[] = {1, 2, 4, 5};
constexpr int analysesWithoutGroup50[] = {0, 2};

// A row without an entry counts as not of the group. This also covers unlocked materials, for
// which CheckInputErrors leaves gradeIDs empty.
bool isGroup50Row(const Inspection& truss, int row) {
    return truss.gradeIDs.has(row) && IsChordIndexGroup50(truss.gradeIDs[row]);
}

// One chord of the group is enough. Locked materials name a row, which must first be turned into a
// grade ID through gradeIDs; the input's ChordIndex is such an ID already.
bool hasMainGradeOfGroup50(const Inspection& truss) {
    return std::ranges::any_of(bothChords, [&](Chord chord) {
        return truss.design.UserFixedMaterials
                   ? isGroup50Row(truss, truss.design.Materials.Chords[chord].DataMain)
                   : IsChordIndexGroup50(truss.input.ChordIndex[chord]);
    });
}

}  // namespace

void ChordIndex20Check(Inspection& truss) {
    if (!isDoubleChordSeries(truss.input.Series)) return;
    const auto asksForLVL = [&](Chord chord) {
        return truss.input.ChordIndex[chord] == lvlGradeOfDoubleChords;
    };
    // True for a mismatch in either direction: the LVL row locked where it is not asked for, or
    // another row where it is.
    const auto lockedOtherwise = [&](Chord chord) {
        return (truss.design.Materials.Chords[chord].DataMain == lvlRow) != asksForLVL(chord);
    };
    const auto rule = [&] {
        return replaceAll(truss.texts.sGetmessage(textLVLForBothChords), "<Series>", truss.input.SeriesText);
    };
    // At most one line is added. If both chords ask for LVL but the bottom is locked to row 2, the
    // requests agree, lockedOtherwise holds for the bottom, and the rule is given with the advice
    // to unlock the materials.
    if (asksForLVL(Chord::top) != asksForLVL(Chord::bottom)) {
        truss.add(rule());
    } else if (truss.design.UserFixedMaterials && std::ranges::any_of(bothChords, lockedOtherwise)) {
        truss.add(rule() + lineBreak + truss.texts.caption(textUnlockMaterials));
    }
}

void WetUseChordCheck(Inspection& truss) {
    const DesignParameterInput& parameters = truss.parameters;
    // Unlocked grades are judged by the main grade alone, for wet use or any reduction: a factor
    // of 0.9 in dry use is enough. Locked ones are judged for wet use, with the end grades
    // included.
    if (!truss.design.UserFixedMaterials) {
        const bool weakened = parameters.WetUse || parameters.WoodReductionFactor < 1;
        if (weakened && hasMainGradeOfGroup50(truss)) truss.add(textGradeOnlyDry);
        return;
    }
    const auto isOfGroup50 = [&](const ChordGradeRecord& grades) {
        return isGroup50Row(truss, grades.DataEnd) || isGroup50Row(truss, grades.DataMain);
    };
    if (parameters.WetUse && std::ranges::any_of(truss.design.Materials.Chords, isOfGroup50)) {
        truss.add(textLockedGradeNotForWetUse);
    }
}

void BuildingCodeChordCheck(Inspection& truss) {
    // The code must be in the list to pass: code 3 is not, so a main grade of the group adds a
    // line there.
    const bool approved = std::ranges::count(group50Codes, truss.project.ProjectBuildingCode) > 0;
    if (!approved && hasMainGradeOfGroup50(truss)) truss.add(textGradeNotInCode);
}

void ChordAnalysisOptionCheck(Inspection& truss) {
    // Works the other way round from the building codes, as this list names the options that are
    // refused.
    const bool barred =
        std::ranges::count(analysesWithoutGroup50, truss.parameters.CompressionChordAnalysis) > 0;
    if (barred && hasMainGradeOfGroup50(truss)) truss.add(textGradeNeedsOtherAnalysis);
}

}  // namespace trelvapi
