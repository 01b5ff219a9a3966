#include "PreviewForms.h"

#include <QScreen>

#include "platform/qt/PictureBox.h"

namespace selvara {
namespace {

// A window that the user closes is only hidden until its owner lets go of it, who may still be drawing.
class frmPreview : public QWidget, public PreviewWindow {
public:
    frmPreview(const QString& caption, PreviewWindows::State state) {
        setWindowTitle(caption);
        const QSize whole = screen()->availableSize();
        resize(whole / 2);
        if (state == PreviewWindows::minimized) {
            showMinimized();
        } else {
            showMaximized();
            picPreview.resize(whole);  // the desktop does so a moment later, and the drawing begins now
        }
    }

    platform::Canvas& picture() override { return picPreview.canvas(); }

protected:
    void resizeEvent(QResizeEvent*) override { picPreview.resize(size()); }

private:
    platform::PictureBox picPreview{this};
};

}  // namespace

std::unique_ptr<PreviewWindow> PreviewForms::open(platform::Text caption, State state) {
    return std::make_unique<frmPreview>(QString::fromUtf8(caption.data(), caption.size()), state);
}

}  // namespace selvara
