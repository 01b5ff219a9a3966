/*
 * Sets up what the parts of the engine share, tells where its folders lie, and carries out the end
 * of a request, which is a flag that is set and not an exit.
 */
#include "Services.h"

#include "InstalledFiles.h"
#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char developerSwitch[] = "NOTRP";  // "no traps"

}  // namespace

// DataFolder() asks the host while the members are still being made, so host must stay declared
// before installed.
Services::Services(Host& host) : host(host), installed(DataFolder()) {
    flags.ProductionMode = findText(host.commandLine(), developerSwitch) == Text::npos;
}

Path Services::CommonDataFolder() const {
    return host.folder(Folder::commonData) / "Vostrel";
}

Path Services::DataFolder() const {
    return CommonDataFolder() / "Trelvapi";
}

Path Services::ProgramFolder() const {
    return host.folder(Folder::program);
}

void OpenTextDatabase(Services& services) {
    try {
        services.texts.open(services.DataFolder() / textFile);
    } catch (const Error& error) {
        // The number of the error is kept for the caller, and its own description becomes the last
        // line.
        throw Error(error.number, join({"Failure opening text database.  Please try to start program again.",
                                        "If problem occurs two times, shutdown and restart computer.",
                                        "If the problem persists, contact support.", error.what()},
                                       lineBreak));
    }
}

void ShutDown(Services& services) {
    services.flags.ShuttingDown = true;
}

void ShutDown(Services& services, MessageText message, std::int32_t messageID) {
    // These are plain words, so the message keeps its kind.
    if (!services.flags.APIMode) message += "\r\n\r\nThe Trelvane program is shutting down.";
    services.messages.ReportMessage(message, boxCritical, {.messageID = messageID});
    ShutDown(services);
}

void BeepUser(const Services& services) {
    // In API mode it takes an open main window to make a sound.
    if (!services.flags.APIMode || services.flags.MainWindowOpen) services.host.beep();
}

}  // namespace trelvapi
