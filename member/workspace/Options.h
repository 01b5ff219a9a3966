// What a user chooses once for all files, and the check of the product list.
#pragma once
#include "Workspace.h"

namespace selvara {

// The building code of new files, which is kept in the settings.
void chooseDefaultCode(Editing program, std::int32_t designMethod);

bool autoSavesPdf(const platform::Host& host);
void autoSavesPdf(platform::Host& host, bool value);

// These answer true when the product list was made anew: the user was told that the program ends now.
bool restoreDefaultProducts(Editing program);  // asks first
// Runs once for each opened file: it takes the settings over, and offers to restore a product list that was
// not made from the installed product data.
bool activate(Editing program);

}  // namespace selvara
