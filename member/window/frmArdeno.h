// The window of one project file: toolbar, tree, and the pages under their tabs.
#pragma once
#include <QToolButton>
#include <map>

#include "Menus.h"
#include "PreviewForms.h"
#include "member/app/clsfArdeno.h"
#include "member/pages/Page.h"
#include "platform/qt/PageTabs.h"

namespace selvara {

class DesignPage;
class HelpWindow;
class PrintPage;
class ProjectTree;
class frmProductGuide;

// What reaches beyond one file is the frame's to connect: New, Open, Close, Exit and About.
class frmArdeno : public PageWindow {
public:
    frmArdeno(Services& services, clsProperties& properties, platform::Printer& printer);

    bool DataSource(const platform::Path& file);  // opens it, once; false when the user was told why not
    void activate();                              // once, when the window can be seen
    bool mayClose();                              // finishes the open entry, and asks about unsaved work
    void sessionEnds();                           // keeps unsaved work that mayClose() has not asked about

    void display() override;
    void open(Tab tab) override;
    int helpTopic() const;  // of what has the focus

    const Menus menus;

private:
    void makeParts();
    QWidget* makeToolbar();
    QWidget* makePages();
    template <class NewPage>
    NewPage* addPage(Tab tab);
    QToolButton* makeArrow(int number, const QString& picture, const QString& tip,
                           int (platform::PageTabs::*to)() const);

    void command(const QString& entry, std::function<void()> steps);
    void connectFileMenu();
    void connectOptions();
    void connectHelp();
    void showHelp(int topic);
    void showProductGuide();
    void editProductList();
    void quit() { menus["mnuFileExit"].trigger(); }

    Tab currentTab() const { return static_cast<Tab>(tabs->current()); }
    void pageChanged();
    void displayTabs();
    void displayMenus();

    clsfArdeno dialogs;
    PreviewForms previews;
    ProjectTree* tree = nullptr;
    platform::PageTabs* tabs = nullptr;
    std::map<Tab, Page*> pages;
    DesignPage* designPage = nullptr;
    PrintPage* printPage = nullptr;
    QToolButton *previous = nullptr, *next = nullptr;
    HelpWindow* help = nullptr;  // these two are made when they are first asked for
    frmProductGuide* productGuide = nullptr;
    std::map<Tab, QAction*> pageTools;  // of the toolbar, each grey when its tab is
    int lastTopic = 0;                  // for a page without one of its own
    std::optional<int> decidedAfter;    // so many steps, whether the project may close
};

}  // namespace selvara
