/*
 * Exercises the project row and the parameter sets against the job file of the fixture, partly
 * through the functions themselves and partly with SQL that sets up or inspects stored columns.
 * The round trips compare what is read back with what was saved, including the values that storing
 * changes. The tests of status save a designed copy first and then an input copy, because a save
 * of the input copy compares the two and may take the status of trusses back to 1. Which trusses
 * that reaches depends on their set, on their status and on whether they match a truss of the set.
 */
#include "ProjectRows.h"

#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;

// Takes the keys once, from the records the base fixture has filled, so later changes to the
// records do not move the tests to another set.
struct ProjectRows : JobFileTest {
    const ParameterSetKeys defaults = parameterSetOf(records);

    // Without a second argument this stores the input copy and so also runs the comparison with
    // the designed copy.
    void save(const DesignParameterInput& parameters, Copy copy = Copy::input) {
        SaveDesignParameters(services, job, defaults, parameters, copy);
    }
    // The answer is dropped: for a missing set the result is a default-constructed input.
    DesignParameterInput read() {
        DesignParameterInput parameters;
        ReadDesignParameters(job, defaults, parameters);
        return parameters;
    }
};

TEST_F(ProjectRows, TheProjectComesBack) {
    records.identity.ProjectName = "007";
    records.identity.CityState = "L'Île-Perrot, QC";
    records.project = {.ProjectBuildingCode = 7,
                       .DesignMethodologyID = DesignMethod::limitStates,
                       .Methodology = 3,
                       .ProjectMFRCapacityLimit = 100.5};
    records.durations.Project[DesignMethod::allowableStress] = {0.81f, 1.02f, 1.13f, 1.24f, 1.35f, 1.46f};
    records.durations.Project[DesignMethod::limitStates] = {0.61f, 0.92f, 1.03f, 1.14f, 1.25f, 1.36f};
    SaveProjectInfo(job, records, Copy::input);
    // Each column is picked from a different method, to show that the two rows of six factors are
    // not mixed up: snow is the third factor of the first, 1.13, and earthquake the sixth of the
    // second, 1.36.
    EXPECT_EQ(select("ASD_LoadDurations_SnowLoad, LSD_LoadDurations_EarthquakeLoad FROM ProjectInfo"),
              "1.13 1.36");

    JobRecords back;
    ASSERT_TRUE(ReadProjectInfo(services, job, "00000", back));
    records.project.ProjectMFRCapacityLimit = 100;  // whole percents
    EXPECT_EQ(back.project, records.project);
    EXPECT_EQ(back.durations, records.durations);
    EXPECT_EQ(back.identity.ProjectName + back.identity.CityState, "007L'Île-Perrot, QC");

    EXPECT_FALSE(ReadProjectInfo(services, job, "11111", back));
    run("UPDATE ProjectInfo SET CityState = '', BuildingCode = 4");
    // An empty location makes the answer False, but the records are filled all the same: the
    // building code just set to 4 arrives. A caller can't take False to mean that its records are
    // untouched.
    EXPECT_FALSE(ReadProjectInfo(services, job, "00000", back));
    EXPECT_EQ(back.project.ProjectBuildingCode, 4);
}

TEST_F(ProjectRows, AParameterSetComesBack) {
    DesignParameterInput set{
        .MemberApplication = Application::commercialFloor,
        .ApplicationLoadTYPE = LoadClass::snow,
        .ApplicationLoadFactor = 1.15f,
        .BaseLoads = {.TCLiveLoad = 0.4, .TCDeadLoad = 0.1, .TCPartLoad = 0.2, .BCDeadLoad = 0.03},
        .ConcentratedLoadRequirement = 2000,
        .FullUnbalancedSnowLoad = true,
        .DeflectionIndex = 2,
        .CompressionChordAnalysis = 4,
        .WoodReductionFactor = 0.9,
        .RepetitiveMemberIncrease = false,
        .WetUse = true,
        .DeckMaterialIndex = 6,
        .CeilingMaterialIndex = 2,
        .ToppingMaterialIndex = 3,
        .GluedFlooring = true};
    save(set);
    EXPECT_EQ(read(), set);
    // The column holds the reduction in percent, not the factor: 0.9 is stored as 10, and comes
    // back as 0.9.
    EXPECT_EQ(select("WoodReductionFactor FROM DesignParameterInfo"), "10");

    // A floor whose layers are null reads as one with index 0 for both.
    run("UPDATE DesignParameterInfo SET CeilingMaterialIndex = NULL, ToppingMaterialIndex = NULL");
    set.CeilingMaterialIndex = set.ToppingMaterialIndex = 0;
    EXPECT_EQ(read(), set);

    // The row still holds deck 6, but under this application the deck is read as no value.
    run("UPDATE DesignParameterInfo SET MemberApplication = 3");
    EXPECT_EQ(read().DeckMaterialIndex, std::nullopt);
    set.MemberApplication = Application::roof;
    // The set still carries deck 6 and layers 0 here. Saving it as a roof writes -999 to the three
    // columns instead.
    save(set);
    EXPECT_EQ(
        select("DeckMaterialIndex, CeilingMaterialIndex, ToppingMaterialIndex FROM DesignParameterInfo"),
        "-999 -999 -999");

    DesignParameterInput kept = set;
    EXPECT_FALSE(ReadDesignParameters(job, {"00000", "NO SUCH SET"}, kept));
    EXPECT_EQ(kept, set);
}

// A uses the default set, B has status 5 but uses ROOF, and C has status 7. Changes to the default
// set may therefore move A alone.
TEST_F(ProjectRows, AChangedSetTakesBackTheDesignsMadeWithIt) {
    addMember("B", 5, "ROOF");
    addMember("C", 7);
    records.parameters.ConcentratedLoadRequirement = 300;
    records.parameters.CeilingMaterialIndex = 1;
    // This is the copy the edits below are measured against. It has to be stored before the first
    // of them, since without it there is nothing to differ from.
    save(records.parameters, Copy::designed);

    using Set = DesignParameterInput;
    // The first four cases enclose the tolerances: of 300 lb, 303 still counts as the same and 304
    // does not, and for the live load the limit lies between 0.0004 and 0.001 psi.
    const struct {
        const char* name;
        void (*change)(Set&);
        bool resets;
    } cases[] = {
        {"3 lb more", [](Set& s) { s.ConcentratedLoadRequirement = 303; }, false},
        {"4 lb more", [](Set& s) { s.ConcentratedLoadRequirement = 304; }, true},
        {"0.0004 psi more", [](Set& s) { s.BaseLoads.TCLiveLoad += 0.0004; }, false},
        {"0.001 psi more", [](Set& s) { s.BaseLoads.TCLiveLoad += 0.001; }, true},
        {"less dead load", [](Set& s) { s.BaseLoads.BCDeadLoad = 0; }, true},
        {"no ceiling", [](Set& s) { s.CeilingMaterialIndex = 0; }, true},
        {"another topping", [](Set& s) { s.ToppingMaterialIndex = 2; }, true},
        {"another deck", [](Set& s) { s.DeckMaterialIndex = 6; }, true},
        {"wet use", [](Set& s) { s.WetUse = true; }, true},
    };
    // Each round puts A back to 3, as the round before may have left it at 1, and changes a fresh
    // copy of the parameters, so that differences don't add up.
    for (const auto& c : cases) {
        run("UPDATE MasterIndex SET MemberStatus = 3 WHERE MemberTypeID = 'A'");
        Set changed = records.parameters;
        c.change(changed);
        save(changed);
        EXPECT_EQ(statuses(), c.resets ? "1, 5, 7" : "3, 5, 7") << c.name;
    }

    // The floors of older files have neither layer.
    run("UPDATE MasterIndex SET MemberStatus = 3 WHERE MemberTypeID = 'A';"
        "UPDATE DesignParameterInfo_Designed SET CeilingMaterialIndex = NULL, ToppingMaterialIndex = NULL");
    // A null layer in the designed copy equals index 0 in the input copy, so A stays at 3; index 1
    // below does differ from null.
    records.parameters.CeilingMaterialIndex = 0;
    save(records.parameters);
    EXPECT_EQ(statuses(), "3, 5, 7");
    records.parameters.CeilingMaterialIndex = 1;
    save(records.parameters);
    EXPECT_EQ(statuses(), "1, 5, 7");

    // With ofProject the set no longer matters, so B goes from 5 to 1 although it uses ROOF. C
    // keeps its 7.
    EXPECT_TRUE(ResetStatusForParameterChange(services, job, defaults, Members::ofProject));
    EXPECT_EQ(statuses(), "1, 1, 7");
}

TEST_F(ProjectRows, AChangedSetTakesBackTheTrussesThatMatchItsOwn) {
    addMember("B", 5, "ROOF");
    // B belongs to ROOF but is matched to A, so resetting the default set takes B along, even with
    // ofSet. The mark is written in lower case and still finds A.
    run("UPDATE MasterIndex SET MemberStatus = 5;"
        "INSERT INTO TrussIDInfo_Designed (MemberTypeIDIndex, Matching, MatchToTypeID) VALUES (2, 2, 'a')");
    ResetStatusForParameterChange(services, job, defaults, Members::ofSet);
    EXPECT_EQ(statuses(), "1, 1");
}

TEST_F(ProjectRows, OnlyTwoValuesCanDiffer) {
    run("UPDATE MasterIndex SET MemberStatus = 5");
    EXPECT_TRUE(CheckParameterChange(services, job, defaults));  // never designed
    save(records.parameters, Copy::designed);
    // Written by SQL because save would run the check at once. A null load on one side is no
    // difference, so the status stays at 5.
    run("UPDATE DesignParameterInfo SET BaseLoads_TCLiveLoad = NULL");
    EXPECT_TRUE(CheckParameterChange(services, job, defaults));
    EXPECT_EQ(takeMessages(), "");

    DeleteDesignParameterSet(job, defaults, Copy::input);
    // With the input copy gone, the designed one has no counterpart: the check reports this and
    // leaves the status alone.
    EXPECT_FALSE(CheckParameterChange(services, job, defaults));
    EXPECT_TRUE(takeMessages().starts_with("Unable to load valid information"));
    EXPECT_EQ(statuses(), "5");
}

TEST_F(ProjectRows, ANewSetReplacesBothCopiesOfItsNamesake) {
    save(records.parameters, Copy::designed);
    NewDesignParameterSet(job, {"00000", "ROOF"});
    // The empty name stands for DEFAULTS, whose designed copy, saved above, goes too.
    NewDesignParameterSet(job, {"00000", ""});
    EXPECT_EQ(select("DesignParameterID, BaseLoads_TCLiveLoad FROM DesignParameterInfo ORDER BY 1"),
              "DEFAULTS 0, ROOF 0");
    EXPECT_EQ(select("count(*) FROM DesignParameterInfo_Designed"), "0");

    addMember("B");
    // The keys are those of A; B keeps the set it was added with.
    SetMemberDesignParameter(job, keys, "ROOF");
    EXPECT_EQ(select("DesignParameterID FROM TrussIDInfo"), "ROOF, DEFAULTS");
}

}  // namespace
}  // namespace trelvapi
