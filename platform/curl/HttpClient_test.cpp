/*
 * Checks over real sockets how the client handles requests, answers and failures. A test that
 * needs a server starts a LocalServer, whose handler makes the reply in the server's own thread,
 * and posts to its origin. It then looks at the answer or, through errorAt(), at the code of the
 * error thrown. Two tests put a client with other options in place of the fixture's.
 */
#include "HttpClient.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "platform/TemporaryFolder.h"
#include "platform/Texts.h"
#include "platform/curl/testing/LocalServer.h"
#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

Reply echo(const WebRequest& request) {
    const auto marks = std::ranges::count(request.headers, "X-Mark: 7");
    return replyOf({201, "Made It", request.path + " " + std::to_string(marks) + " " + request.body});
}

// The length 3 is given because the body holds a zero byte, at which a plain C string would end.
WebRequest requestTo(std::string origin) {
    return {std::move(origin), "/a/b", {"X-Mark: 7"}, std::string("x\0y", 3)};
}

class Http : public testing::Test {
protected:
    Http() {
        for (const char* name :
             {"https_proxy", "HTTPS_PROXY", "all_proxy", "ALL_PROXY", "no_proxy", "NO_PROXY"})
            unsetenv(name);
        setenv("http_proxy", "http://127.0.0.1:1", 1);  // is not for this machine's own servers
    }
    std::int32_t errorAt(const std::string& origin) {
        return errorOf([&] { client.post(requestTo(origin)); });
    }

    HttpClient client;
};

TEST_F(Http, PostsAndKeepsTheConnection) {
    const LocalServer server(echo);
    // An origin may end in a slash: the path must still arrive as /a/b, and both requests must
    // share one connection.
    for (const char* end : {"", "/"}) {
        const WebAnswer answer = client.post(requestTo(server.origin() + end));
        EXPECT_EQ(answer.status, 201);
        EXPECT_EQ(answer.reason, "Made It");
        EXPECT_EQ(answer.body, std::string("/a/b 1 x\0y", 10));
    }
    EXPECT_EQ(server.connections(), 1);
}

TEST_F(Http, TakesOnlyAProtectedOrigin) {
    for (const char* origin :
         {"", "example.invalid", "http://example.invalid", "http://127.0.0.1.example.invalid", "file:///",
          "ftp://127.0.0.1", "https://a:b@example.invalid", "https://a@example.invalid",
          "https://example.invalid/a", "https://example.invalid?a", "https://example.invalid#a"})
        EXPECT_EQ(errorAt(origin), errWebAddress) << origin;
}

TEST_F(Http, TellsWhyNoAnswerCame) {
    EXPECT_EQ(errorAt("https://hangers.invalid"), errWebUnknownHost);
    // The temporary server is gone at the end of this statement, so nothing listens at its port
    // any more.
    const std::string closed = LocalServer(echo).origin();
    EXPECT_EQ(errorAt(closed), errWebNoConnection);

    // A body of exactly 4 MiB is still accepted, which gives 0, and one of 5 MiB is not. The third
    // reply promises 9 bytes and hangs up after 4.
    const std::pair<Reply, std::int32_t> cases[] = {
        {replyOf({200, "OK", std::string(HttpClient::largestAnswer, ' ')}), 0},
        {replyOf({200, "OK", std::string(5 << 20, ' ')}), errWebTooLarge},
        {{"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf", true}, errWebBrokenOff},
        {{"Good morning\r\n\r\n", true}, errWebBrokenOff},
        {{"", true}, errWebBrokenOff},
    };
    for (const auto& c : cases) {
        const LocalServer server([&](const WebRequest&) { return c.first; });
        EXPECT_EQ(errorAt(server.origin()), c.second) << c.first.bytes.substr(0, 60);
    }
}

TEST_F(Http, GivesUpOnASilentServerAndLetsTheCallerWorkMeanwhile) {
    // An empty reply sends nothing and leaves the connection open, so the time limit has to end
    // the request.
    const LocalServer server([](const WebRequest&) { return Reply{}; });
    client = HttpClient({.timeLimit = 200ms});
    int turns = 0;
    EXPECT_EQ(errorOf([&] { client.post(requestTo(server.origin()), [&] { ++turns; }); }), errWebTimeout);
    EXPECT_GT(turns, 0);
}

TEST_F(Http, FollowsNoRedirect) {
    const LocalServer target(echo);
    const LocalServer server([&](const WebRequest&) {
        return replyOf({302, "", ""}, "Location: " + target.origin());
    });
    const WebAnswer answer = client.post(requestTo(server.origin()));
    EXPECT_EQ(answer.status, 302);
    // The server sends an empty reason here, so the client's side supplies this one.
    EXPECT_EQ(answer.reason, "Found");
    EXPECT_EQ(target.connections(), 0);
}

TEST_F(Http, TrustsOnlyAKnownCertificateOfTheRightHost) {
    const TemporaryFolder folder;
    const LocalServer server(echo, {.certificate = folder / "server.pem"});
    EXPECT_EQ(errorAt(server.origin()), errWebCertificate);

    client = HttpClient({.trustedCertificates = folder / "server.pem"});
    EXPECT_EQ(client.post(requestTo(server.origin())).status, 201);
    EXPECT_EQ(errorAt(replaceAll(server.origin(), "127.0.0.1", "localhost")), errWebCertificate);
}

}  // namespace
}  // namespace platform
