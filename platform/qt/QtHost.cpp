#include "QtHost.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QDesktopServices>
#include <QDir>
#include <QFileDialog>
#include <QFileInfo>
#include <QInputDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMessageBox>
#include <QPushButton>
#include <QSettings>
#include <QStandardPaths>
#include <QTimer>
#include <algorithm>
#include <clocale>
#include <cmath>
#include <set>

#include "QtText.h"
#include "SessionApplication.h"
#include "platform/Error.h"
#include "platform/FileRequest.h"
#include "platform/ProcessHost.h"
#include "platform/TemporaryFolder.h"
#include "platform/Texts.h"
#include "platform/curl/HttpClient.h"

namespace platform {
namespace {

// Qt wants a folder of the user's own for its running programs, and complains when a session left none.
class RuntimeFolder {
public:
    RuntimeFolder() { qputenv("XDG_RUNTIME_DIR", folder.path().c_str()); }
    ~RuntimeFolder() { qunsetenv("XDG_RUNTIME_DIR"); }

private:
    TemporaryFolder folder;
};

// What all programs with Qt share.
class QtHost : public ProcessHost {
public:
    QtHost(int argc, char** argv) : ProcessHost(argc, argv), programName{argv[0], nullptr} {}

    std::string setting(Text key) const override {
        return QSettings("Vostrel").value(name(key)).toString().toStdString();
    }

    void setSetting(Text key, Text value) override {
        QSettings settings("Vostrel");
        settings.setValue(name(key), qtText(value));
        settings.sync();
        keepPrivate(settings);
        if (settings.status() != QSettings::NoError)
            throw Error(errPermissionDenied,
                        "The settings could not be saved in " + settings.fileName().toStdString() + ".");
    }

    Path folder(Folder which) const override {
        return which == Folder::documents ? documents() : ProcessHost::folder(which);
    }

protected:
    template <class Application>
    std::unique_ptr<Application> start() {
        auto application = std::make_unique<Application>(programNames, programName);
        std::setlocale(LC_NUMERIC, "C");  // Qt takes the user's decimal mark
        keepPrivate(QSettings("Vostrel"));
        return application;
    }

private:
    // The settings hold a secret, which a user writes there by hand.
    static void keepPrivate(const QSettings& settings) {
        using std::filesystem::perms;
        std::error_code ignored;  // there may be no such file yet
        std::filesystem::permissions(settings.fileName().toStdString(), perms::group_all | perms::others_all,
                                     std::filesystem::perm_options::remove, ignored);
    }

    // Each program has a section of its own.
    static QString name(Text key) {
        return QFileInfo(QCoreApplication::applicationFilePath()).fileName() + "/" + qtText(key);
    }

    // A user without a desktop may have no such folder yet.
    static Path documents() {
        const Path own = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation).toStdString();
        std::error_code ignored;
        return std::filesystem::is_directory(own, ignored) ? own : Path(QDir::homePath().toStdString());
    }

    int programNames = 1;
    char* programName[2];  // Qt keeps these two, and would take its own options out of all arguments
};

class TerminalHost : public QtHost {
public:
    TerminalHost(int argc, char** argv) : QtHost(argc, argv) {
        qputenv("QT_QPA_PLATFORM", "offscreen");
        qputenv("LC_ALL", "C.UTF-8");  // Qt 6.8 complains of any locale without UTF-8
        application = start<QGuiApplication>();
    }

private:
    RuntimeFolder runtime;
    std::unique_ptr<QGuiApplication> application;
};

struct Button {
    QMessageBox::StandardButton shown;
    int answer;
};

std::vector<Button> buttonsOf(int style) {
    constexpr Button ok{QMessageBox::Ok, answerOK}, cancel{QMessageBox::Cancel, answerCancel},
        retry{QMessageBox::Retry, answerRetry}, yes{QMessageBox::Yes, answerYes},
        no{QMessageBox::No, answerNo};
    switch (style & 15) {
        case boxOKCancel:
            return {ok, cancel};
        case boxYesNo:
            return {yes, no};
        case boxYesNoCancel:
            return {yes, no, cancel};
        case boxRetryCancel:
            return {retry, cancel};
        default:
            return {ok};
    }
}

QMessageBox::Icon iconOf(int style) {
    constexpr QMessageBox::Icon icons[] = {QMessageBox::NoIcon, QMessageBox::Critical, QMessageBox::Question,
                                           QMessageBox::Warning, QMessageBox::Information};
    return icons[std::min(style / boxCritical & 7, 4)];
}

// "PDF Files (*.pdf)|*.pdf" as Qt wants it.
QStringList nameFilters(Text filter) {
    QStringList filters;
    const QStringList parts = qtText(filter).split('|');
    for (qsizetype i = 0; i + 1 < parts.size(); i += 2) {
        const QString pattern = parts[i + 1] == "*.*" ? "*" : parts[i + 1] + " " + parts[i + 1].toUpper();
        filters << parts[i].section('(', 0, 0) + "(" + pattern + ")";
    }
    return filters;
}

// "House 2.1" has none yet.
Path withEnding(Path name, Text extension) {
    const std::string ending = "." + std::string(extension);
    if (!sameText(name.extension().string(), ending)) name += ending;
    return name;
}

// Of a window that is busy, but not of a question that it asks meanwhile.
class InputDropped : public QObject {
public:
    bool eventFilter(QObject*, QEvent* event) override {
        if (QApplication::activeModalWidget() != front) return false;
        switch (event->type()) {
            case QEvent::KeyPress:
            case QEvent::KeyRelease:
            case QEvent::ShortcutOverride:
            case QEvent::Shortcut:
            case QEvent::MouseButtonPress:
            case QEvent::MouseButtonRelease:
            case QEvent::MouseButtonDblClick:
            case QEvent::ContextMenu:
            case QEvent::Wheel:
            case QEvent::TouchBegin:
                return true;
            case QEvent::Close:
                event->ignore();
                return true;
            default:
                return false;
        }
    }

private:
    const QWidget* front = QApplication::activeModalWidget();
};

// Whoever types on behind a message has not read it, and must not answer it. An entry may bring one with an
// OK, which takes no key at first; other questions may be answered by heart. Text stops the buttons of both,
// but its first letter may be that of a button. Escape always answers.
class TypedOn : public QObject {
public:
    explicit TypedOn(QMessageBox& box) : box(box) {}

    bool eventFilter(QObject*, QEvent* event) override {
        constexpr int toNotice = 300, toStopTyping = 2000;  // milliseconds
        if (event->type() == QEvent::WindowActivate && box.button(QMessageBox::Ok)) wait(toNotice);
        if (event->type() != QEvent::KeyPress) return false;
        const auto& key = static_cast<const QKeyEvent&>(*event);
        if (key.key() == Qt::Key_Escape) return false;
        const bool isVoid = !pause.hasExpired() || key.isAutoRepeat();
        const bool types = key.key() != Qt::Key_Space && QChar::isPrint(key.key());
        if (types || key.key() == Qt::Key_Backspace) {
            wait(toStopTyping);
            box.defaultButton()->setFocus();  // a Tab before the text may have left it
        }
        if (isVoid) wait(toNotice);
        return isVoid;
    }

private:
    void wait(int milliseconds) { pause = std::max(pause, QDeadlineTimer(milliseconds)); }

    QMessageBox& box;
    QDeadlineTimer pause;
};

// Qt takes the quotes in a name for those around several names, and would save `House 16" oc` as " oc". Where
// the desktop shows a dialog of its own, there is no such box, and the name comes as it was typed.
class FileDialog : public QFileDialog {
public:
    using QFileDialog::QFileDialog;

    Path chosen() const { return (named.isEmpty() ? selectedFiles().value(0) : named).toStdString(); }

protected:
    void accept() override {
        const auto* const box = findChild<QLineEdit*>("fileNameEdit");
        const QString typed = box ? box->text() : QString();
        const bool isQuoted = typed.count('"') == 2 && typed.startsWith('"') && typed.endsWith('"');
        named = typed.contains('"') && !isQuoted ? directory().absoluteFilePath(typed) : "";
        named.isEmpty() ? QFileDialog::accept() : QDialog::accept();
    }

private:
    QString named;
};

// What fails while a window draws itself or handles a key would end the program with all unsaved work.
class WindowApplication : public SessionApplication {
public:
    using SessionApplication::SessionApplication;

    std::function<void(Text failure)> tell;

    bool notify(QObject* receiver, QEvent* event) override {
        bool handled = true;
        const auto pass = [&] { handled = QApplication::notify(receiver, event); };
        event->type() == QEvent::Close ? close(receiver, *event, pass) : void(guard(pass));
        return handled;
    }

    // The box comes when the event is over: none can open while a window draws itself. What cannot be drawn
    // fails again behind it.
    bool guard(const std::function<void()>& steps) {
        try {
            steps();
            return true;
        } catch (const std::exception& failure) {
            const std::string text = failure.what();
            if (told.insert(text).second) QTimer::singleShot(0, this, [this, text] { tell(text); });
            return false;
        }
    }

private:
    // A window that asks about unsaved work stays until that is answered. Qt would take a second click on its
    // cross for the answer.
    void close(QObject* window, QEvent& event, const std::function<void()>& steps) {
        const bool isFirst = closing.insert(window).second;
        if (!isFirst || !guard(steps)) event.ignore();
        if (isFirst) closing.erase(window);
    }

    std::set<std::string> told;
    std::set<QObject*> closing;
};

class WindowHost : public QtHost {
public:
    WindowHost(int argc, char** argv) : QtHost(argc, argv) {
        application->tell = [this](Text failure) {
            ask("Something went wrong (" + std::string(failure) +
                    "): please save your project under another name before you go on.",
                boxCritical, {});
        };
    }

    int ask(Text text, int style, Text title) override {
        QMessageBox box(iconOf(style), titleOr(title), qtText(text).trimmed(), QMessageBox::NoButton,
                        front());
        box.setTextFormat(Qt::PlainText);
        const std::vector<Button> buttons = buttonsOf(style);
        TypedOn typedOn(box);
        for (const Button& button : buttons) box.addButton(button.shown)->installEventFilter(&typedOn);
        box.setDefaultButton(buttons[style & boxSecondIsDefault && buttons.size() > 1].shown);
        const auto pressed = std::ranges::find(buttons, showDialog(box), &Button::shown);
        return pressed == buttons.end() ? buttons.back().answer : pressed->answer;
    }

    Path chooseFile(const FileRequest& request) override {
        const bool opens = request.purpose == FileRequest::open;
        std::error_code ignored;
        const Path start = std::filesystem::is_directory(request.folder, ignored) ? request.folder
                                                                                  : folder(Folder::documents);
        FileDialog dialog(front(), qtText(request.title), qtText(start.string()));
        dialog.setAcceptMode(opens ? QFileDialog::AcceptOpen : QFileDialog::AcceptSave);
        dialog.setFileMode(opens ? QFileDialog::ExistingFile : QFileDialog::AnyFile);
        dialog.setOption(QFileDialog::DontConfirmOverwrite);  // of the name that lacks its ending
        dialog.setNameFilters(nameFilters(request.filter));
        dialog.selectFile(qtText(request.name));
        while (showDialog(dialog) == QDialog::Accepted) {
            const Path file = opens ? dialog.chosen() : withEnding(dialog.chosen(), request.extension);
            if (!opens && !hasFolder(file)) continue;
            if (request.purpose != FileRequest::overwrite || mayReplace(file)) return file;
        }
        return {};
    }

    std::optional<std::string> askText(Text prompt, Text title, Text proposed) override {
        QInputDialog dialog(front());
        dialog.setWindowTitle(titleOr(title));
        dialog.setLabelText(neverMarkup(prompt));
        dialog.setTextValue(qtText(proposed));
        if (showDialog(dialog) != QDialog::Accepted) return {};
        return dialog.textValue().toStdString();
    }

    bool openDocument(const Path& file) override {
        std::error_code ignored;
        return std::filesystem::exists(file, ignored) &&
               QDesktopServices::openUrl(QUrl::fromLocalFile(qtText(file.string())));
    }

    void busy(bool begins) override {
        if (begins) {
            QApplication::setOverrideCursor(Qt::WaitCursor);
        } else {
            QApplication::restoreOverrideCursor();
        }
    }

    void beep() override { QApplication::beep(); }

    // A click must not start a command inside the one that is running, nor, kept until its end, hit what is
    // in its place by then.
    void yield(double seconds) override {
        InputDropped busy;
        application->installEventFilter(&busy);
        QEventLoop loop;
        QTimer::singleShot(std::lround(seconds * 1000), &loop, &QEventLoop::quit);
        loop.exec();
    }

    WebAnswer post(const WebRequest& request) override {
        return web.post(request, [this] { yield(0); });
    }

private:
    // A name like "Joists 5 3/8" is one in a folder "Joists 5 3".
    bool hasFolder(const Path& file) {
        const Path folder = file.parent_path();
        std::error_code ignored;
        if (std::filesystem::is_directory(folder, ignored)) return true;
        ask("There is no folder \"" + folder.string() + "\". The name of a file cannot contain a slash.",
            boxExclamation, {});
        return false;
    }
    bool mayReplace(const Path& file) {
        std::error_code ignored;
        return !std::filesystem::exists(file, ignored) ||
               ask(file.filename().string() + " already exists. Do you want to replace it?",
                   boxYesNo | boxExclamation | boxSecondIsDefault, {}) == answerYes;
    }
    // The window that a dialog stands before. None is active for a moment after a dialog was closed, and
    // while the user works with another program: then it is the main one. Without one, most desktops would
    // let the dialog vanish behind the program, which seems frozen from then on.
    static QWidget* front() {
        if (QWidget* dialog = QApplication::activeModalWidget()) return dialog;
        if (QWidget* active = QApplication::activeWindow()) return active;
        const QWidgetList windows = QApplication::topLevelWidgets();
        const auto isMain = [](QWidget* window) { return window->isVisible() && !window->parentWidget(); };
        const auto main = std::ranges::find_if(windows, isMain);
        return main == windows.end() ? nullptr : *main;
    }
    static QString titleOr(Text title) {
        return title.empty() ? QApplication::applicationName() : qtText(title);
    }

    std::unique_ptr<WindowApplication> application = start<WindowApplication>();
    HttpClient web;
};

WindowApplication* windowApplication() {
    return dynamic_cast<WindowApplication*>(QCoreApplication::instance());
}

}  // namespace

std::unique_ptr<Host> terminalHost(int argc, char** argv) {
    return std::make_unique<TerminalHost>(argc, argv);
}

std::unique_ptr<Host> windowHost(int argc, char** argv) {
    return std::make_unique<WindowHost>(argc, argv);
}

int showDialog(QDialog& dialog) {
    if (windowApplication() && windowApplication()->sessionEnds) return QDialog::Rejected;
    int hourglasses = 0;
    for (; QApplication::overrideCursor(); ++hourglasses) QApplication::restoreOverrideCursor();
    const int answer = dialog.exec();
    for (; hourglasses > 0; --hourglasses) QApplication::setOverrideCursor(Qt::WaitCursor);
    return answer;
}

bool isIdle() {
    return !QGuiApplication::modalWindow() && !QApplication::overrideCursor();
}

void guarded(const std::function<void()>& steps) {
    auto* application = windowApplication();
    application ? void(application->guard(steps)) : steps();
}

}  // namespace platform
