// The window in which the place of a top chord pin is entered.
#pragma once
#include "truss/panels/FixedPinChoice.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class frmFixedPin : public Dialog {
public:
    frmFixedPin(TrussWorkspace& workspace, QWidget* parent);

    void display() override { location->display(pin.location()); }

private:
    QLabel* cantileverNote();

    FixedPinChoice pin;
    platform::EditBox* location;
};

}  // namespace trelvapi
