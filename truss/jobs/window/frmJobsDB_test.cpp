// The jobs window and the duplicate window, by keys and clicks.
#include "frmJobsDB.h"

#include "frmDuplicate.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/testing/window/WindowTest.h"

namespace trelvapi {
namespace {

using Texts = std::vector<std::string>;

// Drives the real windows by keys and clicks, with a project name and a place set before each test
// so that the boxes have something to show.
class JobsWidgets : public WindowTest {
protected:
    JobsWidgets() {
        records.identity.ProjectName = "Miller residence";
        records.identity.CityState = "Boise, ID";
    }

    // The steps are registered first because showJobsWindow() returns only when the window has
    // closed. They must therefore close it themselves.
    JobsOutcome show(const JobsRequest& request, std::function<void()> steps) {
        inDialog("frmJobsDB", std::move(steps));
        return showJobsWindow(engine, request);
    }

    // Joins the names of the visible commands in a fixed order, so one string checks both what is
    // shown and what is hidden. An empty string means that none of the four is visible.
    std::string commands() const {
        std::string names;
        for (const char* name : {"cmdCreate", "cmdApply", "cmdDelete", "cmdSelectPontavo"})
            if (isShown(name)) names += name;
        return names;
    }
};

TEST_F(JobsWidgets, EachLevelAndModeHasItsBoxesAndItsCommand) {
    using enum JobLevel;
    struct Case {
        JobsRequest request;
        int title;
        std::string enabled, commands;
    };
    // Each row gives the request, the text number of the title, the enabled boxes as letters (P
    // project, D delivery, M member) and the visible commands. The create rows expect no command,
    // because the window opens on items that exist and Create is hidden for those.
    const Case cases[] = {
        // clang-format off
        {{project, JobsMode::create}, 30029, "PDM", ""         },
        {{project, JobsMode::modify}, 30030, "PD",  "cmdApply" },
        {{project, JobsMode::remove}, 30031, "PDM", "cmdDelete"},
        {{release, JobsMode::create}, 30033, "DM",  ""         },
        {{release, JobsMode::remove}, 30034, "DM",  "cmdDelete"},
        {{area, JobsMode::create},    30036, "M",   ""         },
        {{area, JobsMode::remove},    30037, "M",   "cmdDelete"},
        {{member, JobsMode::create},  30039, "M",   ""         },
        {{member, JobsMode::remove},  30040, "M",   "cmdDelete"},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.title);
        show(c.request, [&] {
            std::string enabled;
            for (const auto& [box, letter] :
                 {std::pair{"txtProjectName", 'P'}, {"cboReleaseNumber", 'D'}, {"cboMemberID", 'M'}})
                if (find(box).isEnabled()) enabled += letter;
            EXPECT_EQ(enabled, c.enabled);
            EXPECT_EQ(commands(), c.commands);
            EXPECT_EQ(isShown("chkShopNotes"), c.request.mode == JobsMode::create);
            EXPECT_EQ(find("cmdClose").window()->windowTitle().toStdString(), wording(c.title));
            picture("frmJobsDB-" + std::to_string(c.title));
            click("cmdClose");
        });
    }
}

TEST_F(JobsWidgets, CreateAppearsWhileANewItemIsBeingTyped) {
    show({}, [&] {
        // One letter names a truss that exists, so Create stays hidden. Then the space and the dot
        // are refused, and the digits stop at six characters: ab-123.
        type("a");
        EXPECT_EQ(commands(), "");
        type(" b.-1234567");
        EXPECT_EQ(text("cboMemberID"), "ab-123");
        EXPECT_EQ(commands(), "cmdCreate");
        type("txtQuantity", "7");
        click("cmdCreate");
        // The three texts are compared as one: AB-123, now in capitals, then the quantity 7, then
        // no command, since the new truss exists.
        EXPECT_EQ(text("cboMemberID") + text("txtQuantity") + commands(), "AB-1237");
        click("cmdClose");
    });

    show({JobLevel::release}, [&] {
        // The dot and the x are refused, which leaves delivery 2. Return then presses Create
        // because the button has the focus, although Close is the default.
        type("cboReleaseNumber", "2.x");
        find("cmdCreate").setFocus();  // with the same truss id
        press(Qt::Key_Return);
        click("cmdClose");
    });
    EXPECT_EQ(releaseNumbers(job, "00000"), (Texts{"1", "2"}));
    EXPECT_EQ(said(), "");
}

TEST_F(JobsWidgets, EnterSavesATrussUnderANewIDAndCannotReplaceOne) {
    const JobsRequest request{.saves = TrussToSave{"", 12}};
    const JobsOutcome added = show(request, [&] {
        EXPECT_EQ(find("cmdSave").window()->windowTitle(), "Save a truss");
        EXPECT_EQ(text("txtQuantity") + commands(), "12");
        EXPECT_FALSE(isShown("chkIncludeAdditionalLoads") || isShown("chkShopNotes"));
        picture("frmJobsDB-save");
        while (find("cmdSave").isVisible()) press(Qt::Key_Return);  // from box to box, and then the button
    });
    EXPECT_EQ(added.chosen.value().keys.MemberTypeID, "B");

    // The ID is taken, so Save asks one question and the window stays open. Cancel then leaves
    // nothing chosen.
    const JobsOutcome declined = show(request, [&] {
        type("a");
        click("cmdSave");
        EXPECT_EQ(host.asked.size(), 1);
        click("cmdCancel");
    });
    EXPECT_FALSE(declined.chosen);
}

TEST_F(JobsWidgets, DeleteIsOnlyForWhatExistsAndEscapeChoosesNothing) {
    const JobsOutcome outcome = show({JobLevel::member, JobsMode::remove}, [&] {
        type("cboMemberID", "Z");
        EXPECT_EQ(commands(), "cmdDelete");
        EXPECT_FALSE(find("cmdDelete").isEnabled());
        // The first Escape is used up by the entry in the box; the second one closes the window.
        press(Qt::Key_Escape);  // the entry
        press(Qt::Key_Escape);
    });
    EXPECT_FALSE(outcome.chosen);
}

TEST_F(JobsWidgets, AFailedDuplicationListsItsCause) {
    inDialog("frmDuplicate", [&] {
        type("txtNewReleaseNumber", "2.x");
        picture("frmDuplicate");
        // This copy succeeds and makes delivery 2, which is then picked as the source of the next
        // one.
        click("cmdDuplicate");
        pick("cboReleaseNumbers", "2");

        // Without this table the second copy must fail. The steps for the error window are
        // registered before the click that opens it.
        job.JobDB.file().runScript("DROP TABLE MemberMemos");
        inDialog("frmDuplicateErrors", [&] {
            picture("frmDuplicateErrors");
            click("cmdClose");
        });
        type("txtNewReleaseNumber", "3");
        click("cmdDuplicate");
        click("cmdClose");
    });
    showDuplicateWindow(engine);
    // Delivery 3 is absent, so the failed copy has left no delivery behind.
    EXPECT_EQ(releaseNumbers(job, "00000"), (Texts{"1", "2"}));
}

}  // namespace
}  // namespace trelvapi
