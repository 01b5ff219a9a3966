// The host of programs on the terminal.
#include "QtHost.h"

#include <pwd.h>
#include <unistd.h>

#include <QDateTime>
#include <QDir>
#include <QFileInfo>
#include <QGuiApplication>
#include <QSettings>
#include <QStandardPaths>
#include <clocale>
#include <cstdlib>
#include <iostream>

#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

// Qt wants a folder of the user's own for its running programs, and complains when a session left none.
class RuntimeFolder {
public:
    RuntimeFolder() {
        if (mkdtemp(folder.data())) qputenv("XDG_RUNTIME_DIR", folder.c_str());
    }
    ~RuntimeFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
        qunsetenv("XDG_RUNTIME_DIR");
    }

private:
    std::string folder = std::filesystem::temp_directory_path() / "selvara-XXXXXX";
};

struct Answer {
    int number;
    const char* caption;
};

// What a question gets when nobody is there. "Retry" would ask again for ever.
Answer answerAlone(int style) {
    const bool second = style & boxSecondIsDefault;
    switch (style & 15) {
        case boxOKCancel:
            return second ? Answer{answerCancel, "Cancel"} : Answer{answerOK, "OK"};
        case boxYesNo:
        case boxYesNoCancel:
            return second ? Answer{answerNo, "No"} : Answer{answerYes, "Yes"};
        case boxRetryCancel:
            return {answerCancel, "Cancel"};
        default:
            return {answerOK, ""};
    }
}

class TerminalHost : public Host {
public:
    TerminalHost(int argc, char** argv) : programName{argv[0], nullptr} {
        arguments = join({argv + 1, argv + argc}, " ");
        qputenv("QT_QPA_PLATFORM", "offscreen");
        application = std::make_unique<QGuiApplication>(programNames, programName);
        std::setlocale(LC_NUMERIC, "C");  // Qt takes the user's decimal mark
    }

    int ask(Text text, int style, Text) override {
        const Answer answer = answerAlone(style);
        std::cout << text << (*answer.caption ? " " : "") << answer.caption << std::endl;
        return answer.number;
    }

    std::string setting(Text key) const override {
        return QSettings("Vostrel").value(name(key)).toString().toStdString();
    }

    void setSetting(Text key, Text value) override {
        QSettings settings("Vostrel");
        settings.setValue(name(key), QString::fromUtf8(value.data(), value.size()));
        settings.sync();
        if (settings.status() != QSettings::NoError)
            throw Error(errPermissionDenied,
                        "The settings could not be saved in " + settings.fileName().toStdString() + ".");
    }

    Path folder(Folder which) const override {
        switch (which) {
            case Folder::documents:
                return documents();
            case Folder::commonData:
                return installedData();
            case Folder::temporary:
                return std::filesystem::temp_directory_path();
            case Folder::program:
                return application->applicationDirPath().toStdString();
        }
        return {};
    }

    Date now() const override {
        const QDateTime now = QDateTime::currentDateTime();
        return {QDate(1899, 12, 30).daysTo(now.date()) + now.time().msecsSinceStartOfDay() / 86'400'000.0};
    }

    std::string userName() const override {
        const passwd* user = getpwuid(getuid());
        return user ? user->pw_name : std::to_string(getuid());
    }

    std::string commandLine() const override { return arguments; }

private:
    // Each program has a section of its own.
    QString name(Text key) const {
        return QFileInfo(application->applicationFilePath()).fileName() + "/" +
               QString::fromUtf8(key.data(), key.size());
    }

    // A user without a desktop may have no such folder yet.
    static Path documents() {
        const Path own = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation).toStdString();
        std::error_code ignored;
        return std::filesystem::is_directory(own, ignored) ? own : Path(QDir::homePath().toStdString());
    }

    RuntimeFolder runtime;
    std::string arguments;
    int programNames = 1;
    char* programName[2];  // Qt keeps these two, and would take its own options out of all arguments
    std::unique_ptr<QGuiApplication> application;
};

}  // namespace

std::unique_ptr<Host> terminalHost(int argc, char** argv) {
    return std::make_unique<TerminalHost>(argc, argv);
}

}  // namespace platform
