// Shows the description of a load.
#pragma once
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class frmDescriptionDisplay : public Dialog {
public:
    frmDescriptionDisplay(Services& services, platform::Text description, QWidget* parent = nullptr);

    void display() override {}  // its text never changes
};

}  // namespace trelvapi
