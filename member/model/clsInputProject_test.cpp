/*
 * Takes one project through edits, a save and closing, and checks after each step what HasChanged
 * tells about the saved copy, which is number 2, and the bookmark, number 3.
 */
#include "clsInputProject.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

TEST(ProjectHeader, ComparesWithItsSavedCopyAndItsBookmark) {
    clsInputProject project = NewProjectCopies(IBC2021);
    EXPECT_EQ(project.InputProject(-1), &project);
    EXPECT_EQ(project.InputProject(3)->CopyID, 3);
    EXPECT_EQ(project.InputProject(2)->BuildingCode, IBC2021);

    project.Project = "house";
    project.BuildingCodeEdition = "2021";
    EXPECT_TRUE(project.HasChanged());
    // Only the saved copy is renewed, so the bookmark still lacks the name "house".
    project.InputProject(2, project.Clone(2));
    EXPECT_FALSE(project.HasChanged());
    EXPECT_TRUE(project.HasChanged(true));
    // Neither the id nor the edition is an entered field.
    project.ProjID = 4;
    project.BuildingCodeEdition = "2024";
    EXPECT_FALSE(project.HasChanged());
    project.Project = "House";
    EXPECT_TRUE(project.HasChanged());

    project.CloseProject();
    EXPECT_EQ(project.InputProject(2), nullptr);
    EXPECT_EQ(platform::errorOf([&] { project.HasChanged(); }), platform::errObjectNotSet);
    EXPECT_EQ(platform::errorOf([&] { project.InputProject(4); }), platform::errIndex);
}

}  // namespace
}  // namespace selvara
