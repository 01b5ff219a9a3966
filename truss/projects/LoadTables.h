// The load groups of one truss in its job file. Every change is whole, or not made at all.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "LoadRows.h"
#include "truss/jobfiles/JobFile.h"
#include "truss/records/JobIdentity.h"
#include "truss/units/Units.h"

namespace trelvapi {

void deleteLoadGroup(JobFile& job, int member, int group);  // the later ones move up

// A group that is changed here is the user's from then on.
class LoadTables {
public:
    LoadTables(const Units& units, JobFile& job, int member) : units(units), job(job), member(member) {}

    // In the answers of these two, an empty column keeps the default of its field, so that a damaged row can
    // be seen and mended.
    std::vector<LoadGroupSummary> groups() const;
    std::vector<LoadGroupDetail> loads(int group) const;

    // Adding and copying answer the number of the new group, and nothing when there are too many; only adding
    // says so.
    std::optional<int> AddLoadGroup(double spacing, int trussQuantity);  // with one default load
    std::optional<int> CopyLoadGroup(int source);
    void DeleteLoadGroup(int group) { deleteLoadGroup(job, member, group); }
    void storeGroup(const LoadGroupSummary& group);

    // A load is named by its position in loads(), from 0.
    LoadGroupDetail SetDefaultLoadRow(int group, int number, MagnitudeUnits magnitudes) const;
    void addLoad(const LoadGroupDetail& load);
    void storeLoad(int position, const LoadGroupDetail& load);
    void removeLoad(int group, int position);

    // Turns the magnitudes into display units. Nothing may be designed before they are tidied again.
    void ConvertLoadUnits();

    // Numbers the loads of each group from 1, gives an empty group a default load, and turns the magnitudes
    // into internal units.
    void TidyLoadGroups();

private:
    void changeGroup(int group, const std::function<void()>& steps);
    platform::Rows editGroups();
    platform::Rows editLoads(int group);
    platform::Rows editAllLoads();
    std::optional<int> freeGroupNumber() const;
    void tidyGroup(int group);
    void convertMagnitudes(MagnitudeUnits to);

    const Units& units;
    JobFile& job;
    int member;
};

// Both conversions go by a code of LoadUnitsID; one that is no Quantity leaves the value as it is.
double LoadValueToDisplay(const Units& units, double value, int loadUnits);
double LoadValueToInternal(const Units& units, double value, int loadUnits);

// Takes a designed truss back to the status of a new one, and says so, or asks first. Answers False only when
// the user has declined.
bool ResetMemberStatusToNew(Services& services, JobFile& job, const JobIdentity& identity, bool ask);

}  // namespace trelvapi
