// The load editor: one load of a group at a time, with the boxes that its type needs.
#pragma once
#include "truss/loadentry/LoadEditor.h"
#include "truss/workspace/window/Dialog.h"
#include "truss/workspace/window/FittedPicture.h"

namespace trelvapi {

class frmAdditionalLoads : public Dialog {
public:
    frmAdditionalLoads(Services& services, LoadEditor& editor, QWidget* parent = nullptr);

    void display() override;

private:
    QWidget* makeLoadType();
    QWidget* makeCommon();
    QWidget* makeLoading();
    QWidget* makeWindScreen();
    QWidget* makePlacement();
    QLayout* makeCommands();

    platform::EditBox* box(const LoadField& field);
    platform::InputCombo* list(const LoadList& list);
    platform::EditBox* commentBox(const QString& name, int longest, TextId tipText);
    QCheckBox* flagBox(const QString& name, TextId caption, bool LoadGroupDetail::*flag);
    QPushButton* locateButton(int number, const LoadField& location, TextId tipText);
    QLayout* unitsChoice();
    QWidget* screenField(TextId caption, const LoadField& field, const QString& unitsName = {});
    QLabel* changingLabel(const QString& name, TextId LoadLayout::*caption);

    // The control is seen only for the types of load that pass the test.
    QWidget* onlyFor(bool (*test)(const LoadLayout&), QWidget* control);

    LoadEditor& editor;
    FittedPicture* Picture1;
    std::vector<std::function<void()>> displays;  // each control's own
};

}  // namespace trelvapi
