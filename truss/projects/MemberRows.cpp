/*
 * Copies or deletes what a truss has across many tables, guided by two lists: what was entered,
 * and what a design has produced. Copying reads each table through its query and adds the rows
 * under the index of the target truss; deleting runs one query for each table. The public
 * functions choose the lists and put the whole work into one transaction.
 */
#include "MemberRows.h"

#include <span>

#include "RowCopies.h"
#include "truss/jobfiles/Columns.h"

namespace trelvapi {

using namespace platform;

namespace {

// A table, with the queries that take the rows of one truss.
struct MemberTable {
    // New rows are added through the table itself; the queries only find or delete existing ones.
    const char* name;
    const char* rowsQuery;
    const char* deleteQuery;
};

// A table listed here is copied and deleted with its truss, but survives deleteDesignRows.
constexpr MemberTable enteredTables[] = {
    {"TrussIDInfo", "qryTrussIDInfo_Update_ALL", "qryDelOneTrussID"},
    {"LoadGroupSummary", "qryLoadGroups", "qryDelLoadSummary_ByType"},
    {"LoadGroupDetail", "qryLoadGroupLoads_ALL", "qryDelLoadGroupDetail_ByType"},
    {"ClientLoadGroups", "qryClientLoadGroups", "qryDelClientLoadGroups"},
    {"ShopNotes", "qryShopNotes", "qryDelShopNotes"},
    {"MemberMemos", "qryMemberMemo_ALL", "qryDelMemberMemos"},
    {"UserInformation", "qryUserInformation", "qryDelUserInformation"},
};

constexpr MemberTable designTables[] = {
    {"TrussIDInfo_Designed", "qryTrussIDInof_Designed_ALL", "qryDelOneTrussID_Designed"},
    {"BridgingDesigns", "qryBridgingLocations", "qryDelBridgingData_ByType"},
    {"ChordDesigns", "qryChordMaterials_DUP", "qryDelChordData_ByType"},
    {"PanelDesigns", "qryPanelDesign_ALL", "qryDelPanelGroups_ByType"},
    {"PanelDesigns_Misc", "qryPanelDesign_Misc_ALL", "qryDelPanelMisc_ByType"},
    {"WebDesigns", "qryWebData", "qryDelWebData_ByType"},
};

// Rows that the target already has stay, and the copies come on top of them. Copying truss 1 to 2
// changes MemberTypeIDIndex from 1 to 2 and keeps the other columns.
void copyRows(JobFile& job, int source, int target, std::span<const MemberTable> tables) {
    const QueryParameters newKey{{"MemberTypeIDIndex", target}};
    for (const MemberTable& table : tables) {
        Rows copies = job.JobDB.file().table(table.name);
        for (Rows row = job.JobDB.read(table.rowsQuery, ofMember(source)); row.any(); row.next())
            addCopyOfRow(row, copies, newKey);
    }
}

void deleteRows(JobFile& job, int member, std::span<const MemberTable> tables) {
    for (const MemberTable& table : tables) job.JobDB.run(table.deleteQuery, ofMember(member));
}

}  // namespace

void copyAllMemberRows(JobFile& job, int source, int target) {
    job.JobDB.file().together([&] {
        copyRows(job, source, target, enteredTables);
        copyRows(job, source, target, designTables);
    });
}

void deleteAllMemberRows(JobFile& job, int member) {
    job.JobDB.file().together([&] {
        deleteRows(job, member, enteredTables);
        deleteRows(job, member, designTables);
    });
}

void deleteDesignRows(JobFile& job, int member) {
    job.JobDB.file().together([&] { deleteRows(job, member, designTables); });
}

}  // namespace trelvapi
