// The main window of the truss program: menus, two toolbars, the picture, the header and one of six pages.
#pragma once
#include <map>

#include "truss/jobs/JobsRequest.h"
#include "truss/mainwindow/MainCommands.h"
#include "truss/workspace/window/Page.h"

class QMenu;
class QMenuBar;
class QStackedWidget;
class QToolBar;

namespace trelvapi {

class FittedPicture;

class MDI : public QWidget, public PageFrame, public View {
public:
    MDI(Engine& engine, platform::PrinterList& printers);  // the engine has a job file open
    ~MDI() override;

    // Has the project's defaults confirmed, and shows the first truss. Answers False when the user has quit
    // there.
    bool open();

    void display() override;

protected:
    void closeEvent(QCloseEvent* event) override;  // closes the engine's files too

private:
    using Steps = std::function<void()>;

    void displayAll() override { display(); }
    platform::Canvas& picture() override;

    QAction* action(QWidget& holder, const QString& name, const QString& caption, Steps steps);
    QAction* toolButton(QToolBar& bar, int index, const QString& caption, const QString& picture,
                        Steps steps);
    QMenuBar* makeMenus();
    void addFileMenu(QMenuBar& bar);
    void addOptionsMenu(QMenuBar& bar);
    QToolBar* makeCommandBar();
    void addSlopeButton(QToolBar& bar);
    QToolBar* makePageBar();
    void makePages();

    void displayCommandBar();
    void displayPageBar();
    void displayPage();
    QAction& buttonOf(const QToolBar& bar, int index) const;

    void turnPage(const Steps& steps);
    void editJob(JobLevel level, JobsMode mode);
    void editDefaults(int startTab);
    void duplicateDelivery();
    void savePicture();

    MainCommands commands{workspace};
    bool closesAfterRun = false;
    QToolBar *tbrMenu, *tbrDialog;
    QMenu* slopeMenu;
    FittedPicture* picMain;
    Page* header;
    QStackedWidget* stack;
    std::map<PageButton, Page*> pages;
};

}  // namespace trelvapi
