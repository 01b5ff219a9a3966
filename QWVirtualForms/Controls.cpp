/*
 * Gives a button its drop-down menus, each one a text box with a single empty entry.
 */
#include "Controls.h"

namespace quenmar {

void cButton::CreateButtonMenus(int count, PendingMessageStore* pending) {
    for (int i = 0; i < count; ++i) menus.push_back(cListBox::textBox(pending));
}

}  // namespace quenmar
