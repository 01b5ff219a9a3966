// A truss and its mirror image have the same verdict. These came near to their capacity, and passed only one
// way round. One that has been built has no mirror image: it may be weaker when it is put in turned round.
#include "ServerTest.h"

namespace trelvapi {
namespace {

using namespace mirevo;

struct Post {
    double place = 0, pounds = 0;  // from the left support point or tip
};

struct PostedTruss {
    ClientTruss truss;
    std::vector<Post> posts;
};

PostedTruss mirrored(const PostedTruss& given) {
    PostedTruss turned = given;
    ClientTruss& truss = turned.truss;
    std::swap(truss.leftOverhang, truss.rightOverhang);
    for (Post& post : turned.posts)
        post.place = truss.leftOverhang + truss.span + truss.rightOverhang - post.place;
    if (truss.profile == Tapered) {
        truss.depths.front() += truss.rise;
        truss.rise = -truss.rise;
    }
    return turned;
}

struct MirroredTrusses : ServerTest {
    bool passes(const PostedTruss& given) {
        const Change load = [&](Member& member) {
            for (const auto& [place, pounds] : given.posts)
                addLoad(member, {.from = place, .to = place, .dead = 0.2 * pounds, .live = 0.8 * pounds});
        };
        return run(given.truss, load) == 0 && works();
    }
    double percentTold(const PostedTruss& given) {
        passes(given);
        return 100 * output().CriticalComponentPercent;
    }
};

TEST_F(MirroredTrusses, PassAlike) {
    // clang-format off
    const std::pair<const char*, PostedTruss> cases[] = {
        {"materials that draw other forces", {{.span = 264, .clearSpan = true, .rightOverhang = 66, .profile = Pitched, .rise = 6.9, .application = 0}, {{89, 1000}}}},
        {"an overhang that its top chord must carry", {{.span = 180, .clearSpan = true, .leftOverhang = 60, .rightOverhang = 50, .profile = Tapered, .rise = 6, .application = 0}, {{107, 1000}}}},
        {"a pair of bearing pins on the drill", {{.span = 120, .leftOverhang = 24, .rightOverhang = 20, .series = {QW_N}, .depths = {26}}, {{55, 1200}}}},
    };
    // clang-format on
    for (const auto& [name, given] : cases) {
        SCOPED_TRACE(name);
        EXPECT_TRUE(passes(given));
        EXPECT_TRUE(passes(mirrored(given)));
    }
}

// The posts shear the top chord most at one end of a panel, which is not always its left one.
TEST_F(MirroredTrusses, AreToldTheSame) {
    const PostedTruss given{{.span = 270, .clearSpan = true, .depths = {44}, .spacings = {12}, .dead = 10},
                            {{211, 850}, {164, 1000}}};
    const double percent = percentTold(given);
    EXPECT_GT(percent, 100);
    EXPECT_NEAR(percentTold(mirrored(given)), percent, 0.1);
}

// The builder has the sheet alone, and the plant its notes.
TEST_F(MirroredTrusses, AreMarkedAndPaintedWhereTheWayRoundMatters) {
    struct Case {
        const char* name;
        ClientTruss truss;
        ClientLoad load;
        bool isMarked;
    };
    // clang-format off
    const Case cases[] = {
        {"alike from both ends", {.span = 288, .clearSpan = true, .depths = {24}, .application = SysT_Roof}, {.from = 96, .dead = 400, .loadClass = LC_Snow}, false},
        {"stronger chords at one end", {.span = 288, .depths = {24}, .application = 0}, {.from = 99.5, .dead = 400, .loadClass = LC_Roof}, true},
        {"webs in one of two overhangs", {.leftOverhang = 24, .rightOverhang = 10, .depths = {20}}, {.from = 52, .dead = 200, .live = 800}, true},
        {"one overhang longer than the other", {.leftOverhang = 16, .rightOverhang = 10, .depths = {20}}, {.from = 64, .dead = 60, .live = 240}, true},
        {"a cantilever at one end alone", {.leftOverhang = 48, .depths = {20}}, {.from = 100, .dead = 400}, true},
        {"a little deeper at one end", {.bearing = QW_Bottom, .profile = Tapered, .rise = 2, .depths = {20}}, {.from = 100, .dead = 400}, true},
        {"the same under an even load", {.bearing = QW_Bottom, .profile = Tapered, .rise = 2, .depths = {20}}, {.type = LT_Distributed, .to = 240, .dead = 2}, false},
        {"one that ends an inch before a support", {.bearing = QW_Bottom, .profile = Tapered, .rise = 2, .depths = {20}}, {.type = LT_Distributed, .to = 239, .dead = 2}, true},
        {"an even load that one overhang lacks", {.leftOverhang = 24, .depths = {20}}, {.type = LT_Distributed, .to = 264, .dead = 2}, true},
        {"overhangs under a load that may stand anywhere", {.leftOverhang = 24, .depths = {20}}, {.type = LT_Anywhere, .to = 264, .dead = 200}, false},
        {"overhangs under one that may not", {.leftOverhang = 24, .depths = {20}}, {.type = LT_Anywhere, .to = 100, .dead = 200}, true},
    };
    // clang-format on
    for (const auto& [name, truss, load, isMarked] : cases) {
        SCOPED_TRACE(name);
        run(truss, [&](Member& member) {
            member.Settings()->CeilingType = CT_HalfInchGypsum;  // no bridging, whose holes count too
            addLoad(member, load);
        });
        EXPECT_TRUE(works()) << shown();
        const Table<std::string>& notes = engine.records.design.ShopNotes.ProgramNotes;
        EXPECT_EQ(std::ranges::count(notes, "PAINT THE LEFT END OF THE TRUSS."), isMarked);
        EXPECT_EQ(shown().find("Mark the left end before erection.") != std::string::npos, isMarked);
    }
}

}  // namespace
}  // namespace trelvapi
