// Selvara, the member design program: Selvara [<project file>]
#include <QApplication>
#include <QLockFile>
#include <QStandardPaths>
#include <QTimer>
#include <filesystem>

#include "member/app/StartUp.h"
#include "member/products/clsSystem.h"
#include "member/trussbridge/TrussEngine.h"
#include "member/window/frmLogo.h"
#include "member/window/mdiArdeno.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtHost.h"

using namespace selvara;

namespace {

// An ended process has no program any more, but a drive that doesn't answer can still hold it.
bool hasProgram(const QLockFile& session) {
    qint64 process = 0;
    QString ignored;
    std::error_code unknown;
    return !session.getLockInfo(&process, &ignored, &ignored) ||
           std::filesystem::exists("/proc/" + std::to_string(process) + "/exe", unknown);
}

int run(platform::Host& host) {
    frmLogo splash(host);
    splash.show();
    host.busy(true);
    host.yield();
    Services services(host);
    useTrussEngine(services);
    clsSystem system(services);
    clsProperties properties(services, system);
    const std::unique_ptr<platform::Printer> printer = platform::systemPrinter();
    mdiArdeno frame(services, properties, *printer);
    host.busy(false);
    splash.waitForContinue();

    frame.show();
    // Inside the loop below: else that would go on when the session ends over a message of the start.
    QTimer::singleShot(0, &frame, [&frame] { frame.openStartFile(); });
    return QApplication::exec();
}

}  // namespace

int main(int argc, char** argv) {
    const std::unique_ptr<platform::Host> host = platform::windowHost(argc, argv);
    QApplication::setApplicationName("Selvara");
    QApplication::setDesktopFileName("selvara");
    QApplication::setWindowIcon(platform::picture("Selvara"));

    try {
        // This folder is the user's alone: in a common one, a file of somebody else would look like a
        // session.
        const QString folder = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
        const QString display = qEnvironmentVariable("DISPLAY");  // a desktop with Wayland has one, too
        const QString lock = folder + "/Selvara" + display + ".lock";
        QLockFile session(lock);
        session.setStaleLockTime(0);  // it holds for as long as its process lives
        if (!session.tryLock() && !hasProgram(session)) std::filesystem::remove(lock.toStdString());
        if (!session.isLocked() && !session.tryLock() && session.error() == QLockFile::LockFailedError) {
            host->ask(secondStartMessage(*host));
            return 0;
        }
        return endsAtOnce(host->commandLine()) ? 0 : run(*host);
    } catch (const std::exception& error) {
        host->ask(error.what(), platform::boxCritical);
        return 1;
    }
}
