/*
 * Shows read-only text in a fixed-width font of the given size.
 */
#include "TextPane.h"

#include "platform/qt/QtText.h"

namespace trelvapi {

TextPane::TextPane(const QString& name) {
    setObjectName(name);
    setReadOnly(true);
}

void TextPane::display(platform::Text text, int points) {
    QFont letters("Liberation Mono", points);
    letters.setStyleHint(QFont::TypeWriter);
    setFont(letters);
    // toPlainText() gives back "\n" alone, so text with "\r\n" would never compare equal.
    const QString lines = platform::qtText(text).replace("\r\n", "\n");
    if (lines != toPlainText()) setPlainText(lines);
}

}  // namespace trelvapi
