/*
 * Checks the engineering report by drawing it on a canvas that records its steps, then comparing
 * the recorded words, boxes, font and position. The fixture ties a stored truss to a report
 * subject, and the tests edit that truss's records before they draw or save. Saving is tested
 * through a maker that notes the file name and hands back a recording canvas, so no PDF has to be
 * written.
 */
#include "EngineerOutput.h"

#include <gtest/gtest.h>

#include "platform/Error.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/jobfiles/Titles.h"
#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

using namespace platform;
using Step = RecordingCanvas::Step;

// The comparisons are strict, so boxes that only share an edge do not overlap: one that ends at x
// 100 and one that starts there pass.
bool overlap(const Step& one, const Step& other) {
    return one.from.x < other.to.x && other.from.x < one.to.x && one.from.y < other.to.y &&
           other.from.y < one.to.y;
}

struct EngineeringReport : testing::Test, StoredTruss {
    JobIdentity& identity = records.identity;
    ReportSubject subject{.outputs = {services, job, identity}, .quantity = 12};
    RecordingCanvas page{{11520, 15120}, Surface::preview};
};

TEST_F(EngineeringReport, IsOnePageWhoseHeadTakesAnyName) {
    identity.ProjectName = "Smith|Jones; Sons";
    // An empty place still prints its line, with nothing after the label.
    identity.CityState = "";
    identity.LastDesigned_DateTime = host.clock;
    SaveReleaseDescription(job, keysOf(identity), "Second floor");
    page.font = {"Courier New", 14, true};

    BuildReport(page, subject);

    EXPECT_EQ(page.steps[0].kind, Step::picture);
    EXPECT_TRUE(FileExists(page.steps[0].words));
    EXPECT_EQ(page.words(), "Truss engineering report " + VersionText() +
                                "\n1/15/2025 12:00:00 PM      Page 1\n"
                                "Project: Smith|Jones; Sons\nTruss: A\n"
                                "Location: \nQuantity: 12\n"
                                "Delivery: R1\nProject number: 00000\n"
                                "Delivery description: Second floor\n");
    // Whatever fonts the head uses, it must hand the page back in the font set above, with the
    // position at the left edge below the head.
    EXPECT_EQ(page.font, (Font{"Courier New", 14, true}));
    EXPECT_EQ(page.at, (Point{0, 1890}));
}

TEST_F(EngineeringReport, LongValuesRunIntoNothing) {
    identity.ProjectName = identity.CityState = std::string(80, 'W');
    identity.MemberTypeID = std::string(30, 'W');
    SaveReleaseDescription(job, keysOf(identity), std::string(200, 'W'));

    BuildReport(page, subject);

    // Each box is compared with those drawn before it, so every pair is tested once.
    for (auto step = page.steps.begin(); step != page.steps.end(); ++step) {
        EXPECT_LE(step->to.x, page.area().x);
        // Nothing may reach below the position where the page goes on, or what follows would be
        // drawn over the head.
        EXPECT_LE(step->to.y, page.at.y);
        for (auto earlier = page.steps.begin(); earlier != step; ++earlier)
            EXPECT_FALSE(overlap(*step, *earlier)) << step->words << " over " << earlier->words;
    }
}

TEST_F(EngineeringReport, IsSavedAmongTheOutputsOrSaysThatItIsNot) {
    std::vector<Path> files;
    const PdfMaker makePdf = [&](const Path& file) {
        files.push_back(file.filename());
        return std::make_unique<RecordingCanvas>();
    };
    EXPECT_TRUE(SaveReportAsPdf(subject, makePdf));
    EXPECT_FALSE(SaveReportAsPdf(subject, [](const Path&) -> std::unique_ptr<Canvas> {
        throw Error(errPrinter, "The disk is full.");
    }));

    subject.WhatIfDesign = true;
    EXPECT_FALSE(SaveReportAsPdf(subject, makePdf));
    BuildReport(page, subject);
    EXPECT_TRUE(page.steps.empty());

    subject.WhatIfDesign = false;
    identity.MemberTypeID = "../A";
    EXPECT_FALSE(SaveReportAsPdf(subject, makePdf));
    const std::string name = OutputTypeNames(services.texts, OutputType::engineeringReport);
    // One name for three calls with this maker: the what-if design and the name with path parts
    // were turned down before it was called.
    EXPECT_EQ(files, std::vector<Path>{"A_R1_" + name + ".pdf"});
}

}  // namespace
}  // namespace trelvapi
