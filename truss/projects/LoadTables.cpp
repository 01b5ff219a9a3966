/*
 * Keeps the load groups of a member and their loads in the rows of a job file: it reads, adds,
 * copies, changes and removes them, and converts their stored magnitudes between display and
 * internal units. The transfer functions pair columns with fields for reading and writing alike.
 * Groups are found by number, single loads by their place in the group's query. Changes to groups
 * and loads run inside the file's together(), which may be entered again from within, as when
 * AddLoadGroup calls addLoad. The ACM of a row tells which units its magnitudes are in, and every
 * conversion relies on it.
 */
#include "LoadTables.h"

#include "RowCopies.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/GroupOrigins.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char defaultComment[] = "DEFAULT";
constexpr const char* magnitudeColumns[] = {"StartLiveLoad", "EndLiveLoad", "StartDeadLoad", "EndDeadLoad"};

// Reads or writes the columns that it is called with, and passes over the empty ones.
struct FilledColumns {
    template <class T>
    void operator()(Text column, T& field) {
        // On reading, a column passed over leaves the field at its default, so a group without a
        // truss quantity counts as 1 truss.
        if (!columns.lacks(column)) columns(column, field);
    }
    Columns columns;
};

void transfer(Columns columns, LoadGroupSummary& group) {
    FilledColumns column{columns};
    column("LoadGroup", group.LoadGroup);
    column("LoadGroupComment", group.LoadGroupComment);
    column("LoadGroupOCSpacing", group.LoadGroupOCSpacing);
    column("LoadGroupLaminationID", group.LoadGroupLaminationID);
    column("LoadGroupTrussQuantity", group.LoadGroupTrussQuantity);
}

// This list serves both directions, so a new field needs a line here to be read and stored. The
// record is not const because reading fills it.
void transfer(Columns columns, LoadGroupDetail& load) {
    FilledColumns column{columns};
    column("LoadGroup", load.LoadGroup);
    column("LoadNumber", load.LoadNumber);
    column("LoadTypeID", load.LoadTypeID);
    column("LoadComment", load.LoadComment);

    column("ReferenceLocationID", load.ReferenceLocationID);
    column("ReferencePointID", load.ReferencePointID);
    column("LoadStartLocation", load.LoadStartLocation);
    column("LoadEndLocation", load.LoadEndLocation);
    column("LoadRepeatDistance", load.LoadRepeatDistance);
    column("LoadingChordID", load.LoadingChordID);
    column("LoadAppliedToID", load.LoadAppliedToID);
    column("LoadOffsetID", load.LoadOffsetID);
    column("AnglefromHorizontal", load.AnglefromHorizontal);
    column("SlottedBraceFlag", load.SlottedBraceFlag);

    column("LoadClassID", load.LoadClassID);
    column("AddReplaceID", load.AddReplaceID);
    column("LoadUnitsID", load.LoadUnitsID);
    // The enum travels as a plain number. On reading, an empty column leaves the number as it was,
    // so a fresh record stays internal; on writing, the cast back changes nothing.
    int magnitudes = numberOf(load.ACM);
    column("ACM", magnitudes);
    load.ACM = MagnitudeUnits{magnitudes};
    column("StartLiveLoad", load.StartLiveLoad);
    column("EndLiveLoad", load.EndLiveLoad);
    column("StartDeadLoad", load.StartDeadLoad);
    column("EndDeadLoad", load.EndDeadLoad);

    column("WsBottomPinFlag", load.WsBottomPinFlag);
    column("WsScreenHeight", load.WsScreenHeight);
    column("WsCenterLineHeight", load.WsCenterLineHeight);
    column("WsHorizontalWindPressure", load.WsHorizontalWindPressure);
    column("WsHorizontalWindPressureOpp", load.WsHorizontalWindPressureOpp);
    column("WsOnCenterPostSpacing", load.WsOnCenterPostSpacing);
    column("WsPostWeight", load.WsPostWeight);
    column("WsScreenWeight", load.WsScreenWeight);
}

template <class Record>
std::vector<Record> readRecords(Rows rows) {
    std::vector<Record> records;
    for (; rows.any(); rows.next()) transfer(Columns::toRead(rows), records.emplace_back());
    return records;
}

// Takes the record by value because transfer wants one it could write to; the caller's stays
// const.
template <class Record>
void storeRecord(Rows& row, Record record) {
    row.edit();
    transfer(Columns::toWrite(row), record);
    row.update();
}

QueryParameters ofGroup(int member, int group) {
    QueryParameters key = ofMember(member);
    key.emplace_back("Enter LoadGroup", group);
    return key;
}

std::pair<Text, Value> numbered(int group) {
    return {"LoadGroup", group};
}

// Group 3 gets "DEFAULT 3". The brackets are needed: without them two character arrays would be
// added, which does not compile.
std::string commentOfNewGroup(int number) {
    return defaultComment + (" " + plain(number));
}

// Removes the rows of the deleted group and moves later groups down by one. With 2 deleted from 1,
// 2, 3, 4, the rows of 3 become 2 and those of 4 become 3. The number is read first, as the row
// may be gone afterwards.
void closeGap(Rows rows, int deleted) {
    for (; rows.any(); rows.next()) {
        const int group = as<int>(rows["LoadGroup"]);
        if (group == deleted) rows.remove();
        if (group > deleted) change(rows, "LoadGroup", group - 1);
    }
}

// How many internal units make one display unit. Lengths, slopes and unknown codes give 1, which
// leaves their magnitudes unchanged.
double factorOf(const Units& units, int loadUnits) {
    const bool isQuantity = loadUnits > lengthUnits && loadUnits < slopeUnits;
    if (!isQuantity) return 1;
    const UnitChoice& unit = units.ActiveUOM.of(Quantity{loadUnits});
    // Only a unit that converts by a factor can be used here. For another kind the error ends the
    // whole conversion under way, not just this row.
    if (unit.Factor.kind != UnitFactor::byFactor)
        throw Error(errOverflow, "The unit \"" + unit.Units + "\" has no factor.");
    return unit.Factor.number;
}

Rows OpenMemberLoadQuery(JobFile& job, const JobIdentity& identity) {
    const MemberKeys keys{identity.ProjectNumber, identity.ReleaseNumber, unusedAreaName,
                          trimmed(identity.MemberTypeID)};
    return job.JobDB.edit("qryMemberStatus", keys.parameters());
}

}  // namespace

std::vector<LoadGroupSummary> LoadTables::groups() const {
    return readRecords<LoadGroupSummary>(job.JobDB.read("qryLoadGroups", ofMember(member)));
}

std::vector<LoadGroupDetail> LoadTables::loads(int group) const {
    return readRecords<LoadGroupDetail>(job.JobDB.read("qryLoadGroupLoads", ofGroup(member, group)));
}

std::optional<int> LoadTables::AddLoadGroup(double spacing, int trussQuantity) {
    const std::optional<int> number = freeGroupNumber();
    if (!number) {
        units.services.messages.ReportMessage(
            "Maximum load group count is set at " + plain(mostStoredGroups) +
                ".  Please remove another load group before trying to create this one.",
            boxOK);
        return {};
    }
    LoadGroupSummary group{*number, commentOfNewGroup(*number), spacing,
                           DefaultListIndex(units.services, "LaminationsForCBO"), trussQuantity};
    job.JobDB.file().together([&] {
        // Loads may still be stored under the number now given out. Left there, they would turn up
        // as loads of the new group.
        for (Rows leftOver = editLoads(*number); leftOver.any(); leftOver.next()) leftOver.remove();
        NewRows(job, "LoadGroupSummary", member).add([&](Columns& row) { transfer(row, group); });
        // A new group starts with one default load, in display units. Through addLoad, this step
        // also runs makeGroupTheUsers for the group.
        addLoad(SetDefaultLoadRow(*number, 1, MagnitudeUnits::display));
    });
    return number;
}

std::optional<int> LoadTables::CopyLoadGroup(int source) {
    const std::optional<int> number = freeGroupNumber();
    Rows group = job.JobDB.read("qryLoadGroups", ofMember(member));
    // Besides testing that the source exists, find puts `group` on its row, the one that is copied
    // below. Both refusals come before anything is written, and without a message.
    if (!number || !group.find({numbered(source)})) return {};

    job.JobDB.file().together([&] {
        const std::pair<Text, Value> commented{"LoadGroupComment", commentOfNewGroup(*number)};
        Rows groups = editGroups(), copies = editLoads(*number);
        addCopyOfRow(group, groups, {numbered(*number), commented});
        for (Rows load = editLoads(source); load.any(); load.next())
            addCopyOfRow(load, copies, {numbered(*number)});
    });
    return number;
}

// Groups, their loads and the client's groups are renumbered together. If one were left out, its
// rows would belong to a neighbouring group from then on.
void deleteLoadGroup(JobFile& job, int member, int group) {
    job.JobDB.file().together([&] {
        for (const char* query : {"qryLoadGroups", "qryLoadGroupLoads_ALL", "qryClientLoadGroups"})
            closeGap(job.JobDB.edit(query, ofMember(member)), group);
    });
}

// The group's number picks the row and is written back with it, so a group cannot be renumbered
// this way.
void LoadTables::storeGroup(const LoadGroupSummary& group) {
    changeGroup(group.LoadGroup, [&] {
        Rows row = editGroups();
        row.find({numbered(group.LoadGroup)});
        storeRecord(row, group);
    });
}

// Places, magnitudes and the other fields not named here stay at 0, false or empty. The
// initialisers must keep the order in which LoadGroupDetail declares its fields.
LoadGroupDetail LoadTables::SetDefaultLoadRow(int group, int number, MagnitudeUnits magnitudes) const {
    const auto defaultOf = [&](Text table) { return DefaultListIndex(units.services, table); };
    return {.LoadGroup = group,
            .LoadNumber = number,
            .LoadTypeID = defaultOf("LoadTypesForCBO"),
            .LoadComment = defaultComment,
            .ReferenceLocationID = defaultOf("LoadReferenceLocationsForCBO"),
            .ReferencePointID = defaultOf("LoadReferencePointsForCBO"),
            .LoadingChordID = defaultOf("LoadingChordForCBO"),
            .LoadAppliedToID = defaultOf("LoadAppliedToForCBO"),
            .LoadOffsetID = defaultOf("LoadOffsetsForCBO"),
            .LoadClassID = defaultOf("LoadClassesForCBO"),
            .AddReplaceID = defaultOf("LoadAddReplaceForCBO"),
            .LoadUnitsID = numberOf(Quantity::force),
            .ACM = magnitudes};
}

void LoadTables::addLoad(const LoadGroupDetail& load) {
    // The lambda owns a copy and is mutable, because transfer needs a record that is not const.
    changeGroup(load.LoadGroup, [&, added = load]() mutable {
        NewRows(job, "LoadGroupDetail", member).add([&](Columns& row) { transfer(row, added); });
    });
}

// `position` is the load's place in the group's query, counted from 0, and not its LoadNumber. The
// group comes from the load itself, so this cannot move a load to another group.
void LoadTables::storeLoad(int position, const LoadGroupDetail& load) {
    changeGroup(load.LoadGroup, [&] {
        Rows row = editLoads(load.LoadGroup);
        row.go(position);
        storeRecord(row, load);
    });
}

// Later loads keep their LoadNumber here, and the group may end up empty. TidyLoadGroups numbers
// the loads anew and gives an empty group a default load.
void LoadTables::removeLoad(int group, int position) {
    changeGroup(group, [&] {
        Rows row = editLoads(group);
        row.go(position);
        row.remove();
    });
}

void LoadTables::ConvertLoadUnits() {
    job.JobDB.file().together([&] { convertMagnitudes(MagnitudeUnits::display); });
}

void LoadTables::TidyLoadGroups() {
    job.JobDB.file().together([&] {
        // Tidying comes before the conversion because it may add default loads in display units,
        // which must become internal as well. groups() returns a list of its own, so the edits do
        // not disturb the loop.
        for (const LoadGroupSummary& group : groups()) tidyGroup(group.LoadGroup);
        convertMagnitudes(MagnitudeUnits::internal);
    });
}

// Runs the steps and then makeGroupTheUsers in the same together(), so a change to a group or its
// loads should go through here.
void LoadTables::changeGroup(int group, const std::function<void()>& steps) {
    job.JobDB.file().together([&] {
        steps();
        makeGroupTheUsers(job, member, group);
    });
}

Rows LoadTables::editGroups() {
    return job.JobDB.edit("qryLoadGroups", ofMember(member));
}

Rows LoadTables::editLoads(int group) {
    return job.JobDB.edit("qryLoadGroupLoads", ofGroup(member, group));
}

Rows LoadTables::editAllLoads() {
    return job.JobDB.edit("qryLoadGroupLoads_ALL", ofMember(member));
}

std::optional<int> LoadTables::freeGroupNumber() const {
    if (std::ssize(groups()) >= mostStoredGroups) return {};
    return NextLoadGroupNumber(job, member);
}

void LoadTables::tidyGroup(int group) {
    Rows load = editLoads(group);
    if (!load.any()) return addLoad(SetDefaultLoadRow(group, 1, MagnitudeUnits::display));
    for (; load.any(); load.next()) {
        const bool isScreen = LoadType{as<int>(load["LoadTypeID"])} == windScreen;
        load.edit();
        // Numbers follow the order of the query: the first row, at position 0, becomes load 1, and
        // gaps left by removed loads close.
        load.set("LoadNumber", load.position() + 1);
        load.set("SlottedBraceFlag", false);
        // A wind screen gets the wind class, whatever class its row held.
        if (isScreen) load.set("LoadClassID", numberOf(LoadClass::wind));
        load.update();
    }
}

// A row that names no units is in internal ones, as it is for a design.
void LoadTables::convertMagnitudes(MagnitudeUnits to) {
    const bool toDisplay = to == MagnitudeUnits::display;
    const auto convert = toDisplay ? LoadValueToDisplay : LoadValueToInternal;
    for (Rows load = editAllLoads(); load.any(); load.next()) {
        const bool isDisplay = as<int>(load["ACM"]) == numberOf(MagnitudeUnits::display);
        // A row already in the wanted units is passed over. Without this a second run would apply
        // the factor twice, and 60 would become 720 with a factor of 1/12.
        if (isDisplay == toDisplay) continue;
        const int loadUnits = as<int>(load["LoadUnitsID"]);
        load.edit();
        for (const char* column : magnitudeColumns) {
            // An empty magnitude stays empty and does not become 0.
            if (!isNull(load[column])) load.set(column, convert(units, as<double>(load[column]), loadUnits));
        }
        // Set in the same edit as the magnitudes, so that a row's units and numbers change
        // together.
        load.set("ACM", numberOf(to));
        load.update();
    }
}

// With a factor of 1/12, an internal 5 is shown as 60, and LoadValueToInternal turns 60 back into
// 5.
double LoadValueToDisplay(const Units& units, double value, int loadUnits) {
    return value / factorOf(units, loadUnits);
}

double LoadValueToInternal(const Units& units, double value, int loadUnits) {
    return value * factorOf(units, loadUnits);
}

// Returns whether the caller may go on; false comes only from a user who declines. A truss that is
// not stored, or whose status is already new or lower, gives true without a message. With `ask`
// off the status is reset at once and the user is told afterwards.
bool ResetMemberStatusToNew(Services& services, JobFile& job, const JobIdentity& identity, bool ask) {
    constexpr int statusNew = numberOf(DesignStatus::notDesigned);
    Rows truss = OpenMemberLoadQuery(job, identity);
    if (!truss.any() || as<int>(truss["MemberStatus"]) <= statusNew) return true;

    constexpr char question[] = "This action will set design status to NEW.\r\n\r\nDo you want to continue?";
    if (ask && services.messages.ReportMessage(question, boxYesNo | boxQuestion) != answerYes) return false;
    change(truss, "MemberStatus", statusNew);
    if (!ask) {
        services.messages.ReportMessage(
            "This action has updated the design status to NEW for the current Member Type ID.", boxOK);
    }
    return true;
}

}  // namespace trelvapi
