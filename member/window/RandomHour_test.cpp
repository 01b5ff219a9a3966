// A designer who works at random on every page, in the tree and by the keys of the menus.
#include <QMessageBox>
#include <algorithm>

#include "FrameTest.h"
#include "member/editing/FloorEdits.h"
#include "member/editing/HoleEdits.h"
#include "member/editing/LoadEdits.h"
#include "member/editing/LoadRowEdits.h"
#include "member/editing/SpanEdits.h"
#include "member/trussbridge/BuiltEngine.h"
#include "member/workspace/TreeCommands.h"
#include "platform/Texts.h"
#include "platform/qt/QtHost.h"
#include "platform/qt/testing/RandomUser.h"

namespace selvara {
namespace {

using namespace platform;

// Compares beginnings, so "cboHgrInput" covers whatever number follows, while the bracket in
// "txtInput(7)" keeps "txtInput(70)" out of it. The same list serves twice: the random user avoids
// these controls, and screen() drops their texts from the comparisons.
bool isLeftOut(const std::string& control) {
    constexpr const char* beginnings[] = {
        "cboInput(11)", "cboInput(12)",    "cboInput(13)",  // are corrected without a word
        "txtInput(7)",                                      // proposes a value when the focus comes
        "cboHgrInput",  "txtHgrInput",                      // go with the design
        "cmdBatch",     "cmdProductGuide", "tbrInput",
    };
    return std::ranges::any_of(beginnings, [&](const char* name) { return control.starts_with(name); });
}

// A further span moves up beside the one before it, and a button takes it away; the list of depths picks the
// depth that is typed beside it.
bool mayMove(const std::string& entry) {
    // Whole names are compared here. If the entry was in one of these boxes before a step, the
    // check for damage is given the same allowance as after a question from the program.
    constexpr const char* boxes[] = {"txtInput(10)", "txtInput(11)", "txtInput(12)", "txtInput(13)",
                                     "txtInput(14)", "txtInput(15)", "txtInput(18)"};
    return std::ranges::find(boxes, entry) != std::end(boxes);
}

// The buttons of this name that are not listed count as clearing ones in the constructor below:
// number 3 clears, while 9 adds although it is odd. A new button that adds a row must be entered
// here.
bool addsRow(const std::string& button) {
    constexpr const char* buttons[] = {
        "cmdGridRowAddOrDelete(0)",  "cmdGridRowAddOrDelete(2)", "cmdGridRowAddOrDelete(4)",
        "cmdGridRowAddOrDelete(6)",  "cmdGridRowAddOrDelete(8)", "cmdGridRowAddOrDelete(9)",
        "cmdGridRowAddOrDelete(10)",
    };
    return std::ranges::find(buttons, button) != std::end(buttons);
}

// Lets a random user act on the frame and compares the texts of the controls before and after.
// Besides the shown type, it remembers in known how other types looked when they were left, so
// that a change that leaks into another type is noticed once that type is shown again.
class RandomHour : public FrameTest {
protected:
    RandomHour() {
        user.accessKeys = "jmsvellllhhh";  // of the tabs, and mostly of those with grids
        user.avoids = [](const QString& name) { return isLeftOut(name.toStdString()); };
        user.adds = [](const QString& name) { return addsRow(name.toStdString()); };
        user.clears = [](const QString& name) {
            return name.startsWith("cmdGridRowAddOrDelete") && !addsRow(name.toStdString());
        };
        // The frame must be started before the workspace can be filled. Two rows in each of three
        // load grids and a hole are entered before the type is copied twice, so the copies are
        // made from a filled type. These edits bypass the pages, hence the display at the end.
        start();
        for (const LoadGrid grid : {LoadGrid::uniform, LoadGrid::point, LoadGrid::tapered})
            for (int row = 0; row < 2; ++row)
                workspace().edit([&](Editing member) { addLoad(member, grid); });
        workspace().edit(addHole);
        pick("tvwProject", "New Type");
        for (int type = 0; type < 2; ++type) copyType(workspace());
        frame.projectWindow()->display();
    }

    // An entry can go wrong in most ways in a grid, which is seldom reached at random.
    void goToGrid() {
        if (QApplication::activePopupWidget() || !finishEntries(frame)) return;
        // Of the four places, 0 is the page of holes, and 1 to 3 are the tabs with that number on
        // the page of loads.
        const int place = user.below(4);
        goTo(place == 0 ? Tab::holes : Tab::loads);
        if (place > 0) clickTab("tabLoads", place);
    }

    std::vector<QTreeWidgetItem*> nodes() const {
        std::vector<QTreeWidgetItem*> items;
        // The iterator walks the whole tree in order, so a position found here means the same node
        // in names() and clickNode().
        for (QTreeWidgetItemIterator each(&find<QTreeWidget>("tvwProject")); *each; ++each)
            items.push_back(*each);
        return items;
    }
    std::vector<std::string> names() const {
        std::vector<std::string> shown;
        for (const QTreeWidgetItem* node : nodes()) shown.push_back(node->text(0).trimmed().toStdString());
        return shown;
    }
    void clickNode(int place) {
        auto& tree = find<QTreeWidget>("tvwProject");
        QTreeWidgetItem* node = nodes()[place];
        // Scrolling comes first, because the rectangle of the item is relative to the viewport and
        // changes with it.
        tree.scrollToItem(node);
        clickAt(*tree.viewport(), tree.visualItemRect(node).center());
    }

    // Types a name into the tree and goes on with something else.
    void rename() {
        if (QApplication::activePopupWidget() || !finishEntries(frame)) return;
        // The names are read before anything is typed. In the end just the one at the renamed
        // position may differ, and with Escape not even that one.
        std::vector<std::string> expected = names();
        const int nodeCount = static_cast<int>(expected.size());
        clickNode(user.below(nodeCount));
        const auto all = nodes();  // another folder than that of the shown type opens its first type
        const auto node = std::ranges::find(all, find<QTreeWidget>("tvwProject").currentItem()) - all.begin();
        const Screen before = screen();
        const NodeKey shownType = workspace().shownType();
        // Half of the names carry a fraction, as in "B17 5 3/8", and the expected name goes
        // through cleanedName, as the tree need not show it just as typed.
        const std::string typed = "B" + std::to_string(user.below(1000)) + (user.below(2) ? " 5 3/8" : "");
        press(Qt::Key_F2);
        type(typed.c_str());

        // Six ways to leave the name: Return, Tab, Escape, Ctrl+S, a click on a tab and a click on
        // a node. Way 2, Escape, is the one that must discard what was typed.
        const int way = user.below(6);
        SCOPED_TRACE("Renaming node " + std::to_string(node) + " to " + typed + ", way " +
                     std::to_string(way));
        if (way == 0) press(Qt::Key_Return);
        if (way == 1) press(Qt::Key_Tab);
        if (way == 2) press(Qt::Key_Escape);
        if (way == 3) press(Qt::Key_S, Qt::ControlModifier);
        if (way == 4) clickTab("tabRoot", user.below(3));
        if (way == 5) clickNode(user.below(nodeCount));
        finishEntries(frame);  // a click on the current tab has left it open
        if (way != 2) expected[node] = cleanedName(typed);
        EXPECT_EQ(names(), expected);
        // Clicking another node may open another type, whose screen cannot be compared with the
        // earlier one.
        if (workspace().shownType() == shownType) {
            EXPECT_EQ(differences(before, screen()), "");
        }
    }

    // What was typed into the inputs that this kind and use have.
    std::map<std::string, float> keptEntries() const {
        const clsInput& member = record();
        const KindInputs inputs = inputsOf(workspace().member());
        std::map<std::string, float> values;
        const auto add = [&](const char* name, bool isTyped, float value) {
            if (isTyped) values[name] = value;
        };
        add("support at the top", inputs.TopLateralSupport, member.UnBracedTop);
        add("support at the bottom", inputs.BottomLateralSupport, member.UnBracedBottom);
        add("roaming load", inputs.RoamingLoad, member.AppRoamingLoad);
        add("rating", inputs.FloorRating, member.CheckPerformance);
        add("glue", inputs.FloorMaterials, member.Glued);
        // A top chord slope of 0 is not put into the map, so changeMind() expects nothing of it
        // afterwards.
        add("slope", inputs.MemberSlope || (inputs.TopChordSlope && member.Slope != 0), member.Slope);
        return values;
    }

    // Asks the same flags as keptEntries(), so it fills just what the present kind and use offer.
    // Each input gets one of two values by chance, which makes it likely that a later round
    // replaces an earlier value.
    void fillKeptEntries(Editing member) {
        const KindInputs inputs = inputsOf(member);
        const auto brace = [&] { return user.below(2) ? "48" : "At Supports"; };
        if (inputs.TopLateralSupport) enterLateralSupport(member, topEdge, brace());
        if (inputs.BottomLateralSupport) enterLateralSupport(member, bottomEdge, brace());
        if (inputs.RoamingLoad) enterAppLoad(member, AppLoad::roaming, user.below(2) ? "900" : "0");
        if (inputs.FloorRating) checkFloorRating(member, user.below(2));
        if (inputs.FloorMaterials) chooseAttachment(member, user.below(2));
        if (inputs.MemberSlope) enterSlope(member, user.below(2) ? "4" : "0.25");
        if (inputs.TopChordSlope) enterSlope(member, user.below(2) ? "0.5" : "0.25");
    }

    // Looks at the member as other kinds and uses, and comes back.
    void changeMind() {
        if (QApplication::activePopupWidget() || !finishEntries(frame)) return;
        goTo(Tab::member);
        if (user.below(2)) workspace().edit([this](Editing member) { fillKeptEntries(member); });
        frame.projectWindow()->display();
        const std::map<std::string, float> before = keptEntries();
        // Buttons 0 and 1 choose the use, and the number of a kind is also that of its button. Up
        // to four random clicks are followed by these two, which lead back: for a floor and a kind
        // numbered 3, the path ends with optInput(0) and optInput(3).
        const int use = IsFloorUse(record()) ? 0 : 1;
        const auto kind = static_cast<int>(kindOf(workspace().member()));
        std::vector<int> buttons;
        for (int clicks = user.below(5); clicks > 0; --clicks) buttons.push_back(user.below(8));
        std::string path;
        buttons.insert(buttons.end(), {use, kind});
        for (const int button : buttons) {
            const std::string name = "optInput(" + std::to_string(button) + ")";
            // A button that the present use or kind hides cannot be clicked by a user, so it is
            // passed over and left out of the reported path.
            if (find<QAbstractButton>(name.c_str()).isHidden()) continue;
            click(name.c_str());
            path += name + " ";
        }
        auto after = keptEntries();
        // Indexing adds a 0 for a name that is missing, so an input that has not come back fails
        // unless its value was 0 before.
        for (const auto& [name, value] : before)
            EXPECT_EQ(after[name], value) << "as " << name << " after clicks on " << path;
        // The entries may have been changed on purpose, so the remembered screen of this type no
        // longer holds.
        known.erase(workspace().shownType().id);
    }

    Screen screen() const {
        Screen shown(frame);
        std::erase_if(shown.texts, [](const auto& text) { return isLeftOut(text.first); });
        for (auto& [control, text] : shown.texts)
            if (text == "Rectangular") text = "Square";  // which one with equal sides is when it is read
        return shown;
    }
    // Leaves the type open; a caller that wants another one shown afterwards has to open it
    // itself.
    Screen screenOf(NodeKey type) {
        EXPECT_TRUE(frame.projectWindow()->run([&] { workspace().openNode(type); }));
        EXPECT_TRUE(workspace().shownType() == type);
        return screen();
    }
    std::map<std::int32_t, Screen> allTypes() {  // by their ids
        std::map<std::int32_t, Screen> screens;
        // Walks a copy of the folders, as each type is opened on the way and the outline need not
        // stay untouched by that. The type read last stays open.
        for (const FolderNode& folder : std::vector(workspace().outline().folders))
            for (const TypeNode& type : folder.types) screens.insert_or_assign(type.id, screenOf(type.key()));
        return screens;
    }

    void expectAsItWasLeft(std::int32_t type, Screen shown) {
        // A type without a remembered screen is passed over: it was not yet seen, or an edit has
        // made its screen obsolete.
        if (!known.contains(type)) return;
        for (const char* ofAllTypes : {"txtInput(1)", "txtInput(3)"})  // the designer and the location
            shown.texts[ofAllTypes] = known.at(type).texts[ofAllTypes];
        EXPECT_EQ(differences(known.at(type), shown), "") << "in another type";
    }

    // One action of the random user with its checks. The type that was acted on is compared with
    // its screen before, and if the action led to another type, that one is compared with how it
    // was left.
    void step() {
        const NodeKey type = workspace().shownType();
        const Screen before = screen();
        // If the number of questions grows during the action, the program has told the user
        // something, and the check for damage takes this into account.
        const std::size_t told = host.asked.size();
        user.act(frame);
        settle();
        if (!QApplication::activePopupWidget() && !frame.isActiveWindow()) {
            frame.activateWindow();
            settle();
        }
        SCOPED_TRACE(user.lastSteps());
        if (!workspace().outline().folderOf(type)) return;  // it was deleted

        const NodeKey next = workspace().shownType();
        if (before.texts.at(buildingCode) != screen().texts.at(buildingCode)) known.clear();
        if (next != type) expectAsItWasLeft(next.id, screen());
        // Damage is judged on the type where the action began, so that one is opened again if the
        // action has left it. The last line of this method then returns to where the user went.
        const Screen after = next == type ? screen() : screenOf(type);
        EXPECT_EQ(user.damage(before, after, host.asked.size() > told || mayMove(before.entry)), "");
        // Shows everything anew from the workspace. A text that changes by this stood on the
        // screen without having reached the member.
        frame.projectWindow()->display();
        EXPECT_EQ(differences(after, screen()), "") << "on the screen alone";
        if (after.entry.empty())
            known.insert_or_assign(type.id, after);
        else
            known.erase(type.id);  // what is entered there may count for other controls
        if (next != type) screenOf(next);
    }

    void saveAndReopen() {
        const Screen before = screen();
        const std::size_t told = host.asked.size();
        user.save(frame);
        SCOPED_TRACE(user.lastSteps());
        EXPECT_EQ(user.damage(before, screen(), host.asked.size() > told || mayMove(before.entry)), "");
        // Ids below 1 belong to types that were not yet saved. Their screens would never be found
        // again under the new ids.
        std::erase_if(known, [](const auto& type) { return type.first < 1; });  // has got another id
        // Two times out of three it ends here, and otherwise the file is read anew. An entry that
        // cannot be finished or a document that still has changes means that nothing can be
        // compared.
        if (user.below(3) > 0) return;
        if (!finishEntries(frame) || workspace().document().HasChanged()) return known.clear();  // refused
        compareWithFile();
    }

    // Every type of the saved file, as it is shown now and once it is read anew.
    void compareWithFile() {
        // Everything has to be collected before the file is opened again, since this replaces the
        // outline. The path put into host.files is the scripted answer to the file dialog.
        // Afterwards known holds the types as they were read.
        const auto saved = allTypes();
        std::vector<std::string> savedNames = names();
        for (const auto& [type, shown] : saved) expectAsItWasLeft(type, shown);
        host.files = {workspace().DataSource()};
        click("mnuFileOpen");
        known = allTypes();
        // Stops here if a type was lost or added, before the lookups by id below.
        ASSERT_EQ(known.size(), saved.size());
        std::vector<std::string> storedNames = names();  // in another order
        std::ranges::sort(savedNames);
        std::ranges::sort(storedNames);
        EXPECT_EQ(savedNames, storedNames);
        for (const auto& [type, shown] : saved)
            EXPECT_EQ(differences(shown, known.at(type)), "") << "in the file";
    }

    static constexpr const char* buildingCode = "cboInput(6)";  // changes the loads of all types

    RandomUser user;
    std::map<std::int32_t, Screen> known;  // the types as they were left
};

TEST_F(RandomHour, LosesNothingAndChangesNothingElse) {
    while (user.goesOn() && !HasFailure()) {
        // An open entry keeps the user where he is, so a jump to a grid waits until there is none.
        // It comes in about one step of 20, and the other three detours in one of 30 each.
        if (user.below(20) == 0 && screen().entry.empty()) goToGrid();
        step();
        if (user.below(30) == 0) rename();
        if (user.below(30) == 0) changeMind();
        if (user.below(30) == 0) saveAndReopen();
    }
}

// The questions and file dialogs of the program.
struct RealDialogs {
    // The platform has to be chosen before the host is made, because Qt reads the variable when
    // its application starts. Closing the last window must not end the application, as useHands()
    // shows the frame again.
    RealDialogs() {
        setenv("QT_QPA_PLATFORM", "offscreen", 1);
        real = windowHost(1, arguments);
        QApplication::setQuitOnLastWindowClosed(false);
    }

    char program[5] = "test", *arguments[2] = {program, nullptr};
    std::unique_ptr<Host> real;
};

// Does the same with the program's real dialogs and nothing avoided. RealDialogs stands first
// among the bases so that its host exists before the frame is started.
class RandomHands : RealDialogs, public RandomHour {
protected:
    // The constructor of RandomHour has already run, so these settings replace its own, and the
    // new folder gets a bare type beside the filled ones.
    RandomHands() {
        useBuiltTrussEngine(services);
        user.accessKeys = "jmsvlhergpbslhe";
        user.avoids = [](const QString&) { return false; };
        pick("tvwProject", "New Folder");
        addType(workspace());  // without a load or a hole
        frame.projectWindow()->display();
        // A filter on the application sees the events of all its objects, and so the boxes that no
        // test code has opened.
        qApp->installEventFilter(&failures);
    }

    // The program asks through `host`; what has left a handler comes to the screen without it.
    struct Failures : QObject {
        explicit Failures(const ScriptedHost& host) : host(host) {}

        bool eventFilter(QObject* window, QEvent* event) override {
            const auto* box = event->type() == QEvent::Show ? qobject_cast<QMessageBox*>(window) : nullptr;
            if (!box || box->icon() != QMessageBox::Critical) return false;
            const std::string text = box->text().toStdString();
            // A critical box whose text is that of the last question came through the host and is
            // expected. Any other one is a failure that escaped a handler. The event is passed on
            // in either case.
            if (host.asked.empty() || trimmed(host.asked.back().text) != text) ADD_FAILURE() << text;
            return false;
        }

        const ScriptedHost& host;
    };

    // The menus hide these, and with them two of the program's dialogs.
    void showHiddenCommands() {
        for (const char* entry :
             {"mnuSetup", "mnuSetupEditProductList", "mnuFilePrintPreview", "mnuFilePrintCoverSheet"}) {
            find<QAction>(entry).setVisible(true);
            find<QAction>(entry).setEnabled(true);
        }
    }

    void useHands() {
        if (isOpen()) showHiddenCommands();
        // The real dialogs are lent to the host just for the user's actions. They are taken back
        // before the checks, whose questions and file names are answered by the script.
        host.dialogs = real.get();
        user.useHands(frame);
        settle();
        host.dialogs = nullptr;
        // The user may have closed the file or the frame. The frame is shown again for the next
        // round, and one time in five the test also reopens.
        if (!isOpen() || !frame.isVisible()) {
            frame.show();
            if (user.below(5) == 0) reopen();
        } else if (!QApplication::activePopupWidget()) {
            check();
        }
        checkLog();
    }

    // What fails in a command is told and logged. Only a file that is in use may be refused so.
    void checkLog() {
        const Path log = host.folder(Folder::documents) / "Selvara.log";
        if (!std::filesystem::exists(log)) return;
        const std::string failures = readFile(log);
        if (failures.find("Number:" + std::to_string(errDatabaseInUse)) == Text::npos)
            ADD_FAILURE() << failures;
        // Removed after reading, so that the next round sees its own failures alone.
        std::filesystem::remove(log);
    }

    void check() {
        const Screen shown = screen();
        frame.projectWindow()->display();
        EXPECT_EQ(differences(shown, screen()), "") << "on the screen alone";
        // Saving and reading the file anew is slow beside the other checks, so it is done in about
        // one round of 100.
        if (user.below(100) > 0) return;
        click("mnuFileSave");
        // With nothing remembered, compareWithFile() compares only what was saved with what is
        // read.
        known.clear();
        if (finishEntries(frame) && !workspace().document().HasChanged()) compareWithFile();
    }

    Failures failures{host};
};

TEST_F(RandomHands, EndNothingAndLoseNothing) {
    while (user.goesOn() && !HasFailure()) {
        try {
            useHands();
        } catch (const std::exception& failure) {
            // Catching the exception here keeps the loop's last line in reach, which reports the
            // steps that led to it.
            ADD_FAILURE() << failure.what();
        }
        if (HasFailure()) ADD_FAILURE() << user.lastSteps();
    }
}

}  // namespace
}  // namespace selvara
