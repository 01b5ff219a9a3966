// The window in which a job file is chosen, or that of a new project is made. The job in work is given back
// only when the next one is open, so a refusal and leaving the window change nothing.
#pragma once
#include <string>
#include <vector>

#include "truss/projects/NewJobFile.h"
#include "truss/projects/ProjectInformation.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// What leaving the window without a project means.
enum class DisplayOption { quit = 0, cancel = 1 };  // the first sets ShuttingDown

enum class ProjectOutcome { none, opened, created };

// What has been typed and picked.
struct ProjectEntries {
    platform::Path folder;
    std::string file;  // of those listed; empty for none
    bool isNew = false;
    bool offersRepair = false;  // from the first click on the option for an existing file
    bool repair = false;
    bool storeFolder = true;
    NewProject project;
};

class ProjectChoice {
public:
    ProjectChoice(Engine& engine, DisplayOption option, StatusLine status = {});

    void start();  // in the folder of the job in work, else in the default one

    ProjectEntries entries;
    const std::vector<std::string>& subfolders() const { return folderNames; }  // ".." first
    const std::vector<std::string>& jobFiles() const { return fileNames; }
    const std::vector<TableEntry>& buildingCodes() const;

    bool enterFolder(const platform::Path& folder);  // a relative one counts from the present folder
    void chooseKind(bool isNew);
    bool enterProjectNumber(platform::Text typed);
    bool takesNumberKey(char key) const;

    // Opens the file. After success it is the engine's job, opened for it alone, and its project the current
    // one, as yet without a delivery or a truss. After a refusal the window stays, unless isOver().
    void cmdContinue();
    void cmdQuit();

    bool isOver() const { return over; }
    ProjectOutcome outcome() const { return result; }

private:
    void showFolder(const platform::Path& folder);
    bool isJobInWork() const;

    enum class Step { done, refused, unitsRefused };
    Step openExisting();
    Step createNew();
    Step checkAndRepair(JobFile& job);
    bool bCheckSelectedFile();
    bool bTestSecuredOpen(const cNetDrive& drive, const platform::Path& chosen);
    bool checkNewProject();
    bool openDatabase(JobFile& job, const platform::Path& file);
    bool makeCurrent(JobFile& next);
    void ReselectPreviousJob();
    bool refuse(TextId why, int style = platform::boxInformation);
    void giveUp(const std::string& message);

    Engine& engine;
    Services& services;
    const DisplayOption option;
    const StatusLine status;
    std::vector<std::string> folderNames, fileNames;
    bool over = false;
    ProjectOutcome result = ProjectOutcome::none;
};

}  // namespace trelvapi
