/*
 * Prints to a PDF file through the real dialog, once cancelled and once accepted, and checks that
 * a file appears in the second case only.
 */
#include "Printer.h"

#include <gtest/gtest.h>

#include <QPrintDialog>
#include <QPrinter>
#include <QTimer>

#include "platform/TemporaryFolder.h"
#include "platform/qt/testing/Desktop.h"

namespace platform {
namespace {

TEST(SystemPrinter, PrintsWhereTheDialogSaysUnlessThatIsCancelled) {
    const Desktop desktop;
    const TemporaryFolder folder;
    const Path file = folder / "printed.pdf";
    PageDocument document;
    document.print("B1");
    document.finish();

    for (const QDialog::DialogCode answer : {QDialog::Rejected, QDialog::Accepted}) {
        // print() blocks in the dialog's event loop, so the answer is queued beforehand and runs
        // inside that loop.
        QTimer::singleShot(0, [&] {
            auto& dialog = dynamic_cast<QPrintDialog&>(*QApplication::activeModalWidget());
            dialog.printer()->setOutputFileName(QString::fromStdString(file));
            dialog.done(answer);
        });
        systemPrinter()->print(document);
        EXPECT_EQ(std::filesystem::exists(file), answer == QDialog::Accepted);
    }
}

}  // namespace
}  // namespace platform
