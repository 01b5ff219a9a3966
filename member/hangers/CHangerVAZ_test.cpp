/*
 * Checks the hanger query without a service: how list codes are split, which values are refused
 * and with what error, and what the choice lists hold. Each test works on its own hanger, mostly
 * through a table of cases. Within a test the cases share that hanger, so some of them depend on
 * what the earlier ones left behind.
 */
#include "CHangerVAZ.h"

#include <gtest/gtest.h>

#include <functional>

#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

TEST(HangerAngle, CarriesItsDirectionInTheListCode) {
    struct Case {
        double written, angle;
        std::int32_t direction;
    };
    // The order of these rows matters. The three codes without an angle must leave the 45 and 2 of
    // the second row, and the last row must clear them.
    const Case cases[] = {
        // clang-format off
        {65581,  45, 1},
        {131117, 45, 2},
        {131072, 45, 2}, // no angle: what was written before stays
        {-5,     45, 2},
        {30,     45, 2}, // no direction code
        {0,      0,  0},
        // clang-format on
    };
    CHangerVAZ hanger;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.written);
        hanger.Skew(0, c.written);
        // Skew is written in the first slot and Slope in the last, so both ends of the slot range
        // are used.
        hanger.Slope(2, c.written);
        hanger.tfoc(c.written);
        hanger.tfsl(c.written);
        for (double angle : {hanger.Skew(0), hanger.Slope(2), hanger.tfoc(), hanger.tfsl()})
            EXPECT_EQ(angle, c.angle);
        for (int type : {hanger.SkewType(0), hanger.SlopeType(2), hanger.tfocType(), hanger.tfslType()})
            EXPECT_EQ(type, c.direction);
    }
}

TEST(HangerQuery, RefusesWhatTheServiceDoesNotKnow) {
    CHangerVAZ hanger;
    // Gives the plies a value other than their default, so that a refused write which still
    // changed or reset them would show in the final comparison.
    hanger.hPly(2);
    const HangerRequestRecord before = hanger.FillHangerRequestRecord();
    struct Case {
        std::function<void()> write;
        std::int32_t error;
        const char *source, *description;
    };
    // Written out here and not taken from the platform's constant, so a change of that constant
    // makes the test fail.
    constexpr std::int32_t base = -2147221504;
    // Most values lie just past a limit, such as 12 for a Sort that ends at 11. The call jPly(3,
    // 5) is wrong in slot and plies and must report the plies; jPly(3, 2) is wrong in the slot
    // alone.
    const Case cases[] = {
        // clang-format off
        {[&] { hanger.Sort(12); },      base + 514, "CHangerVAZ.sort",   "sort value is out of range"      },
        {[&] { hanger.Style(8); },      base + 514, "CHangerVAZ.style",  "style value is out of range"     },
        {[&] { hanger.hPly(0); },       base + 514, "CHangerVAZ.hPly",   "hPly value is out of range"      },
        {[&] { hanger.jPly(3, 5); },    base + 514, "CHangerVAZ.jPly",   "jPly value is out of range"      },
        {[&] { hanger.jPly(3, 2); },    base + 515, "CHangerVAZ.jPly",   "jPly(3) index is out of range"   },
        {[&] { hanger.jType(0, 59); },  base + 514, "CHangerVAZ.jType",  "jType value is out of range"     },
        {[&] { hanger.Uplift(-1, 1); }, base + 515, "CHangerVAZ.uplift", "uplift(-1) index is out of range"},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.description);
        try {
            c.write();
            // Reached only when the write was not refused.
            ADD_FAILURE();
        } catch (const platform::Error& error) {
            EXPECT_EQ(error.number, c.error);
            EXPECT_EQ(error.source, c.source);
            EXPECT_STREQ(error.what(), c.description);
        }
    }
    // The angle setters check their slot as the getters do, so they give errIndex here and not
    // base + 515.
    EXPECT_EQ(platform::errorOf([&] { hanger.Skew(3, 65537); }), platform::errIndex);
    EXPECT_EQ(platform::errorOf([&] { hanger.jWidth(3); }), platform::errIndex);
    // Compares the whole record, so a refused write may not have touched another field either.
    EXPECT_EQ(hanger.FillHangerRequestRecord(), before);
}

TEST(HangerHeader, TellsLedgersFromOtherHeaders) {
    CHangerVAZ hanger;
    hanger.hType(65537);
    EXPECT_EQ(hanger.hType(), 1);
    EXPECT_EQ(hanger.ledgerType(), 1);
    // The second write must also take back the ledger flag that the first one set.
    hanger.hType(9);
    EXPECT_EQ(hanger.hType(), 9);
    EXPECT_EQ(hanger.ledgerType(), 0);
}

TEST(HangerLists, OfferTheirCodes) {
    CHangerVAZ hanger;
    struct Case {
        std::vector<HangerOption> list;
        std::size_t rows, row;
        HangerOption option;
    };
    // Sets the flag on the shared hanger and leaves it set. The table's initializers run from top
    // to bottom, so the row with the full header list has to stand above the rows that call this.
    const auto forLimitStates = [&] {
        hanger.LimitStatesMethod = true;
        return hanger.HeaderTypeList();
    };
    // The rows picked are mostly edges: 170 is the last of 171 and holds 131072 + 85 = 131157.
    // Under limit states, row 13 is the last filled one and row 14 the first blank.
    const Case cases[] = {
        // clang-format off
        {CHangerVAZ::JoistSkewList(),           171, 1,   {65537, "1º Left"}        },
        {CHangerVAZ::JoistSkewList(),           171, 170, {131157, "85º Right"}     },
        {CHangerVAZ::JoistSlopeList(),          91,  90,  {131117, "45º Down"}      },
        {CHangerVAZ::TopFlangeOpenClosedList(), 61,  1,   {131073, "1º Open"}       },
        {CHangerVAZ::TopFlangeSlopedDownList(), 71,  0,   {0, "0 None"}              },
        {hanger.HeaderTypeList(),               29,  16,  {65549, "Ledger LVL DF/SP"}},
        {forLimitStates(),                      17,  13,  {65550, "Ledger PSL"}      },
        {forLimitStates(),                      17,  14,  {}                         },
        // clang-format on
    };
    for (const Case& c : cases) {
        // An assertion and not an expectation, because a shorter list must end the test before the
        // row is read.
        ASSERT_EQ(c.list.size(), c.rows);
        EXPECT_EQ(c.list[c.row], c.option) << c.list[c.row].Text;
    }
}

}  // namespace
}  // namespace selvara
