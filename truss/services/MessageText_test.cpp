/*
 * Adds texts together or puts one into another, and compares the words and the kind that come out
 * with a table of expected results.
 */
#include "MessageText.h"

#include <gtest/gtest.h>

namespace trelvapi {
namespace {

MessageText textOf(const char* words, int id, int type, bool ignore = false) {
    return {words, TextKind{.MessageID = id, .ErrorType = type, .Ignore = ignore}};
}

TEST(MessageText, IsAsGraveAsTheGravestOfItsTexts) {
    // Gravity does not follow the size of the number: 3 outranks 2, 2 outranks 4, and 4 outranks
    // 0. So W (2) joined with H (4) keeps id 2, and H (4) joined with the word (0) keeps id 4.
    const MessageText constraint = textOf("C", 1, 3), warning = textOf("W", 2, 2), remark = textOf("R", 3, 4),
                      hidden = textOf("H", 4, 4, true), word = textOf("a", 5, 0, true);
    struct Case {
        MessageText text;
        const char* words;
        int id, type;
        bool ignore;
    };
    // clang-format off
    const Case cases[] = {
        {remark + warning + constraint,         "RWC",   1, 3, false},
        {constraint + warning + remark,         "CWR",   1, 3, false},
        {warning + hidden + " " + word,         "WH a",  2, 2, false},
        {"1. " + remark + word,                 "1. Ra", 3, 4, false},
        {hidden + word,                         "Ha",    4, 4, true},
        {replaceAll(warning, "W", constraint),  "C",     1, 3, false},
        {replaceAll(word, "a", "b"),            "b",     5, 0, true},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.words);
        EXPECT_EQ(c.text.words, c.words);
        // Ends the test when there is no kind, since the lines below reach into the optional.
        ASSERT_TRUE(c.text.kind);
        EXPECT_EQ(c.text.kind->MessageID, c.id);
        EXPECT_EQ(c.text.kind->ErrorType, c.type);
        EXPECT_EQ(c.text.kind->Ignore, c.ignore);
    }
    EXPECT_FALSE((MessageText("Plain ") + "words").kind);
}

}  // namespace
}  // namespace trelvapi
