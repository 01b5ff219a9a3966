/*
 * Checks which messages a design brings, in what words and in which list, on trusses that are
 * really designed. Many tests design a truss once, then change its input or results by hand and
 * list the messages again without a new design, so that a single rule can be seen at work.
 * expectMessages does this for a table of changes and puts the truss back after each. Other tests
 * set the input before the design and look for lines in its outcome.
 */
#include "DesignMessages.h"

#include <gtest/gtest.h>

#include "platform/Texts.h"
#include "truss/design/MessagesAndNotes.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/testing/DesignedTruss.h"

namespace trelvapi {
namespace {

// A truss to be designed, with short names for the parts that the tests change. Its reference
// members are bound to its own records and run; a copy would still refer to those of the first, so
// it must not be copied.
struct Truss : DesignedTruss {
    explicit Truss(Fixture fixture = Fixture::sample) : DesignedTruss(fixture) {
        // Starts the job with an empty set of load groups. A test that needs loads in the design
        // itself saves its own before it calls design().
        SaveLoadGroups(job, records.identity.MemberTypeIDIndex, {});
    }

    // The messages in lines: "W" and a warning, or "C" and a caution.
    std::string messages() const {
        std::string text;
        // Warnings stand before cautions, each in the order found. Each line ends with a line
        // feed, on which the search in expectMessages relies.
        for (const MessageText& line : run.findings.warnings) text += "W " + line.words + "\n";
        for (const MessageText& line : run.findings.cautions) text += "C " + line.words + "\n";
        return text;
    }

    // The messages after a change of the finished design.
    std::string messagesAnew() {
        // The findings are emptied first, so that the text returned comes from this listing alone
        // and not from the design before it.
        run.findings = {};
        listMessages(context());
        return messages();
    }

    // Puts the group straight into the loads that have been analysed. No forces are worked out
    // from it; only messages that read the list can change.
    void addLoads(int group, double spacing, const Table<TrussGroupLoad>& loads) {
        run.analysed.loadList.Groups.add(
            {.LoadGroup = group, .LoadGroupOCSpacing = spacing, .LoadGroupComment = "", .Loads = loads});
    }

    // Its row of bridging has a hole beside the middle, and goes.
    TrussGroupLoad& addPost() {
        // Besides the load, the rout at each node is set to one value, which makes the nodes alike
        // in that respect.
        std::ranges::fill(tables.NodeRout, 8);
        Table<TrussGroupLoad>& loads = run.analysed.loadList.Groups[1].Loads;
        loads.resize(1);
        // Tables count from 1, so the only load left is at index 1. The reference holds until the
        // table is resized or replaced.
        return loads[1];
    }
    // Turns the single load of addPost into a tapered one. It ends at 12 * 23.833 + 2 * 4.25 =
    // 294.496 inches, the length of the twelve top panels and 4.25 inches twice.
    void addDrift() {
        TrussGroupLoad& load = addPost();
        load.LoadTypeID = LoadType::tapered;
        load.LoadEndLocation = 12 * 23.833 + 2 * 4.25;
    }

    // Gives the entry itself, to be overwritten by the test. The node must have a value, as it is
    // read without a check.
    DeflectionExtreme& sagAt(std::optional<int> node) {
        return run.deflections.DeflectionExtremes[*node].Downward;
    }

    // These follow the records and the run when expectMessages assigns the saved ones back, as
    // assignment changes the objects and not where they are.
    TrussInput& input = records.input;
    DesignParameterInput& parameters = records.parameters;
    MemberDesignTables& tables = run.tables;
};

// The sample brings this warning without any change, so it never shows among the lines that a
// change of the sample adds.
const std::string lightTruss =
    "W The top chord and the bearings use no more than half of their capacity. A lighter truss may do.\n";
const std::string unlikeEnds = "C The layout is not symmetric. Mark the left end before erection.\n";

// The function is a plain pointer, so a lambda given here cannot capture and must reach everything
// through the truss. The messages are the new lines joined by line feeds, with none at the end; an
// empty text means that nothing may be added.
struct Change {
    void (*make)(Truss&);
    std::string messages;
};

// Each change starts from the truss as it is now, and adds its messages to those that the truss has.
void expectMessages(Truss& truss, const std::vector<Change>& changes) {
    // A failed assertion leaves only this helper, not the test that called it. Without a finished
    // design the changes would have nothing to work on.
    ASSERT_TRUE(truss.run.isFinished);
    // These three are copies, as each change writes into the originals.
    const DesignRun run = truss.run;
    const JobRecords records = truss.records;
    const RunOptions options = truss.options;
    // The line feed in front gives the first line the same frame as the others. A line is then
    // found only as a whole, not as part of a longer one.
    const std::string before = "\n" + truss.messages();
    for (const Change& change : changes) {
        change.make(truss);
        std::string added;
        for (const std::string& line : platform::split(truss.messagesAnew(), "\n")) {
            // Only new lines are collected. A message that goes away with a change, as the one on
            // the light truss does when a bearing is at 102 percent, is not part of the
            // comparison.
            if (!line.empty() && before.find("\n" + line + "\n") == std::string::npos)
                added += (added.empty() ? "" : "\n") + line;
        }
        EXPECT_EQ(added, change.messages) << "change " << &change - changes.data();
        // Puts the truss back, so that the changes do not add up and their order does not matter.
        truss.run = run;
        truss.records = records;
        truss.options = options;
        // This flag belongs to the services and is not among the copies, so it is set by hand; one
        // of the changes turns it off.
        truss.services.flags.APIMode = true;
    }
    // None of the listings may have raised a message outside the lists.
    EXPECT_EQ(truss.takeMessages(), "");
}

// The sample has 24 webs; its top panels are the members 26 to 37, the bottom panels 40 to 50.
void expectOfSample(const std::vector<Change>& changes) {
    Truss truss;
    truss.design();
    expectMessages(truss, changes);
}

// Sets only what tells where the load acts and of what type it is; amounts and positions keep
// their defaults.
TrussGroupLoad loadAt(int node, LoadType type, int appliedTo = appliedAtPosition) {
    TrussGroupLoad load;
    load.LoadTypeID = type;
    load.LoadAppliedToID = appliedTo;
    load.PanelPointNode = node;
    return load;
}

TEST(DesignMessages, AreCountedInTheSummary) {
    Truss truss;
    truss.design();
    EXPECT_EQ(truss.messages(), lightTruss);  // 38.6 % in the top chord, 44.9 % at the bearings
    const quenmar::cListBox& list = truss.forms.gfrmDesign.lstOverLoaded;
    EXPECT_EQ(list.List(0), "This design has  1 warning(s),  0 caution(s) and  5 shop note(s).");

    // The length is kept to show below that the old summary is replaced and not just pushed down.
    const int lines = list.ListCount();
    // Two lines but one caution, as the second begins with blanks. The user's note raises the shop
    // notes from 5 to 6.
    truss.run.findings.cautions = {"A caution", "     that goes on"};
    truss.records.design.ShopNotes.UserNotes.add("a");
    AddMessageSummary(truss.services, truss.context().lists(), truss.records.design.ShopNotes,
                      Summary::replace);
    EXPECT_EQ(list.List(0), "This design has  1 warning(s),  1 caution(s) and  6 shop note(s).");
    EXPECT_EQ(list.ListCount(), lines);
}

TEST(DesignMessages, CallNoTrussLightThatIsOverloadedInAnotherWay) {
    Truss truss;
    truss.design();
    const MemberDesignTables tables = truss.tables;
    constexpr int panel = 30;
    // The pin at the start of the panel, since that is the one which bLightTrussWarning looks at
    // for this panel.
    const int pin = truss.run.mesh.model.MemberNodes[panel].start;
    truss.tables.ChordMemberDesign[panel].ShearRatio = 1.99;
    EXPECT_EQ(truss.messagesAnew().find(lightTruss), std::string::npos);
    // The tables are put back first, so that the pin alone keeps the warning away in the second
    // half.
    truss.tables = tables;
    truss.tables.PanelPointDesign[pin].CrossGrainRatio = 1.99;
    EXPECT_EQ(truss.messagesAnew().find(lightTruss), std::string::npos);
}

TEST(DesignMessages, CautionOfTheDeflectionInTheGradesThatWereChosen) {
    Truss truss(Fixture::trussR);
    truss.design();
    // No result is altered here: the caution must come from the design as it stands.
    EXPECT_NE(truss.messages().find("C Live load deflection of 0.549\" exceeds the limit of 0.480\"\n"),
              std::string::npos)
        << truss.messages();
}

TEST(DesignMessages, EveryLineCarriesTheTypeOfItsOwnMessage) {
    Truss truss;
    truss.design();
    // Bearings above 100 percent are there to bring warnings, and wet use to bring a caution, so
    // that both lists have lines to look at.
    truss.tables.DesignReactionPercent = {110, 120};
    truss.parameters.WetUse = true;
    truss.messagesAnew();
    constexpr int warning = 2, remark = 4;
    // The type comes with the text of the message and not from the list it is in. A line without a
    // kind makes value() throw, which fails the test.
    EXPECT_EQ(truss.run.findings.warnings[0].kind.value().ErrorType, warning);
    EXPECT_EQ(truss.run.findings.warnings[1].kind.value().ErrorType, warning);
    EXPECT_EQ(truss.run.findings.cautions[0].kind.value().ErrorType, remark);
}

// clang-format off
TEST(DesignMessages, OfTheInput) {
    // The settings change after the design, so the member results stay as they were. A tapered
    // profile turns the caution on the concentrated load into a warning. The clip without a style
    // at the left end is passed over, so that only the right end is named.
    expectOfSample({
        {[](Truss& t) { t.options.OldDesignFlag = true; },
         "W This design was made by an earlier version. Design the truss again."},
        {[](Truss& t) { t.input.Camber = CamberMode::percent, t.input.CamberAmount = 12.4; },
         "C The camber is 12 percent of the largest deflection."},
        {[](Truss& t) { t.parameters.WoodReductionFactor = 0.85; },
         "C The wood strengths are reduced by 15.0% as set for the project."},
        {[](Truss& t) { t.parameters.ConcentratedLoadRequirement = 2000; },
         "C Top chord checked for a concentrated load of 2000.0 LBS on any area 30\" square."},
        {[](Truss& t) { t.parameters.ConcentratedLoadRequirement = 2000, t.input.Profile = TrussProfile::tapered; },
         "W The concentrated load was not checked for this truss."},
        {[](Truss& t) { t.records.project.ProjectBuildingCode = 4, t.input.BearingClipRecords[End::left].Style = ClipStyle::notSet; },
         "C Check that the building code accepts this bearing clip (right end)."},
        {[](Truss& t) { t.input.Series = 10; }, "W Both chords of this series should be LVL."},
    });
}

TEST(DesignMessages, OfTheLoads) {
    // Node 7 is the third top pin and node 6 the second bottom pin. Groups 3 and 12 have the same
    // spacing, but only group 3 is named; group 1 appears in the text as the application loads.
    expectOfSample({
        {[](Truss& t) { t.addLoads(2, 24, {loadAt(5, LoadType::point), loadAt(7, LoadType::angled)}); },
         "C Loads at an angle need support against horizontal movement.\n"
         "C Load at an angle (load group 02, load 02) acts at Top Pin 03."},
        {[](Truss& t) { t.addLoads(1, 24, {loadAt(6, LoadType::point, appliedOnInvertedClip)}); },
         "C Load on an inverted bearing clip (load group 01, load 01) acts at Btm Pin 02."},
        {[](Truss& t) { t.addLoads(3, 96, {}), t.addLoads(12, 96, {}); },
         "W The truss spacing is more than the effective width of the deck for load group(s) 3."},
        {[](Truss& t) { t.run.analysed.loadList.Groups[1].LoadGroupOCSpacing = 96, t.addLoads(3, 96, {}); },
         "W The truss spacing is more than the effective width of the deck for load group(s) 3 and the application loads."},
    });
}

TEST(DesignMessages, OfTheChords) {
    expectOfSample({
        {[](Truss& t) {
             // Top panels count from member 26 and bottom panels from 40, so members 27, 28 and 29
             // are top panels 2, 3 and 4, and 41 is bottom panel 2. Panel 3 drops out because its
             // table value was found. Member 41 appears in the second line too, with the 1234 lb
             // of its governing case.
             t.parameters.CompressionChordAnalysis = 0;
             for (int member : {27, 28, 29, 41}) t.tables.ChordMemberDesign[member].CompressionRatio = 1.03;
             t.tables.ChordMemberDesign[28].TarrowValueFound = true;
             t.tables.ChordPanelGoverningCase[41][Sense::compression] = 1;
             t.run.analysed.cases.ChordAxialTable[1][41][Sense::compression] = 1234;
         },
         "C These panels are overloaded and have no value in the panel table: top chord 02, 04, bottom chord 02\n"
         "C Bottom chord panels in compression, with their forces (LBS): 02= 1234.0"},
        {[](Truss& t) { t.run.analysed.cases.PinShearPeak[9] = 1350, t.run.analysed.cases.PinShearPeakCase[9] = 2; },
         "W Bridging overloads the chord across the grain at top chord pin 04 = 150.0%"},
        {[](Truss& t) { t.tables.EndPinRecord[Chord::top][End::right].PinToEndDistance = 1.985; }, ""},
        {[](Truss& t) { t.tables.EndPinRecord[Chord::top][End::right].PinToEndDistance = 1.9; },
         "W The top chord cutoff at the right end is below the minimum length of 2.000\", [Cutoff Length = 1.900\"]. "
         "Longer than min. length may be required. Check forces present."},
        // 1725 lb are half of the way from 1150 at 2 in to 2300 at 3.5 in.
        {[](Truss& t) {
             // The length needed is 2 + (1725 - 1150) / (2300 - 1150) * 1.5 = 2.75 inches, and the
             // cutoff has only 2.25.
             EndPin& pin = t.tables.EndPinRecord[Chord::bottom][End::left];
             pin = {1.2, 1.2, 1725, 2, 2.25, EndKind::slopedWeb, 6};
         },
         "W The bottom chord cutoff at the left end is below the minimum length of 2.750\", [Cutoff Length = 2.250\"]. "
         "Longer than min. length may be required. Check forces present."},
        // Two panels of 23.833, the pin's inch inside the face, and 2.5.
        {[](Truss& t) {
             // A copy of the first grade with a special ID becomes the end grade, while the first
             // stays the main one. Twelve panels make 13 pins: with transitions at pins 4 and 11
             // the left run goes from pin 1 to 3, and the right run from 13 to 12, which gives 1 +
             // 23.833 + 2.5 = 27.33 inches.
             ChordMaterialRow special = t.run.properties.ChordMaterialTable[1];
             special.ChordMaterialID = 50;
             t.run.properties.ChordMaterialTable.add(special);
             t.records.design.Materials.Chords[Chord::top] = {true, 2, 1, 4, 11};
         },
         "C The special end grade of the bearing chord runs from the left end for 51.17\".\n"
         "C The special end grade of the bearing chord runs from the right end for 27.33\"."},
    });
}

TEST(DesignMessages, OfTheSupports) {
    // In the first change the bearing at 102 percent is let pass and the one at 102.1 is not, so
    // the pair holds the limit from both sides.
    expectOfSample({
        {[](Truss& t) { t.tables.DesignReactionPercent = {102, 102.1}; }, "W The right bearing is overloaded: 102.1%"},
        {[](Truss& t) { for (SupportForces& each : t.run.analysed.results.Reaction) each = {};
                        // The other reactions have just been cleared, so the only uplift to be
                        // found is this one.
                        t.run.analysed.results.Reaction[1][1].vertical = -120; }, "W Uplift at the left support (LBS): -120.0"},
        // 1347.1 lb on 3.25 x 0.9 in
        {[](Truss& t) { t.input.RightEnd.ReinforcementIndex = 31, t.run.properties.ChordReinforcementSections[End::right] = {1, 1, 1, 1, 0.9};
                        // The stress expected is 1347.1 / (3.25 * 0.9) = 460.5 psi.
                        t.run.properties.ChordReinforcementTable[End::right] = {1e6, 1e6, 1e6}; },
         "W The bearing stress under the right reinforcement is 460.5 psi, more than is allowed."},
        {[](Truss& t) { t.input.BearingClipRecords[End::left].StarterWebAngle = 40; },
         "W End web 01 is too steep for the bearing clip: angle from the vertical 39.9 < 40.0"},
        // (0.77 / cos 39.9 + 1) / tan 39.9, less the pin's 0.875 above the support
        {[](Truss& t) { t.input.BearingClipRecords[End::right].Style = ClipStyle::centredPin, t.run.mesh.bearings.BearingOffset = {3, -1};
                        // The web needs 2.0037 / 0.8361 = 2.396 inches, and 0.875 less is 1.52.
                        // The painted end keeps the caution about an asymmetric layout out of the
                        // result.
                        t.input.PaintedTrussEnd = 1; },
         "C Right support: web runs into the support by 1.52\""},
        {[](Truss& t) { t.addPost(), t.input.BearingClipRecords[End::left].ClipID = 208, t.records.design.ShopNotes.UserNotes = {"See [detail#: 10112 ]"}; },
         "C The layout is not symmetric. Mark the left end before erection."},
        {[](Truss& t) { t.input.BearingClipRecords[End::left].ClipID = 208, t.records.design.ShopNotes.UserNotes = {"[DETAIL#:", "See [detail#: 10112 ]"};
                        // The check of the detail runs only for a person, so the API mode is
                        // turned off. With it on, the change before this one has the same clip and
                        // a like note but brings no such warning.
                        t.services.flags.APIMode = false, t.input.PaintedTrussEnd = 1; },
         "W Check the detail in the shop notes against the bearing clip (left end)."},
    });
}

TEST(DesignMessages, OfTheWebsAndTheLayout) {
    // Several changes come in pairs that show what a message depends on. A web longer by 0.01 inch
    // says nothing alone, but brings the caution on symmetry together with addPost, unless the
    // left end is reinforced or the right one does not bear on its top chord. Side flags on web 1
    // bring it too, but not if web 24, the last, mirrors them.
    expectOfSample({
        {[](Truss& t) { t.run.mesh.webAngles.WebAngleTable[8][AnglePosition::leftWeb] = {25, 21.44}; }, ""},
        {[](Truss& t) {
             // The flags must be set as well as the angles: the change before this one has the
             // same 21.44 degrees without a flag and brings no line.
             WebAngleResults& angles = t.run.mesh.webAngles;
             angles.WebChordAngleFlag = angles.WebPairAngleFlag = true;
             angles.WebAngleTable[8] = {CheckedAngle{25, 21.44}, CheckedAngle{39, 8}, CheckedAngle{25, 24}};
         },
         "W A web meets the chord at too small an angle: B3: 21.4 < 25.0 (left web), B3: 24.0 < 25.0 (right web)\n"
         "W Two webs meet at too small an angle: B3: 08.0 < 39.0"},
        {[](Truss& t) { t.run.mesh.webAngles.WebOrderFlag = true, t.run.mesh.model.NodeX[6] = t.model.NodeX[5] - 14.25; },
         "W These webs run the wrong way: web 3: -45.0"},
        {[](Truss& t) { t.run.properties.Series.MinimumWebLength = 18, t.run.mesh.model.MemberLength[3] = t.run.mesh.model.MemberLength[22] = 17; },
         "W These webs are shorter than the minimum (18.0\"): 3 = 17.000\", 22 = 17.000\""},
        {[](Truss& t) { t.run.mesh.model.MemberLength[3] += 0.01; }, ""},
        {[](Truss& t) { t.run.mesh.model.MemberLength[3] += 0.01, t.input.LeftEnd.IsSupportSteel = true; },
         "C The layout is not symmetric. Mark the left end before erection."},
        {[](Truss& t) { t.addPost(), t.run.mesh.model.MemberLength[3] += 0.01; }, "C The layout is not symmetric. Mark the left end before erection."},
        {[](Truss& t) { t.addPost(), t.run.mesh.model.MemberLength[3] += 0.01, t.input.LeftEnd.ReinforcementIndex = 11; }, ""},
        {[](Truss& t) { t.addPost(), t.run.mesh.model.MemberLength[3] += 0.01, t.input.RightEnd.IsTopChordBearing = false; }, ""},
        {[](Truss& t) { t.addDrift(), t.run.mesh.model.MemberLength[3] += 0.01; }, "C The layout is not symmetric. Mark the left end before erection."},
        {[](Truss& t) { t.addPost(), ++t.run.tables.Webs[1].MaterialRow; }, "C The layout is not symmetric. Mark the left end before erection."},
        {[](Truss& t) { t.addPost(), t.run.tables.Webs[1].SideFlag = {1, 0}; }, "C The layout is not symmetric. Mark the left end before erection."},
        {[](Truss& t) { t.addPost(), t.run.tables.Webs[1].SideFlag = {1, 0}, t.run.tables.Webs[24].SideFlag = {0, 1}; }, ""},
        {[](Truss& t) { t.input.ClearSpan += 0.07; },
         "W The span of the layout differs from the clear span by more than 0.0625\", Horizontal Error = 0.0700\""},
        {[](Truss& t) { t.options.FixedLayoutRequested = true; }, ""},
        {[](Truss& t) { t.options.FixedLayoutRequested = true, t.input.LeftEnd.TopChordAdjustment += 1, t.input.LeftEnd.TopChordEnd -= 1; },
         "W The first top chord panel does not fit the bearing. Difference: 1.0000\"\n"
         "W The top chord ends do not fit the locked layout. Difference: 1.0000\"\n"
         "C The top chord alone carries the overhang (left end)."},
        {[](Truss& t) { t.run.properties.PanelSizes.MaxTopPanelLength = 29; },
         "W The layout needs 2 more top chord panels than the span alone would."},
        {[](Truss& t) { t.run.properties.PanelSizes.MaxTopPanelLength = 29, t.parameters.ConcentratedLoadRequirement = 1500; },
         "C Top chord checked for a concentrated load of 1500.0 LBS on any area 30\" square."},
        {[](Truss& t) { t.run.layout.groups.Plain[Chord::bottom] = {{2, 20, true}}; },
         "W The main panels of the two chords differ in length. Check the panel layout.\n"
         "W The number of main bottom chord panels is only 2. Check the panel layout."},
        {[](Truss& t) { t.run.layout.camber.CamberChordDifference = -0.0625; }, "C The chord lengths differ by 0.063\" after cambering."},
        {[](Truss& t) { t.run.layout.camber.CamberChordDifference = 0.25; }, "W The chord lengths differ by 0.250\" after cambering."},
        {[](Truss& t) { t.records.design.CamberComputed = 1.16; }, "W The camber is more than twice the deflection."},
        {[](Truss& t) { t.records.design.CamberComputed = 1.16, t.input.Matching = MatchingMode::camber; }, ""},
    });
}

TEST(DesignMessages, JudgeTheTipsOfBothCantilevers) {
    Truss truss(Fixture::trussA);
    truss.design({.left = {.cantilever = 48}, .right = {.cantilever = 48}});
    // Both tips get a total of -2 inches and a live part of -1.9. That is far above what a
    // cantilever of about 48 inches may have: even a ratio of 180 allows only 2 * 48 / 180 = 0.53.
    for (End end : bothEnds) truss.sagAt(truss.run.deflections.CantileverTipNodes[end]) = {-2, -1.9, 2};
    const std::string messages = truss.messagesAnew();
    for (const char* line : {"C Left cantilever: live load deflection of 1.900\"", "C Left cantilever: total load deflection of 2.000\"",
                             "C Right cantilever: live load deflection of 1.900\"", "C Right cantilever: total load deflection of 2.000\"",
                             "C Left cantilever: camber and dead load", "C Right cantilever: camber and dead load"}) {
        EXPECT_NE(messages.find(line), std::string::npos) << line << "\n" << messages;
    }
    // The lines on the tips are among the findings by now, so they do not count as added. The
    // second bearing, at 20 percent, draws no line. On the left, 120 inches are exactly 10 feet
    // and not yet too long, but they do reach a quarter of the span.
    expectMessages(truss, {
        {[](Truss& t) { t.tables.DesignReactionPercent = {110, 20, 130, 140}; },
         "W The outer bearing of the left support is overloaded: 110.0%\n"
         "W The right bearing is overloaded: 130.0%\n"
         "W The outer bearing of the right support is overloaded: 140.0%"},
        {[](Truss& t) { t.input.RightEnd.BtmChordAdjustment = 121; }, "C The right cantilever is longer than 10 feet."},
        {[](Truss& t) { t.input.LeftEnd.BtmChordAdjustment = 120; }, "C Left end cantilever is a quarter of the span or more."},
    });
}

TEST(DesignMessages, RateTheRidgeConnectionInTension) {
    Truss truss(Fixture::trussA);
    truss.load(Application::roof, 25);
    truss.design({.profile = TrussProfile::pitched, .ridgeDepth = 30});
    // The chord member that starts at the ridge node; the optional is read unchecked, so the
    // design must have produced one there.
    const int member = *truss.model.NodeChordMembers[truss.model.RidgeNode].starting;
    LoadCaseTables& cases = truss.run.analysed.cases;
    // Case 1 has the smaller force but also the smaller factor, so which case governs depends on
    // whether wood or steel sets the capacity.
    cases.ChordAxialTable[1][member][Sense::tension] = 1350;  // dead load: 0.9
    cases.ChordAxialTable[2][member][Sense::tension] = 1500;
    cases.DurationFactors[2] = 1.25;
    // With strong steel the wood decides: 1350 of 2700 lb is 50 percent and 1500 of 3750 lb only
    // 40, so case 1 is named. Steel of 1000 lb limits both cases alike, at 135 and 150 percent,
    // and case 2 is named.
    expectMessages(truss, {
        {[](Truss& t) { t.input.RidgeConnector = {.TensionSteel = 5000, .TensionMSR = 3000}; },
         "C Ridge connection: 1,350 lb of 2,700 lb (50%)."},
        {[](Truss& t) { t.input.RidgeConnector = {.TensionSteel = 1000, .TensionMSR = 3000}, t.input.SpliceTensionConnector = true; },
         "C Ridge connection is overloaded: 1,500 lb of 1,000 lb (150%). Install the connector as shown in the details."},
    });
}
// clang-format on

TEST(DesignMessages, NameTheChordAndTheEndOfAnOverloadedExtension) {
    Truss truss;
    truss.input.RightEnd.TopChordAdjustment = 36;  // wL^2/2 is 5940 in-lb, of 4823
    // 45 pounds per square foot, divided by 144 to give pounds per square inch.
    truss.parameters.BaseLoads.TCLiveLoad = 45.0 / 144;
    truss.design();
    EXPECT_NE(truss.messages().find("W Top chord right end extension is overloaded: "), std::string::npos)
        << truss.messages();
}

// L / 180 of a floor, which is no matter of strength.
TEST(DesignMessages, CautionOfAChordThatBendsFarBeyondItsLastPin) {
    Truss truss(Fixture::installed);
    truss.load(Application::residentialFloor, 40);
    const EndShape end{.bearing = Chord::bottom, .depth = 24};
    truss.design({.left = end, .right = end});
    const double length = truss.model.MemberLength[truss.model.lastMember(Chord::top)];
    // The limit is worked out from the last top chord member, the piece beyond the last pin, so
    // the test follows the layout and needs no fixed number.
    const std::string limit = "\" exceeds the limit of " + truss.units.lengthText(length / 180);
    const std::string messages = truss.messages();
    EXPECT_NE(messages.find("C Top chord right end extension: deflection of 0."), std::string::npos);
    EXPECT_NE(messages.find(limit), std::string::npos) << messages;
    // The extension bends too far but is strong enough, so the caution must come without a message
    // of overload.
    EXPECT_EQ(messages.find("overloaded"), std::string::npos);
}

TEST(DesignMessages, AcceptTheWebOfAFlushClipOnASlope) {
    Truss truss(Fixture::installed);
    truss.load(Application::roof, 20);
    truss.design({.left = {.clip = 113}, .right = {.clip = 113}, .slope = 0.4});
    // Without this, a design that failed could lack the message for a reason that has nothing to
    // do with the web.
    ASSERT_TRUE(truss.passes());
    EXPECT_EQ(truss.messages().find("End web"), std::string::npos) << truss.messages();
}

TEST(DesignMessages, SayNothingOfTheWebOfASupportThatHasNone) {
    Truss truss;
    truss.design();
    truss.input.BearingClipRecords[End::left].Style = ClipStyle::pedestal;
    truss.input.BearingClipRecords[End::left].StarterWebAngle = 42;
    // Shows first that the steep web is reported, so that its absence further down can only come
    // from the change of nodes.
    ASSERT_NE(truss.messagesAnew().find("End web 01"), std::string::npos);
    // Web 1 takes the nodes of web 2, which leaves the support without a web of its own.
    truss.run.mesh.model.MemberNodes[1] = truss.model.MemberNodes[2];
    EXPECT_EQ(truss.messagesAnew().find("End web"), std::string::npos) << truss.messages();
}

TEST(DesignMessages, NameThePinOfAWindScreenBehindAnotherLoad) {
    Truss truss;
    // Two loads at the same place, with the wind screen second, so that the message must name load
    // 02 and not the first one it meets.
    TrussGroupLoad point = loadAt(0, LoadType::point), screen = loadAt(0, windScreen);
    point.LoadNumber = 1;
    point.ReferenceLocationID = screen.ReferenceLocationID = numberOf(End::left);
    point.StartDeadLoad = 10;
    screen.LoadNumber = 2;
    screen.LiveLoadClass = LoadClass::wind;
    // The third top pin is 2 * 23.833 = 47.67 inches past the first, which makes it the pin to be
    // named for a load at 50.
    point.LoadStartLocation = screen.LoadStartLocation = 50;
    // The loads are saved before the design and take the place of the empty set from the
    // constructor.
    SaveLoadGroups(
        truss.job, truss.records.identity.MemberTypeIDIndex,
        {{.LoadGroup = 1, .LoadGroupOCSpacing = 24, .LoadGroupComment = "", .Loads = {point, screen}}});
    truss.design();
    // The whole text is compared, so no other message may appear. The loads stand near one end
    // only, which brings the caution on symmetry as well.
    EXPECT_EQ(truss.messages(), lightTruss + unlikeEnds +
                                    "C Wind screen loads need a separate check.\n"
                                    "C Wind screen load (load group 01, load 02) acts at Top Pin 03.\n");
}

TEST(DesignMessages, TooMuchCamberEndsTheDesignOfATrussWithARidge) {
    Truss truss(Fixture::trussA);
    truss.input.Camber = CamberMode::amount;
    truss.input.CamberAmount = 1;
    truss.design({.profile = TrussProfile::pitched, .ridgeDepth = 30});
    EXPECT_FALSE(truss.passes());
    // The reason is given as a message of the services, so it is taken from there and not from the
    // lists of warnings and cautions.
    EXPECT_EQ(truss.takeMessages(), "The camber is too large for this truss.\n");
}

}  // namespace
}  // namespace trelvapi
