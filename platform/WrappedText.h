// Texts that are longer than a line.
#pragma once
#include "Canvas.h"

namespace platform {

// Goes on at the current point, and breaks lines between words. Further lines begin at the left edge given.
// The last one is not ended.
void PrintWrapped(Canvas& canvas, Text text, double left = 0, double rightGap = 0);

}  // namespace platform
