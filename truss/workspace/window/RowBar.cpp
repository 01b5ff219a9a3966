/*
 * Four buttons around a caption pass a row's position to a listener. A click does not move the bar
 * itself: current and last change only in display(), which also decides which buttons can be used.
 */
#include "RowBar.h"

#include "platform/qt/Pictures.h"

namespace trelvapi {

using namespace platform;

RowBar::RowBar(const QString& name, View& view, std::function<void(int)> go)
    : label(platform::label("", name + "Caption")) {
    setObjectName(name);
    const auto step = [&](const QString& where, std::function<int()> target) {
        auto* made = new QPushButton;  // of which each click counts
        made->setObjectName(name + where);
        // The target is worked out inside the steps, once open entries are finished, so it uses
        // the position displayed by then.
        connect(made, &QPushButton::clicked, [&view, go, target] { view.run([&] { go(target()); }); });
        made->setIcon(picture("row-" + where.toLower()));
        made->setToolTip(where);
        made->setAutoDefault(false);
        return made;
    };
    toFirst = step("First", [] { return 0; });
    toPrevious = step("Previous", [this] { return current - 1; });
    toNext = step("Next", [this] { return current + 1; });
    toLast = step("Last", [this] { return last; });

    label->setAlignment(Qt::AlignCenter);
    fitWidth(*label, 18);
    QHBoxLayout* bar = row({toFirst, toPrevious, label, toNext, toLast});
    bar->setSpacing(bar->spacing() / 4);
    setLayout(bar);
}

void RowBar::display(Text caption, int position, int count) {
    current = position;
    // With 5 rows last is 4; with none it is -1, and at position 0 all four buttons are disabled.
    last = count - 1;
    setText(*label, caption);
    for (QPushButton* back : {toFirst, toPrevious}) back->setEnabled(current > 0);
    for (QPushButton* on : {toNext, toLast}) on->setEnabled(current < last);
}

}  // namespace trelvapi
