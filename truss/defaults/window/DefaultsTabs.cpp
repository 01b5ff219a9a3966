/*
 * Makes the controls that the tabs share and ties them to the rules. A control that edits a value
 * sends input to its callback and adds a function to showings that reads the value back; display()
 * runs these functions. Thus a tab only places such a control and need not refresh it. Lists made
 * by nameList() add no such function, so the tab that makes one must fill it in its own display().
 */
#include "DefaultsTabs.h"

#include "truss/workspace/window/BoxKeys.h"

namespace trelvapi {

using namespace platform;

// The bases are made before the members, so View gets its services from the parameter. The copy of
// the context must then come before engine and rules, which are bound to it.
DefaultsTab::DefaultsTab(const DefaultsContext& context)
    : View(context.engine.services, *this), context(context) {}

void DefaultsTab::display() {
    for (const auto& showing : showings) showing();
}

// Input goes to rules.edits.enter(), and the box shows what rules.edits.text() gives, which need
// not be the text as typed.
EditBox* DefaultsTab::valueBox(const QString& name, DefaultsBox value, TextId help, int characters,
                               KeyFilter keys) {
    EditBox* box = textBox(
        name, [=, this](Text typed) { return rules.edits.enter(value, typed); }, std::move(keys));
    box->limitTyping(characters);
    alignRight(*box);
    fitWidth(*box, 9);
    tip(*box, help);
    // Captured by copy, because the function runs long after the parameters are gone.
    showings.push_back([=, this] { box->display(rules.edits.text(value)); });
    return box;
}

// Four characters are enough for "1.15" as well as for "115%".
EditBox* DefaultsTab::percentBox(const QString& name, DefaultsBox value, TextId help) {
    return valueBox(name, value, help, 4, numberKeys(services, "%", "."));
}

InputCombo* DefaultsTab::valueList(const QString& name, DefaultsList value, std::optional<TextId> help) {
    // A pick comes as a place in the list, which is turned into the DIndex of the entry there.
    // This holds as long as the list shows the entries in the order of choices().
    InputCombo* list = choice(name, [=, this](int place) {
        rules.edits.pick(value, rules.edits.choices(value).entries[place].DIndex);
    });
    if (help) tip(*list, *help);
    showings.push_back([=, this] {
        const DefaultsEdits::Choices choices = rules.edits.choices(value);
        std::vector<InputCombo::Item> items;
        for (const TableEntry& entry : choices.entries) items.push_back({entry.DIndex, entry.Text});
        // The items go in first, since the chosen one has to be among them.
        list->SetupCombo(items);
        list->display(choices.chosen);
    });
    return list;
}

// Bound straight to a field of the parameters in work, without rules.edits. The reference stays
// good when new values are assigned to that record, but not if the record itself were replaced by
// another object.
QCheckBox* DefaultsTab::valueTick(const QString& name, bool DesignParameterInput::*value, TextId caption,
                                  TextId help) {
    bool& ticked = engine.records.parameters.*value;
    QCheckBox* box = checkBox(name, text(caption), [&ticked](bool on) { ticked = on; });
    tip(*box, help);
    showings.push_back([box, &ticked] { box->setChecked(ticked); });
    return box;
}

InputCombo* DefaultsTab::nameList(const QString& name, TextId help,
                                  std::function<void(const std::string&)> picked) {
    auto* list = new InputCombo(name);
    list->onPicked(
        [this, picked = std::move(picked)](InputCombo::Item item) { run([&] { picked(item.text); }); });
    tip(*list, help);
    return list;
}

// The level gives the name, as in cmdBrowse(0) for the project, by which the window finds the
// button to hide it.
QPushButton* DefaultsTab::browseButton(JobLevel level, TextId help) {
    QPushButton* made =
        command(QString("cmdBrowse(%1)").arg(numberOf(level)), "...", [=, this] { context.browse(level); });
    fitWidth(*made, 3);
    tip(*made, help);
    return made;
}

QWidget* DefaultsTab::panel(QLayout* content) {
    auto* made = new QWidget;
    made->setLayout(content);
    return made;
}

Section* DefaultsTab::frame(const QString& name, TextId caption, QLayout* content) {
    auto* made = new Section(text(caption), content);
    made->setObjectName(name);
    return made;
}

}  // namespace trelvapi
