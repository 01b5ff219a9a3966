// The analysis of one member under every load combination of its building code that its loads call for: one
// clsAnalysis for each, and the loads as they were entered for the diagram.
#pragma once
#include "BeamAnalysis.h"
#include "member/products/clsSystem.h"

namespace selvara {

class clsAnalysis;

// DoAnalysis first solves the loads as entered, whose stations become the places where each
// combination has results. It then takes the strength and the service rows from the system, drops
// those that applies refuses, and solves one analysis for each choice of live loads that mayCome
// allows. CalculateShearsMoments comes last and can be called again for another spacing without a
// new run.
class clsAnalysisEngine : public BeamAnalysis {
public:
    clsAnalysisEngine(clsSystem& system, const StringTable& texts);
    // Defined in the source file, where clsAnalysis is complete: the lists hold unique_ptr to a
    // type that is only declared here, and destroying them needs its definition.
    ~clsAnalysisEngine() override;

    LoadDuration LoadCombinationDurationID(std::int32_t combinationID) const override;
    std::string LoadCombinationElements(std::int32_t combinationID) const override;
    std::string LoadCombinationElementName() const override { return {}; }
    std::string LoadCombinationElementsName(std::int32_t combinationID,
                                            AnalysisIndexKind combinations) const override;
    std::string LoadCombinationUse() const override { return {}; }
    CombinationKind combinationKind(AnalysisIndexKind combinations) const override;
    std::string LoadCombinationElement() const override;
    std::int32_t LoadCombinationElementID() const override;
    std::int32_t LoadCombinationID(AnalysisIndexKind combinations, std::int32_t elementID) const override;
    std::string LoadCombinationName() const override { return {}; }

    float AccumulateLoad(int loadCondition, float spacing, float from, float to,
                         bool unfactored) const override;
    double evenLoad(double support, double upTo, bool withWalls) const override;
    float factoredConcentratedLoad(float spacing, float location) const override;
    int HoleNumber(float location) const override;
    // The first check for a concentrated load among the strength combinations, or null without
    // one, as before the run. The engine keeps ownership, and the next DoAnalysis destroys it.
    IAnalysis* BasicLoadAnalysis() override;
    void Clone(IAnalysis& newAnalysis, int option) const override { copyTo(newAnalysis, option, 1, 1); }
    // Only stored. DoAnalysis reads it to set up the combinations, so a change after the run has
    // no effect until the next one.
    void DesignMethod(std::int32_t code) override { designMethod = code; }
    // A spacing of 0 leaves the strength analyses at the spacing they have and applies 1. For the
    // loads as entered, a negative self-weight counts as 0.
    void CalculateShearsMoments(float spacing, float memberWeight) override;
    std::string LoadMaskName(std::int32_t loadMask, int holeNumber) const override;
    bool LoadMaskExists(std::int32_t loadMask) const override;
    float LoadFactorLSD(AnalysisLoadType loadType, bool deadLoadOnly) const override;
    // With critical, reactions are compared after division by their duration factor: 600 lb at
    // 1.15 counts as 522 and yields to 550 lb at 1.
    GoverningReaction MaxVerticalReaction(int support, AnalysisLoadType loadType, float spacing,
                                          float memberWeight, bool critical, bool unfactored) override;
    GoverningReaction NetUplift(int support, AnalysisLoadType loadType, float spacing, float memberWeight,
                                bool unfactored, bool critical) override;
    double EnteredReaction(int support, LoadDurationIndex loadType, bool upward,
                           float spacing) const override;

    void MoveFirst(AnalysisIndexKind walk, AnalysisIndexKind combinations) override;
    void MoveNext(AnalysisIndexKind walk, AnalysisIndexKind combinations) override;
    void MoveAbsolute(AnalysisIndexKind walk, int elementID, AnalysisIndexKind combinations) override;
    bool IndexEOF(AnalysisIndexKind walk, AnalysisIndexKind combinations) const override;
    int Index(AnalysisIndexKind walk, AnalysisIndexKind combinations) const override;
    bool IndexFirst(AnalysisIndexKind walk, AnalysisIndexKind combinations) const override;
    bool IndexLast(AnalysisIndexKind walk, AnalysisIndexKind combinations) const override;
    std::int32_t LoadConditionIndex(int walk) const override;
    LoadDuration LoadConditionDuration(int index, int walk, std::int32_t combinationID) const override;
    std::int32_t LoadConditionMask(int index, int walk, AnalysisIndexKind combinations) const override;
    bool LoadConditionSimpleSpan(int index, int walk) const override;

    float Location(AnalysisIndexKind walk) const override;
    StationForce Shear(int side, float spacing, bool includeHoles) const override;
    StationForce Moment(float spacing) const override;
    SupportReaction Reaction(float spacing, float memberWeight) const override;
    Deflection MaximumDeflections(const DeflectionCase& asked, bool maxAbs) const override;
    // Empty, since one combination alone can answer this; ask the engine for MaximumDeflections.
    Deflection MaximumDeflection(const DeflectionCase&) const override { return {}; }
    Deflection MinimumDeflections(const DeflectionCase& asked) const override;
    Deflection MinimumDeflection(const DeflectionCase&) const override { return {}; }
    DeflectionRatio MaximumDeflectionRatio(AnalysisLoadType loadType, float EI, float K, float spacing,
                                           float memberWeight) const override;
    void DoAnalysis(const AnalysisRun& run) override;
    void DrawAnalysisTrace(PreviewWindows& windows, const AnalysisRun& run) override;

private:
    // The analyses of the strength or of the service combinations, in the order of the table.
    struct Combinations {
        std::vector<std::unique_ptr<clsAnalysis>> Analyses;
        int Position = 0;  // of the walk, from 1

        int count() const { return static_cast<int>(Analyses.size()); }
        // With an empty list place 1 is already past the end.
        bool isPastEnd() const { return Position > count(); }
        int positionOf(int elementID) const;  // 0 without one
        // The analysis with this ID, or without one that where the walk stands.
        clsAnalysis* find(std::int32_t combinationID = 0) const;
        clsAnalysis& get(std::int32_t combinationID = 0) const;  // Error 9 when there is none
    };
    Combinations& listOf(int kind) { return kind == serviceCombinations ? service : strength; }
    const Combinations& listOf(int kind) const { return kind == serviceCombinations ? service : strength; }
    // One absent type is enough to refuse a row of the code: without snow, D+L stays and D+S goes.
    bool applies(const LoadCombinationRow& row) const;
    // DoAnalysis tries them in this order, and analysisOf uses the value as an index into its name
    // endings, so the two must change together.
    enum LiveLoads { allLiveLoads, downwardAlone, upwardAlone, apart };
    // Floor load downward and wind upward on a single span without holes give allLiveLoads only; a
    // second span or a hole adds apart. The two "alone" choices need one type that acts in both
    // directions.
    bool mayCome(const LoadCombinationRow& row, LiveLoads live) const;
    std::unique_ptr<clsAnalysis> analysisOf(const LoadCombinationRow& row, LiveLoads live) const;
    std::vector<const clsAnalysis*> serviceAnalyses(const DeflectionCase& asked) const;
    void checkComplete() const;  // Error 91 before the run

    clsSystem& system;
    std::int32_t designMethod = IBC2009;
    Combinations strength, service;
};

}  // namespace selvara
