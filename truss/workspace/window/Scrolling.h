// A sheet of controls that scrolls one way where its page is too small for it.
#pragma once
#include <QScrollArea>

namespace trelvapi {

// Without a frame or a ground of its own. Across that way it keeps room for the sheet as it is now.
QScrollArea* scrolling(QWidget& sheet, Qt::Orientation way);

}  // namespace trelvapi
