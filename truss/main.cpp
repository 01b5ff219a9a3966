// Trelvapi, the truss design server. A client starts it (link/ChildServer.h), and it ends with that client.
// It needs a display for a save-only run alone.
#include <iostream>

#include "platform/qt/LateWindowHost.h"
#include "truss/link/Client.h"
#include "truss/saveonly/SaveOnlyWindows.h"
#include "truss/server/QW_Processor.h"

using namespace trelvapi;

namespace {

// Nobody watches a design, but the client must hear that it goes on.
class ServerView : public DesignView {
public:
    explicit ServerView(Client& client) : client(client) {}

    bool stopWanted() override { return !client.keepWaiting(); }

private:
    Client& client;
};

void serve(platform::LateWindowHost& host, platform::Channel line) {
    Client client(host, std::move(line));
    Engine engine(host);
    engine.start();  // a failure is the answer to every request
    ServerView view(client);
    SaveOnlyWindows windows(engine, view, [&] { return host.startWindows(); });
    QW_Processor processor(engine, client.scratchFolder(), view, &windows);
    client.serve(processor);
    engine.CloseAll();
}

void refuseStartByHand(platform::Host& host) {
    Engine engine(host);
    engine.start(StartMode::standalone);
    for (const mirevo::Message& message : engine.services.messages.waiting())
        std::cerr << message.MessageString << '\n';
}

}  // namespace

int main(int argc, char** argv) try {
    platform::LateWindowHost host(argc, argv);
    std::optional<platform::Channel> line = platform::Channel::toParent();
    if (!line) {
        refuseStartByHand(host);
        return 1;
    }
    serve(host, std::move(*line));
    return 0;
} catch (const std::exception& error) {
    std::cerr << productName << ": " << error.what() << '\n';
    return 1;
}
