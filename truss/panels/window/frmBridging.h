// The Bridging page: a column for each panel point of the bottom chord.
#pragma once
#include "truss/panels/BridgingPage.h"
#include "truss/workspace/window/Page.h"

class QGridLayout;

namespace trelvapi {

class frmBridging : public Page {
public:
    explicit frmBridging(PageFrame& frame);

    void display() override;
    void entered() override;

private:
    struct Column {
        QLabel* number;
        QCheckBox* hasRow;
        QLabel* percent;  // this or the side stands below the tick
        QPushButton* side;
    };

    QWidget* grid();
    void addColumn();
    void displayColumn(const Column& column, const BridgingPage::Position* position);

    BridgingPage rules{workspace};

    QLabel *lblAutoBridgingStatus, *lblSpecificInfo, *secondRowName;
    platform::InputCombo* cboBridgingType;
    QGridLayout* cells;
    Table<Column> columns;  // grows with the longest truss so far
};

}  // namespace trelvapi
