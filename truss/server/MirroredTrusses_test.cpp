// A truss and its mirror image have the same verdict. These came near to their capacity, and passed only one
// way round.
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

}  // namespace
}  // namespace trelvapi
