// Saving a designed truss, and reading the details of its design back.
#include "MemberSave.h"

#include "DesignDetails.h"
#include "MemberReader.h"
#include "platform/Version.h"
#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;

// The smallest model has two top pins that bear, and one bottom pin between them.
TrussModel smallestModel() {
    TrussModel model;
    // Odd nodes lie on the top chord and even ones on the bottom chord.
    model.NodeCount = 7;
    // The order is webs, top chord, bottom chord: two members meet at node 4, three run from node
    // 1 to 7, and two from node 2 to 6. The counts below must add up to these seven.
    model.MemberNodes = {{3, 4}, {4, 5}, {1, 3}, {3, 5}, {5, 7}, {2, 4}, {4, 6}};
    model.WebMemberCount = model.BottomChordMemberCount = 2;
    model.TopChordMemberCount = 3;
    model.MemberCount = 7;
    model.MemberKind.resize(7);
    // These tables need one entry for each of the seven members.
    for (Table<double>* table : {&model.MemberModulus, &model.MemberArea, &model.MemberInertia,
                                 &model.MemberLength, &model.MemberCos, &model.MemberSin}) {
        table->resize(7);
    }
    // Nodes 3 and 5 are the two top pins, where the webs end.
    model.SupportNodes[End::left].pin = 3;
    model.SupportNodes[End::right].pin = 5;
    return model;
}

// The sample with a made-up design.
struct DesignedJob : SampleJob {
    TrussModel model = smallestModel();
    Properties properties;
    // An empty text says that the reasons were collected and there are none. Left out, the design
    // would count as one with messages.
    DesignOutcome outcome{.failureReasons = ""};
    quenmar::cListBox lstOverLoaded;
    // This is a reference into the records that save() passes on, so a change made here reaches
    // the file.
    StoredDesign& design = records.design;

    DesignedJob() {
        // Tables count from 1, so the rows are 1 and 2.
        properties.WebMaterialTable.resize(2);
        properties.WebMaterialTable[1].WebMaterialID = 121;
        properties.WebMaterialTable[1].PinCodeID = standardPin;
        // Row 2 is the one that the first web below refers to, with the same large pin.
        WebMaterialRow& forked = properties.WebMaterialTable[2];
        forked.WebMaterialID = 125;
        forked.PinCodeID = largePin;
        forked.SplitOrForkTensionWeb = 1;
        properties.ChordMaterialTable.resize(3);
        // Rows 1, 2 and 3 get the material IDs 10, 11 and 12, so a stored ID cannot be mistaken
        // for a row number.
        for (const int row : {1, 2, 3}) properties.ChordMaterialTable[row].ChordMaterialID = 9 + row;

        // The two webs differ in material row, bearing end and pin, and the second has no design
        // type, so swapped rows or columns show up when they are read back.
        design.Materials.Webs = {
            WebDesign{0.25, 0.5, {End::left, std::nullopt}, 2, 1, {1, 0}, largePin},
            WebDesign{0.75, 0.1, {std::nullopt, End::right}, 1, std::nullopt, {0, 0}, standardPin},
        };
        design.Materials.Chords = {ChordGradeRecord{true, 3, 1, 4, 9}, {false, 2, 2, 0, 0}};
        design.PanelLayout = {.Groups = {},
                              .EndToLeftFirstPin = 4,
                              .FirstWeb = 11,
                              .NumberWebs = 2,
                              .BearingPins = {1, 2, 10, 11},
                              .PanelsLocked = true};
        // Two groups on the top and one on the bottom make three rows of PanelDesigns.
        design.PanelLayout.Groups[Chord::top] = {PanelGroup{1, 20, false}, PanelGroup{9, 24, true}};
        design.PanelLayout.Groups[Chord::bottom] = {PanelGroup{10, 23.5, true}};
        design.Bridging.NumberBridgingRows = 1;
        design.Bridging.BridgingRows = {{4, BridgingOffset::afterPin}};
    }

    bool save(InputCopy inputCopy = InputCopy::saveFirst) {
        return SaveMember(services, job, records, {model, properties, outcome, lstOverLoaded}, inputCopy);
    }

    // Counts the rows of the five detail tables together. A table that a test has dropped counts
    // as 0 instead of failing the query.
    int detailRows() const {
        int count = 0;
        for (const char* table :
             {"BridgingDesigns", "PanelDesigns", "PanelDesigns_Misc", "WebDesigns", "ChordDesigns"})
            count += job.JobDB.file().hasTable(table) ? job.JobDB.readTable(table).count() : 0;
        return count;
    }
    // One bridging row, three panel groups, one row of other panel data, two webs and two chords
    // make 9.
    static constexpr int rowsOfTheDesign = 1 + 3 + 1 + 2 + 2;

    DetailsRead loadWebs(StoredDesign& into) {
        return LoadWebDesigns(services, job, member, properties.WebMaterialTable, into);
    }
};

struct MemberSave : testing::Test, DesignedJob {};

TEST_F(MemberSave, TheStatusTellsWhatTheFileHolds) {
    struct Result {
        bool saved;
        const char* status;
        std::vector<int> texts = {};
        int listLines = 0;
    };
    // In the file 5 is clean, 3 is with messages and 1 is not designed.
    const Result clean{true, "5"}, withMessages{true, "3"}, notDesigned{true, "1"};
    // The save answers false here, yet status 1 is stored: the transaction is kept, with the
    // design discarded.
    const Result brokenOff{false, "1", {34511, 34511, 34501}};
    // A refused row is no broken save. It answers true, but the design is discarded and the list
    // box gets one line.
    const Result rowRefused{true, "1", {}, 1};
    const Result notListed{true, "1", {34510, 34509}};

    using J = DesignedJob;
    // Each change is made after a first good save and before the second one, whose result is
    // checked.
    const struct {
        const char* name;
        Result expected;
        void (*change)(J&);
    } cases[] = {
        {"clean", clean, [](J&) {}},
        {"a failure reason", withMessages, [](J& j) { j.outcome.failureReasons = "overloaded"; }},
        {"reasons unknown", withMessages, [](J& j) { j.outcome.failureReasons.reset(); }},
        {"what-if design", withMessages, [](J& j) { j.outcome.LoadGroupsChosen = true; }},
        {"no model", notDesigned, [](J& j) { j.model.NodeCount = 0; }},
        {"no table of notes", clean, [](J& j) { j.run("DROP TABLE ShopNotes"); }},
        {"no chord table", brokenOff, [](J& j) { j.run("DROP TABLE ChordDesigns"); }},
        {"no bridging table", brokenOff, [](J& j) { j.run("DROP TABLE BridgingDesigns"); }},
        {"a web is refused", rowRefused, [](J& j) { j.refuseRows("WebDesigns", "NEW.WebNumber = 2"); }},
        {"no index", notListed, [](J& j) { j.records.identity.MemberTypeIDIndex = 0; }},
    };
    for (const auto& [name, expected, change] : cases) {
        SCOPED_TRACE(name);
        J truss;
        // The earlier details make the later count of 0 meaningful: they must have been removed,
        // not just left unwritten.
        ASSERT_TRUE(truss.save());  // an earlier design is there
        // The sample has 1000, so 77 can only come from the second save.
        truss.records.input.Quantity = 77;
        change(truss);

        EXPECT_EQ(truss.save(), expected.saved);
        EXPECT_EQ(truss.statuses(), expected.status);
        // Status 1 goes with no details, and another status with the full 9 rows.
        EXPECT_EQ(truss.detailRows(), truss.statuses() == "1" ? 0 : rowsOfTheDesign);
        // The user's input is stored in all these cases, even where the save broke off.
        EXPECT_EQ(truss.select("Quantity FROM TrussIDInfo"), "77");
        EXPECT_EQ(truss.lstOverLoaded.ListCount(), expected.listLines);
        // The messages are joined in order, so a wrong order fails as well as a wrong text.
        std::string messages;
        for (const int text : expected.texts) messages += line(text);
        EXPECT_EQ(truss.takeMessages(), messages);
    }
}

TEST_F(MemberSave, ADesignComesBack) {
    records.identity.LastDesigned_DateTime = host.clock;
    ASSERT_TRUE(save());
    EXPECT_EQ(LastDesignedVersion(job, keys), programVersion());
    EXPECT_EQ(select("LastDesigned_DateTime || '' FROM MasterIndex"), "2025-01-15 12:00:00");
    EXPECT_EQ(
        select("ProjectName, MemberApplication FROM ProjectInfo_Designed, DesignParameterInfo_Designed"),
        "00000 2");
    // Material rows are stored as IDs: the top chord has row 3 at the end and row 1 in the main
    // part, which gives 12 and 10; the bottom chord has row 2 for both, which gives 11.
    EXPECT_EQ(select("Chord, ChordMaterialIDEnd, ChordMaterialIDMain FROM ChordDesigns"), "1 12 10, 2 11 11");
    // The first web has material row 2, so ID 125, and bears at its left end, stored as 1. The
    // second bears at its right end, stored as 2; 0 means no bearing, and its missing design type
    // is stored as -999.
    EXPECT_EQ(select("WebMaterialID, LeftEndBearing, RightEndBearing, DesignType FROM WebDesigns"),
              "125 1 0 1, 121 0 2 -999");

    StoredDesign back;
    Table<BridgingPin> pins;
    EXPECT_TRUE(ReadStoredLayout(services, job, keys, back.PanelLayout));
    EXPECT_TRUE(loadWebs(back).found);
    EXPECT_TRUE(LoadChordDesigns(job, member, back.Materials.Chords).found);
    EXPECT_FALSE(ReadBridgingLocations(job, member, back.Bridging, pins).marked);
    EXPECT_EQ(back.PanelLayout, design.PanelLayout);
    EXPECT_EQ(back.Materials, design.Materials);
    // Loading the webs also fills the fixed web materials with the same designs.
    EXPECT_EQ(back.FixedWebMaterials, design.Materials.Webs);
    EXPECT_EQ(back.Bridging.NumberBridgingRows, 1);
    // Bridging comes back as a table of pins: row 1, after pin 4.
    EXPECT_EQ(pins, (Table<BridgingPin>{{1, BridgingOffset::afterPin, 4}}));
}

// The transaction is lost at the last table, as it is when the program is killed there.
TEST_F(MemberSave, ASaveThatCannotEndLeavesTheOldTruss) {
    ASSERT_TRUE(save());
    records.input.Quantity = 77;
    // A what-if design would store status 3, so the 5 found below can only be the old one.
    outcome.LoadGroupsChosen = true;
    // RAISE(ROLLBACK) makes SQLite end the whole transaction and not just the failed statement, so
    // the rows written before it are lost too.
    run("CREATE TEMP TRIGGER Crash BEFORE INSERT ON ChordDesigns BEGIN SELECT RAISE(ROLLBACK, 'gone'); END");

    EXPECT_FALSE(save());
    // UNION drops equal rows, so a single 1000 shows that both copies still have the old quantity.
    EXPECT_EQ(select("Quantity FROM TrussIDInfo UNION SELECT Quantity FROM TrussIDInfo_Designed"), "1000");
    EXPECT_EQ(statuses(), "5");
    EXPECT_EQ(detailRows(), rowsOfTheDesign);
}

TEST_F(MemberSave, OnlyACleanDesignHasPrices) {
    // The order matters: the last case gives no status, so the 5 of the case before it stays while
    // the prices are cleared. In the clean case 110 / 12 = 9.167 and 24 * 12 = 288.
    const std::pair<std::optional<DesignStatus>, const char*> cases[] = {
        {DesignStatus::withMessages, "3 -999 -999"},
        {DesignStatus::clean, "5 9.167 288"},
        {std::nullopt, "5 -999 -999"},
    };
    for (const auto& [status, stored] : cases) {
        SaveTrussInput(services, job, records,
                       {.copy = Copy::designed, .status = status, .pricing = Pricing{110, 24}});
        EXPECT_EQ(
            select("MemberStatus, round(PriceLoad, 3), PricingLength FROM MasterIndex, TrussIDInfo_Designed"),
            stored);
    }
}

TEST_F(MemberSave, APlainSaveKeepsTheStatusAndAddsNoRow) {
    run("UPDATE MasterIndex SET MemberStatus = 7");
    records.input.Quantity = 77;
    EXPECT_TRUE(SaveMember(services, job, records));
    EXPECT_EQ(select("MemberStatus, Quantity FROM MasterIndex, TrussIDInfo"), "7 77");

    // With its row gone, a plain save still stores the project but adds no truss row. Only
    // addIfMissing brings the row back.
    run("DELETE FROM TrussIDInfo");
    records.identity.ProjectName = "School";
    EXPECT_TRUE(SaveMember(services, job, records));
    EXPECT_EQ(select("ProjectName, (SELECT count(*) FROM TrussIDInfo) FROM ProjectInfo"), "School 0");
    EXPECT_TRUE(SaveTrussInput(services, job, records, {.addIfMissing = true}));
    EXPECT_EQ(select("Quantity FROM TrussIDInfo"), "77");
}

TEST_F(MemberSave, ATrussThatIsNotListedGetsNoRow) {
    records.identity.MemberTypeID = "Z";
    records.identity.MemberTypeIDIndex = 0;
    EXPECT_FALSE(SaveTrussInput(services, job, records, {.addIfMissing = true}));
    // The database's own error text follows the two blanks, so only the beginning is compared.
    EXPECT_TRUE(takeMessages().starts_with("The truss input could not be written:  "));
    // The row of the sample's own truss is still the only one.
    EXPECT_EQ(select("MemberTypeIDIndex FROM TrussIDInfo"), "1");

    EXPECT_FALSE(SaveMember(services, job, records));
    EXPECT_EQ(takeMessages(), line(34501));
}

TEST_F(MemberSave, LeavingATrussSavesOnlyInputThatHasNoDesign) {
    // The first case meets all conditions and saves. Each of the others fails one: status 4
    // already counts as a clean design, then there is a model, then the supports are missing.
    const struct {
        int status;
        bool hasModel, configured, saves;
    } cases[] = {
        {3, false, true, true}, {4, false, true, false}, {1, true, true, false}, {1, false, false, false}};
    records.input.Quantity = 77;
    for (const auto& c : cases) {
        const std::string status = std::to_string(c.status);
        run("UPDATE TrussIDInfo SET Quantity = 1; UPDATE MasterIndex SET MemberStatus = " + status);
        // The blanks around the name check that the list text is trimmed before the status is
        // looked up.
        SaveIfNotDesigned(services, job, records, c.hasModel ? model : TrussModel{}, c.configured, " A ");
        EXPECT_EQ(select("MemberStatus, Quantity FROM MasterIndex, TrussIDInfo"),
                  status + (c.saves ? " 77" : " 1"));
    }
}

TEST_F(MemberSave, AReplacementThatFailsHalfWayLeavesTheOldRowsAlone) {
    // The refusal hits the group of the bottom chord, so the replacement breaks off between its
    // rows.
    refuseRows("PanelDesigns", "NEW.Chord = 2");
    EXPECT_FALSE(DetailWriter(services, job, member, lstOverLoaded).SavePanelDesigns(design.PanelLayout));
    EXPECT_EQ(lstOverLoaded.List(0) + "\n", line(34505));
    // Both old rows are there with StatusFlag 0, so they still count as current.
    EXPECT_EQ(select("StatusFlag, Quantity FROM PanelDesigns"), "0 12, 0 11");
}

TEST_F(MemberSave, MarkedRowsAreReportedAndReadOnlyWithoutCurrentOnes) {
    StoredDesign back;
    // Before the first save there are no rows to find, and that gives no message.
    EXPECT_FALSE(loadWebs(back).found);
    EXPECT_FALSE(LoadChordDesigns(job, member, back.Materials.Chords).found);
    EXPECT_EQ(takeMessages(), "");

    ASSERT_TRUE(save());
    // The webs are doubled and the two copies marked, with a capacity of 9 that would show if they
    // were read. The chords are all marked, with no current row beside them.
    run(R"(INSERT INTO WebDesigns SELECT * FROM WebDesigns;
           UPDATE WebDesigns SET StatusFlag = 1, TensionCapacity = 9
           WHERE rowid > (SELECT min(rowid) + 1 FROM WebDesigns);
           UPDATE ChordDesigns SET StatusFlag = 1)");
    for (const DetailsRead read : {loadWebs(back), LoadChordDesigns(job, member, back.Materials.Chords)})
        EXPECT_TRUE(read.found && read.marked);
    // The webs came from the current rows, and the chords from the marked ones because there was
    // nothing else.
    EXPECT_EQ(back.Materials, design.Materials);

    DeleteMarkedRows(job, member, DetailTable::webs);
    EXPECT_FALSE(loadWebs(back).marked);
}

TEST_F(MemberSave, WebsThatDoNotFitTheMaterialsAreNotTaken) {
    // The material table has just two rows, with the IDs 121 and 125, so an ID of 122 or a pointer
    // of 3 fits neither. The last change has no condition and gives both webs the number 1.
    const char* changes[] = {
        "WebMaterialID = 122 WHERE WebNumber = 2",
        "SourceDataPointer = 3 WHERE WebNumber = 2",
        "HoleType = 1 WHERE WebNumber = 1",
        "HoleType = 2 WHERE WebNumber = 2",
        "HoleType = 3 WHERE WebNumber = 2",
        "RightEndType = 1 WHERE WebNumber = 2",
        "WebNumber = 1",
    };
    const MessageRoutine::Shown shown(services.messages, host);
    for (const char* change : changes) {
        SCOPED_TRACE(change);
        // Saving again in each round replaces the webs that the round before has changed.
        ASSERT_TRUE(save(InputCopy::keep));
        run(std::string("UPDATE WebDesigns SET ") + change);
        StoredDesign back;
        EXPECT_FALSE(loadWebs(back).found);
        // A refused read leaves the target as it was, with no web taken over from the rows that
        // did fit.
        EXPECT_EQ(back, StoredDesign{});
        EXPECT_EQ(takeMessages(), line(6045));
        EXPECT_EQ(host.asked.back().title + "\n", line(6046));
    }
}

}  // namespace
}  // namespace trelvapi
