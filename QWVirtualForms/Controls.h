// The small controls. Each keeps what is written to it.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "ControlArray.h"
#include "cListBox.h"

namespace quenmar {

// A check box, an option button or a command button.
struct cCheckBox {
    std::int32_t Value = 0;  // 1 is ticked
    std::string Caption;
    bool Visible = false, Enabled = false;
    std::int32_t BackColor = 0;

    void Clear() { Value = 0; }
};

// A button of a toolbar, or a frame.
class cButton {
public:
    std::int32_t Value = 0;  // 1 is pressed
    std::int32_t Image = 0, Width = 0;
    std::string Caption;
    bool Visible = false, Enabled = true;

    void CreateButtonMenus(int count, PendingMessageStore* pending = nullptr);  // adds to those that it has
    cListBox& ButtonMenus(int index) { return menus[placeOf(index, 1, menus.size())]; }

private:
    std::vector<cListBox> menus;
};

struct cToolBar {
    explicit cToolBar(int buttonCount) : Buttons(1, buttonCount) {}

    ControlArray<cButton> Buttons;
    bool Enabled = false;
};

}  // namespace quenmar
