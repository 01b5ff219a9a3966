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

// The largest value that a design case gives, and the first case that gives it.
struct GoverningCase {
    int number = 0;
    double largest = -1;  // no value of a case is negative

    void look(int designCase, double value) {
        if (finiteValue(value) <= largest) return;
        number = designCase;
        largest = value;
    }
    // Error 9 without any case: a part that was not checked is not one that holds.
    double value() const {
        if (number == 0) throwOutOfBounds(number, 1, 0);
        return largest;
    }
};

template <class ValueInCase>
GoverningCase findGoverningCase(const LoadCaseTables& cases, ValueInCase valueIn) {
    GoverningCase governing;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase)
        governing.look(designCase, valueIn(designCase));
    return governing;
}

// The same in both senses at once.
template <class ValuesInCase>
BySense<GoverningCase> findGoverningCases(const LoadCaseTables& cases, ValuesInCase valuesIn) {
    BySense<GoverningCase> governing;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        const BySense<double> values = valuesIn(designCase);
        for (Sense sense : bothSenses) governing[sense].look(designCase, values[sense]);
    }
    return governing;
}

// Asks for each set of forces that may act together on a panel or pin of a chord, with their sense: first
// what the case has of itself, then what it comes to while loads stand elsewhere or are absent.
template <class Visit>
void forEachActions(const BySense<double>& forces, const BySense<double>& bending, double boosted,
                    std::span<const ChordActions> further, Visit visit) {
    for (Sense sense : bothSenses) {
        if (forces[sense] != 0 || bending[sense] != 0)
            visit(sense, ForceAndMoment{forces[sense], bending[sense]}, boosted);
    }
    for (const ChordActions& actions : further) {
        visit(ForceSense(actions.force), ForceAndMoment{std::abs(actions.force), actions.bending},
              actions.boosted);
    }
}

}  // namespace trelvapi
