// The dialog in which products are switched off and on. Each change is stored at once.
#pragma once
#include <QDialog>

#include "member/products/clsProperties.h"
#include "member/workspace/ProductGroups.h"
#include "platform/qt/RowsView.h"

namespace selvara {

class frmCustom : public QDialog {
public:
    frmCustom(Services& services, clsProperties& properties,
              QWidget* parent);  // with what this user may have

private:
    void makeEditMenu();
    void change(const std::function<void(ProductSelection)>& steps);
    void display();

    Services& services;
    ProductGroups groups;
    platform::RowsModel rows;
    platform::RowsView grid{"grdCustom", rows};
};

}  // namespace selvara
