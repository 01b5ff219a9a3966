/*
 * Offers two radio buttons and answers which shop note window to open next. A click stores the
 * macro in chosen, and display() sets the buttons from it. Continue, or a double click on an
 * option, accepts the window; Close makes the answer empty.
 */
#include "frmSelectMacro.h"

#include <QEvent>

#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionWindow{7401}, captionClips{7402}, captionBlocks{7403}, captionContinue{7404},
    captionClose{7405};
constexpr TextId tipClips{7451}, tipBlocks{7452}, tipContinue{7453}, tipClose{7454};

constexpr int windowWidth = 36;  // characters: enough for its title

class frmSelectMacro : public Dialog {
public:
    frmSelectMacro(Services& services, QWidget* parent)
        : Dialog(services, "frmSelectMacro", services.texts.caption(captionWindow), parent) {
        QPushButton* cmdContinue = command("cmdContinue", captionContinue, tipContinue, [this] { accept(); });
        QPushButton* cmdClose = cancelButton("cmdClose", text(captionClose));
        cmdContinue->setDefault(true);
        tip(*cmdClose, tipClose);
        auto* options = new Section("", column({optClips, optBlocks}));
        options->setMinimumWidth(windowWidth * fontMetrics().horizontalAdvance('0'));
        fill(*this, column({options, row({stretch, cmdContinue, cmdClose})}));
        layout()->setSizeConstraint(QLayout::SetFixedSize);
    }

    // Empty until an option is clicked. An empty optional equals neither macro, so display() then
    // checks neither button.
    std::optional<ShopNoteMacro> chosen;

private:
    void display() override {
        optClips->setChecked(chosen == ShopNoteMacro::headerClip);
        optBlocks->setChecked(chosen == ShopNoteMacro::transferBlocks);
    }

    // The first of the two clicks has chosen the option.
    bool eventFilter(QObject* control, QEvent* event) override {
        // Installed on both radio buttons by offer(). Events other than a double click must go on
        // to Dialog, or its own filtering would be lost.
        if (event->type() != QEvent::MouseButtonDblClick) return Dialog::eventFilter(control, event);
        accept();
        // True stops the event here, so the button does not also handle the double click in a
        // window that has just been accepted.
        return true;
    }

    QRadioButton* offer(const QString& name, ShopNoteMacro macro, TextId caption, TextId toolTip) {
        QRadioButton* made = option(name, text(caption), [this, macro] { chosen = macro; });
        tip(*made, toolTip);
        // Without this filter a double click would merely choose the option and leave the window
        // open.
        made->installEventFilter(this);
        return made;
    }

    QRadioButton* const optClips = offer("optMacro(0)", ShopNoteMacro::headerClip, captionClips, tipClips);
    QRadioButton* const optBlocks =
        offer("optMacro(1)", ShopNoteMacro::transferBlocks, captionBlocks, tipBlocks);
};

}  // namespace

std::optional<ShopNoteMacro> showMacroChoice(Services& services, QWidget* parent) {
    frmSelectMacro window(services, parent);
    if (!window.showModal()) return std::nullopt;
    // Continue pressed with no option clicked counts as transferBlocks. Close has already returned
    // nullopt above, so the caller can tell the two apart.
    return window.chosen.value_or(ShopNoteMacro::transferBlocks);
}

}  // namespace trelvapi
