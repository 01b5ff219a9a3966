/*
 * Lists the cost rows of a truss in a modal window, with the total below. showCosts() builds the
 * window, runs it and destroys it in one statement. The window only reads the costs it is given.
 */
#include "frmCosts.h"

#include "platform/qt/RowsView.h"
#include "truss/designpage/CostList.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionWindow{99201}, headingPart{99202}, headingMaterial{99203}, headingAmount{99204};
constexpr TextId headingUnitCost{99205}, headingCost{99206}, textUnitCostsMissing{99211}, captionClose{99212};

constexpr int gridWidth = 72;  // characters
constexpr int fewestRows = 6;

class frmCosts : public Dialog {
public:
    frmCosts(Services& services, const TrussCosts& costs, QWidget* parent)
        : Dialog(services, "frmCosts", services.texts.caption(captionWindow), parent), costs(costs) {
        auto* grid = new RowsView("grdCosts", rows);
        grid->setFocusPolicy(Qt::NoFocus);
        grid->setSelectionMode(QAbstractItemView::NoSelection);
        // The height fits the number of rows but never fewer than six: 4 cost rows give room for
        // 6, and 9 give room for 9.
        grid->setMinimumSize(gridWidth * fontMetrics().horizontalAdvance('0'),
                             grid->heightFor(std::max(fewestRows, static_cast<int>(costs.rows.size()))));
        QPushButton* cmdClose = cancelButton("cmdClose", text(captionClose));
        cmdClose->setDefault(true);
        lblMissing->setWordWrap(false);
        fill(*this, column({Piece(grid, 1), row({lblMissing, stretch, lblTotal}), row({stretch, cmdClose})}));
    }

private:
    void display() override {
        rows.display(costLines(services.texts, costs));
        setText(*lblTotal, totalCostLine(services.texts, costs));
        // The remark on missing unit costs takes part in the layout throughout and is shown only
        // when the costs are incomplete.
        lblMissing->setVisible(costs.lacksUnitCosts);
    }

    // This is a reference, not a copy, so the caller's costs must live until showModal() returns.
    const TrussCosts& costs;
    // The model and both labels are initialized before the constructor body runs, which is why the
    // body can already place them.
    RowsModel rows{{{text(headingPart), 12, Qt::AlignLeft},
                    {text(headingMaterial), 0, Qt::AlignLeft},
                    {text(headingAmount)},
                    {text(headingUnitCost)},
                    {text(headingCost)}}};
    QLabel* const lblTotal = heading("", "lblTotal");
    QLabel* const lblMissing = note(text(textUnitCostsMissing), "lblMissing");
};

}  // namespace

void showCosts(Services& services, const TrussCosts& costs, QWidget* parent) {
    frmCosts(services, costs, parent).showModal();
}

}  // namespace trelvapi
