/*
 * Tests the shortcuts that end work on a weak layout early or narrow the end panels to try. Each
 * test starts from the sample truss, already designed, changes a few ratios, limits or depths in
 * its records and calls one group of functions again. Later steps of a test see what earlier ones
 * left in these records, so their order matters.
 */
#include "DesignTest.h"
#include "EndPanelLog.h"
#include "HopelessLayouts.h"
#include "TemplateRules.h"

namespace trelvapi {
namespace {

// The sample has twelve top panels of 23.83, the members 26 to 37, and may have end panels of 11 to 24.
struct Accelerators : DesignTest<Fixture::sample> {
    Accelerators() { design(); }

    // Makes template 1 the current one, with panels of length 20. A count of 0 leaves the table of
    // that segment empty.
    void useTemplate(const BySegment<int>& counts) {
        run.mesh.request.CurrentTemplate = 1;
        for (Segment segment : allSegments)
            layout().TemplatePanelLengths[segment] = Table<double>::withRows(counts[segment], 20);
    }
    LayoutTemplate& layout() { return run.mesh.currentTemplate(); }
};

TEST_F(Accelerators, CountARunOfOverloadedPanelsOnlyWhenItEnds) {
    const auto isHeavy = [&](std::initializer_list<int> members) {
        const MemberDesignTables sound = run.tables;
        for (int member : members) run.tables.ChordMemberDesign[member].CompressionRatio = 1.1;
        const bool heavy = CheckOverloadPercent(context());
        run.tables = sound;
        return heavy;
    };
    EXPECT_FALSE(isHeavy({30, 31, 33}));
    EXPECT_TRUE(isHeavy({30, 31, 32}));
    EXPECT_FALSE(isHeavy({48, 49, 50}));
    // No two of these panels are neighbours, so it is their share, about 42 percent, that makes
    // the truss heavy.
    EXPECT_TRUE(isHeavy({26, 28, 30, 32, 34}));  // 5 of 12
    options.AcceleratorSwitches[2] = false;
    EXPECT_FALSE(isHeavy({30, 31, 32}));
}

TEST_F(Accelerators, GiveAnEndPatternUpForTwoSlightOverloadsUnderPointLoads) {
    run.use.PanelPercent[30] = run.use.PanelPercent[31] = 103;
    EXPECT_FALSE(hasCombinedBendingOverload(context()));

    run.analysed.loadList.Groups[1].Loads.add({});
    run.analysed.loads.MemberLoads.add({.LoadShape = Shape::point});
    EXPECT_TRUE(hasCombinedBendingOverload(context()));
    // At 105 a panel is no longer slightly overloaded, though the other one stays at 103 and the
    // point load remains.
    run.use.PanelPercent[30] = 105;
    EXPECT_FALSE(hasCombinedBendingOverload(context()));
}

TEST_F(Accelerators, ForbidTheLengthOfAnOverloadedEndPanel) {
    EndPanelLog log(run.mesh.ends.EndPanelLengthLimit);
    log.LogOverloadedEndPanels(context());
    EXPECT_FALSE(log.forbids(context()));

    useTemplate({1, 1, 0, 0});
    run.tables.PanelPointDesign[5].PinBearingRatio = 1.03;
    log.LogOverloadedEndPanels(context());
    EXPECT_TRUE(log.forbids(context()));
    // The logged length is the panel that failed less a quarter: 23.833 - 0.25 = 23.583. The left
    // limit becomes 23.6, and the right one stays at 24.
    EXPECT_NEAR(log.shortest(End::left), 286 / 12.0 - 0.25, 1e-9);
    EXPECT_EQ(run.mesh.ends.EndPanelLengthLimit, (ByEnd<double>{23.6, 24}));

    // One failure is logged already, so the check in the last round still answers False after 25
    // of them. The 26th, logged after that check, reaches the limit.
    for (int failure = 2; failure <= 26; ++failure) {
        EXPECT_FALSE(log.TemplateLoopLimit(layout()));
        log.LogOverloadedEndPanels(context());
    }
    EXPECT_TRUE(log.TemplateLoopLimit(layout()));
    useTemplate({2, 2, 0, 0});
    EXPECT_FALSE(log.TemplateLoopLimit(layout()));
}

TEST_F(Accelerators, GiveTheLengthsOfAFreePanel) {
    struct Case {
        const char* name;
        TrussProfile profile;
        double logged, start;
        int steps;
        double step;
    };
    using enum TrussProfile;
    // Start less steps times step gives the lower end of the range: 24 - 8 * 13/8 = 11, and 19 -
    // 10 * 0.8 = 11. From 12 only 1 would be left, so the start rises to 11 + 7 = 18. A logged 10
    // becomes the lower end itself, with 17 as the start.
    const Case cases[] = {
        {"near the longest panel", parallel, 24, 24, 8, 13 / 8.0},
        {"shorter", parallel, 19, 19, 10, 0.8},
        {"never less than seven inches of range", parallel, 12, 18, 10, 0.7},
        {"logged below the shortest", parallel, 10, 17, 10, 0.7},
        {"steps of about 1.5 in", tapered, 24, 24, 9, 13 / 9.0},
    };
    const EndGeometry ends = run.mesh.ends;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        run.mesh.ends = ends;
        input.Profile = c.profile;
        const PanelRange range = SetVariablePanelRange(context(), End::left, c.logged);
        EXPECT_NEAR(range.StartLength, c.start, 1e-9);
        EXPECT_EQ(range.StepCount, c.steps);
        EXPECT_NEAR(range.StepLength, c.step, 1e-9);
    }
}

TEST_F(Accelerators, AskForEndPanelsWhereTheEndIsShallow) {
    useTemplate({1, 1, 0, 0});
    EXPECT_TRUE(TemplateFitsSpan(context()));
    run.mesh.ends.EndPanelLengthLimit[End::right] = 21;
    EXPECT_FALSE(TemplateFitsSpan(context()));
    useTemplate({0, 0, 1, 0});
    EXPECT_TRUE(TemplateFitsSpan(context()));
    run.mesh.ends.EndPanelLengthLimit[End::right] = 16;
    EXPECT_FALSE(TemplateFitsSpan(context()));

    const auto suits = [&](const BySegment<int>& counts) {
        useTemplate(counts);
        return !TemplateUnsuitable(layout(), input, 286);
    };
    input.Profile = TrussProfile::tapered;
    input.RightEnd.TrussDepth = 26;
    EXPECT_FALSE(suits({2, 1, 2, 2}));
    EXPECT_TRUE(suits({2, 2, 0, 0}));
    input.LeftEnd.TrussDepth = 16.1;
    EXPECT_TRUE(suits({0, 0, 1, 1}));

    const Table<TemplatePanel> free{{Segment::topRight, 1}};
    // The panel is at the right end, whose depth is 26, so 55 is just allowed and 55.1 is too
    // long. The left depth of 16.1 would allow only 35.2.
    layout().length(free[1]) = 2 * 26 + 3;
    EXPECT_TRUE(VariableLengthFitsDepth(context(), free));
    layout().length(free[1]) += 0.1;
    EXPECT_FALSE(VariableLengthFitsDepth(context(), free));

    input.Profile = TrussProfile::pitched;
    input.RidgeDistance = 143.5;
    EXPECT_FALSE(suits({1, 1, 2, 2}));
    EXPECT_TRUE(suits({2, 2, 2, 2}));
}

TEST_F(Accelerators, ReadTheDescriptionOfATemplate) {
    // Capitals and blanks make no difference, and a word without a count adds nothing. The digits
    // of a length follow the count directly, so 2 at 18 becomes L218.
    EXPECT_EQ(EndPatternCode("Left Top:2,right top: 1,Symmetrical"), "|L2|R1|");
    EXPECT_EQ(EndPatternCode("Left Top:2 at 18"), "|L218|");
    EXPECT_EQ(EndPatternCode("Main panels"), "|");

    const auto isRejected = [&](const char* description, int freePanels = 1) {
        layout().TemplateDescription = description;
        return RejectTemplate(context(), freePanels);
    };
    EXPECT_FALSE(isRejected("Left Top:1", 2));
    EXPECT_TRUE(isRejected("Left Top:1", 3));
    EXPECT_TRUE(isRejected("Left Top:1,Duplicate"));
    run.mesh.ends.SymmetricalLayouts = true;
    EXPECT_TRUE(isRejected("Left Top:1"));
    EXPECT_FALSE(isRejected("Left Top:1,Right Top:1,Symmetrical"));
}

}  // namespace
}  // namespace trelvapi
