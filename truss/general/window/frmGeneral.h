// The General page: both ends of the truss, and between them its span, ridge and lumber.
#pragma once
#include <map>

#include "truss/general/GeneralEdits.h"
#include "truss/workspace/window/Page.h"

namespace trelvapi {

// Keeps its widgets as pointers grouped by end and by chord, so that one method taking an End or a
// Chord can serve both sides. The form and the input are references into the workspace, so the
// page holds no copy that could fall behind. It can only read the input, which is const here;
// GeneralEdits is built on the same workspace.
class frmGeneral : public Page {
public:
    explicit frmGeneral(PageFrame& frame);

    void display() override;
    void entered() override;

private:
    struct EndCard {
        platform::EditBox* label;
        platform::InputCombo *reference, *material, *width;
        ByChord<QCheckBox*> minimum;
        QPushButton* configuration;
    };

    QWidget* endCard(End end);
    QLayout* cutoffRow(End end, Chord chord);
    QLayout* middleCards();
    // A box that belongs to neither end can leave `end` out, and then counts as End::left.
    platform::Field* field(platform::Text caption, GeneralBox box, End end = End::left);
    platform::EntryListener entering(GeneralBox box, End end);

    void displayEnd(End end);
    void displayMiddle();
    void configure(End end);

    GeneralEdits edits{workspace};
    quenmar::cfrmGeneral& form = workspace.forms.gfrmGeneral;
    const TrussInput& input = workspace.records.input;

    struct Box {
        platform::EditBox* box;
        platform::Field* field;
    };
    std::map<std::pair<GeneralBox, End>, Box> boxes;
    ByEnd<EndCard> ends;
    ByChord<platform::InputCombo*> lumber;
    QLabel* clearSpan;
    QWidget* ridge;
    platform::InputCombo* ridgeConnector;
    QCheckBox* spliceConnector;
};

}  // namespace trelvapi
