/*
 * Drives the page as a user would, by typing, clicking, picking and pressing keys, then checks
 * what the boxes show, where the focus is and what the member's record holds. The tests of the
 * picture write to the record directly instead and have the window display again before each grab.
 * They find a support by comparing two pictures that differ in that support alone, so they need no
 * fixed coordinates and allow a few pixels of tolerance.
 */
#include "SpansPage.h"

#include "PageTest.h"
#include "member/editing/KindEdits.h"

namespace selvara {
namespace {

constexpr const char *span1 = "txtInput(9)", *span2 = "txtInput(10)", *span3 = "txtInput(11)";
constexpr const char* leftOverhang = "txtInput(14)";

class SpansPageTest : public PageTest<SpansPage> {
protected:
    void become(Kind kind) {
        workspace.edit([&](Editing member) { chooseKind(member, kind); });
    }

    QImage picture() {
        window.display();
        return find("picMember").grab().toImage();
    }

    // The place of a support in the picture: there two kinds of it differ.
    QRect sign(MemberEnd end) {
        // Between the two pictures nothing but this support's kind changes, so a differing pixel
        // belongs to its sign. The record is left with a wall at this end.
        record().SType[end] = steelSupport;
        const QImage steel = picture();
        record().SType[end] = wallSupport;
        const QImage wall = picture();
        // A null rectangle united with a pixel is that pixel, so the place grows to the smallest
        // rectangle around the differences. It stays empty if the pictures are alike.
        QRect place;
        for (int y = 0; y < wall.height(); ++y)
            for (int x = 0; x < wall.width(); ++x)
                if (wall.pixel(x, y) != steel.pixel(x, y)) place |= QRect(x, y, 1, 1);
        return place;
    }
};

TEST_F(SpansPageTest, ShowsTheLengthsAsTheRecordTookThem) {
    // The x costs the one beep, and the rest reads as 12 feet 6 inches.
    enter(span1, "x12 6");
    EXPECT_EQ(host.beeps, 1);
    EXPECT_EQ(text(span1), "12'- 6.0\"");

    enter(span1, "12-6");
    EXPECT_EQ(text(span1), "12'- 6.0\"");

    // With no second span entered yet, a length for the third moves up to the second, where 1 foot
    // is raised to 2.
    enter(span3, "1");
    EXPECT_EQ(text(span2), "2'- 0.0\"");
    EXPECT_EQ(text(span3), "");

    // The first span can't be emptied: the focus stays in its box, the diagram highlights it and
    // the record keeps 12.5 feet.
    enter(span1, "0");
    EXPECT_EQ(focus(), span1);
    EXPECT_EQ(find<MemberDiagram>("picMember").highlighted(), 1);
    EXPECT_EQ(record().Span[1], 12.5f);
}

TEST_F(SpansPageTest, NoKeyIsDroppedThatMakesAnotherLength) {
    // Each of these texts stays as it was typed and costs one question, three in all, and Escape
    // leaves the 20 feet that the record had.
    for (const char* typed : {"16,5", "7 3 8", "18in"}) {
        enter(span1, typed);
        EXPECT_EQ(text(span1), typed);
        press(Qt::Key_Escape);
        EXPECT_EQ(record().Span[1], 20) << typed;
    }
    EXPECT_EQ(host.asked.size(), 3u);
}

TEST_F(SpansPageTest, EnterGoesFromTheFeetToTheInchesAndThenOn) {
    click(span1);
    // The first Enter only selects the inches, so the 6 replaces them and makes 20.5 feet of 20.
    // The second Enter moves on to the next span.
    press(Qt::Key_Return);
    EXPECT_EQ(find<LengthBox>(span1).selectedText(), "0.0\"");
    type("6");
    press(Qt::Key_Return);
    EXPECT_EQ(record().Span[1], 20.5f);
    EXPECT_EQ(focus(), span2);

    type("9");
    press(Qt::Key_Return);
    EXPECT_EQ(record().Span[2], 9);
    EXPECT_EQ(focus(), span3);

    click(span1);
    // Deleting two characters from the start takes the 20 out of 20'- 6.0", so that new feet can
    // be typed in front of the old inches.
    press(Qt::Key_Home);
    for (int digit = 0; digit < 2; ++digit) press(Qt::Key_Delete);
    type("11'");
    press(Qt::Key_Return);
    EXPECT_EQ(record().Span[1], 20.5f);  // 11 feet are not the whole length yet
    type("6");
    press(Qt::Key_Return);
    EXPECT_EQ(record().Span[1], 11.5f);
}

TEST_F(SpansPageTest, ALengthThatALoadNeedsComesBackAndWaitsForTheRightOne) {
    workspace.edit([](Editing member) {
        // The load starts at 11 feet, which is beyond a span of 5 feet but within one of 16. That
        // is why only the first entry leads to a question.
        member.input().AppendLoad({.TypeCode = "P", .StartingLL = 900, .StartLocation = 11}, 1);
    });
    // Cancelling brings back the 20 feet and keeps the focus in the box, so the next typing
    // replaces the length.
    host.answers = {platform::answerCancel};
    enter(span1, "5");
    EXPECT_EQ(host.asked.size(), 1u);
    EXPECT_EQ(text(span1), "20'- 0.0\"");
    EXPECT_EQ(focus(), span1);
    type("16");
    press(Qt::Key_Return);
    EXPECT_EQ(host.asked.size(), 1u);
    EXPECT_EQ(record().Span[1], 16);
    EXPECT_EQ(record().Loading.Count(), 1);
}

TEST_F(SpansPageTest, PlusAndMinusFillAndEmptyALength) {
    EXPECT_FALSE(isShown("cboInput(26)"));
    click("imgPlusMinus(2)");
    EXPECT_EQ(text(span2), "20'- 0.0\"");
    EXPECT_EQ(focus(), span2);
    pick("cboInput(26)", "Steel");
    EXPECT_EQ(record().SType[3], steelSupport);
    click("imgPlusMinus(2)");
    EXPECT_EQ(record().Span[2], 0);

    // The 3 is typed without Enter, so the click comes while the entry is still open. It must
    // leave the 3 feet in the record and not take the new overhang away at once.
    type(leftOverhang, "3");
    click("imgPlusMinus(0)");  // which was a plus when it was clicked
    EXPECT_EQ(record().OHLeft, 3);
}

TEST_F(SpansPageTest, ShowsWhatTheKindOfMemberHas) {
    EXPECT_FALSE(isShown("cboInput(5)"));
    EXPECT_FALSE(isShown("cboInput(8)"));
    become(Kind::beam);
    enter("cboInput(5)", "96");
    // "At Supports" is stored as -1 in the field that otherwise holds a length.
    pick("cboInput(4)", "At Supports");
    EXPECT_EQ(text("cboInput(5)"), "96.0");
    EXPECT_EQ(record().UnBracedTop, -1);

    enter(leftOverhang, "2");
    EXPECT_FALSE(isShown("cboInput(31)")) << "it rests on its support there";
    EXPECT_TRUE(isShown("cboInput(32)"));
    pick("cboInput(32)", "Flush");
    EXPECT_TRUE(text("lblKindOfSpan").ends_with("the face of one that the member meets flush."));
    pick("cboInput(32)", "Bottom");
    EXPECT_EQ(text("lblKindOfSpan"), "Spans are measured from center to center of the supports.");

    become(Kind::parallelTruss);
    EXPECT_EQ(text("lblKindOfSpan"), "Clear span: measured between the faces of the supports.");
    EXPECT_FALSE(isShown(span2));
    EXPECT_FALSE(find("cboInput(4)").isEnabled());
    // On a truss the support under an overhang can be chosen only once the bearing is the bottom
    // chord.
    enter(leftOverhang, "2");
    EXPECT_FALSE(isShown("cboInput(23)"));
    pick("cboInput(31)", "Bottom Chord");
    EXPECT_TRUE(isShown("cboInput(23)"));

    workspace.edit(chooseRoof);
    enter("cboInput(8)", "3.5");
    EXPECT_EQ(record().Slope, 3.5f);
}

TEST_F(SpansPageTest, ASupportReachesTheChordOfATrussThatBearsOnIt) {
    become(Kind::parallelTruss);
    for (const MemberEnd end : {leftEnd, rightEnd}) {
        // A reference into the record, so that assigning to it changes the member that the next
        // picture shows.
        float& overhang = end == leftEnd ? record().OHLeft : record().OHRight;
        for (const std::int16_t chord : {0, 3}) {
            record().BearingLocation = chord;
            overhang = 0;
            // The top of the support without an overhang is the yardstick. Overhangs of 0.5, 2 and
            // 5 feet may move it by 2 pixels at most.
            const int without = sign(end).top();
            for (const float feet : {0.5f, 2.0f, 5.0f}) {
                overhang = feet;
                EXPECT_NEAR(sign(end).top(), without, 2) << chord << " at " << end << ", " << feet << " ft";
            }
        }
        overhang = 0;
    }
}

// The marks at both ends of its length reach lowest in the picture.
TEST_F(SpansPageTest, TheLengthOfASpanIsDrawnBetweenThePlacesThatThePageNames) {
    // Searches the left half from the last row but one upwards for a pixel unlike the ground,
    // which is sampled at the left edge of that row. The first hit is the left mark; 0 means that
    // none was found.
    const auto lengthFrom = [&] {
        const QImage all = picture();
        for (int y = all.height() - 2; y > 0; --y)
            for (int x = 1; x < all.width() / 2; ++x)
                if (all.pixel(x, y) != all.pixel(1, all.height() - 2)) return x;
        return 0;
    };
    for (const Kind kind : {Kind::joist, Kind::parallelTruss}) {
        become(kind);
        record().BearingLocation = 0;
        EXPECT_NEAR(lengthFrom(), sign(leftEnd).right(), 5);
        // At location 0 the length starts at the inner edge of the left support for both kinds. At
        // 3 the joist's start moves to the support's center, while the truss's stays at the edge.
        record().BearingLocation = 3;
        const QRect wall = sign(leftEnd);
        EXPECT_NEAR(lengthFrom(), kind == Kind::parallelTruss ? wall.right() : wall.center().x(), 5);
    }
}

TEST_F(SpansPageTest, AMemberIsDrawnThoughItsLengthsAddUpToARoundingMore) {
    // The lengths are 1.5, 13.1875 and 11.5833... feet. Seven inches have no exact binary fraction
    // of a foot, so sums of them can differ in the last digit. An empty sign would mean that the
    // right support was not drawn.
    enter(leftOverhang, "1 6");
    enter(span1, "13 2.25");
    enter(span2, "11 7");
    EXPECT_FALSE(sign(rightEnd).isEmpty());
}

}  // namespace
}  // namespace selvara
