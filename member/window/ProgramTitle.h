// The card with the program's picture, name and version, of the splash and the About box.
#pragma once
#include <QWidget>

#include "platform/Value.h"

namespace selvara {

QWidget* programTitle(platform::Text edition);  // which stands behind the name

}  // namespace selvara
