/*
 * Installs itself as an event filter on the form, so that a wheel event goes to the listener first
 * and is swallowed if cancel is then true.
 */
#include "CMouseWheel.h"

#include <QEvent>

namespace trelvapi {

void CMouseWheel::SubClassHookForm() {
    if (form) form->installEventFilter(this);
}

void CMouseWheel::SubClassUnHookForm() {
    if (form) form->removeEventFilter(this);
}

void CMouseWheel::FireMouseWheel() {
    if (MouseWheel) MouseWheel(cancel);
}

bool CMouseWheel::eventFilter(QObject*, QEvent* event) {
    if (event->type() != QEvent::Wheel) return false;
    FireMouseWheel();
    return cancel;
}

}  // namespace trelvapi
