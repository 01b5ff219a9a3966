// The program itself, as its client starts it.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cstdlib>

#include "platform/testing/ScriptedHost.h"
#include "truss/link/CConnector.h"
#include "truss/link/ChildServer.h"
#include "truss/testing/ClientMember.h"

namespace trelvapi {
namespace {

using namespace platform;

// Each test starts the built program as a child process. The child inherits the environment that
// the constructor sets, so this must be done before a client is made.
class Program : public testing::Test {
protected:
    // The child gets the host's copy of the data, and no display.
    Program() {
        ::setenv("SELVARA_DATA", data.c_str(), true);
        ::unsetenv("DISPLAY");
        ::unsetenv("WAYLAND_DISPLAY");
    }
    // DISPLAY needs no reset here, since the constructor removes it again before the next test.
    ~Program() override { ::unsetenv("SELVARA_DATA"); }

    // The source captures the fixture to reach its host, so a connector must not outlive the test.
    CConnector newClient(std::shared_ptr<mirevo::Member> member) {
        CConnector connector(ServerSource([this] { return childServer(host, TRELVAPI); }));
        connector.CombinedEngineObject(std::move(member));
        connector.PreInitialize();
        return connector;
    }

    // Declared before data, which is initialised from it.
    ScriptedHost host;
    const Path data = host.folder(Folder::commonData);
};

TEST_F(Program, TwoClientsGetTheirTrussesAndLeaveNothingBehind) {
    const auto floor = clientMember({.span = 281, .clearSpan = true}), shorter = clientMember({.span = 240});
    {
        // The block ends both clients, and with them their servers, before the checks below look
        // for leftovers.
        CConnector one = newClient(floor), other = newClient(shorter);
        EXPECT_EQ(one.RunDesign(), trussDesigned);
        EXPECT_EQ(other.RunDesign(), trussDesigned);
        EXPECT_EQ(one.RunDesign(), trussDesigned);
    }
    EXPECT_TRUE(std::filesystem::is_empty(host.folder(Folder::temporary)));
    // With WNOHANG, waitpid answers 0 for a child that still runs and a process number for one
    // that ended uncollected. Only a negative answer means that no child is left.
    EXPECT_LT(::waitpid(-1, nullptr, WNOHANG), 0);

    // Half of 287.5 and of 243 in under 80 plf
    for (const auto& [member, reaction] : {std::pair{floor, 958}, {shorter, 810}}) {
        const auto withLiveLoad = member->Products(1)->Output()->GetLoadCombinationDesignValueByIndex(2);
        // 80 plf on 287.5 in is 80 * 287.5 / 12 / 2 = 958 at each end, and on 243 in it is 810.
        // The two lie 148 apart, so the tolerance of 8 would also show results that went to the
        // wrong client.
        EXPECT_NEAR(withLiveLoad->GetSupportDesignValueByIndex(1)->ReactionLive[1], reaction, 8);
    }
}

TEST_F(Program, WithoutADisplayItRefusesToSaveAndStillDesigns) {
    // No display named, a display where nothing answers, and a Qt platform that draws without a
    // screen. The last must be refused too.
    const std::pair<const char*, const char*> surroundings[] = {
        {"", "xcb"}, {":4711", "xcb"}, {":4711", "offscreen"}};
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

        // The member is shared with the connector, so the same server that has just refused gets
        // the new action.
        member->Settings()->Action = mirevo::apiDesignOnly;
        EXPECT_EQ(client.RunDesign(), trussDesigned);
    }
}

TEST_F(Program, WithoutItsDataItAnswersWhatIsMissing) {
    std::filesystem::remove(data / "Vostrel/Trelvapi/PROPERTY_QW.MDB");
    const auto member = clientMember();
    // The connector is gone after this line, but the messages stay in the member, which the test
    // holds.
    EXPECT_EQ(newClient(member).RunDesign(), trussNotDesigned);
    EXPECT_NE(member->Products(1)->Output()->GetMessageByIndex(1)->MessageString.find("PROPERTY_QW.MDB"),
              Text::npos);
}

TEST_F(Program, AStartByHandIsRefused) {
    const Path errors = host.folders / "errors";
    // Descriptor 3 is closed for the child, so that it finds no line to a parent and main() takes
    // its refusing branch.
    const int status = std::system(("'" TRELVAPI "' 3<&- 2>'" + errors.string() + "'").c_str());
    EXPECT_EQ(WEXITSTATUS(status), 1);
    // The message brings its own CR LF pairs, and main() adds the last line feed.
    EXPECT_EQ(readFile(errors),
              "The Lattica API cannot be started in Standalone mode.\r\n\r\nThe Trelvane program is shutting "
              "down.\n");
}

}  // namespace
}  // namespace trelvapi
