// A text box that reports finished entries.
#pragma once
#include "Entry.h"

namespace platform {

class EditBox : public QLineEdit, public TypedEntry {
public:
    explicit EditBox(const QString& name);  // its objectName

    void display(Text value);    // reports nothing
    bool selectsOnClick = true;  // the click that brings the focus selects the whole text, as Tab does

protected:
    virtual void enterPressed();  // finishes the entry and moves on

    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent*) override { selectAll(); }

private:
    void showValue() override;
    QString valueText() const override { return value; }

    QString value;
    bool clickedInto = false;
};

}  // namespace platform
