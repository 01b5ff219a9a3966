/*
 * Fills the hole grid cell by cell, as a user would, and compares all of it as one text. In that
 * text a bar follows each cell and a line break each row, so a change in any column shows up.
 * Refusals are compared by how their messages begin, and holes are also followed through saving,
 * copying and reopening.
 */
#include "HoleEdits.h"

#include "EditingTest.h"

namespace selvara {
namespace {

// Has to follow the order of holeColumns, as the values go to the edit as column numbers.
enum Column { shape, height, width, location, comments };

class HoleRows : public EditingTest {
protected:
    void add(std::vector<std::pair<Column, const char*>> entries) {
        edit(addHole);
        // The new hole is the last row, at HoleCount - 1. A failed assertion ends only this
        // helper, and the test goes on after it.
        for (const auto& [column, typed] : entries)
            ASSERT_EQ(edit(enterHoleCell, member.input().HoleCount() - 1, column, typed), "");
    }
    std::string shown() {
        std::string text;
        for (const auto& cells : holeCells(member)) {
            for (const Cell& cell : cells) text += cell.Text + "|";
            text += "\n";
        }
        return text;
    }
};

TEST_F(HoleRows, AHoleIsEnteredFromLeftToRight) {
    add({{height, "4"}, {location, "5"}, {comments, "Drain"}});
    add({{shape, "Rectangular"}, {height, "6"}, {width, "10"}, {location, "10 6"}});
    saveAndReopen();
    // The round hole has an empty width cell, and "10 6" was read as 10 feet 6 inches.
    EXPECT_EQ(shown(), "Round|4||5'- 0.0\"|Drain|\nRectangular|6|10|10'- 6.0\"||\n");
    EXPECT_FALSE(holeCells(member)[0][width].Editable);

    edit(enterHoleCell, 1, shape, "Square");
    edit(deleteHole, 0);
    // The width went from 10 to 6 with the square shape, and the row moved up when the first was
    // deleted.
    EXPECT_EQ(shown(), "Square|6|6|10'- 6.0\"||\n");
}

TEST_F(HoleRows, APlacedHoleIsChecked) {
    add({{height, "4"}, {location, "5"}});
    add({{shape, "Rectangular"}, {height, "6"}, {width, "10"}, {location, "10"}});
    const std::string before = shown();
    struct Case {
        Column column;
        const char *typed, *refusal;
    };
    // The edited hole is 6 by 10 at 10 feet. The last case moves it to within a foot of the one at
    // 5.
    const Case cases[] = {
        {height, "13", "Hole height exceeds maximum"},
        {height, "", "Zero height not allowed."},
        {width, "22", "Hole width exceeds maximum of 21\"."},
        {location, "19 6", "Hole too close to end of joist."},
        {location, "6", "Adjacent holes too close."},
    };
    for (const Case& c : cases) {
        const std::string told = edit(enterHoleCell, 1, c.column, c.typed);
        EXPECT_TRUE(told.starts_with(c.refusal)) << c.refusal << " but " << told;
        // A refused entry has to leave nothing behind, or the next case would start from other
        // holes.
        EXPECT_EQ(shown(), before);
    }
}

TEST_F(HoleRows, AHoleCanBeEnteredBeforeTheDepthIsChosen) {
    member.input().EndDepth(1, 0);
    // The location comes first, so the later entries are checked while there is no depth. The
    // width must pass without a message.
    add({{shape, "Rectangular"}, {location, "10"}, {height, "6"}, {width, "10"}});
}

TEST_F(HoleRows, CopiesWaitForTheirLocationsUntilTheMemberIsFull) {
    add({{height, "4"}, {location, "5"}});
    // One hole and six clicks: four copies fit, and the last two do nothing.
    for (int click = 0; click < 6; ++click) edit(pasteHole, record().Holes.row(1));
    EXPECT_EQ(member.input().HoleCount(), 5);
    EXPECT_FALSE(canAddHole(member));
    // The other copies still have a height and no location, so this entry is stored unchecked, and
    // it is the design that refuses them.
    EXPECT_EQ(edit(enterHoleCell, 1, location, "8"), "");
    EXPECT_THROW(document.design(), platform::Error);
}

TEST_F(HoleRows, AHoleOfACopiedTypeCanBeMovedBeforeAndAfterItsFirstSave) {
    add({{height, "4"}, {location, "5"}});
    document.MarkID(document.CopyMark("Copy"));
    member.input().applyInput();
    edit(enterHoleCell, 0, location, "6");
    document.save();
    edit(enterHoleCell, 0, location, "7");
    saveAndReopen();
    // The first type is current after reopening, with its hole still at 5 feet. Only the copy has
    // moved, to 7.
    EXPECT_EQ(shown(), "Round|4||5'- 0.0\"||\n");
    document.MarkID(2);
    EXPECT_EQ(shown(), "Round|4||7'- 0.0\"||\n");
}

}  // namespace
}  // namespace selvara
