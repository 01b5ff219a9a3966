// The Loads page: one load group at a time, and the grid of its loads.
#pragma once
#include "platform/qt/RowsView.h"
#include "truss/loadentry/LoadGroupsPage.h"
#include "truss/workspace/window/Page.h"
#include "truss/workspace/window/RowBar.h"

namespace trelvapi {

class frmAddLoads : public Page {
public:
    explicit frmAddLoads(PageFrame& frame);

    void display() override;
    void entered() override { txtLoadComment->setFocus(Qt::TabFocusReason); }

    void ShowLoadDescription(int group, int loadNumber);  // for clients

private:
    QLayout* makeGroupBoxes();
    QWidget* makeCommands();
    void editLoads();

    LoadGroupsPage rules{workspace};
    platform::RowsModel lines;
    platform::RowsView* grdLoadInputs;
    platform::EditBox *txtLoadComment, *txtLoadGroupTrussQuantity;
    platform::InputCombo *DBSpacings, *DBLaminations;
    QWidget* commands;
    RowBar* datLoadGroup;
};

}  // namespace trelvapi
