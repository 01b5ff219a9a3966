// The window in which a shop note is written or changed, and its list of standard notes.
#pragma once
#include <optional>
#include <string>

#include "truss/designpage/ShopNoteEditor.h"

class QWidget;

namespace trelvapi {

// Shows the window, and answers the note, which may be empty when it is the user's; none for Cancel.
std::optional<std::string> showShopNoteEditor(Services& services, const ShopNoteRequest& request,
                                              QWidget* parent = nullptr);

}  // namespace trelvapi
