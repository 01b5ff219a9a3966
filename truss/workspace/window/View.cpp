/*
 * Builds controls that report to listeners, and shows the view anew after each report. Buttons,
 * check boxes, options and picks from a choice() go through run(), typed entries through edit();
 * both go on to changed() even when the entry was refused. The free functions at the end fill
 * combos; displayTexts() and displayEntries() work out a place and leave the rest to
 * displayOffered().
 */
#include "View.h"

#include <algorithm>

#include "platform/Host.h"
#include "platform/qt/QtText.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

bool View::run(const std::function<void()>& steps) {
    // A refused entry skips the steps and makes the answer False. The hourglass lives only as long
    // as the steps, so it is gone before changed().
    const bool ran = finishEntries(widget) && succeeds(services, [&] {
                         const Hourglass busy(services.host);
                         steps();
                     });
    // Guarded apart from the steps, so that an error in showing does not alter the answer.
    succeeds(services, [this] { changed(); });
    return ran;
}

bool View::edit(const std::function<bool()>& change) {
    // Stays False when the change ends in an error, so a failed entry counts as refused.
    bool taken = false;
    succeeds(services, [&] { taken = change(); });
    succeeds(services, [this] { changed(); });
    return taken;
}

EntryListener View::editing(EntryListener entered) {
    return [this, entered = std::move(entered)](Text typed) { return edit([&] { return entered(typed); }); };
}

QPushButton* View::command(const QString& name, Text caption, std::function<void()> steps) {
    QPushButton* made = button(qtText(caption), name, [this, steps = std::move(steps)] { run(steps); });
    made->setAutoDefault(false);
    return made;
}

QPushButton* View::command(const QString& name, TextId caption, TextId tipText, std::function<void()> steps) {
    QPushButton* made = command(name, text(caption), std::move(steps));
    tip(*made, tipText);
    return made;
}

EditBox* View::textBox(const QString& name, EntryListener entered, KeyFilter keys) {
    auto* made = new EditBox(name);
    made->onEntered(editing(std::move(entered)));
    made->filterKeys(std::move(keys));
    return made;
}

InputCombo* View::choice(const QString& name, std::function<void(int)> picked) {
    auto* made = new InputCombo(name);
    made->onPicked([this, made, picked = std::move(picked)](const InputCombo::Item& item) {
        // The listener gets the place in the list, not the item's code; of equal items the first
        // is found.
        const auto place = static_cast<int>(std::ranges::find(made->items(), item) - made->items().begin());
        run([&] { picked(place); });
    });
    return made;
}

InputCombo* View::typedChoice(const QString& name, EntryListener entered, KeyFilter keys) {
    auto* made = new InputCombo(name, InputCombo::edit);
    made->onEntered(editing(std::move(entered)));
    made->filterKeys(std::move(keys));
    return made;
}

QCheckBox* View::checkBox(const QString& name, Text caption, std::function<void(bool)> ticked) {
    auto* made = new QCheckBox(qtText(caption));
    made->setObjectName(name);
    // Unlike toggled, clicked is not sent when the tick is set by program, so displaying reports
    // nothing.
    QObject::connect(made, &QCheckBox::clicked, made,
                     [this, ticked = std::move(ticked)](bool on) { run([&] { ticked(on); }); });
    return made;
}

QRadioButton* View::option(const QString& name, Text caption, std::function<void()> chosen) {
    auto* made = new QRadioButton(qtText(caption));
    made->setObjectName(name);
    // Otherwise Qt would untick sibling options by itself. Now a click on a ticked option unticks
    // it, so the tick relies on being displayed anew.
    made->setAutoExclusive(false);
    QObject::connect(made, &QRadioButton::clicked, made, [this, chosen = std::move(chosen)] { run(chosen); });
    return made;
}

void View::tip(QWidget& control, TextId id) const {
    control.setToolTip(neverMarkup(text(id)));
}

void displayOffered(InputCombo& combo, const std::vector<std::string>& texts, int place, Text otherwise) {
    std::vector<InputCombo::Item> items;
    // Each item's code is its place, counted from 0, which keeps equal texts distinct.
    for (const std::string& text : texts) items.push_back({static_cast<std::int32_t>(items.size()), text});
    combo.SetupCombo(items);
    combo.display(place, otherwise);
}

void displayList(InputCombo& combo, const quenmar::cListBox& list) {
    std::vector<InputCombo::Item> items;
    for (int place = 0; place < list.ListCount(); ++place)
        items.push_back({list.ItemData(place), list.List(place)});
    combo.SetupCombo(items);
    // An index past the end is shown as nothing chosen.
    combo.display(list.ListIndex() < list.ListCount() ? list.ListIndex() : -1);
}

void displayTexts(InputCombo& combo, const std::vector<std::string>& texts, Text value) {
    const auto found = std::ranges::find(texts, value);
    displayOffered(combo, texts, found == texts.end() ? -1 : static_cast<int>(found - texts.begin()), value);
}

void displayEntries(InputCombo& combo, const std::vector<TableEntry>& entries, int code) {
    std::vector<std::string> texts;
    for (const TableEntry& entry : entries) texts.push_back(entry.Text);
    // Of entries with the same code the first is chosen: with codes 10, 20, 20 and code 20 the
    // place is 1.
    const auto found = std::ranges::find(entries, code, &TableEntry::DIndex);
    displayOffered(combo, texts, found == entries.end() ? -1 : static_cast<int>(found - entries.begin()));
}

}  // namespace trelvapi
