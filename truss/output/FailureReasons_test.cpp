/*
 * These tests design a truss and then change its flags, input or span, to see which reasons
 * DesignFailureReasons gives and whether the design stays valid. The layout is always searched
 * first and declared the user's own afterwards, since the checks of span and support pass over a
 * layout that the search has found. From there the mesh stays put and the clear span is moved,
 * which makes the same layout too long or too short. The last test does this at both ends for
 * several kinds of clip.
 */
#include "FailureReasons.h"

#include <gtest/gtest.h>

#include "truss/design/MessagesAndNotes.h"
#include "truss/testing/DesignedTruss.h"

namespace trelvapi {
namespace {

TEST(FailureReasons, AreNumberedAndMissingOutputsLeaveADesignValid) {
    DesignedTruss truss;
    truss.design();
    // The capacity limit lies between this load and the 102.1 below: 102 gives no reason yet.
    EXPECT_EQ(DesignFailureReasons(truss.context().layout(), {.controllingPercent = 102}).text, "");
    FailureReasons reasons = DesignFailureReasons(truss.context().layout(), {.OutputIncomplete = true});
    EXPECT_TRUE(reasons.isValid);
    EXPECT_EQ(reasons.text, "\r\n1. The output files of this design were not written.");

    truss.run.layout.NotDrillable = truss.run.mesh.webAngles.WebPairAngleFlag = true;
    truss.run.tables.EndPinRecord[Chord::bottom][End::right].PinToEndDistance = 0.5;
    // The flag for the end panel is not set by hand. It follows from the short end distance when
    // the messages are listed, so this must come before the reasons are asked for.
    listMessages(truss.context());
    reasons = DesignFailureReasons(truss.context().layout(), {.controllingPercent = 102.1});
    EXPECT_FALSE(reasons.isValid);
    // The numbers follow the order in which the reasons are checked, with the drill first, not the
    // order in which the faults were set.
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
    // A positive error lengthens the clear span and so leaves the layout too short. Half of the 8
    // inch support is capped at 3 and half of the 4 inch one is 2, so no more than 5 can be
    // missed. 0.25 is under the 0.255 that goes unnoticed. At 5.01 there is a reason to fail, and
    // therefore no message.
    const Case cases[] = {
        {0.25, true, ""},
        {-4.99, true, "A DESIGN SPAN ERROR HAS OCCURRED. - VALIDATE DESIGN\n"},
        {5.01, false, ""},
    };
    DesignedTruss truss;
    truss.design();
    truss.options.FixedLayoutRequested = true;
    TrussEndInput& left = truss.records.input.LeftEnd;
    // Needs the old width, so it must come before the new one is set.
    left.TopChordAdjustment -= 8 - left.SupportWidth;  // the chord ends where it did
    left.SupportWidth = 8;
    truss.records.input.RightEnd.SupportWidth = 4;
    for (const Case& c : cases) {
        truss.records.input.ClearSpan = 288 + c.error;
        EXPECT_EQ(DesignFailureReasons(truss.context().layout(), {}).isValid, c.isValid);
        reportSpanError(truss.context().layout());
        EXPECT_EQ(truss.takeMessages(), c.message);
    }
}

// By hand: a clip keeps 1.5 of bearing. Of these 0.75 lie inside a pin that stands over its support, or less
// where the clip holds more of the chord beyond it.
TEST(FailureReasons, AUsersLayoutFailsWhenAClipNoLongerRestsOnItsSupport) {
    struct Case {
        const char* name;
        EndShape end;
        double width, cutoff;
        double tooShort, tooLong;  // by which the clip lets the layout be, beside 1.75 at the other end
    };
    const EndShape beside{}, over{.clip = 102}, below{.bearing = Chord::bottom}, flush{.clip = 113};
    // By hand, for a pin beside the support: a width of 2 less 1.5 of bearing leaves 0.5 both
    // ways. With 3.5 and a cutoff of -1.5 the chord covers 2, which leaves 0.5 into the span;
    // outward 3.5 - 1.5 = 2 is capped at half the width, 1.75. On the wide support the cap is 3
    // instead of 4.
    const Case cases[] = {
        // clang-format off
        {"pin beside the support",        beside, 3.5, -0.25, 1.75, 1.75},
        {"pin beside a narrow support",   beside, 2,   0,     0.5,  0.5 },
        {"chord that ends on its middle", beside, 3.5, -1.5,  0.5,  1.75},
        {"pin over the support",          over,   3.5, 0,     1,    1.75},
        {"pin over a wide support",       over,   8,   0,     1.75, 3   },
        {"pin over its middle",           below,  3.5, 0,     1.25, 1   },
        {"flush clip",                    flush,  3.5, 0,     0.25, 1.75},
        // clang-format on
    };
    for (const Case& c : cases) {
        for (End end : bothEnds) {
            SCOPED_TRACE(std::string(c.name) + (end == End::left ? ", left" : ", right"));
            DesignedTruss truss(Fixture::installed);
            TrussShape shape;
            (end == End::left ? shape.left : shape.right) = c.end;
            giveShape(shape, truss.records.input);
            // Width and cutoff are set after the shape, so that they hold whatever giveShape
            // enters, and before the design, which has to be built on them.
            TrussEndInput& support = truss.records.input[end];
            support.SupportWidth = c.width;
            support.TopChordAdjustment = support.BtmChordAdjustment = c.cutoff;
            truss.design();
            ASSERT_TRUE(truss.run.isFinished) << truss.takeMessages();

            truss.options.FixedLayoutRequested = true;
            const double clearSpan = truss.records.input.ClearSpan;
            // A shorter clear span makes the unchanged layout too long; a negative value makes it
            // too short. Each call starts from the span as designed, so the calls do not add up.
            const auto rests = [&](double tooLong) {
                truss.records.input.ClearSpan = clearSpan - tooLong;
                return DesignFailureReasons(truss.context().layout(), {}).isValid;
            };
            // Each limit is tried 0.01 to either side. For the narrow support it is 1.75 + 0.5 =
            // 2.25, so 2.24 still rests and 2.26 does not.
            EXPECT_TRUE(rests(-1.75 - c.tooShort + 0.01));
            EXPECT_FALSE(rests(-1.75 - c.tooShort - 0.01));
            EXPECT_TRUE(rests(1.75 + c.tooLong - 0.01));
            EXPECT_FALSE(rests(1.75 + c.tooLong + 0.01));
        }
    }
}

}  // namespace
}  // namespace trelvapi
