/*
 * Checks DefaultsEdits against real job records: text goes in through enter() or a code through
 * pick(), and the outcome is read back as shown text, as stored values and as what said() reports
 * to the user. The tests share a fixture whose edits object and records belong to one engine, so a
 * test can also write a record directly and see how the edits show or judge it. Within a test the
 * steps build on each other, and their order matters.
 */
#include "DefaultsEdits.h"

#include "truss/testing/DialogTest.h"

namespace trelvapi {
namespace {

using Box = DefaultsBox;
using List = DefaultsList;

class DefaultValues : public DialogTest {
protected:
    // The live, dead, partition and concentrated load.
    std::string loads() const {
        return edits.text(Box::topLive) + " " + edits.text(Box::topDead) + " " + edits.text(Box::partition) +
               " " + edits.text(Box::concentrated);
    }
    // Reads the entry through at(), so a chosen place outside the list fails the test with an
    // exception.
    std::string chosen(List list) const {
        const DefaultsEdits::Choices choices = edits.choices(list);
        return choices.entries.at(choices.chosen).Text;
    }
    // Changes the units of display alone. The stored loads stay in pounds and inches, which lets a
    // test compare the metric text with the same stored number.
    void useMetricLoads() {
        Units& units = engine.units;
        units.ActiveUOM.Force = {2, "", "KN", units.GetConversionFactor(Quantity::force, 2)};
        units.ActiveUOM.AreaLoad = {4, "", "KPA", units.GetConversionFactor(Quantity::areaLoad, 4)};
    }

    DefaultsEdits edits{engine};
    DesignParameterInput& parameters = records.parameters;
};

// Picking the code after the class brings the loads anew, here in metric text: 50 pounds per
// square foot are 2.39 kPa, shown as 2.4, and 2000 pounds are 8.896 kN, shown as 8.9, while the
// record keeps 2000. The partition load becomes 1 instead of the .7 that 15 pounds would give, so
// it does depend on the code. Code 3 has no such loads for this class, and the user is told.
TEST_F(DefaultValues, AStructureClassBringsTheLoadsOfTheBuildingCode) {
    for (const auto& [structureClass, expected] :
         {std::pair{1, "40 15 0 0"}, {2, "50 15 15 2000"}, {3, "30 15 0 0"}, {4, "20 15 0 0"}}) {
        edits.pick(List::structureClass, structureClass);
        EXPECT_EQ(loads(), expected);
        EXPECT_EQ(edits.text(Box::bottomDead), "0");
    }

    useMetricLoads();
    edits.pick(List::structureClass, 2);
    edits.pick(List::code, 7);
    EXPECT_EQ(loads(), "2.4 .7 1 8.9");
    EXPECT_EQ(parameters.ConcentratedLoadRequirement, 2000);
    EXPECT_EQ(said(), "");

    edits.pick(List::code, 3);
    EXPECT_EQ(said(), "Unable to initialize default application loads.");
}

// The same class 1 is picked twice with different results: gluing depends on the class that is
// left, not just on the one that is picked.
TEST_F(DefaultValues, OnlyAFloorThatWasARoofIsGlued) {
    edits.pick(List::structureClass, 1);
    EXPECT_FALSE(parameters.GluedFlooring);

    edits.pick(List::structureClass, 3);
    EXPECT_EQ(parameters.ApplicationLoadTYPE, LoadClass::snow);
    EXPECT_FLOAT_EQ(parameters.ApplicationLoadFactor, 1.15f);
    EXPECT_EQ(parameters.DeckMaterialIndex, std::nullopt);
    // Set by hand so that the return to a floor has something to clear.
    parameters.FullUnbalancedSnowLoad = true;

    edits.pick(List::structureClass, 1);
    EXPECT_TRUE(parameters.GluedFlooring);
    EXPECT_FALSE(parameters.FullUnbalancedSnowLoad);
    EXPECT_EQ(parameters.DeckMaterialIndex, 4);
}

// Class 4 is picked first because code 7 does not offer it: the stored class has to move to one of
// the three that remain. The last line proves just that the truss input was changed by the code.
TEST_F(DefaultValues, TheCanadianCodeHasNoRoofWithoutSnowAndForgetsTheSupports) {
    edits.pick(List::structureClass, 4);
    const TrussInput before = records.input;
    edits.pick(List::code, 7);
    EXPECT_EQ(edits.choices(List::structureClass).entries.size(), 3u);
    EXPECT_EQ(chosen(List::structureClass), "Residential floor");
    EXPECT_NE(records.input, before);
}

// The wood factor is stored as what is left, so 0.85 shows as a reduction of 15%. A chord analysis
// that the list lacks appears as its bare number, and a deck that was never set still shows an
// entry.
TEST_F(DefaultValues, ListsShowTheStoredCodeEvenOneThatTheyLack) {
    parameters.WoodReductionFactor = 0.85;
    parameters.CompressionChordAnalysis = 3;
    parameters.DeckMaterialIndex.reset();
    EXPECT_EQ(chosen(List::woodReduction), "15%");
    EXPECT_EQ(chosen(List::chordAnalysis), "3");
    EXPECT_EQ(chosen(List::deck), "23/32 in panel");
}

// An accepted entry need not read back as typed: 10 for the bottom live load shows 0. Empty text
// counts as zero, which the dead load and the capacity limit allow and a duration does not. The
// cases run on the same records, so the closing checks see the last accepted values: 300 per
// square foot kept as 300 / 144 per square inch, and 120% kept as 1.2.
TEST_F(DefaultValues, AnEntryIsTakenWithinItsLimits) {
    struct Case {
        Box box;
        const char* typed;
        const char* shown;  // none when it is refused
    };
    const Case cases[] = {
        {Box::topLive, "300", "300"},
        {Box::topLive, "301", nullptr},
        {Box::topDead, "", "0"},
        {Box::bottomLive, "10", "0"},
        {Box::concentrated, "9999", "9999"},
        {Box::concentrated, "10000", nullptr},
        {Box::snowDuration, "120", "120%"},
        {Box::snowDuration, "126%", nullptr},
        {Box::snowDuration, "", nullptr},
        {Box::capacityLimit, "95", "95%"},
        {Box::capacityLimit, "103", nullptr},
        {Box::capacityLimit, "", "0%"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.typed);
        const JobRecords before = records;
        EXPECT_EQ(edits.enter(c.box, c.typed), c.shown != nullptr);
        // This relies on said() giving what was told since it was last called; otherwise the
        // refusal of 301 would spoil the accepted case after it.
        EXPECT_EQ(said().empty(), c.shown != nullptr);
        if (c.shown)
            EXPECT_EQ(edits.text(c.box), c.shown);
        else
            EXPECT_TRUE(records == before);
    }
    EXPECT_NEAR(parameters.BaseLoads.TCLiveLoad, 300 / 144.0, 1e-6);
    EXPECT_EQ(records.durations.Project[DesignMethod::allowableStress][LoadClass::snow], 1.2f);
}

// The values are put straight into the records, as enter() refuses a limit such as 103. A factor
// of 1.9 is 190%, above 178%. Once methodology 2 is picked, correcting the capacity limit is
// enough to pass.
TEST_F(DefaultValues, TheCheckNumbersItsFindingsAndLeavesLimitStatesFactorsAlone) {
    records.durations.Project[DesignMethod::allowableStress][LoadClass::wind] = 1.9f;
    records.project.ProjectMFRCapacityLimit = 110;
    EXPECT_FALSE(edits.ValidateDefaultsInput());
    EXPECT_EQ(said(),
              "1. Wind load duration, above the maximum of 178%.\r\n"
              "2. Capacity limit, above the maximum of 102%.\r\n");

    edits.pick(List::methodology, 2);
    edits.enter(Box::capacityLimit, "100");
    EXPECT_TRUE(edits.ValidateDefaultsInput());
    EXPECT_EQ(edits.text(Box::floorDuration), "1");
}

// The limit has to be judged on the stored value. With one decimal, 300 pounds per square foot are
// 14.36 kPa and read 14.4, which converts back to about 300.75 and would be refused. 301 pounds
// also read 14.4, so the text cannot tell the two apart.
TEST_F(DefaultValues, ALoadAtItsLimitIsNotRefusedForTheRoundingOfItsText) {
    useMetricLoads();
    parameters.BaseLoads.TCLiveLoad = 300.0 / 144;
    parameters.ConcentratedLoadRequirement = 9999;
    EXPECT_TRUE(edits.ValidateDefaultsInput()) << said();
    parameters.BaseLoads.TCLiveLoad = 301.0 / 144;
    EXPECT_FALSE(edits.ValidateDefaultsInput());
}

// The second case breaks two rules at once, and their messages are joined by a line break in a
// fixed order. The last two cases are the ones that must pass without a word.
TEST_F(DefaultValues, CodeMethodAndAnalysisMustFitTogether) {
    struct Case {
        int code, methodology, analysis;
        bool wet;
        int reduction;
        std::string said;
    };
    const Case cases[] = {
        // clang-format off
        {1, 2, 0, true,  0,  wording(21515)                        },
        {4, 1, 0, true,  0,  wording(21516) + "\n" + wording(21517)},
        {4, 1, 3, false, 0,  wording(21516)                        },
        {1, 1, 2, false, 10, wording(21517)                        },
        {1, 1, 0, false, 0,  ""                                    },
        {7, 2, 5, true,  10, ""                                    },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        edits.pick(List::code, c.code);
        edits.pick(List::methodology, c.methodology);
        edits.pick(List::chordAnalysis, c.analysis);
        edits.pick(List::woodReduction, c.reduction);
        // Neither the boxes nor the lists of DefaultsEdits include wet use, so it is set in the
        // record.
        parameters.WetUse = c.wet;
        EXPECT_EQ(edits.CheckCodeRules(), c.said.empty());
        EXPECT_EQ(said(), c.said);
    }
}

}  // namespace
}  // namespace trelvapi
