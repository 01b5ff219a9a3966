// A picture that is drawn to fit its box, and anew whenever that changes its size.
#pragma once
#include <functional>

#include "platform/qt/PictureBox.h"
#include "truss/services/Services.h"

namespace trelvapi {

class FittedPicture : public platform::PictureBox {
public:
    // The function clears the canvas, draws and finishes.
    FittedPicture(const QString& name, Services& services, std::function<void(platform::Canvas&)> draw);

    void redraw();  // nothing while it is hidden

protected:
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent*) override { redraw(); }

private:
    Services& services;
    const std::function<void(platform::Canvas&)> draw;
    bool isDrawing = false;
};

}  // namespace trelvapi
