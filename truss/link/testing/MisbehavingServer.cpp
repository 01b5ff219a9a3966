// A server for tests. It leaves its process id in the scratch folder, and does what the member's mark says.
#include <signal.h>
#include <unistd.h>

#include "platform/ProcessHost.h"
#include "truss/link/Client.h"

using namespace platform;
using namespace trelvapi;

namespace {

// For signs of life, this host's clock runs ten times as fast.
struct HastyHost : ProcessHost {
    using ProcessHost::ProcessHost;
    double steadyTime() const override { return ProcessHost::steadyTime() * 10; }
};

class MisbehavingServer : public DesignServer {
public:
    explicit MisbehavingServer(Client& client) : client(client) {}

    void PreInitialize(mirevo::Member& member) override { member.MainDesignSpan = member.MainSpanLength; }

    std::int32_t RunDesign(mirevo::Member& member) override {
        const std::string mark = member.MemberTypeID;
        writeFile(client.scratchFolder() / "id", std::to_string(::getpid()));
        if (mark.starts_with("say ")) say(Text(mark).substr(4));
        if (mark == "crash") ::raise(SIGKILL);
        while (mark == "hang") ::pause();
        while (mark == "search" && client.keepWaiting()) ::usleep(1000);
        if (mark == "search") writeFile(client.scratchFolder().parent_path().parent_path() / "stopped", "");

        member.Products(1)->Output()->AddMessage()->MessageString = client.scratchFolder();
        member.Products(1)->Output()->PricingIndex = ::getpid();
        return trussNotDesigned;
    }

private:
    [[noreturn]] static void say(Text bytes) {
        ::_exit(::write(Channel::childsDescriptor, bytes.data(), bytes.size()) < 0);
    }

    Client& client;
};

}  // namespace

int main(int argc, char** argv) {
    const HastyHost host(argc, argv);
    Client client(host, Channel::toParent().value());
    MisbehavingServer server(client);
    client.serve(server);
}
