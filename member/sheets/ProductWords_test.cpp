/*
 * Checks product descriptions and truss findings against the real string table, setting name,
 * plies, profile and status by hand instead of running a design.
 */
#include "ProductWords.h"

#include "SheetTest.h"

namespace selvara {
namespace {

using ProductWords = TrussSheetTest;

TEST_F(ProductWords, NameTheProduct) {
    struct Case {
        const char* item;
        const char* name;
        int plies;
        MemberProfile profile;
        const char* description;
    };
    // The first row keeps the leading blank of a single ply. The last has the brand in the item
    // but not in the name, so the sign goes to the end.
    const Case cases[] = {
        {"210", "11.875 INCH Vek-I 210", 1, parallelProfile, " 11.875\" Vek-I 210"},
        {"Kestrum", "1.75 x 14 INCH Kestrum", 3, taperedProfile, "TAPERED TRIPLE 1.75 x 14\" Kestrum™"},
        {"Kestrum", "1.75 x 14 INCH LVL", 6, parallelProfile, "SEXTUPLE 1.75 x 14\" LVL™"},
    };
    IDesign& design = output.Design();
    for (const Case& c : cases) {
        results.productName = c.name;
        design.Item(c.item);
        design.Multiple(c.plies);
        design.Profile(c.profile);
        EXPECT_EQ(ProductDescription(services.texts, design), c.description);
    }
    // No plies, one ply and a number without a word of its own all give empty text, not an error.
    for (const int plies : {0, 1, 7}) EXPECT_EQ(MultipleWord(services.texts, plies), "");
}

TEST_F(ProductWords, TellWhatIsInTheWayOfATruss) {
    struct Case {
        std::int32_t status;
        const char *heading, *explanation;
    };
    // 0x148 and 0x144 both contain 0x40, which alone asks for special hardware. The clip outranks
    // it, and the geometric case drops it.
    const Case cases[] = {
        {0, "", ""},
        {0x148, "Bearing clip overloaded.", ""},
        {0x40, "Special hardware required.", "Hardware to support"},
        {0x144, "Geometric constraint encountered. Contact your", "Examples of geometric constraints"},
    };
    for (const Case& c : cases) {
        const auto text = [&](StatusText which) {
            return DesignNotesStatusText(services.texts, c.status, which);
        };
        EXPECT_TRUE(text(statusHeading).starts_with(c.heading)) << text(statusHeading);
        EXPECT_TRUE(text(statusExplanation).starts_with(c.explanation)) << text(statusExplanation);
        EXPECT_EQ(text(openWebNotice).empty(), c.status == 0);
    }
}

}  // namespace
}  // namespace selvara
