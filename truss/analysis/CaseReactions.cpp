// What each analysis case counts in each design case, and the reactions that follow.
#include "LoadCaseSteps.h"
#include "truss/loads/MemberLoads.h"

namespace trelvapi {

namespace {

// Turns endPieceType round: gives the end whose piece the type stands for, or nothing for any
// other type. isReduced uses it to recognise end pieces, and combineReactions to keep them off the
// frame.
std::optional<End> endOfPiece(AnalysisType type) {
    for (End end : bothEnds) {
        if (type == endPieceType(end)) return end;
    }
    return std::nullopt;
}

// Whether the pattern reduces the load of an analysis case. A roaming load stands where the pattern leaves
// the whole load on the truss.
bool isReduced(const AnalysisCase& analysed, Pattern pattern) {
    // This test comes before the pattern, so a linked case keeps its full share under every
    // pattern.
    if (analysed.Link) return false;
    const bool left = analysed.CaseType == AnalysisType::leftCantilever;
    const bool right = analysed.CaseType == AnalysisType::rightCantilever;
    switch (pattern) {
        case Pattern::cantileversReduced:
            return left || right;
        case Pattern::leftCantileverReduced:
            return left;
        case Pattern::rightCantileverReduced:
            return right;
        case Pattern::spanReduced:
            // The dead load of an end piece stays whole here, while its other classes are reduced
            // along with the span.
            return analysed.CaseType == AnalysisType::span ||
                   (endOfPiece(analysed.CaseType) && analysed.CaseClass != LoadClass::dead);
        default:
            return false;
    }
}

// A class counts from the first design case of its group that it governs; without one, in none.
std::vector<CaseMultiplier> multipliersOfGroup(const AnalysedLayout& layout, int designCase) {
    const LoadCaseTables& cases = layout.cases;
    const DesignCase& row = cases.DesignCases[designCase];
    ByLoadClass<bool> counts;
    // Walks back from this design case to the start of its group, so the rows of a group must
    // stand together and in order. If cases 4, 5 and 6 form a group and govern dead, live and a
    // third class, case 5 counts dead and live, but not the third.
    for (int k = designCase; k >= 1 && cases.DesignCases[k].GroupPosition == row.GroupPosition; --k)
        counts[cases.DesignCases[k].GoverningLoadClass] = true;

    std::vector<CaseMultiplier> multipliers;
    multipliers.reserve(static_cast<std::size_t>(layout.loads.AnalysisCaseCount()));
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        if (analysed.CaseGroup != row.GroupPosition || !counts[analysed.CaseClass]) continue;
        // Three weights build on each other. With a ReducedShare of 0.5, a combination factor of
        // 0.75 and a load factor of 1.6, entered is 0.5, share is 0.375 and the factored
        // multiplier is 0.6.
        const double entered = isReduced(analysed, row.PatternNumber) ? cases.ReducedShare : 1;
        const double share = cases.CaseCombinationFactors[designCase][analysed.CaseClass] * entered;
        // A combination factor of 0 also keeps the load out of the service sums, although those
        // weigh by entered alone.
        if (share == 0) continue;
        multipliers.push_back(
            {number, share * cases.CaseLoadFactors[designCase][analysed.CaseClass], share, entered});
    }
    return multipliers;
}

void addTo(SupportForce& sum, const SupportForce& force, double factor) {
    sum.horizontal += force.horizontal * factor;
    sum.vertical += force.vertical * factor;
}

// Sums the same support forces under three weights: design with all factors, deflecting without
// the load factor, and service with only the reduction of the pattern.
struct CaseReactions {
    SupportForces design;
    SupportForces deflecting;  // what the clips' couples bend the frame with
    SupportForces service;

    void add(int support, const SupportForce& force, const CaseMultiplier& multiplier) {
        addTo(design[support], force, multiplier.factored);
        addTo(deflecting[support], force, multiplier.unfactored);
        addTo(service[support], force, multiplier.entered);
    }
};

// Loads on an end piece go to the single pin of that end alone.
void addEndPiece(const AnalysedLayout& layout, End end, const CaseMultiplier& multiplier,
                 CaseReactions& sums) {
    // Every reaction row of the piece's analysis case lands in this one slot, whichever row it
    // comes from.
    const int support = SupportSlotRange(layout.index, end)[End::left];
    for (const SupportForce& force : layout.results.Reaction[multiplier.analysisCase])
        sums.add(support, force, multiplier);
}

// A couple's multiplier is the vertical reaction at its support, not a share of a load: 1200 in
// design and 1000 in deflecting give 1200 factored and 1000 unfactored. The reactions must
// therefore be summed in full before this runs.
void addClipCouples(const MemberLoadTables& loads, const CaseReactions& reactions,
                    std::vector<CaseMultiplier>& multipliers) {
    for (int number = 1; number <= loads.AnalysisCaseCount(); ++number) {
        if (const std::optional<int> support = loads.AnalysisCases[number].coupleSupport()) {
            multipliers.push_back(
                {number, reactions.design[*support].vertical, reactions.deflecting[*support].vertical});
        }
    }
}

}  // namespace

CaseMultipliers combineReactions(AnalysedLayout& layout) {
    CaseMultipliers all;
    for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
        // sums takes every load, ofFrame only those that act on the frame itself. The couples are
        // scaled from ofFrame, so the load of an end piece reaches the reactions but bends nothing
        // in the frame.
        CaseReactions sums, ofFrame;
        std::vector<CaseMultiplier> onFrame;
        for (const CaseMultiplier& multiplier : multipliersOfGroup(layout, designCase)) {
            const AnalysisType type = layout.loads.AnalysisCases[multiplier.analysisCase].CaseType;
            if (const std::optional<End> end = endOfPiece(type)) {
                addEndPiece(layout, *end, multiplier, sums);
                // Skipping the rest also leaves the end piece out of the multipliers that are
                // returned.
                continue;
            }
            onFrame.push_back(multiplier);
            for (int support = 1; support <= mostSupports; ++support) {
                const SupportForce& force = layout.results.Reaction[multiplier.analysisCase][support];
                sums.add(support, force, multiplier);
                ofFrame.add(support, force, multiplier);
            }
        }
        // Runs after the loop because it needs the finished ofFrame. It only appends multipliers;
        // the sums recorded below do not change with the couples.
        addClipCouples(layout.loads, ofFrame, onFrame);
        all.add(std::move(onFrame));
        layout.cases.DesignReactions.add(sums.design);
        layout.cases.EndReactions.add({verticalAt(layout.index, End::left, sums.design),
                                       verticalAt(layout.index, End::right, sums.design)});
        layout.cases.ServiceReactions.add(sums.service);
    }
    return all;
}

}  // namespace trelvapi
