/*
 * Colours a control through its palette.
 */
#include "Tint.h"

#include <QWidget>

namespace trelvapi {

void tint(QWidget& control, std::optional<std::int32_t> ground) {
    // Without a ground this stays empty, and the control inherits its colours again.
    QPalette colours;
    if (ground) {
        // Red is the lowest byte: 0x80FFFF gives red 255, green 255 and blue 128.
        const QColor colour(*ground & 0xFF, *ground >> 8 & 0xFF, *ground >> 16 & 0xFF);
        for (auto role : {QPalette::Base, QPalette::Button, QPalette::Window}) colours.setColor(role, colour);
        for (auto role : {QPalette::Text, QPalette::ButtonText, QPalette::WindowText})
            colours.setColor(role, Qt::black);
    }
    control.setPalette(colours);
}

}  // namespace trelvapi
