// Which printable characters may be typed into a field that holds this text. True lets the key pass. Beside
// digits most keys do, for the check of the entry to refuse the whole text. Pasted text goes by the filters,
// so no edit relies on one.
#pragma once
#include "platform/Value.h"

namespace selvara {

enum class Sign { positive, any };

// Allows digits and points, and with Sign::any one minus. A key takes the place of a text that is all
// selected.
bool NumericOnly(char key, Sign sign, platform::Text text, bool allSelected = false);
// Allows the same keys, but no more than one point.
bool decimalOnly(char key, Sign sign, platform::Text text, bool allSelected);

// Allows digits, points, dashes, strokes, foot marks and inch marks. Which of them make a length is for the
// check of the entry to tell.
bool FeetInchKeyFilter(char key, platform::Text text, bool allSelected);
// Allows the same keys, and a blank between feet and inches.
bool GridFeetInchKeyFilter(char key, platform::Text text, bool allSelected);

}  // namespace selvara
