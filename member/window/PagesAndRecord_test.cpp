// Between the controls and the record: each control has its own value, and looking changes none.
#include <QListWidget>

#include "FrameTest.h"
#include "member/trussbridge/BuiltEngine.h"
#include "platform/qt/InputCombo.h"

namespace selvara {
namespace {

using Record = MemberValues;

// Starts each test on an open project. The tests compare whole records instead of single fields,
// so that a control that also writes to a second field is noticed.
class PagesAndRecord : public FrameTest {
protected:
    PagesAndRecord() { start(); }

    // One entry in one control, with the change that it must make to the record. What is shown
    // after reopening equals the entry unless given: 11 comes back as 11'- 0.0".
    struct Case {
        Tab page;
        const char *control, *entry;
        void (*change)(Record&);
        const char* shown = entry;
    };

    // A text that the combo lists word for word is picked from it; another text, or one for a
    // plain text box, is typed in.
    void use(Tab page, const QString& control, const char* entry) {
        goTo(page);
        const auto* combo = qobject_cast<QComboBox*>(&find(control));
        combo && combo->findText(entry) >= 0 ? pick(control, entry) : enter(control, entry);
    }

    // Each entry changes what its case says and nothing else, and the saved file shows them all.
    void expectWritten(std::initializer_list<Case> cases) {
        for (const Case& c : cases) {
            // Copied anew for each case, because the entries of the earlier cases stay in the
            // record.
            Record expected = record();
            c.change(expected);
            // The case must ask for something new, or it would pass with a control that does
            // nothing.
            EXPECT_FALSE(expected == record()) << c.control;
            use(c.page, c.control, c.entry);
            expected.HangerSlope = record().HangerSlope;  // which follows the slope
            EXPECT_TRUE(expected == record()) << c.control;
        }
        // The texts are compared only after the last entry, from the file: an entry that a later
        // one has overwritten would show up here.
        click("mnuFileSave");
        reopen();
        for (const Case& c : cases) EXPECT_EQ(text(c.control), c.shown) << c.control;
        EXPECT_TRUE(host.asked.empty());
    }

    void choose(std::initializer_list<int> buttons) {
        goTo(Tab::member);
        for (const int number : buttons) click(QString("optInput(%1)").arg(number));
    }
};

// clang-format off
TEST_F(PagesAndRecord, TheControlsOfAFloorJoist) {
    using enum Tab;
    // The cases build on one another in a single record. Spans and tributary width are kept in
    // feet: 18" becomes 18 / 12 = 1.5 and is shown as 1'- 6.0". "Nailed" changes two fields, so
    // its case names both.
    expectWritten({
        {member,         "txtInput(8)",  "Hall",           [](Record& r) { r.AppDesc = "Hall"; }},
        {spans,          "txtInput(9)",  "11",             [](Record& r) { r.Span[1] = 11; }, "11'- 0.0\""},
        {spans,          "txtInput(10)", "12",             [](Record& r) { r.Span[2] = 12; }, "12'- 0.0\""},
        {spans,          "txtInput(11)", "13",             [](Record& r) { r.Span[3] = 13; }, "13'- 0.0\""},
        {spans,          "txtInput(12)", "14",             [](Record& r) { r.Span[4] = 14; }, "14'- 0.0\""},
        {spans,          "txtInput(13)", "15",             [](Record& r) { r.Span[5] = 15; }, "15'- 0.0\""},
        {spans,          "cboInput(32)", "Bottom",         [](Record& r) { r.BearingLocation = 2; }},
        {spans,          "txtInput(14)", "1",              [](Record& r) { r.OHLeft = 1; },   "1'- 0.0\""},
        {spans,          "txtInput(15)", "2",              [](Record& r) { r.OHRight = 2; },  "2'- 0.0\""},
        {spans,          "cboInput(23)", "Beam",           [](Record& r) { r.SType[1] = 12; }},
        {spans,          "cboInput(24)", "Steel",          [](Record& r) { r.SType[2] = 19; }},
        {spans,          "cboInput(26)", "Masonry Ledger", [](Record& r) { r.SType[3] = 3; }},
        {spans,          "cboInput(27)", "Masonry Pocket", [](Record& r) { r.SType[4] = 8; }},
        {spans,          "cboInput(28)", "Steel",          [](Record& r) { r.SType[5] = 19; }},
        {spans,          "cboInput(29)", "Beam",           [](Record& r) { r.SType[6] = 12; }},
        {spans,          "cboInput(4)",  "96",             [](Record& r) { r.UnBracedTop = 96; }, "96.0"},
        {loads,          "txtInput(4)",  "41",             [](Record& r) { r.AppLiveLoad = 41; }},
        {loads,          "txtInput(5)",  "16",             [](Record& r) { r.AppDeadLoad = 16; }},
        {loads,          "txtInput(6)",  "7",              [](Record& r) { r.AppPartitionLoad = 7; }},
        {loads,          "cboInput(20)", "750",            [](Record& r) { r.AppSafeLoad = 750; }},
        {serviceability, "cboInput(11)", "620",            [](Record& r) { r.LLDefl = 620; }},
        {serviceability, "cboInput(12)", "310",            [](Record& r) { r.TLDefl = 310; }},
        {serviceability, "cboInput(21)", "Nailed",         [](Record& r) { r.Glued = false; r.AppMemUse = "Floor Joist"; }},
        {design,         "cboInput(13)", "2",              [](Record& r) { r.Multiple = 2; }},
        {design,         "txtInput(7)",  "18\"",           [](Record& r) { r.Tributary = 1.5f; }, "1'- 6.0\""},
    });
}

// The "Bottom" of this combo is stored as 1, while the one in the joist's test stores 2. "At
// Supports" is stored as -1 instead of a length.
TEST_F(PagesAndRecord, TheControlsOfARoofBeam) {
    using enum Tab;
    choose({1, 4});
    goTo(design);
    // Picked before the first case copies the record, so what the product itself changes there
    // does not count as a difference. The list must hold at least one such product.
    pick("lstInput(0)", find<QListWidget>("lstInput(0)").findItems("GluLam", Qt::MatchContains).at(0)->text());
    expectWritten({
        {spans,  "cboInput(31)", "Bottom",      [](Record& r) { r.BearingLocation = 1; }},
        {spans,  "cboInput(5)",  "At Supports", [](Record& r) { r.UnBracedBottom = -1; }},
        {spans,  "cboInput(8)",  "3.5",         [](Record& r) { r.Slope = 3.5f; }},
        {design, "cboInput(9)",  "5.125",       [](Record& r) { r.Width = 5.125f; }},
    });
}

// The slope is entered on the design page here, through another combo than the roof beam's on the
// spans page.
TEST_F(PagesAndRecord, TheControlsOfATaperedTruss) {
    using enum Tab;
    choose({1, 6});
    expectWritten({
        {loads,  "txtInput(21)", "300",  [](Record& r) { r.AppRoamingLoad = 300; }},
        {design, "cboInput(3)",  "0.25", [](Record& r) { r.Slope = 0.25f; }},
        {design, "txtInput(18)", "21.5", [](Record& r) { r.Depth = 21.5f; }},
    });
}
// clang-format on

TEST_F(PagesAndRecord, EachMaterialOfTheFloorHasItsCombo) {
    goTo(Tab::serviceability);
    // Pairs each combo with the field that it writes, so that one loop can check the four of them.
    for (const auto& [combo, material] :
         {std::pair{"cboInput(14)", &Record::Topping}, std::pair{"cboInput(15)", &Record::Sheathing},
          std::pair{"cboInput(16)", &Record::Ceiling}, std::pair{"cboInput(17)", &Record::Bridging}}) {
        const platform::InputCombo::Item last = find<platform::InputCombo>(combo).items().back();
        Record expected = record();
        // The record takes the number that belongs to the item, not its text or its place in the
        // list.
        expected.*material = last.data;
        pick(combo, last.text.c_str());
        EXPECT_TRUE(expected == record()) << combo;
    }
}

// The value is entered in the first type, and must turn up in a type that is then added to the
// folder. The mark is compared first, to show that the record is the new type's.
TEST_F(PagesAndRecord, ANewTypeKeepsALateralSupportThatIsNotListed) {
    use(Tab::spans, "cboInput(4)", "96");
    pick("tvwProject", "New Folder");
    click("mnuAddMark");
    typeLine("J2");
    EXPECT_EQ(record().Mark, "J2");
    EXPECT_EQ(record().UnBracedTop, 96);
    EXPECT_EQ(text("cboInput(4)"), "96.0");
}

// Checks that moving through the pages writes nothing: the saved file must be the same, byte for
// byte, after the project is closed.
class Looking : public PagesAndRecord {
protected:
    // The number serves both as the new type's name and as the button of its kind: 3 gives a type
    // "3" with buttons 1 and 3 clicked.
    void addUnusualType(int kind) {
        pick("tvwProject", "New Type");
        click("mnuCopyMark");
        typeLine(QString::number(kind));
        choose({1, kind});
        // Set in the member directly and not through the controls, so the pages meet these values
        // without having entered them.
        workspace().edit([](Editing member) {
            Record& unusual = member.record();
            unusual.LLDefl = 420;
            unusual.UnBracedTop = 96;
            unusual.Slope = 3.5f;
            unusual.Tributary = 1.5f;
            unusual.HangerName[0] = unusual.HangerName[1] = "H1";
        });
    }

    // Opens every page of every type, and takes the focus through its controls.
    void expectToChangeNothing(bool designing) {
        // The project is read from the file before its bytes are kept, so both sides of the
        // comparison start from what was saved.
        reopen();
        const std::string before = platform::readFile(path);
        // Works on a copy of the folders, as picking types in the loop may change the outline
        // itself.
        for (const FolderNode& folder : std::vector(workspace().outline().folders))
            for (const TypeNode& type : folder.types) {
                pick("tvwProject", type.name.c_str());
                for (int page = 1; page <= static_cast<int>(Tab::batch); ++page) {
                    goTo(static_cast<Tab>(page));
                    if (designing && page == static_cast<int>(Tab::design)) click("cmdToolBar(13)");
                    // Leaving a control is a moment at which it could write its rounded text back
                    // to the record.
                    for (int stop = 0; stop < 25; ++stop) press(Qt::Key_Tab);
                }
                // Works both ways: looking must neither lose the results of a designed type nor
                // produce any for the others.
                EXPECT_EQ(workspace().results().has_value(), designing) << type.name;
            }
        // Emptied first, so that whatever is found after closing was asked by the closing itself.
        host.asked.clear();
        EXPECT_TRUE(frame.close());
        EXPECT_TRUE(host.asked.empty());
        // Compared within EXPECT_TRUE, which keeps a failure from printing both files in full.
        EXPECT_TRUE(platform::readFile(path) == before);
    }
};

// Each round copies "New Type" again, so the kinds do not inherit from one another. They are saved
// first, because the check begins by reopening the file.
TEST_F(Looking, AtUnusualMembersOfEveryKindChangesNothing) {
    for (int kind = 2; kind <= 7; ++kind) addUnusualType(kind);
    click("mnuFileSave");
    system.Update(true, "210", "", 0);
    expectToChangeNothing(false);
}

TEST_F(Looking, AtTheDesignedSamplesChangesNothing) {
    // The engine must be in place before the check clicks the design button.
    useBuiltTrussEngine(services);
    // The fixture has opened a project at this path; it is closed before the sample takes the
    // place of its file.
    click("mnuFileClose");
    platform::copyFile(services.application.Path(platform::Folder::commonData) / "Sample.qzd", path);
    expectToChangeNothing(true);
}

}  // namespace
}  // namespace selvara
