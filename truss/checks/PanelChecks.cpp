/*
 * Rates the chord panels between the end pieces for axial force with bending and for shear, over
 * all design cases, and finds how far apart their braces may be. SetPanelDesignData must run
 * first, because PanelCheck reads the kind and depth of a panel and the scissors code from the
 * tables. CheckPanels then builds a PanelCheck in the weaker grade for each sense, and writes
 * governing cases, ratios and unbraced lengths back. bottomBraceSpacing reads those compression
 * ratios, so it follows the check of the bottom chord.
 */
#include "PanelChecks.h"

#include <algorithm>

#include "CaseValues.h"
#include "PanelFormulas.h"
#include "PanelKinds.h"
#include "Tarrow.h"
#include "TextNumbers.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

// What the joint carries where two grades meet in a panel.
enum class FingerJoint { unlimited, lvl, lsl };

FingerJoint jointBetween(const ChordMaterialRow& one, const ChordMaterialRow& another) {
    // Compares addresses, not contents, so both arguments must be rows of the same table: a copy
    // of a row would count as another grade.
    if (&one == &another) return FingerJoint::unlimited;
    if (one.RepetitiveMemberID != Lumber::lvl && another.RepetitiveMemberID != Lumber::lvl) {
        return FingerJoint::unlimited;
    }
    // Reached only when at least one side is LVL. One grade of the group on either side is then
    // enough for the LSL limit.
    const bool strand =
        IsChordIndexGroup50(one.ChordMaterialID) || IsChordIndexGroup50(another.ChordMaterialID);
    return strand ? FingerJoint::lsl : FingerJoint::lvl;
}

double capacityOf(const ChordMaterialRow& grade, Sense sense) {
    // The capacity of the chord away from pins and routs. It serves only to rank two grades, not
    // to rate a panel.
    return (sense == Sense::compression ? grade.CompressionCapacity : grade.TensionCapacity)[noPin][0];
}

template <class Visit>
void forEachPanelLoad(const LoadCaseTables& cases, int designCase, int member, Visit visit) {
    // One case may yield several loads, in either sense: its own actions and the further ones that
    // may act instead. Callers must therefore keep the largest result or test each load, not
    // expect a single visit.
    forEachActions(cases.ChordAxialTable[designCase][member], cases.ChordBendingTable[designCase][member], 0,
                   furtherActions(cases.FurtherPanelActions, designCase, member),
                   [&](Sense sense, const ForceAndMoment& load, double) { visit(sense, load); });
}

// The checks of one panel in one grade.
class PanelCheck {
public:
    PanelCheck(const CheckContext& context, const MemberDesignTables& tables, int member, int grade)
        : context(context),
          tables(tables),
          member(member),
          grade(grade),
          design(tables.ChordMemberDesign[member]),
          support(supportBeside()),
          panel{context.properties, context.properties.ChordMaterialTable[grade],
                context.model.MemberLength[member], restraint(), context.parameters.WoodReductionFactor} {}

    double ratioUnder(const ForceAndMoment& load, int designCase, Sense sense, FingerJoint joint) const {
        // Bending without axial force is rated once, as tension: a moment of 400 with no force
        // gives 0 in compression and a ratio in tension.
        if (load.force == 0 && (load.moment == 0 || sense == Sense::compression)) return 0;
        const StrengthFactors& factors = context.strengths[grade][designCase];
        return sense == Sense::tension ? CheckTensionPanel(panel.grade, load, factors, tensionLimits(joint))
                                       : compressionRatio(designCase, load, factors);
    }

    // Whether the panel table gives the ratio in compression.
    bool isInPanelTable(int designCase) const {
        const CompressionMethod method = compressionMethod(context, designCase, textUnknownPanelAnalysis);
        if (method != CompressionMethod::panelTable && method != CompressionMethod::tableAndNds2005)
            return false;
        // One compressive load outside the table is enough to lose the case. Loads without force
        // need no entry, so a case with no compression counts as covered.
        bool isCovered = true;
        const StrengthFactors& factors = context.strengths[grade][designCase];
        forEachCompression(designCase, [&](const ForceAndMoment& load) {
            isCovered &= load.force == 0 || tableRatio(designCase, load.force, factors).has_value();
        });
        return isCovered;
    }

    // Lowers the lengths to what the forces of the panel allow.
    void limitUnbracedLengths(UnbracedLengths& lengths) const {
        // A panel that touches a bearing pin lowers the length of that support, any other the one
        // for the interior. The values only fall here, so they must start from an upper bound: one
        // that starts at 0 stays 0.
        double& least = support ? lengths.AtSupport[*support] : lengths.Interior;
        for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
            const double force = context.cases.forceInPanel(designCase, member, Sense::compression);
            least = std::min(least, MaximumUnbracedLength(panel, force, context.strengths[grade][designCase],
                                                          context.job.project.DesignMethodologyID,
                                                          context.job.chords.DesignSpan));
        }
    }

    // The panel table and the interaction formula know no braces: the column formula stands in for them.
    double largestBraceSpacing(int designCase, double limit) const {
        // Only a case rated by the 2001 method keeps that edition's formula. The others, table and
        // interaction included, use the later one, so the spacing rests on a formula that knows
        // the column's length.
        const bool asIn2001 =
            compressionMethod(context, designCase, textUnknownPanelAnalysis) == CompressionMethod::nds2001;
        // Starts from the whole span, which is also the answer for a case without compression.
        double least = context.job.chords.DesignSpan;
        forEachCompression(designCase, [&](const ForceAndMoment& load) {
            least = std::min(least, LargestBraceSpacing(panel, load, context.strengths[grade][designCase],
                                                        asIn2001 ? CheckPanelNDS2001Alt : CheckPanelNDS2001,
                                                        limit, context.job.chords.DesignSpan));
        });
        return least;
    }

private:
    template <class Visit>
    void forEachCompression(int designCase, Visit visit) const {
        forEachPanelLoad(context.cases, designCase, member, [&](Sense sense, const ForceAndMoment& load) {
            if (sense == Sense::compression) visit(load);
        });
    }

    std::optional<End> supportBeside() const {
        for (End end : bothEnds) {
            const MembersAtSupport& members = context.index.SupportMembers[end];
            // The panels on both sides of the bearing pin count, as each has one end on the
            // support.
            if (member == members.inner || member == members.outer) return end;
        }
        return std::nullopt;
    }

    Restraint restraint() const {
        // An end panel away from the support and an inner panel beside it have unlike ends, so
        // both restraints are tried. An end panel beside the support counts as Restraint::end, an
        // inner one away from it as Restraint::inner. PositionCode must be set before a PanelCheck
        // is made, as the constructor calls this.
        if (design.PositionCode == (support ? PanelKind::innerPanel : PanelKind::endPanel)) {
            return Restraint::weakerOfBoth;
        }
        return support ? Restraint::end : Restraint::inner;
    }

    double compressionRatio(int designCase, ForceAndMoment load, const StrengthFactors& factors) const {
        using enum CompressionMethod;
        const CompressionMethod method = compressionMethod(context, designCase, textUnknownPanelAnalysis);
        if (method == interaction) return CheckPanelNDS68(panel, load, factors);
        if (method == nds2001) return CheckPanelNDS2001Alt(panel, load, factors);
        if (method == nds2005) return CheckPanelNDS2001(panel, load, factors);

        // Two methods are left here. With panelTable the table's ratio stands alone where there is
        // one; otherwise the formula fills the gap, since an empty result counts as 0 in the
        // maximum. With the combined method the larger ratio governs: 0.60 by table and 0.72 by
        // formula give 0.72.
        const std::optional<double> byTable = tableRatio(designCase, load.force, factors);
        if (byTable && method == panelTable) return *byTable;
        return std::max(byTable.value_or(0), CheckPanelNDS2001(panel, load, factors));
    }

    std::optional<double> tableRatio(int designCase, double force, const StrengthFactors& factors) const {
        // Relies on the order of PanelKind: only endPanel and innerPanel, the two lowest, have a
        // table. Later kinds return no value rather than a ratio of 0, which would look like a
        // panel without load.
        if (design.PositionCode > PanelKind::innerPanel) return std::nullopt;
        const GroupDurationRecord& durations = context.analysed.groupOf(designCase).Durations;
        const auto duration =
            std::ranges::find(durations.Classes, context.cases.DesignCases[designCase].GoverningLoadClass,
                              &GroupLoadClass::ClassNumber);
        // Without a duration factor for the case's governing load class the table cannot be
        // entered, and the caller falls back on the formula.
        if (duration == durations.Classes.end()) return std::nullopt;

        const Properties& properties = context.properties;
        const PanelTable& table = *properties.TarrowPanelTable;
        // The force is that of the load being rated, while the uniform load is the design case's
        // own, also for further actions. The casts to float are written out because braces refuse
        // a narrowing conversion.
        const TarrowPanel loaded{
            .force = force,
            .uniformLoad = context.cases.MemberCaseResults[designCase][member].PanelUniformLoad,
            .depth = design.PanelDepth,
            .horizontalLength = horizontalLength(context.model, member),
            .camber = context.cases.CamberComputed,
            .designSpan = context.job.chords.DesignSpan,
            .duration = static_cast<float>(duration->ClassFactor),
            .deadLoadFraction = static_cast<float>(durations.DeadLoadFraction),
            .strengthFactor = factors.repetitive * properties.DesignMethodology.SoftConversionFactorForWood,
        };
        return CheckPanelTarrowTable(
            design.PositionCode == PanelKind::endPanel ? table.EndPanels : table.InnerPanels,
            properties.TarrowConstantTable[grade], loaded);
    }

    bool hasTensionConnector() const {
        if (context.input.Profile != TrussProfile::scissors) {
            return context.input.SpliceTensionConnector && member == context.model.SpliceMember;
        }
        const int code = tables.ScissorsPanelCode;
        // Any other code would silently choose a wrong range of panels below, so it stops the
        // check.
        if (code < 0 || code > 2) throw engineError(context.services, textUnknownScissorsPanels);
        const std::optional<int> apex = context.model.ScissorsApexMember;
        // With the apex at member 7, code 0 covers members 6 to 8, code 1 covers 6 to 9, and code
        // 2 covers 5 to 8. A scissors truss without an apex member has no connector.
        return apex && member >= *apex - (code == 2 ? 2 : 1) && member <= *apex + (code == 1 ? 2 : 1);
    }

    TensionLimits tensionLimits(FingerJoint joint) const {
        const DesignMethodologyProperties& method = context.properties.DesignMethodology;
        TensionLimits limits;
        if (joint == FingerJoint::lvl) limits.wood = method.LVLFingerJointTension;
        if (joint == FingerJoint::lsl) limits.wood = method.LSLFingerJointTension;
        if (hasTensionConnector()) {
            const TensionConnectorAllowables& connector = context.properties.TensionConnector;
            // A finger joint and a connector may meet in one panel; the lower wood limit then
            // holds.
            limits.wood = std::min(limits.wood, connector.WoodForce);
            // A steel force of 0 means that none is given. Taken as a limit, it would leave the
            // panel no tension capacity.
            if (connector.SteelForce > 0) limits.steel = connector.SteelForce;
        }
        return limits;
    }

    // The order of these members matters: C++ initializes them as declared, and support is found
    // from context and member, while panel needs design and support for its restraint. The
    // references also bind the check to its tables, so it must not outlive them.
    const CheckContext& context;
    const MemberDesignTables& tables;
    const int member;
    const int grade;
    const ChordMemberRecord& design;
    const std::optional<End> support;  // whose bearing pin the panel touches
    const ChordPanel panel;
};

// The weaker of the grades at the two pins of a panel.
int weakerGrade(const CheckContext& context, const MemberDesignTables& tables, int member, Sense sense) {
    const Table<ChordMaterialRow>& grades = context.properties.ChordMaterialTable;
    const int atStart = tables.NodeChordRow[context.model.MemberNodes[member].start];
    const int atEnd = tables.NodeChordRow[context.model.MemberNodes[member].end];
    // Each sense is ranked by itself, so one panel may be rated in two grades: with 5000 and 3000
    // lb in compression and tension at the start, and 4000 and 3500 at the end, compression takes
    // the end's grade and tension the start's. Equal grades give the start.
    return capacityOf(grades[atStart], sense) > capacityOf(grades[atEnd], sense) ? atEnd : atStart;
}

double shearRatio(const CheckContext& context, int member, double allowable) {
    double largest = 0;
    for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
        const double shear = context.cases.MemberCaseResults[designCase][member].PanelShear;
        if (shear == 0) continue;
        // Duration raises the allowable shear in full: 500 lb at 1.15 allow 575, so a shear of 460
        // gives 0.8.
        largest =
            std::max(largest, ratioOf(shear, context.cases.uncappedDurationFactor(designCase) * allowable));
    }
    return largest;
}

void checkPanel(const CheckContext& context, MemberDesignTables& tables, int member) {
    const Table<ChordMaterialRow>& grades = context.properties.ChordMaterialTable;
    const int atStart = tables.NodeChordRow[context.model.MemberNodes[member].start];
    const int atEnd = tables.NodeChordRow[context.model.MemberNodes[member].end];
    const FingerJoint joint = jointBetween(grades[atStart], grades[atEnd]);
    const auto checkFor = [&](Sense sense) {
        return PanelCheck(context, tables, member, weakerGrade(context, tables, member, sense));
    };
    const PanelCheck compressed = checkFor(Sense::compression);
    // With one grade at both pins the two checks would be equal, so the first is copied.
    const PanelCheck pulled = atStart == atEnd ? compressed : checkFor(Sense::tension);
    const auto governing = findGoverningCases(context.cases, [&](int designCase) {
        BySense<double> largest;
        forEachPanelLoad(context.cases, designCase, member, [&](Sense sense, const ForceAndMoment& load) {
            const PanelCheck& check = sense == Sense::compression ? compressed : pulled;
            // Keeps the worst of the loads that may act in this case; findGoverningCases then
            // compares the cases, each sense for itself.
            largest[sense] = std::max(largest[sense], check.ratioUnder(load, designCase, sense, joint));
        });
        return largest;
    });
    for (Sense sense : bothSenses) tables.ChordPanelGoverningCase[member][sense] = governing[sense].number;

    // The two checks refer to this same row, but read only its kind and depth, so writing the
    // ratios does not disturb the calls that follow.
    ChordMemberRecord& design = tables.ChordMemberDesign[member];
    design.CompressionRatio = governing[Sense::compression].value();
    design.TensionRatio = governing[Sense::tension].value();
    // Shear has no sense to choose a grade by, so the lower allowable of the two pins is used.
    design.ShearRatio =
        shearRatio(context, member, std::min(grades[atStart].AllowableShear, grades[atEnd].AllowableShear));
    design.TarrowValueFound = compressed.isInPanelTable(governing[Sense::compression].number);
    compressed.limitUnbracedLengths(tables.MaximumUnbracedLength);
}

}  // namespace

void CheckPanels(const CheckContext& context, MemberDesignTables& tables, Chord chord) {
    const TrussModel& model = context.model;
    // Leaves out the first and last member, the pieces beyond the chord's last pins: of members 1
    // to 8 it checks 2 to 7.
    for (int member = model.firstMember(chord) + 1; member < model.lastMember(chord); ++member)
        checkPanel(context, tables, member);
}

std::optional<double> bottomBraceSpacing(const CheckContext& context, const MemberDesignTables& tables,
                                         double limit) {
    const TrussModel& model = context.model;
    const double bySlenderness = longestColumn(context.properties.Series, context.job.chords.DesignSpan);
    // Slenderness bounds the spacing even without any force, so this value alone does not show
    // that braces are needed.
    double least = bySlenderness;
    bool isCompressed = false;
    for (int member = model.firstMember(Chord::bottom) + 1; member < model.lastMember(Chord::bottom);
         ++member) {
        isCompressed |= tables.ChordMemberDesign[member].CompressionRatio >= noticeableCompression;
        const PanelCheck check(context, tables, member,
                               weakerGrade(context, tables, member, Sense::compression));
        for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase)
            least = std::min(least, check.largestBraceSpacing(designCase, limit));
    }
    // With a bound of 175 inches, a chord that stays at 175 and has no noticeable compression gets
    // no spacing. A shorter result, such as 110, is returned even if the ratios are small, and a
    // noticeably compressed chord gets the bound itself.
    return isCompressed || least < bySlenderness ? std::optional(least) : std::nullopt;
}

void SetPanelDesignData(const CheckContext& context, MemberDesignTables& tables) {
    const TrussModel& model = context.model;
    tables.ScissorsPanelCode = scissorsPanelCode(context);
    for (Chord chord : bothChords) {
        for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
            ChordMemberRecord& design = tables.ChordMemberDesign[member];
            // Unlike the check, this loop includes the first and last member, since their kind
            // must be known too.
            design.PositionCode = panelKind(model, context.input, chord, member);
            if (design.PositionCode == PanelKind::endPiece) continue;
            // A panel between bearing pins gets no depth, and tableRatio turns such a panel away
            // before it would read one.
            if (design.PositionCode != PanelKind::betweenBearingPins)
                design.PanelDepth = panelDepth(model, member);
        }
    }
}

}  // namespace trelvapi
