/*
 * Adds, finds and deletes the items of a job file, with MasterIndex as the list that gives each
 * truss its index. AddJobRecords lists the truss first, because its input, user, load and note
 * rows are stored under the index that comes of it. deleteJobItem works the other way round: it
 * clears the rows of the listed trusses before it takes them off the list. Both do their writing
 * in one transaction.
 */
#include "JobItemRecords.h"

#include <algorithm>

#include "MemberRows.h"
#include "ParameterSetRows.h"
#include "RowCopies.h"
#include "platform/Dates.h"
#include "platform/Error.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/ReleaseRows.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textTrussNotListed{30069};

// Entries are picked by JobLevel, so they must stand in its order, from the project down to the
// truss.
template <class T>
using ByLevel = FixedTable<T, JobLevel::project, JobLevel::member>;

constexpr ByLevel<const char*> itemQueries{"qryProjectNumbers", "qryNewReleaseNumber", "qryNewAreaName",
                                           "qryNewTrussMemberID"};
constexpr ByLevel<const char*> listDeletions{
    "qryDelTrussIDs_ProjectNbr_MasterIndex", "qryDelTrussIDs_ReleaseNbr_MasterIndex",
    "qryDelTrussIDs_Area_MasterIndex", "qryDelOneTrussID_MasterIndex"};
// Run in addition to the deletion from the list, and only when the whole project goes.
constexpr const char* projectDeletions[] = {"qryDelReleaseNbrs_ReleaseNbr", "qryDelProjectNbr",
                                            "qryDelProjectNbr_Designed", "qryDelDesignParameter_Designed"};

std::string notUpdated(const std::string& table) {
    return "Unable to update '" + table + "' table in Project File.";
}

// An error gets the words of `failure` before its own.
void explained(const std::string& failure, const std::function<void()>& steps) try {
    // Wraps one step, so the user reads which table or truss failed, then the number and words of
    // the error itself.
    steps();
} catch (const Error& error) {
    throw Error(error.number, failure + lineBreak + std::to_string(error.number) + ", " + error.what());
}

// Columns that are not among the values are left to the table's own defaults.
void addRow(JobFile& job, Text table, const QueryParameters& values) {
    Rows rows = job.JobDB.file().table(table);
    rows.add();
    for (const auto& [column, value] : values) rows.set(column, value);
    rows.update();
}

int AddMasterIndexRecord(const Services& services, JobFile& job, const MemberKeys& keys) {
    explained(services.texts.caption(textTrussNotListed), [&] {
        addRow(job, "MasterIndex",
               {{"ProjectNumber", keys.ProjectNumber},
                {"ReleaseNumber", keys.ReleaseNumber},
                {"AreaName", keys.AreaName},
                {"MemberTypeID", keys.MemberTypeID},
                {"MemberStatus", numberOf(DesignStatus::notDesigned)},
                {"Created_DateTime", CreatedDateTimeText(services.host.now())}});
    });
    // The file assigns the index, so it is read back by the names that were just written.
    return MemberTypeIDIndex(job, keys);
}

void AddReleaseInfoRecord(JobFile& job, const NewJobItem& item) {
    explained(notUpdated("ReleaseInfo"), [&] {
        addRow(job, "ReleaseInfo",
               {{"ProjectNumber", item.keys.ProjectNumber},
                {"ReleaseNumber", item.keys.ReleaseNumber},
                {"ReleaseDescription", item.ReleaseDescription}});
    });
}

// The input is the source's as it is stored, without what a design of it has worked out.
void AddTrussIDInfoRecord(JobFile& job, const NewJobItem& item, int member) {
    // These values replace the source's in the copy. A source with a computed camber of 0.5, a
    // price load of 9 and locked bridging gives a truss with noValue in both columns and the lock
    // off.
    QueryParameters values{{"MemberTypeIDIndex", member}, {"BridgingLocationsLocked", false}};
    for (const char* result : {"CamberComputed", "CamberUnit", "PriceLoad", "PricingLength"})
        values.emplace_back(result, noValue);
    if (item.Quantity) values.emplace_back("Quantity", *item.Quantity);

    explained(notUpdated("TrussIDInfo"), [&] {
        const Rows source = job.JobDB.read("qryTrussIDInfo_Update_ALL", ofMember(item.source));
        // Without a source row the truss still gets a row of its own, holding these values and the
        // column defaults.
        if (!source.any()) return addRow(job, "TrussIDInfo", values);
        Rows inputs = job.JobDB.file().table("TrussIDInfo");
        addCopyOfRow(source, inputs, values);
    });
}

}  // namespace

std::vector<std::string> GetTrussMemberIDs(const JobFile& job, const MemberKeys& area) {
    std::vector<std::string> marks = memberTypeIDs(job, area);
    // Sorts by the upper-case form, so "a" comes before "B", but the marks themselves keep their
    // spelling.
    std::ranges::sort(marks, {}, upper);
    return marks;
}

std::optional<std::string> listed(const std::vector<std::string>& entries, Text text) {
    // The answer is the entry as the list spells it: looking for "A" can give "a".
    const auto found = std::ranges::find_if(entries, [&](Text entry) { return sameText(entry, text); });
    return found == entries.end() ? std::nullopt : std::optional(*found);
}

std::string listedOrFirst(const std::vector<std::string>& entries, Text text) {
    // The empty list must be ruled out first, because the argument of value_or is worked out even
    // when a match is found.
    return entries.empty() ? "" : listed(entries, text).value_or(entries.front());
}

bool hasJobItem(const JobFile& job, const MemberKeys& keys, JobLevel level) {
    return job.JobDB.read(itemQueries[level], keys.parameters()).any();
}

std::vector<int> trussesWithInput(const JobFile& job) {
    std::vector<int> members;
    // A span of 0 counts as no input, and so does an empty one, since SQL's comparison with NULL
    // is not true.
    Rows rows = job.JobDB.file().read({"SELECT MemberTypeIDIndex FROM TrussIDInfo WHERE ReferenceSpan <> 0"});
    for (; rows.any(); rows.next()) members.push_back(as<int>(rows[0]));
    return members;
}

std::string CreatedDateTimeText(Date now) {
    return format(now, "mm/dd/yyyy, h:nn:ss AMPM");
}

int AddJobRecords(const Services& services, JobFile& job, const NewJobItem& item,
                  const UserInformationLines& user) {
    int member = 0;
    job.JobDB.file().together([&] {
        member = AddMasterIndexRecord(services, job, item.keys);
        // Only an item at delivery level brings a ReleaseInfo row; a truss added lower down relies
        // on its delivery being there.
        if (item.level == JobLevel::release) AddReleaseInfoRecord(job, item);
        AddTrussIDInfoRecord(job, item, member);
        SaveMemberUserInformation(job, member, user);
        if (item.withLoads) {
            // The groups, their loads and the record of the client's groups go together, under the
            // same new index.
            CopyMemberRows(job, item.source, member, "qryLoadGroups");
            CopyMemberRows(job, item.source, member, "qryLoadGroupLoads_ALL");
            CopyMemberRows(job, item.source, member, "qryClientLoadGroups");
        }
        if (item.withShopNotes) CopyMemberRows(job, item.source, member, "qryShopNotes");
    });
    // Done after the transaction, so a truss whose addition failed is never entered here.
    job.TrussesMade.insert(member);
    return member;
}

void deleteJobItem(JobFile& job, const MemberKeys& keys, JobLevel level) {
    const QueryParameters item = keys.parameters();
    job.JobDB.file().together([&] {
        // The member rows go first: they are found through the list of trusses, which the next
        // statement empties.
        for (Rows members = GetMemberTypeIDIndexList(job, keys, level); members.any(); members.next())
            deleteAllMemberRows(job, as<int>(members["MemberTypeIDIndex"]));
        job.JobDB.run(listDeletions[level], item);
        if (level == JobLevel::release) job.JobDB.run("qryDelReleaseNbrs", item);
        // Leaves only the lambda, so the transaction still ends normally for a delivery, area or
        // truss.
        if (level != JobLevel::project) return;
        for (const char* deletion : projectDeletions) job.JobDB.run(deletion, item);
        DeleteDesignParameterSets(job, keys.ProjectNumber);
    });
}

}  // namespace trelvapi
