// The header of a project, in three copies.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "RecordCopy.h"
#include "member/services/DesignMethod.h"
#include "platform/Value.h"

namespace selvara {

struct ProjectHeader {
    std::int32_t ProjID = 0;  // 0 or below until the project file stores it
    std::string JobNo, Project, Location, Designer, ProjectDesc;
    std::int32_t BuildingCode = IBC2009;  // a DesignMethodCode
    std::string BuildingCodeEdition;
    bool Locked = false;
    std::string UserName;
    platform::Date LockDate;
    bool InputComplete = false;  // filled from the project file
    std::int32_t CopyID = 0;

    ProjectHeader Clone(std::int32_t copyID) const;  // without the edition
    bool operator==(const ProjectHeader&) const = default;
};

// Is the working copy, and holds the other two.
class clsInputProject : public ProjectHeader {
public:
    // A number that is no RecordCopy is Error 9. Null when there is no such copy.
    ProjectHeader* InputProject(std::int32_t copy);
    void InputProject(std::int32_t copy, ProjectHeader header);  // the working copy stays as it is
    void CloseProject();                                         // drops the other two

    // Compares with the saved copy, or with the bookmark; Error 91 when it is missing.
    bool HasChanged(bool sinceBookmark = false) const;

private:
    std::optional<ProjectHeader>& held(std::int32_t copy);

    std::optional<ProjectHeader> saved, bookmark;
};

// A new project begins with all three copies.
clsInputProject NewProjectCopies(std::int32_t buildingCode);

}  // namespace selvara
