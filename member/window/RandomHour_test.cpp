// A designer who works at random on every page, in the tree and by the keys of the menus.
#include "FrameTest.h"
#include "RandomUser.h"

namespace selvara {
namespace {

using namespace platform;

class RandomHour : public FrameTest {
protected:
    RandomHour() {
        user.accessKeys = "jmslvhergp";  // of the tabs
        user.avoids = [](const QString& name) {
            const bool isCorrectedSilently =
                name == "cboInput(11)" || name == "cboInput(12)" || name == "cboInput(13)";
            return isCorrectedSilently || name == "cmdBatch" || name == "cmdProductGuide" ||
                   name.startsWith("tbrInput");
        };
        start();
    }

    Screen screenOf(NodeKey type) {
        frame.projectWindow()->run([&] { workspace().openNode(type); });
        return Screen(frame);
    }
    std::vector<Screen> allTypes() {
        std::vector<Screen> screens;
        for (const FolderNode& folder : std::vector(workspace().outline().folders))
            for (const TypeNode& type : folder.types) screens.push_back(screenOf(type.key()));
        return screens;
    }

    void step() {
        const NodeKey type = workspace().shownType();
        const Screen before(frame);
        const std::size_t told = host.asked.size();
        user.act(frame);
        settle();
        if (!QApplication::activePopupWidget() && !frame.isActiveWindow()) frame.activateWindow();
        SCOPED_TRACE(user.lastSteps());
        if (!workspace().outline().folderOf(type)) return;  // it was deleted

        const NodeKey next = workspace().shownType();
        if (tab() == Tab::project) known.clear();  // what is entered there counts for all types
        if (next != type && known.contains(next.id)) {
            EXPECT_EQ(differences(known.at(next.id), Screen(frame)), "") << "in another type";
        }
        const Screen after = next == type ? Screen(frame) : screenOf(type);
        EXPECT_EQ(user.damage(before, after, host.asked.size() > told), "");
        frame.projectWindow()->display();
        EXPECT_EQ(differences(after, Screen(frame)), "") << "on the screen alone";
        known.insert_or_assign(type.id, after);
        if (next != type) screenOf(next);
    }

    void saveAndReopen() {
        press(Qt::Key_S, Qt::ControlModifier);
        known.clear();                                    // new types have got their numbers
        if (workspace().document().HasChanged()) return;  // an entry was refused
        const std::vector<Screen> saved = allTypes();
        reopen();
        const std::vector<Screen> stored = allTypes();
        ASSERT_EQ(stored.size(), saved.size());
        for (std::size_t type = 0; type < saved.size(); ++type)
            EXPECT_EQ(differences(saved[type], stored[type]), "") << "in the file";
    }

    RandomUser user;
    std::map<std::int32_t, Screen> known;  // the types as they were left
};

TEST_F(RandomHour, LosesNothingAndChangesNothingElse) {
    while (user.goesOn() && !HasFailure()) {
        step();
        if (user.below(60) == 0) saveAndReopen();
    }
}

}  // namespace
}  // namespace selvara
