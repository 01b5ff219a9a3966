/*
 * Gathers what the checks need to know of a design case: the strength factors per grade, the
 * method for compressed chords, and the pins to visit. The factor tables count from 1, by grade
 * and then by case. compressionMethod settles the code in a fixed order, so a special case can
 * replace it before it is tested for being known.
 */
#include "CaseValues.h"

#include "truss/loads/CheckFactors.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

Table<Table<StrengthFactors>> strengthFactors(const LoadContext& context, const AnalysedLayout& analysed) {
    const Table<ChordMaterialRow>& grades = context.properties.ChordMaterialTable;
    Table<Table<StrengthFactors>> factors;
    for (int grade = 1; grade <= grades.last(); ++grade) {
        // Does not depend on the case, so one value serves the whole row of a grade.
        const double lengthEffect =
            LengthEffectFactor(grades[grade], context.input.Profile, context.job.chords.DesignSpan);
        auto inCases = Table<StrengthFactors>::withRows(analysed.cases.DesignCaseCount());
        for (int designCase = 1; designCase <= inCases.last(); ++designCase) {
            const TrussLoadGroup& group = analysed.groupOf(designCase);
            inCases[designCase] = {.duration = analysed.cases.uncappedDurationFactor(designCase),
                                   .cappedDuration = analysed.cases.LoadDurationFactor(designCase),
                                   .repetitive = RepetitiveFactor(context.properties, grade, group),
                                   .spacing = SpacingFactor(group),
                                   .lengthEffect = lengthEffect};
        }
        factors.add(std::move(inCases));
    }
    return factors;
}

CompressionMethod compressionMethod(const CheckContext& context, int designCase, TextId whenUnknown) {
    using enum CompressionMethod;
    const auto asked = static_cast<CompressionMethod>(context.parameters.CompressionChordAnalysis);
    // Comes first, so interaction also holds for the safe load case and radius pitched trusses.
    if (asked == interaction) return asked;
    // Any other code becomes nds2005 here, even one that is unknown and would throw below.
    if (designCase == context.cases.SafeLoadCheckCase ||
        context.input.Profile == TrussProfile::radiusPitched) {
        return nds2005;
    }
    if (asked == panelTable || asked == tableAndNds2005)
        return context.properties.TarrowPanelTable ? asked : nds2005;
    if (asked != nds2001 && asked != nds2005) throw engineError(context.services, whenUnknown);
    return asked;
}

std::vector<int> ordinaryPins(const CheckContext& context, Chord chord) {
    std::vector<int> nodes = pinsOf(context.model, context.input, chord);
    std::erase_if(nodes,
                  [&](int node) { return context.cases.NodeKind[node] != PanelPointCheckKind::ordinary; });
    return nodes;
}

}  // namespace trelvapi
