// The products that the design found, and the short calculation sheet of the chosen one. While a batch runs,
// its progress stands in the place of the products.
#pragma once
#include "Page.h"
#include "platform/qt/PictureBox.h"
#include "platform/qt/RowsView.h"

class QLabel;
class QProgressBar;

namespace selvara {

// A product that fails is marked by a sign and by its colour.
class ResultsModel : public platform::RowsModel {
public:
    ResultsModel();

    void display(const std::vector<ResultRow>& products);
    QVariant data(const QModelIndex& cell, int role) const override;
};

class ResultsPage : public Page {
public:
    explicit ResultsPage(PageWindow& owner);

    void display() override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void drawSheet();

    ResultsModel products;
    platform::RowsView grid{"grdInput(3)", products};
    platform::PictureBox sheet;
    QLabel* choiceNote;
    QLabel* listNote;
    QProgressBar* progress;
    QWidget* batchNote;
    std::pair<int, QSize> drawn;  // the sheet in the picture, and the size that it was made for
};

}  // namespace selvara
