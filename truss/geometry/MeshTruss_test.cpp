#include <gtest/gtest.h>

#include "MeshedTruss.h"

namespace trelvapi {
namespace {

TEST(Mesh, OfTheSample) {
    const MeshedTruss truss(Fixture::sample);
    const TrussModel& model = truss.model;
    EXPECT_EQ(truss.mesh.request.BasePanelCount, 12);
    EXPECT_EQ(model.NodeCount, 29);
    EXPECT_EQ(model.WebMemberCount, 24);
    EXPECT_NEAR(model.MemberLength[1], 18.576, 0.001);
    EXPECT_NEAR(model.MemberLength[25], 4.25, 0.001);
    EXPECT_NEAR(model.MemberLength[39], 9, 0.001);
    EXPECT_NEAR(MeshedTruss(Fixture::trussA).model.MainPanelLength, 27.85, 0.001);
    EXPECT_NEAR(MeshedTruss(Fixture::trussR).model.MainPanelLength, 24, 0.001);
}

}  // namespace
}  // namespace trelvapi
