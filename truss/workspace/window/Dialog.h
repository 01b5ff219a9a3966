// A window that is shown until it has its answer.
#pragma once
#include <QDialog>

#include "View.h"

namespace trelvapi {

class Dialog : public QDialog, public View {
public:
    // Opens the window, and waits. Answers True when it was accepted; its close box and Escape reject it.
    // Meanwhile the person sees the engine's messages, and answers its questions.
    bool showModal();

protected:
    Dialog(Services& services, const QString& name, platform::Text title, QWidget* parent = nullptr);

    // What happens once for each showing, before anything is seen. After False the window is not shown.
    virtual bool opening() { return true; }

    // A button that rejects the window without finishing the open entry, so that a refused one holds nobody.
    QPushButton* cancelButton(const QString& name, platform::Text caption);
};

}  // namespace trelvapi
