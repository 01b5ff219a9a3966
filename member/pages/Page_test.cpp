/*
 * Tests PageWindow::run() with a page of one comment box, whose entry "no" is refused. The tests
 * follow a command through its steps: the open entry, the command itself, the error message, the
 * news and the new display.
 */
#include "PageLayout.h"
#include "PageTest.h"
#include "platform/qt/EditBox.h"

namespace selvara {
namespace {

class CommentPage : public Page {
public:
    explicit CommentPage(PageWindow& owner) : Page(owner) {
        comment.onEntered(editing([](Editing member, platform::Text typed) {
            // Written before the throw on purpose: the refusal must also take back what the change
            // had already done.
            member.record().AppDesc = typed;
            if (typed == "no") throw platform::Error(platform::errInvalidArgument, "Refused.");
        }));
        fill(*this,
             column({new Section("Member", row({new Field("Comment", comment, 20), stretch})), stretch}));
    }

    void display() override { comment.display(record().AppDesc); }

private:
    platform::EditBox comment{"comment"};
};

using Commands = PageTest<CommentPage>;

TEST_F(Commands, FinishTheOpenEntryFirstAndStopAtItsRefusal) {
    std::string seen;
    const auto look = [&] { seen = record().AppDesc; };
    type("comment", "yes");
    EXPECT_TRUE(window.run(look));
    EXPECT_EQ(seen, "yes");

    type("comment", "no");
    // The command must not start after a refused entry; if it does, FAIL() reports it.
    EXPECT_FALSE(window.run([] { FAIL(); }));
    EXPECT_EQ(record().AppDesc, "yes");
}

TEST_F(Commands, TellAnErrorOnceAndShowWhatBecameOfTheRecord) {
    EXPECT_FALSE(window.run([&] {
        // Set directly and not through edit(), so nothing takes it back, and the box has to show
        // the record as the error left it.
        record().AppDesc = "half done";
        throw platform::Error(platform::errDisk, "The disk is full.");
    }));
    EXPECT_EQ(host.asked.size(), 1u);
    EXPECT_EQ(text("comment"), "half done");
}

TEST_F(Commands, EndWithTheNewsOfOthersAlsoWhenTheyFail) {
    window.run([&] {
        // Told before the error is thrown, yet it must be the last message the user gets.
        workspace.document().tell("Another program has changed this.");
        throw platform::Error(platform::errDisk, "The disk is full.");
    });
    EXPECT_EQ(host.asked.back().text, "Another program has changed this.");
}

}  // namespace
}  // namespace selvara
