/*
 * Drives the design page through a test workspace, with the fixture itself playing the window and
 * a recording canvas taking the strokes. The first group of tests covers runs, inputs, pictures
 * and outputs. The second starts from a finished design and puts short lists in place of the shop
 * notes, where capitals are the program's notes and small letters the user's. The order of the
 * notes can then be checked as one word such as "ABCxy".
 */
#include "DesignPage.h"

#include "platform/Texts.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/drawing/Marks.h"
#include "truss/jobfiles/ShopNotes.h"
#include "truss/loadentry/LoadGroupChoice.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using Direction = EditedShopNotes::Direction;

class DesignPages : public WorkspaceTest, protected DesignWindow {
protected:
    // Members are built before this body runs, so page already exists when the workspace opens the
    // design page.
    DesignPages() { workspace.openPage(PageButton::design); }

    Canvas& picture() override { return canvas; }
    void runBegins() override {}
    void showProgress() override {}
    void chooseGroups(LoadGroupChoice&) override {}
    // Keeps the entries on offer for the test to compare, then picks the one set in reportedGroup
    // and answers as for OK.
    bool chooseReport(ReportedGroups& groups) override {
        offeredGroups = groups.entries();
        groups.choose(reportedGroup);
        return true;
    }

    RecordingCanvas canvas;
    std::vector<std::string> offeredGroups;
    int reportedGroup = 0;

    DesignPage page{workspace, *this};
    quenmar::cfrmDesign& form = engine.forms.gfrmDesign;
};

TEST_F(DesignPages, TheTypedCountOutlastsARun) {
    EXPECT_EQ(page.templateCount(), "225");
    page.design();
    EXPECT_EQ(page.templateCount(), "225");

    // The lone quotation mark is text that is no number and gives 100 like the empty box, whereas
    // "0" is a number and is kept.
    for (const auto& [typed, count] : {std::pair{"0", 0}, {"", 100}, {"\"", 100}, {"17", 17}}) {
        page.enterTemplateCount(typed);
        page.design();
        EXPECT_EQ(engine.options.TemplateNumber, count) << typed;
    }
}

TEST_F(DesignPages, ItsInputsTakeTheDesignAwayAndAreStored) {
    for (const bool paints : {true, false}) {
        // Designs afresh in each round, so that either input has a design of its own to take away.
        page.design();
        paints ? page.StorePaintedEnd(2) : page.tickUniformLayout(true);
        EXPECT_FALSE(workspace.hasLayout());
        EXPECT_EQ(status(), DesignStatus::notDesigned);
        EXPECT_EQ(form.lstPanels.ListCount(), 0);
        EXPECT_FALSE(page.draw(canvas));
    }
    // Reads the truss again, so that the checks below see what was stored and not what the page
    // left in memory.
    workspace.readTruss();
    EXPECT_EQ(records.input.PaintedTrussEnd, 2);
    EXPECT_TRUE(records.input.RestrictToUniformLayout);
}

TEST_F(DesignPages, ComingBackShowsNoResultsAndChangesNothingStored) {
    page.design();
    workspace.openPage(PageButton::general);
    workspace.openPage(PageButton::design);
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_EQ(form.lstOverLoaded.ListCount(), 0);
    EXPECT_EQ(status(), DesignStatus::clean);

    // Place 2 is refused for want of a design, and the list falls back to its first entry.
    page.chooseDisplayType(2);
    EXPECT_EQ(page.displayTypes().ListIndex(), 0);
    page.openTab(DesignTab::results);
    EXPECT_FALSE(form.cboOutputType.Visible);
    page.openTab(DesignTab::shopNotes);
    // Without a design the notes consist of the one line that asks for it.
    EXPECT_EQ(page.notes.lines(), std::vector{wording(7001)});
}

TEST_F(DesignPages, ThePictureOfAFailingTrussShowsWhere) {
    const auto isRed = [](const RecordingCanvas::Step& step) { return step.pen.colour == red; };
    workspace.SetLockButton(Lock::panels, true);
    for (const double factor : {1, 2}) {
        // Multiplied in place: the first round leaves the load as it is, the second doubles it and
        // makes the truss fail. A picture is drawn both times, but only the second has red in it.
        records.parameters.BaseLoads.TCLiveLoad *= factor;
        page.design();
        ASSERT_TRUE(page.draw(canvas));
        EXPECT_EQ(std::ranges::any_of(canvas.steps, isRed), factor > 1);
    }
}

TEST_F(DesignPages, OffersToRelaxTheDrillForMatchedPanelsAndForLockedTwinChords) {
    // The third row has twin chords but no lock, so the matching decides, and camber matching is
    // not enough.
    const struct {
        int series;
        bool isLocked;
        MatchingMode mode;
        bool isOffered;
    } cases[] = {
        {1, true, MatchingMode::independent, false},
        {2, true, MatchingMode::independent, true},
        {2, false, MatchingMode::camber, false},
        {1, false, MatchingMode::leftEnd, true},
    };
    for (const auto& c : cases) {
        records.input.Series = c.series;
        records.input.Matching = c.mode;
        workspace.SetLockButton(Lock::panels, c.isLocked);
        page.activate();
        // The pointer difference names the failing row; it works only because c is a reference
        // into cases.
        EXPECT_EQ(form.chkRelaxDrillConstraints.Visible, c.isOffered) << &c - cases;
    }
}

TEST_F(DesignPages, OnlyTheCriticalResultsOfAllGroupsAreAReport) {
    page.design();
    page.openTab(DesignTab::results);
    // No output file has been written yet, so the first output shows the hint, in its larger size.
    EXPECT_EQ(form.rtbDesignResults.Text(), wording(10007));
    EXPECT_EQ(page.resultsFontSize(), 14);

    // Entry 1 is a single group, not the critical results: nothing is written and the earlier text
    // stays.
    reportedGroup = 1;
    page.chooseOutputType(1);
    EXPECT_EQ(offeredGroups, (std::vector<std::string>{wording(23003), "01"}));
    EXPECT_EQ(form.rtbDesignResults.Text(), wording(10007));

    // Entry 0 stands for the critical results, so the report is written and read back, now in the
    // normal size.
    reportedGroup = 0;
    page.chooseOutputType(1);
    EXPECT_NE(form.rtbDesignResults.Text().find(wording(7050) + " 90.6"), std::string::npos)
        << form.rtbDesignResults.Text();
    EXPECT_EQ(page.resultsFontSize(), 9);

    workspace.run.loads.groups.LoadGroupsChosen = true;
    page.chooseOutputType(1);
    EXPECT_EQ(said(), wording(7524));
}

class ShopNotesOfPage : public DesignPages {
protected:
    // The notes can be used only when there is a design.
    ShopNotesOfPage() { page.design(); }

    void open(const ShopNoteLists& lists = {{"A", "B", "C"}, {"x", "y"}}) {
        records.design.ShopNotes = lists;
        page.openTab(DesignTab::shopNotes);
        // openTab() returns early when the tab is already in front, as in the later rounds of a
        // loop. Filling here takes over the new lists and drops the changes of the round before.
        notes.FillShopNotesList();
    }
    static EditedShopNotes::Editor typing(const std::string& text) {
        return [text](const EditedShopNotes::Note&) { return text; };
    }
    std::string shown() const { return join(notes.lines(), ""); }
    // Reads the job file, not the record in memory, so it proves that the notes were written.
    ShopNoteLists stored() const {
        return SplitShopNotes(ReadShopNotes(job, records.identity.MemberTypeIDIndex));
    }

    EditedShopNotes& notes = page.notes;
};

TEST_F(ShopNotesOfPage, ANewNoteNeverStandsAmongThoseOfTheProgram) {
    // With three notes of the program, choosing none or note 0 gives place 3 in both cases.
    // Choosing 3, the "x", gives place 4, and choosing 4 gives the end.
    for (const auto& [chosen, lines] :
         {std::pair{-1, "ABCnxy"}, {0, "ABCnxy"}, {3, "ABCxny"}, {4, "ABCxyn"}}) {
        open();
        notes.choose(chosen);
        notes.insert(typing("n"));
        EXPECT_EQ(shown(), lines);
        EXPECT_EQ(notes.lines().at(notes.chosen()), "n");
    }
}

TEST_F(ShopNotesOfPage, AMacrosNoteFollowsThoseOfTheProgram) {
    // The places are 2, 1 and 0: behind the program's notes, behind the first note if there are
    // none of the program, and at the start of an empty list.
    const std::pair<ShopNoteLists, const char*> cases[] = {
        {{{"A", "B"}, {"x"}}, "ABmx"},
        {{{}, {"x", "y"}}, "xmy"},
        {{}, "m"},
    };
    for (const auto& [lists, lines] : cases) {
        open(lists);
        notes.AddShopNoteToList("m");
        EXPECT_EQ(shown(), lines);
    }
}

TEST_F(ShopNotesOfPage, NotesOfTheProgramAreNeitherMovedNorRemoved) {
    open();
    notes.remove();
    EXPECT_EQ(said(), wording(7504));
    notes.choose(2);
    notes.MoveShopNote(Direction::down);
    notes.remove();
    EXPECT_EQ(said(), wording(7505));
    // Place 3 is the first note of the user, so moving it up would carry it among those of the
    // program.
    notes.choose(3);
    notes.MoveShopNote(Direction::up);
    EXPECT_FALSE(notes.isChanged());

    notes.MoveShopNote(Direction::down);
    EXPECT_EQ(shown(), "ABCyx");
    EXPECT_FALSE(notes.mayMove(Direction::down));
}

TEST_F(ShopNotesOfPage, RemovingAsksUntilTheUserHasHadEnough) {
    // Two answers serve three removals. No keeps the note although the box is ticked; Yes with the
    // tick removes "x" and ends the asking. A third question would find the deque empty and throw.
    std::deque<int> answers{answerNo, answerYes};
    quenmar::cfrmMessage& question = engine.forms.gfrmMessage;
    question.ParentForm = [&] {
        question.nButtonPushed = static_cast<std::int16_t>(answers.at(0));
        question.nCheckBoxValue = 1;
        answers.pop_front();
    };
    open();
    for (const char* left : {"ABCxy", "ABCy", "ABC"}) {
        notes.choose(3);
        notes.remove();
        EXPECT_EQ(shown(), left);
    }
}

TEST_F(ShopNotesOfPage, ChangesHoldTheUserUntilTheyAreStored) {
    page.openTab(DesignTab::shopNotes);
    notes.insert(typing("paint it"));
    page.openTab(DesignTab::monitor);
    EXPECT_EQ(said(), wording(7508));
    EXPECT_EQ(page.tab(), DesignTab::shopNotes);
    EXPECT_FALSE(workspace.openPage(PageButton::general));

    // SQLite now refuses to write, which makes storing fail while the changes stay pending.
    job.JobDB.file().run({"PRAGMA query_only = on"});
    notes.StoreShopNotesList();
    EXPECT_EQ(said(), wording(48503));
    EXPECT_TRUE(workspace.ShopNoteEditPending());

    job.JobDB.file().run({"PRAGMA query_only = off"});
    // Taken before the second attempt, to show that storing adds no warnings to those of the
    // design.
    const auto warnings = wordsOf(workspace.run.findings.warnings);
    notes.StoreShopNotesList();
    EXPECT_FALSE(workspace.ShopNoteEditPending());
    EXPECT_EQ(stored().UserNotes[1], "paint it");
    EXPECT_EQ(wordsOf(workspace.run.findings.warnings), warnings);
    EXPECT_TRUE(workspace.isDesigned());

    // A new run must carry the user's stored note over.
    page.design();
    EXPECT_EQ(stored().UserNotes[1], "paint it");
}

}  // namespace
}  // namespace trelvapi
