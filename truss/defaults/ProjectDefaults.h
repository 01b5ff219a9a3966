// The rules of the Defaults window, where a user confirms the project and chooses a delivery. What is edited
// stands in the engine's records, and reaches the job file with OK, or before another window opens.
#pragma once
#include <functional>

#include "DefaultsEdits.h"
#include "DeliverySummary.h"
#include "DesignParameterSets.h"

namespace trelvapi {

class Defaults {
public:
    explicit Defaults(Engine& engine) : edits(engine), sets(engine), summary(engine), engine(engine) {}

    // Reads the project, and makes the first truss of the current delivery the one in work.
    void open();

    const std::vector<std::string>& releases() const { return deliveries; }
    // Only shows the delivery: the truss in work stays until OK.
    void chooseRelease(const std::string& release);

    // These commands of the sets also change the list of trusses, or need sound values.
    void chooseSet(const std::string& name);
    void acceptSetName();
    void deleteSet();

    void saveUserInformation();  // as the program's own

    // Saves, shows the window that chooses a project or makes a delivery or an area, and follows what was
    // done there. An unexpected error ends the run.
    void browse(JobLevel level, const std::function<void()>& showWindow);

    // Saves what was edited, and makes the chosen truss the one in work. Answers False, and tells why, for
    // values that cannot be designed with; but where only a delivery can be chosen, nobody could mend them.
    bool ok();
    void quit();  // takes back what was not saved

    bool onlyDeliveries = false;
    DefaultsEdits edits;
    DesignParameterSets sets;
    DeliverySummary summary;

private:
    struct ProjectValues {
        ProjectDesignInput project;
        DurationFactorSet durations;
        bool operator==(const ProjectValues&) const = default;
    };
    ProjectValues projectValues() const { return {records.project, records.durations.Project}; }

    void ShowJobDefaults(const std::string& mark);
    bool readProject(JobRecords& into);
    std::string FillReleaseList();
    void readTruss(const MemberKeys& truss);
    bool isAcceptable();
    bool StoreDialogToJob();
    void saveAsProgramDefaults();
    void SetEngineRunDefaults();
    void switchFeaturesOn();
    bool HeaderSelectionChanged() const;
    void refreshMainWindow(bool projectChanged);
    void stopAfterError();

    Engine& engine;
    Services& services = engine.services;
    JobRecords& records = engine.records;

    std::vector<std::string> deliveries;
    MemberKeys opened;
    bool releaseListChanged = false;
    ProjectValues stored;  // as the job file has them
    UserInformationLines keptUserInformation;
};

}  // namespace trelvapi
