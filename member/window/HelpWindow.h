// The help pages: the installed Markdown files, with their list beside them.
#pragma once
#include <QListWidget>
#include <QTextBrowser>

#include "member/services/Services.h"
#include "platform/Files.h"

namespace selvara {

class HelpWindow : public QWidget {
public:
    static constexpr int contents = 0;

    HelpWindow(const Services& services, QWidget& owner);

    void showTopic(int topic);  // and brings the window forward; Error 53 when its page is not installed

private:
    void listTopics();
    void markTopic(const QUrl& file);

    platform::Path folder;
    QListWidget topics;
    QTextBrowser page;
};

}  // namespace selvara
