/*
 * Chooses a lumber grade for each chord and writes it, node by node, as a row of the chord
 * material table; higher rows are cheaper. SelectChords either just checks the grades that are
 * set, or tries others: one for the whole chord, or a centre grade with cheaper ends through
 * bestGradeZones. Each trial writes its row into NodeChordRow, runs the checks and reads their
 * records, so the tables are working storage that a trial overwrites. Afterwards
 * stepBackOverloadedGrade can take back a choice that proves too weak.
 */
#include "SelectChords.h"

#include <algorithm>

#include "ChordNodes.h"
#include "GradeSearch.h"
#include "truss/checks/PanelChecks.h"
#include "truss/checks/PinChecks.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// The grades of group 50 are only ever taken when they are asked for.
bool mayBeChosen(const CheckContext& context, int row) {
    return !IsChordIndexGroup50(context.properties.ChordMaterialTable[row].ChordMaterialID);
}

// A row with the id 0 is no lumber.
int centreRow(const CheckContext& context) {
    return context.properties.ChordMaterialTable[1].ChordMaterialID == 0 ? 2 : 1;
}

// Only this chord's nodes are written, with its ends and virtual nodes. For a whole chord the two
// rows are equal, so it does not matter that its centre nodes are unset.
void setGrades(const CheckContext& context, MemberDesignTables& tables, Chord chord,
               const GradeZones& zones) {
    for (int node : chordNodes(context.model, context.input, chord))
        tables.NodeChordRow[node] = zones.rowAt(node);
}

// Sums up the records that the last checks left, so these must have run with the grade in
// question. RowRatio leaves out the bearing and grain checks of the pins, which count only in
// NodeRatio.
GradeTrial trialOf(const TrussModel& model, const MemberDesignTables& tables, Chord chord) {
    GradeTrial trial{.NodeRatio = Table<double>::withRows(model.NodeCount)};
    for (int node : chordPins(model, chord)) {
        const PanelPointRecord& pin = tables.PanelPointDesign[node];
        trial.RowRatio = std::max(trial.RowRatio, pin.sectionRatio());
        trial.NodeRatio[node] =
            std::max({pin.sectionRatio(), pin.PinBearingRatio, pin.CrossGrainRatio, pin.ParallelGrainRatio});
    }
    // The pieces beyond the last pins are skipped. A panel counts at both of its pins: one with
    // 1.1 between the nodes 9 and 11 raises both to at least 1.1, so a centre that is to relieve
    // it must hold both.
    for (int member = model.firstMember(chord) + 1; member < model.lastMember(chord); ++member) {
        const ChordMemberRecord& panel = tables.ChordMemberDesign[member];
        const double ratio = panel.largestRatio();
        trial.RowRatio = std::max(trial.RowRatio, ratio);
        for (End end : bothEnds) {
            double& atPin = trial.NodeRatio[model.MemberNodes[member].at(end)];
            atPin = std::max(atPin, ratio);
        }
    }
    return trial;
}

// Whether the panels and the net sections carry the chord's loads in this grade.
bool isCarriedBy(const CheckContext& context, MemberDesignTables& tables, Chord chord, int row) {
    // The row stays set after the call, even if it fails.
    setGrades(context, tables, chord, GradeZones::wholeChord(row));
    CheckPins(context, tables, chord);
    CheckPanels(context, tables, chord);
    return trialOf(context.model, tables, chord).RowRatio <= 1;
}

void SubstituteChordGrade(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    int kept = tables.ChordMaterialBySide[chord];
    // If the given grade already fails, a cheaper one is not tried, and the given one remains set.
    if (!isCarriedBy(context, tables, chord, kept)) return;
    for (int row = kept + 1; row <= context.properties.ChordMaterialTable.last(); ++row) {
        if (!mayBeChosen(context, row)) continue;
        // The first failure ends the search. With row 2 given, row 3 passing and row 4 failing,
        // row 3 is kept.
        if (!isCarriedBy(context, tables, chord, row)) break;
        kept = row;
    }
    // A failed trial has left its own row at the nodes, so the kept one is written again. The
    // check records remain those of the last row tried.
    setGrades(context, tables, chord, GradeZones::wholeChord(kept));
}

GradedChord gradedChord(const CheckContext& context, Chord chord) {
    const TrussModel& model = context.model;
    const ChordMaterialRow& centre = context.properties.ChordMaterialTable[centreRow(context)];
    GradedChord graded{.members = {},
                       .extension = context.properties.ExtendCenterGrade,
                       .shortestCentre = centre.MinimumCenterLength,
                       .longestCentre = centre.MaximumCenterLength};
    // Both end pieces must be included: the search takes the first pin from the end of the first
    // member and the last pin from the start of the last.
    for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
        graded.members.push_back({model.MemberNodes[member], model.MemberLength[member]});
    }
    return graded;
}

void SelectMultiGradeChord(const SelectionContext& context, MemberDesignTables& tables, Chord chord) {
    const int rows = context.properties.ChordMaterialTable.last();
    const auto tryRow = [&](int row) {
        setGrades(context, tables, chord, GradeZones::wholeChord(row));
        CheckChordSegments(context, tables, chord);
        return trialOf(context.model, tables, chord);
    };
    // The search takes an unbroken range of rows, so a last row of group 50 is left out by ending
    // one row sooner.
    const GradesToTry grades{centreRow(context), mayBeChosen(context, rows) ? rows : rows - 1, tryRow};
    // The search tries rows in an order of its own and may end on any of them; only this call sets
    // the grades that it chose.
    setGrades(context, tables, chord,
              bestGradeZones(gradedChord(context, chord), grades, context.ratioLimit()));
}

// The cheapest grade that has an overloaded pin, panel or end piece; 0 for none.
int overloadedRow(const SelectionContext& context, const MemberDesignTables& tables, const LayoutUse& use,
                  Chord chord) {
    const TrussModel& model = context.model;
    int row = 0;
    const auto note = [&](int node, double percent) {
        // Taking the largest row puts the blame on the cheapest grade involved. A panel between a
        // node of row 1 and one of row 3 counts for row 3.
        if (percent > context.control.DesignCapacityLimit) row = std::max(row, tables.NodeChordRow[node]);
    };
    for (int node : chordPins(model, chord)) {
        note(node, std::max({use.PinPercent[node], use.PinBearingPercent[node], use.CrossGrainPercent[node],
                             use.ParallelGrainPercent[node]}));
    }
    // Unlike in trialOf, the end pieces take part here.
    for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
        for (End end : bothEnds) note(model.MemberNodes[member].at(end), use.PanelPercent[member]);
    }
    for (End end : bothEnds) {
        const std::optional<ExtensionRatios>& piece = tables.ChordExtensionResults[chord][end];
        if (piece)
            note(ChordEndPanelPoint(model, EndChordToCode(chord, end)),
                 100 * std::max(piece->MomentRatio, piece->ShearRatio));
    }
    return row;
}

}  // namespace

// A trial of a chord with two grades needs this full set, since its node ratios draw on all five
// checks. SubstituteChordGrade runs only the two that RowRatio reads.
void CheckChordSegments(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    CheckPinBearings(context, tables, chord);
    CheckCrossGrainBending(context, tables, chord);
    CheckPins(context, tables, chord);
    CheckPanels(context, tables, chord);
    CheckParallelToGrain(context, tables, chord);
}

// Gives each node a starting row. SelectChords leaves it in place for a chord that has neither two
// grades nor a substitute.
void SeedChordGrades(const CheckContext& context, MemberDesignTables& tables) {
    for (Chord chord : bothChords) {
        setGrades(context, tables, chord, GradeZones::wholeChord(tables.ChordMaterialBySide[chord]));
    }
}

void SelectChords(const SelectionContext& context, MemberDesignTables& tables) {
    if (!context.control.FixedLayoutDesigned) {
        for (Chord chord : bothChords) CheckChordSegments(context, tables, chord);
        return;
    }
    if (context.properties.ChordMaterialTable.size() <= 1) return;
    for (Chord chord : bothChords) {
        // This bars only the substitution; a top chord with two grades is still searched.
        const bool isFixed = chord == Chord::top && seriesRules(context.input.Series).onlyLvl;
        if (context.input.MultiGradeChord[chord]) {
            SelectMultiGradeChord(context, tables, chord);
        } else if (context.properties.Series.SubstituteChordMaterial && !isFixed) {
            SubstituteChordGrade(context, tables, chord);
        }
    }
}

bool stepBackOverloadedGrade(const SelectionContext& context, MemberDesignTables& tables,
                             const LayoutUse& use, Chord chord) {
    // The grade that may not be passed on the way back: the centre grade, or the one given for the
    // chord.
    const int strongest =
        context.input.MultiGradeChord[chord] ? centreRow(context) : tables.ChordMaterialBySide[chord];
    const int overloaded = overloadedRow(context, tables, use, chord);
    if (overloaded <= strongest) return false;

    // Steps one row toward the stronger grades and on past group 50, but no further than the
    // strongest. From row 4 that is row 3, or row 2 if row 3 belongs to the group.
    int row = overloaded - 1;
    while (row > strongest && !mayBeChosen(context, row)) --row;
    for (int node : chordNodes(context.model, context.input, chord)) {
        // Nodes with another row keep it, so a sound centre is unaffected when the ends step back.
        if (tables.NodeChordRow[node] == overloaded) tables.NodeChordRow[node] = row;
    }
    return true;
}

}  // namespace trelvapi
