// A text box for a length in feet and inches.
#pragma once
#include "platform/Host.h"
#include "platform/qt/EditBox.h"

namespace selvara {

// Enter in the feet of a length goes on to its inches, without which it is not entered yet; anywhere else it
// leaves the box.
class LengthBox : public platform::EditBox {
public:
    LengthBox(const QString& name, platform::Host& host);  // which beeps at a key that is no part of a length

    using EditBox::dropEntry;  // shows the length as it was

protected:
    void enterPressed() override;
};

}  // namespace selvara
