// The About box.
#pragma once
#include <QDialog>

#include "member/services/Services.h"

namespace selvara {

class frmAboutQwix : public QDialog {
public:
    frmAboutQwix(Services& services, QWidget* parent);
};

}  // namespace selvara
