// Between the program's texts, which are UTF-8, and those of Qt.
#pragma once
#include <QString>

#include "platform/Value.h"

namespace platform {

inline QString qtText(Text text) {
    return QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size()));
}

// Some controls cannot be told to take a text as it is, a tool tip for instance. They show this one
// unchanged.
inline QString neverMarkup(Text text) {
    return "<qt>" + qtText(text).toHtmlEscaped() + "</qt>";
}

}  // namespace platform
