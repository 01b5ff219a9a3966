// The host of a program that starts no Qt: what the operating system tells any process, and no settings.
#pragma once
#include "Host.h"

namespace platform {

// Leaves out the control characters, which could steer a terminal, but for the wanted ones.
std::string printable(Text text, Text wanted = {});

class ProcessHost : public Host {
public:
    ProcessHost(int argc, char** argv);

    // Prints the text, and takes the default button; Cancel in place of Retry.
    int ask(Text text, int style = boxOK, Text title = {}) override;

    std::string setting(Text) const override { return {}; }
    void setSetting(Text key, Text value) override;

    Path folder(Folder which) const override;  // for the documents, the user's home
    Date now() const override;
    std::string userName() const override;
    std::string commandLine() const override { return arguments; }
    bool wasUpdated() const override;

private:
    std::string arguments;
};

}  // namespace platform
