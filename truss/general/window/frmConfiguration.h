// The window in which the support of one end is chosen.
#pragma once
#include "truss/general/SupportChoice.h"
#include "truss/workspace/window/Dialog.h"
#include "truss/workspace/window/FittedPicture.h"

namespace trelvapi {

// Adds no rules of its own: what is chosen lives in rules, and the other members are the widgets
// that display refreshes.
class frmConfiguration : public Dialog {
public:
    frmConfiguration(TrussWorkspace& workspace, End end, QWidget* parent = nullptr);

    void display() override;

private:
    using Switch = SupportChoice::Switch SupportChoice::Choices::*;

    QWidget* switchBox(const QString& name, TextId caption, Switch which);
    QLayout* choices();

    SupportChoice rules;
    platform::InputCombo *bearingType, *reinforcement, *clip;
    platform::EditBox* skew;
    // Filled by switchBox and walked by display; a check box made any other way would miss its
    // refresh.
    std::vector<std::pair<QCheckBox*, Switch>> switches;
    QWidget* verticalWebCard;
    QLabel* skewNote;
    FittedPicture* pic;
};

}  // namespace trelvapi
