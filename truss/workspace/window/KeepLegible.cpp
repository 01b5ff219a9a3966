/*
 * Goes through the children of a frame and restyles them: texts get their active colours for the
 * disabled state too, and combo boxes lose border and arrow.
 */
#include "KeepLegible.h"

#include <QComboBox>

namespace trelvapi {

void keepLegible(QWidget& frame) {
    for (QWidget* part : frame.findChildren<QWidget*>()) {
        // The test goes by class name and takes derived classes as well. Other widgets, such as
        // buttons, keep their faded look.
        if (!part->inherits("QLineEdit") && !part->inherits("QComboBox") && !part->inherits("QLabel"))
            continue;
        QPalette palette = part->palette();
        for (const QPalette::ColorRole role :
             {QPalette::Text, QPalette::WindowText, QPalette::ButtonText, part->foregroundRole()})
            palette.setColor(QPalette::Disabled, role, palette.color(QPalette::Active, role));
        part->setPalette(palette);
    }
}

void showListsAsLabels(QWidget& frame) {
    for (QComboBox* list : frame.findChildren<QComboBox*>())
        list->setStyleSheet("QComboBox { border: none; background: transparent; color: palette(window-text); }"
                            "QComboBox::drop-down { border: none; width: 0; }");
}

}  // namespace trelvapi
