#include "BoxKeys.h"

#include <QApplication>
#include <QLineEdit>

#include "truss/services/KeyFilters.h"

namespace trelvapi {

using namespace platform;

namespace {

// The box that gets the keys, or the line of that combo box.
void emptyBoxInUse() {
    QWidget* const control = QApplication::focusWidget();
    if (!control) return;
    auto* line = qobject_cast<QLineEdit*>(control);
    if (!line) line = control->findChild<QLineEdit*>();
    if (line) line->del();
}

}  // namespace

KeyFilter numberKeys(const Services& services, std::string extra, std::string refused) {
    return [=, &services](char key, Text text, bool allSelected) {
        if (allSelected) emptyBoxInUse();
        return SignKeyFilter(services, key, text, allSelected) &&
               NumericKeyFilter(services, key, extra, refused);
    };
}

}  // namespace trelvapi
