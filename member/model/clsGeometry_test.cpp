/*
 * Checks clsGeometry with small members whose results can be worked out by hand. The fixture
 * enters an overhang and spans, and the receivers that record their calls show what LoadObject
 * hands over. Most expected values are exact floats; where sums of decimals are involved, a
 * tolerance is given.
 */
#include "clsGeometry.h"

#include <gtest/gtest.h>

#include "RecordingReceivers.h"
#include "platform/Files.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using Members = std::vector<std::pair<float, MemberKind>>;

struct Bracing : DesignReceiver {
    std::vector<float> calls;  // the slope, then side, member and length of each call
    void Slope(float value) override { calls.push_back(value); }
    void UnbracedLength(int side, int member, int, float value) override {
        calls.insert(calls.end(), {float(side), float(member), value});
    }
};

struct Geometry : testing::Test {
    // The expected names and error messages come from this installed text file. It must be
    // declared before geometry, which keeps a pointer to it.
    StringTable texts{platform::installedData() / "Vostrel/Selvara/texts.txt"};
    clsGeometry geometry{texts};

    // Spans are only added, so on a geometry that has some already the earlier ones stay.
    void enter(float overhang, std::vector<float> spans) {
        geometry.OHLeft(overhang);
        for (std::size_t i = 0; i < spans.size(); ++i) geometry.Span(static_cast<int>(i) + 1, spans[i]);
    }
};

// 1.75 in of bearing for each face where a joist goes on, half of it at its free end.
TEST_F(Geometry, TurnsClearSpansIntoDesignLengths) {
    enter(2, {10, 12});
    geometry.ClearSpan(true);
    EXPECT_EQ(geometry.ClearSpanAdjustment(24), 25.75f);
    // The overhang's end and both ends of the first span make 3 * 1.75 = 5.25.
    EXPECT_EQ(geometry.ClearSpanAdjustment(144), 149.25f);
    // The second span adds a whole share on its left and half a one at the free end: 4.5 * 1.75 =
    // 7.875.
    EXPECT_EQ(geometry.ClearSpanAdjustment(288), 295.875f);

    RecordingAnalysis analysis;
    geometry.LoadObject(analysis);
    // The pieces are the differences of the positions above: 149.25 - 25.75 and 295.875 - 149.25.
    EXPECT_EQ(analysis.members,
              (Members{{25.75f, leftOverhang}, {123.5f, spanMember}, {146.625f, spanMember}}));

    geometry.IsBeam(false, true);  // beams take 6 in
    EXPECT_EQ(geometry.ClearSpanAdjustment(24), 30);
    geometry.IsBeam(true, false);  // and open-web members none
    EXPECT_EQ(geometry.ClearSpanAdjustment(144), 144);
    geometry.ClearSpan(false);
    // The geometry is still set to open web, but the false given here decides, so the joist
    // allowance is taken off.
    EXPECT_EQ(geometry.ClearSpanLength(2, false), 144 - 1.5f * 1.75f);
}

// In single precision 21.5 + 10.5417 ft are a bit more than the same in inches.
TEST_F(Geometry, FindsTheFacesOfSupportsBehindASumOfLengths) {
    enter(0, {21.5f, 10.5417f, 10});
    geometry.ClearSpan(true);
    geometry.IsBeam(false, true);
    RecordingAnalysis analysis;
    geometry.LoadObject(analysis);
    // The middle span has a support shared with a neighbour on both sides, hence twice the 6 in.
    // If the face at its end were missed, 6 in would be lacking.
    EXPECT_NEAR(analysis.members[1].first, 126.5 + 12, 0.001);
    // The first span brings 258 in and 1.5 shares, which are 9 in.
    EXPECT_NEAR(geometry.ClearSpanAdjustment(32.0417f * 12), 258 + 9 + 126.5 + 12, 0.001);
}

TEST_F(Geometry, HandsOverLengthsAsEachReceiverTakesThem) {
    enter(2, {10});
    geometry.OHRight(3);
    geometry.Slope(5);  // 5, 12, 13
    RecordingAnalysis beam, openWeb(true);
    RecordingDiagram diagram;
    geometry.LoadObject(beam);
    geometry.LoadObject(openWeb);
    geometry.LoadObject(diagram);
    // The lengths of 24, 120 and 36 in are multiplied by 13/12. Clear span is off, so no bearing
    // is added.
    EXPECT_EQ(beam.members, (Members{{26, leftOverhang}, {130, spanMember}, {39, rightOverhang}}));
    EXPECT_EQ(openWeb.members, (Members{{24, leftOverhang}, {120, spanMember}, {36, rightOverhang}}));
    EXPECT_EQ(diagram.members, (Members{{2, leftOverhang}, {10, spanMember}, {3, rightOverhang}}));

    geometry.UnbracedLength(topEdge, unbracedAtSupports);
    geometry.UnbracedLength(bottomEdge, 4);
    Bracing design;
    geometry.LoadObject(design);
    // After the slope come the top and the bottom edge of each member from left to right. The top
    // takes the sloped member length, the bottom 4 ft = 48 in throughout.
    const std::vector<float> expected = {5, 1, 1, 26, 2, 1, 48, 1, 2, 130, 2, 2, 48, 1, 3, 39, 2, 3, 48};
    EXPECT_EQ(design.calls, expected);
}

TEST_F(Geometry, CountsFromTheLeftEnd) {
    EXPECT_EQ(geometry.Count(countSupports), 0);
    enter(2, {10, 12});
    EXPECT_EQ(geometry.Count(countMembers), 3);
    EXPECT_EQ(geometry.Count(countSupports), 3);
    // The left overhang is member 1, which moves the spans to 2 and 3.
    EXPECT_EQ(geometry.FirstSpanMember(), 2);
    EXPECT_EQ(geometry.LastSpanMember(), 3);
    EXPECT_EQ(geometry.SupportLocation(1), 2);
    EXPECT_EQ(geometry.SupportLocation(3), 24);
    EXPECT_EQ(platform::errorOf([&] { geometry.SupportLocation(4); }), platform::errIndex);
    geometry.Slope(3);
    // The angle of 3 in 12 is about 14.04 degrees and is rounded to whole ones.
    EXPECT_EQ(geometry.SlopeAngleDegrees(), 14);
    EXPECT_FLOAT_EQ(geometry.OverallLength(slopedLength), 24 / 0.9701425f);
}

TEST_F(Geometry, RefusesLengthsAndKeepsTheEarlierOnes) {
    enter(2, {10, 12});
    using platform::errorTextOf;
    EXPECT_EQ(errorTextOf([&] { geometry.Span(1, -1); }), "33793: Span length cannot be less than zero.");
    EXPECT_EQ(errorTextOf([&] { geometry.Span(1, 0); }), "33794: Span length is too short.");
    EXPECT_EQ(errorTextOf([&] { geometry.OHLeft(-1); }), "33796: Overhang length cannot be less than zero.");
    EXPECT_EQ(errorTextOf([&] { geometry.OHRight(-1); }), "33796: Overhang length cannot be less than zero.");
    // Zero is an error only for the first span; here it changes nothing.
    geometry.Span(2, 0);
    geometry.Span(1, 14);  // a span is never changed in its place
    EXPECT_EQ(geometry.TheSpan(1), 10);
    EXPECT_EQ(geometry.OverallLength(), 24);

    // Three of these four fit beside the two spans there, and the sixth is dropped silently.
    for (int span = 3; span <= 6; ++span) geometry.Span(span, 1);
    EXPECT_EQ(geometry.Count(countSpans), 5);
    geometry.RedimSpans(0);
    geometry.Span(1, 14);
    // Taking the spans away leaves the overhang: 2 + 14.
    EXPECT_EQ(geometry.OverallLength(), 16);
}

TEST_F(Geometry, NamesUnbracedLengths) {
    EXPECT_EQ(geometry.UnbracedTypeName(unbracedAtSupports), "At Supports");
    EXPECT_EQ(geometry.UnbracedTypeName(unbracedContinuous), "Continuous");
    EXPECT_EQ(geometry.UnbracedTypeName(2), "2.0");
    EXPECT_EQ(geometry.UnbracedTypeName(2.125f), "2.125");
}

}  // namespace
}  // namespace selvara
