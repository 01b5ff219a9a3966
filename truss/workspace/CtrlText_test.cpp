/*
 * Tests the rules for keys and for whole texts through the two functions that the boxes use. Keys
 * run through a table of cases under the default limits of 50 characters and 7 lines, where a
 * broken limit beeps instead of showing a message. Whole texts are joined again with "|", so that
 * one string shows both the content and the number of the lines.
 */
#include "CtrlText.h"

#include "truss/testing/DialogTest.h"

namespace trelvapi {
namespace {

using LineRules = DialogTest;

TEST_F(LineRules, AKeyThatWouldBreakALimitIsRefused) {
    // nearlyFull has 49 characters, but "é" takes two bytes in UTF-8. A limit that counted bytes
    // would find 50 and refuse the next key.
    const std::string full(50, 'x'), nearlyFull = "é" + std::string(48, 'x'),
                                     blank = "Blank lines are not allowed";
    struct Case {
        const char* name;
        std::string text;
        int caret, selected;
        char key;
        bool passes;
        // The message expected. A refused case that leaves it empty expects a beep instead.
        std::string said = {};
    };
    // The carets count from 0 and include the breaks: the six lines of the first case are 11
    // characters long, so 11 is the end of the text. In the two cases with "abc\r\n", 4 lies
    // between the carriage return and the line feed, and 5 at the start of the full line.
    const Case cases[] = {
        // clang-format off
        {"a seventh line",                    "1\n2\n3\n4\n5\n6",   11,                               0,                   '\r',                           true           },
        {"an eighth line",                    "1\n2\n3\n4\n5\n6\n", 12,                               0,                   '\r',                           false          },
        {"the Enter that makes a blank line", "a\n",                2,                                0,                   '\r',                           true           },
        {"the Enter after it",                "a\n \n",             4,                                0,                   '\r',                           false,           blank},
        {"a 50th character",                                   nearlyFull,                                      3,                          0,       'a',           true                },
        {"a 51st",                                   full,                                                3,                                          0,             'a', false},
        {"the same over a selection",                                   full,                             3,                       1,             'a',                    true                                   },
        {"Backspace",                                   full,                                             3,                                       0,             '\b',    true},
        {"within the break before a full line",                                   "abc\r\n" + full,                   4, 0, 'a',                              true                                                                          },
        {"behind that break",                                   "abc\r\n" + full,                                     5,                   0, 'a',            false},
        {"the separator",                                   "abc",                                         0,                                  3,            '|',        false                                                           },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The host is shared by the cases, so the count must start anew for each.
        host.beeps = 0;
        EXPECT_EQ(CheckTextKey(services, {c.text, c.caret, c.selected}, c.key), c.passes);
        EXPECT_EQ(said(), c.said);
        // The condition counts as 1 or 0: a refusal without a message beeps exactly once, and a
        // key that passes or is answered by a message does not beep.
        EXPECT_EQ(host.beeps, !c.passes && c.said.empty());
    }
}

TEST_F(LineRules, APastedTextKeepsSevenLinesAndNoSeparator) {
    // Two lines are padded to seven, hence the six separators in the result. The one typed inside
    // "a|x" is gone and does not split the line.
    EXPECT_EQ(JoinUserInformation(TextBoxToLines(services, "a|x\r\nb\n")), "ax|b|||||");
    // The break after the seventh line would make an eighth, empty one, which is dropped before
    // the lines are counted.
    EXPECT_EQ(JoinUserInformation(TextBoxToLines(services, "1\n2\n3\n4\n5\n6\n7\n")), "1|2|3|4|5|6|7");
    EXPECT_EQ(said(), "");
    EXPECT_EQ(JoinUserInformation(TextBoxToLines(services, "1\n2\n3\n4\n5\n6\n7\n8\n9")), "1|2|3|4|5|6|7");
    EXPECT_EQ(said(), "7 lines maximum");
}

}  // namespace
}  // namespace trelvapi
