// clsArdeno: what other programs save while the file is open here. What nobody has entered here becomes what
// the file holds; what was entered stays until a save.
#include <algorithm>
#include <map>

#include "JobHeaders.h"
#include "clsArdeno.h"
#include "member/model/ClassLoads.h"
#include "member/services/BuildingCodes.h"
#include "platform/Error.h"

namespace selvara {

using platform::as;
using platform::Error;
using platform::textOf;

// Returns true when the file has been followed and the caller has something new to show, false
// when nothing has changed or the file cannot be reached at present.
bool clsArdeno::look() {
    try {
        std::optional<platform::FileVersion> now = file.dbConnection().version();
        // An equal version is not enough: the selected member may still be outdated or gone, and
        // then the rows have to be read all the same.
        if (now && now == version && !isOutdated(*member) && !isGone(*member)) return false;
        if (!now) {
            openAnotherInItsPlace();
            now = file.dbConnection().version();
        }
        // The version was read before the rows. If another program writes in between, the older
        // version is remembered and the next look follows again, so that change is not missed.
        file.dbConnection().readTogether([this] { follow(); });
        // Set only after follow has succeeded: after an error the old version stays, and the next
        // look tries again.
        version = now;
        return true;
    } catch (const Error& error) {
        if (isOfFile(error)) return false;  // work goes on while a drive is gone
        throw Error(
            error.number,
            error.what() + std::string(" \"Save As\" goes on in a copy, with all that you have entered."),
            error.source);
    }
}

// Brings what is held in line with the file. It runs inside a transaction of the caller, look or a
// save, so that its reads fit together. The order counts: the list comes first because Folders
// builds on it, and followMembers must renew the fingerprints before forgetDeleted asks which
// types are gone.
void clsArdeno::follow() {
    listed = storedFolders();
    if (!listed.empty()) {
        // The first folder is enough for the building code and the other job fields, since they
        // are shared by the projects.
        const ProjectHeader job = newProject(listed.front().id).cursor.header();
        followBuildingCode(job.BuildingCode);
        followHeaders(job);
    } else if (members.empty()) {
        return;
    } else if (Folders().empty()) {
        throw Error(platform::errObjectBase, "\"" + DataSource().string() + "\" holds no types any more.",
                    "clsArdeno");
    }
    followMembers();
    // followMembers may have found the selected member in another project, so its project is
    // looked up again by the cursor.
    if (member != &noMember) select(heldProject(member->cursor.ProjectID()), *member);
    forgetDeleted();
}

std::vector<ListedFolder> clsArdeno::storedFolders() const {
    enum FolderColumn { folderID, folderName = 2 };
    enum TypeColumn { typeID, typeName, typeSeries = 4 };
    // A grid is indexed by column first and row second. An empty one has no column 0 whose size
    // could be asked, hence the test.
    const auto rowsOfList = [](const platform::Grid& list) { return list.empty() ? 0 : list[0].size(); };

    std::vector<ListedFolder> all;
    const platform::Grid folders = noProject.cursor.PickList(projectRecord);
    for (std::size_t i = 0; i < rowsOfList(folders); ++i) {
        // The reference stays valid while the types are added, because the next folder is appended
        // only in the next round.
        ListedFolder& folder = all.emplace_back();
        folder.id = as<std::int32_t>(folders[folderID][i]);
        folder.name = textOf(folders[folderName][i]);
        const platform::Grid types = noProject.cursor.PickList(spansRecord, folder.id);
        for (std::size_t k = 0; k < rowsOfList(types); ++k)
            folder.types.push_back({as<std::int32_t>(types[typeID][k]), 0, textOf(types[typeName][k]),
                                    textOf(types[typeSeries][k])});
    }
    return all;
}

// Another program's building code counts here too, unless this user has chosen one that is not saved yet.
void clsArdeno::followBuildingCode(std::int32_t stored) {
    clsInputProject& job = *project->header;
    // Three codes meet here. With saved 1 and stored 2, entered 1 means that nothing was chosen
    // here, and everything moves to 2. Entered 3 is a choice that waits: the rows move to 2, the
    // inputs go on to 3, and the user is told. Entered 2 agrees with the file, so nothing is told.
    const std::int32_t entered = job.BuildingCode, saved = job.InputProject(savedCopy)->BuildingCode;
    if (stored == saved) return;
    // Checked before anything is moved, so that a code that cannot be used leaves the held members
    // as they are.
    if (!properties.canDesignBy(stored))
        throw Error(
            platform::errObjectBase,
            "\"" + DataSource().string() +
                "\" has a building code by now that this version of Selvara™ does not know, or has no "
                "products for.",
            "clsArdeno");
    const std::string name = buildingCode(stored).Name;
    moveHeld(stored, true);
    if (entered == saved)
        return tell("Another program has changed the building code to " + name +
                    ". Your types are designed by it, too, from now on: check their loads.");
    // Without the rows: they have to keep matching the file, which stands on the stored code until
    // the next save.
    moveHeld(entered, false);
    if (entered != stored) tellReplaced("Building code", name);
}

// The rows in the file have moved to the classes of another building code, and what is held follows.
void clsArdeno::moveHeld(std::int32_t buildingCode, bool withRows) {
    for (HeldMember& held : members) {
        for (const int copy : allCopies) move(held.input->InputDetail(copy), buildingCode);
        if (!withRows) continue;
        // The move may set this value, but the file keeps its own. Without putting it back,
        // hasOtherRows would find a difference and take the type for one that another program has
        // changed.
        const std::int16_t duration = held.stored.values.AppLoadDur;  // this column is never written
        move(held.stored.values, buildingCode);
        held.stored.values.AppLoadDur = duration;
    }
}

// The flag is cleared together with the move, as a design under the former code says nothing about
// the new one. A save uses this too, for values that it writes under a new code.
void clsArdeno::move(MemberValues& member, std::int32_t buildingCode) const {
    moveClass(member, properties.System(), buildingCode);
    member.ImpDesignOK = false;
}

void clsArdeno::followHeaders(const ProjectHeader& job) {
    // The job fields are followed once, in the header of the selected project; the own fields
    // follow for each held project that has a row. A project without one keeps what it holds.
    follow<JobFields>(*project->header, job);
    for (HeldProject& held : projects) {
        held.cursor.OpenProject();  // its row may have been missing for a while
        if (held.cursor.isStored()) follow<OwnFields>(*held.header, held.cursor.header());
    }
}

template <class Fields>
void clsArdeno::follow(clsInputProject& header, const ProjectHeader& stored) {
    // A copy, not a reference: Fields::follow changes the saved copy, and the comparison
    // afterwards needs its former texts.
    const ProjectHeader seen = *header.InputProject(savedCopy);
    Fields::follow(header, stored);
    tellReplaced(seen, *header.InputProject(savedCopy), header);
}

void clsArdeno::tellReplaced(const ProjectHeader& seen, const ProjectHeader& stored,
                             const ProjectHeader& entered) {
    // Told only when the file has a new text and the entry differs from it. With "A" seen, "B"
    // stored and "C" entered the user hears of "B"; if "B" was entered as well, there is nothing
    // to tell.
    for (const auto& [name, text] : headerTexts)
        if (stored.*text != seen.*text && entered.*text != stored.*text) tellReplaced(name, stored.*text);
}

void clsArdeno::tellReplaced(const std::string& name, const std::string& text) {
    tell("Another program has entered this meanwhile: " + name + " \"" + text +
         "\". What you have entered takes its place.");
}

void clsArdeno::tell(const std::string& sentence) {
    // A sentence that is already waiting is not added again, so repeated looks do not pile up the
    // same news.
    if (std::ranges::count(News, sentence) == 0) News.push_back(sentence);
}

void clsArdeno::followMembers() {
    MemberFingerprints now = memberFingerprints(file.dbConnection());
    const auto hasChanged = [&](std::int32_t id) {
        const auto before = fingerprints.find(id), after = now.find(id);
        // An id that is missing on one side, a new or a deleted type, counts as changed, and the
        // iterators are compared with end before they are used.
        return before == fingerprints.end() || after == now.end() || before->second != after->second;
    };
    std::erase_if(unseen, [&](std::int32_t id) { return !now.contains(id); });
    // Changed types are first all taken as unseen. The next loop takes back the held ones whose
    // rows still equal what is held, where only the fingerprint differs.
    for (const auto& [id, rows] : now)
        if (hasChanged(id)) unseen.insert(id);
    for (HeldMember& held : members)
        if (hasChanged(held.id()) && !hasOtherRows(held)) unseen.erase(held.id());
    // Last, because hasChanged compares with the former fingerprints. If reading a member throws,
    // they stay, and the difference is found again next time.
    fingerprints = std::move(now);
}

// Reports the unseen types of one project, and the given member wherever it is listed.
void clsArdeno::tellUnseen(std::int32_t projectID, std::int32_t memberID) {
    for (const ListedFolder& folder : listed)
        for (const ListedType& type : folder.types) {
            if (hasSeen(type.id) || (type.id != memberID && folder.id != projectID)) continue;
            const std::string saved = "Another program has saved the type \"" + type.name + "\" meanwhile.";
            const auto held = std::ranges::find(members, type.id, &HeldMember::id);
            // With an entry that waits, the type stays held and unseen, which is what makes the
            // save store it as a second type. Otherwise what is held is dropped, a waiting
            // deletion included, and the id leaves unseen.
            if (held != members.end() && !held->cursor.Deleted() && held->hasChanged()) {
                tell(saved + " Save the project: then what you have entered for it is a second type.");
                continue;
            }
            if (held != members.end()) forget(*held);
            unseen.erase(type.id);
            tell(saved);
        }
}

// Its cursor then stands on the rows as they are now, also in another project.
bool clsArdeno::hasOtherRows(HeldMember& held) {
    held.cursor.OpenMember();
    if (!held.cursor.isStored()) return false;
    // The row may have moved to a project that is not held yet, and later steps look for the owner
    // among the held ones.
    heldProject(held.cursor.ProjectID());
    try {
        return rowsOf(held.cursor) != held.stored;
    } catch (const Error& error) {
        if (isOfFile(error)) throw;
        // Unreadable rows count as different, so they are not taken for what the user has seen.
        return true;  // they cannot be read any more
    }
}

bool clsArdeno::isGone(const HeldMember& held) const {
    // An entry that waits keeps a type from being gone: the next save writes it back into the
    // file.
    return held.id() > 0 && !fingerprints.contains(held.id()) && !held.hasChanged();
}

// What others have deleted goes here, too, but for a member with an entry that waits, and its project.
void clsArdeno::forgetDeleted() {
    // The selection leaves the member before it is removed, and its project stays selected.
    if (isGone(*member)) select(*project, noMember);
    forgetMembers([this](const HeldMember& held) { return isGone(held); });
    for (auto held = projects.begin(); held != projects.end();) {
        // The iterator moves on before forget can remove this element from the list.
        const HeldProject& each = *held++;
        const bool hasMembers = std::ranges::any_of(
            members, [&](const HeldMember& of) { return of.cursor.ProjectID() == each.id(); });
        // A project stays while it is not stored yet, while a member is held in it, or while it
        // has a row.
        if (each.id() < 1 || hasMembers || each.cursor.isStored()) continue;
        if (!OwnFields::areEqual(*each.header, *each.header->InputProject(savedCopy)))
            tell("Another program has deleted the folder \"" + each.header->Project + "\".");
        forget(each);
    }
    if (!Folders().empty()) return;
    // Nothing would be left to show, so waiting deletions are taken back, of projects first and
    // then of members.
    const auto keep = [this](auto& all) {
        for (auto& held : all)
            if (held.cursor.Deleted()) {
                held.cursor.Deleted(false);
                tell(held.name() + " is still there: nothing else is left in the file.");
            }
    };
    keep(projects);
    keep(members);
}

std::vector<ListedFolder> clsArdeno::Folders() const {
    std::vector<ListedFolder> all = listed;
    std::map<std::int32_t, const HeldMember*> heldTypes;
    // Looked up by id, so that a stored type and its held counterpart appear once, not twice.
    for (const HeldMember& held : members) heldTypes[held.id()] = &held;
    for (ListedFolder& folder : all)
        std::erase_if(folder.types, [&](ListedType& type) {
            const auto held = heldTypes.find(type.id);
            if (held == heldTypes.end()) return false;
            type.earlierID = held->second->earlierID();
            // A type with unsaved entries leaves the stored list here and is added again below,
            // with its entered Mark and Series and under the project in which it is held.
            return isUnsaved(*held->second);
        });

    for (const HeldProject& held : projects) {
        auto folder = std::ranges::find(all, held.id(), &ListedFolder::id);
        if (folder == all.end()) folder = all.insert(all.end(), ListedFolder{.id = held.id(), .name = {}});
        folder->earlierID = held.earlierID();
        folder->name = held.header->Project;
        for (const HeldMember& each : members) {
            const clsInput& entered = each.input->InputDetail();
            // The last condition keeps types in the list that are held but no longer in the file.
            if (each.cursor.ProjectID() == held.id() && !each.cursor.Deleted() &&
                (isUnsaved(each) || !fingerprints.contains(each.id())))
                folder->types.push_back({each.id(), each.earlierID(), entered.Mark, entered.Series});
        }
        // Emptied, so that the deleted folder falls out below together with the folders that have
        // no type.
        if (held.cursor.Deleted()) folder->types.clear();
    }
    std::erase_if(all, [](const ListedFolder& folder) { return folder.types.empty(); });
    return all;
}

}  // namespace selvara
