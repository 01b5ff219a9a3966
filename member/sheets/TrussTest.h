// Stands in for the truss engine in tests: a designed open-web truss with results that are made up.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "SheetTest.h"
#include "clsAnalysisEngine.h"
#include "clsDesign.h"

namespace selvara {

struct TrussResults : OpenWebResults {
    Output output{.CriticalComponentPercent = 0.87, .PricingLoad = 74, .PricingIndex = 61};
    bool ok = true, best = false;
    std::string name = "16 INCH Vek-QW", notes, messages;
    int errorControl = 0;  // 2 when the truss cannot be built
    LargestDeflection liveDeflection{.Value = 0.31, .Ratio = 774, .Allowable = 0.67};
    std::vector<double> live = {533, 533}, dead = {160, 160}, uplift = {0, 0};

    Output DesignOutput() const override { return output; }
    std::string BearingInfo(int end) const override {
        return std::string(end == 1 ? "Left" : "Right") + " Support: Top B1";
    }
};

// Calculates nothing: it records the loads and candidates that it is handed, in the order of the
// calls, and answers from the results. Tests read the two lists to see what the run passed on.
class TrussAnalysis : public clsAnalysisEngine {
public:
    TrussAnalysis(clsSystem& system, const StringTable& texts, const TrussResults& results)
        : clsAnalysisEngine(system, texts), results(results) {}

    std::vector<ApplicationLoadValues> applicationLoads;
    std::vector<OpenWebCandidate> candidates;

    bool IsLattica() const override { return true; }
    void ApplicationLoads(const ApplicationLoadValues& loads) override { applicationLoads.push_back(loads); }
    void LoadObjectQW(const OpenWebCandidate& candidate) override { candidates.push_back(candidate); }
    void DoAnalysis(const AnalysisRun&) override { ran = true; }
    // Becomes true with the first DoAnalysis and stays so, as nothing resets it; a newly made
    // analysis starts out incomplete.
    bool Complete() const override { return ran; }
    void LoadObject(DiagramReceiver&, float, float, int) const override {}
    void CalculateShearsMoments(float, float) override {}
    const OpenWebResults* QW() const override { return &results; }
    GoverningReaction MaxVerticalReaction(int support, AnalysisLoadType type, float, float, bool,
                                          bool) override {
        // Supports are counted from 1. Every type of load but the live load gets the dead
        // reaction. The index is not checked, so a test with more than two supports must first
        // lengthen the vectors.
        return {(type == liveLoad ? results.live : results.dead)[support - 1], 1};
    }
    GoverningReaction NetUplift(int support, AnalysisLoadType, float, float, bool) override {
        return {results.uplift[support - 1], 1.6f};
    }

private:
    const TrussResults& results;
    bool ran = false;
};

// Its product, messages and live load deflection come from the results too, and DoDesign leaves
// them as they are, so a design run cannot change what a test has set.
class TrussDesign : public clsDesign {
public:
    TrussDesign(Services& services, clsProperties& properties, const TrussResults& results)
        : clsDesign(services, properties), results(results) {}

    bool IsLattica() const override { return true; }
    void DoDesign(float) override {}
    bool OK() const override { return results.ok; }
    bool DesignBest() const override { return results.best; }
    std::string ProductName() const override { return results.name; }
    float UniformWeight(bool) const override { return 0; }
    std::string Notes(int* errorControl) const override {
        // The caller's value stays as it was unless a test sets an error; from then on the pointer
        // must not be null.
        if (results.errorControl != 0) *errorControl = results.errorControl;
        return results.notes;
    }
    std::string Messages(bool) const override { return results.messages; }
    LargestDeflection MaximumDeflectionLL(const DeflectionSearch&) const override {
        return results.liveDeflection;
    }
    // Fixed, unlike the live load deflection, which a test can set in the results.
    LargestDeflection MaximumDeflectionTL(const DeflectionSearch&) const override {
        return {.Value = 0.42, .Ratio = 571, .Allowable = 1};
    }

private:
    const TrussResults& results;
};

// Offers a second object, truss, whose engine is replaced by the classes above. The inherited
// printed() and sheet() still print output, so a test of the truss has to call PrintCalc on truss
// itself.
class TrussTest : public SheetTest {
protected:
    // Replaces the two factory methods, so the code that prints and runs the member is the real
    // one and just the engine behind it is made up. A member that is no open-web truss still gets
    // the real analysis and design.
    class Output : public clsOutputData {
    public:
        explicit Output(TrussTest& test) : clsOutputData(test.services, test.properties, test), test(test) {}

    protected:
        std::unique_ptr<IAnalysis> CreateAnalysis(bool openWeb) const override {
            if (!openWeb) return clsOutputData::CreateAnalysis(false);
            auto made = std::make_unique<TrussAnalysis>(test.system, test.services.texts, test.results);
            // Noted before the ownership goes to the caller. The pointer is good for as long as
            // the caller keeps this analysis, and the next one made takes its place.
            test.analysis = made.get();
            return made;
        }
        std::unique_ptr<IDesign> CreateDesign(bool openWeb) const override {
            if (!openWeb) return clsOutputData::CreateDesign(false);
            return std::make_unique<TrussDesign>(test.services, test.properties, test.results);
        }

    private:
        TrussTest& test;
    };

    TrussTest() {
        openWeb = true;
        geometry.Span(1, 20);
        truss.Geometry(geometry);
        truss.Loading(input.Loading);
        truss.Holes(input.Holes);
        truss.DesignMethod(IBC2021);
        IDesign& design = truss.Design();
        design.TypeUse(floorJoist);
        design.Category("Vek-QW");
        design.Item("N");
        design.EndDepth(1, 16);
        // 16 inches in feet, about 1.33. The float divisor matters, since 16 / 12 in whole numbers
        // would be 1.
        design.Tributary(16 / 12.0f);
        design.AppLiveLoad = 40;
        design.AppDeadLoad = 15;
        design.AppPartitionLoad = 15;
        design.AppLoadDuration(1);
        design.AppLoadDurationIndex = Floor;
    }

    TrussResults results;
    TrussAnalysis* analysis = nullptr;  // the latest one
    // Declared after results and analysis, so both exist when it is built, and it is destroyed
    // before the results that its engine refers to.
    Output truss{*this};
};

}  // namespace selvara
