// Sets a Markdown text as a PDF file: build_licence <file> <text>
#include <QPdfWriter>
#include <QTextDocument>

#include "platform/Files.h"
#include "platform/qt/QtHost.h"
#include "platform/qt/QtText.h"

int main(int argc, char** argv) {
    if (argc != 3) return 1;
    // Comes before the document, since Qt needs its application object before it can work with
    // fonts.
    const auto host = platform::terminalHost(argc, argv);
    QTextDocument text;
    text.setDefaultFont(QFont("Liberation Sans", 11));
    text.setMarkdown(platform::qtText(platform::readFile(argv[2])));
    // The writer is destroyed when the function ends, so the PDF is complete before replaceFile
    // goes on.
    platform::replaceFile(argv[1], [&](const platform::Path& fresh) {
        QPdfWriter pdf(platform::qtText(fresh.string()));
        pdf.setPageSize(QPageSize::Letter);
        text.print(&pdf);
    });
}
