/*
 * Exercises both Qt hosts through the calls a program makes: questions, file dialogs, settings,
 * failures, clock and arguments. A test with windows selects the offscreen platform before it
 * makes the host, since Qt reads that choice once at its start. A call such as ask comes back only
 * when its dialog is answered, so timers set beforehand play the user: they fire in the dialog's
 * own event loop, find it as the active modal widget and leave what they saw in locals that are
 * checked afterwards. Settings go to a temporary folder of the fixture.
 */
#include "QtHost.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QFileDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMessageBox>
#include <QPointer>
#include <QPushButton>
#include <QSettings>
#include <QTest>
#include <QTimer>
#include <QWindow>
#include <cstdlib>
#include <ctime>

#include "QtCanvas.h"
#include "platform/Error.h"
#include "platform/FileRequest.h"
#include "platform/TemporaryFolder.h"

namespace platform {
namespace {

// Qt keeps the argument array for as long as the application lives, so the array and its texts are
// static. They are writable arrays because the host takes char**.
std::unique_ptr<Host> start() {
    static char program[] = "test", file[] = "/f:/my files/a.qzd", title[] = "-title", word[] = "x";
    static char* arguments[] = {program, file, title, word};
    return terminalHost(4, arguments);
}

// Gives each test its own folder, which also receives the settings. QSettings::setPath affects
// only objects made later, so it has to run before a host is started.
class QtHostTest : public testing::Test {
protected:
    QtHostTest() {
        // In this style a death test runs the test program anew, so its child starts without a Qt
        // that an earlier test has already set up. The constructor runs again there, too.
        GTEST_FLAG_SET(death_test_style, "threadsafe");
        QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope,
                           QString::fromStdString(folder.path()));
    }

    // For a program of its own, since Qt reads its surroundings once.
    [[noreturn]] void startDrawAndEnd() {
        {
            // The block ends the page and then the host, in the reverse order of their making,
            // before the process exits. std::exit would not destroy locals.
            const std::unique_ptr<Host> host = start();
            const auto page = pdfCanvas(folder / "page.pdf");
            page->print("text");
            page->print("more");
        }
        // For the same reason the destructor of the fixture's folder does not run in the child,
        // which therefore removes it by hand.
        std::filesystem::remove_all(folder.path());
        std::exit(0);
    }

    TemporaryFolder folder;
};

// The variables are changed in the child alone, so the other tests keep theirs. Asking for xcb
// without a display would end a program that relied on it; here the exit code must be 0 and the
// error output empty to the last character.
TEST_F(QtHostTest, StartsQuietlyWithoutADisplayOrASession) {
    EXPECT_EXIT(
        {
            for (const char* variable : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "HOME", "LANG"})
                unsetenv(variable);
            setenv("QT_QPA_PLATFORM", "xcb", 1);
            startDrawAndEnd();
        },
        testing::ExitedWithCode(0), testing::Matcher<const std::string&>(testing::Eq("")));
}

TEST_F(QtHostTest, SaysOnceThatTheFontIsMissing) {
    const Path fonts = folder / "fonts.conf";
    // The only folder named here holds no font, so fontconfig finds none, whatever is installed on
    // the machine.
    writeFile(fonts, "<fontconfig><dir>" + folder.path().string() + "</dir></fontconfig>");
    EXPECT_EXIT(
        {
            setenv("FONTCONFIG_FILE", fonts.c_str(), 1);
            startDrawAndEnd();
        },
        testing::ExitedWithCode(0), "^The font Liberation Sans is missing.*\n$");
}

// A style joins the buttons, the icon and the default button as flags. With boxYesNo |
// boxSecondIsDefault the second button is taken, so the answer is answerNo and " No" follows the
// text. A box with OK alone leaves nothing to choose, and only its text is printed.
TEST_F(QtHostTest, AnswersQuestionsOnItsOwn) {
    const struct {
        int style, answer;
        const char* printed;
    } cases[] = {
        {boxOK | boxCritical, answerOK, "<b>Go on?</b>\n"},
        {boxOKCancel, answerOK, "<b>Go on?</b> OK\n"},
        {boxYesNo | boxQuestion, answerYes, "<b>Go on?</b> Yes\n"},
        {boxYesNo | boxSecondIsDefault, answerNo, "<b>Go on?</b> No\n"},
        {boxRetryCancel, answerCancel, "<b>Go on?</b> Cancel\n"},
    };
    const std::unique_ptr<Host> host = start();
    for (const auto& c : cases) {
        // The capture has to be collected before the next one starts, because gtest allows just
        // one at a time.
        testing::internal::CaptureStdout();
        EXPECT_EQ(host->ask("<b>Go on?</b>", c.style), c.answer);
        EXPECT_EQ(testing::internal::GetCapturedStdout(), c.printed);
    }
}

// Closing a box gives No where there is no Cancel, and Cancel where there is one. The text
// contains a tag, which must appear as typed and not load a picture.
TEST_F(QtHostTest, ABoxShowsPlainTextAndClosingItIsTheHarmlessAnswer) {
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    const struct {
        int style;
        bool closed;
        int answer;
    } cases[] = {
        {boxYesNo, false, answerYes},         {boxYesNo | boxSecondIsDefault | boxQuestion, false, answerNo},
        {boxYesNo, true, answerNo},           {boxYesNoCancel, true, answerCancel},
        {boxRetryCancel, false, answerRetry},
    };
    // Puts up the hourglass first: it must be gone while the box is open and be back after the
    // last answer.
    host->busy(true);
    for (const auto& c : cases) {
        QTimer::singleShot(0, [&] {
            auto& box = *qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
            EXPECT_EQ(box.textFormat(), Qt::PlainText);
            EXPECT_FALSE(QApplication::overrideCursor());
            // Both branches of the conditional must have the same type, hence the cast of the bool
            // from close to void.
            c.closed ? void(box.close()) : box.defaultButton()->click();
        });
        EXPECT_EQ(host->ask("<img src=x>", c.style), c.answer);
    }
    EXPECT_TRUE(QApplication::overrideCursor());
}

// Each case sends keys to an open box after a pause and tells whether they may answer it. Return
// at once does not confirm a message, but after 400 ms it does. In a question Tab and Return at
// once do answer: Tab goes from Yes to No and Return takes it. With an 8 between them the same
// keys are somebody's typing and count for nothing, and so does N after H and Y, while N alone
// means No.
TEST_F(QtHostTest, WhoeverTypesOnBehindAMessageDoesNotAnswerItButAQuestionIsAnsweredByHeart) {
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    using enum Qt::Key;
    // Stands for a box that the keys have left open. What ask returns then comes from the close at
    // the end of the handler and is ignored.
    constexpr int none = 0;
    const struct {
        const char* name;
        int style, pause;  // milliseconds
        std::vector<Qt::Key> keys;
        int answer;
        bool isHeld = false;
    } cases[] = {
        {"on the way", boxOKCancel, 0, {Key_Tab, Key_Return, Key_Space}, none},
        {"a length", boxOKCancel, 400, {Key_Tab, Key_8, Key_Space, Key_6, Key_Return}, none},
        {"or one in feet", boxOKCancel, 400, {Key_Apostrophe, Key_Return}, none},
        {"a correction", boxOKCancel, 400, {Key_Backspace, Key_Return}, none},
        {"a length behind a question", boxYesNo, 0, {Key_Tab, Key_8, Key_Return}, none},
        {"a name behind it", boxYesNo, 0, {Key_H, Key_Y, Key_N}, none},
        {"a key that is held", boxYesNo, 0, {Key_Return}, none, true},
        {"who has read it", boxOKCancel, 400, {Key_Return}, answerOK},
        {"or wants none", boxOKCancel, 0, {Key_Escape}, answerCancel},
        {"by heart", boxYesNoCancel, 0, {Key_Tab, Key_Return}, answerNo},
        {"by its letter", boxYesNoCancel, 0, {Key_N}, answerNo},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        bool isAnswered = false;
        QTimer::singleShot(0, [&] {
            // The box stays valid through the waits below, also once it is answered, because ask
            // cannot return before this handler does.
            auto& box = *qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
            EXPECT_TRUE(QTest::qWaitForWindowActive(&box));
            QTest::qWait(c.pause);
            for (const Qt::Key key : c.keys) {
                QKeyEvent down(QEvent::KeyPress, key, {}, {}, c.isHeld), up(QEvent::KeyRelease, key, {});
                // The focus is looked up for each event, since Tab moves it to another button.
                QApplication::sendEvent(box.focusWidget(), &down);
                QApplication::sendEvent(box.focusWidget(), &up);
            }
            isAnswered = QTest::qWaitFor([&] { return !box.isVisible(); }, 200);  // a letter takes a while
            // A box that ignored the keys must have its default button in focus again, even after
            // a Tab, so that a later Return does what the box shows.
            EXPECT_TRUE(isAnswered || box.focusWidget() == box.defaultButton());
            box.close();
        });
        const int answer = host->ask("Loads stay behind the support.", c.style);
        EXPECT_EQ(isAnswered ? answer : none, c.answer);
    }
}

// A name is typed into the dialog, and where a question comes it is first answered with No, then
// the name is typed again and answered with Yes. The path returned must carry the ending in all
// cases.
TEST_F(QtHostTest, ANewNameGetsItsEndingBeforeItMayReplaceAFile) {
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    writeFile(folder / "House rev. 1.qzd", "");
    // The ending is recognised in capitals as well, and the " 2" after the dot of "House rev. 2"
    // is not taken for one. Quotes around the whole name are dropped, but those that belong to it
    // stay, as in 16" or Type "A". With FileRequest::create an existing file brings no question.
    const struct {
        const char *typed, *chosen, *question;
        FileRequest::Purpose purpose = FileRequest::overwrite;
        bool ofDesktop = false;  // a dialog without the controls of Qt's own
    } cases[] = {
        {"House", "House.qzd", ""},
        {"House.QZD", "House.QZD", ""},
        {"House rev. 2", "House rev. 2.qzd", ""},
        {"House 16\" oc", "House 16\" oc.qzd", ""},
        {"Type \"A\"", "Type \"A\".qzd", ""},
        {"\"House\"", "House.qzd", ""},
        {"House rev. 1", "House rev. 1.qzd", "House rev. 1.qzd already exists. Do you want to replace it?"},
        {"House rev. 1", "House rev. 1.qzd", "", FileRequest::create},
        {"House rev. 1", "House rev. 1.qzd", "House rev. 1.qzd already exists. Do you want to replace it?",
         FileRequest::overwrite, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.typed);
        std::string question;
        const auto typeName = [&] {
            auto& dialog = *qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            auto& box = *dialog.findChild<QLineEdit*>();
            // Without its object name the line edit cannot be found by that name, as in a dialog
            // that is not built from Qt's own controls. The question must come all the same.
            if (c.ofDesktop) box.setObjectName({});
            box.setText(c.typed);
            // QFileDialog::accept is protected, but as a slot it can be called by name.
            QMetaObject::invokeMethod(&dialog, "accept");
        };
        // Does nothing when no message is open. The question then stays empty, which tells the
        // steps below that the dialog was accepted at the first try.
        const auto answer = [&](QMessageBox::StandardButton button) {
            auto* const box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
            if (!box) return;
            question = box->text().toStdString();
            box->button(button)->click();
        };
        // "No" leads back to the dialog.
        QTimer::singleShot(0, [&] {
            // The answer is queued before the name is typed, because accepting may wait in the
            // event loop of the question and not come back until somebody has answered. The second
            // round keeps the same order.
            QTimer::singleShot(0, [&] {
                answer(QMessageBox::No);
                if (question.empty()) return;
                QTimer::singleShot(0, [&] {
                    QTimer::singleShot(0, [&] { answer(QMessageBox::Yes); });
                    typeName();
                });
            });
            typeName();
        });
        EXPECT_EQ(host->chooseFile({.purpose = c.purpose, .folder = folder.path(), .extension = "qzd"}),
                  folder / c.chosen);
        EXPECT_EQ(question, c.question);
    }
}

TEST_F(QtHostTest, ADialogStandsBeforeTheWindowAlsoWhenThatIsNoLongerActive) {
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    QWidget window;
    window.show();
    QCoreApplication::processEvents();
    // Reads the parent before it rejects the dialog, which lets the waiting call return.
    const auto parentOfDialog = [] {
        auto& dialog = *qobject_cast<QDialog*>(QApplication::activeModalWidget());
        const QWidget* parent = dialog.parentWidget();
        dialog.reject();
        return parent;
    };
    const QWidget *ofMessage = nullptr, *ofFile = nullptr;
    {
        // Takes the activation away from the first window and is then destroyed, so that no window
        // of the program is active. The check after the block makes sure of this, since the test
        // would prove nothing otherwise.
        QWidget ofOtherProgram;
        ofOtherProgram.show();
        ofOtherProgram.activateWindow();
        QCoreApplication::processEvents();
    }
    EXPECT_FALSE(QApplication::activeWindow());
    QTimer::singleShot(0, [&] { ofMessage = parentOfDialog(); });
    host->ask("Some sheets were not saved.");
    QTimer::singleShot(0, [&] { ofFile = parentOfDialog(); });
    host->chooseFile({.folder = folder.path()});
    EXPECT_EQ(ofMessage, &window);
    EXPECT_EQ(ofFile, &window);
}

// The slash splits "Joists 5 3/8" into a folder "Joists 5 3" and a file "8". The folder does not
// exist, so the message names it, and the dialog must then accept a second name.
TEST_F(QtHostTest, ANameWithASlashIsToldAndCanBeCorrected) {
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    std::string told;
    QTimer user;
    // Each tick deals with the dialog that is open at that moment. The text of the message doubles
    // as the state: while it is empty the wrong name is typed, afterwards the right one.
    user.callOnTimeout([&] {
        QWidget* const dialog = QApplication::activeModalWidget();
        if (auto* const box = qobject_cast<QMessageBox*>(dialog)) {
            told = box->text().toStdString();
            return box->accept();
        }
        dialog->findChild<QLineEdit*>()->setText(told.empty() ? "Joists 5 3/8" : "Joists");
        QMetaObject::invokeMethod(dialog, "accept");
    });
    user.start(1);
    EXPECT_EQ(host->chooseFile({.purpose = FileRequest::create, .folder = folder.path(), .extension = "qzd"}),
              folder / "Joists.qzd");
    EXPECT_EQ(told, "There is no folder \"" + (folder / "Joists 5 3").string() +
                        "\". The name of a file cannot contain a slash.");
}

TEST_F(QtHostTest, WhatIsClickedAndTypedWhileTheProgramIsBusyIsVoid) {
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    QPushButton button;
    int pressed = 0;
    QObject::connect(&button, &QPushButton::clicked, [&] { ++pressed; });
    button.show();
    // Press and release of the space bar click a button. They are posted, not sent, so that they
    // wait in the queue like real input.
    const auto use = [&] {
        for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease})
            QCoreApplication::postEvent(&button, new QKeyEvent(type, Qt::Key_Space, Qt::NoModifier));
    };
    // Fires while yield is running, so the keys arrive when the program is busy.
    QTimer::singleShot(0, use);
    host->yield(0.05);
    // Shows that the keys were dropped and not merely put off. The same keys outside yield must
    // then count once.
    QCoreApplication::processEvents();
    EXPECT_EQ(pressed, 0);
    use();
    QCoreApplication::processEvents();
    EXPECT_EQ(pressed, 1);
}

// Failures come from painting, from a key, from guarded and from closing. None may end the
// program, and three rounds of the first three must yield two messages in all.
TEST_F(QtHostTest, AFailureInAWindowIsToldOnceAndEndsNothing) {
    struct Broken : QWidget {
        void paintEvent(QPaintEvent*) override { throw std::out_of_range("no such cell"); }
        void keyPressEvent(QKeyEvent*) override { throw Error(errPermissionDenied, "no such key"); }
        void closeEvent(QCloseEvent*) override { throw std::bad_alloc(); }
    };
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    std::string told;
    QTimer reader;
    // Plays the user who reads each message and accepts it. Without it an open message would block
    // the test.
    reader.callOnTimeout([&] {
        auto* const box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
        if (!box) return;
        told += box->text().toStdString() + "\n";
        box->accept();
    });
    reader.start(1);

    Broken window;
    // Qt drops its own pointer to the window when a key fails. The leak checker must still find one.
    static const QPointer<QWidget> found(&window);
    window.show();
    for (int times = 0; times < 3; ++times) {
        window.repaint();
        QKeyEvent key(QEvent::KeyPress, Qt::Key_C, Qt::ControlModifier);
        QApplication::sendEvent(&window, &key);
        // Fails with the same text as the painting does, and must not add a message of its own.
        guarded([] { throw std::out_of_range("no such cell"); });
        // Lets a message that waits for the event loop appear and be read before the next round.
        host->yield(0.02);
    }
    // A handler that fails has not agreed to the closing, so the window stays.
    EXPECT_FALSE(window.close());
    const std::string advice = "): please save your project under another name before you go on.\n";
    EXPECT_EQ(told,
              "Something went wrong (no such cell" + advice + "Something went wrong (no such key" + advice);
}

TEST_F(QtHostTest, AWindowThatAsksBeforeItClosesStaysUntilTheAnswer) {
    struct Asking : QWidget {
        void closeEvent(QCloseEvent* event) override {
            // A second close event reaches the native window while the first is still being
            // handled, like a click on the cross while the question is open. It must be refused
            // and leave the window visible.
            QCloseEvent cross;
            QApplication::sendEvent(windowHandle(), &cross);
            stayed = !cross.isAccepted() && isVisible();
            event->ignore();  // the user has cancelled
        }
        bool stayed = false;
    };
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    static char program[] = "test", *arguments[] = {program};
    const std::unique_ptr<Host> host = windowHost(1, arguments);
    Asking window;
    window.show();
    // The second round shows that the refusal ends with the first closing: closeEvent must be
    // reached again.
    for (int times = 0; times < 2; ++times) {
        EXPECT_FALSE(window.close());
        EXPECT_TRUE(window.stayed && window.isVisible());
    }
}

TEST_F(QtHostTest, KeepsSettingsAsTheyWereWritten) {
    // These texts could change on their way through a settings file: a number loses its zeros, and
    // commas, semicolons, a leading @, percent signs, backslashes and line breaks can have a
    // meaning of their own there.
    for (const char* value : {"/my files/\u00fc, 2.qzd", "007", "@a;b=%20\\", "two\nlines", ""}) {
        // The host lives only to the end of the statement, so the next line reads with a new one,
        // and the value must have come from the file.
        start()->setSetting("LASTDATABASEV4", value);
        EXPECT_EQ(start()->setting("LASTDATABASEV4"), value);
    }
    EXPECT_EQ(start()->setting("LASTPROJIDV4"), "");
    EXPECT_TRUE(std::filesystem::exists(folder / "Vostrel.conf"));

    // /dev/null is not a folder, so nothing can be created below it, whatever rights the user has.
    // A setting that cannot be written must throw.
    QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, "/dev/null/refused");
    EXPECT_THROW(start()->setSetting("LASTPROJIDV4", "1"), Error);
}

TEST_F(QtHostTest, KeepsSettingsFromOtherUsers) {
    using std::filesystem::perms;
    const Path file = folder / "Vostrel.conf";
    start()->setSetting("HANGERCLIENTSECRET", "x");
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
    std::filesystem::permissions(file, perms::others_read,
                                 std::filesystem::perm_options::add);  // by an editor
    // Starting alone must take the added right away again, without any setting being written.
    start();
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
}

TEST_F(QtHostTest, TellsTheLocalTime) {
    const std::time_t now = std::time(nullptr);
    // Adds the offset from UTC, because now() counts in local time. At noon of 1 January 1970 the
    // sum below would be 25569 + 43200 / 86400 = 25569.5. The tolerance of 0.001 days is about 86
    // seconds.
    const double seconds = now + std::localtime(&now)->tm_gmtoff;
    EXPECT_NEAR(start()->now().days, 25569 + seconds / 86400, 0.001);  // 25569 is 1 January 1970
}

// The name of the program is left out, and a path with a space gets no quotes.
TEST_F(QtHostTest, HandsAllArgumentsOnAsOneText) {
    EXPECT_EQ(start()->commandLine(), "/f:/my files/a.qzd -title x");
}

}  // namespace
}  // namespace platform
