// The Panels page: the layout that the user fixes, as gfrmPanels holds it. Every change forgets the design.
#pragma once
#include <optional>

#include "truss/units/RangeChecks.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

struct ColumnRange {
    int first = 0, last = 0;

    int size() const { return last - first + 1; }
    bool holds(int column) const { return column >= first && column <= last; }
};

class PanelsPage : public PageRules {
public:
    explicit PanelsPage(TrussWorkspace& workspace) : PageRules(workspace, PageButton::panels) {}

    void activate() override;  // locks the panels
    void deactivate() override;
    bool draw(platform::Canvas& picture) override;

    bool hasEndToFirstPin() const;  // a flush clip has its own
    bool hasSecondPin(End end) const;

    // Call this for every key of a box or a cell, even one that is refused.
    void keyPressed();

    // Answers False, and tells the user, for what is no number of panels or no length. Nothing empties a
    // cell.
    bool enterQuantity(Chord chord, int column, platform::Text typed);
    bool enterLength(Chord chord, int column, platform::Text typed);
    void markMainPanels(Chord chord, int column, bool marked);

    // Answers False, and tells the user, for a length beyond its limits.
    bool enterEndToFirstPin(platform::Text typed);
    bool enterFirstWeb(platform::Text typed);

    void enterBearingPin(int place, platform::Text typed);  // as in FixedPanelLayout::BearingPins
    void toggleNumberOfWebs();
    void clear();

    // A click on the head of a column selects it alone, or lets it go when it was; `extend` adds it, and all
    // columns between, to those selected.
    void selectColumn(Chord chord, int column, bool extend = false);
    bool isSelected(Chord chord, int column) const;

    // These commands work at the selected columns of one chord; without any they say why not. Groups pushed
    // beyond the last column are lost.
    void insertColumns();
    void deleteColumns();

    // Builds the layout for the picture and the status texts, and says what is wrong with it. No model stays.
    void preview();

private:
    void changed();
    bool enterDistance(quenmar::cListBox& box, const CheckedValue& checked);
    std::optional<Chord> chordToEdit();
    std::string leftBearingComplaint(const MeshRecords& mesh) const;

    quenmar::cfrmPanels& form = engine.forms.gfrmPanels;
    ByChord<std::optional<ColumnRange>> selected;
    std::optional<TrussModel> previewed;  // only to be drawn, until the next change
};

}  // namespace trelvapi
