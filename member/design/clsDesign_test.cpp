/*
 * Tests how a design takes its inputs: which sizes, uses and loads it refuses, what it tells the
 * user and what it keeps afterwards. The fixture logs users on, lends the design a geometry and
 * catches its messages in the host. Most tests set inputs and read them back; those on results
 * call run or LookupItem first, since setters alone choose no product.
 */
#include "clsDesign.h"

#include "DesignTest.h"
#include "member/hangers/CHangerVAZ.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

constexpr const char *engineerOfTheMaker = "\"\",DUNK,TOLVEK", *otherGlulamEngineer = "DODAZU,DUNK,Other",
                     *residentialSeller = "\"\",WINSLOPE,\"\"";

class Design : public DesignTest {
protected:
    // Empties the list, so each call returns the messages since the one before.
    std::vector<std::string> told() {
        std::vector<std::string> texts;
        for (const auto& question : host.asked) texts.push_back(question.text);
        host.asked.clear();
        return texts;
    }
};

TEST_F(Design, RefusesSizesThatCannotBe) {
    const std::string tooSlender =
        "Depth is limited to 10 x width x multiple member. Modify the width, depth or multiple member and "
        "re-enter data.";
    using Texts = std::vector<std::string>;
    logOn(residentialSeller);
    useBeam();
    design.Width(-1);
    EXPECT_EQ(told(), Texts{"Width cannot be less than zero."});
    // The refused width has left the one of the beam in place.
    EXPECT_EQ(design.Width(), 3.5f);
    design.EndDepth(1, -1);
    EXPECT_EQ(told(), Texts{"Depth cannot be less than zero."});

    design.Width(1.75f);
    design.EndDepth(1, 18);  // 10.29 times the width
    EXPECT_EQ(told(), Texts{});
    // 18.1 / 1.75 = 10.34, just over the limit of 10.3.
    design.EndDepth(1, 18.1f);
    design.EndDepth(1, 20);
    EXPECT_EQ(told(), Texts{tooSlender});  // not again while the window sends the value anew
    EXPECT_EQ(design.EndDepth(1), 18);
    // With two plies 20 / 3.5 = 5.71 fits. Going back to one gives 11.43, which is refused and
    // told once more, as plies have a flag of their own.
    design.Multiple(2);
    design.EndDepth(1, 20);
    EXPECT_EQ(design.EndDepth(1), 20);
    design.Multiple(1);
    EXPECT_EQ(told(), Texts{tooSlender});
    EXPECT_EQ(design.Multiple(), 2);
}

TEST_F(Design, AnEngineerMayExceedTheSlenderness) {
    logOn(engineerOfTheMaker);
    useBeam();
    // 40 / 3.5 = 11.43 is told and yet stored. The beam is parallel, so the depth of one end sets
    // all three.
    design.EndDepth(2, 40);
    EXPECT_EQ(host.asked.size(), 1u);
    for (const int end : {1, 2, 3}) EXPECT_EQ(design.EndDepth(end), 40);
    design.LookupItem();
    // The permission covers the entry alone; the candidate stays too slender to be a solution.
    EXPECT_FALSE(design.OK());
}

TEST_F(Design, DepthsFollowTheSlopeOfTheRoof) {
    geometry.Span(1, 20);
    geometry.Slope(0.25f);
    design.Profile(taperedProfile);
    design.EndDepth(1, 9.5f);
    // The whole length rises: 0.25 x 20 = 5 inches on top of 9.5.
    EXPECT_EQ(design.EndDepth(2), 14.5f);
    design.Profile(pitchedProfile);
    design.EndDepth(1, 9.5f);
    EXPECT_EQ(design.EndDepth(2), 9.5f);
    // The ridge is in the middle, so half the length counts: 0.25 x 10 = 2.5 inches.
    EXPECT_EQ(design.RidgeDepth(), 12);
    run();
    EXPECT_EQ(design.ProductName(), "9.5-12-9.5 INCH T");
    EXPECT_EQ(platform::errorOf([&] { design.EndDepth(4); }), platform::errIndex);
}

// Above 2000 lb the joist needs web stiffeners. Of 2500 lb 2236 act across a slope of 6 in 12.
TEST_F(Design, FindsTheLoadThatNeedsStiffenersOnASlope) {
    geometry.Span(1, 16);
    geometry.Slope(6);
    addPointLoad(2500, 10);
    run();
    EXPECT_TRUE(design.RequireWebStiffeners(10));
    EXPECT_FALSE(design.RequireWebStiffeners(9));
    geometry.Slope(10);  // 1920 lb
    run();
    EXPECT_FALSE(design.RequireWebStiffeners(10));
}

TEST_F(Design, KnowsTheUsesThatAUserIsOffered) {
    struct Case {
        const char* profile;
        int use;
        TypeUseIndex taken;
        const char* name;
    };
    const Case cases[] = {
        {residentialSeller, 0, gluedFloorJoist, "Glued Floor Joist"},
        {residentialSeller, 5, roofBeam, "Roof Beam"},
        {otherGlulamEngineer, 1, floorBeam, "Floor Beam"},
        {otherGlulamEngineer, 3, snowRoofBeam, "Snow Roof Beam"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        logOn(c.profile);
        design.TypeUse(c.use);
        EXPECT_EQ(design.TypeUseID(), c.taken);
        EXPECT_EQ(design.TypeUse(), c.name);
    }
    // Names are compared without regard to case.
    design.TypeUse("roof beam");
    EXPECT_EQ(design.TypeUseID(), roofBeam);
    EXPECT_EQ(platform::errorOf([&] { design.TypeUse(7); }), 34308);
    EXPECT_EQ(platform::errorOf([&] { design.TypeUse("Wall"); }), 34308);
    // Neither refusal has touched the use set before.
    EXPECT_EQ(design.TypeUseID(), roofBeam);
}

TEST_F(Design, KeepsWhatAMemberNeeds) {
    EXPECT_EQ(platform::errorOf([&] { design.Tributary(-1); }), 34309);
    design.Tributary(0);
    EXPECT_EQ(design.Tributary(), 1);  // that of the candidate
    // A factor above 10 is taken as a percentage, so 115 becomes 1.15, while 10 itself stays a
    // factor.
    for (const auto& [given, factor] : {std::pair{115.0f, 1.15f}, {1.6f, 1.6f}, {10.0f, 10.0f}}) {
        design.AppLoadDuration(given);
        EXPECT_FLOAT_EQ(design.AppLoadDuration(), factor);
    }
    design.DesignMethod(design, NBC2015);
    EXPECT_TRUE(design.Hanger(2)->LimitStatesMethod);
    EXPECT_EQ(design.DesignMethodName(), "Canadian Limit States Design 2015");
    EXPECT_EQ(design.DesignMethodName(IBC2009), "");

    // Nothing is lent to this design, so it has to answer with an error instead of following a
    // null pointer.
    clsDesign unwired(services, properties);
    EXPECT_EQ(platform::errorOf([&] { unwired.AllowBest(); }), platform::errObjectNotSet);
}

TEST_F(Design, HoldsItsRatiosToTheLimitsOfItsUse) {
    design.DeflectionCriteriaLL(240);
    // Counts as 0, which leaves the limit of 240 for the use to decide.
    design.DeflectionCriteriaTL(-1e9f);
    EXPECT_EQ(design.DeflectionCriteriaLL(), 360);
    EXPECT_EQ(design.DeflectionCriteriaTL(), 240);
    design.TypeUse(roofJoist);
    clsDesign clone(services, properties);
    design.Clone(clone);
    // The 240 asked for was held to 360 as long as the use was a floor joist. The clone gets the
    // 240 itself, which is enough for a roof.
    EXPECT_EQ(clone.DeflectionCriteriaLL(), 240);
    EXPECT_EQ(clone.DeflectionCriteriaTL(), 180);
}

TEST_F(Design, CloneTakesTheMemberOver) {
    useBeam();
    geometry.Span(1, 12);
    geometry.UnbracedLength(bottomEdge, 4);
    run();
    design.AppSafeLoad = 300;
    design.AppDeadLoad = 12;
    clsDesign clone(services, properties);
    design.Clone(clone);
    // Clone hands over no product that was found, so the clone looks it up from the inputs.
    clone.LookupItem();
    EXPECT_EQ(clone.ProductName(), design.ProductName());
    EXPECT_EQ(clone.TypeUse(), "Floor Beam");
    EXPECT_EQ(clone.DeflectionCriteriaLL(), 360);
    EXPECT_EQ(clone.AppDeadLoad, 12);
    // The safe load is not among the inputs that Clone hands over.
    EXPECT_EQ(clone.AppSafeLoad, 0);
    // The clone works on the same analysis and geometry, so its own run has to find the same
    // moment.
    clone.DoDesign();
    EXPECT_EQ(clone.ControlMoment(1), design.ControlMoment(1));
}

}  // namespace
}  // namespace selvara
