// Keeps keys from a list or option that the mouse has left behind.
#pragma once
#include <QObject>
#include <QPointer>
#include <QWidget>

class QKeyEvent;
class QSinglePointEvent;

namespace platform {

// A list or option keeps the focus while the mouse works elsewhere, and nobody looks at it any more. It then
// picks by no key until the keys come back to it, from another control or by an access key.
class StrayKeys : public QObject {
public:
    explicit StrayKeys(QWidget& window);  // which owns it

    bool eventFilter(QObject* target, QEvent* event) override;

private:
    QWidget* choiceAt(const QSinglePointEvent& mouse, const QWindow& target) const;
    bool isHere(QWidget& control) const;
    bool isStray(const QKeyEvent& key, QWidget& control);

    QWidget& window;
    bool wasMouseUsed = false;              // since the last key
    QPointer<QWidget> atMouse, leftBehind;  // a list or option, or none
};

}  // namespace platform
