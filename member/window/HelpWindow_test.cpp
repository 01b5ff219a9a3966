/*
 * Opens the help from a page of the frame with F1 and moves on through its list. The installed
 * pages are searched for links whose file does not exist. A last test compares the height of the
 * product guide's picture before and after the member's kind is changed.
 */
#include "HelpWindow.h"

#include <QRegularExpression>

#include "FrameTest.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

using Help = FrameTest;

TEST_F(Help, OpensAtTheTopicOfThePageAndGoesOnByItsList) {
    start();
    goTo(Tab::spans);
    click("txtInput(9)");
    press(Qt::Key_F1);
    auto& page = find<QTextBrowser>("txtHelp");
    auto& topics = find<QListWidget>("lstHelp");
    EXPECT_TRUE(page.toPlainText().startsWith("Spans"));
    EXPECT_EQ(topics.currentItem()->text(), "Spans");
    // Row 0 is the contents page, which is added ahead of the topics that it lists.
    topics.setCurrentRow(0);
    EXPECT_TRUE(page.toPlainText().startsWith("Selvara Help"));
}

TEST_F(Help, HasAPageBehindEveryLink) {
    const platform::Path folder = services.application.Path(platform::Folder::commonData) / "Help";
    // Not tied to the start of a line, so links within the text are checked too.
    const QRegularExpression link(R"(\]\((.+?)\))");
    for (const auto& page : std::filesystem::directory_iterator(folder)) {
        const QString text = platform::qtText(platform::readFile(page.path()));
        for (const QRegularExpressionMatch& found : link.globalMatch(text))
            EXPECT_TRUE(exists(folder / found.captured(1).toStdString())) << page;
    }
}

TEST_F(Help, TheProductGuideFollowsTheKind) {
    start();
    const auto guideHeight = [&] {
        goTo(Tab::design);
        click("cmdSelectedMember");
        return find<QWidget>("imgGuide").height();
    };
    const int ofJoists = guideHeight();
    find<QWidget>("frmProductGuide").close();
    goTo(Tab::member);
    click("optInput(5)");
    EXPECT_GT(guideHeight(), ofJoists);
}

}  // namespace
}  // namespace selvara
