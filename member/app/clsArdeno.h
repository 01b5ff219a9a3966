// The document controller of one project window: it stands between the window, what designers enter, and the
// project file.
#pragma once
#include <cstdint>
#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "member/input/clsInputData.h"
#include "member/jobdb/DocumentController.h"
#include "member/jobdb/ProjectFile.h"
#include "member/jobdb/clsMember.h"
#include "member/jobdb/clsProject.h"

namespace selvara {

// The rows of a grid of loads or holes, each with its cells by column.
using GridRows = std::vector<platform::Values>;

// Whether this is a project file that can be opened. An older one is brought up to date, a damaged one
// mended. The user is told why one cannot be used. Who goes on with it takes it opened.
bool isUsable(const platform::Path& file, Services& services, const clsProperties& properties,
              platform::Database* opened = nullptr);

// A folder or type as the tree shows it. A new one has an id below 0, which it keeps as its earlier one when
// a save gives it the id of its row.
struct ListedType {
    std::int32_t id = 0, earlierID = 0;
    std::string name, series;
};
struct ListedFolder {
    std::int32_t id = 0, earlierID = 0;
    std::string name;
    std::vector<ListedType> types{};
};

// Where users read it, a member is a type and a project a folder. Each one that was selected or added is held
// with its edits until the file is closed; nothing but the saves writes. A stored one has the id of its row,
// a new one an id below 0 until it is saved, by which it is still found afterwards.
//
// Several programs may have the file open. What nobody has entered here is what the file held at the last
// look; what was entered waits for a save.
class clsArdeno : private DocumentController {
public:
    clsArdeno(Services& services, clsProperties& properties);

    // ---- The project file

    platform::Path DataSource() const;  // empty when none is open
    // Opens a file and forgets the one before, saved or not. When it is not usable, none is open.
    void DataSource(const platform::Path& path);
    // Goes on in a copy of the file. What is not saved stays so, and after an error all is as before.
    void SaveAs(const platform::Path& newFile);

    // Takes over what other programs have saved since the last look, also with another file in the place of
    // this one, and answers whether there may be something. A member that was changed is read anew when it is
    // selected again, and one that was deleted is selected no more. An error says why this program cannot
    // follow: the file there cannot be used.
    bool look();
    // What the user is to be told of others, a sentence each. Who shows it takes it away.
    std::vector<std::string> News;
    void tell(const std::string& sentence);  // adds it once
    // Tells what others have saved in this project, or for this member, and the user has not seen: before he
    // deletes it.
    void tellUnseen(std::int32_t projectID, std::int32_t memberID);
    bool hasSeen(std::int32_t id) const { return !unseen.contains(id); }
    // Tells of the stored texts that the user has not seen, and that his entries will replace.
    void tellReplaced(const ProjectHeader& seen, const ProjectHeader& stored, const ProjectHeader& entered);

    bool HasChanged() const;                                                // something is not saved
    bool canBeSaved() const { return file.dbConnection().canBeWritten(); }  // in this file
    // These look at the file, and save all that has changed, in one transaction. A project or member is saved
    // wholly or not at all; one that fails doesn't stop the others, still counts as changed, and is named in
    // the error at the end. What another program has saved meanwhile is neither overwritten nor deleted: an
    // entry for such a member is saved as a second one.
    void save();
    void SaveDBProject();  // for clients: the projects only
    void SaveDBInput();    // for clients: the members, with the new projects that they need
    static bool isOfFile(const platform::Error& error);  // the file then takes nothing

    // ---- The selection

    std::int32_t ProjectID() const { return project->id(); }
    void ProjectID(std::int32_t id);  // with no member, unless the project was selected already
    std::int32_t MarkID() const { return member->id(); }
    void MarkID(std::int32_t id);  // with its project
    clsInputData& InputData();     // whose building code becomes that of the program
    clsOutputData& OutputData() { return InputData().OutputData(); }
    IPerformance& Vibration() { return InputData().Vibration(); }
    clsProject& Project() { return project->cursor; }
    clsMember& Member(std::int32_t id = 0);  // 0 is the selected one; Error 5 when it is not held
    // Finds what is held by the id below 0 that it had before it was saved; null when there is none.
    clsProject* FindProject(std::int32_t earlierID);
    clsMember* FindMember(std::int32_t earlierID);

    // All folders with types, in the order of the names and the new ones last, but for what waits for its
    // deletion.
    std::vector<ListedFolder> Folders() const;
    // These count what is not saved yet, too.
    int ProjectCount() const;
    int MarkCount() const;  // in the selected project

    // These add without selecting, and answer the new id. It is beyond the largest one that the caller shows.
    std::int32_t AddProject(std::string name, std::int32_t largestID = 0);
    std::int32_t AddMark(std::string name, std::int32_t largestID = 0);   // to the selected project
    std::int32_t CopyMark(std::string name, std::int32_t largestID = 0);  // the selected member as it is now
    // The next save deletes the project, if it is held; 0 is the selected one. For the member,
    // Member().Deleted(true) does the same.
    void ProjectDelete(std::int32_t id = 0);

    void LoadDBProjectComplete() { InputData().LoadDBProjectComplete(); }
    void LoadDBProjectDiscardChanges() { InputData().LoadDBProjectDiscardChanges(); }
    void LoadDBInputComplete();  // once
    void LoadDBInputDiscardChanges() { InputData().LoadDBInputDiscardChanges(); }

    // Designs the selected member as it was entered, and rates its floor. OutputData() then stands on the
    // product, or on the first of those that were found; of trusses, on the first that deflects no more than
    // it may. An error of the information class says why there is no design. With windows, each load case of
    // a joist or beam is shown in one.
    void design(PreviewWindows* loadCases = nullptr, Overhangs overhangs = Overhangs::plain);
    // Goes to another of the products that were found, counted from 0, with its forces and its floor rating.
    // A truss is designed anew for that; when that fails, no product has results.
    void chooseProduct(int position, PreviewWindows* loadCases = nullptr);

    // ---- What the window's controls and grids hold of the selected member

    void SaveMemberUse(int typeUse);  // a TypeUseIndex; any other number changes nothing
    // Takes the project's name only under its own id, and designer, location and comments only with the flag.
    void SaveProject(const ProjectHeader& entered, bool allFields);
    void SaveAppClass(const MemberValues& entered, float loadDuration);  // a factor, or above 10 a percentage
    void SaveTributary(float feet) { InputData().InputDetail().Tributary = feet; }
    void UpdateGeometry(const MemberValues& entered);
    // These take the place of all loads of one type, "U", "T" or "P", and of all holes. Error 13 for a text
    // in the place of a number, and for an unknown unit or shape; nothing has changed then.
    void UpdateLoads(const GridRows& grid, platform::Text typeCode);
    void UpdateHoles(const GridRows& grid);

    // ---- What counts for the whole job

    void DesignMethod(std::int32_t code);  // begins a new design of each member
    void BuildingCode(std::int32_t code);
    bool carries(std::int16_t loadType) const;  // a member does as a live load, saved or not
    clsProperties& Properties() { return properties; }
    clsSystem& System() { return properties.System(); }
    const clsUser& User() const { return services.user; }

private:
    struct HeldProject {
        clsProject cursor;
        std::shared_ptr<clsInputProject> header;  // the input of its members shares it

        std::int32_t id() const { return cursor.ProjectID(); }
        std::int32_t earlierID() const { return cursor.LastProjectID(); }
        std::string name() const { return "The folder \"" + header->Project + "\""; }
        bool hasChanged() const;  // but for what all projects share
    };
    // The rows of a member as this program read or wrote them last.
    struct StoredMember {
        MemberValues values;
        platform::Grid loads, holes;
        bool operator==(const StoredMember&) const = default;
    };
    struct HeldMember {
        clsMember cursor;
        std::unique_ptr<clsInputData> input;
        StoredMember stored;

        std::int32_t id() const { return cursor.MarkID(); }
        std::int32_t earlierID() const { return cursor.LastSpanID(); }
        std::string name() const { return "The type \"" + input->InputDetail().Mark + "\""; }
        bool hasChanged() const { return input->HasChanged(); }
    };

    // The rows that the file gains by saving this; -1 for one that goes.
    static int growth(const auto& held) { return (held.id() < 1 ? 1 : 0) - (held.cursor.Deleted() ? 1 : 0); }
    static bool isUnsaved(const auto& held) {
        return growth(held) != 0 || (!held.cursor.Deleted() && held.hasChanged());
    }

    const clsMember* currentMember() const override {
        return member == &noMember ? nullptr : &member->cursor;
    }

    void chooseStiffTruss();
    void startAnew();
    void tellOfStrayRows(const std::vector<std::string>& stray) const;
    void openAnotherInItsPlace();
    void requireItsDrive() const;
    void replaceUnknownCode(const platform::Path& former);
    void connect(const platform::Path& path);

    void useDesignMethodOf(const HeldProject& shown);
    void select(HeldProject& nextProject, HeldMember& nextMember);
    void leaveSelection();
    HeldProject& heldProject(std::int32_t id);
    HeldProject newProject(std::int32_t id);
    HeldMember& heldMember(std::int32_t id);
    HeldMember newMember(std::int32_t id, std::unique_ptr<clsInputData> input);
    HeldMember& hold(HeldMember fresh);
    std::int32_t addMember(std::int32_t projectID, std::unique_ptr<clsInputData> input, std::string name,
                           std::int32_t largestID = 0);
    static StoredMember rowsOf(const clsMember& cursor);
    void read(HeldMember& fresh);
    bool jobHasChanged() const;
    void holdAnyProject();

    void follow();
    std::vector<ListedFolder> storedFolders() const;
    void followBuildingCode(std::int32_t stored);
    void moveHeld(std::int32_t buildingCode, bool withRows);
    void move(MemberValues& member, std::int32_t buildingCode) const;
    void followHeaders(const ProjectHeader& job);
    template <class Fields>
    void follow(clsInputProject& header, const ProjectHeader& stored);
    void tellReplaced(const std::string& name, const std::string& text);
    void followMembers();
    bool hasOtherRows(HeldMember& held);
    // No entry waits, and others have changed or deleted it.
    bool isOutdated(const HeldMember& held) const { return !hasSeen(held.id()) && !isUnsaved(held); }
    bool isGone(const HeldMember& held) const;
    void forgetDeleted();

    class Save;
    void forget(const HeldProject& held);
    void forget(const HeldMember& held);
    void forgetMembers(const std::function<bool(const HeldMember&)>& isGone);

    Services& services;
    clsProperties& properties;
    cJetODBC file;
    std::list<HeldProject> projects;
    std::list<HeldMember> members;  // the project of each is held too
    // What the file held at the last look.
    std::optional<platform::FileVersion> version;
    MemberFingerprints fingerprints;
    std::set<std::int32_t> unseen;  // members that others have saved since they were read or told of here
    std::vector<ListedFolder> listed;
    HeldProject noProject;  // selected while there is no other
    HeldMember noMember;
    HeldProject* project = &noProject;
    HeldMember* member = &noMember;
};

}  // namespace selvara
