// Requests to a web service over HTTPS. Certificates are always checked, and no redirect is followed: what is
// sent reaches the named host alone. Plain HTTP is spoken only to this machine itself.
#pragma once
#include <chrono>
#include <functional>
#include <memory>

#include "platform/Files.h"
#include "platform/Web.h"

namespace platform {

struct HttpOptions {
    Path trustedCertificates = {};  // in place of the system's
    std::chrono::milliseconds connectLimit = std::chrono::seconds(10);
    std::chrono::milliseconds timeLimit = std::chrono::seconds(30);  // of a whole request
};

// A connection stays open for the next request.
class HttpClient {
public:
    static constexpr std::size_t largestAnswer = 4 << 20;  // bytes

    explicit HttpClient(HttpOptions options = {});

    // Without an answer it throws an Error of Web.h, which tells nothing of what was sent.
    WebAnswer post(const WebRequest& request, const std::function<void()>& whileWaiting = {});

private:
    HttpOptions options;
    std::unique_ptr<void, void (*)(void*)> connections;
};

}  // namespace platform
