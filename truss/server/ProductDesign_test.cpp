#include "ServerTest.h"

namespace trelvapi {
namespace {

class Passes : public ServerTest {
protected:
    void showAnalysis() override { ++count; }  // of the first layout of a pass
    int count = 0;
};

// Its layout can be built. It is far too weak between the supports, and beyond one of them too.
TEST_F(Passes, NoOtherOverhangIsTriedForATrussThatIsFarTooWeak) {
    ASSERT_EQ(run({.span = 300, .leftOverhang = 70, .depths = {24}, .live = 200}), trussDesigned);
    EXPECT_FALSE(works());
    EXPECT_GT(output().CriticalComponentPercent, 2);
    EXPECT_EQ(count, 1);
}

}  // namespace
}  // namespace trelvapi
