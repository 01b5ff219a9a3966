/*
 * Prints a page that is filled black up to its margins and checks the result: one test turns the
 * PDF into an image and looks at dots near both edges, the other expects an error from an output
 * that cannot be opened.
 */
#include "PageDocument.h"

#include <gtest/gtest.h>

#include <QImage>
#include <QPrinter>

#include "platform/TemporaryFolder.h"
#include "platform/qt/testing/Desktop.h"
#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

class PageDocumentTest : public testing::Test, protected Desktop {
protected:
    PageDocumentTest() {
        document.fill({0, 0}, document.area(), 0);
        document.finish();
        // Positions then count from the corner of the paper, so the printer's own margins are not
        // added to those of the document.
        printer.setFullPage(true);
    }

    TemporaryFolder folder;
    PageDocument document;
    QPrinter printer{QPrinter::HighResolution};
};

TEST_F(PageDocumentTest, NothingIsCutOffOnNarrowerPaper) {
    const std::string printed = folder / "printed";
    printer.setOutputFileName(QString::fromStdString(printed + ".pdf"));
    printer.setPageSize(QPageSize(QPageSize::A4));
    document.printOn(printer);

    ASSERT_EQ(std::system(("pdftoppm -r 100 -png -singlefile " + printed + ".pdf " + printed).c_str()), 0);
    const QImage sheet(QString::fromStdString(printed + ".png"));
    // 0.25 and 8.25 of 8.5 in, on 8.27 in of paper
    for (const int x : {27, 799}) EXPECT_EQ(sheet.pixelColor(x, 500), Qt::black) << x;
    // The fit is about 0.97, so at 100 dots an inch the black runs from about 24 to 802. These two
    // places lie just outside it, the two above just inside.
    for (const int x : {21, 806}) EXPECT_EQ(sheet.pixelColor(x, 500), Qt::white) << x;
}

TEST_F(PageDocumentTest, APrintThatCannotBeginIsAnError) {
    // Nothing can be created below /dev/null, as it is not a folder, so the painter cannot begin.
    printer.setOutputFileName("/dev/null/printed.pdf");
    EXPECT_EQ(errorOf([&] { document.printOn(printer); }), errPrinter);
}

}  // namespace
}  // namespace platform
