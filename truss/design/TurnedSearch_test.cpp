/*
 * Checks turning a truss end for end against trusses entered the other way round. The shapes, the
 * loads and the question whether the two ends differ each have a test, which works on the shared
 * records of its fixture. The mirrored values are written out in the tables, so the expected side
 * does not come from the code under test.
 */
#include "TurnedSearch.h"

#include "DesignTest.h"

namespace trelvapi {
namespace {

using enum TrussProfile;
using Turned = DesignTest<Fixture::installed>;

// Takes the truss by value, so that its slope can be overwritten for the comparison without
// touching the caller's records.
void expectSameTruss(JobRecords truss, const JobRecords& expected) {
    truss.input.BottomChordSlopeInput = expected.input.BottomChordSlopeInput;  // one of them may be left out
    EXPECT_TRUE(truss.input == expected.input);
    EXPECT_TRUE(truss.chords == expected.chords);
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
        // Copied, because the second giveShape and prepare write to the same records.
        const JobRecords entered = records;
        const JobRecords turned = turnedRound(services.texts, entered);
        giveShape(mirrored, input);
        prepare();

        expectSameTruss(turned, records);
        // Turning twice has to bring back the truss as entered: a ridge shift of 10 becomes -10
        // and then 10 again.
        expectSameTruss(turnedRound(services.texts, turned), entered);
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

TrussGroupLoad pushing(TrussGroupLoad load, double thrust) {
    load.LiveThrust = thrust;
    return load;
}

TEST_F(Turned, LoadsPressOnTheSamePlaces) {
    // On a span of 300 a place x moves to 300 - x, and start and end change roles: 20 to 100
    // becomes 200 to 280. A tapered load swaps its magnitudes, a roaming one keeps them in order,
    // and a thrust changes its sign.
    const std::pair<TrussGroupLoad, TrussGroupLoad> cases[] = {
        {loadAt(LoadType::tapered, 20, 100, {1, 3}), loadAt(LoadType::tapered, 200, 280, {3, 1})},
        {loadAt(LoadType::roaming, 20, 100, {300, 0}), loadAt(LoadType::roaming, 200, 280, {300, 0})},
        {loadAt(LoadType::point, 50, 50, {400, 0}), loadAt(LoadType::point, 250, 250, {400, 0})},
        {pushing(loadAt(LoadType::angled, 50, 50, {400, 0}), 300),
         pushing(loadAt(LoadType::angled, 250, 250, {400, 0}), -300)},
    };
    input.ReferenceSpan = 300;
    for (const auto& [load, expected] : cases) {
        StoredLoadGroups loads;
        loads.Groups.resize(1);
        loads.Groups[1].Loads.add(load);
        EXPECT_EQ(turnedRound(input, loads).Groups[1].Loads[1], expected) << numberOf(load.LoadTypeID);
    }
}

TEST_F(Turned, TrussWithEqualPostsIsAlikeFromBothEnds) {
    giveShape({}, input);
    prepare();
    const double span = input.ReferenceSpan;
    const auto differs = [&](TrussGroupLoad onRight) {
        run.loads.groups.Groups.resize(1);
        run.loads.groups.Groups[1].Loads = {loadAt(LoadType::point, 50, 50, {400, 0}), onRight};
        return differsFromOtherEnd(context());
    };
    // The mirror of the load at 50, so nothing differs until its class changes or it stands 10
    // further in.
    TrussGroupLoad post = loadAt(LoadType::point, span - 50, span - 50, {400, 0});
    EXPECT_FALSE(differs(post));
    post.LiveLoadClass = LoadClass::snow;
    EXPECT_TRUE(differs(post));
    EXPECT_TRUE(differs(loadAt(LoadType::point, span - 60, span - 60, {400, 0})));
}

}  // namespace
}  // namespace trelvapi
