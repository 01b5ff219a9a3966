// The splash that greets the user while the program starts.
#pragma once
#include <QDialog>

#include "platform/Host.h"

class QLabel;
class QPushButton;

namespace selvara {

class frmLogo : public QDialog {
public:
    explicit frmLogo(platform::Host& host);

    // The program is ready: shows Continue, and waits for that, but only until a minute after the start.
    void waitForContinue();

private:
    QPushButton* proceed;
};

// The card with the program's picture, name and version, which the About box shows too. The edition stands
// behind the name.
QWidget* programTitle(platform::Text edition);

// What the maker of the products tells about the installed data; hidden when that is nothing.
QLabel* productNotice(platform::Host& host);

}  // namespace selvara
