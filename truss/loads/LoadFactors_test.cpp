/*
 * Checks the factors that come out of the installed load factor file, and the factors for spacing
 * and length that member checks use. The LoadFactors tests change the records or the database of a
 * StoredTruss and read the tables anew for each case. Their expected numbers therefore depend on
 * the data in that file as well as on the code. The CheckFactors tests need no database and fill
 * the few fields that they use by hand.
 */
#include "LoadFactors.h"

#include <gtest/gtest.h>

#include "CheckFactors.h"
#include "LoadsTest.h"
#include "platform/Error.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

LoadFactorTables factorsOf(StoredTruss& truss) {
    return ReadLoadFactors(truss.services, truss.records.project, truss.records.parameters);
}

TEST(LoadFactors, AHeavyFloorLoadCountsInFullBesideWind) {
    StoredTruss truss;
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    // The two loads lie on either side of the limit less its tolerance: 99 / 144 = 0.6875 psi
    // stays light, 99.95 / 144 = 0.6941 psi counts as heavy.
    for (const auto& [psf, factor] : {std::pair{99.0, 1.0}, {99.95, 2.0}}) {
        truss.records.parameters.BaseLoads.TCLiveLoad = psf / 144;
        const LoadFactorTables tables = factorsOf(truss);
        EXPECT_EQ(tables.Combinations[5].LoadFactor[LoadClass::live], factor);
        // Combination 6 has no live load and combination 2 has it as the principal load, so
        // neither may change with the weight of the load.
        EXPECT_EQ(tables.Combinations[6].LoadFactor[LoadClass::live], 0);
        EXPECT_EQ(tables.Combinations[2].LoadFactor[LoadClass::live], 1.5);
    }
    // By limit states the uplift factor raises no message, whatever its value.
    EXPECT_EQ(truss.takeMessages(), "");
}

TEST(LoadFactors, AnEditionMayAskForLess) {
    struct Case {
        DesignMethod method;
        int edition, combination;
        LoadClass loadClass;
        double factor;
    };
    using enum DesignMethod;
    // These are combination factors, which deflections use alone, so the load factor has no part
    // in the result. Rows that differ only in the edition show that the query selects by it: live
    // load in combination 3 is 1 for edition 0 and 0.5 for 2010.
    const Case cases[] = {
        {limitStates, 0, 3, LoadClass::live, 1},
        {limitStates, 2010, 3, LoadClass::live, 0.5},
        {limitStates, 2010, 8, LoadClass::snow, 0.5},
        {limitStates, 2015, 8, LoadClass::snow, 1},
        {allowableStress, 0, 20, LoadClass::roof, 0.75},
        {allowableStress, 2009, 20, LoadClass::roof, 0.75},
        {allowableStress, 2012, 20, LoadClass::roof, 0},
        {allowableStress, 2021, 23, LoadClass::snow, 0.75},
        {allowableStress, 2024, 23, LoadClass::snow, 0.143},
    };
    StoredTruss truss;
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.edition << " " << c.combination);
        truss.records.project.DesignMethodologyID = c.method;
        const LoadFactorTables tables = ReadLoadFactors(truss.services, truss.records.project,
                                                        truss.records.parameters, {.CodeEdition = c.edition});
        EXPECT_NEAR(tables.Combinations[c.combination].CombinationFactor[c.loadClass], c.factor, 0.001);
    }
}

// As a companion it has a factor that is larger by 0.5 than that of other floor loads (NBC, 4.1.3.2.(7)),
// also where it was entered in the place of a smaller one.
TEST(LoadFactors, TheFloorLoadOfStorageAreasIsALargerCompanion) {
    StoredTruss truss;
    truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
    constexpr int besideSnow = 3, besideWind = 5, besideEarthquake = 13;
    // The last number is the combination factor, which must stay the same however heavy the load
    // is.
    const std::tuple<int, int, double> cases[] = {
        {2010, besideSnow, 0.5}, {2010, besideWind, 0.5}, {2010, besideEarthquake, 0.5},
        {2015, besideSnow, 1},   {2015, besideWind, 0.5}, {2015, besideEarthquake, 0.5},
        {0, besideSnow, 1},
    };
    for (const auto& [edition, combination, usual] : cases) {
        SCOPED_TRACE(testing::Message() << edition << " " << combination);
        // Base load, load entered in its place, and what the product of the factors gains. With 40
        // and 100 the entered load decides, although its other end is left at its default.
        for (const auto& [psf, entered, more] :
             {std::tuple{80, 0, 0.0}, {100, 0, 0.5}, {40, 80, 0.0}, {40, 100, 0.5}}) {
            truss.records.parameters.BaseLoads.TCLiveLoad = psf / 144.0;
            // The 24 turns a load per area into one per length, which the reading undoes by
            // dividing by the group's spacing.
            const EnteredLoad load{.type = LoadType::tapered,
                                   .liveAtEnd = entered * 24 / 144.0,
                                   .replaces = true,
                                   .units = areaLoadUnits};
            const StoredLoadGroups groups{.Groups = {enteredGroup(1, {load})}};
            const LoadCombination found =
                ReadLoadFactors(truss.services, truss.records.project, truss.records.parameters,
                                {.CodeEdition = edition}, groups)
                    .Combinations[combination];
            const double forDeflections = found.CombinationFactor[LoadClass::live];
            EXPECT_EQ(forDeflections, usual);
            // The gain comes through the load factor: 0.5 needs a factor of 2 to reach 1, and 1
            // needs 1.5 to reach 1.5. These values are exact in binary, so they can be compared
            // for equality.
            EXPECT_EQ(forDeflections * found.LoadFactor[LoadClass::live], usual + more);
        }
    }
}

TEST(LoadFactors, DoubtfulOrMissingRowsAreTold) {
    StoredTruss truss;
    // Neither 0 nor 1, so the message is due. The test sets no design method and relies on the
    // stored truss being designed by allowable stress.
    truss.host.change(loadFactorFile, "UPDATE UpliftFactor SET Factor = 0.9");
    factorsOf(truss);
    EXPECT_TRUE(truss.takeMessages().starts_with("MESSAGE TO DEVELOPER"));

    // The load factors are a required query, so an empty result throws instead of leaving a truss
    // without load.
    truss.host.change(loadFactorFile, "DELETE FROM LoadFactor");
    EXPECT_THROW(factorsOf(truss), platform::Error);
}

TEST(CheckFactors, GoByTheSpacing) {
    TrussInput input;
    DesignParameterInput parameters;
    input.BuildingCodeRepetitiveMember = parameters.RepetitiveMemberIncrease = true;
    // A spacing slightly above 24 in still counts as 24, while 24.1 does not.
    EXPECT_TRUE(RepetitiveFlag(input, parameters, 24.002, 0));
    EXPECT_FALSE(RepetitiveFlag(input, parameters, 24.1, 3));
    parameters.RepetitiveMemberIncrease = false;
    // Switching off the parameter is enough, even at 16 in and with the input's own flag still
    // set.
    EXPECT_FALSE(RepetitiveFlag(input, parameters, 16, 3));

    Properties properties;
    properties.ChordMaterialTable.resize(1);
    properties.ChordMaterialTable[1].RepetitiveMemberID = Lumber::lvl;
    properties.DesignMethodology.RepetitiveMemberFactor = {1.15, 1.04};
    TrussLoadGroup group;
    group.LoadGroupOCSpacing = 48;
    EXPECT_EQ(SpacingFactor(group), 0.95);
    // The material alone does not give the increase; the group's flag must be set. LVL then takes
    // the second of the two factors.
    EXPECT_EQ(RepetitiveFactor(properties, 1, group), 1);
    group.RepetitiveFlag = true;
    EXPECT_EQ(RepetitiveFactor(properties, 1, group), 1.04);
}

TEST(CheckFactors, OnlySpansAboveSeventyFeetLoseTension) {
    ChordMaterialRow grade;
    grade.LenEffGage = 20;
    grade.LenEffZ = 0.5;
    grade.LenEffKb = 1.5;
    grade.LenEffKw = 1.2;
    grade.LenEffKp = 1.1;
    // 840 in is exactly 70 ft, where nothing is lost yet.
    EXPECT_EQ(LengthEffectFactor(grade, TrussProfile::parallel, 840), 1);
    // At 960 in, or 80 ft, (20 / 80) to the power 0.5 is 0.5, and 0.5 * 1.5 * 1.2 = 0.9. A pitched
    // truss also takes the 1.1, which gives 0.99.
    EXPECT_DOUBLE_EQ(LengthEffectFactor(grade, TrussProfile::tapered, 960), 0.9);
    EXPECT_DOUBLE_EQ(LengthEffectFactor(grade, TrussProfile::pitched, 960), 0.99);
    grade.LenEffKp = 2;
    // With 2 in place of 1.1 the product would be 1.8; the factor is held at 1.
    EXPECT_EQ(LengthEffectFactor(grade, TrussProfile::pitched, 960), 1);
}

}  // namespace
}  // namespace trelvapi
