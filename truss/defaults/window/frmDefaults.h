// The Defaults window: the project with its deliveries, its sets of design parameters, and the program's own
// defaults. It is accepted by OK; closing it saves nothing, and means that the user quits.
#pragma once
#include "truss/defaults/ProjectDefaults.h"
#include "truss/workspace/window/Dialog.h"

namespace platform {
class PageTabs;
class Printer;
}  // namespace platform

namespace trelvapi {

class DefaultsTab;

class frmDefaults : public Dialog {
public:
    frmDefaults(Engine& engine, platform::Printer& printer, QWidget* parent = nullptr);

    // Shows what users get: the first tab alone, and the project only to be read.
    void restrictToDeliveries();
    int DefaultsStartTab = 0;  // where that tab is there

    void display() override;
    void reject() override;

private:
    bool opening() override;
    void browse(JobLevel level);
    void addTab(platform::Text caption, DefaultsTab* tab);

    Engine& engine;
    Defaults rules;
    platform::PageTabs* const tabDefaults;
    std::vector<DefaultsTab*> tabs;
    QPushButton* cmdOK;
};

}  // namespace trelvapi
