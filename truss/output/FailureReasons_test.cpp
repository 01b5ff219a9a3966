#include "FailureReasons.h"

#include <gtest/gtest.h>

#include "DesignedTruss.h"
#include "Findings.h"

namespace trelvapi {
namespace {

TEST(FailureReasons, AreNumberedAndMissingOutputsLeaveADesignValid) {
    DesignedTruss truss;
    truss.design();
    EXPECT_EQ(DesignFailureReasons(truss.context().layout(), {.controllingPercent = 102}).text, "");
    FailureReasons reasons = DesignFailureReasons(truss.context().layout(), {.OutputIncomplete = true});
    EXPECT_TRUE(reasons.isValid);
    EXPECT_EQ(reasons.text, "\r\n1. The output files of this design were not written.");

    truss.run.layout.NotDrillable = truss.run.mesh.webAngles.WebPairAngleFlag = true;
    truss.run.tables.EndPinRecord[Chord::bottom][End::right].PinToEndDistance = 0.5;
    listMessages(truss.context());
    reasons = DesignFailureReasons(truss.context().layout(), {.controllingPercent = 102.1});
    EXPECT_FALSE(reasons.isValid);
    EXPECT_EQ(reasons.text,
              "\r\n1. Panel layout can not be set up on the drill."
              "\r\n2. Two webs at a pin open at too small an angle."
              "\r\n3. A chord ends too close to its last pin, or a bearing clip does not fit."
              "\r\n4. A member or connection is loaded above the capacity limit.");
}

TEST(FailureReasons, AUsersLayoutMayMissTheSpanByHalfOfEachSupport) {
    struct Case {
        double error;
        bool isValid;
        std::string message;
    };
    const Case cases[] = {
        {0.25,  true,  ""                                                     },
        {-4.99, true,  "A DESIGN SPAN ERROR HAS OCCURRED. - VALIDATE DESIGN\n"},
        {5.01,  false, ""                                                     },
    };
    DesignedTruss truss;
    truss.design();
    truss.options.FixedLayoutRequested = true;
    TrussEndInput& left = truss.records.input.LeftEnd;
    left.TopChordAdjustment -= 8 - left.SupportWidth;  // the chord ends where it did
    left.SupportWidth = 8;
    truss.records.input.RightEnd.SupportWidth = 4;
    for (const Case& c : cases) {
        truss.records.input.ClearSpan = 288 + c.error;
        EXPECT_EQ(DesignFailureReasons(truss.context().layout(), {}, SpanMessage::shown).isValid, c.isValid);
        EXPECT_EQ(truss.takeMessages(), c.message);
    }
}

}  // namespace
}  // namespace trelvapi
