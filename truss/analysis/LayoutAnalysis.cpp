/*
 * Takes a layout from its list of loads through the frame analysis to design cases and the tables
 * that later checks read. Each step fills a part of the layout that following steps use, so their
 * order matters.
 */
#include "LayoutAnalysis.h"

#include "LoadArrangements.h"
#include "LoadCaseSteps.h"
#include "SafeLoadCheck.h"
#include "VaryingLoads.h"
#include "truss/loads/LoadGroups.h"
#include "truss/loads/MemberLoads.h"

namespace trelvapi {

namespace {

void CombineAnalysisCases(const LoadContext& context, AnalysedLayout& layout) {
    // These multipliers say how much of each analysis case a design case holds. Support faces may
    // still change them, so forces are combined only afterwards.
    CaseMultipliers multipliers = combineReactions(layout);
    addSupportFaces(context, layout, multipliers);
    combineForces(context, multipliers, layout);
    applyTensionRule(context, layout);
    setCeilingFlags(context, multipliers, layout);
    layout.varying = varyingCases(context, layout, multipliers);
    AddAnywhereLoads(context, multipliers, layout);
    widenDeflections(context, layout.varying, layout);
}

void BuildLoadCases(const LoadContext& context, const RunLoads& run, AnalysedLayout& layout) {
    ListDesignCases(context, run.factors, layout);
    SetPanelPointCheckKinds(context, layout.cases);
    CombineAnalysisCases(context, layout);
    AddSafeLoadCase(context, layout);
    // Needs both the varying cases and the safe load case, so it stands after the two steps that
    // may add them.
    layout.AwaitsArrangements = !layout.varying.empty() || layout.cases.SafeLoadCheckCase;
    setDurationFactors(context, layout);
    ComputeCamber(context, run, layout);
    BuildCheckTables(context, layout);
}

}  // namespace

AnalysedLayout analyseLayout(const LoadContext& context, const RunLoads& run,
                             const AnalysisMaterials& materials) {
    AnalysedLayout layout;
    layout.index = context.index;
    layout.loadList = BuildTrussLoadList(context, run.groups);
    layout.loads = BuildMemberLoads(context, layout.loadList);
    // Only this step sees the materials; the loads before it do not depend on them.
    layout.results = RunAnalysis(context.model, context.input, context.properties, materials, layout.loads);
    layout.panels = BuildPanelVectors(context, layout.loads, layout.results);
    BuildLoadCases(context, run, layout);
    return layout;
}

}  // namespace trelvapi
