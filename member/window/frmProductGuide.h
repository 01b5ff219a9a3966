// A picture of the product line that fits the member. It stays open beside the project window.
#pragma once
#include <QDialog>

#include "member/editing/MemberKind.h"
#include "platform/qt/Pictures.h"

namespace selvara {

class frmProductGuide : public QDialog {
public:
    explicit frmProductGuide(QWidget& owner);

    // For a kind without a guide, an open window keeps its picture and a closed one opens empty.
    void showGuide(Kind kind);

private:
    platform::PictureLabel guide{"GuideTrusses"};
};

}  // namespace selvara
