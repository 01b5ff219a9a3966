/*
 * Tests the Member page through its buttons, keys and comments box, and checks the record, what is
 * chosen and where the focus is. Controls are found by object name, where the number of a kind
 * button is the value of its Kind.
 */
#include "MemberPage.h"

#include "PageTest.h"
#include "member/editing/KindEdits.h"
#include "member/editing/ProjectEdits.h"

namespace selvara {
namespace {

class MemberPageTest : public PageTest<MemberPage> {
protected:
    bool isChosen(const char* name) { return find<QAbstractButton>(name).isChecked(); }
};

TEST_F(MemberPageTest, ButtonsFollowUseAndCode) {
    EXPECT_FALSE(workspace.document().HasChanged());
    EXPECT_FALSE(isShown("optInput(7)"));
    click("optInput(1)");
    click("optInput(7)");
    EXPECT_EQ(record().Profile, "Pitched");

    click("optInput(0)");
    // A pitched truss is not kept for a floor: the choice falls back to button 5, and button 7 is
    // hidden again.
    EXPECT_TRUE(isChosen("optInput(5)"));
    EXPECT_FALSE(isShown("optInput(7)"));
    workspace.edit([](Editing member) { chooseBuildingCode(member, NBC2015); });
    EXPECT_FALSE(isShown("optInput(3)"));
    EXPECT_FALSE(isShown("lblInput(26)"));
}

TEST_F(MemberPageTest, HeadingsStandWholeAlsoInASmallWindow) {
    click("optInput(1)");
    window.resize(650, 560);
    settle();
    for (const char* name : {"lblInput(22)", "lblInput(26)", "lblInput(23)", "lblInput(24)"}) {
        const auto& heading = find<QLabel>(name);
        // heightForWidth() is the height that the wrapped text needs at its present width. A
        // heading that has less would be cut off.
        EXPECT_LE(heading.heightForWidth(heading.width()), heading.height()) << name;
    }
}

TEST_F(MemberPageTest, CancelBringsTheFormerButtonBack) {
    // With a hole in the member, the change of kind asks first, and the scripted answer cancels
    // it.
    workspace.edit([](Editing member) { member.input().AddHole(); });
    host.answers = {platform::answerCancel};
    click("optInput(4)");
    EXPECT_EQ(host.asked.size(), 1u);
    EXPECT_TRUE(isChosen("optInput(2)"));
    EXPECT_FALSE(isChosen("optInput(4)"));
    EXPECT_EQ(record().Product, "210");
}

TEST_F(MemberPageTest, TheFocusIsOnTheChosenKindAlsoWhenAnotherTypeIsShown) {
    click("optInput(5)");
    EXPECT_EQ(focus(), "optInput(5)");
    workspace.edit([](Editing member) { chooseKind(member, Kind::joist); });  // as another type would be
    window.display();
    EXPECT_EQ(focus(), "optInput(2)");
    // Space presses the button that has the focus. Had the focus stayed on button 5, this would
    // turn the joist into a truss again.
    press(Qt::Key_Space);
    EXPECT_EQ(kindOf(workspace.member()), Kind::joist);
}

TEST_F(MemberPageTest, TabComesToTheChosenButtonsEachTime) {
    const auto byTab = [this] {
        std::string names;
        // Each name is read before its Tab, so three Tabs go round once, and a second round shows
        // that the circle is closed.
        for (int control = 0; control < 3; ++control, press(Qt::Key_Tab)) names += focus() + " ";
        return names;
    };
    find("txtInput(8)").setFocus();
    press(Qt::Key_Tab);
    for (int round = 0; round < 2; ++round) EXPECT_EQ(byTab(), "optInput(0) optInput(2) txtInput(8) ");
    click("optInput(1)");
    workspace.edit([](Editing member) { chooseKind(member, Kind::beam); });  // as another type would be
    // One step back and one forward, so that the focus arrives at the use buttons by Tab and not
    // by the click.
    press(Qt::Key_Tab, Qt::ShiftModifier);
    press(Qt::Key_Tab);
    for (int round = 0; round < 2; ++round) EXPECT_EQ(byTab(), "optInput(1) optInput(4) txtInput(8) ");
}

TEST_F(MemberPageTest, CommentsAreEnteredByLeavingThem) {
    type("txtInput(8)", "Hall; east");
    // The click has to finish the open comment before it changes the kind, and both must be in the
    // record. The semicolon is not kept.
    click("optInput(4)");
    EXPECT_EQ(record().AppDesc, "Hall east");
    EXPECT_TRUE(isChosen("optInput(4)"));
}

}  // namespace
}  // namespace selvara
