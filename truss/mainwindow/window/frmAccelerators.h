// The window that switches the short cuts of the layout search. A run sets them all anew.
#pragma once
#include "truss/records/RunOptions.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class frmAccelerators : public Dialog {
public:
    frmAccelerators(Services& services, RunOptions& options, QWidget* parent = nullptr);

    void display() override;

private:
    decltype(RunOptions::AcceleratorSwitches) ticked = RunOptions().AcceleratorSwitches;
    std::vector<QCheckBox*> boxes;
};

}  // namespace trelvapi
