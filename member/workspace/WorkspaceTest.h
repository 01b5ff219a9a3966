// For tests of the workspace: a new file is open. Its folder and its type have the id 1; the type is a glued
// floor joist Vek-I 210, 14 in deep, 20 ft long and 16 in apart, under 40 + 15 psf.
#pragma once
#include <gtest/gtest.h>

#include "TreeCommands.h"
#include "member/editing/SpanEdits.h"
#include "member/products/clsSystem.h"
#include "platform/Database.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

constexpr NodeKey rootKey;
constexpr NodeKey folderKey(std::int32_t id) {
    return {NodeKind::folder, id};
}
constexpr NodeKey typeKey(std::int32_t id) {
    return {NodeKind::type, id};
}

class WorkspaceTest : public testing::Test {
protected:
    WorkspaceTest() {
        platform::copyFile(installed("Default.sys"), path);
        workspace.open(path);
    }

    platform::Path installed(const char* name) const {
        return services.application.Path(platform::Folder::commonData) / name;
    }
    clsInput& record() { return workspace.member().record(); }
    bool span(const char* typed) {
        return workspace.edit([typed](Editing member) { enterSpan(member, 1, typed); });
    }
    void rename(NodeKey node, const char* name) {
        workspace.openNode(node);
        renameSelected(workspace, name);
    }
    void copyOf(NodeKey type, const char* name) {
        workspace.openNode(type);
        copyType(workspace);
        renameSelected(workspace, name);
    }
    void newFolder(const char* name) {
        workspace.openNode(rootKey);
        host.texts = {name};
        addFolder(workspace);
    }
    void saveAndReopen() {
        EXPECT_TRUE(workspace.SaveProjectFile());
        EXPECT_TRUE(workspace.open(path));
    }
    void changeFile(const std::string& sql) const { platform::Database::open(path).run({sql}); }

    // "P1 New Folder (M1 New Type*) ", with a star on the shown type.
    std::string tree() {
        std::string all;
        for (const FolderNode& folder : workspace.outline().folders) {
            all += folder.key().text() + " " + folder.name + " (";
            for (const TypeNode& type : folder.types)
                all += (all.ends_with('(') ? "" : ", ") + type.key().text() + " " + type.name +
                       (type.key() == workspace.shownType() ? "*" : "");
            all += ") ";
        }
        return all;
    }

    // The boxes since the last call, with "|" between them.
    std::string told() {
        std::string all;
        for (const auto& box : std::exchange(host.asked, {})) all += (all.empty() ? "" : "|") + box.text;
        return all;
    }

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    Workspace workspace{services, properties};
    const platform::Path path = host.folders / "Mill Street.qzd";
};

}  // namespace selvara
