/*
 * Raises one use percentage of a designed truss at a time just above the run's limit, draws the
 * result on a recording canvas and compares the red steps with the expected marks. The same value
 * is then set to exactly the limit, where no red may be left. The truss is designed once and
 * shared by the cases, so the second setting also clears the way for the next case.
 */
#include "DesignPicture.h"

#include <gtest/gtest.h>

#include "Marks.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/testing/DesignedTruss.h"

namespace trelvapi {
namespace {

using Step = platform::RecordingCanvas::Step;

std::vector<Step::Kind> redSteps(const DesignedTruss& truss) {
    platform::RecordingCanvas canvas;
    DrawDesignResult(canvas, truss.records.input, truss.run);
    EXPECT_TRUE(canvas.finished);
    std::vector<Step::Kind> kinds;
    for (const Step& step : canvas.steps) {
        if (step.pen.colour == red) kinds.push_back(step.kind);
    }
    return kinds;
}

TEST(DesignPicture, ShowsEachOverloadInRed) {
    DesignedTruss truss(Fixture::sample);
    ASSERT_EQ(truss.design(), std::nullopt);
    LayoutUse& use = truss.run.use;

    struct Case {
        const char* name;
        // Refers into the truss's own run, so an assignment through it changes what the next
        // drawing reads.
        double& percent;
        std::vector<Step::Kind> marks;
    };
    const Case cases[] = {
        {"web", use.WebPercent[3], {Step::line}},
        {"panel", use.PanelPercent[45], {Step::line}},
        {"section at a pin", use.PinPercent[16], {Step::box}},
        {"section at a support", use.PinPercent[3], {Step::box, Step::box}},
        {"pin bearing", use.PinBearingPercent[5], {Step::ellipse}},
        {"splitting", use.ParallelGrainPercent[5], {Step::ellipse}},
        {"across the grain", use.CrossGrainPercent[5], {Step::line, Step::line}},
        {"reaction", truss.run.tables.DesignReactionPercent[2], {Step::box}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.percent = truss.run.control.DesignCapacityLimit + 0.01;
        EXPECT_EQ(redSteps(truss), c.marks);
        c.percent = truss.run.control.DesignCapacityLimit;
        EXPECT_TRUE(redSteps(truss).empty());
    }
}

}  // namespace
}  // namespace trelvapi
