// The analysis of one continuous member under one load combination. Its loads carry the combination's factors
// already.
#pragma once
#include "BeamAnalysis.h"
#include "member/diagram/PreviewWindow.h"

namespace selvara {

class DurationValues;
struct ZeroShearPoint;

// The engine fills one of these step by step: it copies the beam tables, multiplies each load by
// its factor, then calls LoadCombination, DesignMethod and solveFor in that order. As the loads
// come factored, nothing may multiply them a second time; a caller that wants them as entered asks
// with unfactored.
class clsAnalysis : public BeamAnalysis {
public:
    explicit clsAnalysis(const StringTable& texts) : BeamAnalysis(texts) {}

    void LoadCombination(const LoadCombinationValues& values) override;
    // Under limit states the factor can change with the spacing. With 20 lb/in of dead load, 10
    // lb/in of live load gives 1 - 0.5 log10(20 / 10) = 0.8495, and 40 lb/in at four times the
    // spacing gives 1.
    LoadDuration LoadCombinationDurationID(std::int32_t) const override;
    // Empty whatever ID is asked for; the letters of its own combination come from
    // LoadCombinationElement.
    std::string LoadCombinationElements(std::int32_t) const override { return {}; }
    std::string LoadCombinationElementName() const override;
    std::string LoadCombinationElementsName(std::int32_t, AnalysisIndexKind) const override { return {}; }
    CombinationKind combinationKind(AnalysisIndexKind) const override { return combination.Kind; }
    std::string LoadCombinationUse() const override { return combination.Use; }
    std::string LoadCombinationElement() const override { return combination.Element; }
    std::int32_t LoadCombinationElementID() const override { return combination.ElementID; }
    std::int32_t LoadCombinationID(AnalysisIndexKind, std::int32_t) const override { return combination.ID; }
    std::string LoadCombinationName() const override { return combination.Description; }
    // Takes the load factors from the combination that is there by now.
    void DesignMethod(std::int32_t code) override;
    float LoadFactorLSD(AnalysisLoadType loadType, bool deadLoadOnly) const override;

    // A copy is not ready to be read: the test for the concentrated load calls DesignMethod and
    // DoAnalysis on it first.
    void Clone(IAnalysis& newAnalysis, int option) const override;
    void DoAnalysis(const AnalysisRun& run) override;
    void DrawAnalysisTrace(PreviewWindows& windows, const AnalysisRun& run) override;
    // Must run again whenever the spacing or the self-weight changes, or the duration factors
    // belong to the old pair. The engine passes a spacing of 1 where it was given 0.
    void CalculateShearsMoments(float spacing, float memberWeight) override;
    bool LoadMaskExists(std::int32_t) const override { return false; }
    bool halvesCheckLoad(float spacing) const;  // one joist carries half of it

    float AccumulateLoad(int loadCondition, float spacing, float from, float to,
                         bool unfactored) const override;
    double evenLoad(double support, double upTo, bool withWalls) const override;
    GoverningReaction MaxVerticalReaction(int support, AnalysisLoadType loadType, float spacing,
                                          float memberWeight, bool critical, bool unfactored) override;
    GoverningReaction NetUplift(int support, AnalysisLoadType loadType, float spacing, float memberWeight,
                                bool unfactored, bool critical) override;
    StationForce Shear(int side, float spacing, bool includeHoles) const override;
    StationForce Moment(float spacing) const override;
    SupportReaction Reaction(float spacing, float memberWeight) const override;
    Deflection MaximumDeflection(const DeflectionCase& asked) const override;
    Deflection MinimumDeflection(const DeflectionCase& asked) const override;
    DeflectionRatio MaximumDeflectionRatio(AnalysisLoadType loadType, float EI, float K, float spacing,
                                           float memberWeight) const override;

    void MoveFirst(AnalysisIndexKind walk, AnalysisIndexKind) override;
    void MoveNext(AnalysisIndexKind walk, AnalysisIndexKind) override;
    bool IndexEOF(AnalysisIndexKind walk, AnalysisIndexKind) const override;
    int Index(AnalysisIndexKind walk, AnalysisIndexKind) const override;
    bool IndexFirst(AnalysisIndexKind walk, AnalysisIndexKind) const override;
    bool IndexLast(AnalysisIndexKind walk, AnalysisIndexKind) const override;
    std::int32_t LoadConditionIndex(int walk) const override;
    LoadDuration LoadConditionDuration(int index, int walk, std::int32_t) const override;
    std::int32_t LoadConditionMask(int index, int walk, AnalysisIndexKind) const override;
    bool LoadConditionSimpleSpan(int index, int walk) const override;
    float Location(AnalysisIndexKind walk) const override;

private:
    friend class clsAnalysisEngine;  // makes one for each combination
    // Called by the engine once the tables, the combination and the design method are in place.
    void solveFor(const AnalysisRun& run);
    void solveAt(float spacing);
    // The engine calls this before CalculateShearsMoments, for strength combinations only, and
    // leaves it out when the spacing is 0.
    void takeSpacing(float spacing);
    // It stands in turn at each place.
    bool isCheckLoad() const { return combination.Kind == CombinationKind::concentratedLoad; }

    int stationCount() const;
    int lengthOf(int walk) const;
    const ZeroShearPoint* zeroShearPoint(int walk) const;
    int conditionOf(int index, int walk) const;
    bool isIn(int condition, int groups) const;

    double checkForce(float spacing) const;
    void findLoadDurations(float spacing, float memberWeight);
    float mixtureDuration(int condition, float spacing, float memberWeight);
    float longTermFactor(int condition, float spacing, float memberWeight, Stretch stretch) const;
    double loadOn(Stretch stretch, int condition, float spacing,
                  const std::array<double, loadTypeCount>& weights) const;

    // What is asked about one support. The load condition is kept out of it, so that the same case
    // can be put to supportLoad for one condition after another.
    struct ReactionCase {
        int Support = 0;
        AnalysisLoadType LoadType = totalLoad;
        float OC = 0, MemberWeight = 0;
        bool Unfactored = false;
    };
    struct SupportLoad {
        double Value = 0;
        double DeadLoad = 0;  // that goes with a live load
    };
    SupportLoad supportLoad(int condition, const ReactionCase& asked) const;
    double reaction(int condition, int support, float spacing, bool unfactored = false) const;
    double liftingLoad(int support, float spacing, bool unfactored) const;
    double weightReaction(int support, float memberWeight, bool unfactored = false) const;
    double ofType(int type, double value, bool unfactored) const;

    void drawCondition(int index, PreviewWindows& windows, const AnalysisRun& run);

    // The caller supplies both the deflection to start from and the order that decides whether
    // another one replaces it, so the search itself need not know if the largest or the smallest
    // is wanted.
    template <class GoesBefore>
    Deflection governingDeflection(const DeflectionCase& asked, Deflection kept, GoesBefore goesBefore) const;

    // Reactions, moments and deflections are asked for under these groups of conditions.
    static constexpr int strengthGroups = loadMask::patterns | loadMask::checkLoads;

    // Most of the simple getters above answer straight from here, so they mean nothing before
    // LoadCombination has been called.
    LoadCombinationValues combination;
    float basicLoad = 0, solvedSpacing = 0;
    bool isAlone = false;
    std::int32_t designMethod = IBC2009;
    // These starting values hold until DesignMethod takes the factors of the combination, which is
    // why it has to come after LoadCombination.
    float deadLoadFactor = 0, liveLoadFactor = 1;
    // The factors hold for the spacing and self-weight at hand.
    std::vector<float> durationFactors;             // of each load condition
    double loadDuration = 1;                        // of the combination
    // The kind of walk is the index, and walkConditions is the highest that fits. A kind with a
    // larger value would need a longer array.
    std::array<int, walkConditions + 1> cursors{};  // of each walk
    // Owned here. The class has no destructor of its own, so PreviewWindow must be a complete type
    // in this header, which is why it is included and not just declared.
    std::vector<std::unique_ptr<PreviewWindow>> traceWindows;
};

}  // namespace selvara
