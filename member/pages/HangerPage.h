// For each end of the designed member: what its hanger is asked for with, and the hangers to choose from.
#pragma once
#include "Page.h"
#include "platform/qt/PageTabs.h"

namespace selvara {

class HangerPane;

class HangerPage : public Page {
public:
    explicit HangerPage(PageWindow& owner);

    void display() override;

private:
    platform::PageTabs tabs{"tabHangers", 1};  // numbered as the ends
    Numbered<HangerPane*, 1, 2> panes;
    QWidget* withoutHangers;
};

}  // namespace selvara
