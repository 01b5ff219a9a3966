// Draws the support detail of every kind of end, and the picture of every kind of load: DrawDetails [file]
#include <functional>
#include <iostream>

#include "platform/qt/QtCanvas.h"
#include "platform/qt/QtHost.h"
#include "truss/drawing/DetailImage.h"
#include "truss/drawing/SideView.h"
#include "truss/testing/ReadyTruss.h"

using namespace trelvapi;

namespace {

// One page of the document: its title, the values handed to the drawing, and the settings that
// draw() puts into the truss input instead. An entry that leaves out the last fields gets series
// 1, level chords, no vertical webs and single pins.
struct Detail {
    std::string name;
    DetailValues values;
    int series = 1;
    // 0.12 is a little under 7 degrees.
    double slope = 0;  // radians
    bool verticalWebs = false, doublePins = false;
};

// clang-format off
const Detail details[] = {
    {"Top chord on a plate", {}},
    {"Ledger, offset grid line", {.gridOffset = "-6", .supportType = "2", .gridLabel = "B12"}},
    {"Beam, grid line at its centre", {.referenceLocation = "2", .supportWidth = "5.5", .supportType = "3", .gridLabel = "A"}},
    {"Steel, far grid line", {.referenceLocation = "2", .supportWidth = "6", .gridOffset = "20", .supportType = "4", .gridLabel = "AA.15"}},
    {"Flush clip", {.supportType = "3", .clipStyle = "4"}},
    {"In masonry", {.supportWidth = "7.625", .supportType = "5", .reinforcementStyle = "12"}},
    {"Bearing blocks, sloped", {.topChordAdjustment = "12", .reinforcementStyle = "23"}, 1, 0.12},
    {"Outrigger", {.topChordAdjustment = "36", .reinforcementStyle = "32"}},
    {"Pedestal clip, sloped", {.clipStyle = "3"}, 2, 0.08},
    {"Rotated clip", {.clipStyle = "1"}, 6},
    {"Bottom chord, vertical web", {.supportChord = "2", .clipStyle = "2"}, 1, 0, true},
    {"Bottom chord on a beam", {.topChordAdjustment = "6", .bottomChordAdjustment = "2", .supportType = "3", .supportChord = "2"}, 2},
    {"Top chord cantilever", {.topChordAdjustment = "48", .bottomChordAdjustment = "42", .cantilevered = "1"}},
    {"Cantilever on a beam", {.topChordAdjustment = "18", .bottomChordAdjustment = "18", .supportType = "3", .cantilevered = "1"}},
    {"Cantilever on two pins", {.topChordAdjustment = "36", .bottomChordAdjustment = "36", .supportWidth = "7.25", .supportChord = "2", .cantilevered = "1"}, 1, 0.04, true, true},
};

using enum LoadedChord;
// Each function receives the view as an argument, so the table can be built before there is a
// truss or a page to draw on.
const std::pair<std::string, std::function<void(SideView&)>> loads[] = {
    {"Point load",   [](SideView& view) { view.DrawPointLoad(96, 1000, top); }},
    {"Uplift",       [](SideView& view) { view.DrawPointLoad(96, -300, bottom); }},
    {"Uniform load", [](SideView& view) { view.DrawLinearLoad(48, 192, 5, top, true); }},
    {"Tapered load", [](SideView& view) { view.DrawDistributedLoad(0, 120, 8, 2, top, false); }},
    {"Angled load",  [](SideView& view) { view.DrawConcentratedLoad(144, 100, top, 3.7); }},
    {"Axial load",   [](SideView& view) { view.DrawHeaderLoad(End::right, 100, bottom); }},
    {"Roaming load", [](SideView& view) { view.DrawPartialLoad(100, 130, 250, both); }},
    {"Wind screen",  [](SideView& view) { view.DrawWindScreenLoad(60, true, 48, 36); }},
};
// clang-format on

void draw(platform::Canvas& page, const ReadyTruss& truss, const Detail& detail) {
    // Works on a copy, so the settings of one detail do not carry over to the next and the truss
    // can stay const.
    TrussInput input = truss.records.input;
    input.Series = detail.series;
    input.PaintedTrussEnd = numberOf(End::left);
    ChordGeometry chords;
    // All segments of the chords get the same slope, so the detail looks the same wherever the
    // drawing reads it.
    for (const Segment segment : allSegments) chords.TrussChordSlope[segment] = detail.slope;
    // Each end is set and drawn in the same pass. While the left one is drawn, the right one still
    // holds the settings of the fixture.
    for (const End end : bothEnds) {
        // The configuration is derived from the same value that the drawing receives, so the input
        // and the detail values cannot disagree about a cantilever.
        input[end].EndConfiguration =
            detail.values.cantilevered ? SupportGroup::cantilever : SupportGroup::plain;
        // Sets the web for a plain end and the first web of a cantilever together, so a table
        // entry need not say which of the two applies.
        input[end].VerticalWeb = input[end].CantileverVerticalWebs[1] = detail.verticalWebs;
        input[end].DoublePinFlag = detail.doublePins;
        // The text "2" stands for the centre line in the detail values, and the input has to say
        // the same in its own terms. Details with another value keep what the fixture has.
        if (detail.values.referenceLocation == "2") input[end].OffsetLocationIndex = SupportFace::centreLine;
        DrawSupportDetailImage(page, truss.units, input, chords, end, detail.values);
    }
}

// Font and position are set again on each page, after newPage(), so the title does not depend on
// what the previous drawing left behind.
void beginPage(platform::Canvas& page, const std::string& title) {
    page.newPage();
    page.font = {.size = 12, .bold = true};
    page.at = {240, 240};
    page.print(title);
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Path file = argc > 1 ? argv[1] : "Details.pdf";
    try {
        const auto host = platform::terminalHost(argc, argv);
        const ReadyTruss truss(Fixture::trussA);
        // The 15 details and the 8 loads share this one canvas, which makes 23 titled pages,
        // details first.
        const auto paper = platform::pdfCanvas(file);
        for (const Detail& detail : details) {
            beginPage(*paper, detail.name);
            draw(*paper, truss, detail);
        }
        // One view serves all the load pictures. It keeps drawing on the same paper, so
        // beginPage() must come before each call, or a load would land on the page of the one
        // before.
        SideView view(*paper, truss.records.input, truss.records.parameters.BaseLoads, truss.units);
        for (const auto& [name, drawLoad] : loads) {
            beginPage(*paper, name);
            drawLoad(view);
        }
        std::cout << "The pictures are in " << file.string() << ".\n";
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        // Without an exception main runs to its end, which returns 0.
        return 1;
    }
}
