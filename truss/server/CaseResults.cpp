/*
 * Turns the analysed load cases into the reactions, deflections and uplifts that the client reads.
 * Each design case but the safe load's gets one value for its supports and one for each of three
 * spans, and the uplifts follow once for the whole truss. The per-case values, the largest
 * deflections and the alternate check share one routine, which widens a range node by node, so
 * they agree on sign and on the nodes measured. All of it reads the run's analysed cases and
 * changes nothing in them.
 */
#include "CaseResults.h"

#include <algorithm>
#include <vector>

#include "truss/analysis/SupportReactions.h"

namespace trelvapi {
namespace {

// Looked up by the design's own load class, so the entries must stay in the order of LoadClass.
constexpr ByLoadClass<mirevo::LoadClass> clientClasses{mirevo::LC_Dead, mirevo::LC_Floor, mirevo::LC_Snow,
                                                       mirevo::LC_Roof, mirevo::LC_Wind,  mirevo::LC_Seismic};

// The nodes by which a span's deflection is measured; none for an overhang that is not there.
std::vector<int> nodesOfSpan(const DesignContext& context, int span) {
    std::vector<int> nodes;
    // The main span takes every second node of its range: 3 to 9 gives 3, 5, 7 and 9. Another span
    // number is read as an End, so the client's numbers for the overhangs must match the values of
    // End.
    if (span == mirevo::Loc_MainSpan) {
        const ByEnd<int> range = DeflectionNodeRange(context.run.mesh.model, context.job.input);
        for (int node = range[End::left]; node <= range[End::right]; node += 2) nodes.push_back(node);
    } else if (const std::optional<int> tip = context.run.deflections.CantileverTipNodes[End{span}]) {
        nodes.push_back(*tip);
    }
    return nodes;
}

template <class Deflections>
void widenDeflections(const DesignContext& context, int designCase, int span, Deflections& value) {
    // Stretches the range already in the value and does not reset it, so one value can gather
    // several nodes and cases. Starting from 0, nodes at 0.30 and -0.05 leave 0.30 as the positive
    // and -0.05 as the negative extreme. A span without nodes leaves the value as it was.
    const LoadCaseTables& cases = context.run.analysed.cases;
    const auto widen = [&](auto& largest, auto& smallest, double deflection) {
        largest[span] = std::max(largest[span], deflection);
        smallest[span] = std::min(smallest[span], deflection);
    };
    for (const int node : nodesOfSpan(context, span)) {
        const double total = -cases.PanelPointResults[designCase][node].Deflection;
        // The analysis has the opposite sign, hence both minuses. Live is what remains of the
        // total: 0.50 with 0.20 dead gives 0.30. Without a dead deflection the whole total counts
        // as live.
        const double dead = -deadDeflection(cases, designCase, node).value_or(0);
        widen(value.TotalLoadDeflectionPos, value.TotalLoadDeflectionNeg, total);
        widen(value.LiveLoadDeflectionPos, value.LiveLoadDeflectionNeg, total - dead);
    }
}

void writeReactions(const AnalysedLayout& analysed, int designCase, mirevo::PatternDesignValue& value) {
    for (const End end : bothEnds) {
        const EndReaction reaction = reactionInCase(analysed, end, designCase, false);
        value.ReactionTotal[numberOf(end)] = reaction.Value;
        value.ReactionLive[numberOf(end)] = reaction.Remainder;
    }
}

void writeDesignCase(const DesignContext& context, int designCase,
                     mirevo::LoadCombinationDesignValue& value) {
    const AnalysedLayout& analysed = context.run.analysed;
    const DesignCase& row = analysed.cases.DesignCases[designCase];
    value.LoadComboID = row.LoadCombinationID;
    value.LoadDurationClass = clientClasses[row.GoverningLoadClass];
    value.LoadGrp = analysed.groupOf(designCase).LoadGroup;
    value.LoadGroupLabel = analysed.groupOf(designCase).LoadGroupComment;

    // A pattern number below full is reported as full, and the supports and spans of the case
    // carry the same number.
    const int pattern = numberOf(std::max(row.PatternNumber, Pattern::full));
    mirevo::PatternDesignValue& supports = *value.AddSupportDesignValue();
    supports.PatternType = pattern;
    writeReactions(analysed, designCase, supports);
    // Values are added in this order, also for an overhang that is not there, so each case has
    // three of them.
    for (const int span : {mirevo::Loc_LeftCant, mirevo::Loc_RighCant, mirevo::Loc_MainSpan}) {
        mirevo::PatternDesignValue& ofSpan = *value.AddSpanDesignValue();
        ofSpan.PatternType = pattern;
        widenDeflections(context, designCase, span, ofSpan);
    }
}

void writeUplift(const AnalysedLayout& analysed, mirevo::Output& output) {
    for (const End end : bothEnds) {
        const EndReaction uplift = netUplift(analysed, end);
        // An end without an uplift case keeps its entry untouched; otherwise the class is that of
        // the case which governs the uplift.
        if (!uplift.Case) continue;
        const LoadClass duration = analysed.cases.DesignCases[*uplift.Case].GoverningLoadClass;
        output.NetUplift[numberOf(end)] = {uplift.Value, clientClasses[duration]};
    }
}

}  // namespace

void writeDesignCases(const DesignContext& context, mirevo::Output& output) {
    const LoadCaseTables& cases = context.run.analysed.cases;
    // Design cases are counted from 1, so the count itself is a valid case.
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        if (designCase != cases.SafeLoadCheckCase)
            writeDesignCase(context, designCase, *output.AddLoadCombinationDesignValue());
    }
    writeUplift(context.run.analysed, output);
}

mirevo::TrussDeflections largestDeflections(const DesignContext& context) {
    const LoadCaseTables& cases = context.run.analysed.cases;
    mirevo::TrussDeflections largest;
    for (int designCase = 1; designCase <= cases.DesignCaseCount(); ++designCase) {
        if (designCase == cases.SafeLoadCheckCase) continue;
        // One value serves all cases, so the positive and negative extremes of a span may come
        // from different cases.
        for (const int span : {mirevo::Loc_LeftCant, mirevo::Loc_RighCant, mirevo::Loc_MainSpan})
            widenDeflections(context, designCase, span, largest);
    }
    return largest;
}

double alternateDeflection(const DesignContext& context) {
    const std::optional<int> designCase = context.run.analysed.cases.LiveDeflectionCase;
    if (!designCase) return 0;
    // A fresh value, so that only this one case counts. The total is returned, dead load included.
    mirevo::PatternDesignValue value;
    widenDeflections(context, *designCase, mirevo::Loc_MainSpan, value);
    return value.TotalLoadDeflectionPos[mirevo::Loc_MainSpan];
}

}  // namespace trelvapi
