// Starting, opening, saving and closing, as a user does it.
#include <QDialog>
#include <QLabel>
#include <QMenuBar>
#include <QScreen>
#include <QTimer>

#include "FrameTest.h"
#include "frmAboutQwix.h"
#include "frmLogo.h"
#include "member/app/StartUp.h"
#include "platform/Database.h"

namespace selvara {
namespace {

using namespace platform;

class Frame : public FrameTest {
protected:
    void typeSpan2(const QString& feet) {
        goTo(Tab::spans);
        type("txtInput(10)", feet);
    }
    void changeSomething(const QString& feet = "9") {
        typeSpan2(feet);
        press(Qt::Key_Tab);
    }
    void makeProductListOutdated() {
        Database::open(services.application.Path(Folder::commonData) / "Selvara.sys")
            .run({"DELETE FROM ProductList"});
    }
    std::string lastQuestion() const { return host.asked.empty() ? "" : host.asked.back().text; }

    const std::string saveQuestion = "Do you want to save changes you made to 'Job.qzd'?";
};

TEST_F(Frame, ShowsTheMenusAndTheNameOfItsFile) {
    const auto menus = [&] { return frame.menuBar()->actions().size(); };
    start();
    EXPECT_EQ(frame.windowTitle(), "Job.qzd - Selvara™ Allowable Stress Design 2009");
    EXPECT_EQ(menus(), 4);
    EXPECT_EQ(tree(), "[(no job number)], New Folder, New Type*");

    click("mnuFileClose");
    EXPECT_EQ(frame.windowTitle(), "Selvara™");
    EXPECT_EQ(menus(), 3);
    EXPECT_EQ(host.setting("LASTDATABASEV4"), path.string());
    EXPECT_TRUE(host.asked.empty()) << lastQuestion();
}

TEST_F(Frame, AStartFileThatIsNoProjectGetsOneMessage) {
    writeFile(path, "a letter");
    start();
    frame.activateWindow();
    settle();
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(host.asked.size(), 1u);
}

TEST_F(Frame, SavesWhatIsStillBeingTyped) {
    const std::function<void()> saves[] = {[&] { press(Qt::Key_S, Qt::ControlModifier); },
                                           [&] { click("tbrInput(Save)"); },
                                           [&] { host.answers = {answerYes}; }};
    start();
    float feet = 9;
    for (const auto& save : saves) {
        typeSpan2(QString::number(++feet));
        save();
        reopen();
        EXPECT_EQ(record().Span[2], feet);
    }
    EXPECT_EQ(host.asked.size(), 1u);
}

TEST_F(Frame, AsksBeforeClosingAlsoAfterAClickOnEmptyTreeSpace) {
    start();
    changeSomething();
    QWidget& nodes = *find<QTreeWidget>("tvwProject").viewport();
    clickAt(nodes, {20, nodes.height() - 5});
    click("mnuFileClose");
    EXPECT_EQ(lastQuestion(), saveQuestion);
}

TEST_F(Frame, CancelEndsTheCommandForGood) {
    start();
    changeSomething();
    for (const char* command :
         {"mnuFileNew", "mnuFileOpen", "mnuFileClose", "mnuFileExit", "tbrInput(New)"}) {
        host.answers = {answerCancel};
        frame.projectWindow()->findChild<QAction*>(command)->trigger();
        settle();
        ASSERT_TRUE(isOpen() && frame.isVisible()) << command;
    }
    click("mnuFileClose");
    EXPECT_FALSE(isOpen());
    EXPECT_TRUE(host.fileRequests.empty());
}

// As the second of two clicks would that wait while the window stands still.
TEST_F(Frame, NoCommandBeginsInsideAnotherOneOrItsQuestion) {
    start();
    const auto clickAll = [this] {
        for (const char* command : {"mnuFileNew", "mnuFileOpen", "mnuFileClose", "mnuFileExit"})
            click(command);
        return isOpen() && frame.isVisible() && host.fileRequests.empty();
    };
    {
        QDialog question(&frame);
        question.open();
        EXPECT_TRUE(clickAll());
    }
    QApplication::setOverrideCursor(Qt::WaitCursor);
    EXPECT_TRUE(clickAll());
    QApplication::restoreOverrideCursor();
    click("mnuFileClose");
    EXPECT_FALSE(isOpen());
}

// Where a screen that is enlarged to 160 % has 500 rows left. The death test has a process, and so a scale,
// of its own.
TEST_F(Frame, FitsBetweenThePanelAndTheEndOfASmallScreen) {
    constexpr int panelAndTitleBar = 72;  // of GNOME
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    setenv("QT_SCALE_FACTOR", "1.6", 1);
    EXPECT_EXIT(std::_Exit(frame.screen()->size().height() - frame.minimumHeight() - panelAndTitleBar < 0),
                testing::ExitedWithCode(0), "");
    unsetenv("QT_SCALE_FACTOR");
}

// Also with what the user did not want to save.
TEST_F(Frame, AProjectStaysOpenUntilAnotherOneTakesItsPlace) {
    const Path letter = host.folders / "letter.txt";
    writeFile(letter, "Dear Sir");
    start();
    changeSomething();
    const auto chooseAfterNo = [&](const char* command, const Path& chosen) {
        host.answers = {answerNo};
        host.files = {chosen};
        click(command);
    };
    chooseAfterNo("mnuFileNew", {});
    chooseAfterNo("mnuFileNew", path);  // which is not to be replaced
    chooseAfterNo("mnuFileOpen", {});
    chooseAfterNo("mnuFileOpen", letter);
    EXPECT_EQ(host.fileRequests.size(), 4u);
    ASSERT_TRUE(isOpen());
    EXPECT_EQ(record().Span[2], 9);

    chooseAfterNo("mnuFileNew", "/dev/null/Job.qzd");
    EXPECT_TRUE(frame.windowTitle().startsWith("Job.qzd"));
    chooseAfterNo("mnuFileNew", host.folders / "New.qzd");
    EXPECT_TRUE(frame.windowTitle().startsWith("New.qzd"));
}

TEST_F(Frame, TheOpenProjectIsReplacedUnderNoneOfItsNames) {
    start();
    typeSpan2("9");
    press(Qt::Key_S, Qt::ControlModifier);
    std::filesystem::create_symlink(path, host.folders / "Link.qzd");
    std::filesystem::create_directory(host.folders / "jobs");
    for (const Path& name : {path, host.folders / "Link.qzd", host.folders / "jobs/../Job.qzd",
                             Path(std::filesystem::relative(path))}) {
        SCOPED_TRACE(name);
        host.asked.clear();
        host.answers = {answerYes, answerYes};
        host.files = {name};
        click("mnuFileNew");
        EXPECT_EQ(host.asked.size(), 1u);
        EXPECT_NE(lastQuestion().find("is open and cannot be replaced"), std::string::npos) << lastQuestion();
        ASSERT_TRUE(isOpen());
        reopen();
        EXPECT_EQ(record().Span[2], 9);
    }
}

TEST_F(Frame, StaysOpenWhenTheSaveFails) {
    start();
    changeSomething();
    Database::open(path).run(
        {"CREATE TEMP TRIGGER Full BEFORE UPDATE ON Spans BEGIN SELECT RAISE(ABORT, 'no room'); END"});
    host.answers = {answerYes};
    frame.close();
    EXPECT_TRUE(isOpen() && frame.isVisible());
    EXPECT_EQ(host.asked.size(), 2u);
}

TEST_F(Frame, TheSessionEndsAfterTheSameQuestionAndTheProjectStaysOpen) {
    start();
    typeSpan2("9");  // and still has the focus
    for (const int answer : {answerCancel, answerNo, answerYes}) {
        SCOPED_TRACE(answer);
        host.asked.clear();
        host.answers = {answer};
        EXPECT_EQ(frame.maySessionEnd(), answer != answerCancel);
        EXPECT_EQ(lastQuestion(), saveQuestion);
        ASSERT_TRUE(isOpen());
        EXPECT_EQ(record().Span[2], 9);
    }
    host.asked.clear();
    EXPECT_TRUE(frame.maySessionEnd());
    EXPECT_TRUE(host.asked.empty()) << lastQuestion();

    changeSomething("8");
    Database::open(path).run(
        {"CREATE TEMP TRIGGER Full BEFORE UPDATE ON Spans BEGIN SELECT RAISE(ABORT, 'no room'); END"});
    host.answers = {answerYes};
    EXPECT_FALSE(frame.maySessionEnd());
}

TEST_F(Frame, TheSessionEndsInTheMiddleOfNoCommand) {
    start();
    const auto mayEnd = [this] { return frame.maySessionEnd(); };
    const auto mayEndBehindADialog = [&] {
        QDialog question(&frame);
        question.open();
        return mayEnd();
    };
    EXPECT_TRUE(mayEndBehindADialog());
    frame.projectWindow()->sessionEnds();
    EXPECT_EQ(host.setting("LASTDATABASEV4"), path);
    EXPECT_EQ(host.asked.size(), 0u);

    QApplication::setOverrideCursor(Qt::WaitCursor);
    EXPECT_FALSE(mayEnd());
    QApplication::restoreOverrideCursor();
    workspace().edit([&](Editing) { EXPECT_FALSE(mayEndBehindADialog()) << "about an entry"; });
    EXPECT_TRUE(mayEnd());
    show(frame);
    typeSpan2("9");  // and still has the focus
    EXPECT_FALSE(mayEndBehindADialog());
    EXPECT_EQ(host.asked.size(), 3u);
}

TEST_F(Frame, WhatTheUserCouldNotDecideOnOutlivesTheSession) {
    const struct {
        const char *name, *typedBefore, *typedAfter, *kept;
    } cases[] = {
        {"No was the answer", "9", "", ""},
        {"something was typed since", "9", "8", "Job (not saved).qzd"},
        {"the same once more", "7", "6", "Job (not saved 2).qzd"},
        {"nothing had changed", "", "", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        start();
        if (*c.typedBefore) typeSpan2(c.typedBefore);
        host.answers = {answerNo};
        EXPECT_TRUE(frame.maySessionEnd());
        if (*c.typedAfter) typeSpan2(c.typedAfter);
        frame.projectWindow()->sessionEnds();

        const Path next = host.setting("LASTDATABASEV4");
        EXPECT_EQ(next, *c.kept ? ownFolder(host) / c.kept : path);
        host.files = {next};
        host.answers = {answerNo};
        click("mnuFileOpen");
        EXPECT_EQ(record().Span[2], std::atof(c.typedAfter));
        host.files = {path};
        click("mnuFileOpen");
        EXPECT_EQ(record().Span[2], 0);
        click("mnuFileClose");
    }
}

TEST_F(Frame, WorkThatWasKeptIsToldUntilItIsOpened) {
    const auto keepAtTheEnd = [this](const char* feet) {
        start();
        typeSpan2(feet);
        frame.projectWindow()->sessionEnds();
        return Path(host.setting("LASTDATABASEV4")).string();
    };
    const auto toldAtStart = [this] {
        host.asked.clear();
        start();
        click("mnuFileClose");
        return split(lastQuestion() + "\n\n", "\n\n")[1];
    };
    const std::string first = keepAtTheEnd("9"), second = keepAtTheEnd("8"), third = keepAtTheEnd("7");
    for (int times = 0; times < 2; ++times) EXPECT_EQ(toldAtStart(), first + "\n" + second + "\n" + third);

    std::filesystem::create_directory_symlink(ownFolder(host), host.folders / "link");
    host.files = {host.folders / "link" / Path(first).filename()};
    click("mnuFileOpen");
    EXPECT_EQ(record().Span[2], 9);
    EXPECT_EQ(toldAtStart(), second + "\n" + third);
    std::filesystem::remove(second);
    EXPECT_EQ(toldAtStart(), third);

    // The start that opens the file names it, too, and is the last one that does.
    host.asked.clear();
    host.arguments = third;
    for (int times = 0; times < 2; ++times) {
        frame.openStartFile();
        EXPECT_EQ(record().Span[2], 7);
        ASSERT_EQ(host.asked.size(), 1u);
        EXPECT_TRUE(contains(lastQuestion(), third)) << lastQuestion();
    }
}

TEST_F(Frame, TheTitleNamesTheDesignMethod) {
    start();
    goTo(Tab::project);
    pick("cboInput(6)", "2024 IBC ASD (US)");
    EXPECT_EQ(frame.windowTitle(), "Job.qzd - Selvara™ Allowable Stress Design 2024");
}

TEST_F(Frame, SaveAsIsSilentOnlyWhenItIsCancelled) {
    start();
    click("mnuFileSaveAs");
    EXPECT_TRUE(host.asked.empty());
    host.files = {host.folders / "missing/Other.qzd", host.folders / "Other.qzd"};
    click("mnuFileSaveAs");
    EXPECT_EQ(host.asked.size(), 1u);
    click("mnuFileSaveAs");
    EXPECT_EQ(frame.windowTitle(), "Other.qzd - Selvara™ Allowable Stress Design 2009");
}

TEST_F(Frame, ANewFileOpensOrTheUserIsToldWhyNot) {
    host.files = {"/dev/null/Job.qzd", host.folders / "New.qzd"};
    press(Qt::Key_N, Qt::ControlModifier);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(host.asked.size(), 1u);
    press(Qt::Key_N, Qt::ControlModifier);
    EXPECT_EQ(frame.windowTitle(), "New.qzd - Selvara™ Allowable Stress Design 2009");
}

TEST_F(Frame, RestoringTheProductsEndsTheProgramButNotOverUnsavedWork) {
    start();
    changeSomething();
    host.answers = {answerOK, answerOK, answerCancel};
    click("mnuSetupRebuildProductList");
    EXPECT_EQ(lastQuestion(), saveQuestion);
    EXPECT_TRUE(frame.isVisible());

    host.answers = {answerOK, answerOK, answerNo};
    click("mnuSetupRebuildProductList");
    EXPECT_FALSE(frame.isVisible());
}

TEST_F(Frame, OffersOnceForEachFileToRestoreAnOutdatedProductList) {
    makeProductListOutdated();
    const auto offers = [&] {
        return std::ranges::count(host.asked, services.texts[4094], &ScriptedHost::Question::text);
    };
    host.answers = {answerCancel, answerCancel, answerCancel};
    start();
    goTo(Tab::member);
    EXPECT_EQ(offers(), 1);
    host.answers.clear();
    reopen();
    settle();
    EXPECT_EQ(offers(), 2);
    EXPECT_FALSE(frame.isVisible());
}

TEST_F(Frame, TheSplashEndsWithEnterOnceTheProgramIsReady) {
    frmLogo splash(host);
    show(splash);
    EXPECT_FALSE(isShown("cmdContinue"));
    QTimer::singleShot(0, [&] { press(Qt::Key_Return); });
    splash.waitForContinue();
    EXPECT_FALSE(splash.isVisible());
}

TEST_F(Frame, TheSplashTellsWhatTheMakerSaysOfTheProductData) {
    for (const std::string words : {"Tested by the maker.", ""}) {
        platform::writeFile(services.application.Path(Folder::commonData) / "Notice.txt", words + "\n");
        frmLogo splash(host);
        show(splash);
        EXPECT_EQ(text("lblProductNotice"), words);
        EXPECT_EQ(isShown("lblProductNotice"), !words.empty());
    }
}

TEST_F(Frame, TheAboutBoxOpensTheLicence) {
    frmAboutQwix about(services, nullptr);
    show(about);
    EXPECT_EQ(text("lblTitle(1)"), std::string("Version ") + Application::Version());
    emit find<QLabel>("lblEULA").linkActivated({});
    EXPECT_EQ(host.openedDocuments, std::vector{host.folder(Folder::program) / "Selvara EULA.pdf"});
}

}  // namespace
}  // namespace selvara
