#include "TurnedSearch.h"

#include "DesignTest.h"

namespace trelvapi {
namespace {

using enum TrussProfile;
using Turned = DesignTest<Fixture::installed>;

void expectNear(const BySegment<double>& values, const BySegment<double>& expected) {
    for (const Segment segment : allSegments) EXPECT_NEAR(values[segment], expected[segment], 1e-6);
}

TEST_F(Turned, TrussIsAsIfEnteredSo) {
    constexpr EndShape low{.bearing = Chord::bottom, .depth = 14}, high{.depth = 20, .cantilever = 30};
    const std::tuple<const char*, TrussShape, TrussShape> cases[] = {
        {"tapered",
         {.profile = tapered, .left = low, .right = high},
         {.profile = tapered, .left = high, .right = low}},
        {"pitched",
         {.profile = pitched, .left = low, .right = high, .ridgeDepth = 30, .ridgeShift = 10},
         {.profile = pitched, .left = high, .right = low, .ridgeDepth = 30, .ridgeShift = -10}},
        {"sloped",
         {.left = {.depth = 20}, .right = high, .slope = 2},
         {.left = high, .right = {.depth = 20}, .slope = -2}},
    };
    for (const auto& [name, shape, mirrored] : cases) {
        SCOPED_TRACE(name);
        giveShape(shape, input);
        prepare();
        const JobRecords turned = turnedRound(services.texts, records);
        giveShape(mirrored, input);
        prepare();

        EXPECT_EQ(turned.input.BearingLocation, input.BearingLocation);
        EXPECT_EQ(turned.input.BearingClipRecords, input.BearingClipRecords);
        EXPECT_NEAR(turned.input.RidgeDistance, input.RidgeDistance, 1e-6);
        EXPECT_NEAR(turned.input.FixedPinLocation, input.FixedPinLocation, 1e-6);
        for (const End end : bothEnds) {
            EXPECT_EQ(turned.input[end].TrussDepth, input[end].TrussDepth);
            EXPECT_NEAR(turned.input[end].TopChordEnd, input[end].TopChordEnd, 1e-6);
            EXPECT_NEAR(turned.input[end].BottomChordEnd, input[end].BottomChordEnd, 1e-6);
        }
        EXPECT_EQ(turned.chords.DesignSpan, records.chords.DesignSpan);
        expectNear(turned.chords.ChordCutoff, records.chords.ChordCutoff);
        expectNear(turned.chords.CantileverChordExtension, records.chords.CantileverChordExtension);
        expectNear(turned.chords.TrussChordSlope, records.chords.TrussChordSlope);
        expectNear(turned.chords.ChordSlopeAngle, records.chords.ChordSlopeAngle);
    }
}

TrussGroupLoad loadAt(LoadType type, double start, double end, ByEnd<double> magnitudes) {
    TrussGroupLoad load;
    load.LoadTypeID = type;
    load.LoadStartLocation = start;
    load.LoadEndLocation = end;
    load.StartLiveLoad = magnitudes[End::left];
    load.EndLiveLoad = magnitudes[End::right];
    return load;
}

TEST_F(Turned, LoadsPressOnTheSamePlaces) {
    const std::pair<TrussGroupLoad, TrussGroupLoad> cases[] = {
        {loadAt(LoadType::tapered, 20, 100, {1, 3}), loadAt(LoadType::tapered, 200, 280, {3, 1})},
        {loadAt(LoadType::roaming, 20, 100, {300, 0}), loadAt(LoadType::roaming, 200, 280, {300, 0})},
        {loadAt(LoadType::point, 50, 50, {400, 0}), loadAt(LoadType::point, 250, 250, {400, 0})},
        {loadAt(LoadType::angled, 50, 50, {-400, 300}), loadAt(LoadType::angled, 250, 250, {-400, -300})},
    };
    input.ReferenceSpan = 300;
    for (const auto& [load, expected] : cases) {
        StoredLoadGroups loads;
        loads.Groups.resize(1);
        loads.Groups[1].Loads.add(load);
        EXPECT_EQ(turnedRound(input, loads).Groups[1].Loads[1], expected) << numberOf(load.LoadTypeID);
    }
}

}  // namespace
}  // namespace trelvapi
