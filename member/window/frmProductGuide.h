// The picture of the product line that fits the member, as it is installed with the product data. It stays
// open beside the project window.
#pragma once
#include <QDialog>

#include "member/editing/MemberKind.h"
#include "platform/Host.h"
#include "platform/qt/Pictures.h"

namespace selvara {

class frmProductGuide : public QDialog {
public:
    frmProductGuide(platform::Host& host, QWidget& owner);

    // For a kind without a guide, an open window keeps its picture and a closed one opens empty.
    void showGuide(Kind kind);

private:
    const QString joists, trusses;  // their pictures
    platform::PictureLabel guide{trusses};
};

}  // namespace selvara
