// The canvas of a window.
#pragma once
#include <QScrollArea>
#include <memory>

#include "platform/Canvas.h"

namespace platform {

// Keeps what is drawn on its canvas, and paints it whenever the window needs it. Drawings are made to fit the
// size that the box has at that time; one that is larger than the box scrolls.
class PictureBox : public QScrollArea {
public:
    explicit PictureBox(QWidget* parent = nullptr);
    ~PictureBox() override;

    Canvas& canvas();
    void magnify(double factor) { zoom = factor; }  // before a drawing, whose area shrinks by as much

private:
    class Picture;
    class Paper;
    std::unique_ptr<Picture> picture;
    double zoom = 1;
};

}  // namespace platform
