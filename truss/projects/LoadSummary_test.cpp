/*
 * Checks the places of loads in both directions, and then the wording of whole loads. The first
 * test builds its input by hand; the others take a load from a stored truss, change some fields,
 * and compare the text and the messages reported on the way.
 */
#include "LoadSummary.h"

#include <gtest/gtest.h>

#include "LoadReferences.h"
#include "LoadTables.h"
#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

TEST(LoadReferences, TurnADistanceIntoAPositionAndBack) {
    TrussInput input;
    input.ReferenceSpan = 288;
    for (const End end : bothEnds) {
        input[end].OffsetDistance = 10;
        input[end].SupportWidth = 3.5;
    }
    input.LeftEnd.TopChordEnd = -6;
    input.RightEnd.TopChordEnd = 290;
    // The offset of 10 now runs to the middle of the support, so half its width comes off: the
    // inside face is 8.25 beyond 288.
    input.RightEnd.OffsetLocationIndex = SupportFace::centreLine;

    struct Case {
        int location, point;
        double distance, position;
    };
    const Case cases[] = {
        // clang-format off
        {1, fromGridLine,    24, 24    },
        {2, fromGridLine,    24, 264   },
        {1, fromTopChordEnd, 10, 4     },
        {2, fromTopChordEnd, 10, 280   },
        {1, fromSupport,     20, 13.5  }, // the support lies from -10 to -6.5
        {2, fromSupport,     20, 276.25}, // and from 299.75 to 296.25
        {0, fromSupport,     20, 20    },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.position);
        // Exact comparison works here because all the numbers are whole, halves or quarters, which
        // a double holds without rounding.
        EXPECT_EQ(LocationFromReference(input, c.distance, c.location, c.point), c.position);
        EXPECT_EQ(LocationToReference(input, c.position, c.location, c.point), c.distance);
    }
    // Point 4 is no ReferencePoint. Both directions then give 0, not the number passed in.
    EXPECT_EQ(LocationFromReference(input, 24, 2, 4), 0);
    EXPECT_EQ(LocationToReference(input, 24, 1, 4), 0);

    // Measured to the inside face itself, the offset is used as it is, and the width no longer
    // counts.
    input.LeftEnd.OffsetLocationIndex = SupportFace::inside;
    EXPECT_EQ(SupportReferencePoint(input, 1), -10);
}

struct LoadSummaries : testing::Test, StoredTruss {
    LoadSummaries() : StoredTruss(Fixture::trussA) { units.LoadUnitSettings(); }
    std::string summary(SummaryBase base, bool lineBreaks = false) {
        return BuildLoadSummaryText(units, records, load, base, lineBreaks);
    }

    Units units{services};
    // This runs before the constructor's body has loaded the unit settings. That does no harm,
    // since reading loads converts nothing.
    LoadGroupDetail load = LoadTables(units, job, 1).loads(1)[1];  // 5 lb/in from 96 to 192
};

TEST_F(LoadSummaries, TellALoadInTheUsersUnitsFromItsReference) {
    // 5 lb/in times 12 is 60 pounds per foot.
    EXPECT_EQ(summary(SummaryBase::gridLine), "Dead 0, live 60 PLF from 96.000\" to 192.000\"");

    load.LoadTypeID = numberOf(LoadType::angled);
    load.LoadUnitsID = numberOf(Quantity::force);
    load.ReferenceLocationID = numberOf(End::right);
    load.AnglefromHorizontal = 0.523598776;
    load.LoadAppliedToID = appliedUpLeft;
    EXPECT_EQ(summary(SummaryBase::description, true),
              "Dead 0, live 5 LBS at 192.000\", 30.0° from the horizontal.\r\n"
              "   Class: Floor, duration factor 1.00.\r\n"
              "   On the top chord, measured from the grid line at the right end.\r\n"
              "   Acts up and to the left.");
    // No message means that every text these two templates asked for was found.
    EXPECT_EQ(takeMessages(), "");
}

TEST_F(LoadSummaries, SayWhatTheTextsLack) {
    load.LoadClassID = 9;
    EXPECT_NE(summary(SummaryBase::description).find("Class: INVALID, duration factor INVALID. On"),
              std::string::npos);
    // Two entries read "INVALID" but only one message comes: the duration is refused by its range
    // check, not by a lookup.
    EXPECT_EQ(takeMessages(), "No matching LoadClassesForCBO record for  9\n");

    load.LoadTypeID = 8;
    EXPECT_EQ(summary(SummaryBase::gridLine), "INVALID");
}

}  // namespace
}  // namespace trelvapi
