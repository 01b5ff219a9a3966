/*
 * Builds a modal window around a HeaderClip object that holds the lists and the distance and makes
 * the note. The controls pass a picked place or typed text to that object, and display() copies
 * its state back into them, so the window keeps no values of its own. Create Note asks for a note
 * and hands it to the caller's function, which can happen several times before Close.
 */
#include "frmHeaderClipMacro.h"

#include <QFormLayout>

#include "truss/designpage/HeaderClip.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionPin{7051}, captionDistance{7052}, captionDepth{7053}, captionThickness{7054};
constexpr TextId tipPin{7289}, tipDistance{7290}, tipDepth{7291}, tipThickness{7292}, tipCreate{7293},
    tipClose{7294};

constexpr int boxWidth = 14;  // characters

using NoteTaker = std::function<void(const std::string&)>;

class frmHeaderClipMacro : public Dialog {
public:
    frmHeaderClipMacro(Engine& engine, const DesignRun& run, NoteTaker AddShopNoteToList, QWidget* parent)
        : Dialog(engine.services, "frmHeaderClipMacro", "Top Chord Header Clip Shop Note Generator", parent),
          rules(engine, run) {
        addField("lblPinNumber", captionPin, *cboPinNumber, tipPin);
        addField("lblDistance", captionDistance, *txtDistance, tipDistance);
        addField("lblDepth", captionDepth, *cboDepth, tipDepth);
        addField("lblThickness", captionThickness, *cboThickness, tipThickness);

        QPushButton* cmdCreateNote =
            command("cmdCreateNote", "Create Note", [this, add = std::move(AddShopNoteToList)] {
                // When createNote() answers no note, nothing is added. Neither case calls
                // accept(), so the window stays open for another try.
                if (const std::optional<std::string> note = rules.createNote()) add(*note);
            });
        QPushButton* cmdClose = cancelButton("cmdClose", "Close");
        tip(*cmdCreateNote, tipCreate);
        tip(*cmdClose, tipClose);
        fill(*this, column({new Section("", fields), row({stretch, cmdCreateNote, cmdClose})}));
        layout()->setSizeConstraint(QLayout::SetFixedSize);
    }

private:
    bool opening() override { return rules.open(); }

    void display() override {
        displayList(*cboPinNumber, rules.cboPinNumber);
        txtDistance->display(rules.distance());
        displayList(*cboDepth, rules.cboDepth);
        displayList(*cboThickness, rules.cboThickness);
    }

    void addField(const QString& name, TextId caption, QWidget& control, TextId toolTip) {
        tip(control, toolTip);
        // The width is counted in digits of the window's font: a digit 8 pixels wide gives a
        // control of 14 * 8 = 112 pixels.
        control.setFixedWidth(boxWidth * fontMetrics().horizontalAdvance('0'));
        fields->addRow(label(text(caption), name), &control);
    }

    // The callback keeps a reference to the list, so the list must live as long as the combo can
    // be used. The lists passed here are members of rules.
    InputCombo* choiceOf(const QString& name, quenmar::cListBox& list) {
        return choice(name, [&list](int place) { list.ListIndex(place); });
    }

    // Must stand before the combos: members are initialised in the order of declaration, and the
    // combos' initialisers take references to lists inside this object.
    HeaderClip rules;

    QFormLayout* const fields = new QFormLayout;
    InputCombo* const cboPinNumber = choiceOf("cboPinNumber", rules.cboPinNumber);
    EditBox* const txtDistance =
        textBox("txtDistance", [this](Text typed) { return rules.enterDistance(typed); });
    InputCombo* const cboDepth = choiceOf("cboDepth", rules.cboDepth);
    InputCombo* const cboThickness = choiceOf("cboThickness", rules.cboThickness);
};

}  // namespace

void showHeaderClipMacro(Engine& engine, const DesignRun& run, NoteTaker AddShopNoteToList, QWidget* parent) {
    frmHeaderClipMacro(engine, run, std::move(AddShopNoteToList), parent).showModal();
}

}  // namespace trelvapi
