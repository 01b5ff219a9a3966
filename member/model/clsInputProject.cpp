/*
 * Finds the copy of a project header that a number stands for. The object itself is the working
 * copy and answers to two numbers; the saved copy and the bookmark are optional members that can
 * be filled, replaced and dropped. HasChanged compares the working copy with one of these, by the
 * entered fields alone.
 */
#include "clsInputProject.h"

#include <tuple>

#include "platform/Error.h"

namespace selvara {
namespace {

bool isWorkingCopy(std::int32_t copy) {
    return copy == workingCopy || copy == currentCopy;
}

// Ids, the edition, the lock and the copy number are left out, so storing or locking a project is
// no change. The tuple holds references and must not outlive the header.
auto entered(const ProjectHeader& header) {
    return std::tie(header.JobNo, header.Project, header.Location, header.Designer, header.BuildingCode,
                    header.ProjectDesc);
}

}  // namespace

ProjectHeader ProjectHeader::Clone(std::int32_t newCopyID) const {
    ProjectHeader clone = *this;
    clone.BuildingCodeEdition.clear();
    clone.CopyID = newCopyID;
    return clone;
}

std::optional<ProjectHeader>& clsInputProject::held(std::int32_t copy) {
    if (copy == savedCopy) return saved;
    if (copy == bookmarkCopy) return bookmark;
    throw platform::Error(platform::errIndex, "There is no such copy of a project.");
}

// The pointer leads into this object: it does not follow when the project is copied or moved, and
// CloseProject ends the life of the other two headers.
ProjectHeader* clsInputProject::InputProject(std::int32_t copy) {
    if (isWorkingCopy(copy)) return this;
    std::optional<ProjectHeader>& header = held(copy);
    return header ? &*header : nullptr;
}

void clsInputProject::InputProject(std::int32_t copy, ProjectHeader header) {
    if (!isWorkingCopy(copy)) held(copy) = std::move(header);
}

void clsInputProject::CloseProject() {
    saved.reset();
    bookmark.reset();
}

bool clsInputProject::HasChanged(bool sinceBookmark) const {
    const std::optional<ProjectHeader>& other = sinceBookmark ? bookmark : saved;
    if (!other) throw platform::Error(platform::errObjectNotSet, "There is no such copy of the project.");
    return entered(*this) != entered(*other);
}

// The building code is set before the clones are taken; otherwise the new project would at once
// differ from them.
clsInputProject NewProjectCopies(std::int32_t buildingCode) {
    clsInputProject project;
    project.BuildingCode = buildingCode;
    project.CopyID = workingCopy;
    project.InputProject(savedCopy, project.Clone(savedCopy));
    project.InputProject(bookmarkCopy, project.Clone(bookmarkCopy));
    return project;
}

}  // namespace selvara
