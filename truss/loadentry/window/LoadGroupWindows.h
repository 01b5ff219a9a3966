// The two windows in which load groups are chosen.
#pragma once
#include "truss/loadentry/LoadGroupChoice.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

// Chooses the load groups of a what-if design.
class frmLoadGroupSelect : public Dialog {
public:
    frmLoadGroupSelect(Services& services, LoadGroupChoice& choice, QWidget* parent = nullptr);

    void display() override;
    void reject() override {}  // it has no Cancel

private:
    LoadGroupChoice& groups;
    std::vector<QCheckBox*> chk;
};

// Chooses the load groups of the results report.
class frmGroupSel : public Dialog {
public:
    frmGroupSel(Services& services, ReportedGroups& groups, QWidget* parent = nullptr);

    void display() override;

private:
    ReportedGroups& groups;
    platform::InputCombo* cbo;
    QCheckBox* chk;
};

}  // namespace trelvapi
