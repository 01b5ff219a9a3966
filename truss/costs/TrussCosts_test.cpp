/*
 * Checks the pricing values against a small layout with round lengths, and then the costs of a
 * full design. The fixture's model is built by hand, so rows and totals can be worked out on
 * paper. The last test designs a whole truss twice, with and without unit costs, and compares
 * amounts and messages.
 */
#include "TrussCosts.h"

#include <gtest/gtest.h>

#include "PricingValues.h"
#include "truss/output/ChordPieces.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/DesignedTruss.h"
#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

using namespace platform;

// Top chord 294 and bottom chord 282 long, 25 pins, and 24 webs that rise 14.5 in 12.
class CostsOfTrussR : public testing::Test, public ReadyTruss {
protected:
    CostsOfTrussR() : ReadyTruss(Fixture::trussR) {}

    // Initialized after the ReadyTruss base, on whose records the reference below depends. Through
    // that reference a test changes the truss's own input.
    const TrussModel model = modelOfTrussR();
    TrussInput& input = records.input;
};

TEST_F(CostsOfTrussR, EachMaterialIsOneRow) {
    MemberDesignTables tables;
    tables.NodeChordRow = Table<int>::withRows(model.NodeCount);
    tables.Webs = Table<WebDesign>::withRows(model.WebMemberCount);
    // Nodes 12 and 14 have the first grade. Half of each member that meets them counts for it,
    // four halves of 12 in or 48 in together, and the other 528 of the 576 in are of the second
    // grade.
    for (int node = 1; node <= 29; ++node) tables.NodeChordRow[node] = node == 12 || node == 14 ? 1 : 2;
    for (int web = 1; web <= 24; ++web) tables.Webs[web].MaterialRow = 1;
    const UnitCosts unitCosts{{{CostKind::chord, properties.ChordMaterialTable[1].ChordMaterialID}, 0.2},
                              {{CostKind::chord, properties.ChordMaterialTable[2].ChordMaterialID}, 0.1},
                              {{CostKind::web, properties.WebMaterialTable[1].WebMaterialID}, 0.05},
                              {{CostKind::pin, 1}, 0.8}};

    const TrussCosts costs = CostWebsAndPins(model, input, properties, tables, unitCosts);
    EXPECT_EQ(costs.rows.size(), 4u);
    // A web is sqrt(14.5^2 + 12^2) = 18.8215 in long.
    EXPECT_NEAR(costs.total(), 48 * 0.2 + 528 * 0.1 + 24 * 18.8215 * 0.05 + 25 * 0.8, 0.001);
    EXPECT_FALSE(costs.lacksUnitCosts);
    // Without unit costs each counts as 1, so the total is the plain sum of inches and pins.
    EXPECT_NEAR(CostWebsAndPins(model, input, properties, tables, {}).total(), 576 + 24 * 18.8215 + 25, 0.01);
}

TEST_F(CostsOfTrussR, LoadAndLengths) {
    // Both chords are in one piece, so their right halves stay 0.
    EXPECT_EQ(CostChords(model, input), (BySegment<double>{294, 282, 0, 0}));

    // The area loads are held in psi, so 20 psf is divided by 144.
    records.parameters.BaseLoads.TCPartLoad = 20.0 / 144;
    EXPECT_NEAR(PricingLoad(records.parameters, input), (40 + 15 + 20) * 2, 0.01);

    EXPECT_EQ(PricingLength(input), 25);
    input.RightEnd.BottomChordEnd = 309.5;  // 26 ft from the top chord's left end
    EXPECT_EQ(PricingLength(input), 26);

    // The cutoff alone changes nothing; it is taken off once the end is marked as a minimum.
    records.chords.ChordCutoff[Segment::topRight] = 3;
    EXPECT_EQ(TopChordFeet(model, input, records.chords), 25);
    input.RightEnd.IsTopChordMinimum = true;
    EXPECT_EQ(TopChordFeet(model, input, records.chords), 24);
}

TEST(TrussCosts, ADesignIsCostedInFullAndOnlyWarnsWithoutUnitCosts) {
    DesignedTruss truss(Fixture::trussA);
    const auto amountCosted = [&] {
        double amount = 0;
        // Pins are counted by the piece, so they stay out of a sum of inches.
        for (const CostRow& row : truss.run.costs.rows) amount += row.kind == CostKind::pin ? 0 : row.amount;
        return amount;
    };
    ASSERT_EQ(truss.design(), std::nullopt);
    double length = 0;
    for (int member = 1; member <= truss.model.MemberCount; ++member)
        length += truss.model.MemberLength[member];
    // Equal sums show that no member was left without a material or counted twice.
    EXPECT_NEAR(amountCosted(), length, 1e-6);
    const std::string withCosts = truss.takeMessages();
    EXPECT_FALSE(truss.run.costs.lacksUnitCosts);

    // A file that is no database stands for a damaged one. The design must still succeed, with the
    // warning ahead of the same messages as before.
    writeFile(truss.services.CommonDataFolder() / costsFile, "no database");
    truss.unitCosts = ReadUnitCosts(truss.services);
    ASSERT_EQ(truss.design(), std::nullopt);
    EXPECT_EQ(
        truss.takeMessages(),
        "Unit costs are missing, so the ranking of the trusses does not rest on their costs.\n" + withCosts);
}

}  // namespace
}  // namespace trelvapi
