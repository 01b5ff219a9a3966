/*
 * Replaces numbers standing in captions and tool tips by the texts they name in the database. Both
 * functions go through all descendants of the window and leave a control alone when its mark falls
 * outside the range.
 */
#include "NumberedTexts.h"

#include <QAbstractButton>
#include <QLabel>
#include <optional>

#include "platform/Numbers.h"
#include "platform/qt/QtText.h"

namespace trelvapi {

using namespace platform;

namespace {

std::optional<std::string> textNamedBy(const TextDatabase& texts, const QString& mark, int first, int last) {
    const std::string number = mark.toStdString();
    // Compared as text, "4" is past "3249", and so is a caption that begins with a letter; an
    // empty mark comes before any number. These are left as they are.
    if (number < plain(first) || number > plain(last)) return {};
    return texts.caption(TextId(toInt32(strictNumber(number))));
}

template <class Control>
void setCaptions(const TextDatabase& texts, QWidget& window, int first, int last) {
    for (Control* control : window.findChildren<Control*>()) {
        const auto take = [&](const QString& mark) {
            if (const auto caption = textNamedBy(texts, mark, first, last))
                control->setText(qtText(*caption));
        };
        take(control->text());
        // Without that property the mark is empty and the caption stays.
        if (control->text().startsWith("Tag")) take(control->property("Tag").toString());
    }
}

}  // namespace

void SetCaptionsFromTags(const TextDatabase& texts, QWidget& window, int first, int last) {
    setCaptions<QAbstractButton>(texts, window, first, last);
    setCaptions<QLabel>(texts, window, first, last);
}

void SetToolTipsByType(const TextDatabase& texts, QWidget& window, int first, int last) {
    for (QWidget* control : window.findChildren<QWidget*>())
        if (const auto tip = textNamedBy(texts, control->toolTip(), first, last))
            control->setToolTip(neverMarkup(*tip));
}

}  // namespace trelvapi
