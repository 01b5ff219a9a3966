/*
 * Collects the user's ticks in a copy of the switches and hands them to the run options on OK
 * alone, so that leaving in another way changes nothing. The copy starts from the values of a
 * fresh RunOptions. The buttons change just this copy, and display() carries it to the boxes.
 */
#include "frmAccelerators.h"

namespace trelvapi {

using namespace platform;

namespace {

// The place of a text is the index of its switch, from 0 to 6, and also ends the name of its box.
// Moving a text would make its box set another switch: the sixth one belongs to switch 5.
constexpr const char* shortCuts[] = {
    "Log overloaded end panel lengths. Prevent use of these lengths in future templates.",
    "Log combined bending overloads.  Prevent use of templates that created these overloads in future "
    "templates.",
    "During all mains loop, determine if percent of panel and pin overloads justifies considering this "
    "number of panels with templates.",
    "Prevent panel geometries that exceed geometry (panel lengths too long) and/or structural capacity "
    "requirement - all profiles.",
    "Prevent panel geometries that exceed geometry (panel lengths too long) and/or structural capacity "
    "requirement - tapered profiles.",
    "Stop looping when consecutive panel analysis have the same critical component capacity and location.",
    "Pitched Profile.  Require even number of panels in top chord when ridge is near center of span and end "
    "configurations justify.",
};

}  // namespace

frmAccelerators::frmAccelerators(Services& services, RunOptions& options, QWidget* parent)
    : Dialog(services, "frmAccelerators", "Accerators", parent) {
    QVBoxLayout* list = column({});
    for (const char* caption : shortCuts) {
        const auto entry = static_cast<int>(boxes.size());
        boxes.push_back(checkBox("chkAccelerator" + QString::number(entry), caption,
                                 [this, entry](bool on) { ticked[entry] = on; }));
        list->addWidget(boxes.back());
    }
    QPushButton* none = command("Command2", "Uncheck All", [this] { ticked = {}; });
    // The options are held by reference and must outlive the window.
    QPushButton* ok = command("Command1", "OK", [this, &options] {
        options.AcceleratorSwitches = ticked;
        accept();
    });
    ok->setDefault(true);
    fill(*this, column({new Section("", list), row({none, stretch, ok})}));
}

void frmAccelerators::display() {
    for (int entry = 0; QCheckBox * box : boxes) box->setChecked(ticked[entry++]);
}

}  // namespace trelvapi
