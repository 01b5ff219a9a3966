// For tests: a web server on 127.0.0.1, which serves one connection at a time in a thread of its own.
#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <thread>

#include "platform/Files.h"
#include "platform/Web.h"

struct ssl_ctx_st;

namespace platform {

struct Reply {
    std::string bytes = {};  // none is silence
    bool hangsUp = false;
};
Reply replyOf(const WebAnswer& answer, const std::string& header = {});

struct ServerOptions {
    int port = 0;  // 0 is any free one
    // Makes it speak HTTPS: it signs a certificate for 127.0.0.1 by itself, and writes it to this file.
    Path certificate = {};
};

class LocalServer {
public:
    using Handler = std::function<Reply(const WebRequest&)>;

    explicit LocalServer(Handler handler, const ServerOptions& options = {});
    ~LocalServer();

    const std::string& origin() const { return address; }
    int connections() const { return accepted; }

private:
    class Connection;
    void serve();

    const Handler handler;
    std::shared_ptr<ssl_ctx_st> encryption;
    int listener;
    std::string address;
    std::atomic<int> accepted = 0;
    std::atomic<bool> stops = false;
    std::thread thread;
};

}  // namespace platform
