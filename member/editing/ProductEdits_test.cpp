/*
 * Edits a member's product through the fixture's edit() and checks the record as well as the lists
 * that are read back from it. The result of edit() is the text that the user was told, so an empty
 * one means that the entry went through in silence. The edits of a test work on one record, and
 * later steps often depend on what earlier ones have left. Two tests need no member and check the
 * texts of entries and the depths of a profile by themselves.
 */
#include "ProductEdits.h"

#include "EditingTest.h"
#include "KindEdits.h"
#include "ProductChoices.h"
#include "SpanEdits.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using Rows = std::vector<int>;

std::string joined(const std::vector<cItem>& entries) {
    return platform::join(textsOf(entries), "|");
}

class ProductEdits : public EditingTest {
protected:
    static int rowOf(const std::vector<cItem>& entries, const char* text) {
        const int row = chosenByText(entries, text).Chosen;
        EXPECT_GE(row, 0) << text << " is not in " << joined(entries);
        return row;
    }
    std::string series(const char* text) {
        return edit(pickSeries, Rows{rowOf(seriesChoices(member).Entries, text)});
    }
    std::string depth(const char* text) {
        return edit(pickDepths, Rows{rowOf(depthChoices(member).Entries, text)});
    }

    void makeTaperedTruss() {
        edit(chooseRoof);
        edit(chooseKind, Kind::taperedTruss);
        edit(enterSpan, 1, "40");
        edit(enterSlope, "0.25");
    }
    // UseOC(false) makes this a load per foot of the member. Tests that want loads of both units
    // add a second one and set UseOC(true) right after it, and so count on the setters acting on
    // the load added last.
    void addLoadPerFoot() {
        member.input().AddLoad("U");
        member.input().LoadDurationIndex(Floor);
        member.input().UseOC(false);
        member.input().StartingLiveLoad(100);
        member.input().EndingLocation(5);
    }
};

TEST(ProductEntry, ShowsAShortTextAndReadsBackTheWholeOne) {
    const struct {
        const char *stored, *shown;
        ProductKey key;
    } cases[] = {
        {"Vek-I|VI 60|SS..", "VI 60 Sawn Lumber", {"Vek-I", "VI 60", "SS.."}},
        {"Vek-IR|Vek-I 165", "Vek-I 165", {"Vek-IR", "Vek-I 165", ""}},
        {"Vek-QW|T|", "T", {"Vek-QW", "T", ""}},
        {"GLB..||GLB..", "GluLam  GluLam", {"GLB..", "", "GLB.."}},
        {"ZQ..", "2.0E", {"ZQ..", "", ""}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(productEntry(c.stored).Value, c.shown);
        EXPECT_EQ(productOf(productEntry(c.stored)), c.key) << c.stored;
    }
}

// The rise is slope times length: 0.25 in per foot over 40 ft are 10 in, so 12 becomes 12 - 22,
// and 20 - 30 is the last pair that the deepest entry of 30 allows. Over 20 ft it is 5 in, and as
// 26 would need 31, the list ends with 24 - 29. A pitched profile rises over half its length, and
// a parallel one takes no notice of the slope.
TEST(ProfileDepths, KeepTheirEndDepthAndStayInsideTheRange) {
    std::vector<cItem> depths;
    for (int inches = 12; inches <= 30; inches += 2)
        depths.push_back({std::to_string(inches), inches * 1000});
    const struct {
        MemberProfile profile;
        float slope, length;
        const char *first, *last;
        float firstDepth, lastDepth;
    } cases[] = {
        // clang-format off
        {taperedProfile,  0.25f,  40, "12 - 22",      "20 - 30",      12, 20},
        {taperedProfile,  0.25f,  20, "12 - 17",      "24 - 29",      12, 24},
        {taperedProfile,  -0.25f, 40, "22 - 12",      "30 - 20",      22, 30},
        {pitchedProfile,  0.25f,  40, "12 - 17 - 12", "24 - 29 - 24", 12, 24},
        {pitchedProfile,  0,      40, "12",           "30",           12, 30},
        {parallelProfile, 4,      40, "12",           "30",           12, 30},
        // clang-format on
    };
    for (const auto& c : cases) {
        const std::vector<cItem> list = BuildProfileDepthList(depths, c.profile, c.slope, c.length);
        EXPECT_EQ(list.front().Value, c.first);
        EXPECT_EQ(list.back().Value, c.last);
        EXPECT_EQ(inchesOf(list.front()), c.firstDepth);
        EXPECT_EQ(inchesOf(list.back()), c.lastDepth);
    }
}

TEST_F(ProductEdits, ListsStandOnTheStoredProduct) {
    EXPECT_EQ(joined(seriesChoices(member).Entries), "(Select All)|165|210|240|300");
    EXPECT_EQ(seriesChoices(member).Picked, Rows{2});
    EXPECT_EQ(joined(depthChoices(member).Entries), "(Select All)|9.5|11.875|14|16");
    EXPECT_EQ(depthChoices(member).Picked, Rows{3});
    EXPECT_EQ(spacingChoices(member).Picked, Rows{2});
    EXPECT_FALSE(hasWidthChoice(widthChoices(member)));
    // Building the lists must not write to the record, or a mere look at them would count as a
    // change.
    EXPECT_FALSE(document.HasChanged());
}

TEST_F(ProductEdits, ProductThatIsNoLongerOfferedIsNeitherShownAsAnotherNorReplaced) {
    system.Update(true, "210", "", 0);
    EXPECT_EQ(seriesChoices(member).Picked, Rows{});
    EXPECT_EQ(record().Product, "210");

    edit(chooseKind, Kind::beam);
    record().Width = 2;
    EXPECT_EQ(widthChoices(member).Chosen, -1);
    EXPECT_TRUE(hasWidthChoice(widthChoices(member)));
}

TEST_F(ProductEdits, JoistKeepsItsDepthWhereTheNextSeriesHasIt) {
    depth("11.875");
    series("240");
    EXPECT_EQ(record().Product, "240");
    EXPECT_EQ(record().Depth, 11.875f);
    depth("9.5");
    series("300");
    EXPECT_EQ(record().Depth, 0);
    series("(Select All)");
    EXPECT_EQ(record().Series + "|" + record().Product, "Vek-I|");
}

// GluLam 24F has no width of 1.75 in, so its first one of 3.125 in is taken, and the 4 plies
// shrink to the 3 allowed there. At 5.125 in a single ply is left, and with it no choice of plies.
TEST_F(ProductEdits, WidthDepthAndPliesFollowABeam) {
    edit(chooseKind, Kind::beam);
    EXPECT_EQ(record().Width, 1.75f);
    edit(enterPlies, "4");
    depth("14");

    EXPECT_EQ(series("GluLam 24F"), "");
    EXPECT_EQ(record().Width, 3.125f);
    EXPECT_EQ(record().Depth, 0) << "14 in is not made, and left to the design";
    EXPECT_EQ(record().Multiple, 3);

    edit(chooseWidth, 1);
    EXPECT_EQ(record().Width, 5.125f);
    EXPECT_EQ(record().Multiple, 1);
    EXPECT_FALSE(hasPlyChoice(member));

    depth("15");
    EXPECT_EQ(series("2.0E Kestrum"), "");
    EXPECT_EQ(record().Depth, 0);
    EXPECT_TRUE(hasPlyChoice(member));
}

TEST_F(ProductEdits, ASavedBeamIsTheSameAgainAfterOtherSeriesWereTried) {
    const struct {
        const char* series;
        int width;
        const char *depth, *plies;
        std::vector<const char*> tried;
    } cases[] = {
        {"2.0E Kestrum", 0, "14", "4", {"GluLam 24F"}},
        {"GluLam 24F", 1, "15", "1", {"2.0E Kestrum", "Sawn Lumber No.2"}},
    };
    edit(chooseKind, Kind::beam);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.series);
        series(c.series);
        edit(chooseWidth, c.width);
        depth(c.depth);
        edit(enterPlies, c.plies);
        document.save();
        for (const char* other : c.tried) series(other);
        series(c.series);
        EXPECT_FALSE(document.HasChanged()) << record().Width << " x " << record().Depth;
    }
    // The last case has saved GluLam 24F at 5.125 in. As 3.125 in is on offer there as well,
    // picking the series again must not bring the saved width back.
    edit(chooseWidth, 0);
    series("GluLam 24F");
    EXPECT_EQ(record().Width, 3.125f) << "which it has, too";
}

// 7 is cut to the 2 plies allowed here without a message. The refused texts leave the 2 as they
// are, and 40000 comes twice because a repeated entry has to be answered like the first.
TEST_F(ProductEdits, PliesAreLimitedAndARefusalHoldsEveryTime) {
    const struct {
        const char *typed, *told;
        int plies;
    } cases[] = {
        {"7", "", 2},
        {"40000", "Input number is too large.", 2},
        {"40000", "Input number is too large.", 2},
        {"-1", "Invalid number of plies.", 2},
        {"", "", 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(edit(enterPlies, c.typed), c.told);
        EXPECT_EQ(record().Multiple, c.plies) << c.typed;
    }
    EXPECT_EQ(plyChoices(member).Text, "");
}

TEST_F(ProductEdits, CustomSpacingIsStoredInFeet) {
    edit(enterSpan, 1, "15");
    EXPECT_EQ(edit(enterCustomSpacing, "19.2\""), "");
    EXPECT_FLOAT_EQ(record().Tributary, 1.6f);
    EXPECT_EQ(spacingChoices(member).Picked, Rows{3});
    document.design();
    // 55 psf at a spacing of 1.6 ft make 88 lb per foot, and half of the 15 ft span brings 660 lb
    // to the support.
    EXPECT_NEAR(design().ControlReaction(1), 55 * 1.6 * 7.5, 0.5);

    edit(enterCustomSpacing, "1 8");
    EXPECT_EQ(spacingChoices(member).Picked, Rows{});
    EXPECT_EQ(spacingChoices(member).Custom, "1'- 8.0\"");
    edit(enterCustomSpacing, "");
    EXPECT_EQ(record().Tributary, 0);
}

TEST_F(ProductEdits, OnlyBeamsMayBeFurtherApartThanTheListGoes) {
    // The user is told, and the member gets the 4 ft of the widest row instead of the 5 ft typed.
    EXPECT_EQ(edit(enterCustomSpacing, "5'"), services.texts[1548]);
    EXPECT_EQ(record().Tributary, 4);
    edit(chooseKind, Kind::beam);
    EXPECT_EQ(edit(enterCustomSpacing, "14'"), "");
    EXPECT_EQ(record().Tributary, 14);
}

TEST_F(ProductEdits, ABeamHasNoTributaryWidthUntilOneIsChosen) {
    const auto refusal = [this] { return platform::errorTextOf([this] { document.design(); }); };
    const std::string missing = "16384: Tributary width must be input for beams";
    addLoadPerFoot();
    // Row 4 is a spacing of 2 ft. With loads of both units a joist would keep it, but a beam drops
    // it even so.
    edit(pickSpacings, Rows{4});
    addLoadPerFoot();
    member.input().UseOC(true);
    EXPECT_EQ(edit(chooseKind, Kind::beam), "");
    EXPECT_EQ(spacingChoices(member).Picked, Rows{});
    EXPECT_EQ(spacingChoices(member).Custom, "");
    EXPECT_TRUE(refusal().starts_with(missing));

    edit(enterCustomSpacing, "14'");
    EXPECT_EQ(refusal(), "");
    EXPECT_EQ(edit(enterCustomSpacing, ""), "");
    EXPECT_TRUE(refusal().starts_with(missing));
}

// With loads per foot alone, row 0 may leave the spacing open as 0. Once a second load goes by the
// spacing, one spacing has to be known: row 0 is answered with a request, and the 2 ft of row 4
// survive that and the change of kind.
TEST_F(ProductEdits, SpacingIsLeftOpenUnlessTheDesignersLoadsMixUnits) {
    addLoadPerFoot();
    document.design();
    EXPECT_EQ(edit(pickSpacings, Rows{0}), "");
    EXPECT_EQ(record().Tributary, 0);

    edit(pickSpacings, Rows{4});
    addLoadPerFoot();
    member.input().UseOC(true);
    EXPECT_TRUE(edit(pickSpacings, Rows{0}).starts_with("Choose one spacing."));
    EXPECT_EQ(edit(chooseKind, Kind::residentialJoist), "");
    EXPECT_EQ(record().Tributary, 2);
}

TEST_F(ProductEdits, TrussTakesSeveralPicksUntilOneIsTyped) {
    makeTaperedTruss();
    edit(pickDepths, Rows{2, 1});
    edit(pickSpacings, Rows{2, 4});
    listPicks(member);
    // A reference, so that the last expectation sees the lists emptied by the change of kind.
    const RunChoices& lists = document.OutputData();
    EXPECT_EQ(lists.ProductList, "N|T");
    EXPECT_EQ(lists.DepthList, "12|14");
    EXPECT_EQ(lists.TributaryList, "16|24");
    EXPECT_EQ(seriesChoices(member).Picked, Rows{0});
    EXPECT_EQ(depthChoices(member).Picked, (Rows{1, 2}));
    EXPECT_EQ(spacingChoices(member).Picked, (Rows{2, 4}));

    edit(enterCustomDepth, "14");
    EXPECT_EQ(depthChoices(member).Picked, Rows{2});
    edit(chooseKind, Kind::joist);
    EXPECT_EQ(lists.ProductList + lists.DepthList + lists.TributaryList, "");
}

TEST_F(ProductEdits, CustomDepthStaysWithinTheList) {
    makeTaperedTruss();  // rises by 10 in, up to 48 in
    const char* outside = "Custom depth is not within the allowed range.";
    const struct {
        const char *typed, *told;
        float depth;
    } cases[] = {
        {"24.35", "", 24.4f},   {"24.25", "", 24.2f}, {"11.9", outside, 24.2f},
        {"39", outside, 24.2f}, {"0", "", 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(edit(enterCustomDepth, c.typed), c.told);
        EXPECT_FLOAT_EQ(record().Depth, c.depth);
        EXPECT_EQ(depthChoices(member).Custom, platform::as<std::string>(platform::widened(c.depth)));
    }
}

}  // namespace
}  // namespace selvara
