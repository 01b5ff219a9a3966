// What a job file itself says about being checked out. It tells who has the job, and keeps nobody out: the
// file's changed name does that.
#pragma once
#include <string>

#include "platform/Database.h"
#include "platform/Host.h"

namespace trelvapi {

struct JobLock {
    std::string LockUser = "Unknown";
    std::string LockTime = "01/01/1900";

    bool operator==(const JobLock&) const = default;
};

// Gives an older file the columns of the lock and the table Recovery, as far as that can be done.
void addCheckOutTables(platform::Database& file);

void WriteLock(platform::Database& file, const platform::Host& host);  // this user, now
JobLock ReadLock(const platform::Database& file);  // the default one when it cannot be read
void ClearLock(platform::Database& file);

// Whether the two files differ at most in what a check-out writes.
bool holdSameJob(const platform::Database& one, const platform::Database& other);

}  // namespace trelvapi
