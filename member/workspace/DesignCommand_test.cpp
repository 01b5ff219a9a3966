/*
 * Tests the design command through a workspace, mostly by comparing the words drawn and the
 * messages asked with figures that can be worked out by hand. The fixture enters a span and a
 * spacing, designs, and returns the words of a drawing. Some tests supply preview windows that
 * record or throw, and the last one feeds made-up products to resultsOf to check how rows are
 * picked.
 */
#include "DesignCommand.h"

#include "WorkspaceTest.h"
#include "member/design/clsDesign.h"
#include "platform/Texts.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

bool shows(const std::string& words, const char* lines) {
    return words.find(lines) != std::string::npos;
}

class DesignCommand : public WorkspaceTest {
protected:
    // The spacing is in inches and the tributary in feet, so 24 becomes 2. With 0 the design
    // searches through spacings itself. A failed ASSERT here leaves just this helper, and the test
    // that called it goes on.
    void design(const char* length, float spacing) {
        span(length);
        workspace.edit([spacing](Editing member) { member.input().Tributary(spacing / 12); });
        ASSERT_TRUE(designMember(workspace)) << told();
    }
    std::string drawn(void (*draw)(Workspace&, platform::Canvas&)) {
        platform::RecordingCanvas picture;
        draw(workspace, picture);
        return picture.words();
    }
};

// w = 55 psf x 1 ft; wL/2 and wL²/8 with L = 16 ft.
TEST_F(DesignCommand, ShowsTheForcesOfStatics) {
    design("16", 12);
    const std::string sheet = drawn(drawResults);
    // 55 x 16 / 2 = 440 and 55 x 16 x 16 / 8 = 1760. The line breaks around the numbers keep 440
    // from matching inside a longer number.
    EXPECT_TRUE(shows(sheet, "\n440\n") && shows(sheet, "\n1760\n")) << sheet;

    const int before = workspace.sheetNumber();
    showDetailedResults(workspace);
    EXPECT_NE(workspace.sheetNumber(), before);
    const std::string reactions = drawn(drawResults);
    // At both supports the two parts add up to the 440 above: 320 + 120.
    EXPECT_TRUE(shows(reactions, "320 (100)\n320 (100)\n") && shows(reactions, "120\n120\n")) << reactions;
}

TEST_F(DesignCommand, ListsWhatASearchFindsAndGoesToTheChosenRow) {
    design("16", 0);
    std::string rows;
    for (const ResultRow& row : workspace.results()->rows) rows += row.rank + " at " + row.spacing + ", ";
    // The rating falls as the spacing grows: from 295 at 12 inches, 295 x 12 / 16 is about 221,
    // 295 x 12 / 19.2 about 184 and 295 x 12 / 24 about 148.
    EXPECT_EQ(rows, "295 at 1'- 0.0\", 221 at 1'- 4.0\", 184 at 1'- 7.2\", 148 at 2'- 0.0\", ");

    chooseResult(workspace, 1);
    EXPECT_EQ(workspace.results()->chosen, 1);
    EXPECT_TRUE(shows(drawn(drawGraphs), "587"));  // 55 x 4/3 x 8
    showDetailedResults(workspace);
    const std::string reactions = drawn(drawResults);
    // The reactions at 12 inches times 4/3: 320 gives 427 and 120 gives 160, together the 587 of
    // the graph.
    EXPECT_TRUE(shows(reactions, "427 (100)\n427 (100)\n") && shows(reactions, "160\n160\n")) << reactions;
}

TEST_F(DesignCommand, GraphsAreThoseOfTheOneRowThatIsShown) {
    // No design was made yet, so this has to tell the user why there is nothing to look at.
    showTotalLoadGraphs(workspace);
    EXPECT_EQ(told(), "The member must be designed prior to viewing.");

    design("22", 0);
    ASSERT_EQ(workspace.results()->rows.size(), 1u);
    showTotalLoadGraphs(workspace);
    EXPECT_TRUE(workspace.results()->graphs);
    EXPECT_TRUE(shows(drawn(drawGraphs), "605"));  // 55 x 11

    workspace.edit([](Editing member) { member.input().ProductType("240"); });
    EXPECT_TRUE(designMember(workspace)) << told();
}

TEST_F(DesignCommand, AProductThatFailsIsListedAsSuch) {
    design("30", 24);
    // The first product gets a row even when it fails, so the list is not empty and the failure
    // can be seen.
    ASSERT_EQ(workspace.results()->rows.size(), 1u);
    EXPECT_FALSE(workspace.results()->rows[0].passes);
}

TEST_F(DesignCommand, ARefusalIsToldOnceAndLeavesNoResults) {
    const struct {
        const char* begins;
        int icon;
        void (*spoil)(clsInput&);
    } cases[] = {
        {"Cannot design with errors: ", 0, [](clsInput& r) { r.Product = "999"; }},
        {"Cannot mix snow and roof", platform::boxExclamation,
         [](clsInput& r) {
             // One load of each duration makes the record mixed, the one refusal that gets a
             // warning sign. The other cases expect style 0.
             for (const std::int16_t duration : {Snow, Roof})
                 r.Loading.Append(
                     {.TypeCode = "P", .StartingLL = 9, .StartLocation = 5, .LoadDurationIndex = duration});
         }},
        {"34313: The truss design server is not available.", 0,
         [](clsInput& r) {
             r.Series = "Vek-QW";
             r.Product = "";
         }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.begins);
        // Opening the file again undoes what the case before has spoilt.
        workspace.open(path);
        // A good design first, so that there are results for the refusal to remove.
        ASSERT_TRUE(designMember(workspace));
        c.spoil(record());
        host.asked.clear();
        EXPECT_FALSE(designMember(workspace));
        EXPECT_FALSE(workspace.results());
        ASSERT_EQ(host.asked.size(), 1u);
        EXPECT_TRUE(host.asked[0].text.starts_with(c.begins)) << host.asked[0].text;
        EXPECT_EQ(host.asked[0].style, c.icon);
    }
}

// Of a truss, too, that is one message: its engine would tell the same.
TEST_F(DesignCommand, NothingIsApprovedByProductDataThatWasReplaced) {
    design("16", 0);
    host.updated = true;
    // Choosing a row must come first: it needs the results of the design above, and without any it
    // returns before it can be refused. The truss comes last because it changes the record.
    const std::function<void()> ways[] = {[&] { chooseResult(workspace, 1); },
                                          [&] { designMember(workspace); },
                                          [&] {
                                              record().Series = "Vek-QW";
                                              designMember(workspace);
                                          }};
    for (const auto& designs : ways) {
        designs();
        EXPECT_FALSE(workspace.results());
        EXPECT_EQ(told(), "Selvara was updated while it was open. Start Selvara anew to design.");
    }
}

TEST_F(DesignCommand, LoadCasesAreThoseOfTheChosenRow) {
    struct Window : PreviewWindow {
        platform::Canvas& picture() override { return canvas; }
        platform::RecordingCanvas canvas;
    };
    struct : PreviewWindows {
        std::unique_ptr<PreviewWindow> open(platform::Text caption, State) override {
            auto window = std::make_unique<Window>();
            // The workspace owns the window and this pointer merely looks at it. When the caption
            // is opened again, the pointer moves on to the newer window.
            if (shows(std::string(caption), "1.0D+1.0L 100% All Spans")) allLoads = window.get();
            return window;
        }
        Window* allLoads = nullptr;
    } windows;
    workspace.displayLoadCases = &windows;
    design("16", 0);
    ASSERT_TRUE(windows.allLoads);
    // The first row has a spacing of 1 ft, so the reaction is 55 x 8 = 440. The second, at 16
    // inches, gives 587.
    EXPECT_TRUE(shows(windows.allLoads->canvas.words(), "\n440#\n"));
    chooseResult(workspace, 1);
    EXPECT_TRUE(shows(windows.allLoads->canvas.words(), "\n587#\n")) << windows.allLoads->canvas.words();
}

TEST_F(DesignCommand, AnErrorInsideTheRunIsToldOnce) {
    struct : PreviewWindows {
        std::unique_ptr<PreviewWindow> open(platform::Text, State) override {
            // Thrown from within the design's steps, so it has to pass through replaceResults,
            // which tells it and leaves no results.
            throw platform::Error(platform::errObjectBase, "No more windows.");
        }
    } windows;
    ASSERT_TRUE(designMember(workspace));
    told();
    workspace.displayLoadCases = &windows;
    EXPECT_FALSE(designMember(workspace));
    EXPECT_FALSE(workspace.results());
    ASSERT_EQ(host.asked.size(), 1u);
    EXPECT_TRUE(shows(told(), "No more windows."));
}

TEST_F(DesignCommand, ReinforcingCountsForOneDesign) {
    workspace.edit([](Editing member) {
        enterSpan(member, 1, "16");
        enterOverhang(member, leftEnd, "2");
        member.record().Depth = 11.875f;
        member.record().Loading.Append({.TypeCode = "P", .StartingLL = 1400, .LoadDurationIndex = Floor});
    });
    // The second plain design shows that the reinforcing asked for before it was not remembered.
    for (const Overhangs asked : {Overhangs::plain, Overhangs::reinforced, Overhangs::plain}) {
        ASSERT_TRUE(designMember(workspace, asked));
        EXPECT_EQ(workspace.results()->rows.at(0).passes, asked == Overhangs::reinforced);
        EXPECT_EQ(shows(drawn(drawResults), "Reinforce left"), asked == Overhangs::reinforced);
    }
}

TEST_F(DesignCommand, CheckingVibrationKeepsTheSheetOfTheChosenRow) {
    // Without results this must do no harm; the floor is rated only when there are some.
    checkVibration(workspace);
    design("16", 0);
    chooseResult(workspace, 2);
    const std::string sheet = drawn(drawResults);
    showTotalLoadGraphs(workspace);
    checkVibration(workspace);
    EXPECT_FALSE(workspace.results()->graphs);
    // Without this, two empty sheets would pass the comparison below.
    EXPECT_TRUE(shows(sheet, "Rating"));
    EXPECT_EQ(drawn(drawResults), sheet);
}

// What a search found, as a test makes it up.
class Found : public clsDesign {
public:
    struct Product {
        std::string name;
        float spacing;
        bool passes;
        int plies = 1;
    };
    using clsDesign::clsDesign;
    std::vector<Product> products;

    // Just the walk and the properties of a product are replaced. Position and MoveAbsolute stay
    // those of clsDesign, so this class does not serve to test which row is chosen.
    void MoveFirst() override { at = 0; }
    void MoveNext() override { ++at; }
    bool IndexEOF() const override { return at == products.size(); }
    std::string ProductName() const override { return products[at].name; }
    float Tributary() const override { return products[at].spacing; }
    bool OK() const override { return products[at].passes; }
    int Multiple() const override { return products[at].plies; }

private:
    // The product that the getters answer for. At products.size() the walk is over and they must
    // not be called.
    std::size_t at = 0;
};

TEST_F(DesignCommand, RowsKeepThePlaceOfTheirProductInTheDesign) {
    // In the truss case the second product loses its mark and its 2.01 rounds to 2.0, so it
    // repeats the first and is left out. In the other case the first stays although it fails, the
    // second is dropped for failing, and the third passes with two plies, shown as (2). Both leave
    // positions 0 and 2.
    const struct {
        const char* series;
        std::vector<Found::Product> products;
        const char* rows;
    } cases[] = {
        {"Vek-QW",
         {{"16 INCH Vek-QW", 2, true}, {"16 INCH Vek-QW%e", 2.01f, true}, {"16 INCH Vek-QW", 4, false}},
         "0: 16\" Vek-QW, 2: 16\" Vek-QW, "},
        {"ZQ..",
         {{"1.75 x 9.5 INCH", 1, false}, {"1.75 x 14 INCH", 1, false}, {"1.75 x 14 INCH", 1, true, 2}},
         "0: 1.75\"x9.5\", 2: (2) 1.75\"x14\", "},
    };
    for (const auto& c : cases) {
        Found design(services, properties);
        design.products = c.products;
        // The series decides whether resultsOf lists the products as trusses or by the rule for
        // joists and beams.
        record().Series = c.series;
        std::string rows;
        for (const ResultRow& row : resultsOf(design, record()).rows)
            rows += std::to_string(row.position) + ": " + row.product + ", ";
        EXPECT_EQ(rows, c.rows);
    }
}

}  // namespace
}  // namespace selvara
