/*
 * Tests both forms of CheckHoleErrors(): the one that walks all stored holes and the one that
 * judges a single typed value. The fixture holds one member with its geometry, and around() adds
 * the rights of the user, on which the distances and counts depend. Refusals are compared as
 * number and text, where an empty text means that nothing was thrown.
 */
#include <gtest/gtest.h>

#include "clsGeometry.h"
#include "clsInput.h"
#include "member/services/clsUser.h"
#include "platform/Files.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorTextOf;

// Sizes are inches and locations feet, as in HoleRow.
HoleRow round(float diameter, float feet) {
    return {.Shape = roundHole, .Height = diameter, .Location = feet};
}
HoleRow square(float side, float feet) {
    return {.Shape = squareHole, .Height = side, .Width = side, .Location = feet};
}

// A joist of 11.875 in over 12 ft.
struct HoleChecks : testing::Test {
    StringTable texts{platform::installedData() / "Vostrel/Selvara/texts.txt"};
    clsGeometry geometry{texts};
    clsInput input{1};

    // One span of 12 ft puts the supports at 0 and 144 in.
    HoleChecks() { geometry.Span(1, 12); }
    // The web depth of 8.875 in limits the height of a hole. The end depth of 11.875 in limits its
    // width to 1.5 times that, 17.8125 in.
    HoleSurroundings around(std::int32_t permissions) const {
        return {geometry, texts, permissions, 8.875f, 11.875f};
    }
};

TEST_F(HoleChecks, KeepHolesApart) {
    const std::string ok;
    const auto nearEnd = [](const char* inches) {
        return "34640: Hole too close to end of joist.\rDistance must be greater than " +
               std::string(inches) + "\".";
    };
    const std::string nearHole =
        "34640: Adjacent holes too close.\rHoles must be 2 diameters apart based on largest hole.";
    const std::string angular =
        "34640: Too many square and rectangular holes in member.\rMaximum holes per member is 1.";
    const std::string tooMany = "34640: Too many holes in member.\rMaximum holes per member is 3.";
    const std::string tooTall = "33802: Hole height exceeds maximum of  8.875\".";
    const std::string noHeight = "33802: Zero height not allowed.";
    // Four small holes 24 in apart keep all distances, so only their number can be refused: 4 is
    // more than the 3 for sales, but within the 5 for engineers.
    const std::vector<HoleRow> four = {round(1, 2), round(1, 4), round(1, 6), round(1, 8)};
    struct Case {
        const char* name;
        std::vector<HoleRow> holes;
        std::string forSales, forEngineers;
    };
    // The first hole has its centre at 6 in: sales must keep 2 x 4 = 8 in, engineers only 4. The
    // hole at 15 ft is refused for both because 180 in lies past the right end less its distance,
    // 142 or 143 in.
    const Case cases[] = {
        // clang-format off
        {"close to the end",      {round(4, 0.5f)},               nearEnd("8"), ok          },
        {"far enough",            {round(4, 1)},                  ok,           ok          },
        {"close to a larger one", {round(4, 1), round(2, 1.75f)}, nearHole,     ok          },
        {"in any order",          {round(2, 1.75f), round(4, 1)}, nearHole,     ok          },
        {"one square hole",       {square(4, 6)},                 ok,           ok          },
        {"two of them",           {square(4, 4), square(4, 8)},   angular,      ok          },
        {"four holes",            four,                           tooMany,      ok          },
        {"beyond the member",     {round(1, 15)},                 nearEnd("2"), nearEnd("1")},
        {"taller than the web",   {round(9, 6)},                  tooTall,      tooTall     },
        {"without a size",        {round(0, 6)},                  noHeight,     noHeight    },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The input is shared by all cases, so holes of the former case would count in this one.
        input.Holes.DeleteAllHoles();
        for (const HoleRow& hole : c.holes) input.Holes.Append(hole);
        EXPECT_EQ(errorTextOf([&] { input.CheckHoleErrors(around(residentialSales)); }), c.forSales);
        // Adding 0 turns the enumerator into an int, the type of the combined rights beside it.
        // The second value shows that another right does not take the engineer's limits away.
        for (const int rights : {engineer + 0, engineer | glulamOnly})
            EXPECT_EQ(errorTextOf([&] { input.CheckHoleErrors(around(rights)); }), c.forEngineers);
    }
}

TEST_F(HoleChecks, KeepHolesAwayFromInnerSupports) {
    // The overhang shifts the supports to 2, 14 and 26 ft, which makes the one at 14 ft an inner
    // support.
    geometry.OHLeft(2);
    geometry.Span(2, 12);
    input.Holes.Append(round(2, 13.75f));  // 3 in before the support at 14 ft
    EXPECT_EQ(errorTextOf([&] { input.CheckHoleErrors(around(residentialSales)); }),
              "34640: Hole too close to intermediate support. Minimum distance is 4\".");
    // An engineer keeps one diameter, 2 in, so the same 3 in suffice.
    EXPECT_EQ(errorTextOf([&] { input.CheckHoleErrors(around(engineer)); }), "");

    input.Holes.DeleteAllHoles();
    HoleRow rectangle = square(6, 13.25f);  // 9 in before it
    // Half the width and 2 in make 10 in, more than the 9 in there are. The shape still says
    // square, which does not matter because the rules only set round holes apart.
    rectangle.Width = 16;
    input.Holes.Append(rectangle);
    for (const int rights : {engineer + 0, engineer | glulamOnly}) {
        EXPECT_EQ(errorTextOf([&] { input.CheckHoleErrors(around(rights)); }),
                  "34640: Hole too close to intermediate support. Minimum distance is 10\".");
    }
}

TEST_F(HoleChecks, JudgeWhatIsTypedIntoACell) {
    struct Case {
        HoleColumn column;
        platform::Value typed;
        const char* refusal;
    };
    // Text that is no number, and empty text, count as 0 and meet the refusal of a zero size. A
    // width of -1 passes the width rules and is stopped by the one for negative locations. The
    // limit of 17.8125 itself is allowed.
    const Case cases[] = {
        {holeHeightColumn, std::string("8.5"), ""},
        {holeHeightColumn, std::string("9"), "33802: Hole height exceeds maximum of  8.875\"."},
        {holeHeightColumn, std::string("x"), "33802: Zero height not allowed."},
        {holeWidthColumn, std::string("17.8125"), ""},
        {holeWidthColumn, std::string("18"), "33802: Hole width exceeds maximum of 17.8125\"."},
        {holeWidthColumn, std::string(""), "33802: Zero width not allowed."},
        {holeWidthColumn, -1.0, "33872: Location cannot be less than zero."},
        {holeLocationColumn, 6.5, ""},
        {holeLocationColumn, 144.0, "33872: Location must be less than the member length."},
    };
    input.Holes.Append(square(4, 6));
    // The typed value belongs to the current row and column, so both must be set before the call.
    input.CurrentHoleRow = 1;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.refusal);
        input.CurrentHoleCol = c.column;
        EXPECT_EQ(errorTextOf([&] { input.CheckHoleErrors(around(residentialSales), c.typed); }), c.refusal);
        // The value is tried on a copy, so the stored height stays 4 whether or not it was
        // refused.
        EXPECT_EQ(input.Holes.row(1).Height, 4);
    }
}

TEST_F(HoleChecks, ShowTheCellThatFailed) {
    input.Holes.Append(round(4, 6));
    // A width of 20 in exceeds 17.8125 in. At 3 ft the hole still keeps the 6 + 10 = 16 in from
    // the end. It has to, because the distance rules look at all holes from the first cell on and
    // would otherwise fail in row 1.
    input.Holes.Append({.Shape = rectangularHole, .Height = 4, .Width = 20, .Location = 3});
    EXPECT_EQ(platform::errorOf([&] { input.CheckHoleErrors(around(engineer)); }), 33802);
    EXPECT_EQ(input.CurrentHoleRow, 2);
    EXPECT_EQ(input.CurrentHoleCol, holeWidthColumn);
}

}  // namespace
}  // namespace selvara
