// A fixture for tests of the sheets: a member of installed products, with a design and an analysis that a
// test may replace.
#pragma once
#include <gtest/gtest.h>

#include <functional>

#include "clsOutputData.h"
#include "member/analysis/clsAnalysisEngine.h"
#include "member/model/clsGeometry.h"
#include "member/products/clsProperties.h"
#include "member/products/clsSystem.h"
#include "platform/testing/RecordingCanvas.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

// The texts of a canvas line by line, with "|" between those that were placed apart.
inline std::string linesOf(const platform::RecordingCanvas& canvas) {
    std::string lines;
    double y = -1;
    for (const platform::RecordingCanvas::Step& step : canvas.steps) {
        if (step.kind != platform::RecordingCanvas::Step::text) continue;
        if (y >= 0) lines += step.from.y == y ? "|" : "\n";
        lines += step.words;
        y = step.from.y;
    }
    return lines + "\n";
}

// An analysis that ran, with the reactions of each support as a test makes them up.
struct MadeUpReactions {
    std::vector<GoverningReaction> live, dead, uplift;
};
class MadeUpAnalysis : public clsAnalysisEngine {
public:
    MadeUpAnalysis(clsSystem& system, const StringTable& texts, const MadeUpReactions& reactions)
        : clsAnalysisEngine(system, texts), reactions(reactions) {}

    void DoAnalysis(const AnalysisRun&) override {}
    bool Complete() const override { return true; }
    void CalculateShearsMoments(float, float) override {}
    void LoadObject(DiagramReceiver& diagram, float, float, int) const override {
        diagram.OverallVMLength(12);
        diagram.AppendVM(100, 0, 0, 0);
        diagram.AppendVM(0, -100, 0, 12);
    }
    GoverningReaction MaxVerticalReaction(int support, AnalysisLoadType type, float, float, bool,
                                          bool) override {
        return (type == liveLoad ? reactions.live : reactions.dead).at(support - 1);
    }
    GoverningReaction NetUplift(int support, AnalysisLoadType, float, float, bool) override {
        return reactions.uplift.at(support - 1);
    }

private:
    const MadeUpReactions& reactions;
};

class SheetTest : public testing::Test, protected MemberInput {
protected:
    SheetTest() {
        properties.DesignsMethod(IBC2021);
        output.Geometry(geometry);
        output.Loading(input.Loading);
        output.Holes(input.Holes);
        output.DesignMethod(IBC2021);
    }

    void useJoist(TypeUseIndex use, float live, float dead, float spacing = 16 / 12.0f) {
        IDesign& design = output.Design();
        design.TypeUse(use);
        design.Category("Vek-I");
        design.Item("210");
        design.EndDepth(1, 11.875f);
        design.Tributary(spacing);
        load(use, live, dead);
    }
    // Two plies that carry the loads of the loads table alone.
    void useBeam() {
        IDesign& design = output.Design();
        design.TypeUse(floorBeam);
        design.Category("ZQ..");
        design.Item("Kestrum");
        design.Width(1.75f);
        design.EndDepth(1, 11.875f);
        design.Multiple(2);
        design.Tributary(1);
        load(floorBeam, 0, 0);
    }

    // The sheet on paper.
    platform::RecordingCanvas printed(const SheetTexts& details = {}) {
        platform::RecordingCanvas paper({11520, 15120}, platform::Surface::printer);
        EXPECT_TRUE(output.PrintCalc(paper, {0, 1 / 15.0f, 5}, details)) << host.asked.back().text;
        EXPECT_TRUE(paper.finished);
        return paper;
    }
    std::string sheet(const SheetTexts& details = {}) { return linesOf(printed(details)); }

    bool IsLattica() const override { return openWeb; }
    const clsInput& InputDetail(int) const override { return input; }
    bool BatchPrintingInProgress() const override { return batch; }

    class Output : public clsOutputData {
    public:
        explicit Output(SheetTest& test) : clsOutputData(test.services, test.properties, test), test(test) {}

    protected:
        std::unique_ptr<IAnalysis> CreateAnalysis(bool openWeb) const override {
            return test.makeAnalysis ? test.makeAnalysis() : clsOutputData::CreateAnalysis(openWeb);
        }
        std::unique_ptr<IDesign> CreateDesign(bool openWeb) const override {
            return test.makeDesign ? test.makeDesign() : clsOutputData::CreateDesign(openWeb);
        }

    private:
        SheetTest& test;
    };

    bool openWeb = false, batch = false;
    MadeUpReactions reactions{
        {{}, {}},
        {{}, {}},
        {{}, {}}
    };
    std::function<std::unique_ptr<IAnalysis>()> makeAnalysis;
    std::function<std::unique_ptr<IDesign>()> makeDesign;

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsGeometry geometry{services.texts};
    clsInput input{1};
    Output output{*this};

private:
    void load(TypeUseIndex use, float live, float dead) {
        IDesign& design = output.Design();
        const bool hasSnow = use == snowRoofJoist;
        design.DeflectionCriteriaLL(360);
        design.DeflectionCriteriaTL(240);
        design.AppLiveLoad = live;
        design.AppDeadLoad = dead;
        design.AppLoadDuration(hasSnow ? 1.15f : 1);
        design.AppLoadDurationIndex = hasSnow ? Snow : Floor;
    }
};

}  // namespace selvara
