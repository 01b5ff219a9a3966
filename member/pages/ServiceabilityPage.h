// The Serviceability page: the limits of deflection, and what a floor is made of.
#pragma once
#include <QCheckBox>

#include "Page.h"
#include "PageLayout.h"
#include "member/editing/FloorEdits.h"
#include "member/editing/MemberKind.h"
#include "platform/qt/InputCombo.h"

namespace selvara {

class ServiceabilityPage : public Page {
public:
    explicit ServiceabilityPage(PageWindow& owner);

    void display() override;

private:
    struct Ratio {
        RatioLoad load;
        platform::InputCombo combo;
        int least = 0;  // what is typed is raised to this, until the user has looked at the list
    };
    struct Material {
        FloorPart part;
        platform::InputCombo combo;
    };
    // The member whose ratios are shown.
    struct Subject {
        const clsInputData* input = nullptr;  // another one when it was read anew, too
        Kind kind{};
        bool floor = false;
        bool operator==(const Subject&) const = default;
    };

    Field* ratioField(Ratio& ratio, int caption);
    Field* materialField(Material& material, int caption);
    Section* floorSection();
    void rememberRatios();

    Ratio liveRatio{RatioLoad::live, platform::InputCombo("cboInput(11)", platform::InputCombo::edit)};
    Ratio totalRatio{RatioLoad::total, platform::InputCombo("cboInput(12)", platform::InputCombo::edit)};
    Subject subject;

    QCheckBox rated{"Check Pavimo™ performance rating"};
    Material sheathing{FloorPart::sheathing, platform::InputCombo("cboInput(15)")};
    platform::InputCombo attachment{"cboInput(21)"};
    Material topping{FloorPart::topping, platform::InputCombo("cboInput(14)")};
    Material ceiling{FloorPart::ceiling, platform::InputCombo("cboInput(16)")};
    Material blocking{FloorPart::blocking, platform::InputCombo("cboInput(17)")};
    QLabel* const canadianNote = note("", "lblInput(3)");
    QWidget* const materials = new QWidget;
    Section* floor = nullptr;
};

}  // namespace selvara
