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

KeyFilter signsAnd(const Services& services, std::function<bool(char)> characters) {
    return [&services, characters = std::move(characters)](char key, Text text, bool allSelected) {
        if (allSelected) emptyBoxInUse();
        return SignKeyFilter(services, key, text, allSelected) && characters(key);
    };
}

}  // namespace

KeyFilter numberKeys(const Services& services, std::string extra, std::string refused) {
    return signsAnd(services,
                    [=, &services](char key) { return NumericKeyFilter(services, key, extra, refused); });
}

KeyFilter dimensionKeys(const Services& services) {
    return signsAnd(services, [&services](char key) { return DimensionKeyFilter(services, key); });
}

}  // namespace trelvapi
