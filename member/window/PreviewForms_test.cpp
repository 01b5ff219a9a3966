/*
 * Opens preview windows under a QApplication on Qt's offscreen platform, so that they can be sized
 * and grabbed without a display. The tests draw through the returned window's picture and look at
 * the same window from outside, as the one top-level widget of the application. Resetting the
 * returned pointer must leave no such widget behind.
 */
#include "PreviewForms.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QScreen>
#include <QWidget>

namespace selvara {
namespace {

class PreviewFormsTest : public testing::Test {
protected:
    QWidget* onlyWindow() const {
        const QWidgetList all = QApplication::topLevelWidgets();
        return all.size() == 1 ? all.front() : nullptr;
    }

    // QApplication keeps references to the count and the arguments, so these members stand before
    // it: they are built first and destroyed last.
    char name[5] = "test", option[10] = "-platform", offscreen[10] = "offscreen";
    char* arguments[4] = {name, option, offscreen, nullptr};
    int count = 3;
    QApplication application{count, arguments};
    PreviewForms forms;
};

TEST_F(PreviewFormsTest, OpensAsWideAsItWillBeSeen) {
    const int screen = application.primaryScreen()->availableSize().width();
    constexpr int marginsAndScrollBar = 40;
    for (const auto state : {PreviewWindows::maximized, PreviewWindows::minimized}) {
        const bool isMinimized = state == PreviewWindows::minimized;
        const auto window = forms.open("Test 100% All Spans: Selvara Graph", state);
        const platform::Canvas& picture = window->picture();
        // The area divided by the size of a pixel gives the width in pixels. On a screen 800 wide,
        // about 800 is expected when maximized and about 400 when minimized.
        EXPECT_NEAR(picture.area().x / picture.pixel().x, isMinimized ? screen / 2 : screen,
                    marginsAndScrollBar);
        ASSERT_TRUE(onlyWindow());
        EXPECT_EQ(onlyWindow()->windowTitle(), "Test 100% All Spans: Selvara Graph");
        EXPECT_EQ(onlyWindow()->isMinimized(), isMinimized);
    }
    EXPECT_TRUE(QApplication::topLevelWidgets().empty());
}

TEST_F(PreviewFormsTest, KeepsTheDrawingWhenItsSizeChanges) {
    const auto window = forms.open("Form1", PreviewWindows::maximized);
    window->picture().fill({0, 0}, {1500, 1500}, 0x0000FF);
    window->picture().finish();
    for (const QSize size : {QSize(300, 200), QSize(1000, 900)}) {
        onlyWindow()->resize(size);
        const QImage shown = onlyWindow()->grab().toImage();
        EXPECT_EQ(shown.pixelColor(50, 50), QColor(Qt::red));
        EXPECT_EQ(shown.pixelColor(size.width() - 1, size.height() - 1), QColor(Qt::white));
    }
}

TEST_F(PreviewFormsTest, MayBeClosedByTheUserDuringTheDrawing) {
    auto window = forms.open("Form1", PreviewWindows::maximized);
    window->picture().print("Span");
    onlyWindow()->close();
    // Runs a deletion that closing may have posted, so the second print would meet a destroyed
    // window if closing deleted it.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    window->picture().print("Shear");
    window->picture().finish();
    EXPECT_FALSE(onlyWindow()->isVisible());
    window.reset();
    EXPECT_TRUE(QApplication::topLevelWidgets().empty());
}

}  // namespace
}  // namespace selvara
