/*
 * Runs the header clip and the transfer blocks on a designed truss without their windows, and
 * compares whole notes and messages. The cases change one entry or one part of the model at a
 * time, so each outcome points to a single rule.
 */
#include "HeaderClip.h"
#include "TransferBlocks.h"
#include "truss/testing/HeaderTest.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

class ShopNoteMacros : public WorkspaceTest {
protected:
    ShopNoteMacros() { design(); }

    // The note, or else what was said against it.
    std::string clipNote(int node, const char* distance, const char* depth) {
        // The headers hang in a copy, so that each call starts with the loads of the design and
        // cases don't add up.
        DesignRun loaded = run;
        hangHeaders(loaded, {node});
        HeaderClip clip(engine, loaded);
        EXPECT_TRUE(clip.open());
        clip.enterDistance(distance);
        // FindItem answers one more than the index that ListIndex takes.
        clip.cboDepth.ListIndex(clip.cboDepth.FindItem(depth) - 1);
        const std::optional<std::string> note = clip.createNote();
        // Either a note and no box, or no note and exactly one box, however many reasons there
        // are.
        EXPECT_EQ(host.asked.size(), note ? 0u : 1u);
        return note.value_or(said());
    }

    DesignRun& run = workspace.run;
};

TEST_F(ShopNoteMacros, AHeaderGetsItsNoteOrTheReasonsAgainstIt) {
    const std::string materials = ": 1\" 16 gage web, detail H1, pin to lower bolt ",
                      bolts = ", bolts 3.00\" apart.";
    const std::string tooLow = "1. " + wording(7516) + "\r\n       " + wording(7522);
    struct Case {
        const char* name;
        int node;
        const char *distance, *depth;
        std::string outcome;
    };
    // The limits follow from 16 - distance - depth - 1.75. A distance of 7.25 with a depth of 5.5
    // leaves 1.50 and passes, 7.26 leaves 1.49, and 4.5 with 9.25 leaves 0.50. An empty distance
    // counts as one below the minimum.
    const Case cases[] = {
        {"it fits", 9, "4.5", "5.5\"",
         "Header clip at top pin 4" + materials + "8.00\"" + bolts + " {TLF=  0.885}"},
        {"1.50 above the chord", 9, "7.25", "5.5\"",
         "Header clip at top pin 4" + materials + "10.75\"" + bolts + " {TLF=  1.114}"},
        // clang-format off
        {"1.49 above the chord",  9,  "7.26", "5.5\"",   tooLow + " 7.24"                                   },
        {"0.50 above the chord",  9,  "4.5",  "9.25\"",  tooLow + " 3.49"                                   },
        {"between the webs",      9,  "2.5",  "5.5\"",   "\r\n1. " + wording(7517) + " 2.97\""              },
        {"both",                  9,  "2.5",  "11.25\"", tooLow + " 1.49\r\n2. " + wording(7517) + " 2.97\""},
        {"above the minimum",     9,  "1.9",  "5.5\"",   "1. " + wording(7523) + " 2"                       },
        {"no distance",           9,  "",     "5.5\"",   "1. " + wording(7523) + " 2"                       },
        // clang-format on
        {"that at a bearing pin", 27, "1.9", "5.5\"",
         "\r\n1. " + wording(7518) + "2. " + wording(7523) + " 2"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(clipNote(c.node, c.distance, c.depth), c.outcome);
    }
}

TEST_F(ShopNoteMacros, TheClipFollowsThePinAndTheSeries) {
    // The series number is still that of a single chord, so the large pin decides the text, while
    // the property doubles the clips: 2 x 0.885 = 1.77.
    run.tables.NodePinZone[9] = largePin;
    run.properties.Series.DoubleChord = true;
    const std::string note = clipNote(9, "4.5", "5.5\"");
    EXPECT_TRUE(note.starts_with("Header clip for large pin at top pin 4:") && note.ends_with("{TLF=  1.77}"))
        << note;

    // The query for clip materials has no row for this series, which is found before anything
    // about the header is checked.
    records.input.Series = 5;
    EXPECT_EQ(clipNote(9, "4.5", "5.5\""), wording(7520));
}

TEST_F(ShopNoteMacros, NoHeaderHangsBesideASteepWebOrAtTheRidgeOfScissors) {
    TrussModel& model = run.mesh.model;
    // The pins are 16 - 1.75 = 14.25 apart in height, which makes 1.425 across a tangent of 0.1.
    // The sum comes to 15.96 + 0.88 = 16.84.
    model.NodeX[10] = model.NodeX[9] + 1.425;  // 1 in 10: (0.34375 + 0.75 + 0.5025) x 10 + 0.88
    EXPECT_EQ(clipNote(9, "4.5", "5.5\""),
              "\r\n1. The webs at this pin need a distance of 16.84 in., but the largest possible is 8 in.");

    // Now the web is vertical. No distance can clear it, and the error it raises ends as the
    // general message.
    model.NodeX[10] = model.NodeX[9];
    EXPECT_EQ(clipNote(9, "4.5", "5.5\""), wording(48520));

    // The web is still vertical, yet the ridge is the reason given, because the place is checked
    // before the clearances.
    records.input.Profile = TrussProfile::scissors;
    model.RidgeNode = 9;
    EXPECT_EQ(clipNote(9, "4.5", "5.5\""), "\r\n1. " + wording(7521));
}

TEST_F(ShopNoteMacros, TheHeaderPinsAreOfferedInTheirOrder) {
    // The design alone has no header on the top chord, so there is no pin to offer.
    EXPECT_FALSE(HeaderClip(engine, run).open());
    EXPECT_EQ(said(), wording(48519));

    hangHeaders(run, {23, 7, 23});
    HeaderClip clip(engine, run);
    ASSERT_TRUE(clip.open());
    ASSERT_EQ(clip.cboPinNumber.ListCount(), 2);
    EXPECT_EQ(clip.cboPinNumber.Text() + " " + clip.cboPinNumber.List(1), "3 11");
    // The two decimals show that the distance came from the database; the class itself starts with
    // 4.5".
    EXPECT_EQ(clip.distance(), "4.50\"");
}

TEST_F(ShopNoteMacros, BlocksAreOrderedOnlyWithAQuantityAndAMaterial) {
    TransferBlocks blocks(engine, run);
    blocks.open();
    // All three count as a quantity of zero, which leaves both texts empty.
    for (const char* none : {"0", "", "\""}) {
        blocks.enterQuantity(none);
        EXPECT_EQ(blocks.description() + blocks.topChordLength(), "");
        EXPECT_FALSE(blocks.transferDescription());
        EXPECT_EQ(said(), wording(53329));
    }

    records.input.Series = 5;
    blocks.enterQuantity("2\"");
    // The lack of materials is told in place of the note. It is no order, so transferring is
    // refused and the transferred note stays empty.
    EXPECT_EQ(blocks.description(), wording(53333));
    EXPECT_FALSE(blocks.transferDescription());
    EXPECT_EQ(said(), wording(53333));
    EXPECT_EQ(blocks.sShopNote, "");

    records.input.Series = 1;
    // A change of the series builds nothing by itself. Choosing a type does, and replaces the
    // message by a note.
    blocks.chooseType(2);
    // 290.25 in. are 24.19 ft, counted as 25; two assemblies then need 50.
    EXPECT_EQ(blocks.topChordLength(), wording(53328) + " 25");  // 286 + 4.25 in.
    EXPECT_TRUE(blocks.transferDescription());
    EXPECT_EQ(blocks.sShopNote, "* Load transfer blocks: 2 for three trusses (2x4 blocks) {TLF=  50}");
}

}  // namespace
}  // namespace trelvapi
