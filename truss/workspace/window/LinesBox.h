// A box for the lines of the user information, which reports its text when the entry is finished.
#pragma once
#include <QPlainTextEdit>

#include "platform/qt/Entry.h"
#include "truss/jobfiles/UserInformation.h"

namespace trelvapi {

class LinesBox : public QPlainTextEdit, public platform::Entry {
public:
    LinesBox(Services& services, const QString& name,
             std::function<void(const UserInformationLines&)> entered);

    void display(const UserInformationLines& lines);  // up to the last that is not empty
    bool finishEntry() override;

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    bool passes(const QKeyEvent& key);

    Services& services;
    std::function<void(const UserInformationLines&)> entered;
};

}  // namespace trelvapi
