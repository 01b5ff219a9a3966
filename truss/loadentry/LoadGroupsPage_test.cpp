/*
 * Tests the rules of the load groups page without its window: how groups are made, copied and
 * deleted, when a change costs the member its design, and whether an entered load reaches the
 * analysis with the right force and place. The tests drive the page, read the stored rows back
 * through separate tables, and check what the user was told. Since a design lives both in the
 * workspace and as a status in the job, they set and check both.
 */
#include "LoadGroupsPage.h"

#include "platform/testing/RecordingCanvas.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using namespace platform;

constexpr char statusWasReset[] =
    "This action has updated the design status to NEW for the current Member Type ID.";

class LoadGroups : public WorkspaceTest {
protected:
    explicit LoadGroups(Fixture fixture = Fixture::trussA) : WorkspaceTest(fixture) {
        // Answers the question form in place of a user. The answer is read when the form asks, so
        // a test can change deletionAnswer after construction.
        question.ParentForm = [this] { question.nButtonPushed = deletionAnswer; };
    }

    bool open() { return workspace.openPage(PageButton::loads); }
    // Designs the member and writes the status straight to the job, because keepsDesign() needs
    // both a designed workspace and a status that reads as clean.
    void designAndStore() {
        design();
        job.JobDB.file().run({"UPDATE MasterIndex SET MemberStatus = 5"});
    }
    bool keepsDesign() const { return workspace.isDesigned() && status() == DesignStatus::clean; }
    bool lostDesign() const { return !workspace.hasLayout() && status() == DesignStatus::notDesigned; }

    LoadGroupsPage page{workspace};
    LoadTables tables{engine.units, job, records.identity.MemberTypeIDIndex};
    quenmar::cfrmMessage& question = engine.forms.gfrmMessage;
    std::int16_t deletionAnswer = answerYes;
};

class WithoutLoadGroups : public LoadGroups {
protected:
    WithoutLoadGroups() : LoadGroups(Fixture::sample) {}
};

TEST_F(WithoutLoadGroups, ThePageOpensOnlyWithAFirstOne) {
    designAndStore();
    EXPECT_FALSE(open());
    EXPECT_EQ(said(), "No Load Groups Defined.  Create one?\n" + wording(4501));
    EXPECT_TRUE(keepsDesign());

    host.answers = {answerYes};
    engine.forms.gMDI.txtQuantity.Text("7");
    EXPECT_TRUE(open());
    EXPECT_EQ(tables.groups(), std::vector{(LoadGroupSummary{1, "DEFAULT 1", 24, 0, 7})});
    EXPECT_EQ(tables.loads(1).at(0).ACM, MagnitudeUnits::internal);
    EXPECT_TRUE(lostDesign());
}

// The sample is symmetrical, so its two reactions tell where a load's resultant stands.
TEST_F(WithoutLoadGroups, ALoadReachesTheDesignAsTheEditorShowsIt) {
    using enum LoadType;
    namespace field = LoadFields;
    // Each case holds what the user enters and the force that must reach one truss. The wall is 15
    // plf on trusses 2 ft apart, so 15 * 2 = 30 lb. The uplift is -3 psf * 8 ft * 2 ft = -48 lb,
    // centred at (100 + 196) / 2 = 148. The triangle averages 6 plf over 10 ft, so 60 lb at 30 +
    // 120 * 2 / 3 = 110. The 40 lb at 30 degrees split into 40 * sin 30 = 20 down and 40 * cos 30
    // = 34.641 to the right.
    struct Case {
        const char* name;
        LoadType type;
        LoadedChord chord;
        Quantity units;
        int sideView;
        const char *from, *to, *start, *end;
        double down, right;           // lb
        std::optional<double> place;  // in from the left grid line
    };
    constexpr LoadedChord top = LoadedChord::top, bottom = LoadedChord::bottom;
    constexpr Quantity pounds = Quantity::force, plf = Quantity::lineLoad, psf = Quantity::areaLoad;
    const Case cases[] = {
        // clang-format off
        {"a point load",                        point,   top,    pounds, 1, "6'",  "",    "40", "",   40,  0,      72 },
        {"a wall across trusses 2 ft apart",    point,   bottom, plf,    2, "200", "",    "15", "",   30,  0,      200},
        {"uplift on 8 ft by 2 ft",              uniform, top,    psf,    1, "100", "196", "-3", "",   -48, 0,      148},
        {"a triangle over 10 ft",               tapered, bottom, plf,    1, "30",  "150", "0",  "12", 60,  0,      110},
        {"down and to the right at 30 degrees", angled,  top,    pounds, 6, "100", "",    "40", "",   20,  34.641, {} },
        {"a pull at the left end",              axial,   top,    pounds, 1, "",    "",    "50", "",   0,   -50,    {} },
        // clang-format on
    };
    host.answers = {answerYes};
    ASSERT_TRUE(open());
    for (const Case& c : cases) {
        // Opening has already made the group for the first case, so group numbers run from 1 in
        // the order of the cases.
        if (&c != cases) page.add();
        page.editLoads([&](LoadEditor& editor) {
            // The type comes first because choosing it can change other fields, as an angled load
            // sets the units to LBS.
            editor.choose(field::type, numberOf(c.type));
            editor.choose(field::loadClass, numberOf(LoadClass::snow));
            editor.choose(field::chord, numberOf(c.chord));
            editor.choose(field::units, numberOf(c.units));
            editor.choose(field::sideView, c.sideView);
            editor.enter(field::start, c.from);
            editor.enter(field::end, c.to);
            editor.enter(field::startLive, c.start);
            editor.enter(field::endLive, c.end);
            editor.enter(field::slope, "30");
        });
    }
    design();

    const AnalysedLayout& analysed = workspace.run.analysed;
    for (int group = 1; const Case& c : cases) {
        SCOPED_TRACE(c.name);
        double left = 0, right = 0, horizontal = 0;
        for (int number = 1; const AnalysisCase& loading : analysed.loads.AnalysisCases) {
            // The number must advance before a case is skipped, because the reactions are indexed
            // by analysis case from 1.
            const SupportForces& supports = analysed.results.Reaction[number++];
            if (loading.CaseGroup != group || loading.CaseClass != LoadClass::snow) continue;
            left += supports[1].vertical;
            right += supports[2].vertical;
            for (int row = loading.FirstLoad; row <= loading.LastLoad; ++row) {
                const MemberLoad& load = analysed.loads.MemberLoads[row];
                if (load.isConcentrated()) horizontal += load.AxialLoad;  // the deck takes it back
            }
        }
        ++group;
        EXPECT_NEAR(left + right, c.down, 0.01);
        EXPECT_NEAR(horizontal, c.right, 0.01);
        // The pull at the left end has no downward force, so the division below would be by zero.
        if (!c.place) continue;
        // For a load P at x from the middle of a span L, right - left = 2 * P * x / L, which is
        // solved here for x. With 30 lb left, 10 lb right and a span of 280, x = -20 / 40 * 140 =
        // -70, left of the middle.
        const double fromMiddle = (right - left) / c.down * records.chords.DesignSpan / 2;
        EXPECT_NEAR(records.input.ReferenceSpan / 2 + fromMiddle, *c.place, 0.01);
    }
}

TEST_F(LoadGroups, AreCopiedAddedAndDeleted) {
    open();
    page.add();
    page.go(0);
    page.copy();
    EXPECT_EQ(page.positionText(), "Load Group # 3 of  3");
    const std::vector<LoadGroupsPage::Line> copied = page.lines();
    ASSERT_EQ(copied.size(), 2u);
    EXPECT_EQ(copied[0], (LoadGroupsPage::Line{"1", "Concentrated load", "Dead 1000, live 0 LBS at 72.000\"",
                                               "DEFAULT"}));

    page.go(1);
    page.remove();
    page.go(9);
    EXPECT_EQ(page.positionText(), "Load Group # 2 of  2");
    EXPECT_EQ(page.lines(), copied);

    page.remove();
    page.remove();
    page.copy();
    EXPECT_EQ(page.positionText(), wording(3016));
    EXPECT_TRUE(page.lines().empty());
    // With no group left, editing makes a group with one load, which the copies below then
    // multiply.
    page.editLoads([](LoadEditor& editor) { EXPECT_EQ(editor.count(), 1); });
    EXPECT_EQ(said(), "");

    // One group and eight copies make nine; the ninth copy is refused, and so is the added group
    // after it.
    for (int more = 0; more < 9; ++more) page.copy();
    EXPECT_EQ(said(), wording(3510));
    page.add();
    EXPECT_TRUE(said().ends_with("this one.\n" + wording(3509)));
    EXPECT_EQ(page.positionText(), "Load Group # 9 of  9");
}

TEST_F(LoadGroups, EveryChangeTakesTheDesignAwayAndNothingElseDoes) {
    job.JobDB.file().run({"UPDATE LoadGroupDetail SET StartDeadLoad = 10"});
    job.JobDB.file().run({"DELETE FROM LoadGroupDetail WHERE LoadNumber = 2"});
    designAndStore();
    open();
    page.enterSpacing("24");
    page.enterComment("DEFAULT 1");
    page.clickLine(0, LoadGroupsPage::typeColumn);
    // With a stored design and no answer prepared, the question is not confirmed, so the editor
    // must not open.
    page.editLoads([](LoadEditor&) { ADD_FAILURE(); });
    EXPECT_TRUE(said().starts_with("This action will set design status to NEW."));
    EXPECT_TRUE(keepsDesign());

    const DesignRun designed = workspace.run;
    deletionAnswer = answerNo;
    const std::function<void()> changes[] = {
        [&] { page.enterSpacing("16"); }, [&] { page.enterComment(""); }, [&] { page.chooseLamination(1); },
        [&] { page.enterQuantity("3"); }, [&] { page.remove(); },
    };
    for (const auto& change : changes) {
        // Each change must start from a design, since the one before has taken it away in both
        // places.
        workspace.run = designed;
        job.JobDB.file().run({"UPDATE MasterIndex SET MemberStatus = 5"});
        change();
        EXPECT_TRUE(lostDesign());
        EXPECT_EQ(said(), statusWasReset);
    }
    EXPECT_EQ(tables.groups(), std::vector{(LoadGroupSummary{1, "Load Group # 1 of  1", 16, 1, 3})});

    // A design that was never stored, as a what-if design is
    workspace.run = designed;
    // The editor opens here without a yes from the user. Moving among the loads keeps the design,
    // while entering a new value removes it.
    page.editLoads([](LoadEditor& editor) { editor.go(1); });
    EXPECT_TRUE(workspace.isDesigned());
    page.editLoads([](LoadEditor& editor) { editor.enter(LoadFields::startLive, "300"); });
    EXPECT_TRUE(lostDesign());
    EXPECT_EQ(page.lines()[0][LoadGroupsPage::summaryColumn], "Dead 10, live 300 LBS at 72.000\"");
}

TEST_F(LoadGroups, AWrongSpacingBecomesTheLargest) {
    open();
    page.enterSpacing("1");
    EXPECT_TRUE(said().starts_with(wording(502)));
    EXPECT_EQ(tables.groups()[0].LoadGroupOCSpacing, 96);
}

TEST_F(LoadGroups, AClickOnItsNumberOrTypeDrawsALoad) {
    const auto strokes = [&] {
        RecordingCanvas canvas;
        workspace.drawPicture(canvas);
        return canvas.steps.size();
    };
    open();
    const std::size_t bareTruss = strokes();
    page.clickLine(0, LoadGroupsPage::summaryColumn);
    page.clickLine(2, LoadGroupsPage::numberColumn);
    EXPECT_EQ(strokes(), bareTruss);
    page.clickLine(1, LoadGroupsPage::typeColumn);
    const std::size_t withUniformLoad = strokes();
    EXPECT_GT(withUniformLoad, bareTruss);
    page.clickLine(0, LoadGroupsPage::numberColumn);
    // Drawing both loads would give more steps than the uniform load alone, so equal counts show
    // that the second replaced the first.
    page.clickLine(1, LoadGroupsPage::numberColumn);
    EXPECT_EQ(strokes(), withUniformLoad);
    page.add();
    EXPECT_EQ(strokes(), bareTruss);
}

}  // namespace
}  // namespace trelvapi
