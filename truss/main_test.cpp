// The program itself, as its client starts it.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cstdlib>
#include <thread>

#include "CConnector.h"
#include "ChildServer.h"
#include "ClientMember.h"
#include "DirectorySystems.h"
#include "JobFileTest.h"
#include "ScriptedHost.h"

namespace trelvapi {
namespace {

using namespace platform;

class Program : public testing::Test {
protected:
    // The child gets the host's copy of the data, and no display.
    Program() {
        ::setenv("SELVARA_DATA", data.c_str(), true);
        ::unsetenv("DISPLAY");
        ::unsetenv("WAYLAND_DISPLAY");
    }
    ~Program() override { ::unsetenv("SELVARA_DATA"); }

    CConnector newClient(std::shared_ptr<mirevo::Member> member) {
        CConnector connector(ServerSource([this] { return childServer(host, TRELVAPI); }));
        connector.CombinedEngineObject(std::move(member));
        connector.PreInitialize();
        return connector;
    }

    ScriptedHost host;
    const Path data = host.folder(Folder::commonData);
};

TEST_F(Program, TwoClientsGetTheirTrussesAndLeaveNothingBehind) {
    const auto floor = clientMember({.span = 281, .clearSpan = true}), shorter = clientMember({.span = 240});
    {
        CConnector one = newClient(floor), other = newClient(shorter);
        EXPECT_EQ(one.RunDesign(), trussDesigned);
        EXPECT_EQ(other.RunDesign(), trussDesigned);
        EXPECT_EQ(one.RunDesign(), trussDesigned);
    }
    EXPECT_TRUE(std::filesystem::is_empty(host.folder(Folder::temporary)));
    EXPECT_LT(::waitpid(-1, nullptr, WNOHANG), 0);

    // Half of 287.5 and of 243 in under 80 plf
    for (const auto& [member, reaction] : {
             std::pair{floor,   958},
             {shorter, 810}
    }) {
        const auto withLiveLoad = member->Products(1)->Output()->GetLoadCombinationDesignValueByIndex(2);
        EXPECT_NEAR(withLiveLoad->GetSupportDesignValueByIndex(1)->ReactionLive[1], reaction, 8);
    }
}

TEST_F(Program, WithoutADisplayItRefusesToSaveAndStillDesigns) {
    const std::pair<const char*, const char*> surroundings[] = {
        {"",      "xcb"      },
        {":4711", "xcb"      },
        {":4711", "offscreen"}
    };
    for (const auto& [display, screens] : surroundings) {
        SCOPED_TRACE(std::string(display) + " " + screens);
        ::setenv("DISPLAY", display, true);
        ::setenv("QT_QPA_PLATFORM", screens, true);
        const auto member = clientMember();
        member->Settings()->Action = mirevo::apiSaveOnly;
        CConnector client = newClient(member);
        EXPECT_EQ(client.RunDesign(), trussNotDesigned);
        EXPECT_NE(member->Products(1)->Output()->GetMessageByIndex(1)->MessageString.find("no display"),
                  Text::npos);

        member->Settings()->Action = mirevo::apiDesignOnly;
        EXPECT_EQ(client.RunDesign(), trussDesigned);
    }
}

TEST_F(Program, WithoutItsDataItAnswersWhatIsMissing) {
    std::filesystem::remove(data / "Vostrel/Trelvapi/PROPERTY_QW.MDB");
    const auto member = clientMember();
    EXPECT_EQ(newClient(member).RunDesign(), trussNotDesigned);
    EXPECT_NE(member->Products(1)->Output()->GetMessageByIndex(1)->MessageString.find("PROPERTY_QW.MDB"),
              Text::npos);
}

TEST_F(Program, AStartByHandIsRefused) {
    const Path errors = host.folders / "errors";
    const int status = std::system(("'" TRELVAPI "' 3<&- 2>'" + errors.string() + "'").c_str());
    EXPECT_EQ(WEXITSTATUS(status), 1);
    EXPECT_EQ(readFile(errors),
              "The Lattica API cannot be started in Standalone mode.\r\n\r\nThe Trelvane program is shutting "
              "down.\n");
}

// The save-only run on a display of its own, with a person who works by mouse and keyboard.
class ProgramWithWindows : public Program {
protected:
    void SetUp() override {
        if (std::system("command -v Xvfb xdotool >/dev/null") != 0)
            GTEST_SKIP() << "Install xvfb and xdotool to see the windows at work.";
        // It takes the first display that is free, and tells its number when it is ready.
        display =
            ::popen("Xvfb -displayfd 3 -screen 0 1366x768x24 3>&1 >/dev/null 2>&1 & echo $!; wait", "r");
        int number = -1;
        ASSERT_EQ(std::fscanf(display, "%d %d", &server, &number), 2);
        ::setenv("DISPLAY", (":" + std::to_string(number)).c_str(), true);
        ::unsetenv("QT_QPA_PLATFORM");

        ::setenv("HOME", host.folders.path().c_str(), true);
        std::filesystem::create_directory(file.parent_path());
        std::filesystem::copy_file(data / "Vostrel/Trelvapi/DEFAULT_FILE_JOB.MDB", file);
        Database::open(file).runScript("UPDATE TrussIDInfo SET ReferenceSpan = 288");
    }
    ~ProgramWithWindows() override {
        if (server > 0) ::kill(server, SIGTERM);
        if (display) ::pclose(display);
        ::unsetenv("DISPLAY");
    }

    // The person's steps are commands of a shell: those below, and xdotool's.
    std::int32_t save(const std::string& steps, double span = 240) {
        const auto member = clientMember({.span = span});
        member->Settings()->Action = mirevo::apiSaveOnly;
        CConnector client = newClient(member);
        std::thread person([&] { EXPECT_EQ(std::system((hands + steps).c_str()), 0); });
        const std::int32_t status = client.RunDesign();
        person.join();
        return status;
    }

    // at <title> <commands of xdotool>: when the window is there, and has had time to get ready
    // leave <title> <key>: presses it until the window is gone
    // click <title> <pixels>: on a button in the bottom row, so far from the right
    static constexpr char hands[] = R"sh(
        at() {
            window=$(timeout 60 xdotool search --sync --onlyvisible --name "$1" | tail -n 1); shift
            xdotool windowfocus --sync "$window" sleep 1 "$@"
        }
        leave() {
            at "$1" sleep 0
            while xdotool search --onlyvisible --name "$1" >/dev/null 2>&1; do xdotool key "$2" sleep 2; done
        }
        click() {
            at "$1" sleep 0
            eval "$(xdotool getwindowgeometry --shell "$window")"
            xdotool mousemove --window "$window" $((WIDTH - $2)) $((HEIGHT - 20)) click 1
        }
        # A blank would end an argument.
        project='^Project.file' defaults='^Project.Defaults' last='^Save.a.truss$'
        )sh";

    std::string trusses() const {
        return selected(
            Database::open(file),
            "MemberTypeID, ReferenceSpan FROM MasterIndex JOIN TrussIDInfo USING (MemberTypeIDIndex)");
    }

    const Path file = host.folders / "Documents/12345_PN.JOB";
    FILE* display = nullptr;
    pid_t server = 0;
};

TEST_F(ProgramWithWindows, EnterAloneAddsATrussAndOnlyAYesReplacesOne) {
    EXPECT_EQ(save("leave $project Return; leave $defaults Return; leave $last Return"), trussDesigned);
    EXPECT_EQ(trusses(), "A 288, B 240");

    const std::string replacesA =
        "leave $project Return; click $defaults 50; at $last type a; xdotool key Tab; click $last "
        "138;"
        "leave '^Trelvapi' alt+y";
    EXPECT_EQ(save(replacesA, 200), trussDesigned);
    EXPECT_EQ(trusses(), "A 200, B 240");
}

TEST_F(ProgramWithWindows, CancellingAtAnyWindowSavesNothing) {
    for (const char* steps : {"leave $project Escape", "leave $project Return; leave $defaults Escape",
                              "leave $project Return; leave $defaults Return; click $last 50"}) {
        EXPECT_EQ(save(steps), trussNotDesigned) << steps;
        EXPECT_EQ(trusses(), "A 288") << steps;
    }
}

TEST_F(ProgramWithWindows, ASecondClientCannotGetAProjectThatAFirstIsSavingInto) {
    const Path isThere = host.folders / "isThere", goesOn = host.folders / "goesOn";
    std::thread first([&] {
        const std::string waits = "leave $project Return; leave $defaults Return; at $last sleep 0; touch " +
                                  isThere.string() + "; while [ ! -e " + goesOn.string() +
                                  " ]; do sleep 0.2; done; leave $last Return";
        EXPECT_EQ(save(waits), trussDesigned);
    });
    while (!FileExists(isThere)) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_EQ(
        save("at $project key Return; sleep 2; xdotool key Return; sleep 2; leave $project Escape", 200),
        trussNotDesigned);
    writeFile(goesOn, "");
    first.join();
    EXPECT_EQ(trusses(), "A 288, B 240");
}

}  // namespace
}  // namespace trelvapi
