/*
 * Changes looks by palettes, which a later call can replace, and by style sheets for the yellow
 * label and the lists. The functions that take a frame treat the children it has at that moment,
 * so they belong after the frame is filled.
 */
#include "ControlLooks.h"

#include <QComboBox>

#include "platform/qt/Layout.h"

namespace trelvapi {

void tint(QWidget& control, std::optional<std::int32_t> ground) {
    // A palette without a set colour lets the control inherit its usual ones, which is how a tint
    // is taken away.
    QPalette colours;
    if (ground) {
        // The lowest byte is red: 0x80FFFF gives red 255, green 255 and blue 128.
        const QColor colour(*ground & 0xFF, *ground >> 8 & 0xFF, *ground >> 16 & 0xFF);
        for (auto role : {QPalette::Base, QPalette::Button, QPalette::Window}) colours.setColor(role, colour);
        for (auto role : {QPalette::Text, QPalette::ButtonText, QPalette::WindowText})
            colours.setColor(role, Qt::black);
    }
    control.setPalette(colours);
}

QLabel* yellowLabel(platform::Text text, const QString& name) {
    QLabel* made = platform::label(text, name);
    made->setAlignment(Qt::AlignCenter);
    made->setStyleSheet(
        "QLabel { background: #fff6c8; color: black; border: 1px solid #d8c878; padding: 0.4em }");
    return made;
}

void keepLegible(QWidget& frame) {
    for (QWidget* part : frame.findChildren<QWidget*>()) {
        if (!part->inherits("QLineEdit") && !part->inherits("QComboBox") && !part->inherits("QLabel"))
            continue;
        QPalette palette = part->palette();
        // The part's own foreground role is added, as it may differ from the three named ones.
        for (const QPalette::ColorRole role :
             {QPalette::Text, QPalette::WindowText, QPalette::ButtonText, part->foregroundRole()})
            palette.setColor(QPalette::Disabled, role, palette.color(QPalette::Active, role));
        part->setPalette(palette);
    }
}

void showListsAsLabels(QWidget& frame) {
    for (QComboBox* list : frame.findChildren<QComboBox*>())
        list->setStyleSheet(
            "QComboBox { border: none; background: transparent; color: palette(window-text); }"
            "QComboBox::drop-down { border: none; width: 0; }");
}

}  // namespace trelvapi
