// The page of loads: those of the application, the three grids, and the diagram of them all.
#pragma once
#include <vector>

#include "LoadsView.h"
#include "RowsPane.h"
#include "member/editing/LoadEdits.h"
#include "platform/qt/EditBox.h"
#include "platform/qt/InputCombo.h"
#include "platform/qt/PageTabs.h"

namespace selvara {

class LoadsPage : public Page {
public:
    explicit LoadsPage(PageWindow& owner);

    void display() override;
    int helpTopic() const override;

private:
    using InputCombo = platform::InputCombo;

    // Ties a box to the load that it edits, so that loadField() and displayApplication() can treat
    // all four alike.
    struct LoadBox {
        AppLoad load;
        platform::EditBox box;
    };

    QWidget* applicationTab();
    Field* occupancyField();
    Field* loadField(LoadBox& load, int caption, int characters);
    Field* concentratedField();
    void explain(platform::TypedEntry& control, std::function<std::string()> help);
    void displayApplication();

    platform::PageTabs tabs{"tabLoads"};
    InputCombo occupancy{"cboInput(18)"};
    LoadBox live{AppLoad::live, platform::EditBox("txtInput(4)")};
    LoadBox dead{AppLoad::dead, platform::EditBox("txtInput(5)")};
    LoadBox partition{AppLoad::partition, platform::EditBox("txtInput(6)")};
    LoadBox roaming{AppLoad::roaming, platform::EditBox("txtInput(21)")};
    InputCombo concentrated{"cboInput(20)", InputCombo::edit};
    // Set by the constructor's initialisers; the first two must exist before applicationTab() lays
    // them out.
    QLabel *concentratedNote, *helpNote, *assumptions;
    // One pane for each entry of gridTabs, in the same order: grids[0] is on tab 1.
    std::vector<RowsPane*> grids;
    LoadsView diagram;
    // This and halves are null until the end of the constructor, while display() uses both without
    // asking, so display() must not run earlier.
    Section* diagramFrame = nullptr;
    QVBoxLayout* halves = nullptr;
};

}  // namespace selvara
