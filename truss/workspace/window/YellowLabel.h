// A framed text on yellow, which a person is not to overlook.
#pragma once
#include "platform/qt/Layout.h"

namespace trelvapi {

inline QLabel* yellowLabel(platform::Text text, const QString& name) {
    QLabel* made = platform::label(text, name);
    made->setAlignment(Qt::AlignCenter);
    made->setStyleSheet(
        "QLabel { background: #fff6c8; color: black; border: 1px solid #d8c878; padding: 0.4em }");
    return made;
}

}  // namespace trelvapi
