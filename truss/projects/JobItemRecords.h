// Adding and deleting the items of a job file: its deliveries, areas and trusses. Each change is one
// transaction; a failure throws, and leaves the file as it was.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "truss/jobfiles/MemberIndex.h"
#include "truss/jobfiles/UserInformation.h"
#include "truss/services/Services.h"

namespace trelvapi {

std::vector<std::string> GetTrussMemberIDs(const JobFile& job, const MemberKeys& area);  // from A to Z

// Both functions answer the entry that equals the text, without regard to letter case. Failing that, the
// second one answers the first entry, or an empty text when there is none.
std::optional<std::string> listed(const std::vector<std::string>& entries, platform::Text text);
std::string listedOrFirst(const std::vector<std::string>& entries, platform::Text text);

// Whether the file has the project, delivery, area or truss that the keys name down to that level.
bool hasJobItem(const JobFile& job, const MemberKeys& keys, JobLevel level);

// The indexes of all trusses that have input. The first truss of a new project is there before anything has
// been entered for it.
std::vector<int> trussesWithInput(const JobFile& job);

std::string CreatedDateTimeText(platform::Date now);  // "03/07/2024, 2:05:09 PM"

// A new truss, which may be the first of its delivery or area: these are never made without one.
struct NewJobItem {
    JobLevel level = JobLevel::member;
    MemberKeys keys = {};
    std::string ReleaseDescription = {};
    std::optional<int> Quantity = {};  // none keeps that of the source

    // The truss whose input the new one starts with; 0 for the file's default values.
    int source = 0;
    bool withLoads = false, withShopNotes = false;
};

// Adds the truss, and answers its index. It is not designed.
int AddJobRecords(const Services& services, JobFile& job, const NewJobItem& item,
                  const UserInformationLines& user);

// Deletes the item with every row of every truss in it. Output files stay.
void deleteJobItem(JobFile& job, const MemberKeys& keys, JobLevel level);

}  // namespace trelvapi
