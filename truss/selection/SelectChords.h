// The grade of each chord node, as a row of the chord material table. A later row is cheaper and weaker.
#pragma once
#include "LayoutUse.h"
#include "SelectionContext.h"
#include "truss/checks/MemberDesignTables.h"

namespace trelvapi {

// Runs every check of the chord's pins and panels.
void CheckChordSegments(const CheckContext& context, MemberDesignTables& tables, Chord chord);

// Gives every node the grade that its chord starts from.
void SeedChordGrades(const CheckContext& context, MemberDesignTables& tables);

// Checks the seeded chords. In a final layout they get the cheapest grades that carry them instead, and the
// tables are good for holdMaterials only.
void SelectChords(const SelectionContext& context, MemberDesignTables& tables);

// Takes a grade that SelectChords gave one step back, at all its nodes, where a pin, panel or end piece is
// overloaded in it. The end pieces go by their ChordExtensionResults.
bool stepBackOverloadedGrade(const SelectionContext& context, MemberDesignTables& tables,
                             const LayoutUse& use, Chord chord);

}  // namespace trelvapi
