// The job file in work: one project with its deliveries and trusses. data/truss/job_*.sql describe its
// tables.
#pragma once
#include <set>
#include <string>

#include "cNetDrive.h"
#include "truss/services/QueryDatabase.h"

namespace trelvapi {

inline constexpr char templateProjectNumber[] = "00000";  // the project of the job template

// The project, its parameter sets and its trusses stand twice in the file: as they were entered last, and as
// they were last designed.
enum class Copy { input, designed };

struct JobFile {
    JobFile() = default;
    JobFile(JobFile&&) = default;
    // Assigning another job and destroying this one close the job that was here, as CloseJobDatabase does.
    JobFile& operator=(JobFile&& other) noexcept;
    ~JobFile();

    QueryDatabase JobDB;                // with the program's own queries (JobQueries.cpp)
    std::string JobFileName;            // without its folder
    bool ReadFromDesignedCopy = false;  // where ReadMember last had the choice
    cNetDrive NetDrive;                 // knows its folder
    std::set<int> TrussesMade;          // here, since it was opened; others may add theirs meanwhile
};

// Opens a file that may come from anybody: it is checked as a whole, and no statement of its own ever runs.
// Error 3343 when it is damaged or no job file, and the others of Database::open.
JobFile openJobFile(const platform::Path& path, platform::Use use = {});

// Gives the job back: closes it, and checks it in when it was checked out. Harmless when none is open.
void CloseJobDatabase(JobFile& job);

}  // namespace trelvapi
