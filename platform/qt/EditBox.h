// A text box that reports finished entries.
#pragma once
#include "Entry.h"

namespace platform {

class EditBox : public QLineEdit, public TypedEntry {
public:
    explicit EditBox(const QString& name);  // its objectName

    void display(Text value);  // reports nothing

protected:
    virtual void enterPressed();  // finishes the entry and moves on

    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    void showValue() override;
    QString valueText() const override { return value; }

    QString value;
};

}  // namespace platform
