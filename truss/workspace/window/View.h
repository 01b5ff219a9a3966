// What all windows and pages of the truss program have in common. A view holds no value: its controls report
// to a class of rules, and after each entry or command it shows itself anew from there.
#pragma once
#include <QCheckBox>
#include <QRadioButton>

#include "QWVirtualForms/cListBox.h"
#include "platform/qt/EditBox.h"
#include "platform/qt/InputCombo.h"
#include "platform/qt/Layout.h"
#include "truss/services/Services.h"

namespace trelvapi {

class View {
public:
    virtual void display() = 0;  // writes nothing, asks nothing and reports nothing

    // This is the way of every button: it finishes the open entry, and stops when that is refused; runs the
    // steps under the hourglass; tells of an error; shows all anew. The answer is True when the steps ran to
    // their end.
    bool run(const std::function<void()>& steps);
    // This is the way of every entry, which the change refuses by answering False.
    bool edit(const std::function<bool()>& change);

protected:
    View(Services& services, QWidget& widget) : services(services), widget(widget) {}
    ~View() = default;

    virtual void changed() { display(); }  // a page has its whole window shown

    std::string text(TextId id) const { return services.texts.caption(id); }

    // ---- Controls that take these ways. The name is the objectName; "&" in a caption marks the access key.

    QPushButton* command(const QString& name, platform::Text caption, std::function<void()> steps);
    QPushButton* command(const QString& name, TextId caption, TextId tipText, std::function<void()> steps);
    platform::EditBox* textBox(const QString& name, platform::EntryListener entered,
                               platform::KeyFilter keys = {});
    platform::InputCombo* choice(const QString& name, std::function<void(int place)> picked);
    // A list to choose from that can be typed into as well. A pick is reported like its text typed.
    platform::InputCombo* typedChoice(const QString& name, platform::EntryListener entered,
                                      platform::KeyFilter keys = {});
    QCheckBox* checkBox(const QString& name, platform::Text caption, std::function<void(bool)> ticked);
    // Options exclude each other only through what display() shows.
    QRadioButton* option(const QString& name, platform::Text caption, std::function<void()> chosen);

    void tip(QWidget& control, TextId id) const;

    Services& services;

private:
    platform::EntryListener editing(platform::EntryListener entered);

    QWidget& widget;
};

// Shows these texts, with the one at that place chosen; without one, a combo to type into shows the other
// text.
void displayOffered(platform::InputCombo& combo, const std::vector<std::string>& texts, int place,
                    platform::Text otherwise = {});

// Shows the entries of a virtual form's list, and which is chosen.
void displayList(platform::InputCombo& combo, const quenmar::cListBox& list);
// Shows these texts, and the value, which a combo to type into shows also when it is none of them.
void displayTexts(platform::InputCombo& combo, const std::vector<std::string>& texts, platform::Text value);
// Shows the entries of a table, of which the one with this code is chosen, or none.
void displayEntries(platform::InputCombo& combo, const std::vector<TableEntry>& entries, int code);

}  // namespace trelvapi
