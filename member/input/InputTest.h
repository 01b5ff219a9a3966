// A fixture for tests of the input: a floor joist of an installed product, opened and ready to design.
#pragma once
#include <gtest/gtest.h>

#include "clsInputData.h"
#include "member/products/clsSystem.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

class InputTest : public testing::Test {
protected:
    // One span of 16 ft with joists each 16 in, 40 psf of live and 15 psf of dead load.
    InputTest() {
        MemberValues& member = input.InputDetail();
        member.AppMemUse = "Glued Floor Joist";
        member.AppLiveLoad = 40;
        member.AppDeadLoad = 15;
        member.AppLoadDur = 100;
        member.AppLoadDurIndex = Floor;
        member.Series = "Vek-I";
        member.Product = "210";
        member.Depth = 11.875f;
        member.Multiple = 1;
        member.LLDefl = 480;
        member.TLDefl = 240;
        member.Sheathing = 4;
        member.Span[1] = 16;
        member.Tributary = 16 / 12.0f;
        input.DesignMethod(IBC2021);
        open();
    }

    void open() {
        input.OpenMark();
        input.applyInput();
    }

    // The program is installed for the maker's engineer, who may do more than this user.
    void useSalesUser() {
        const platform::Path profile = host.folders / "profile";
        platform::writeFile(profile, "\"\",\"WINSLOPE\",\"\"");
        services.user = clsUser(profile, services.texts);
    }

    IDesign& design() { return input.OutputData().Design(); }

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsInputData input{services, properties};
};

}  // namespace selvara
