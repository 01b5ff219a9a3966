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

// Finds the case with the largest value, which is never negative; of equal ones the first, and 0 without any.
template <class ValueInCase>
int findGoverningCase(const LoadCaseTables& cases, ValueInCase valueIn) {
    int governing = 0;
    double largest = -1;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const double value = finiteValue(valueIn(designCase));
        if (value <= largest) continue;
        largest = value;
        governing = designCase;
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

// The largest ratio of all cases; `governing` keeps the case.
template <class RatioInCase>
double governingRatio(const LoadCaseTables& cases, RatioInCase ratioIn, int& governing) {
    governing = findGoverningCase(cases, ratioIn);
    return ratioIn(governing);
}

}  // namespace trelvapi
