// The splash that greets the user while the program starts.
#pragma once
#include <QDialog>

class QPushButton;

namespace selvara {

class frmLogo : public QDialog {
public:
    frmLogo();

    // The program is ready: shows Continue, and waits for that, but only until a minute after the start.
    void waitForContinue();

private:
    QPushButton* proceed;
};

}  // namespace selvara
