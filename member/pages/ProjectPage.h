// The Project page: who designs the job, where it is, and under which building code.
#pragma once
#include "EntryControls.h"
#include "Page.h"
#include "platform/qt/InputCombo.h"
#include "platform/qt/Pictures.h"

namespace selvara {

class ProjectPage : public Page {
public:
    explicit ProjectPage(PageWindow& owner);

    void display() override;
    void entered() override;  // shows one of its pictures

private:
    TextField location, designer;
    platform::InputCombo buildingCode{"cboInput(6)"};
    platform::PictureLabel picture;
};

}  // namespace selvara
