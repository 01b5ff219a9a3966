// Places a load by its distance from the right grid line. It is accepted with a location on the chord.
#pragma once
#include "truss/loadentry/RightGridReference.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class frmRightGrid : public Dialog {
public:
    frmRightGrid(Services& services, RightGridReference& reference, QWidget* parent);

    void display() override;

protected:
    void showEvent(QShowEvent* event) override;

private:
    QLabel* result(const QString& name, TextId tipText) const;

    RightGridReference& reference;
    QLabel *lblMinimum, *lblMaximum, *lblFromLeft;
    platform::EditBox* txtRightGridLocation;
    QCheckBox* chkLoadToRightOfGrid;
    QPushButton* cmdTransfer;
};

}  // namespace trelvapi
