// The Materials page: a row for each web, the two transition webs, a row for each chord, and what is wrong.
#pragma once
#include "truss/materials/MaterialsPage.h"
#include "truss/workspace/window/Page.h"

class QGridLayout;
class QScrollArea;

namespace trelvapi {

class LineList;

class frmMaterials : public Page {
public:
    explicit frmMaterials(PageFrame& frame);

    void display() override;
    void entered() override;

private:
    struct WebRow {
        QLabel* number;
        platform::InputCombo *material, *endOption;
    };
    struct ChordRow {
        QCheckBox* hasEndGrade;
        platform::InputCombo *endGrade, *mainGrade;
        ByEnd<platform::EditBox*> pins;
        QLabel* rightEndGrade;
    };

    QWidget* webCard();
    void addWebRow();
    QWidget* transitionCard();
    QWidget* chordCard();
    void addChordRow(QGridLayout& cells, Chord chord);
    QLayout* errorList();
    QLabel* caption(TextId words, TextId toolTip, const QString& name);
    platform::EditBox* numberBox(const QString& name, TextId toolTip,
                                 std::function<void(platform::Text)> entered);

    void displayWebs(const MaterialsForm& form);
    void displayChord(const MaterialsForm& form, Chord chord);

    MaterialsPage rules{workspace};

    QScrollArea* grdMaterials;
    QGridLayout* webCells;
    Table<WebRow> webs;  // grows with the longest truss so far
    ByEnd<platform::EditBox*> txtWebTransition;
    ByChord<ChordRow> chords;
    std::vector<QLabel*> endGradeHeadings;
    LineList* lstMaterialErrors;
    QPushButton* cmdRelease;
};

}  // namespace trelvapi
