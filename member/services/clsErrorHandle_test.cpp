/*
 * Checks what the user sees and what reaches the log for the various kinds of error numbers. The
 * scripted host records the boxes instead of showing them and has a fixed clock, so whole log
 * lines can be compared, time included. The last two tests cover the log itself, with its two
 * writers and with a log that cannot be opened.
 */
#include "clsErrorHandle.h"

#include <gtest/gtest.h>

#include "modTools.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

using platform::Error;

TEST(ErrorHandler, TellsAndLogsAsTheNumberAsks) {
    // A null text means that no box is expected. Otherwise it need only be part of what is shown,
    // which for known faults is the word within the fixed sentence.
    struct Case {
        std::int32_t number;
        const char *title, *shown;
        bool severe, logged;
    };
    // 34640 is 0x8750 and has the one bit of ownError. 0x9001 has two class bits and -2147221504,
    // which is 0x80040000, has none, so both are treated as unexpected.
    const Case cases[] = {
        // clang-format off
        {0x1001,      "Selvara Warning", "why",       false, false},
        {0x2001,      nullptr,           nullptr,     false, false},
        {0x4001,      "",                "why",       false, false},
        {34640,       "Selvara Error",   "why",       true,  false},
        {13,          "Selvara Error",   " input ",   true,  true },
        {91,          "Selvara Error",   " system ",  true,  true },
        {9,           "Selvara Error",   " loading ", true,  true },
        {482,         "Selvara Error",   " printer ", true,  false},
        {70,          "Selvara Error",   "why",       false, true },
        {0x9001,      "Selvara Error",   "why",       false, true },
        {-2147221504, "Selvara Error",   "why",       false, true },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.number);
        // A new host for each case, so that boxes and log entries do not add up.
        platform::ScriptedHost host;
        clsErrorHandle errors(host);
        EXPECT_EQ(errors.EvaluateError({c.number, "why", "clsProduct.Width"}), c.severe);

        // ASSERT leaves the test here on a wrong count, before asked[0] could be read from an
        // empty list.
        ASSERT_EQ(host.asked.size(), c.shown ? 1 : 0);
        if (c.shown) {
            EXPECT_EQ(host.asked[0].title, c.title);
            EXPECT_NE(host.asked[0].text.find(c.shown), std::string::npos) << host.asked[0].text;
        }
        const platform::Path log = host.folder(platform::Folder::documents) / "Selvara.log";
        ASSERT_EQ(std::filesystem::exists(log), c.logged);
        if (c.logged) {
            EXPECT_EQ(platform::readFile(log), "1/15/2025 12:00: Error: Source = clsProduct.Width Number:" +
                                                   std::to_string(c.number) + " Description: why\r\n");
        }
    }
}

TEST(ErrorHandler, KeepsPrintoutNotes) {
    platform::ScriptedHost host;
    clsErrorHandle errors(host);
    errors.EvaluateError({0x2001, "Bearing is short"});
    // The note gives the whole number in decimal, class bit included: 0x2001 is 8193.
    EXPECT_EQ(errors.printNotes(), std::vector<std::string>{"Error # 8193--Bearing is short"});
}

TEST(ErrorLog, IsAddedToByBothWriters) {
    platform::ScriptedHost host;
    clsErrorHandle(host).logError({70, "first\u2122"}, true);
    LogError(host, {-3, "second", "here"}, " (while printing)", true);
    // The empty source leaves two blanks before "Number". The trademark sign is stored as the
    // single byte 0x99, its place in Windows-1252, and not as UTF-8.
    EXPECT_EQ(platform::readFile(host.folder(platform::Folder::documents) / "Selvara.log"),
              "1/15/2025 12:00: Error: Source =  Number:70 Description: first\x99\r\n"
              "1/15/2025 12:00 (while printing): Error: Source = here Number:-3 Description:second\r\n");
    // The silent entry opened no box, so the one here is the second writer's, with its log line
    // less the line end.
    ASSERT_EQ(host.asked.size(), 1);
    EXPECT_EQ(host.asked[0].text,
              "1/15/2025 12:00 (while printing): Error: Source = here Number:-3 Description:second");
}

TEST(ErrorLog, ThatCannotBeWrittenHidesNoError) {
    platform::ScriptedHost host;
    // A folder under the log's name makes writing the log fail. The user must still be told of the
    // original error, and of nothing else.
    std::filesystem::create_directory(host.folder(platform::Folder::documents) / "Selvara.log");
    EXPECT_FALSE(clsErrorHandle(host).EvaluateError({70, "why"}));
    ASSERT_EQ(host.asked.size(), 1);
    EXPECT_EQ(host.asked[0].text, "why");
}

}  // namespace
}  // namespace selvara
