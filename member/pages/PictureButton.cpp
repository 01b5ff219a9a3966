/*
 * Paints a checkable button as a rounded frame with its picture above the caption, and finds the
 * picture of a kind. Frame, ground and caption tell apart chosen, pressed, aimed at and idle.
 */
#include "PictureButton.h"

#include <QApplication>
#include <QPainter>

#include "platform/qt/Pictures.h"

namespace selvara {

PictureButton::PictureButton(const QString& name) {
    setObjectName(name);
    // Makes Qt repaint when the mouse enters or leaves, without which the look for underMouse()
    // would lag behind.
    setAttribute(Qt::WA_Hover);
    setFocusPolicy(Qt::StrongFocus);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
}

QSize PictureButton::sizeHint() const {
    // In line heights: a font 16 pixels high gives 96 by 80.
    return QSize(6, 5) * fontMetrics().height();
}

void PictureButton::paintEvent(QPaintEvent*) {
    const int line = fontMetrics().height();
    const QColor accent = platform::accentColour(palette()),
                 ink = palette().color(QPalette::Active, QPalette::Text);
    // hasFocus() follows the focus proxy, so every button of a group would claim the keys of the
    // chosen one.
    const bool hasKeys = QApplication::focusWidget() == this;  // and not a button that has them for it
    const bool isAimedAt = isEnabled() && (underMouse() || hasKeys);
    QColor ground = accent, edge = isChecked() || isAimedAt ? accent : ink;
    ground.setAlphaF(isChecked() || isDown() ? 0.12f : isAimedAt ? 0.04f : 0);
    edge.setAlphaF(isChecked() || isAimedAt ? 1 : 0.2f);

    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(ground);
    painter.setPen(QPen(edge, isChecked() ? (hasKeys ? 3 : 2) : 1));
    // The inset is half of the widest pen, 3, so the thickest edge still lies within the widget.
    painter.drawRoundedRect(QRectF(rect()).adjusted(1.5, 1.5, -1.5, -1.5), line / 3, line / 3);

    QRect inside = rect() - QMargins(line, line, line, line) / 2;
    if (!text().isEmpty()) {
        QFont captionFont = font();
        captionFont.setBold(isChecked());
        painter.setFont(captionFont);
        painter.setPen(isChecked() ? accent : ink);
        painter.drawText(inside, Qt::AlignHCenter | Qt::AlignBottom, text());
        // The caption keeps a line and a quarter, 20 pixels for a line of 16, and the picture gets
        // the rest.
        inside.setBottom(inside.bottom() - line * 5 / 4);
    }
    icon().paint(&painter, inside);
}

QIcon pictureOf(Kind kind) {
    // Indexed by the distance from Kind::joist, so the order must be that of the enum; a kind
    // added there needs its name at the same place here.
    constexpr const char* fromJoistOn[] = {"kindJoist",         "kindResidentialJoist", "kindBeam",
                                           "kindParallelTruss", "kindTaperedTruss",     "kindPitchedTruss",
                                           "kindTaperedJoist"};
    return platform::picture(fromJoistOn[static_cast<int>(kind) - static_cast<int>(Kind::joist)]);
}

}  // namespace selvara
