#include "Verdict.h"

#include "DesignTest.h"

namespace trelvapi {
namespace {

using VerdictOnTheSample = DesignTest<Fixture::sample>;

TEST_F(VerdictOnTheSample, FailsByAReasonAloneThoughEveryPartIsStrongEnough) {
    design();
    const mirevo::Output noMessages;
    ASSERT_TRUE(judgeDesign(context(), noMessages).works);

    const auto expectToFailBy = [&](const std::string& reason) {
        const Verdict verdict = judgeDesign(context(), noMessages);
        EXPECT_FALSE(verdict.works) << reason;
        EXPECT_TRUE(whyItFails(context(), verdict).ends_with("\r\n1. " + reason)) << reason;
    };
    run.mesh.bearings.BearingFailureFlag = true;
    expectToFailBy("A chord ends too close to its last pin, or a bearing clip does not fit.");

    run.mesh.bearings.BearingFailureFlag = false;
    form.chkQuillory.Value = 1;
    expectToFailBy("The truss was designed with the special end option.");
}

}  // namespace
}  // namespace trelvapi
