/*
 * Compares whole note lines for one designed sample truss. The fixture designs it once; its
 * helpers then alter forces, loads or reinforcements in the stored results, and notesAnew writes
 * the notes again from them. The large test takes the usual notes first and looks at what each
 * change adds, putting the truss back after each case.
 */
#include "ShopNoteOutput.h"

#include <gtest/gtest.h>

#include "platform/Texts.h"
#include "truss/design/MessagesAndNotes.h"
#include "truss/testing/DesignedTruss.h"

namespace trelvapi {
namespace {

// The sample as designed: the top pins 1 to 13 are the nodes 3 to 27, with panels of 23.833 and ends of 4.25.
struct Sample : DesignedTruss {
    // After this the notes are already filled, which OfTheSample relies on when it reads them
    // before any call of notesAnew.
    Sample() { design(); }

    // Returns a copy, so the result keeps its lines when the notes are written again.
    std::vector<std::string> notesAnew() {
        writeShopNotes(context());
        return {notes.begin(), notes.end()};
    }

    // The forces go to the top pins in order, from node 3 in steps of 2: the 13th lands on node
    // 27. A shorter list leaves the later pins as they were.
    void pullPins(std::initializer_list<double> forces) {
        int node = 3;
        for (double force : forces) {
            // Names load case 2 as the one that governs the pin's tension in its zone; the next
            // line puts the force into that same case. The two numbers must agree.
            run.tables.PinCheckCase[node][Sense::tension][run.tables.NodePinZone[node]] = 2;
            run.analysed.cases.PanelPointForceTable[2][node][Sense::tension] = force;
            node += 2;
        }
    }

    // The nodes may come unsorted and repeated, as in 15, 7, 15, which has to be printed as pins
    // 3, 7.
    void hang(AppliedTo way, LoadedChord chord, std::initializer_list<int> nodes) {
        for (int node : nodes) {
            TrussGroupLoad load;
            load.LoadAppliedToID = way;
            load.LoadingChordID = chord;
            load.PanelPointNode = node;
            run.analysed.loadList.Groups[1].Loads.add(load);
        }
    }

    // Sets the type and the depth together: the type picks the note, the depth enters the
    // hold-back length and the gain.
    void reinforce(End end, int type, double depth) {
        input[end].ReinforcementIndex = type;
        run.properties.ChordReinforcementSections[end].Depth = depth;
    }

    TrussInput& input = records.input;
    // Refers into the records of this same object, so it stays good when the records are assigned
    // anew.
    const Table<std::string>& notes = records.design.ShopNotes.ProgramNotes;
};

TEST(ShopNotes, OfTheSample) {
    Sample truss;
    const Table<std::string> expected{"*  1 ROW(S) OF BRIDGING ON PINS AT:   7", "* INDEPENDENT TRUSS",
                                      "LEFT END: THE BEARING CLIP CARRIES THE REACTION.",
                                      "RIGHT END: THE BEARING CLIP CARRIES THE REACTION."};
    EXPECT_EQ(truss.notes, expected);
    // Writing twice must replace the notes, not double them.
    truss.notesAnew();
    EXPECT_EQ(truss.notes, expected);
}

TEST(ShopNotes, PutTheBridgingPinsInTheirColumn) {
    using enum BridgingOffset;
    struct Case {
        int options;
        Table<BridgingRow> rows;
        const char* line;
    };
    // No rows count as all on pins. One row beside its pin is enough to change the label, and 6
    // contains the heavy bit 4 while 2 does not. The blanks after the colon differ because each
    // label has its own column for the pins.
    const Case cases[] = {
        {1, {}, "*  0 ROW(S) OF BRIDGING ON PINS AT:"},
        {1, {{12, atPin}, {20, atPin}}, "*  2 ROW(S) OF BRIDGING ON PINS AT:   5, 9"},
        {2, {{12, beforePin}, {20, atPin}}, "*  2 ROW(S) OF BRIDGING BESIDE PINS AT:    5 Lt, 9"},
        {6, {{12, beforePin}, {20, afterPin}}, "*  2 ROW(S) OF HEAVY BRIDGING BESIDE PINS AT:  5 Lt, 9 Rt"},
    };
    Sample truss;
    for (const Case& c : cases) {
        const BridgingState bridging{.BridgingOptions = c.options, .BridgingRows = c.rows};
        EXPECT_EQ(BridgingShopNoteLine(truss.services.texts, truss.model, truss.input, bridging), c.line);
    }
}

TEST(ShopNotes, FollowTheDesign) {
    // The change is a plain function pointer, so the lambdas capture nothing and reach the truss
    // through their argument. The expected lines are joined by a bar, and an empty text means that
    // nothing is added.
    struct Case {
        void (*change)(Sample&);
        std::string added;
    };
    // clang-format off
    const Case cases[] = {
        // A standard pin holds 8000 lb, and the large ones at both ends 6400.
        {[](Sample& t) { t.pullPins({6400, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1}); },
         "TOP CHORD IS AT ITS TENSION ALLOWABLE AT ALL PINS."},
        {[](Sample& t) { t.pullPins({6399, 7999, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1}); }, ""},
        {[](Sample& t) { t.pullPins({1, 8000, 1, 0.4, 8000, 1, 0, 8000, 0, 1, 1, 1, 6400}); },
         "TOP CHORD IS AT ITS TENSION ALLOWABLE FROM PIN 1 TO PIN 3.|TOP CHORD IS AT ITS TENSION ALLOWABLE FROM PIN 10 TO PIN 13."},
        {[](Sample& t) { t.hang(appliedOnHeader, LoadedChord::top, {15, 7, 15}), t.hang(appliedAtPosition, LoadedChord::top, {9}); },
         "HEADER LOADS AT TOP CHORD PINS 3, 7."},
        {[](Sample& t) { t.hang(appliedOnInvertedClip, LoadedChord::bottom, {10, 4, 8}); },
         "INVERTED BEARING CLIPS AT BOTTOM CHORD PINS 3, 4 (SMALL PINS).|INVERTED BEARING CLIPS AT BOTTOM CHORD PINS 1."},

        // 0.77 / tan 50.1 + 2.375 / sin 50.1 + 1 = 4.74; with a depth of 0.75 it is 3.76.
        {[](Sample& t) { t.reinforce(End::left, 11, 1.5); },
         "LEFT END: HOLD THE REINFORCEMENT BACK 5 IN. FROM THE FIRST WEB PIN.|"
         "LEFT END: STANDARD CHORD REINFORCEMENT RE-11, 21 IN. LONG, FIRST PIN 4.25\" FROM THE CHORD END."},
        {[](Sample& t) { t.reinforce(End::right, 12, 0.75), t.input.RightEnd.PreservativeTreatment = true; },
         "RIGHT END: STANDARD CHORD REINFORCEMENT RE-12T, 21 IN. LONG NET TREATED, FIRST PIN 4.25\" FROM THE CHORD END."},
        // No web begins at the bearing pin. 23.83 + 4.25 - 5 long.
        {[](Sample& t) { t.reinforce(End::left, 21, 3.5), t.run.mesh.model.MemberNodes[1] = {4, 3}; },
         "LEFT END: STANDARD CHORD OVERHANG REINFORCEMENT RE-21, 23 IN. LONG, FIRST PIN 4.25\" FROM THE CHORD END."},
        // 3.5 + 36 + 36 long; let in 76 - 40.5 - 23.83 + 5.25 + 0.875.
        {[](Sample& t) {
             // The depth of 3.5 also gives the hold-back note: 0.64 + 4.375 / sin 50.1 + 1 = 7.35,
             // rounded up to 8.
             t.reinforce(End::right, 31, 3.5), t.input.RightEnd.TopChordAdjustment = 36;
             // The overhang is changed after the design, so the pin distance has to be set by
             // hand. The cap plate follows from it: 40.5 - 9 = 31.50.
             t.run.tables.EndPinRecord[Chord::top][End::right].PinToEndDistance = 40.5;
         },
         "RIGHT END: HOLD THE REINFORCEMENT BACK 8 IN. FROM THE FIRST WEB PIN.|"
         "RIGHT END: 3.5 IN. OUTRIGGER, 76 IN. LONG, CAP PLATE 31.50\" FROM THE CHORD END, LET IN 18\"."},

        {[](Sample& t) { t.input.Matching = MatchingMode::camber, t.input.MatchToTypeID = "b2"; }, "* MATCH CAMBER TO TRUSS B2"},
        {[](Sample& t) { t.input.PaintedTrussEnd = 2, t.options.RelaxDrillLocked = true, t.input.RidgeConnector.PartID = 26; },
         "DRILL CONSTRAINTS WERE RELAXED. CHECK THE DRILL SET-UP.|PAINT THE RIGHT END OF THE TRUSS."},
        // A clip of another series has no reaction note, and costs no other.
        {[](Sample& t) { t.input.BearingClipRecords[End::left].ClipID = 1102, t.run.properties.ChordMaterialTable[1].ChordMaterialID = 52; },
         "CHORD OF SPECIAL GRADE. KEEP THE GRADE MARKS."},
        {[](Sample& t) { t.input.Series = 6, t.input.BearingClipRecords[End::right].ClipID = 603; },
         "LEFT BEARING: THE CHORD RUNS 0.354' TO THE LEFT AND 24.188' TO THE RIGHT OF THE SUPPORT PIN.|"
         "RIGHT BEARING: THE CHORD RUNS 23.833' TO THE LEFT AND 0.354' TO THE RIGHT OF THE SUPPORT PIN.|"
         "RIGHT END: BEARING CLIP 603."},
    };
    // clang-format on
    Sample truss;
    truss.records.design.Bridging.BridgingLocationsLocked = true;
    // With cut lengths equal to those of the model, the camber drops out of the expected lengths.
    truss.run.layout.camber.CamberedMemberLengths = truss.model.MemberLength;
    std::ranges::fill(truss.run.tables.NodeRout, 0);  // it is alike from both ends, but for its bridging
    // Copied after the settings above, so that putting the copies back keeps those settings for
    // the next case.
    const DesignRun run = truss.run;
    const JobRecords records = truss.records;
    const std::vector<std::string> usual = truss.notesAnew();
    for (const Case& c : cases) {
        c.change(truss);
        std::vector<std::string> notes = truss.notesAnew();
        // Takes out the lines that the unchanged truss has as well. What is left are the new or
        // changed ones; a usual line that has gone does not show here.
        std::erase_if(notes, [&](const std::string& note) { return std::ranges::count(usual, note) > 0; });
        // The difference of the addresses is the index of the case, printed when it fails.
        EXPECT_EQ(platform::join(notes, "|"), c.added) << &c - cases;
        // A change may touch the run, the records and the options, since just these three are put
        // back. Anything else it altered would carry over into the next case.
        truss.run = run;
        truss.records = records;
        truss.options = {};
    }
}

TEST(ShopNotes, PromiseNoMoreOfAClipThanItCarries) {
    Sample truss;
    // Places 0 and 1 hold the bridging and the matching. With 2500 lb on the left clip its note is
    // gone, so the right end's moves up to place 2.
    truss.run.analysed.cases.DesignReactions[2][1].vertical = 2500;
    EXPECT_EQ(truss.notesAnew().at(2), "RIGHT END: THE BEARING CLIP CARRIES THE REACTION.");

    // Twice the duration factor halves the reaction that is compared, and the left end's note
    // returns to its place.
    truss.run.analysed.cases.DurationFactors[2] = 2;  // as 1250 lb at normal duration
    EXPECT_EQ(truss.notesAnew().at(2), "LEFT END: THE BEARING CLIP CARRIES THE REACTION.");

    // Bridging and matching remain. The tension message comes before the clip message because
    // noteKinds runs in that order.
    truss.input.Series = 7;  // which has no data
    EXPECT_EQ(truss.notesAnew().size(), 2u);
    EXPECT_EQ(truss.takeMessages(),
              "No allowable top chord tension is stored for this series.\n"
              "No allowable reaction is stored for a bearing clip of this series.\n");
}

}  // namespace
}  // namespace trelvapi
