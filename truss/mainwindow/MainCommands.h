// The buttons and menu entries of the main window.
#pragma once
#include <functional>

#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class MainCommands {
public:
    // A function that shows a window until it is closed.
    using Window = std::function<void()>;

    explicit MainCommands(TrussWorkspace& workspace) : workspace(workspace) {}

    void setUp(const Window& defaults);  // once, when the main window opens
    bool mayClose();                     // has said why not, unless a shop note is being edited

    // Opens a window that works on the job's deliveries, trusses and sets, and may choose another truss.
    void changeJob(const Window& window);
    void saveMember();

    void openPage(PageButton page);
    void clickLock(Lock lock);
    void StartAutoDesign();
    void clickUnusedButton();

    void openLocalHelp();
    void openHelp();

private:
    bool HasDesignedRecord() const;
    bool makeIndependent();

    TrussWorkspace& workspace;
    Engine& engine = workspace.engine;
    Services& services = engine.services;
};

// Opens the document that this text names, which lies in the data folder or beside the program. Answers False
// when there is none, or nothing to open it with.
bool openInstalledDocument(Services& services, TextId name);

}  // namespace trelvapi
