/*
 * Keeps the list of load groups that came, or may have come, from a client, apart from the groups
 * themselves.
 */
#include "GroupOrigins.h"

#include "Columns.h"

namespace trelvapi {

using namespace platform;

std::vector<int> groupsOfOrigin(const JobFile& job, int member, GroupOrigin origin) {
    std::vector<int> groups;
    for (Rows rows = job.JobDB.read("qryClientLoadGroups", ofMember(member)); rows.any(); rows.next()) {
        if (as<int>(rows["Origin"]) == numberOf(origin)) groups.push_back(as<int>(rows["LoadGroup"]));
    }
    return groups;
}

void markClientGroup(JobFile& job, int member, int group) {
    NewRows(job, "ClientLoadGroups", member).add([&](Columns& column) {
        column.store("LoadGroup", group);
        column.store("Origin", numberOf(GroupOrigin::client));
    });
}

// Only the entry in the list goes; the group and its loads stay.
void makeGroupTheUsers(JobFile& job, int member, int group) {
    QueryParameters key = ofMember(member);
    key.emplace_back("Enter LoadGroup", group);
    job.JobDB.run("qryDelClientLoadGroup", key);
}

void addGroupOrigins(Database& file) {
    // A second call must change nothing, or groups that the user has made since would be listed as
    // unknown.
    if (file.hasTable("ClientLoadGroups")) return;
    // The 2 is GroupOrigin::unknown, and DISTINCT lists a number once even if its truss holds it
    // twice.
    file.runScript(
        "CREATE TABLE ClientLoadGroups (MemberTypeIDIndex LONG NOT NULL, LoadGroup LONG, Origin LONG DEFAULT "
        "1);"
        "INSERT OR ABORT INTO ClientLoadGroups SELECT DISTINCT MemberTypeIDIndex, LoadGroup, 2 "
        "FROM LoadGroupSummary");
}

}  // namespace trelvapi
