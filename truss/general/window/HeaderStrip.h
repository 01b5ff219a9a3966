// The header of the main window: which truss is in hand, and what kind of truss it is.
#pragma once
#include "truss/general/HeaderEdits.h"
#include "truss/workspace/window/Page.h"

namespace trelvapi {

class HeaderStrip : public Page {
public:
    explicit HeaderStrip(PageFrame& frame);

    void display() override;

private:
    platform::InputCombo* list(const QString& name, void (HeaderEdits::*choose)(int));
    platform::EditBox* slopeBox(const QString& name, End end);

    HeaderEdits edits{workspace};
    quenmar::cMDI& gMDI = workspace.forms.gMDI;

    platform::InputCombo *cboMemberTypeID, *cboDesignParameter, *cboConfiguration, *cboSeries, *cboProfile;
    platform::InputCombo *cboSpacing, *cboCamber, *cboMatching, *cboMainTypes;
    platform::EditBox *txtQuantity, *txtLeftSlope, *txtRightSlope;
    QPushButton* cmdSlopeDirection;
};

}  // namespace trelvapi
