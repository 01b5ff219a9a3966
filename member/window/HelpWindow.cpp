/*
 * Shows the installed Markdown pages in a text browser, with a list of topics beside it. A topic
 * number is turned into a file name, and from there the browser leads: when its source changes, by
 * number, by list or by a link in the text, the new document is spaced out and the list moves to
 * the matching row. The list is read from the contents page when a topic is first shown.
 */
#include "HelpWindow.h"

#include <QRegularExpression>
#include <QShortcut>
#include <QTextBlock>
#include <QTextTable>

#include "member/pages/PageLayout.h"
#include "platform/Error.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

struct Topic {
    int number;
    const char* file;
};
// The contents page must stay first: showTopic falls back on the first entry for a number that is
// not in the table, and listTopics reads the list from it.
constexpr Topic topicFiles[] = {
    {HelpWindow::contents, "contents.md"},
    {1004, "holes.md"},
    {1008, "point-loads.md"},
    {1009, "design.md"},
    {1010, "project.md"},
    {1012, "results.md"},
    {1013, "spans.md"},
    {1015, "tapered-loads.md"},
    {1017, "uniform-loads.md"},
    {1054, "tree.md"},
    {1055, "member.md"},
    {1056, "serviceability.md"},
    {1057, "hangers.md"},
    {1058, "print.md"},
    {1059, "application-loads.md"},
};

// Measured in digits and text lines: with digits 8 pixels wide and lines of 16, the window opens
// at (26 + 84) * 8 = 880 by 34 * 16 = 544.
constexpr int listCharacters = 26, pageCharacters = 84, pageLines = 34;

// Markdown comes without any room around headings and in the cells of tables.
void loosen(QTextDocument& document, int line) {
    document.setDocumentMargin(line);
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        QTextCursor cursor(block);
        QTextBlockFormat format = block.blockFormat();
        // Level 0 is ordinary text and keeps its margins; a heading of level 1 gets room below it
        // only.
        if (format.headingLevel() > 1) format.setTopMargin(line);
        if (format.headingLevel() > 0) format.setBottomMargin(line / 2.0);
        cursor.setBlockFormat(format);
        // Null outside a table. A table comes up again for each block in its cells, and then gets
        // the same format once more.
        if (QTextTable* table = cursor.currentTable()) {
            QTextTableFormat cells = table->format();
            cells.setCellPadding(line / 4.0);
            cells.setBorderCollapse(true);
            cells.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
            cells.setTopMargin(line / 2.0);
            cells.setBorderBrush(Qt::gray);
            table->setFormat(cells);
        }
    }
}

}  // namespace

HelpWindow::HelpWindow(const Services& services, QWidget& owner)
    : QWidget(&owner, Qt::Window), folder(services.application.Path(platform::Folder::commonData) / "Help") {
    setObjectName("HelpWindow");
    setWindowTitle("Selvara Help");
    topics.setObjectName("lstHelp");
    page.setObjectName("txtHelp");
    page.setSearchPaths({platform::qtText(folder.string())});

    const int character = fontMetrics().horizontalAdvance('0'), line = fontMetrics().lineSpacing();
    topics.setFixedWidth(listCharacters * character);
    topics.setSpacing(line / 8);
    fill(*this, row({&topics, {&page, 1}}));
    resize((listCharacters + pageCharacters) * character, pageLines * line);

    connect(&topics, &QListWidget::currentItemChanged, this, [this](const QListWidgetItem* item) {
        if (item) page.setSource(item->data(Qt::UserRole).toUrl());
    });
    // The line height is copied, as the constructor has returned by the time a page is loaded.
    connect(&page, &QTextBrowser::sourceChanged, this, [this, line](const QUrl& file) {
        loosen(*page.document(), line);
        markTopic(file);
    });
    connect(new QShortcut(QKeySequence::Cancel, this), &QShortcut::activated, this, &QWidget::close);
}

void HelpWindow::showTopic(int topic) {
    const auto found = std::ranges::find(topicFiles, topic, &Topic::number);
    const char* file = (found == std::end(topicFiles) ? topicFiles : found)->file;
    // Tested before anything changes, so that a missing page leaves the window as it was.
    if (!std::filesystem::exists(folder / file))
        throw platform::Error(platform::errFileNotFound,
                              "The help is not installed in " + folder.string() + ".");
    if (topics.count() == 0) listTopics();
    page.setSource(QUrl(file));
    show();
    raise();
    activateWindow();
    page.setFocus();
}

// The topics are the items of the list on the contents page that begin with a link.
void HelpWindow::listTopics() {
    const auto add = [this](const QString& title, const QString& file) {
        (new QListWidgetItem(title, &topics))->setData(Qt::UserRole, QUrl(file));
    };
    add("Contents", topicFiles[0].file);
    const QString text = platform::qtText(platform::readFile(folder / topicFiles[0].file));
    // A line "- [Spans](spans.md) and more" gives the title "Spans" and the file "spans.md".
    // Without the multiline option, ^ would match only at the start of the text.
    const QRegularExpression link(R"(^- \[(.+?)\]\((.+?)\))", QRegularExpression::MultilineOption);
    for (const QRegularExpressionMatch& found : link.globalMatch(text))
        add(found.captured(1), found.captured(2));
}

void HelpWindow::markTopic(const QUrl& file) {
    // Unblocked, the new row would load its own page again, and a link to "spans.md#ends" would
    // lose its place. A page that is not listed leaves the row alone.
    const QSignalBlocker quiet(topics);
    for (int i = 0; i < topics.count(); ++i)
        if (topics.item(i)->data(Qt::UserRole).toUrl().fileName() == file.fileName()) topics.setCurrentRow(i);
}

}  // namespace selvara
