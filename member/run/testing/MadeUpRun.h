// Stand-ins for tests: an analysis and a design with results that a test makes up, of a joist and of an
// open-web truss.
#pragma once
#include <string>
#include <vector>

#include "member/analysis/clsAnalysisEngine.h"
#include "member/design/clsDesign.h"

namespace selvara {

// An analysis that ran, with the reactions of each support as a test makes them up.
struct MadeUpReactions {
    // Entry 0 belongs to support 1. A list needs an entry for each support that is asked for,
    // because at() throws beyond its end.
    std::vector<GoverningReaction> live, dead, uplift;
};
// Skips the calculation and counts as complete from the start, so code that reads results can be
// tested without a run.
class MadeUpAnalysis : public clsAnalysisEngine {
public:
    MadeUpAnalysis(clsSystem& system, const StringTable& texts, const MadeUpReactions& reactions)
        : clsAnalysisEngine(system, texts), reactions(reactions) {}

    void DoAnalysis(const AnalysisRun&) override {}
    bool Complete() const override { return true; }
    void CalculateShearsMoments(float, float) override {}
    // Draws the same curve for any spacing: two points on a length of 12.
    void LoadObject(DiagramReceiver& diagram, float, float, int) const override {
        diagram.OverallVMLength(12);
        diagram.AppendVM(100, 0, 0, 0);
        diagram.AppendVM(0, -100, 0, 12);
    }
    // Every type but liveLoad reads the dead list, totalLoad included, so a test of total
    // reactions must put its numbers there. The critical flag is ignored, which makes critical and
    // maximum come out equal.
    GoverningReaction MaxVerticalReaction(int support, AnalysisLoadType type, float, float, bool,
                                          bool) override {
        return (type == liveLoad ? reactions.live : reactions.dead).at(support - 1);
    }
    GoverningReaction NetUplift(int support, AnalysisLoadType, float, float, bool, bool) override {
        return reactions.uplift.at(support - 1);
    }

private:
    // Held by reference: the test must keep the reactions alive, and a change to them shows at the
    // next query.
    const MadeUpReactions& reactions;
};

// As it stands this is a truss that is strong enough and stays below its allowable deflections. A
// test changes only the fields that its case is about.
struct TrussResults : OpenWebResults {
    Output output{.CriticalComponentPercent = 0.87, .PricingLoad = 74, .PricingIndex = 61};
    bool analysisFails = false, isOK = true, designBest = false;
    std::string productName = "16 INCH Vek-QW", notes, messages;
    int errorControl = 0;  // 2 when the truss cannot be built
    // The ratios are length over deflection: 240 / 0.31 = 774 and 240 / 0.42 = 571, and for the
    // tip 48 / 0.08 = 600.
    LargestDeflection liveDeflection{.Value = 0.31, .Ratio = 774, .Allowable = 0.67};
    LargestDeflection totalDeflection{.Value = 0.42, .Ratio = 571, .Allowable = 1};
    LargestDeflection tipDeflection{.Value = 0.08, .Ratio = 600, .Allowable = 0.13};

    Output DesignOutput() const override { return output; }
    std::string BearingInfo(int end) const override {
        return std::string(end == 1 ? "Left" : "Right") + " Support: Top B1";
    }
};

// Records what the run hands over instead of calculating. Results appear only after DoAnalysis has
// stored a run.
class TrussAnalysis : public MadeUpAnalysis {
public:
    TrussAnalysis(clsSystem& system, const StringTable& texts, const MadeUpReactions& reactions,
                  const TrussResults& results)
        : MadeUpAnalysis(system, texts, reactions), results(results) {}

    bool IsLattica() const override { return true; }
    void ApplicationLoads(const ApplicationLoadValues& loads) override { applicationLoads = loads; }
    // Candidates pile up and are never cleared here, so their number shows how often one was
    // handed over.
    void LoadObjectQW(const OpenWebCandidate& candidate) override { candidates.push_back(candidate); }
    void DoAnalysis(const AnalysisRun& asked) override {
        // Thrown before the run is stored, so a first run that fails leaves Complete() false.
        if (results.analysisFails) throw platform::Error(34050, "Loads make no sense.");
        run = asked;
    }
    // A stored run counts only with an OC above 0.
    bool Complete() const override { return run.OC > 0; }
    const OpenWebResults* QW() const override { return Complete() ? &results : nullptr; }

    ApplicationLoadValues applicationLoads;
    std::vector<OpenWebCandidate> candidates;
    AnalysisRun run;

private:
    const TrussResults& results;
};

// Answers from the same results as the analysis, while what it does not override, such as the
// entered loads, stays with clsDesign.
class TrussDesign : public clsDesign {
public:
    TrussDesign(Services& services, clsProperties& properties, const TrussResults& results)
        : clsDesign(services, properties), results(results) {}

    bool IsLattica() const override { return true; }
    void DoDesign(float) override {}
    bool OK() const override { return results.isOK; }
    bool DesignBest() const override { return results.designBest; }
    std::string ProductName() const override { return results.productName; }
    // With no weight, diagramOf adds no load for the member itself.
    float UniformWeight(bool) const override { return 0; }
    std::string Notes(int* errorControl) const override {
        // Written only when a test sets it, so otherwise the caller's own value stands.
        if (results.errorControl != 0) *errorControl = results.errorControl;
        return results.notes;
    }
    std::string Messages(bool) const override { return results.messages; }
    LargestDeflection MaximumDeflectionLL(const DeflectionSearch& search) const override {
        return search.MemberKind == overhangMembers ? results.tipDeflection : results.liveDeflection;
    }
    // Ignores the search, so spans and overhangs share this value, and one that is too large fails
    // both checks.
    LargestDeflection MaximumDeflectionTL(const DeflectionSearch&) const override {
        return results.totalDeflection;
    }

private:
    const TrussResults& results;
};

}  // namespace selvara
