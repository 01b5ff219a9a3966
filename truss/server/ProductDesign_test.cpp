#include "ServerTest.h"

namespace trelvapi {
namespace {

class Passes : public ServerTest {
protected:
    void clearPicture() override { ofBest += member->Output()->Optimized_ItemCount() > 0; }
    void showAnalysis() override { ++count; }  // of the first layout of a pass
    int count = 0, ofBest = 0;
};

// Its layout can be built. It is far too weak between the supports, and beyond one of them too.
TEST_F(Passes, NoOtherOverhangIsTriedForATrussThatIsFarTooWeak) {
    ASSERT_EQ(run({.span = 300, .leftOverhang = 70, .depths = {24}, .live = 200}), trussDesigned);
    EXPECT_FALSE(works());
    EXPECT_GT(output().CriticalComponentPercent, 2);
    EXPECT_EQ(count, 1);
}

// The ranking has found that the top chord carries this overhang alone, after a search for a cantilever.
TEST_F(Passes, TheBestOfARankingIsDesignedAsItWasFound) {
    ASSERT_EQ(run({.leftOverhang = 18, .depths = {16, 18}}), trussDesigned);
    EXPECT_TRUE(works()) << shown();
    EXPECT_EQ(ofBest, 1);
}

// The top chord carries the overhang alone, after a cantilever has failed.
TEST_F(Passes, AnotherWayToCarryAnOverhangTakesBackNoEarlierMessage) {
    for (const std::vector<double>& depths : {std::vector<double>{16}, {16, 18}}) {
        engine.services.messages.ReportMessage("From the start", platform::boxExclamation);
        run({.leftOverhang = 18, .depths = depths});
        EXPECT_TRUE(works()) << shown();
        EXPECT_EQ(shown(mirevo::errtype_Warning).find("From the start"), 0u) << shown();
    }
}

}  // namespace
}  // namespace trelvapi
