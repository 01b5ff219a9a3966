/*
 * Builds the fixed list of statements with which the program reads, edits and deletes the rows of
 * a job file. A Scope pairs a condition with the names of its parameters, a few small builders
 * join it to a table and a query name, and jobQueries collects the results. Callers ask for a
 * query by its name, so even an odd spelling has to stay as it is unless they change with it. The
 * keys never enter the text of a statement: they are given as values for ?1 to ?4.
 */
#include "JobQueries.h"

namespace trelvapi {
namespace {

// Which rows a query takes, and the names under which its caller gives the keys.
struct Scope {
    // The names are parted by "|" and stand in the order of the numbers: in ofSet, "Enter Project
    // Number" is ?1 and "Enter Design Parameter ID" is ?2. An empty text means that the query
    // takes no values.
    const char* parameters;
    // What follows WHERE. The columns stand without a table, so in a join each must belong to one
    // table only, or be the column named by USING; otherwise SQLite refuses the name as ambiguous.
    const char* condition;
};

// The builders always write a WHERE, so taking all rows needs a condition too, and 1 is true for
// each of them.
constexpr Scope wholeFile{"", "1"};
// From here to ofMark each scope adds one key to the one before it: project, delivery, area,
// truss. A number such as ?2 therefore means the same key in all four.
constexpr Scope ofProject{"Enter ProjectNumber", "ProjectNumber = ?1"};
constexpr Scope ofRelease{"Enter ProjectNumber|Enter ReleaseNumber",
                          "ProjectNumber = ?1 AND ReleaseNumber = ?2"};
constexpr Scope ofArea{"Enter ProjectNumber|Enter ReleaseNumber|Enter AreaName",
                       "ProjectNumber = ?1 AND ReleaseNumber = ?2 AND AreaName = ?3"};
constexpr Scope ofMark{"Enter ProjectNumber|Enter ReleaseNumber|Enter AreaName|Enter MemberTypeID",
                       "ProjectNumber = ?1 AND ReleaseNumber = ?2 AND AreaName = ?3 AND MemberTypeID = ?4"};
// The other trusses of the same area: ?4 is the one to leave out. Only rows with a status of 2 or
// more are taken; a row without a status drops out as well, because comparing NULL is never true.
constexpr Scope toMatch{"sProjectNumber|sReleaseNumber|sAreaName|sMemberTypeID",
                        "ProjectNumber = ?1 AND ReleaseNumber = ?2 AND AreaName = ?3 AND MemberTypeID <> ?4 "
                        "AND MemberStatus > 1"};
// The status is fixed in the condition, so the caller gives the project alone.
constexpr Scope submitted{"Enter ProjectNumber", "ProjectNumber = ?1 AND MemberStatus = 7"};

// This has the condition of ofProject, but its parameter is spelled "Project Number" in two words.
// The two scopes cannot be exchanged without changing the callers.
constexpr Scope setsOfProject{"Enter Project Number", "ProjectNumber = ?1"};
constexpr Scope ofSet{"Enter Project Number|Enter Design Parameter ID",
                      "ProjectNumber = ?1 AND DesignParameterID = ?2"};
// Takes the same rows as ofSet, with the keys spelled in the other way.
constexpr Scope usingSet{"Enter ProjectNumber|Enter DesignParameterID", ofSet.condition};

constexpr Scope ofMember{"Enter MemberTypeIDIndex", "MemberTypeIDIndex = ?1"};
constexpr Scope ofChord{"Enter MemberTypeIDIndex|Enter Chord", "MemberTypeIDIndex = ?1 AND Chord = ?2"};
constexpr Scope ofGroup{"Enter MemberTypeIDIndex|Enter LoadGroup",
                        "MemberTypeIDIndex = ?1 AND LoadGroup = ?2"};
// marker borrows these parameter names for a statement of its own, so the truss must stay ?1 and
// the flag ?2.
constexpr Scope withFlag{"Enter MemberTypeIDIndex|Enter StatusFlag",
                         "MemberTypeIDIndex = ?1 AND StatusFlag = ?2"};

// Delivery numbers are texts, and as texts "10" would come before "2"; as integers they stand in
// the order 2, 10. A text that does not begin with a number counts as 0 and comes first, and rowid
// settles the order among equals.
constexpr char byRelease[] = "CAST(ReleaseNumber AS INTEGER), rowid";
// Works only in a query that calls one of its tables m, as those that join MasterIndex do.
constexpr char byMember[] = "m.MemberTypeIDIndex";

// The pieces are joined as they stand, so tables, columns and order must be SQL written in this
// file and never a text from a job or a user. The order defaults to rowid, so that rows come in a
// settled sequence.
StoredQuery select(const char* name, const std::string& columns, const std::string& tables, Scope scope,
                   const char* order = "rowid") {
    return {name, scope.parameters,
            "SELECT " + columns + " FROM " + tables + " WHERE " + scope.condition + " ORDER BY " + order};
}

// The rows of MasterIndex can be edited this way too, as their key is one of their columns.
StoredQuery rows(const char* name, const char* table, Scope scope, const char* order = "rowid") {
    // For example, "qryWebData" becomes "SELECT * FROM WebDesigns WHERE MemberTypeIDIndex = ?1
    // ORDER BY rowid".
    return select(name, "*", table, scope, order);
}

// The rows that can be edited, with the key that this needs as their last column. Leave it out when rows are
// copied by position.
StoredQuery rowsToEdit(const char* name, const char* table, Scope scope, const char* order = "rowid") {
    // The star alone does not bring SQLite's hidden rowid, so it is asked for by name. Being last,
    // it leaves the positions of the table's own columns unchanged.
    return select(name, "*, rowid", table, scope, order);
}

// Shares its scopes with the selects, so a deletion takes just the rows that a select on the same
// table and scope would show.
StoredQuery deletion(const char* name, const std::string& table, Scope scope) {
    return {name, scope.parameters, "DELETE FROM " + table + " WHERE " + scope.condition};
}

// Sets the flag on all rows of the truss in this table, whatever they held before. A deletion with
// the scope withFlag then takes the rows that bear a given flag, so rows stored later under
// another flag stay. OR ABORT overrides any conflict rule declared in the table, so a clash is an
// error and no row is skipped or replaced silently.
StoredQuery marker(const char* name, const std::string& table) {
    return {name, withFlag.parameters,
            "UPDATE OR ABORT " + table + " SET StatusFlag = ?2 WHERE " + ofMember.condition};
}

// A truss's row `t` with the status and the last design of its row `m` in the list of trusses.
StoredQuery trussRecord(const char* name, const std::string& table) {
    // Both tables have a rowid, so that of MasterIndex is renamed to MemberKey to keep the two
    // apart. The join needs a row on both sides: a truss that is in the list but has no row in
    // this table gives no result at all.
    return select(name,
                  "t.*, MemberStatus, LastDesigned_DateTime, LastDesigned_VersionNumber, t.rowid, "
                  "m.rowid AS MemberKey",
                  table + " t JOIN MasterIndex m USING (MemberTypeIDIndex)", ofMark, byMember);
}

}  // namespace

// Makes the whole list anew at each call. Some entries differ only in name, such as
// "qryMemberStatus" and "qryMasterIndexInfo_ALL"; each name is needed by whoever asks for it. A
// test runs every entry on the job template and refuses two names that differ only in case, so a
// table or column renamed there has to be renamed here too.
std::vector<StoredQuery> jobQueries() {
    // A LEFT JOIN keeps trusses that have no row in the second table and leaves those columns
    // NULL, while a plain JOIN drops them. "qryLastRelease" sorts upwards, so the highest number
    // is its last row, not its first. Each deletion names one table. Most tables of a truss know
    // it only by MemberTypeIDIndex, which MasterIndex ties to the four keys, so the index has to
    // be looked up before the truss's row in MasterIndex is deleted.
    return {
        // The file, its project and its deliveries
        rowsToEdit("qryConversion", "Conversion", wholeFile),
        rowsToEdit("qryUserSelFor_ProjectInfo", "ProjectInfo", ofProject),
        rowsToEdit("qryUserSelFor_ProjectInfo_Designed", "ProjectInfo_Designed", ofProject),
        rowsToEdit("qryProjectNumbers", "ProjectInfo", ofProject),
        rows("qryLastProject", "ProjectInfo", wholeFile),
        rowsToEdit("qryReleaseNumbers", "ReleaseInfo", ofProject, byRelease),
        rowsToEdit("qryReleaseDescriptions", "ReleaseInfo", ofRelease),
        rows("qryNewReleaseNumber", "ReleaseInfo", ofRelease),
        rows("qryLastRelease", "ReleaseInfo", ofProject, byRelease),
        rows("qryNewAreaName", "MasterIndex", ofArea),
        select("qryLastArea", "DISTINCT AreaName", "MasterIndex", ofRelease, "AreaName"),

        // Sets of design parameters
        rowsToEdit("qryDesignParameter_Update", "DesignParameterInfo", ofSet),
        rowsToEdit("qryDesignParameter_Designed", "DesignParameterInfo_Designed", ofSet),
        rowsToEdit("qryDesignParameter_Update_ALL", "DesignParameterInfo", ofProject),
        rowsToEdit("qryDesignParameters", "DesignParameterInfo", setsOfProject),
        select("qryDesignParameterIDAssigned", "t.*, t.rowid",
               "TrussIDInfo t JOIN MasterIndex m USING (MemberTypeIDIndex)", usingSet, byMember),
        select("qryUpdateStatusForParameterChange",
               "DesignParameterID, MemberStatus, ReleaseNumber, MemberTypeID, m.MemberTypeIDIndex",
               "MasterIndex m LEFT JOIN TrussIDInfo USING (MemberTypeIDIndex)", ofProject, byMember),

        // The list of trusses
        rows("qryMemberStatus", "MasterIndex", ofMark),
        rows("qryForMemberStatusGivenIndex", "MasterIndex", ofMember),
        rows("qryMasterIndexInfo_ALL", "MasterIndex", ofMark),
        rows("qryNewTrussMemberID", "MasterIndex", ofMark),
        rows("qryGetTrussIDIndexesByProject", "MasterIndex", ofProject),
        rows("qryGetTrussIDIndexesByRelease", "MasterIndex", ofRelease),
        rows("qryGetTrussIDIndexesByAreaName", "MasterIndex", ofArea),
        rows("qryGetTrussIDIndexesByTrussID", "MasterIndex", ofMark),
        rows("qryMemberStatusAssign_ReleaseNumber", "MasterIndex", ofRelease),
        rows("qryTrussMemberIDs", "MasterIndex", ofArea),
        rows("qryLastMemberTypeID", "MasterIndex", ofArea),
        rows("qryTrussMemberIDsForMatching", "MasterIndex", toMatch),
        rows("qrySubmittedDesignByProject", "MasterIndex", submitted),
        select("qryGetTrussIDsForDefaultsGrid",
               "Quantity, MemberTypeID, Series, Profile, Left_TrussDepth, RidgeDepth, Right_TrussDepth, "
               "MemberStatus, PricingLength, PriceLoad, Submited_DateTime, m.MemberTypeIDIndex",
               "MasterIndex m LEFT JOIN TrussIDInfo_Designed USING (MemberTypeIDIndex)", ofRelease, byMember),
        select("qryGetTrussDataForPontavo", "d.*, m.MemberTypeID, m.MemberStatus",
               "MasterIndex m JOIN TrussIDInfo_Designed d USING (MemberTypeIDIndex)", ofRelease, byMember),

        // One truss
        trussRecord("qryUserSelFor_TrussIDInfo", "TrussIDInfo"),
        trussRecord("qryUserSelFor_TrussIDInfo_Designed", "TrussIDInfo_Designed"),
        rows("qryTrussIDInfo_Update_ALL", "TrussIDInfo", ofMember),
        rows("qryTrussIDInof_Designed_ALL", "TrussIDInfo_Designed", ofMember),
        rowsToEdit("qryShopNotes", "ShopNotes", ofMember),
        rowsToEdit("qryUserInformation", "UserInformation", ofMember),
        rows("qryMemberMemo_ALL", "MemberMemos", ofMember),
        rowsToEdit("qryLoadGroups", "LoadGroupSummary", ofMember, "LoadGroup, rowid"),
        rowsToEdit("qryClientLoadGroups", "ClientLoadGroups", ofMember),
        rowsToEdit("qryLoadGroupLoads", "LoadGroupDetail", ofGroup),
        rowsToEdit("qryLoadGroupLoads_ALL", "LoadGroupDetail", ofMember),

        // Its design
        rows("qryPanelGroups", "PanelDesigns", ofChord),
        rows("qryPanelDesign_ALL", "PanelDesigns", ofMember),
        rows("qryPanelMisc", "PanelDesigns_Misc", ofMember),
        rows("qryPanelDesign_Misc_ALL", "PanelDesigns_Misc", ofMember),
        rows("qryBridgingLocations", "BridgingDesigns", ofMember),
        rows("qryWebData", "WebDesigns", ofMember),
        rows("qryChordData", "ChordDesigns", ofChord),
        rows("qryChordMaterials_DUP", "ChordDesigns", ofMember),

        // Replacing that design
        marker("qryBridgingMarker", "BridgingDesigns"),
        marker("qryPanelMarker", "PanelDesigns"),
        marker("qryPanelMarkerMisc", "PanelDesigns_Misc"),
        marker("qryWebMarker", "WebDesigns"),
        marker("qryChordMarker", "ChordDesigns"),
        deletion("qryDelMarkedBridgingData", "BridgingDesigns", withFlag),
        deletion("qryDelMarkedPanelData", "PanelDesigns", withFlag),
        deletion("qryDelMarkedPanelDataMisc", "PanelDesigns_Misc", withFlag),
        deletion("qryDelMarkedWebData", "WebDesigns", withFlag),
        deletion("qryDelMarkedChordData", "ChordDesigns", withFlag),

        // Deleting the rows of one truss
        deletion("qryDelPanelGroups_ByType", "PanelDesigns", ofMember),
        deletion("qryDelPanelMisc_ByType", "PanelDesigns_Misc", ofMember),
        deletion("qryDelBridgingData_ByType", "BridgingDesigns", ofMember),
        deletion("qryDelWebData_ByType", "WebDesigns", ofMember),
        deletion("qryDelChordData_ByType", "ChordDesigns", ofMember),
        deletion("qryDelOneTrussID", "TrussIDInfo", ofMember),
        deletion("qryDelOneTrussID_Designed", "TrussIDInfo_Designed", ofMember),
        deletion("qryDelLoadGroupDetail_ByType", "LoadGroupDetail", ofMember),
        deletion("qryDelLoadSummary_ByType", "LoadGroupSummary", ofMember),
        deletion("qryDelClientLoadGroups", "ClientLoadGroups", ofMember),
        deletion("qryDelClientLoadGroup", "ClientLoadGroups", ofGroup),
        deletion("qryDelMemberMemos", "MemberMemos", ofMember),
        deletion("qryDelShopNotes", "ShopNotes", ofMember),
        deletion("qryDelUserInformation", "UserInformation", ofMember),

        // Deleting trusses from the list, deliveries and projects
        deletion("qryDelOneTrussID_MasterIndex", "MasterIndex", ofMark),
        deletion("qryDelTrussIDs_Area_MasterIndex", "MasterIndex", ofArea),
        deletion("qryDelTrussIDs_ReleaseNbr_MasterIndex", "MasterIndex", ofRelease),
        deletion("qryDelTrussIDs_ProjectNbr_MasterIndex", "MasterIndex", ofProject),
        deletion("qryDelReleaseNbrs", "ReleaseInfo", ofRelease),
        deletion("qryDelReleaseNbrs_ReleaseNbr", "ReleaseInfo",
                 ofProject),  // all, whatever its name suggests
        deletion("qryDelProjectNbr", "ProjectInfo", ofProject),
        deletion("qryDelProjectNbr_Designed", "ProjectInfo_Designed", ofProject),
        deletion("qryDelDesignParameter_Update", "DesignParameterInfo", ofProject),
        deletion("qryDelDesignParameter_Designed", "DesignParameterInfo_Designed", ofProject),
    };
}

}  // namespace trelvapi
