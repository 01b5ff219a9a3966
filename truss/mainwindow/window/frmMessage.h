// Asks the question of its virtual twin, and writes the answer there. Escape is No.
#pragma once
#include "QWVirtualForms/Forms.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class frmMessage : public Dialog {
public:
    frmMessage(Services& services, quenmar::cfrmMessage& twin, QWidget* parent = nullptr);

    void display() override;
    void done(int result) override;

private:
    quenmar::cfrmMessage& twin;
    QCheckBox* chk;
};

}  // namespace trelvapi
