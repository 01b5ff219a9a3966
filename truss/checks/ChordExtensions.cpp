#include "ChordExtensions.h"

#include <algorithm>
#include <cmath>

#include "CantileverActions.h"
#include "CaseValues.h"
#include "truss/loads/LoadPlaces.h"
#include "truss/loads/MemberLoads.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

namespace {

// Inches
constexpr double shortestExtension = 0.05;

constexpr int routOfRoutedExtensions = 6;

// Over twice the length
constexpr double floorDeflectionDivisor = 360;
constexpr double roofDeflectionDivisor = 240;

// What carries an extension of the top chord.
enum class Carrier { chord, chordAndBlocks, outriggers };

Carrier carrierOf(const TrussEndInput& end, Chord chord) {
    const int type = chord == Chord::top ? end.ReinforcementIndex : 0;
    if (type == 21 || type == 22) return Carrier::chordAndBlocks;
    return type >= 31 && type <= 33 ? Carrier::outriggers : Carrier::chord;
}

// The end piece of one chord.
class Extension {
public:
    Extension(const CheckContext& context, const MemberDesignTables& tables, Chord chord, End end)
        : context(context),
          tables(tables),
          end(end),
          member(EndMember(context.model, chord, end)),
          node(ChordEndPanelPoint(context.model, EndChordToCode(chord, end))),
          carrier(carrierOf(context.input[end], chord)),
          allowance(lengthOnSupport(context, chord, end)) {}

    std::optional<ExtensionRatios> check(const Table<double>& memberLengths) const {
        const double length = memberLengths[member];
        if (length <= positionTolerance) return std::nullopt;
        ExtensionRatios worst;
        if (length - allowance <= shortestExtension) return worst;

        worst.DeflectionLimit = deflectionLimit(length - allowance);
        const Overhang overhang = end == End::left ? Overhang{length - allowance, 0, ExtensionStiffness()}
                                                   : Overhang{allowance, length, ExtensionStiffness()};
        for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
            if (context.cases.DesignCases[designCase].PatternNumber > Pattern::full) continue;
            const bool isSafeLoad = designCase == context.cases.SafeLoadCheckCase;
            const CantileverActions actions =
                isSafeLoad ? actionsOfSafeLoad(overhang, length) : actionsIn(designCase, overhang, length);
            const auto raise = [](double& ratio, double action, double limit) {
                ratio = std::max(ratio, ratioOf(std::abs(action), limit));
            };
            raise(worst.MomentRatio, actions.moment, MomentCapacity(designCase));
            raise(worst.ShearRatio, actions.shear, ShearCapacity(designCase));
            if (!isSafeLoad) raise(worst.DeflectionRatio, actions.deflection, worst.DeflectionLimit);
        }
        return worst;
    }

private:
    // The camber changes the length of a free end; a load at its tip or pin stays there.
    MemberLoad onCutLength(MemberLoad load, double length) const {
        if (load.isConcentrated()) load.StartPos *= length / context.model.MemberLength[member];
        return load;
    }

    // The roaming load of an analysis case, as near to the tip as it gets.
    std::optional<MemberLoad> roamingLoadOf(const AnalysisCase& piece) const {
        const std::optional<RoamingPart> load = roamingPartOf(context, context.analysed.loadList, piece);
        const TrussModel& model = context.model;
        if (!load || !load->range.isOn(chordOfMember(model, member))) return std::nullopt;
        const auto [start, finish] = model.MemberNodes[member];
        const double x = load->range.nearestTo(model.NodeX[end == End::left ? start : finish]);
        return MemberLoad{.StartPos = (x - model.NodeX[start]) / model.MemberCos[member],
                          .TransverseLoad = -load->magnitude * model.MemberCos[member],
                          .LoadMember = member,
                          .LoadShape = Shape::point};
    }

    // The combination and the load factor of each class of load
    using ClassFactors = ByLoadClass<std::pair<double, double>>;

    CantileverActions actionsOf(int group, const ClassFactors& factors, const Overhang& overhang,
                                double length) const {
        const MemberLoadTables& loads = context.analysed.loads;
        CantileverActions sum;
        for (int analysisCase = 1; analysisCase <= loads.AnalysisCaseCount(); ++analysisCase) {
            const AnalysisCase& piece = loads.AnalysisCases[analysisCase];
            if (piece.CaseGroup != group) continue;
            const auto carry = [&](const MemberLoad& load) {
                const auto [combinationFactor, loadFactor] = factors[piece.CaseClass];
                if (load.LoadMember == member)
                    sum.add(cantileverActions(overhang, onCutLength(load, length)), combinationFactor,
                            loadFactor);
            };
            if (const auto roaming = roamingLoadOf(piece)) carry(*roaming);
            for (const MemberLoad& load : loads.loadsOf(analysisCase)) carry(load);
        }
        return sum;
    }

    CantileverActions actionsIn(int designCase, const Overhang& overhang, double length) const {
        const LoadCaseTables& cases = context.cases;
        ClassFactors factors;
        for (const LoadClass loadClass : allLoadClasses)
            factors[loadClass] = {cases.CaseCombinationFactors[designCase][loadClass],
                                  cases.CaseLoadFactors[designCase][loadClass]};
        return actionsOf(cases.DesignCases[designCase].GroupPosition, factors, overhang, length);
    }

    // The concentrated load stands at the tip, with the dead load of the group that adds most.
    CantileverActions actionsOfSafeLoad(const Overhang& overhang, double length) const {
        if (chordOfMember(context.model, member) != Chord::top) return {};
        const DesignMethodologyProperties& method = context.properties.DesignMethodology;
        const double load = method.ConcentratedLoadFactor * context.parameters.ConcentratedLoadRequirement;
        const double loaded = std::min(length, safeLoadSide);
        const MemberLoad atTip{.StartPos = end == End::left ? 0 : length - loaded,
                               .EndPos = end == End::left ? loaded : length,
                               .TransverseLoad = -load / safeLoadSide,
                               .LoadMember = member};
        ClassFactors deadAlone;
        deadAlone[LoadClass::dead] = {method.ConcentratedLoadDeadFactor, 1};
        CantileverActions worst;
        for (int group = 1; group <= context.analysed.loadList.BaseGroupIndex; ++group) {
            CantileverActions sum = actionsOf(group, deadAlone, overhang, length);
            sum.add(cantileverActions(overhang, atTip));
            if (std::abs(sum.moment) > std::abs(worst.moment)) worst = sum;
        }
        return worst;
    }

    // A value of the chord, of the wood that is added to it, or of both.
    double ofCarrier(double ofChord, double ofAddedWood) const {
        return (carrier == Carrier::outriggers ? 0 : ofChord) + (carrier == Carrier::chord ? 0 : ofAddedWood);
    }

    double ExtensionStiffness() const {
        const TrussModel& model = context.model;
        const double modulus = gradeAt(model.MemberNodes[member].start).E;
        return ofCarrier(modulus * model.MemberInertia[member],
                         addedWood().E * addedSection().MomentOfInertia);
    }

    double MomentCapacity(int designCase) const {
        const Properties& properties = context.properties;
        const StrengthFactors factors = strengthFactors(context, tables.NodeChordRow[node], designCase);
        const double Fb = gradeAt(node).Fb;
        if (carrier == Carrier::chord) {
            const int rout =
                isRoutedSeries(context.input.Series) ? routOfRoutedExtensions : tables.NodeRout[node];
            return factors.duration * Fb * properties.ChordSectionTable[largePin][rout].SectionModulus *
                   factors.repetitive;
        }
        double repetitive =
            context.analysed.groupOf(designCase).RepetitiveFlag
                ? properties.DesignMethodology.RepetitiveMemberFactor[addedWood().RepetitiveMemberID]
                : 1;
        if (carrier == Carrier::chordAndBlocks) repetitive = std::min(repetitive, factors.repetitive);
        return factors.duration * repetitive *
               ofCarrier(Fb * properties.wholeChordSection().SectionModulus,
                         addedWood().Fb * addedSection().SectionModulus);
    }

    double ShearCapacity(int designCase) const {
        const ChordMaterialRow& grade = gradeAt(node);
        if (carrier == Carrier::chord) {
            return grade.PerpendicularToGrainForce[largePin][tables.NodeRout[node]] / 2 *
                   context.cases.LoadDurationFactor(designCase);
        }
        return context.cases.uncappedDurationFactor(designCase) *
               ofCarrier(grade.AllowableShear, addedWood().AllowableShear);
    }

    double deflectionLimit(double length) const {
        return 2 * length / (context.parameters.isFloor() ? floorDeflectionDivisor : roofDeflectionDivisor);
    }

    const ChordMaterialRow& gradeAt(int chordNode) const {
        return context.properties.ChordMaterialTable[tables.NodeChordRow[chordNode]];
    }
    const ChordReinforcementRow& addedWood() const { return context.properties.ChordReinforcementTable[end]; }
    const ChordReinforcementSection& addedSection() const {
        return context.properties.ChordReinforcementSections[end];
    }

    const CheckContext& context;
    const MemberDesignTables& tables;
    const End end;
    const int member;
    const int node;  // its pin
    const Carrier carrier;
    const double allowance;
};

}  // namespace

void CheckChordExtensions(const CheckContext& context, MemberDesignTables& tables,
                          const Table<double>& memberLengths) {
    for (Chord chord : bothChords) {
        for (End end : bothEnds) {
            const bool inFlushClip = chord == Chord::top && bIsClipEndConfiguration(context.input, end);
            tables.ChordExtensionResults[chord][end] =
                inFlushClip ? ExtensionRatios{} : Extension(context, tables, chord, end).check(memberLengths);
        }
    }
}

}  // namespace trelvapi
