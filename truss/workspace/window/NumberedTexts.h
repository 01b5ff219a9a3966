// For windows whose controls carry the number of a text in the place of their caption or tool tip. Whether
// one lies between the first and the last number is decided as between texts: "31" lies between 3000 and
// 3249. Error 13 for such a one that is no number.
#pragma once
#include "truss/services/TextDatabase.h"

class QWidget;

namespace trelvapi {

// This function is for clients. Buttons and labels are meant: a caption that begins with "Tag" has its number
// in the property "Tag".
void SetCaptionsFromTags(const TextDatabase& texts, QWidget& window, int first, int last);
void SetToolTipsByType(const TextDatabase& texts, QWidget& window, int first, int last);

}  // namespace trelvapi
