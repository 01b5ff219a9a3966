/*
 * Checks a PictureBox by the pixels it shows on Qt's offscreen platform: they must match a PNG of
 * the same drawing, scroll when the drawing is too long, and be blank again after abort(). The
 * fixture makes a new application and box for each test.
 */
#include "PictureBox.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QScrollBar>

#include "QtCanvas.h"
#include "platform/TemporaryFolder.h"

namespace platform {
namespace {

class PictureBoxTest : public testing::Test {
protected:
    PictureBoxTest() {
        box.widget()->setAutoFillBackground(false);  // as KDE's style does
        box.resize(400, 300);
        box.show();
    }

    QImage shown() {
        // Lets pending resize and layout events take effect before the grab.
        QCoreApplication::processEvents();
        return box.grab().toImage().convertToFormat(QImage::Format_RGB32);
    }

    char name[5] = "test", option[10] = "-platform", offscreen[10] = "offscreen";
    char* arguments[4] = {name, option, offscreen, nullptr};
    int count = 3;
    // Keeps references to count and arguments, and must exist before any widget, so the order of
    // these members matters.
    QApplication application{count, arguments};
    PictureBox box;
    Canvas& canvas = box.canvas();
};

TEST_F(PictureBoxTest, LooksLikeASavedPicture) {
    const TemporaryFolder folder;
    const auto saved = imageCanvas(folder / "saved.png", canvas.area());
    for (Canvas* each : {saved.get(), &canvas}) {
        each->font = {.size = 10, .bold = true};
        each->printLine("Live load \u2022 L/480");
        each->pen.colour = 0x0000FF;
        each->print("red");
        each->line({100, 900}, {2500, 1500});
        each->finish();
    }
    const QImage picture(QString::fromStdString(folder / "saved.png"));
    constexpr int margin = 8;
    EXPECT_EQ(shown().copy(QRect(QPoint(margin, margin), picture.size())), picture);
}

TEST_F(PictureBoxTest, ScrollsALongDrawingUntilItIsGone) {
    const QImage empty = shown();
    const Point area = canvas.area();
    canvas.fill({0, 0}, {area.x, 3 * area.y}, 0x0000FF);
    canvas.finish();
    EXPECT_NE(shown(), empty);
    // The paper is 3 areas high and the viewport 1, both with the same two margins, so 2 areas are
    // left to scroll.
    EXPECT_EQ(box.verticalScrollBar()->maximum(), 2 * area.y / canvas.pixel().y);
    EXPECT_EQ(box.horizontalScrollBar()->maximum(), 0);
    EXPECT_EQ(canvas.area(), area);

    canvas.abort();
    EXPECT_EQ(shown(), empty);
}

}  // namespace
}  // namespace platform
