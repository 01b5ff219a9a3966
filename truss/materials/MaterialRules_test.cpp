/*
 * Fills the Materials form from a designed truss, changes single entries and checks what the rules
 * make of them. Most tests come down to one number for a web, either the row it takes or the text
 * of its refusal. The form refers to the records and the run of the workspace, so a change to the
 * tubes, the input or the model is seen at the next check without filling the form again. The
 * tests of chord grades use the same form, with its lists and pin boxes. Filling it again brings
 * back the entries of the selection.
 */
#include "MaterialRules.h"

#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

// The values are the end options of the form: left is 1, right is 2, and both together are 3.
enum { plainEnds, leftFork, rightFork, bothForks };

// Truss R with the lightest tube throughout, which has the rows 1 to 6: standard, large and transition holes,
// and the same with a fork.
struct MaterialRules : WorkspaceTest {
    // The design has to come first, as the form is filled from the selection that it leaves.
    MaterialRules() : WorkspaceTest(Fixture::trussR) {
        design();
        fill();
    }

    void fill() { ASSERT_TRUE(FillMaterialsDialog(form, selection)); }
    void enterTransitions(const char* first, const char* second) {
        transitionBox(form, End::left).Text(first);
        transitionBox(form, End::right).Text(second);
    }
    void chooseEnds(int web, int option) { choosePlace(form, WebColumn::endOption, web, option); }
    void nameTube(int web, const char* label) {
        // Writes the text of the cell itself, so a test can also name a tube that does not exist.
        form.controls.grdMaterials.Item(1, web).TypeComboBoxString = label;
    }
    std::vector<std::string> errors() const { return webErrors(form, TextId{6522}); }

    // The row of a web, or the number of the reason.
    int outcome(int web) const {
        const WebCheck check = CheckMaterialInputs(form, web);
        // Rows are small numbers and reasons begin at 6503, so the two cannot be mixed up.
        return check.MaterialRow > 0 ? check.MaterialRow : check.reason.number;
    }

    static std::vector<int> codesOf(const quenmar::cListBox& list) {
        std::vector<int> codes;
        for (int place = 0; place < list.ListCount(); ++place) codes.push_back(list.ItemData(place));
        return codes;
    }

    MaterialSelection& selection = records.design.Materials;
    Table<WebMaterialRow>& tubes = workspace.run.properties.WebMaterialTable;
    Table<ChordMaterialRow>& grades = workspace.run.properties.ChordMaterialTable;
    const MaterialsForm form{services.texts, engine.forms.gfrmMaterials, records, workspace.run};
    // Stands after `form`, whose controls it takes.
    const ChordControls top{form.controls, Chord::top};
};

TEST_F(MaterialRules, AWebTakesTheFirstRowThatSuitsItsPinsAndEnds) {
    const struct {
        const char *first, *second;
        int web, ends, outcome;
    } cases[] = {
        // clang-format off
        {"3",  "22", 1,  plainEnds, 2   },
        {"3",  "22", 3,  plainEnds, 3   },
        {"3",  "22", 12, plainEnds, 1   },
        {"3",  "22", 2,  bothForks, 5   },
        {"3",  "22", 3,  leftFork,  6   },
        {"3",  "22", 22, rightFork, 6   },
        {"",   " ",  12, plainEnds, 2   },
        {"3",  "22", 3,  rightFork, 6503}, // the reason of the last row,
        // clang-format on
        // which is of another size
        {"0", "22", 1, plainEnds, 6521},
        {"24", "24", 1, plainEnds, 6521},
        {"x", "22", 1, plainEnds, 6521},
        {"5", "5", 5, plainEnds, 6521},
    };
    // With transitions at 3 and 22, web 1 lies outside and takes large holes, row 2. Web 3 takes
    // the transition holes of row 3, and web 12 the standard ones of row 1. A fork moves the
    // choice three rows on, to 5 or 6. With both boxes blank, web 12 takes large holes as well.
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.first << " to " << c.second << ", web " << c.web);
        enterTransitions(c.first, c.second);
        chooseEnds(c.web, c.ends);
        EXPECT_EQ(outcome(c.web), c.outcome);
        // Ends are put back because the forks of one web also count for its neighbours.
        chooseEnds(c.web, plainEnds);
    }
    // Brings back valid transitions, which would otherwise hide the reasons for the labels.
    fill();
    for (const auto& [label, reason] : {std::pair("1.0001", 6519), {"1.000181", 6519}, {"1.000xx", 6512}}) {
        nameTube(1, label);
        EXPECT_EQ(outcome(1), reason) << label;
    }
}

TEST_F(MaterialRules, EachRuleRefusesWithItsReason) {
    const Table<WebMaterialRow> installed = tubes;
    using Change = std::function<void(WebMaterialRow&)>;
    const Change asItIs = [](auto&) {};
    const Change noStarter = [](auto& tube) { tube.StarterAllowed = {}; };
    const Change leftStarterOnly = [&](auto& tube) {
        // Here the left side keeps its starter, so a refusal at web 24 shows that the right side
        // is looked up by itself.
        tube.StarterAllowed = {true, false}, enterTransitions("", "");
    };
    // Web 1 then is the left transition itself, which is not outside it: (1 - 1) * 1 = 0.
    const Change fromFirstWeb = [&](auto&) { enterTransitions("1", "22"); };
    // Web 24 then lies between 3 and 99, so it is tried with the standard holes of row 1, and its
    // bearing is on the wrong side of the transition.
    const Change pastLastWeb = [&](auto&) { enterTransitions("3", "99"); };
    // Tube and label change together, or the size would be refused first.
    const Change thickWall = [&](auto& tube) { tube.Gauge = 14, nameTube(1, "1.00014"); };
    // Kind 3 passes as a tube for forked ends, and is then refused as neither forked nor split.
    const Change unknownKind = [](auto& tube) { tube.SplitOrForkTensionWeb = 3; };
    const Change special = [](auto& tube) { tube.SpecialCompressionWeb = 2; };
    // With web 1 forked towards web 2 the left side is in order, so the reason moves on to the
    // right one.
    const Change specialAfterFork = [&](auto& tube) { special(tube), chooseEnds(1, rightFork); };
    const Change flushClip = [&](auto&) {
        // The loop does not put the clip back, so the case that uses this stands last.
        records.input.BearingClipRecords[End::right].Style = ClipStyle::flush;
    };
    const struct {
        int row, web, ends, reason;
        Change change;
    } cases[] = {
        // clang-format off
        {1, 2,  plainEnds, 6504, asItIs          },
        {4, 12, leftFork,  6515, asItIs          },
        {6, 3,  rightFork, 6515, asItIs          },
        {2, 2,  leftFork,  6520, asItIs          },
        {5, 2,  plainEnds, 6520, asItIs          },
        {2, 1,  plainEnds, 6506, noStarter       },
        {2, 24, plainEnds, 6507, leftStarterOnly },
        {3, 1,  plainEnds, 6513, fromFirstWeb    },
        {1, 24, plainEnds, 6513, pastLastWeb     },
        {2, 1,  plainEnds, 6514, thickWall       },
        {5, 2,  leftFork,  6508, unknownKind     },
        {2, 2,  plainEnds, 6509, special         },
        {2, 2,  plainEnds, 6510, specialAfterFork},
        {2, 24, plainEnds, 6514, flushClip       },
        // clang-format on
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.reason << " of web " << c.web);
        tubes = installed;
        // The form is filled while the table is still whole, and only then is the table cut down.
        fill();
        // With a single row left, the last reason is also the reason of the row that the case is
        // about.
        tubes = {installed[c.row]};
        chooseEnds(c.web, c.ends);
        // Comes after the ends are chosen, since some changes set boxes or forks of their own.
        c.change(tubes[1]);
        EXPECT_EQ(outcome(c.web), c.reason);
    }
}

TEST_F(MaterialRules, ADoubleChordTakesTheSpecialTubeBetweenTwoForks) {
    records.input.Series = 2;
    // Row 1 is the plain tube for large pins, row 2 the forked one, and row 3 a copy of row 1 that
    // becomes the special tube.
    tubes = {tubes[2], tubes[5], tubes[2]};
    tubes[3].SpecialCompressionWeb = 2;
    enterTransitions("", "");
    // Only the left end of web 12 is held now, and one fork is not enough.
    chooseEnds(11, rightFork);
    EXPECT_EQ(outcome(12), 1);
    // The left fork of web 13 holds the other end, so the choice goes from row 1 to the special
    // row 3.
    chooseEnds(13, bothForks);
    EXPECT_EQ(outcome(12), 3);
}

TEST_F(MaterialRules, TheListNamesWhatIsWrong) {
    using Lines = std::vector<std::string>;
    const struct {
        const char *first, *second;
        Lines lines;
    } cases[] = {
        {"", "", {}},
        {"5", "3", {wording(6528)}},
        {"4", "", {wording(6528)}},
        {"", "4", {"Both web transition locations must be blank or have values."}},
        {"0", "22", {"Web 1: " + wording(6521)}},
    };
    for (const auto& c : cases) {
        enterTransitions(c.first, c.second);
        EXPECT_EQ(errors(), c.lines) << c.first << " to " << c.second;
    }

    // The last case left bad transitions in the boxes, and their line would come alone.
    fill();
    records.input.Profile = TrussProfile::scissors;
    workspace.run.mesh.model.RidgeNode = 15;
    // Web 13 is one of the two webs compared at the ridge. Its tube is still sound by itself, so
    // the line about the ridge is the only one.
    choosePlace(form, WebColumn::material, 13, 1);
    EXPECT_EQ(errors(), Lines{wording(6531)});

    // The lines of the end webs come alone, so the one about the ridge is gone although the tubes
    // still differ.
    records.input.Series = 2;
    for (const End end : bothEnds) records.input[end].IsTopChordBearing = false;
    // The design had forked them.
    workspace.run.tables.Webs[2].SideFlag = {1, 0};
    workspace.run.tables.Webs[23].SideFlag = {0, 1};
    EXPECT_EQ(errors(), (Lines{wording(6525), "Web 23 " + wording(6527)}));
    // A cantilevered end needs no such fork, which leaves the line for web 23.
    records.input[End::left].EndConfiguration = SupportGroup::cantilever;
    EXPECT_EQ(errors().size(), 1u);
}

// A transition tube there would have a standard hole on a large pin.
TEST_F(MaterialRules, ARidgeAmongLargePinsTakesNoTransitionTube) {
    records.input.Profile = TrussProfile::pitched;
    workspace.run.mesh.model.RidgeHinge = 15;
    // The hinge makes web 12 a transition web, although the boxes name 3 and 22. Once they are
    // blank the pins are large throughout, and the web takes the plain row for large holes.
    EXPECT_EQ(outcome(12), 3);
    enterTransitions("", "");
    EXPECT_EQ(outcome(12), 2);
}

TEST_F(MaterialRules, WebsAreStoredAllOrNone) {
    const Table<WebDesign> before = selection.Webs;
    chooseEnds(2, rightFork);
    nameTube(7, "");
    // Webs 1 to 6 have passed by the time web 7 fails, and still none of them may be changed.
    EXPECT_FALSE(StoreWebRows(services.messages, form, selection.Webs));
    EXPECT_EQ(said(), "Web 7:  " + wording(6519));
    EXPECT_TRUE(selection.Webs == before);

    nameTube(7, "1.00016");
    ASSERT_TRUE(StoreWebRows(services.messages, form, selection.Webs));
    // Rows 1 to 6 hold the lightest tube, so the tube named here is first met in row 7.
    EXPECT_EQ(selection.Webs[7].MaterialRow, 7);
    // Option 2 is stored as one flag for each end, with the right one set.
    EXPECT_EQ(selection.Webs[2].SideFlag, (ByEnd<int>{0, 1}));
    // The bearing of a web is not on the form and must survive the storing.
    EXPECT_EQ(selection.Webs[24].EndSupport[End::right], End::right);
}

TEST_F(MaterialRules, GradeListsOfferWhatMayStandThere) {
    using Codes = std::vector<int>;
    const struct {
        Codes table, ends, mains;
    } cases[] = {
        {{10, 11, 12}, {11, 12}, {10, 11, 12}},
        {{50, 10, 52}, {50, 52}, {10}},
        {{10}, {10}, {10}},
    };
    // In the first case 10 is kept out of the end list, and in the third it is offered there
    // because there is nothing else. In the second, 50 and 52 are offered for the ends and 10 for
    // the main part.
    for (const auto& c : cases) {
        grades.resize(static_cast<int>(c.table.size()));
        // Rows count from 1.
        for (int row = 1; const int id : c.table) grades[row++].ChordMaterialID = id;
        EndChordGradeOn(form, Chord::top, {true, 3, 2, 3, 10});
        EXPECT_EQ(codesOf(top.endGrades), c.ends);
        EXPECT_EQ(codesOf(top.mainGrades), c.mains);
    }
}

TEST_F(MaterialRules, AGradeIsStoredByItsRowAndNotByItsPlaceInTheList) {
    // An end grade in row 1 does not appear among the main grades. Places in that list then no
    // longer match the rows, and a mix-up of the two would show.
    grades[1].ChordMaterialID = 50;
    records.input.Series = 4;
    for (const ChordGradeRecord& given :
         {ChordGradeRecord{true, 4, 3, 3, 10}, ChordGradeRecord{false, 3, 3}}) {
        selection.Chords[Chord::top] = given;
        fill();
        // Filling the form and reading it back must give the same record, with or without
        // transitions.
        EXPECT_EQ(StoreChordGrades(form, Chord::top), given);
    }
}

TEST_F(MaterialRules, ATransitionPinOutOfPlaceIsMovedAndNamed) {
    // Gives row 4 an end grade with narrower limits than row 3: a left pin at 2 is moved to 3, and
    // a right one at 12 to 11.
    grades[4].ChordMaterialID = 52;
    const struct {
        int endRow;
        const char *left, *right;
        ByEnd<std::optional<int>> pins;
        std::string correction;
    } cases[] = {
        // clang-format off
        {3, "2", "12", {2, 12},           ""                                    },
        {3, "3", "",   {3, std::nullopt}, ""                                    },
        {3, "",  "10", {1, 10},           wording(6031)                         },
        {3, "3", "14", {3, 13},           wording(6032) + " 13 " + wording(6033)},
        {4, "2", "10", {3, 10},           wording(6042)                         },
        {4, "3", "12", {3, 11},           wording(6032) + " 12 " + wording(6043)},
        // clang-format on
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.left << " to " << c.right);
        EndChordGradeOn(form, Chord::top, {true, c.endRow, 1});
        top.leftPin.Text(c.left);
        top.rightPin.Text(c.right);
        // A blank left box is taken as pin 1 when the right one has a number. A blank right box
        // stays without a pin and is not reported, and 14 is brought back to 13.
        const TransitionPins read = ReadChordTransitionPins(form, Chord::top);
        EXPECT_EQ(read.pins, c.pins);
        EXPECT_EQ(read.correction, c.correction);
    }
}

}  // namespace
}  // namespace trelvapi
