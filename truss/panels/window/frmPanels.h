// The Panels page: the panel groups of both chords, the left end and the bearing pins of a fixed layout.
#pragma once
#include "truss/layout/PanelInputs.h"
#include "truss/panels/PanelsPage.h"
#include "truss/workspace/window/Page.h"

class QGridLayout;

namespace trelvapi {

class frmPanels : public Page {
public:
    explicit frmPanels(PageFrame& frame);

    void display() override;
    void entered() override;

private:
    // The controls of one panel group. The pointers do not own them: Qt deletes the widgets with
    // their parent.
    struct Column {
        QAbstractButton* head;
        platform::EditBox *quantity, *length;
        QCheckBox* main;
    };

    QWidget* grids();
    void addGrid(QGridLayout& cells, Chord chord);
    Column makeColumn(Chord chord, int column);
    QWidget* leftEndCard();
    QWidget* pinsCard();
    QLayout* commands();
    QLayout* statusStrip();

    // Decides which keys a box takes: a length may contain unit signs and letters, while a number
    // goes through the numeric filter.
    enum class Holds { length, number };
    platform::EditBox* box(const QString& name, platform::EntryListener entered, Holds what,
                           const char* refusedKeys = "");
    QPushButton* tippedCommand(const QString& name, TextId caption, TextId toolTip,
                               void (PanelsPage::*steps)());
    std::string title(TextId id) const;  // without its access key

    void displayGrid(Chord chord);

    PanelsPage rules{workspace};
    // A reference into the workspace and not a copy, so display() reads the present values. Like
    // rules, it is set before the constructor's body makes the controls.
    quenmar::cfrmPanels& form = workspace.forms.gfrmPanels;

    // Filled by addGrid() for both chords. Its columns count from 1, as in the form's grid.
    ByChord<FixedTable<Column, 1, panelGridColumns>> columns;
    platform::EditBox *txtTopLeftCutoff, *txtFirstWeb;
    FixedTable<platform::EditBox*, 1, 4> pins;
    QPushButton *cmdNumberWeb, *cmdPreview;
    FixedTable<QLabel*, 0, 2> txtStatusBarPanel;
};

}  // namespace trelvapi
