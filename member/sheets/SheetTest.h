// A fixture for tests of the sheets: a member of installed products, which the real analysis and design run
// on.
#pragma once
#include <gtest/gtest.h>

#include "RecordingCanvas.h"
#include "ScriptedHost.h"
#include "clsGeometry.h"
#include "clsOutputData.h"
#include "clsProperties.h"
#include "clsSystem.h"

namespace selvara {

class SheetTest : public testing::Test, protected MemberInput {
protected:
    SheetTest() {
        properties.DesignsMethod(IBC2021);
        output.Geometry(geometry);
        output.Loading(input.Loading);
        output.Holes(input.Holes);
        output.DesignMethod(IBC2021);
    }

    // An I-joist with 16 in between joists, or with another spacing in feet.
    void useJoist(TypeUseIndex use, float live, float dead, float spacing = 16 / 12.0f) {
        IDesign& design = output.Design();
        design.TypeUse(use);
        design.Category("Vek-I");
        design.Item("210");
        design.EndDepth(1, 11.875f);
        design.Multiple(1);
        design.Tributary(spacing);
        loadMember(use, live, dead);
    }
    // Two plies of laminated veneer, with loads in pounds per foot alone.
    void useBeam(float depth = 11.875f) {
        IDesign& design = output.Design();
        design.TypeUse(floorBeam);
        design.Category("ZQ..");
        design.Item("Kestrum");
        design.Width(1.75f);
        design.EndDepth(1, depth);
        design.Multiple(2);
        design.Tributary(1);
        loadMember(floorBeam, 0, 0);
    }

    bool IsLattica() const override { return openWeb; }
    const clsInput& InputDetail(int) const override { return input; }
    bool BatchPrintingInProgress() const override { return batch; }

    bool openWeb = false, batch = false;
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsGeometry geometry{services.texts};
    clsInput input{1};
    clsOutputData output{services, properties, *this};

private:
    void loadMember(TypeUseIndex use, float live, float dead) {
        IDesign& design = output.Design();
        const bool isSnow = use == snowRoofJoist || use == snowRoofBeam;
        design.DeflectionCriteriaLL(360);
        design.DeflectionCriteriaTL(240);
        design.AppLiveLoad = live;
        design.AppDeadLoad = dead;
        design.AppLoadDuration(isSnow ? 1.15f : 1);
        design.AppLoadDurationIndex = isSnow ? Snow : Floor;
    }
};

}  // namespace selvara
