/*
 * Moves the project information and the design parameter sets between the records and the job
 * file, where both exist as an input copy and a designed copy. One function for each kind of row
 * lists its columns and serves reading and writing alike, depending on the Columns it is given.
 * These functions may change the record they work on, so the saves hand them a copy. Saving the
 * input copy of a parameter set also compares it with the designed copy, and a real difference
 * sets the trusses of that set back to not designed.
 */
#include "ProjectRows.h"

#include <algorithm>
#include <cmath>

#include "Columns.h"
#include "MemberIndex.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

const char* projectQuery(Copy copy) {
    return copy == Copy::designed ? "qryUserSelFor_ProjectInfo_Designed" : "qryUserSelFor_ProjectInfo";
}

const char* setQuery(Copy copy) {
    return copy == Copy::designed ? "qryDesignParameter_Designed" : "qryDesignParameter_Update";
}

QueryParameters parametersOf(const ParameterSetKeys& set) {
    return {{"Enter Project Number", set.ProjectNumber},
            {"Enter Design Parameter ID", set.DesignParameterID}};
}

// The two keys are given twice: as parameters to find the row, and as values for a row that has to
// be added.
Rows editOrAddSet(JobFile& job, const ParameterSetKeys& set, Copy copy) {
    return editOrAdd(job.JobDB, setQuery(copy), parametersOf(set),
                     {{"ProjectNumber", set.ProjectNumber}, {"DesignParameterID", set.DesignParameterID}});
}

// There is one column for each pair of method and load class, such as ASD_LoadDurations_SnowLoad,
// with the limits 0 and 2.
void durationColumns(Columns& column, DurationFactorSet& factors) {
    constexpr double ofAnImpact = 2;  // no load is shorter
    for (const DesignMethod method : bothMethods) {
        for (const LoadClass load : allLoadClasses)
            column.within(durationColumn(method, load), factors[method][load], 0, ofAnImpact);
    }
}

// Used for both directions, so the record must be one that the caller can afford to have changed.
void projectColumns(Columns column, JobRecords& records) {
    ProjectDesignInput& project = records.project;
    column("ProjectName", records.identity.ProjectName);
    column("CityState", records.identity.CityState);
    // The default is set whether the row is read or written, so a plant in the file is not taken
    // over into the record.
    project.PlantID = defaultPlantID;
    column.store("PlantID", project.PlantID);
    column("BuildingCode", project.ProjectBuildingCode);
    column.choice("DesignMethodology", project.DesignMethodologyID, DesignMethod::allowableStress,
                  DesignMethod::limitStates);
    column("Methodology", project.Methodology);
    column("MFRCapacityLimit", project.ProjectMFRCapacityLimit);
    durationColumns(column, records.durations.Project);
}

constexpr const char* baseLoadNames[] = {"BaseLoads_TCLiveLoad", "BaseLoads_TCDeadLoad",
                                         "BaseLoads_TCPartLoad", "BaseLoads_BCLiveLoad",
                                         "BaseLoads_BCDeadLoad"};

std::string minimumOf(const char* baseLoad) {
    return std::string("Min_") + baseLoad;
}

void baseLoadColumns(Columns& column, AreaLoads& loads) {
    column("BaseLoads_TCLiveLoad", loads.TCLiveLoad);
    column("BaseLoads_TCDeadLoad", loads.TCDeadLoad);
    column("BaseLoads_TCPartLoad", loads.TCPartLoad);
    // The record's bottom chord live load is not used here; the column gets 0, as do the five
    // minimum loads below.
    column.store("BaseLoads_BCLiveLoad", 0);
    column("BaseLoads_BCDeadLoad", loads.BCDeadLoad);
    for (const char* load : baseLoadNames) column.store(minimumOf(load), 0);
}

// Only a floor has such a material. For a roof the record loses its value and the column gets
// noValue, so a material chosen earlier for a floor does not linger.
void floorMaterialColumn(Columns& column, Text name, std::optional<int>& material, bool isFloor) {
    if (isFloor) return column.optional(name, material);
    material.reset();
    column.store(name, noValue);
}

void floorColumns(Columns& column, DesignParameterInput& set) {
    floorMaterialColumn(column, "DeckMaterialIndex", set.DeckMaterialIndex, set.isFloor());
    // The layers are held by pointer, so the loop changes the set itself.
    for (const auto& [name, layer] : {std::pair{"CeilingMaterialIndex", &set.CeilingMaterialIndex},
                                      std::pair{"ToppingMaterialIndex", &set.ToppingMaterialIndex}}) {
        if (set.isFloor() && column.lacks(name))
            *layer = 0;  // the floors of older files have neither
        else
            floorMaterialColumn(column, name, *layer, set.isFloor());
    }
    column("GluedFlooring", set.GluedFlooring);
}

void parameterColumns(Columns column, DesignParameterInput& set) {
    column.choice("MemberApplication", set.MemberApplication, Application::residentialFloor,
                  Application::roof);
    column.choice("ApplicationLoadTYPE", set.ApplicationLoadTYPE, LoadClass::none, LoadClass::earthquake);
    column("ApplicationLoadFactor", set.ApplicationLoadFactor);
    column("ConcentratedLoadRequirement", set.ConcentratedLoadRequirement);
    column("FullUnbalancedSnowLoad", set.FullUnbalancedSnowLoad);
    column("DeflectionIndex", set.DeflectionIndex);
    column("CompressionChordAnalysis", set.CompressionChordAnalysis);
    column("RepetitiveMemberIncrease", set.RepetitiveMemberIncrease);
    column("WetUse", set.WetUse);

    // The column holds the whole percentage taken off, while the record holds the factor that
    // remains. A factor of 0.85 is written as 15, and 15 is read as (100 - 15) / 100 = 0.85. The
    // factor is worked out again after the column because reading replaces the percentage.
    int reductionPercent = toInt32((1 - set.WoodReductionFactor) * 100);
    column.within("WoodReductionFactor", reductionPercent, 0, 100);
    set.WoodReductionFactor = (100.0 - reductionPercent) / 100;

    baseLoadColumns(column, set.BaseLoads);
    floorColumns(column, set);
}

// The material of a layer. Without one, as in an older file, or for a roof, it is that of a bare floor.
int floorLayer(const Rows& set, Text column) {
    // Negative values become 0 as well, so the noValue of a roof equals an empty column and a bare
    // floor.
    return isNull(set[column]) ? 0 : std::max(as<int>(set[column]), 0);
}

// A value that is empty in either row counts as unchanged.
bool differ(const Rows& entered, const Rows& designed) {
    // A difference must be greater than the tolerance to count: 2000 lb against 2003 lb is
    // unchanged, 2004 lb is a change. For area loads 0.0694 against 0.0697 psi is unchanged, while
    // 0.0700 is a change.
    constexpr double concentratedLoadTolerance = 3;  // lb
    constexpr double areaLoadTolerance = 0.0005;     // psi
    // These are compared with a tolerance of 0, so the smallest difference counts.
    constexpr const char* choices[] = {
        "FullUnbalancedSnowLoad",   "GluedFlooring",      "RepetitiveMemberIncrease", "WetUse",
        "DeckMaterialIndex",        "DeflectionIndex",    "ApplicationLoadTYPE",      "MemberApplication",
        "CompressionChordAnalysis", "WoodReductionFactor"};

    const auto differsBy = [&](Text column, double tolerance) {
        const Value now = entered[column], then = designed[column];
        return !isNull(now) && !isNull(then) && std::abs(as<double>(now) - as<double>(then)) > tolerance;
    };
    // The ceiling and the topping are not among the choices because an empty value there hides a
    // change. Here empty against 3 is compared as 0 against 3 and counts.
    const auto hasOtherLayer = [&](Text column) {
        return floorLayer(entered, column) != floorLayer(designed, column);
    };
    return differsBy("ConcentratedLoadRequirement", concentratedLoadTolerance) ||
           hasOtherLayer("CeilingMaterialIndex") || hasOtherLayer("ToppingMaterialIndex") ||
           std::ranges::any_of(choices, [&](const char* choice) { return differsBy(choice, 0); }) ||
           std::ranges::any_of(baseLoadNames, [&](const char* load) {
               return differsBy(load, areaLoadTolerance) || differsBy(minimumOf(load), areaLoadTolerance);
           });
}

}  // namespace

// Builds the column name from its parts; limit states design and wind give
// LSD_LoadDurations_WindLoad. The names must stand in the order of the enumerations that index
// them.
std::string durationColumn(DesignMethod method, LoadClass load) {
    constexpr ByMethod<const char*> methods{"ASD", "LSD"};
    constexpr ByLoadClass<const char*> loads{"Dead", "Live", "Snow", "Roof", "Wind", "Earthquake"};
    return std::string(methods[method]) + "_LoadDurations_" + loads[load] + "Load";
}

void SaveProjectInfo(JobFile& job, const JobRecords& records, Copy copy) {
    job.JobDB.file().together([&] {
        Rows row = editOrAdd(job.JobDB, projectQuery(copy), keysOf(records.identity).parameters(),
                             {{"ProjectNumber", records.identity.ProjectNumber}});
        // Writing runs through the same function as reading, which may change its record, so it
        // works on a copy and the caller's records stay as they are.
        JobRecords saved = records;
        projectColumns(Columns::toWrite(row), saved);
        row.update();
    });
}

bool ReadProjectInfo(Services& services, const JobFile& job, const std::string& projectNumber,
                     JobRecords& records) {
    const LoadingFromJobOn loading(services.flags);
    const Rows row = job.JobDB.read(projectQuery(Copy::input), MemberKeys{projectNumber}.parameters());
    if (!row.any()) return false;
    // The row is read into a copy and taken over as a whole, so an error in a column leaves the
    // caller's records untouched.
    JobRecords read = records;
    projectColumns(Columns::toRead(row), read);
    records = std::move(read);
    // False can also mean that the row was read but lacks a name or a city; the records have then
    // been replaced all the same.
    return !records.identity.ProjectName.empty() && !records.identity.CityState.empty();
}

ParameterSetKeys parameterSetOf(const JobRecords& records) {
    return {records.identity.ProjectNumber, records.input.DesignParameterID};
}

void SaveDesignParameters(Services& services, JobFile& job, const ParameterSetKeys& set,
                          const DesignParameterInput& parameters, Copy copy) {
    job.JobDB.file().together([&] {
        Rows row = editOrAddSet(job, set, copy);
        DesignParameterInput saved = parameters;
        parameterColumns(Columns::toWrite(row), saved);
        row.update();
        // The check reads both copies from the file, so it must follow the update. Being in the
        // same transaction, the new values and the reset statuses are kept or lost together.
        if (copy == Copy::input) CheckParameterChange(services, job, set);
    });
}

bool ReadDesignParameters(const JobFile& job, const ParameterSetKeys& set, DesignParameterInput& parameters) {
    const Rows row = job.JobDB.read(setQuery(Copy::input), parametersOf(set));
    if (!row.any()) return false;
    // Reading starts from a fresh set and not from the caller's, which is replaced only after the
    // last column has been read.
    DesignParameterInput read;
    parameterColumns(Columns::toRead(row), read);
    parameters = read;
    return true;
}

// The set is taken by value because an empty ID is replaced by that of the default set.
void NewDesignParameterSet(JobFile& job, ParameterSetKeys set) {
    if (set.DesignParameterID.empty()) set.DesignParameterID = defaultParameterSet;
    job.JobDB.file().together([&] {
        DeleteDesignParameterSet(job, set, Copy::input);
        // With the designed copy gone, a later check has nothing to compare with and resets no
        // truss.
        DeleteDesignParameterSet(job, set, Copy::designed);
        editOrAddSet(job, set, Copy::input).cancel();
    });
}

// Removes the rows found one after another; when there are none, nothing happens.
void DeleteDesignParameterSet(JobFile& job, const ParameterSetKeys& set, Copy copy) {
    for (Rows rows = job.JobDB.edit(setQuery(copy), parametersOf(set)); rows.any(); rows.next())
        rows.remove();
}

// Changes the input copy only and leaves the status alone. A truss without a row is passed over
// silently.
void SetMemberDesignParameter(JobFile& job, const MemberKeys& member, const std::string& setName) {
    Rows row = job.JobDB.edit("qryUserSelFor_TrussIDInfo", member.parameters());
    if (row.any()) change(row, "DesignParameterID", setName);
}

// Answers false only when there is a designed copy but no input copy to compare it with. True does
// not tell whether trusses were reset.
bool CheckParameterChange(Services& services, JobFile& job, const ParameterSetKeys& set) {
    const Rows designed = job.JobDB.read(setQuery(Copy::designed), parametersOf(set));
    // Without a designed copy there is nothing that the entered values could differ from.
    if (!designed.any()) return true;
    const Rows entered = job.JobDB.read(setQuery(Copy::input), parametersOf(set));
    if (!entered.any()) {
        services.messages.ReportMessage(
            "Unable to load valid information from the design table when check for Design Parameter changes.",
            boxOK);
        return false;
    }
    if (differ(entered, designed)) ResetStatusForParameterChange(services, job, set, Members::ofSet);
    return true;
}

// Answers false, with nothing changed, only in ZipvaneMode; otherwise true, even if no truss had
// to be reset.
bool ResetStatusForParameterChange(const Services& services, JobFile& job, const ParameterSetKeys& set,
                                   Members members) {
    if (services.flags.ZipvaneMode) return false;
    job.JobDB.file().together([&] {
        // The query finds the trusses of the whole project; the choice by parameter set is made in
        // the loop.
        Rows rows =
            job.JobDB.edit("qryUpdateStatusForParameterChange", MemberKeys{set.ProjectNumber}.parameters());
        for (; rows.any(); rows.next()) {
            const auto status = static_cast<DesignStatus>(as<int>(rows["MemberStatus"]));
            // A truss that is not designed has nothing to lose, and one that is submitted or
            // further on keeps its status.
            if (status <= DesignStatus::notDesigned || status >= DesignStatus::submitted) continue;
            // For the whole project the ID of the set is not looked at; otherwise a truss must
            // name this set.
            if (members == Members::ofProject ||
                sameText(textOf(rows["DesignParameterID"]), set.DesignParameterID))
                change(rows, "MemberStatus", numberOf(DesignStatus::notDesigned));
        }
        // This runs once after the loop, in the same transaction as the changed statuses, and also
        // when no truss was changed.
        TakeBackMatched(job);
    });
    return true;
}

}  // namespace trelvapi
