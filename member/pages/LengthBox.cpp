/*
 * A box that filters keys through GridFeetInchKeyFilter and lets Enter step from the feet to the
 * inches.
 */
#include "LengthBox.h"

#include "Page.h"
#include "PageLayout.h"
#include "member/editing/KeyFilters.h"
#include "member/services/modArdeno.h"

namespace selvara {

LengthBox::LengthBox(const QString& name, platform::Host& host) : EditBox(name) {
    alignRight(*this);
    filterKeys(
        beeping(host, [](char key, platform::Text text, bool) { return GridFeetInchKeyFilter(key, text); }));
}

void LengthBox::enterPressed() {
    const QString separator = "- ";
    const int caret = hasSelectedText() ? selectionStart() : cursorPosition();
    // In 8'- 6.0" the separator is at 2: a caret at 0 to 2 selects from 4 on. Without a separator
    // indexOf() gives -1, so Enter is the usual one.
    const bool inFeet = caret <= text().indexOf(separator) && ParseLength(text().toStdString()) != 0;
    if (!inFeet) return EditBox::enterPressed();
    const auto inches = static_cast<int>(text().indexOf(separator) + separator.size());
    setSelection(inches, static_cast<int>(text().size()) - inches);
}

}  // namespace selvara
