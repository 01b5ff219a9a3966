/*
 * Wraps a sheet in a scroll area that takes ownership of it and stretches it when there is more
 * room.
 */
#include "Scrolling.h"

#include <QScrollBar>

namespace trelvapi {

QScrollArea* scrolling(QWidget& sheet, Qt::Orientation way) {
    auto* area = new QScrollArea;
    area->setWidget(&sheet);
    area->setWidgetResizable(true);
    area->setFrameShape(QFrame::NoFrame);
    area->setFocusPolicy(Qt::NoFocus);
    area->viewport()->setAutoFillBackground(false);
    // Has to follow setWidget(), which switches the filling on.
    sheet.setAutoFillBackground(false);

    const int bar = area->verticalScrollBar()->sizeHint().width();
    if (way == Qt::Horizontal) {
        area->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        // The added bar width leaves room for the horizontal scroll bar, which would otherwise
        // take it from the sheet.
        area->setMinimumHeight(sheet.sizeHint().height() + bar);
    } else {
        area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        area->setMinimumWidth(sheet.sizeHint().width() + 2 * bar);
    }
    return area;
}

}  // namespace trelvapi
