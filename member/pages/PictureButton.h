// A large button with a picture that grows with it, and perhaps a caption under the picture.
#pragma once
#include <QAbstractButton>

#include "member/editing/MemberKind.h"

namespace selvara {

class PictureButton : public QAbstractButton {
public:
    explicit PictureButton(const QString& name);  // its objectName

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    // Tab would come only to the button that had the focus last, and that need not be the chosen one.
    void focusInEvent(QFocusEvent* event) override { QWidget::focusInEvent(event); }
    void paintEvent(QPaintEvent*) override;
};

QIcon pictureOf(Kind kind);

}  // namespace selvara
