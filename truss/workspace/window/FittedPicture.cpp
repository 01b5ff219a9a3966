/*
 * Draws through a given function when the picture is shown, resized or told to, and hands errors
 * to succeeds() instead of letting them out into Qt's event handling.
 */
#include "FittedPicture.h"

#include <QScopedValueRollback>

#include "truss/workspace/Prompts.h"

namespace trelvapi {

FittedPicture::FittedPicture(const QString& name, Services& services,
                             std::function<void(platform::Canvas&)> draw)
    : services(services), draw(std::move(draw)) {
    setObjectName(name);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
}

void FittedPicture::redraw() {
    // Nothing is lost by skipping a hidden picture, as showEvent() draws it when it appears.
    if (isDrawing || !isVisible()) return;
    const QScopedValueRollback once(isDrawing, true);  // a message about the drawing lets windows work
    succeeds(services, [this] { draw(canvas()); });
}

void FittedPicture::resizeEvent(QResizeEvent* event) {
    PictureBox::resizeEvent(event);
    redraw();
}

}  // namespace trelvapi
