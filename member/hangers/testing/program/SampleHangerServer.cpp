// Serves the invented hangers of the tests on this machine, until it is ended: SampleHangerServer [port]
#include <unistd.h>

#include <iostream>

#include "member/hangers/testing/SampleService.h"
#include "platform/curl/testing/LocalServer.h"

int main(int argc, char** argv) {
    using namespace platform;
    constexpr int usualPort = 8470;
    try {
        // The server is a local of the try block, so it lives while main waits below. An argument
        // that is no number makes atoi give port 0.
        const LocalServer server(
            [](const WebRequest& request) { return replyOf(selvara::sampleAnswer(request)); },
            {.port = argc > 1 ? std::atoi(argv[1]) : usualPort});
        // std::endl flushes, so the settings get out even through a pipe before the process
        // sleeps.
        std::cout << "Invented hangers, not for construction. Selvara finds them with these settings:\n\n"
                  << "[Selvara]\nHANGERSERVICE=" << server.origin()
                  << "\nHANGERCLIENTID=" << selvara::sampleIdentifier
                  << "\nHANGERCLIENTSECRET=" << selvara::sampleSecret << std::endl;
        // Sleeps until a signal comes; one that ends the process also ends the serving.
        pause();
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
