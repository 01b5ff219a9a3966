#include "ProcessHost.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "Files.h"
#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

TEST(ProcessHost, NamesInAQuestionDoNotSteerTheTerminal) {
    char program[] = "test";
    char* arguments[] = {program};
    ProcessHost host(1, arguments);
    testing::internal::CaptureStdout();
    host.ask(
        "Delete \"\x1B]0;root\x07 5\xC2\xB0 \xC2\x9B"
        "2J\"?\nYes or no",
        boxYesNo);
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "Delete \"]0;root 5\xC2\xB0 2J\"?\nYes or no Yes\n");
}

TEST(ProcessHost, SaysWhereNoTemporaryFilesCanBeKept) {
    char program[] = "test";
    char* arguments[] = {program};
    const ProcessHost host(1, arguments);
    const Path before = host.folder(Folder::temporary);
    ::setenv("TMPDIR", "/nowhere", 1);
    const std::string told = errorTextOf([&] { host.folder(Folder::temporary); });
    ::setenv("TMPDIR", before.c_str(), 1);
    EXPECT_TRUE(told.starts_with("70: No temporary files can be kept in /nowhere: ")) << told;
}

}  // namespace
}  // namespace platform
