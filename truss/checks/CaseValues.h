// What every check takes from a design case, and the search for the case that governs.
#pragma once
#include <vector>

#include "CheckContext.h"
#include "MemberDesignTables.h"
#include "Ratios.h"
#include "truss/loads/CheckFactors.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// The factors on the strength of a grade, which is a row of the chord material table, in one design case.
StrengthFactors strengthFactors(const CheckContext& context, int grade, int designCase);

// How compressed chords are checked, by the codes of CompressionChordAnalysis.
enum class CompressionMethod {
    panelTable = 0,
    interaction = interactionAnalysis,
    tableAndNds2005 = 2,  // the larger ratio of the two
    nds2001 = nds2001Analysis,
    nds2005 = nds2005Analysis,
};

// The method of a design case. The engine's error with that text for any other code.
CompressionMethod compressionMethod(const CheckContext& context, int designCase, TextId whenUnknown);

// The pins of a chord that the pin checks visit: not those at a ridge or in a flush clip.
std::vector<int> ordinaryPins(const CheckContext& context, Chord chord);

// Finds the cases with the largest value, which is never negative; of equal ones the first.
template <class ValueInCase>
GoverningCases findGoverningCases(const LoadCaseTables& cases, ValueInCase valueIn) {
    GoverningCases governing;
    ByLoadGroup<double> largest;
    for (int designCase = cases.DesignCaseCount(); designCase >= 1; --designCase) {
        const double value = finiteValue(valueIn(designCase));
        for (int group : {allGroups, cases.DesignCases[designCase].GroupPosition}) {
            if (group > lastGroupWithRow || value < largest[group]) continue;
            largest[group] = value;
            governing[group] = designCase;
        }
    }
    return governing;
}

// Asks for each set of forces that may act together on a panel or pin of a chord, in one sense: first what
// the case has of itself, then what it comes to while loads stand elsewhere or are absent.
template <class Visit>
void forEachActions(const ChordActions& own, std::span<const ChordActions> further, Sense sense,
                    Visit visit) {
    visit(own);
    for (const ChordActions& actions : further) {
        if (ForceSense(actions.force) == sense) visit(actions);
    }
}

// The largest ratio of all cases; `governing` keeps the cases.
template <class RatioInCase>
double governingRatio(const LoadCaseTables& cases, RatioInCase ratioIn, GoverningCases& governing) {
    governing = findGoverningCases(cases, ratioIn);
    return ratioIn(governing[allGroups]);
}

}  // namespace trelvapi
