// A fixture for tests of a member's run and of what builds on it: a member of installed products, with a
// design and an analysis that a test may replace.
#pragma once
#include <gtest/gtest.h>

#include <functional>

#include "MadeUpRun.h"
#include "member/model/clsGeometry.h"
#include "member/products/clsProperties.h"
#include "member/products/clsSystem.h"
#include "member/run/DesignRun.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

// Tested is DesignRun, or a class that builds on it.
template <class Tested>
class MemberTest : public testing::Test, protected MemberInput {
protected:
    MemberTest() {
        properties.DesignsMethod(IBC2021);
        run.Geometry(geometry);
        run.Loading(input.Loading);
        run.Holes(input.Holes);
        run.DesignMethod(IBC2021);
    }

    void useJoist(TypeUseIndex use, float live, float dead, float spacing = 16 / 12.0f) {
        IDesign& design = run.Design();
        design.TypeUse(use);
        design.Category("Vek-I");
        design.Item("210");
        design.EndDepth(1, 11.875f);
        design.Tributary(spacing);
        load(use, live, dead);
    }
    // Two plies that carry the loads of the loads table alone.
    void useBeam() {
        IDesign& design = run.Design();
        design.TypeUse(floorBeam);
        design.Category("ZQ..");
        design.Item("Kestrum");
        design.Width(1.75f);
        design.EndDepth(1, 11.875f);
        design.Multiple(2);
        design.Tributary(1);
        load(floorBeam, 0, 0);
    }
    // An open-web truss of 20 feet, with 40 + 15 psf and partitions of 15 psf. Its results are made up.
    void useTruss() {
        openWeb = true;
        reactions = {{{533, 1}, {533, 1}}, {{160}, {160}}, {{}, {}}};
        makeAnalysis = [this] {
            auto made = std::make_unique<TrussAnalysis>(system, services.texts, reactions, results);
            analysis = made.get();
            return made;
        };
        makeDesign = [this] { return std::make_unique<TrussDesign>(services, properties, results); };
        run.DesignMethod(IBC2021);
        geometry.Span(1, 20);
        useJoist(floorJoist, 40, 15);
        IDesign& design = run.Design();
        design.Category("Vek-QW");
        design.Item("N");
        design.EndDepth(1, 16);
        design.AppPartitionLoad = 15;
        design.AppRoamingLoad = 250;
    }

    bool IsLattica() const override { return openWeb; }
    const clsInput& InputDetail(int) const override { return input; }
    bool BatchPrintingInProgress() const override { return batch; }

    class TestedRun : public Tested {
    public:
        explicit TestedRun(MemberTest& test) : Tested(test.services, test.properties, test), test(test) {}

    protected:
        std::unique_ptr<IAnalysis> CreateAnalysis(bool openWeb) const override {
            return test.makeAnalysis ? test.makeAnalysis() : Tested::CreateAnalysis(openWeb);
        }
        std::unique_ptr<IDesign> CreateDesign(bool openWeb) const override {
            return test.makeDesign ? test.makeDesign() : Tested::CreateDesign(openWeb);
        }

    private:
        MemberTest& test;
    };

    bool openWeb = false, batch = false;
    MadeUpReactions reactions{{{}, {}}, {{}, {}}, {{}, {}}};
    std::function<std::unique_ptr<IAnalysis>()> makeAnalysis;
    std::function<std::unique_ptr<IDesign>()> makeDesign;
    TrussResults results;
    TrussAnalysis* analysis = nullptr;  // the latest one of a truss

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsGeometry geometry{services.texts};
    clsInput input{1};
    TestedRun run{*this};

private:
    void load(TypeUseIndex use, float live, float dead) {
        IDesign& design = run.Design();
        const bool hasSnow = use == snowRoofJoist;
        design.DeflectionCriteriaLL(360);
        design.DeflectionCriteriaTL(240);
        design.AppLiveLoad = live;
        design.AppDeadLoad = dead;
        design.AppLoadDuration(hasSnow ? 1.15f : 1);
        design.AppLoadDurationIndex = hasSnow ? Snow : Floor;
    }
};

using RunTest = MemberTest<DesignRun>;

}  // namespace selvara
