/*
 * Draws on PDF and image canvases and judges the files they write. PDF pages are turned into text
 * or pixels by the command line tools pdftotext and pdftoppm, which must be installed; images are
 * read back with Qt. The tests cover the likeness of both canvases, flood fill, inverting pens,
 * sheets added after finish(), and what a failed finish() reports and leaves behind.
 */
#include "QtCanvas.h"

#include <gtest/gtest.h>

#include <QImage>
#include <cstdlib>

#include "QtHost.h"
#include "platform/Error.h"
#include "platform/TemporaryFolder.h"
#include "platform/testing/SmallDisk.h"

namespace platform {
namespace {

class QtCanvasTest : public testing::Test {
protected:
    // Runs a program of the PDF tools on page.pdf; what it makes is put in the file `made`.
    void convert(const std::string& program, const std::string& made) {
        // The quotes keep a path with spaces in one piece for the shell.
        const std::string command =
            program + " '" + (folder / "page.pdf").string() + "' '" + (folder / made).string() + "'";
        // ASSERT_EQ returns from the function without a value, hence the void.
        ASSERT_EQ(std::system(command.c_str()), 0) << command;
    }
    std::string pdfText() {
        convert("pdftotext", "page.txt");
        return readFile(folder / "page.txt");
    }

    char name[5] = "test";
    char* arguments[1] = {name};
    // Holds the Qt application that canvases need, so it is made with the fixture, before a test
    // makes any.
    std::unique_ptr<Host> host = terminalHost(1, arguments);
    TemporaryFolder folder;
};

// Uses nearly every kind of step once, with changes of font, pen and brush between them, so that a
// state which one canvas handles differently shows up in the comparison.
void drawSample(Canvas& canvas, const Path& logo) {
    for (const double size : {7.5, 9.0, 14.0}) {
        canvas.font.size = size;
        canvas.print("Live load deflection ");
        canvas.font.bold = true;
        canvas.printLine("L/480 \u2022 12'- 6.0\"");
        canvas.font.bold = false;
    }
    canvas.font = {"Courier New", 9};
    canvas.pen.colour = 0x0000FF;
    canvas.printLine("red");
    canvas.pen.width = 4;
    canvas.line({100, 1400}, {2500, 1400});
    canvas.lineTo({4500, 1100});
    canvas.pen = {0xFF0000, 8, PenStyle::dotted};
    canvas.line({100, 1600}, {4500, 1600});
    canvas.pen = {0, 2};
    canvas.brush = {0x00C000, true};
    // The corners come in reverse, lower right first; the box must look the same as with the upper
    // left first.
    canvas.box({3000, 3000}, {500, 1900});
    canvas.brush = {0xFFFFFF, true};
    canvas.ellipse({1000, 2000}, {2200, 2900});
    canvas.brush = {};
    canvas.box({2600, 2100}, {4400, 2700});
    canvas.fill({2700, 2200}, {3100, 2600}, 0x0000FF);
    // Without an outline, the polygon shows by its fill alone.
    canvas.pen = {0, 4, PenStyle::none};
    canvas.brush = {0xC000C0, true};
    canvas.polygon({{3200, 3400}, {4400, 3400}, {3800, 2900}});
    canvas.picture(logo, {3300, 2200});
}

// The largest difference of a colour between the two pictures, each seen from so far away that ten dots make
// one.
int difference(const QImage& one, const QImage& other) {
    const auto blurred = [](const QImage& image) {
        return image.scaled(image.size() / 10, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    };
    // Averaging blocks of ten by ten dots evens out how the two renderers smooth edges, while a
    // shifted or missing shape still shows.
    const QImage a = blurred(one), b = blurred(other);
    int largest = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x) {
            const QColor p = a.pixelColor(x, y), q = b.pixelColor(x, y);
            // Compares red, green and blue separately, from 0 for equal to 255. The loops follow
            // the size of the first picture, so both must have the same size.
            largest = std::max({largest, std::abs(p.red() - q.red()), std::abs(p.green() - q.green()),
                                std::abs(p.blue() - q.blue())});
        }
    return largest;
}

TEST_F(QtCanvasTest, APageAndAPictureLookAlike) {
    // 5760 by 4320 twips are 4 by 3 inches, thus 1200 by 900 dots at 300 per inch. The picture
    // gets the area inside the paper's margins, so both canvases draw at the same positions.
    const auto page = pdfCanvas(folder / "page.pdf", {5760, 4320});
    const auto picture = imageCanvas(folder / "picture.png", page->area(), 300);
    QImage logo(200, 100, QImage::Format_RGB32);  // a third of an inch high
    logo.fill(Qt::darkCyan);
    // Qt stores the resolution per metre: 300 dots per inch are 11811. It makes the logo 960 by
    // 480 twips.
    logo.setDotsPerMeterX(std::lround(300 / 0.0254));
    logo.setDotsPerMeterY(std::lround(300 / 0.0254));
    logo.save(QString::fromStdString(folder / "logo.png"));
    for (Canvas* canvas : {page.get(), picture.get()}) {
        drawSample(*canvas, folder / "logo.png");
        canvas->finish();
    }
    // The tool adds ".png" to the name itself, and -singlefile keeps it from adding a page number.
    convert("pdftoppm -r 300 -singlefile -png", "page");
    const QImage drawn(QString::fromStdString(folder / "picture.png"));
    const QImage paper(QString::fromStdString(folder / "page.png"));
    // The quarter inch that the PDF leaves free is 75 dots here; cutting it off lays the page's
    // area over the picture.
    const QImage printed = paper.copy(QRect(QPoint(75, 75), drawn.size()));
    EXPECT_EQ(paper.size(), QSize(1200, 900));
    EXPECT_LT(difference(drawn, printed), 40);
    // The logo starts at x 3300 and is 960 twips wide: 940 lies just inside its right edge, and
    // 980 in the next line just outside. In dots these are 883 and 891, either side of the edge at
    // 887.5.
    EXPECT_EQ(printed.pixelColor((3300 + 940) * 300 / 1440, (2200 + 460) * 300 / 1440), QColor(Qt::darkCyan));
    EXPECT_EQ(printed.pixelColor((3300 + 980) * 300 / 1440, (2200 + 460) * 300 / 1440), QColor(Qt::white));
    EXPECT_NE(pdfText().find("Live load deflection L/480 \u2022 12'- 6.0\""), std::string::npos);
}

// 100 pixels square, of 15 twips each.
QImage pictureOf(const Path& file, const std::function<void(Canvas&)>& draw) {
    const auto canvas = imageCanvas(file, {1500, 1500});
    draw(*canvas);
    canvas->finish();
    return QImage(QString::fromStdString(file));
}

TEST_F(QtCanvasTest, AFloodStopsAtItsBorderAndAtNoOtherColour) {
    const QImage drawn = pictureOf(folder / "picture.png", [](Canvas& canvas) {
        // Colours have red in the lowest byte, so this is yellow, and 0x0000FF below is red.
        canvas.background = 0x00FFFF;
        canvas.clear();
        canvas.pen.colour = 0x0000FF;
        // Crosses the triangle at pixel row 60. The flood has to pass it, since only colour 0,
        // that of the triangle's outline, is the border.
        canvas.line({0, 900}, {1500, 900});
        canvas.dot({75, 75});
        canvas.pen = {};
        canvas.polygon({{150, 1350}, {1350, 1350}, {750, 150}});
        canvas.brush = {0xFF0000, true};
        // Starts at pixel (50, 80), below the red line. The dot checked at (50, 30) lies above it,
        // so it turns blue only if the flood crosses.
        canvas.floodFill({750, 1200}, 0);
    });
    EXPECT_EQ(drawn.pixelColor(50, 80), QColor(Qt::blue));
    EXPECT_EQ(drawn.pixelColor(50, 30), QColor(Qt::blue));
    EXPECT_EQ(drawn.pixelColor(5, 5), QColor(Qt::red));
    // Three neighbours of the red dot show that it covers no more than its own pixel there; the
    // last point lies below the triangle, outside the border.
    for (const QPoint outside : {QPoint(4, 5), QPoint(6, 5), QPoint(5, 6), QPoint(50, 95)})
        EXPECT_EQ(drawn.pixelColor(outside), QColor(Qt::yellow));
    EXPECT_THROW(pdfCanvas(folder / "page.pdf")->floodFill({}, 0), Error);
}

TEST_F(QtCanvasTest, AnInvertingPenTakesAwayWhatItDrewBefore) {
    const auto withFrames = [&](int count) {
        return pictureOf(folder / "picture.png", [&](Canvas& canvas) {
            canvas.ellipse({150, 150}, {1350, 1350});
            // The pen has blue and green in full and no red. Inverting these two on white leaves
            // red, as the first check expects at the top edge of the frame.
            canvas.pen = {.colour = 0xFFFF00, .width = 3, .inverts = true};
            for (int frame = 0; frame < count; ++frame) canvas.box({300, 300}, {1450, 1450});
        });
    };
    EXPECT_EQ(withFrames(1).pixelColor(50, 20), QColor(Qt::red));
    // The second frame must restore every pixel, also where the box crosses the ellipse.
    EXPECT_EQ(withFrames(2), withFrames(0));
}

TEST_F(QtCanvasTest, APrinterGoesOnAfterAFinishedSheet) {
    const auto page = pdfCanvas(folder / "page.pdf");
    page->print("wrong");
    page->clear();
    page->newPage();  // leaves one without anything on it
    page->print("first sheet");
    page->newPage();
    page->finish();
    const std::string once = readFile(folder / "page.pdf");
    // Nothing was drawn since the last finish(), so the file must come out the same to the byte.
    page->finish();
    EXPECT_EQ(readFile(folder / "page.pdf"), once);

    page->print("half a sheet");
    page->newPage();
    page->print("more of it");
    // Drops all that came after the last finish(), including the page that newPage() had already
    // ended, but not the first sheet.
    page->abort();
    page->print("second sheet");
    page->finish();
    // pdftotext ends each page with a form feed. Two of them show that the pages left empty made
    // no sheets.
    EXPECT_EQ(pdfText(), "first sheet\n\n\fsecond sheet\n\n\f");
}

// Answers 0 when finish() succeeds, else the number of its error. Prints first, so that there is
// something to write.
int errorOfFinish(Canvas& canvas) {
    canvas.print("new");
    try {
        canvas.finish();
        return 0;
    } catch (const Error& error) {
        return error.number;
    }
}

TEST_F(QtCanvasTest, AFailedPrintLeavesTheOldFile) {
    const Path file = folder / "old", missing = folder / "missing/new";
    writeFile(file, "old");
    // The plus turns each lambda into a plain function pointer. Both then have one type, which the
    // list needs.
    for (const auto make : {+[](const Path& path) { return pdfCanvas(path); },
                            +[](const Path& path) {
                                return imageCanvas(path, {1440, 1440});
                            }}) {
        {
            const SmallDisk full(100);
            EXPECT_EQ(errorOfFinish(*make(file)), errPrinter);
        }
        EXPECT_EQ(readFile(file), "old");
    }
    // The same missing folder gives two numbers: the PDF canvas passes the error on, the image
    // canvas turns it into a printer error.
    EXPECT_EQ(errorOfFinish(*pdfCanvas(missing)), errOutputNotOpened);
    EXPECT_EQ(errorOfFinish(*imageCanvas(missing, {1440, 1440})), errPrinter);
}

}  // namespace
}  // namespace platform
