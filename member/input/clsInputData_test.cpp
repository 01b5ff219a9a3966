// The copies of a member, from its opening to its storing.
#include "InputTest.h"

namespace selvara {
namespace {

// The fixture saves one level load of 100 on a member that ends at 16, so a test begins without
// changes and can tell its own edits by other numbers, such as 120 or 12.
class InputCopies : public InputTest {
protected:
    InputCopies() {
        input.AddLoad("U");
        input.StartingLiveLoad(100);
        input.EndingLiveLoad(100);
        input.EndingLocation(16);
        input.LoadDBInputComplete();
        input.LoadDBInputSaveChanges();
    }

    // The first answer compares with the last save, the second with the last bookmark. A save
    // renews both.
    std::pair<bool, bool> changed() { return {input.HasChanged(), input.HasChanged(true)}; }
};

TEST_F(InputCopies, TellWhetherAMemberWasEditedSinceItWasSavedOrMarked) {
    using Changed = std::pair<bool, bool>;
    EXPECT_EQ(changed(), Changed(false, false));
    input.StartingLiveLoad(120);
    EXPECT_EQ(changed(), Changed(true, true));
    // A bookmark moves only the second comparison: 120 still differs from the saved 100, but no
    // longer from the marked 120.
    input.LoadDBInputBookmark();
    EXPECT_EQ(changed(), Changed(true, false));
    input.LoadDBInputSaveChanges();
    EXPECT_EQ(changed(), Changed(false, false));
}

TEST_F(InputCopies, GiveBackWhatWasSaved) {
    input.StartingLiveLoad(120);
    input.AddLoad("P");
    input.Span(1, 12);
    input.LoadDBInputDiscardChanges();
    input.applyInput();
    EXPECT_FALSE(input.HasChanged());
    EXPECT_EQ(input.LoadCount(), 1);
    EXPECT_EQ(input.StartingLiveLoad(), 100);
    EXPECT_EQ(input.OverallInputLength(), 16);
}

TEST_F(InputCopies, AreReadFromTheProjectFileOnce) {
    input.LoadDBInput();
    EXPECT_EQ(input.InputDetail().Span[1], 16);
    clsInputData fresh(services, properties);
    fresh.ObjectID(17);
    // This record has an id but was never completed, so loading begins it afresh: the mark is
    // emptied and the id 17 stays. The completed record above keeps its span of 16.
    fresh.InputDetail().Mark = "half read";
    fresh.LoadDBInput();
    EXPECT_EQ(fresh.InputDetail().Mark, "");
    EXPECT_EQ(fresh.InputDetail().SpanID(), 17);
}

TEST_F(InputCopies, StayAsTheyAreWhenTheDesignIsTold) {
    MemberValues& member = input.InputDetail();
    member.Profile = "";
    member.AppLoadDur = 115;
    member.AppLoadDurIndex = Snow;
    member.UnBracedBottom = 96;
    input.LoadDBInputSaveChanges();
    open();
    EXPECT_FALSE(input.HasChanged());
    EXPECT_EQ(design().AppLoadDuration(), 1.15f);
}

TEST_F(InputCopies, TakeTheIdOfTheStoredMember) {
    // Neither the negative id nor the later 25 may be left at the end: 17 stands in the copies and
    // in their load rows alike.
    for (const std::int32_t id : {-3, 17, 25}) input.ObjectID(id);
    for (const int copy : allCopies) {
        EXPECT_EQ(input.InputDetail(copy).SpanID(), 17);
        EXPECT_EQ(input.InputDetail(copy).Loading.row(1).SpanID, 17);
    }
}

TEST_F(InputCopies, BeginACopiedMember) {
    input.CompanyName = "Builder";
    input.UserLoadDuration(Snow, 1.1f);
    input.StartingLiveLoad(120);
    const auto copied = input.Clone();
    EXPECT_EQ(copied->ObjectID(), 0);
    // The source holds an unsaved 120, yet the copy begins with saved and marked states of its
    // own, so neither comparison finds a change.
    EXPECT_FALSE(copied->HasChanged() || copied->HasChanged(true));
    EXPECT_EQ(copied->CompanyName, "Builder");
    EXPECT_EQ(copied->InputProject(), input.InputProject());
    EXPECT_EQ(copied->PickList(), input.PickList());

    copied->InputDetail().Loading.MoveFirst();
    copied->StartingLiveLoad(10);
    EXPECT_EQ(input.StartingLiveLoad(), 120);
}

TEST_F(InputCopies, OfAProjectHeaderWorkAlike) {
    input.ProjectName("Lake house");
    input.LoadDBProjectComplete();
    input.LoadDBProjectSaveChanges();
    input.ProjectDesigner("A. Designer");
    EXPECT_TRUE(input.InputProject()->HasChanged());
    // This goes back to the save: the name and the completed state were set before it and stay,
    // while the designer came after it and goes.
    input.LoadDBProjectDiscardChanges();
    EXPECT_FALSE(input.InputProject()->HasChanged());
    EXPECT_EQ(input.InputProject()->Project, "Lake house");
    EXPECT_EQ(input.InputProject()->Designer, "");
    EXPECT_TRUE(input.InputProject()->InputComplete);
}

}  // namespace
}  // namespace selvara
