// The benchmark store: members as they were put in, as rows of "Vostrel/Selvara/Benchmark.mdb" in the user's
// documents. An empty store is installed with the data files; whoever wants to use it copies it there.
#pragma once
#include "Member.h"
#include "platform/Database.h"
#include "platform/Files.h"
#include "platform/Host.h"

namespace mirevo {

class cBenchmarkDB {
public:
    cBenchmarkDB(const platform::Host& host, Member& member);

    // Both do nothing without the store's file. Any other failure is raised, and leaves no part of a member
    // there.
    void Save();
    // Adds the loads and products to those that the member has. Does nothing when there is no such member.
    void Read(std::int32_t memberID);

    // The value as the type with this code; Null for an unknown one.
    static platform::Value CFmt(const platform::Value& value, std::int16_t type);

private:
    platform::Path file;
    Member& member;
};

}  // namespace mirevo
