// A sheet of controls that scrolls one way where its page is too small for it.
#pragma once
#include <QScrollArea>

namespace trelvapi {

// The area has neither a frame nor a ground of its own. Across the way that it scrolls it keeps room for the
// sheet as it is now.
QScrollArea* scrolling(QWidget& sheet, Qt::Orientation way);

}  // namespace trelvapi
