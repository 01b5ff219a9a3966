#include "ProcessHost.h"

#include <gtest/gtest.h>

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

}  // namespace
}  // namespace platform
