// The steps from the analysis cases to the design cases, in the order in which they run.
#pragma once
#include <algorithm>
#include <vector>

#include "LayoutAnalysis.h"
#include "truss/loads/MemberLoads.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

// The analysis cases that count at all in each design case, in their order.
using CaseMultipliers = Table<std::vector<CaseMultiplier>>;

// Finds what loads each panel, and also puts the axial force of each chord member's middle in the results.
PanelVectorTables BuildPanelVectors(const LoadContext& context, const MemberLoadTables& loads,
                                    AnalysisResults& results);

// Lists the design cases with their factors.
void ListDesignCases(const LoadContext& context, const LoadFactorTables& factors, AnalysedLayout& layout);
void SetPanelPointCheckKinds(const LoadContext& context, LoadCaseTables& cases);

// The reactions come with the multipliers, as those of the clips' couples depend on them.
CaseMultipliers combineReactions(AnalysedLayout& layout);
void addSupportFaces(const LoadContext& context, const AnalysedLayout& layout, CaseMultipliers& multipliers);
void combineForces(const LoadContext& context, const CaseMultipliers& multipliers, AnalysedLayout& layout);
void applyTensionRule(const LoadContext& context, AnalysedLayout& layout);
void setCeilingFlags(const LoadContext& context, const CaseMultipliers& multipliers, AnalysedLayout& layout);
void AddAnywhereLoads(const LoadContext& context, const CaseMultipliers& multipliers, AnalysedLayout& layout);

void setDurationFactors(const LoadContext& context, AnalysedLayout& layout);
void ComputeCamber(const LoadContext& context, const RunLoads& run, AnalysedLayout& layout);
void BuildCheckTables(const LoadContext& context, AnalysedLayout& layout);

// What the steps share

constexpr double heaviestCeiling = 1.68;  // lb/in
constexpr double lightestCeiling = 0.01;  // psi

// How much of the ceiling's load is not held against the bottom chord that it bends, in lb/in.
inline double ceilingLoad(const LoadContext& context, const AnalysedLayout& layout, int designCase) {
    const double perArea = context.parameters.BaseLoads.BCDeadLoad;
    if (perArea < lightestCeiling) return 0;
    return std::min(heaviestCeiling, layout.groupOf(designCase).LoadGroupOCSpacing * perArea);
}

// A chord member's neighbour toward an end of the chord. The apex member of a scissors truss is no panel.
inline int panelBeside(const TrussModel& model, int member, End side) {
    const int next = member - inward(side);
    return next == model.ScissorsApexMember ? next - inward(side) : next;
}

// A chord member with its two neighbours, as far as they lie within `limits`.
inline ByEnd<int> withNeighbours(const TrussModel& model, int member, ByEnd<int> limits) {
    return {std::max(panelBeside(model, member, End::left), limits[End::left]),
            std::min(panelBeside(model, member, End::right), limits[End::right])};
}

// The modulus for deflections: the series' own, unless the chords were analysed as softer.
inline double deflectionModulus(const Properties& properties, const AnalysisResults& results) {
    return std::min(properties.Series.ChordDeflectionE, results.LowestChordModulus);
}

// What all pins of an end carry.
inline double verticalAt(const ChordIndexTables& index, End end, const SupportForces& reactions) {
    const ByEnd<int> supports = SupportSlotRange(index, end);
    double sum = 0;
    for (int support = supports[End::left]; support <= supports[End::right]; ++support)
        sum += reactions[support].vertical;
    return sum;
}

// The whole vertical load of an analysis case.
inline double carriedLoad(const SupportForces& reactions) {
    double sum = 0;
    for (const SupportForce& reaction : reactions) sum += reaction.vertical;
    return sum;
}

}  // namespace trelvapi
