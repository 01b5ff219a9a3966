/*
 * Checks the sentences that slipsIn() gives for a small list of offered products. The list in
 * offered and the tables from products() agree with each other, so a slip can only come from the
 * change that a test makes. slipsAfter() makes that change in the text and runs the check. One
 * test makes mistakes and looks for the sentence about each, the other makes changes that must not
 * matter. A size added to the list or to the tables needs its counterpart in the other, or the
 * second test fails.
 */
#include "OfferCheck.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "platform/Texts.h"

namespace selvara {
namespace {

// Two joists, and a beam that some users are offered alone.
constexpr const char* offered = R"(# Two joists and a beam
0,,,2025-01-15
M,BEAM,,ZQ..;GLB..
M,DEFL,,240;360
L,ASD,,Duration;Floor;Snow
L,LSD,,Duration;Floor;Snow
S0,,,Vek-I;ZQ..;GLB..
S1,,,GLB..
P0,,,165;210
P1,,,Kestrum
P2,,,24F
W0,,,1.75;3.5
D0,,,9.5;14
D1,,,9.5
USER,,,,
SERIES,S0
PRODUCT,Vek-I,P0,2
WIDTH,165,,D1,,
WIDTH,210,,D0,,
PRODUCT,ZQ..,P1,4
WIDTH,Kestrum,W0,D0,,
PRODUCT,GLB..,P2,3
WIDTH,24F,W0,D0,,
USER,,GLBONLY,,
SERIES,S1
PRODUCT,GLB..,P2,3
WIDTH,24F,W0,D0,,
)";

// Holds just the sizes that offered leads to: one for 165, two for 210, and four each for Kestrum
// and 24F, from two widths and two depths.
PropertyTables products() {
    PropertyTables tables;
    const auto add = [&](const char* category, const char* item, std::vector<float> widths,
                         std::vector<float> depths) {
        // Names and Physical are matched by index, so each call adds one entry to both. The entry
        // has to be in Physical before the loops run, because physicalCount() then gives its index
        // to the products.
        tables.Names.push_back({"", item, "", category, item, ""});
        tables.Physical.emplace_back();
        for (const float width : widths)
            for (const float depth : depths)
                tables.Products.push_back(
                    {.PhysicalIndex = tables.physicalCount(), .Width = width, .Depth = depth});
    };
    // The single 0 makes a product without a width. With an empty list of widths the loops would
    // add nothing.
    add("Vek-I", "165", {0}, {9.5f});
    add("Vek-I", "210", {0}, {9.5f, 14});
    add("ZQ..", "Kestrum", {1.75f, 3.5f}, {9.5f, 14});
    add("GLB..", "24F", {1.75f, 3.5f}, {9.5f, 14});
    return tables;
}

// Changes each place where text occurs: "ZQ..;GLB.." with its line end stands in both M,BEAM and
// S0, and both lose GLB... The first check catches a text that is no longer in offered, which
// would otherwise leave the list as it was.
std::vector<std::string> slipsAfter(const char* text, const char* change) {
    EXPECT_TRUE(platform::contains(offered, text)) << text;
    return slipsIn(platform::replaceAll(offered, text, change), products(), {"ENGR", ""});
}

TEST(OfferCheck, NamesEachSlip) {
    struct Case {
        const char *text, *slip, *sentence;
    };
    // One mistake can lead to several slips. D0 serves 210, Kestrum and 24F, so a depth of 16
    // added there concerns three products, and the case names the sentence for one of them. Where
    // GLBONLY is taken away, both USER parts serve the same user, who then has two lines for
    // GLB...
    const Case cases[] = {
        {"0,,,2025-01-15", "0,,,28.12.2026", "The line that begins with 0 has no date such as 2026-12-31."},
        {"0,,,2025-01-15", "0,,,1/15/2025", "The line that begins with 0 has no date such as 2026-12-31."},
        {"0,,,2025-01-15", "O,,,2025-01-15", "The line that begins with 0 has no date such as 2026-12-31."},
        {"ZQ..;GLB..\n", "ZQ..\n", "The line M,BEAM lacks \"GLB..\"."},
        {"M,BEAM,,ZQ..", "M,BEAM,,Vek-I;ZQ..", "The line M,BEAM has \"Vek-I\"."},
        {"240;360", "L/240;L/360", "The line M,DEFL needs a list of numbers."},
        {"L,ASD,,Duration;Floor", "L,ASD,,Duration;Flor",
         "The lines L,ASD and L,LSD need a heading, and then names of load types."},
        {"S0,,,Vek-I;", "S0,,,vek-i;", "A user needs one line PRODUCT,vek-i, and has 0."},
        {"S0,,,Vek-I;", "S0,,,", "Vek-I is in the product data, but no list offers it."},
        {"P0,,,165;210", "P0,,165;210",
         "The line \"P0,,165;210\" cannot be used. It needs 4 fields, and has 3."},
        {"P0,,,165;210", "P0,,,165,210",
         "The line \"P0,,,165,210\" cannot be used. It needs 4 fields, and has 5."},
        {"P0,,,165;210", "P0,,,165", "Vek-I 210 is in the product data, but no list offers it."},
        {"P0,,,165;210", "P0,,,165:210", "A user needs one line WIDTH,165:210, and has 0."},
        {"1.75;3.5", "1.75;3.5in",
         "The line \"WIDTH,Kestrum,W0,D0,,\" cannot be used. \"3.5in\" is no number."},
        {"D0,,,9.5;14", "D0,,,9.5;14;16", "Vek-I 210 depth 16 is offered, but the product data lacks it."},
        {"USER,,,,\n", "UESR,,,,\n", "No line USER is for the installed user."},
        {"USER,,GLBONLY,,", "USER,,GLUONLY,,", "The line USER,,GLUONLY is for no user."},
        {"USER,,GLBONLY,,", "USER,,,,", "A user needs one line PRODUCT,GLB.., and has 2."},
        {"SERIES,S0\n", "", "A user needs one line SERIES, and has 0."},
        {"SERIES,S0", "SERIES,S7", "There is no list \"S7\"."},
        {"PRODUCT,Vek-I,P0,2", "PRODUCT,Vek-I,P0,", "The line PRODUCT,Vek-I needs a number of plies."},
        {"PRODUCT,ZQ..,P1,4", "PRODCUT,ZQ..,P1,4", "A user needs one line PRODUCT,ZQ.., and has 0."},
        {"WIDTH,210,,D0,,", "WIDTH,210,,D1,,",
         "Vek-I 210 depth 14 is in the product data, but no list offers it."},
        {"WIDTH,210,,D0,,", "WIDTH,210,,D7,,", "There is no list \"D7\"."},
        {"WIDTH,Kestrum,W0,D0,,", "WIDTH,Kestrum,,D0,,",
         "ZQ.. Kestrum width 1.75 is in the product data, but no list offers it."},
    };
    // The sentence must come exactly once; others may stand beside it, and are printed if the
    // check fails.
    for (const Case& c : cases) {
        const std::vector<std::string> found = slipsAfter(c.text, c.slip);
        EXPECT_EQ(std::ranges::count(found, c.sentence), 1) << c.slip << "\n" << platform::join(found, "\n");
    }
}

TEST(OfferCheck, TakesWhatLeadsToTheSameLists) {
    // The part for GLBONLY can go because the first USER part already offers all the products, and
    // S5 may hold an unknown name because no SERIES line leads to it.
    const std::pair<const char*, const char*> cases[] = {
        {"\n", "\r\n"},
        {"# Two", "\xEF\xBB\xBF# Two"},
        {"165;210", " 165 ; 210;"},
        {"165;210", "165 210"},
        {"SERIES,S0", "SERIES,s0,,,"},
        {"P1,,,Kestrum\nP2,,,24F", "p2,,,24F\nP1,,,Kestrum"},
        {"USER,,GLBONLY,,\nSERIES,S1\nPRODUCT,GLB..,P2,3\nWIDTH,24F,W0,D0,,\n", ""},
        {"S1,,,GLB..", "S5,,,none\nS1,,,GLB.."},
        {"PRODUCT,Vek-I,P0,2", "product , Vek-I , p0 , 2"},
    };
    for (const auto& [text, same] : cases)
        EXPECT_EQ(platform::join(slipsAfter(text, same), "\n"), "") << same;
}

}  // namespace
}  // namespace selvara
