/*
 * Checks the wording for a meshed truss with a cantilever at the left and a clip at the right, and
 * the lumber words against a changed text database. The truss must be meshed before its support
 * pins can be named.
 */
#include "TrussWords.h"

#include <gtest/gtest.h>

#include "truss/testing/MeshedTruss.h"
#include "truss/testing/TrussShape.h"

namespace trelvapi {
namespace {

TEST(TrussWords, DescribeTheEnds) {
    MeshedTruss truss(Fixture::trussA);
    truss.beginRun({.left = {.cantilever = 36}, .right = {.clip = 113}});
    ASSERT_TRUE(truss.meshFewestPanels());
    TrussInput& input = truss.records.input;
    EXPECT_EQ(EndSupportPinsText(truss.model, input, End::left), " 2,  3");
    EXPECT_EQ(ProfileEndBearingText(truss.services.texts, BearingChords::topBottom, End::right),
              "bottom chord, pin");

    const auto description = [&] {
        return EndSupportDescription(truss.units, truss.PropertyDB, truss.records, End::right);
    };
    const std::string name = truss.services.texts.caption(TextId{70113});
    EXPECT_EQ(description(), name);
    // The skew is told only for an end with a second clip, so both this and the angle are needed
    // to change the text.
    input.BearingClipRecords[End::right].flushKind.hasSecond = true;
    // A negative skew prints as 30.0 with the direction left.
    input.RightEnd.SkewAngle = -30 * radiansPerDegree;
    EXPECT_EQ(description(), name + ", 30.0 degree skew to the left");
}

TEST(TrussWords, NameTheLumberOrTellThatItIsMissing) {
    StoredTruss truss;
    // Stores the grade without the mark, so the mark in the result must come from the code.
    truss.host.change("TEXT_QW.MDB",
                      "UPDATE SeriesChord SET [Lumber Grade] = 'Kestrum LVL' WHERE ChordID = 10");
    ErrorLines problems;
    EXPECT_EQ(LumberPropertiesText(truss.services.texts, 1, 10, problems).value().LumberGrade,
              "Kestrum™ LVL");
    // Chord 99 is not listed: the result is empty and the problem is numbered 1, so the successful
    // call before it added none.
    EXPECT_EQ(LumberPropertiesText(truss.services.texts, 1, 99, problems), std::nullopt);
    EXPECT_EQ(problems.text.words, "1. No lumber grade and size are stored for this chord material.\r\n");
}

}  // namespace
}  // namespace trelvapi
