// The window of bearing details: for each end the picture of its detail, and the loads on its overhang.
#pragma once
#include "truss/general/DetailChoice.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class frmDetails : public Dialog {
public:
    explicit frmDetails(TrussWorkspace& workspace, QWidget* parent = nullptr);

    void display() override;

private:
    struct EndControls {
        QLabel* picture = nullptr;
        platform::InputCombo* details = nullptr;
        platform::Section* overhang = nullptr;
        std::array<platform::EditBox*, 4> loads{};  // by OverhangLoad
    };

    bool opening() override;
    QLayout* makeEnd(End end);
    QWidget* makeOverhang(End end);
    QWidget* makeLoad(End end, OverhangLoad load, TextId caption);

    DetailChoice rules;
    ByEnd<EndControls> controls;
};

}  // namespace trelvapi
