/*
 * Rates the piece of a chord that runs out beyond its support as a cantilever, for moment, shear
 * and deflection. An `Extension` works out its actions in each design case once, when it is made.
 * `checkIn` then divides them by the capacities of a grade and rout, so many pairs can be tried on
 * the same actions. The grades at the nodes must be set before, because the stiffness is read from
 * them at the start. One public function stores the result of both ends of both chords, and the
 * other looks for the grade and rout that the top chord's end uses least.
 */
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

// In a routed series this replaces the rout of the pin for the moment. The shear still goes by the
// rout that is passed in.
constexpr int routOfRoutedExtensions = 6;

// Over twice the length
constexpr double floorDeflectionDivisor = 360;
constexpr double roofDeflectionDivisor = 240;

// What carries an extension of the top chord.
enum class Carrier { chord, chordAndBlocks, outriggers };

// The bottom chord is treated as type 0, so it carries its extension alone, as does the top chord
// with a type outside these two groups.
Carrier carrierOf(const TrussEndInput& end, Chord chord) {
    const int type = chord == Chord::top ? end.ReinforcementIndex : 0;
    if (type == 21 || type == 22) return Carrier::chordAndBlocks;
    return type >= 31 && type <= 33 ? Carrier::outriggers : Carrier::chord;
}

bool isInFlushClip(const TrussInput& input, Chord chord, End end) {
    return chord == Chord::top && bIsClipEndConfiguration(input, end);
}

// The end piece of one chord under its loads.
class Extension {
public:
    Extension(const CheckContext& context, const MemberDesignTables& tables, Chord chord, End end,
              const Table<double>& memberLengths)
        : context(context),
          tables(tables),
          end(end),
          member(EndMember(context.model, chord, end)),
          node(ChordEndPanelPoint(context.model, EndChordToCode(chord, end))),
          carrier(carrierOf(context.input[end], chord)),
          length(memberLengths[member]),
          allowance(lengthOnSupport(context, chord, end)) {
        // The members are initialised in the order of their declaration, so length, allowance and
        // carrier are known by now. A piece that lies on its support gets no actions.
        if (overhangs()) findActions();
    }

    std::optional<ExtensionRatios> check() const {
        return checkIn(tables.NodeChordRow[node], tables.NodeRout[node]);
    }

    // The same with another grade and rout at its pin, but for the deflection.
    std::optional<ExtensionRatios> checkIn(int grade, int rout) const {
        // There are three outcomes: no value where there is no piece, ratios of 0 where the piece
        // hardly passes its support, and worked ratios otherwise.
        if (length <= positionTolerance) return std::nullopt;
        ExtensionRatios worst;
        if (!overhangs()) return worst;

        worst.DeflectionLimit = deflectionLimit(length - allowance);
        // Each ratio keeps its own maximum, so the three may come from different design cases.
        for (const auto& [designCase, actions] : actionsInCases) {
            const auto raise = [](double& ratio, double action, double limit) {
                ratio = std::max(ratio, ratioOf(std::abs(action), limit));
            };
            raise(worst.MomentRatio, actions.moment, MomentCapacity(designCase, grade, rout));
            raise(worst.ShearRatio, actions.shear, ShearCapacity(designCase, grade, rout));
            // The concentrated load is rated for strength only, not for deflection.
            if (designCase != context.cases.SafeLoadCheckCase)
                raise(worst.DeflectionRatio, actions.deflection, worst.DeflectionLimit);
        }
        return worst;
    }

private:
    // A piece of 12 in with 11.97 in on the support sticks out 0.03 in, which is less than the
    // shortest extension and is not rated.
    bool overhangs() const { return length > positionTolerance && length - allowance > shortestExtension; }

    void findActions() {
        // Places are measured from the start of the member, so the tip is at 0 on the left and at
        // `length` on the right. With a length of 24 and 3.5 on the support, the free part runs
        // from 20.5 to 0, or from 3.5 to 24.
        const Overhang overhang = end == End::left ? Overhang{length - allowance, 0, ExtensionStiffness()}
                                                   : Overhang{allowance, length, ExtensionStiffness()};
        const std::vector<CarriedLoad> carried = carriedLoads(overhang);
        for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
            if (context.cases.DesignCases[designCase].PatternNumber > Pattern::full) continue;
            actionsInCases.emplace_back(designCase, designCase == context.cases.SafeLoadCheckCase
                                                        ? actionsOfSafeLoad(carried, overhang)
                                                        : actionsIn(designCase, carried));
        }
    }

    // The camber changes the length of a free end; a load at its tip or pin stays there.
    MemberLoad onCutLength(MemberLoad load) const {
        // If a piece of 24 in is cut to 23, a load at 24 moves to 23 and one at 0 stays. Loads
        // that are not concentrated keep their places.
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
        // The range is horizontal but the place is measured along the member: with a cosine of
        // 0.8, 16 in across is 20 in along. Only the part of the load at right angles to the
        // member counts, 160 of 200 lb.
        return MemberLoad{.StartPos = (x - model.NodeX[start]) / model.MemberCos[member],
                          .TransverseLoad = -load->magnitude * model.MemberCos[member],
                          .LoadMember = member,
                          .LoadShape = Shape::point};
    }

    // What one load of an analysis case does to the piece.
    struct CarriedLoad {
        int group = 0;
        LoadClass loadClass = LoadClass::none;
        CantileverActions actions;
    };

    // The actions are found without factors, once for each load on this member. The design cases
    // then only scale and add them. Analysis cases of group 0 belong to no sum and are skipped.
    std::vector<CarriedLoad> carriedLoads(const Overhang& overhang) const {
        const MemberLoadTables& loads = context.analysed.loads;
        std::vector<CarriedLoad> carried;
        for (int analysisCase = 1; analysisCase <= loads.AnalysisCaseCount(); ++analysisCase) {
            const AnalysisCase& piece = loads.AnalysisCases[analysisCase];
            if (piece.CaseGroup == 0) continue;
            const auto carry = [&](const MemberLoad& load) {
                if (load.LoadMember == member)
                    carried.push_back(
                        {piece.CaseGroup, piece.CaseClass, cantileverActions(overhang, onCutLength(load))});
            };
            if (const auto roaming = roamingLoadOf(piece)) carry(*roaming);
            for (const MemberLoad& load : loads.loadsOf(analysisCase)) carry(load);
        }
        return carried;
    }

    // The combination and the load factor of each class of load
    using ClassFactors = ByLoadClass<std::pair<double, double>>;

    static CantileverActions actionsOf(const std::vector<CarriedLoad>& carried, int group,
                                       const ClassFactors& factors) {
        CantileverActions sum;
        for (const CarriedLoad& load : carried) {
            if (load.group != group) continue;
            const auto [combinationFactor, loadFactor] = factors[load.loadClass];
            sum.add(load.actions, combinationFactor, loadFactor);
        }
        return sum;
    }

    CantileverActions actionsIn(int designCase, const std::vector<CarriedLoad>& carried) const {
        const LoadCaseTables& cases = context.cases;
        ClassFactors factors;
        for (const LoadClass loadClass : allLoadClasses)
            factors[loadClass] = {cases.CaseCombinationFactors[designCase][loadClass],
                                  cases.CaseLoadFactors[designCase][loadClass]};
        // A design case takes only the loads of its own group, each with the factors of its class.
        return actionsOf(carried, cases.DesignCases[designCase].GroupPosition, factors);
    }

    // The concentrated load stands at the tip, with the dead load of the group that adds most.
    CantileverActions actionsOfSafeLoad(const std::vector<CarriedLoad>& carried,
                                        const Overhang& overhang) const {
        if (chordOfMember(context.model, member) != Chord::top) return {};
        // The load is spread over its side. A piece that is shorter than the side carries just its
        // share: half the side, half the load.
        const double loaded = std::min(length, safeLoadSide);
        const MemberLoad atTip{.StartPos = end == End::left ? 0 : length - loaded,
                               .EndPos = end == End::left ? loaded : length,
                               .TransverseLoad = -safeLoadOnTruss(context) / safeLoadSide,
                               .LoadMember = member};
        // The pairs of the other classes stay zero, so that only dead load is added to the
        // concentrated one.
        ClassFactors deadAlone;
        deadAlone[LoadClass::dead] = {context.properties.DesignMethodology.ConcentratedLoadDeadFactor, 1};
        CantileverActions worst;
        for (int group = 1; group <= context.analysed.loadList.BaseGroupIndex; ++group) {
            CantileverActions sum = actionsOf(carried, group, deadAlone);
            sum.add(cantileverActions(overhang, atTip));
            // The group is chosen by its moment, and its shear and deflection come along with it,
            // even if another group has larger ones.
            if (std::abs(sum.moment) > std::abs(worst.moment)) worst = sum;
        }
        return worst;
    }

    // A value of the chord, of the wood that is added to it, or of both.
    double ofCarrier(double ofChord, double ofAddedWood) const {
        // The chord counts unless outriggers carry the piece, and the added wood counts unless the
        // chord is alone. With blocks both are summed.
        return (carrier == Carrier::outriggers ? 0 : ofChord) + (carrier == Carrier::chord ? 0 : ofAddedWood);
    }

    double ExtensionStiffness() const {
        const TrussModel& model = context.model;
        // The grade is that of the member's start node, whichever end is rated. It is read once,
        // which is why `checkIn` does not change the deflection.
        const int grade = tables.NodeChordRow[model.MemberNodes[member].start];
        const double modulus = context.properties.ChordMaterialTable[grade].E;
        return ofCarrier(modulus * model.MemberInertia[member],
                         addedWood().E * addedSection().MomentOfInertia);
    }

    double MomentCapacity(int designCase, int grade, int rout) const {
        const Properties& properties = context.properties;
        const StrengthFactors& factors = context.strengths[grade][designCase];
        const double Fb = properties.ChordMaterialTable[grade].Fb;
        if (carrier == Carrier::chord) {
            // The chord alone is weakened by the rout at its pin. With added wood the whole
            // section is used below, so there the rout has no effect on the moment.
            if (isRoutedSeries(context.input.Series)) rout = routOfRoutedExtensions;
            return factors.duration * Fb * properties.ChordSectionTable[largePin][rout].SectionModulus *
                   factors.repetitive;
        }
        double repetitive =
            context.analysed.groupOf(designCase).RepetitiveFlag
                ? properties.DesignMethodology.RepetitiveMemberFactor[addedWood().RepetitiveMemberID]
                : 1;
        // Chord and blocks bend together, so the smaller of their two repetitive factors is
        // applied to both.
        if (carrier == Carrier::chordAndBlocks) repetitive = std::min(repetitive, factors.repetitive);
        return factors.duration * repetitive *
               ofCarrier(Fb * properties.wholeChordSection().SectionModulus,
                         addedWood().Fb * addedSection().SectionModulus);
    }

    double ShearCapacity(int designCase, int grade, int rout) const {
        const ChordMaterialRow& chord = context.properties.ChordMaterialTable[grade];
        if (carrier == Carrier::chord) {
            // The shear that the chord alone may take is half its force across the grain at a
            // large pin, so a wider rout lowers it. With added wood the allowable shears are
            // summed instead, under the uncapped duration factor.
            return chord.PerpendicularToGrainForce[largePin][rout] / 2 *
                   context.cases.LoadDurationFactor(designCase);
        }
        return context.cases.uncappedDurationFactor(designCase) *
               ofCarrier(chord.AllowableShear, addedWood().AllowableShear);
    }

    double deflectionLimit(double length) const {
        // For a free length of 24 in the limit is 48 / 240 = 0.2 in on a roof and 48 / 360 = 0.133
        // in on a floor.
        return 2 * length / (context.parameters.isFloor() ? floorDeflectionDivisor : roofDeflectionDivisor);
    }

    const ChordReinforcementRow& addedWood() const { return context.properties.ChordReinforcementTable[end]; }
    const ChordReinforcementSection& addedSection() const {
        return context.properties.ChordReinforcementSections[end];
    }

    // Context and tables are held by reference and read again in each check, so both must outlive
    // the object.
    const CheckContext& context;
    const MemberDesignTables& tables;
    const End end;
    const int member;
    const int node;  // its pin
    const Carrier carrier;
    const double length;
    const double allowance;  // how much of the length lies on the support
    std::vector<std::pair<int, CantileverActions>> actionsInCases;  // by design case
};

}  // namespace

void CheckChordExtensions(const CheckContext& context, MemberDesignTables& tables,
                          const Table<double>& memberLengths) {
    for (Chord chord : bothChords) {
        for (End end : bothEnds) {
            // An end in a flush clip gets ratios of 0, which differ from the empty result of an
            // end without a piece.
            tables.ChordExtensionResults[chord][end] =
                isInFlushClip(context.input, chord, end)
                    ? ExtensionRatios{}
                    : Extension(context, tables, chord, end, memberLengths).check();
        }
    }
}

// Returns a percentage. It is the least of all pairs only if none falls below `enough`, since the
// search stops at the first that does.
double leastUseBeyondSupport(const CheckContext& context, const MemberDesignTables& tables, End end,
                             double enough) {
    if (isInFlushClip(context.input, Chord::top, end)) return 0;
    const Extension piece(context, tables, Chord::top, end, context.model.MemberLength);
    const Table<ChordMaterialRow>& grades = context.properties.ChordMaterialTable;
    double least = INFINITY;
    for (int row = 1; row <= grades.last(); ++row) {
        for (int rout = 0; rout <= highestRout; ++rout) {
            // A rout without a capacity for this grade is passed over, as it cannot be rated.
            if (grades[row].PerpendicularToGrainForce[largePin][rout] == 0) continue;
            const std::optional<ExtensionRatios> ratios = piece.checkIn(row, rout);
            if (!ratios) return 0;
            least = std::min(least, 100 * std::max(ratios->MomentRatio, ratios->ShearRatio));
            if (least < enough) return least;
        }
    }
    // If no pair had a capacity, the start value is still there, and 0 is returned in place of
    // infinity.
    return least < INFINITY ? least : 0;
}

}  // namespace trelvapi
