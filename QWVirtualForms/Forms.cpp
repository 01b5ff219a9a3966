/*
 * Builds the windows on one shared store of pending messages and records the prompts that have no
 * screen to appear on.
 */
#include "Forms.h"

namespace quenmar {
namespace {

constexpr int buttonWithMenus = 14, menuCount = 3;

// What is pending would else end up in the first text box.
PendingMessageStore* emptied(PendingMessageStore* pending) {
    if (pending) pending->ClearMessage();
    return pending;
}

}  // namespace

// The base is built before the members, so the store is empty before any text box here adds its
// first entry. Forms makes gMDI first, which covers its other windows too.
cMDI::cMDI(PendingMessageStore* pending) : Form(emptied(pending)) {
    tbrMenu.Buttons[buttonWithMenus].CreateButtonMenus(menuCount, pending);
}

void cfrmMessage::sPrompt(std::string_view text) {
    // A repeated prompt adds no entry and so leaves pending records in the store.
    if (asked.FindItem(text) == 0) asked.AddItem(text);
    latest = text;
}

void cfrmMessage::Show() {
    if (ParentForm) ParentForm();
}

Forms::Forms(PendingMessageStore* pending)
    : gMDI(pending),
      gfrmDesign(pending),
      gfrmGeneral(pending),
      gfrmMaterials(pending),
      gfrmPanels(pending),
      gfrmMessage(pending) {}

}  // namespace quenmar
