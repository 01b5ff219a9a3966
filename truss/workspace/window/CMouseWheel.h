// Lets a window see the mouse wheel before one of its controls does, and keep it from that control.
#pragma once
#include <QPointer>
#include <QWidget>
#include <functional>

namespace trelvapi {

// Each object hooks one widget, and any number of them may be at work.
class CMouseWheel : public QObject {
public:
    // The listener gets the answer that it left last time.
    std::function<void(bool& cancel)> MouseWheel;

    void Form(QWidget& widget) { form = &widget; }
    void SubClassHookForm();
    void FireMouseWheel();

    // For clients
    void SubClassUnHookForm();
    bool MouseWheelCancel() const { return cancel; }

protected:
    bool eventFilter(QObject* target, QEvent* event) override;

private:
    QPointer<QWidget> form;
    bool cancel = false;
};

}  // namespace trelvapi
