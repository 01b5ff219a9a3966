// A box for a name or a remark.
#pragma once
#include "platform/qt/EditBox.h"

namespace selvara {

class TextField : public platform::EditBox {
public:
    TextField(const QString& name, int longest) : EditBox(name) {
        limitTyping(longest);
        filterKeys([](char key, platform::Text, bool) { return key != ';'; });
        setToolTip(QString("Field is limited to %1 characters.").arg(longest));
    }
};

}  // namespace selvara
