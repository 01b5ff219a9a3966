// The controls that pages take entries in.
#pragma once
#include <functional>

#include "member/editing/Choices.h"
#include "platform/Host.h"
#include "platform/qt/EditBox.h"
#include "platform/qt/InputCombo.h"

namespace selvara {

// A box for a name or a remark.
class TextField : public platform::EditBox {
public:
    TextField(const QString& name, int longest) : EditBox(name) {
        limitTyping(longest);
        filterKeys([](char key, platform::Text, bool) { return key != ';'; });
        setToolTip(QString("Field is limited to %1 characters.").arg(longest));
    }
};

// A box for a length in feet and inches. Enter in the feet of a length goes on to its inches, without which
// it is not entered yet; anywhere else it leaves the box.
class LengthBox : public platform::EditBox {
public:
    LengthBox(const QString& name, platform::Host& host);  // which beeps at a key that is no part of a length

protected:
    void enterPressed() override;
};

// ---- A combo for a list of member/editing

void showChoices(platform::InputCombo& combo, const Choices& choices);

// Reports the place of the picked entry, from 0.
void onEntryPicked(platform::InputCombo& combo, std::function<void(int entry)> listener);

}  // namespace selvara
