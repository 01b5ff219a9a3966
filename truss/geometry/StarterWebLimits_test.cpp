/*
 * Tests the limits set before the design and the check of the designed webs on a small hand-made
 * truss. Each test changes the clips, slopes, reactions or pins in the fixture's records, then
 * calls SetStarterWebAngles and reads the limits through a reference, or lets checkLeftWebAt lean
 * the left web and return the findings. The changes stay in the fixture until the test ends, so
 * later steps in a test build on earlier ones.
 */
#include "StarterWebLimits.h"

#include <gtest/gtest.h>

#include <cmath>

#include "Angles.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

struct StarterWebLimits : testing::Test, MeshedTruss {
    StarterWebLimits() : MeshedTruss(Fixture::trussA) { model = modelOfTrussR(); }

    // Both ends get the same sign, so the chord is one straight line. A positive angle makes the
    // left end the low one and the right end the high one.
    void slopeTopChord(double degrees) {
        records.chords.TrussChordSlope = {radiansOf(degrees), 0, radiansOf(degrees), 0};
    }

    StarterWebCheck checkLeftWebAt(double degrees) {
        // Moves the far node of the left web sideways, 14.5 below its pin, until the web has the
        // wanted angle from the vertical: 45 degrees puts it at 3 + 14.5 = 17.5.
        model.NodeX[4] = 3 + 14.5 * std::tan(radiansOf(degrees));
        return CheckStarterWebAngleLimits(records.input, records.chords, properties, model, designed.Webs,
                                          End::left);
    }

    ByEnd<BearingClipRecord>& clips = records.input.BearingClipRecords;
    // Refers to the table inside the mesh, so it shows the result of the latest call without being
    // fetched again.
    const ByWebSlot<double>& limits = mesh.bearings.StarterWebAngleLimit;
};

TEST_F(StarterWebLimits, GoByTheStyleOfTheClip) {
    using enum ClipStyle;
    struct Case {
        const char* name;
        ClipStyle style;
        bool fromChordNormal;
        double slope, left, right;
    };
    // Left and right are the inner webs. A slope of 5 turns 22 into 27 at the low end and 17 at
    // the high end. A slope of -15 gives 7, held at 10, and 37.
    const Case cases[] = {
        // clang-format off
        {"from the vertical",                        rotated,    false, 5,   22, 22},
        {"from the chord's normal",                  rotated,    true,  5,   27, 17},
        {"never below 10",                           rotated,    true,  -15, 10, 37},
        {"from the table, and less at the high end", centredPin, false, 5,   28, 23},
        {"the same from the chord's normal",         centredPin, true,  5,   33, 23},
        {"a pedestal takes no slope",                pedestal,   true,  5,   22, 22},
        {"a flush clip has none",                    flush,      true,  5,   0,  0 },
        // clang-format on
    };
    // The row gives 28 for a centred pin. The left end is low and adds the slope only if the clip
    // asks for it, while the right end takes 5 off in both cases.
    properties.StarterAngles = {{false, 20, 2000, 28}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        for (BearingClipRecord& clip : clips)
            clip.Style = c.style, clip.StAnglePerpToChord = c.fromChordNormal;
        slopeTopChord(c.slope);
        SetStarterWebAngles(context());
        EXPECT_NEAR(limits[WebSlot::leftInner], c.left, 1e-6);
        EXPECT_NEAR(limits[WebSlot::rightInner], c.right, 1e-6);
    }

    // The last case left flush clips, which give 0, so the 25 shows that the reinforcement
    // overrides the clip.
    properties.ChordReinforcementSections[End::left].Depth = 1.5;
    SetStarterWebAngles(context());
    EXPECT_EQ(limits[WebSlot::leftInner], 25);

    // The left end is reinforced and returns before its style is looked at, so the error comes
    // from the right one.
    clips[End::right].Style = notSet;
    EXPECT_THROW(SetStarterWebAngles(context()), platform::Error);
}

// The chord rises to the right by 5 degrees. A web that leans the same way gets them on top of its 22.
TEST_F(StarterWebLimits, CountTheSlopeTheSameWayBesideTwoPins) {
    for (BearingClipRecord& clip : clips) clip.StAnglePerpToChord = true;
    slopeTopChord(5);
    // The slots are left outer, left inner, right inner, right outer. The end without a second pin
    // keeps 0 in its outer slot.
    for (const auto& [end, expected] : {std::pair{End::left, ByWebSlot<double>{17, 27, 17, 0}},
                                        {End::right, ByWebSlot<double>{0, 27, 17, 27}}}) {
        model.SupportNodes[other(end)].secondPin = std::nullopt;
        // For these limits it matters that there is a second pin, not which node it is.
        model.SupportNodes[end].secondPin = 5;
        SetStarterWebAngles(context());
        for (const WebSlot slot : allWebSlots) EXPECT_NEAR(limits[slot], expected[slot], 1e-6);
    }
}

TEST_F(StarterWebLimits, RiseWithTheLargestReactionOfTheirOwnPin) {
    for (BearingClipRecord& clip : clips) clip.LargeDiameterWebReaction = 2000;
    records.input.LeftEnd.IsTopChordBearing = false;
    // The left end has no limit but still owns the first column. The right end reads the second,
    // where the larger of 2001 and 1000 is over 2000 and brings the large web's 25.
    designed.VerticalReactions = {{900, 2001}, {900, 1000}};
    SetStarterWebAngles(context());
    EXPECT_EQ(limits, (ByWebSlot<double>{0, 0, 25, 0}));

    records.input.LeftEnd.IsTopChordBearing = true;
    model.SupportNodes[End::left].secondPin = 5;
    // Three pins now share one layout. 2001 is over the clip's 2000 and gives 25, but 2000 itself
    // is not and stays at 22.
    designed.VerticalReactions = {{2001, 2000, 900}};
    SetStarterWebAngles(context());
    EXPECT_EQ(limits, (ByWebSlot<double>{25, 22, 22, 0}));
}

TEST_F(StarterWebLimits, JudgeTheDesignedWeb) {
    using enum ClipStyle;
    struct Case {
        ClipStyle style;
        double diameter, angle;
        std::optional<double> passedLimit;
    };
    // The wider tube of 1.125 raises the rotated clip's limit from 22 to 25, so 24.9 fails. The
    // pedestal and flush cases lie just inside and just outside their allowances, and a centred
    // pin accepts even 5 degrees.
    const Case cases[] = {
        // clang-format off
        {rotated,    1,     22.01, {}},
        {rotated,    1,     21.99, 22},
        {rotated,    1.125, 24.9,  25},
        {pedestal,   1,     21.9,  22},
        {pedestal,   1,     45.09, {}},
        {pedestal,   1,     45.2,  45},
        {flush,      1,     49.4,  50},
        {flush,      1,     49.51, {}},
        {flush,      1,     50.49, {}},
        {flush,      1,     50.6,  50},
        {centredPin, 1,     5,     {}},
        // clang-format on
    };
    // The flush clip takes its angle from this record, while the pedestal and the rotated clip use
    // the 22 of the bearing clip.
    records.input.ClipDesignRecords[End::left].MinStarterWebAngle = 50;
    designed.Webs = Table<WebDesign>::withRows(24);
    // Links web 1 to the material row whose diameter each case sets.
    designed.Webs[1].MaterialRow = 1;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.angle);
        clips[End::left].Style = c.style;
        properties.WebMaterialTable[1].Diameter = c.diameter;
        const StarterWebCheck check = checkLeftWebAt(c.angle);
        const std::optional<StarterWebFailure>& failure = check.failures[WebSlot::leftInner];
        EXPECT_EQ(check.limits[WebSlot::leftInner].has_value(), c.style == rotated);
        ASSERT_EQ(failure.has_value(), c.passedLimit.has_value());
        if (!failure) continue;
        EXPECT_EQ(failure->web, 1);
        EXPECT_NEAR(failure->angle, c.angle, 1e-6);
        // Exact on purpose: the limit is reported without the allowance, 45 and not 45.1.
        EXPECT_EQ(failure->limit, c.passedLimit);
        EXPECT_EQ(failure->hasRange, c.style != rotated);
    }
}

TEST_F(StarterWebLimits, FindNoFaultAtASupportWithoutAWeb) {
    // No web ends at this node, so the slot is empty and must be skipped. Its angle would read as
    // 0 and fail against both the 22 and the 50.
    model.SupportNodes[End::left].pin = 1;
    records.input.ClipDesignRecords[End::left].MinStarterWebAngle = 50;
    for (ClipStyle style : {ClipStyle::pedestal, ClipStyle::flush}) {
        clips[End::left].Style = style;
        EXPECT_FALSE(checkLeftWebAt(5).failures[WebSlot::leftInner]);
    }
}

}  // namespace
}  // namespace trelvapi
