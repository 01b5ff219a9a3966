// What every check takes from a design case, and the search for the case that governs.
#pragma once
#include <vector>

#include "CheckContext.h"
#include "MemberDesignTables.h"
#include "Ratios.h"
#include "truss/loads/CheckFactors.h"
#include "truss/services/TextId.h"

namespace trelvapi {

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

// Finds the largest value of all cases, which is never negative, and its case: of equal ones the first.
template <class ValueInCase>
double governingRatio(const LoadCaseTables& cases, ValueInCase valueIn, int& governing) {
    double largest = finiteValue(valueIn(1));
    governing = 1;
    for (int designCase = 2; designCase <= cases.DesignCaseCount(); ++designCase) {
        const double value = finiteValue(valueIn(designCase));
        if (value <= largest) continue;
        largest = value;
        governing = designCase;
    }
    return largest;
}

template <class ValueInCase>
int findGoverningCase(const LoadCaseTables& cases, ValueInCase valueIn) {
    int governing = 0;
    governingRatio(cases, valueIn, governing);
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

}  // namespace trelvapi
