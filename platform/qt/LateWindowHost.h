// The host of a program that seldom needs a window, and must also run where there is no display.
#pragma once
#include <memory>

#include "platform/ProcessHost.h"

namespace platform {

// Until its windows are started it is the host of a process without Qt.
class LateWindowHost : public ProcessHost {
public:
    LateWindowHost(int argc, char** argv) : ProcessHost(argc, argv), argc(argc), argv(argv) {}

    // Starts Qt, once. False when nobody would see a window; it may be tried again.
    bool startWindows();

    int ask(Text text, int style = boxOK, Text title = {}) override;
    Path chooseFile(const FileRequest& request) override;
    std::optional<std::string> askText(Text prompt, Text title = {}, Text proposed = {}) override;
    void busy(bool begins) override;
    void beep() override;
    void yield(double seconds = 0) override;
    Path folder(Folder which) const override;

private:
    int argc;
    char** argv;
    std::unique_ptr<Host> windows;
};

}  // namespace platform
