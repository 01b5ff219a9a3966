/*
 * These tests check where the pieces of a chord begin and end, which of its members have the main
 * grade, and what a skewed support takes from it. The first meshes a truss in two profiles and
 * asks for the halves of its chords after each change of input. The second sets pairs of
 * transition pins against the ready sample truss. The third needs no mesh, for the offset comes
 * from the input and the series alone.
 */
#include "ChordPieces.h"

#include <gtest/gtest.h>

#include "truss/testing/MeshedTruss.h"
#include "truss/testing/TrussShape.h"

namespace trelvapi {
namespace {

TEST(ChordPieces, MeetAtTheRidge) {
    MeshedTruss truss(Fixture::trussA);
    const TrussModel& model = truss.model;
    // Reads model and input anew at each call, so a later beginRun or a changed splice shows in
    // the next answer.
    const auto piece = [&](Chord chord, End half) {
        return ChordSegmentNodes(model, truss.records.input, chord, half);
    };

    truss.beginRun({.profile = TrussProfile::pitched, .ridgeDepth = 30});
    ASSERT_TRUE(truss.meshFewestPanels());
    EXPECT_EQ(model.MemberNodes[piece(Chord::top, End::left)->last].end, model.RidgeNode);
    EXPECT_EQ(model.MemberNodes[piece(Chord::top, End::right)->first].start, model.RidgeNode);
    EXPECT_EQ(piece(Chord::bottom, End::left),
              (MemberRange{model.firstMember(Chord::bottom), model.MemberCount}));
    EXPECT_EQ(piece(Chord::bottom, End::right), std::nullopt);
    // The mesh stays as it is: the splice is read from the input, and its one member then closes
    // the left half and opens the right.
    truss.records.input.SpliceTensionConnector = true;
    EXPECT_EQ(piece(Chord::bottom, End::left)->last, piece(Chord::bottom, End::right)->first);

    truss.records.input.SpliceTensionConnector = false;
    truss.beginRun({.profile = TrussProfile::scissors, .slope = 2, .ridgeDepth = 16});
    ASSERT_TRUE(truss.meshFewestPanels());
    // The apex member lies between the halves, one past the left and one before the right.
    EXPECT_EQ(piece(Chord::bottom, End::left)->last + 1, model.ScissorsApexMember);
    EXPECT_EQ(piece(Chord::bottom, End::right)->first - 1, model.ScissorsApexMember);
}

// The sample's top chord: the members 25 to 38, of which 25 + n begins at pin n.
TEST(ChordPieces, HaveTheMainGradeBetweenTheTransitions) {
    struct Case {
        ChordGradeRecord grades;
        std::optional<MemberRange> main;
    };
    // The last two numbers are the pins of the changes. From pin 4 to pin 10 the main grade has
    // members 25 + 4 = 29 to 25 + 10 - 1 = 34. A change at pin 1 or 13 leaves one member of end
    // grade, 25 or 38, which joins the main range; with both, nothing remains to tell apart.
    const Case cases[] = {
        {{true, 2, 1, 4, 10}, MemberRange{29, 34}}, {{true, 2, 1, 1, 10}, MemberRange{25, 34}},
        {{true, 2, 1, 4, 13}, MemberRange{29, 38}}, {{true, 2, 1, 1, 13}, std::nullopt},
        {{false, 1, 1, 4, 10}, std::nullopt},
    };
    const MeshedTruss truss;
    for (const Case& c : cases) {
        EXPECT_EQ(GradeTransitionRange(truss.model, truss.records.input, c.grades, Chord::top, End::left),
                  c.main)
            << &c - cases;
    }
}

TEST(ChordPieces, ASkewTakesHalfTheChordsWidthAlongTheSkew) {
    struct Case {
        int series;
        bool hasSecondClip;
        double halfWidth;
    };
    // By hand for the first case: tan(0.5) = 0.5463, times 1.5, is 0.819. Series 7 and 3 have
    // their own half widths, although ChordWidth stays 3.
    const Case cases[] = {{1, true, 1.5}, {7, true, 1.75}, {3, true, 1.625}, {1, false, 0}};
    SeriesProperties series;
    series.ChordWidth = 3;
    for (const Case& c : cases) {
        TrussInput input;
        input.Series = c.series;
        input.BearingClipRecords[End::left] = {
            .ClipID = 113, .Style = ClipStyle::flush, .flushKind = {.hasSecond = c.hasSecondClip}};
        // Both ends are skewed but the clip is at the left one, so the 0 at the right shows that a
        // skew alone takes nothing.
        input.LeftEnd.SkewAngle = input.RightEnd.SkewAngle = -0.5;
        EXPECT_NEAR(ChordEndOffset(input, series, End::left), 0.5463 * c.halfWidth, 1e-4) << c.series;
        EXPECT_EQ(ChordEndOffset(input, series, End::right), 0);
    }
}

}  // namespace
}  // namespace trelvapi
