/*
 * Checks how fields are cut and how peekLine() and skipLine() work together with field().
 */
#include "FieldReader.h"

#include <gtest/gtest.h>

#include "Error.h"

namespace platform {

TEST(FieldReader, CutsLinesIntoFields) {
    struct Case {
        const char* name;
        const char* text;
        std::vector<std::string> fields;
    };
    // In "a,,\n,b," the comma before the line end and the one before the end of the text each
    // bring one more empty field.
    const Case cases[] = {
        {"blanks around fields", " a b , c\n", {"a b", "c"}},
        {"quotes keep commas and blanks", "\"a, b \" ,\"\"\r\nc", {"a, b ", "", "c"}},
        {"empty fields, also the last one", "a,,\n,b,", {"a", "", "", "", "b", ""}},
        {"a quote that is never closed", "\"a,b", {"a,b"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        FieldReader reader(c.text);
        EXPECT_EQ(reader.fields(static_cast<int>(c.fields.size())), c.fields);
        // The fields are used up, so one more must fail.
        EXPECT_THROW(reader.field(), Error);
    }
}

TEST(FieldReader, LooksAheadOverBlankLines) {
    FieldReader reader("\r\n  \r\n one, 1\r\nskipped, 2\n\n two\n");
    EXPECT_EQ(reader.peekLine(), "one, 1");
    EXPECT_EQ(reader.fields(2), (std::vector<std::string>{"one", "1"}));
    // Reading "1" has already passed its line end, so this drops the whole "skipped, 2" line.
    reader.skipLine();
    EXPECT_EQ(reader.peekLine(), "two");
    EXPECT_EQ(reader.field(), "two");
    EXPECT_EQ(reader.peekLine(), "");
}

}  // namespace platform
