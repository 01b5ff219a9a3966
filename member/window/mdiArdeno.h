// The main frame. It holds the window of one project file with that one's menus, or none and its own.
#pragma once
#include <QMainWindow>
#include <memory>

#include "Menus.h"
#include "member/app/clsfArdeno.h"
#include "platform/qt/Printer.h"

namespace selvara {

class frmArdeno;

class mdiArdeno : public QMainWindow {
public:
    mdiArdeno(Services& services, clsProperties& properties, platform::Printer& printer);
    ~mdiArdeno() override;

    void openStartFile();  // once, when the frame is shown
    bool maySessionEnd();  // asks about unsaved work, and leaves the project open
    frmArdeno* projectWindow() const { return project.get(); }

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    void connectShared(const Menus& to);
    void openChosen(const std::function<platform::Path()>& choose);
    void openProject(const std::function<bool(frmArdeno&)>& open);
    bool closeProject();
    void dropProject();
    void display();

    Services& services;
    clsProperties& properties;
    platform::Printer& printer;
    clsfArdeno dialogs;
    QWidget* empty;
    const Menus menus;
    std::unique_ptr<frmArdeno> project;
};

}  // namespace selvara
