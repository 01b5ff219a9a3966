/*
 * Draws a designed truss on a canvas that records its steps, and checks the picture by the colour,
 * width and place of those steps. The tests change the run and the records of the fixture in place
 * and draw again, so the next picture shows the change. Pixels are turned back into the inches of
 * the model, which lets a check name distances on the truss instead of places on the canvas. The
 * test of the rounded ridge builds a truss of its own.
 */
#include "MaterialPicture.h"

#include <cmath>

#include "platform/testing/RecordingCanvas.h"
#include "truss/drawing/Marks.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/geometry/RadiusRidge.h"
#include "truss/testing/DesignedTruss.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using platform::RecordingCanvas;
using Step = RecordingCanvas::Step;

constexpr Colour mainGrade = 1262987, endGrade = 6333684, grey = 13355979, white = 16777215;

// Truss R, whose transition webs are 3 and 22, in a picture with chords 6 pixels wide.
struct MaterialPictures : WorkspaceTest {
    MaterialPictures() : WorkspaceTest(Fixture::trussR) { design(); }

    void draw(Overloads overloads = Overloads::red) {
        ASSERT_TRUE(DrawTrussPicture(canvas, records, run, overloads));
    }

    // The colours of the chords, as main grade, end grade and red, from the left of the top chord to the
    // right of the bottom one.
    std::string chordColours() const {
        std::string letters;
        for (const Step& step : canvas.steps) {
            const Colour colour = step.pen.colour;
            // A chord is told from the other steps by its width of 6 alone. A colour that is
            // neither grade gives '!', which is how red shows up in the letters.
            if (step.pen.width == 6) letters += colour == mainGrade ? 'M' : colour == endGrade ? 'e' : '!';
        }
        return letters;
    }

    // The place of a point in the inches of the model.
    WorldPoint placeOf(platform::Point point) {
        CGraphic graphic(canvas);
        ScaleToTruss(graphic, run.mesh.model, records.input);
        // One scale serves both directions, in inches to the pixel. Pixels count downwards and
        // inches upwards, hence the subtraction from Y2 below.
        const double scale = (graphic.X2() - graphic.X1()) / canvas.area().x;
        return {float(graphic.X1() + point.x * scale), float(graphic.Y2() - point.y * scale)};
    }

    std::vector<Step> all(Step::Kind kind) const {
        std::vector<Step> found;
        std::ranges::copy_if(canvas.steps, std::back_inserter(found),
                             [&](const Step& step) { return step.kind == kind; });
        return found;
    }

    // The fill of the last circle around a node.
    Colour pinAt(int node) {
        // Stays -1 when no circle lies within an inch of the node. A later circle covers an
        // earlier one, so the last fill is the one that is seen.
        Colour fill = -1;
        for (const Step& step : all(Step::ellipse)) {
            const WorldPoint centre = placeOf({(step.from.x + step.to.x) / 2, (step.from.y + step.to.y) / 2});
            if (std::hypot(centre.x - run.mesh.model.NodeX[node], centre.y - run.mesh.model.NodeY[node]) < 1)
                fill = step.brush.colour;
        }
        return fill;
    }

    RecordingCanvas canvas{{24000, 4800}};
    // References into the workspace: what a test sets through them is what the next draw reads.
    DesignRun& run = workspace.run;
    ChordGradeRecord& topGrades = records.design.Materials.Chords[Chord::top];
};

TEST_F(MaterialPictures, ChordsShowTheirGrades) {
    const std::string bottom(13, 'M');
    const struct {
        int left, right;
        const char* top;
    } cases[] = {
        {3, 10, "eeeMMMMMMMeeee"},
        {1, 12, "MMMMMMMMMMMMee"},
        {2, 13, "eeMMMMMMMMMMMM"},
    };
    // The record names row 3 for the ends and row 1 for the main part. Pins 3 and 10 give three
    // end panels, seven main ones and four more end ones, 14 in all. Pins 1 and 13 leave no end
    // grade on their side.
    for (const auto& c : cases) {
        topGrades = {true, 3, 1, c.left, c.right};
        draw();
        EXPECT_EQ(chordColours(), c.top + bottom);
    }
}

TEST_F(MaterialPictures, PinsAreLargeOutsideTheTransitionWebs) {
    draw();
    for (const int node : {3, 5, 25, 27}) EXPECT_EQ(pinAt(node), grey) << node;
    for (const int node : {6, 15, 24}) EXPECT_EQ(pinAt(node), white) << node;
    // Pins are counted by web and not by node: 24 webs make 72 circles.
    EXPECT_EQ(all(Step::ellipse).size(), 24u * 3);  // two pins, and the circle of a tube of one inch
}

TEST_F(MaterialPictures, OnlyWhatIsBeyondTheLimitIsRed) {
    const double limit = run.control.DesignCapacityLimit;
    // The limit itself is still allowed. A tenth above it turns a part red, while panel 27 and pin
    // 9, which are exactly at the limit, keep their colours.
    run.use.PanelPercent[26] = run.use.CrossGrainPercent[7] = run.tables.DesignReactionPercent[2] =
        limit + 0.1;
    run.use.PanelPercent[27] = run.use.PinPercent[9] = limit;
    draw();
    EXPECT_EQ(chordColours().substr(0, 3), "M!M");
    EXPECT_EQ(pinAt(7), red);
    EXPECT_EQ(pinAt(9), white);
    ASSERT_EQ(all(Step::box).size(), 4u);
    // The second reaction is that of the right bearing, whose boxes lie beyond 147 inches. Those
    // of the left one stay black.
    for (const Step& box : all(Step::box)) EXPECT_EQ(box.pen.colour, placeOf(box.from).x > 147 ? red : black);

    draw(Overloads::hidden);
    EXPECT_EQ(std::ranges::count(canvas.steps, red, [](const Step& step) { return step.pen.colour; }), 0);
}

TEST_F(MaterialPictures, NothingIsDrawnInALowBoxOrWithoutALayout) {
    RecordingCanvas low({24000, 400});
    DrawTrussPicture(low, records, run);
    EXPECT_TRUE(low.steps.empty());

    draw();
    workspace.forgetDesign();
    EXPECT_FALSE(DrawTrussPicture(canvas, records, run));
    EXPECT_FALSE(BridgingPictureDraw(canvas, records, run));
    // The steps of the earlier draw must outlive both refusals.
    EXPECT_FALSE(canvas.steps.empty());
}

TEST_F(MaterialPictures, ARowOfBridgingIsMarkedAtItsPinOrInThePanelBesideIt) {
    draw();
    // The picture with bridging begins with the same steps as the plain one, so whatever follows
    // this count belongs to the row.
    const std::size_t ofTruss = canvas.steps.size();
    for (const auto& [offset, x] :
         {std::pair(BridgingOffset::atPin, 135), std::pair(BridgingOffset::beforePin, 123),
          std::pair(BridgingOffset::afterPin, 147)}) {
        records.design.Bridging.BridgingRows = {{14, offset}};
        ASSERT_TRUE(BridgingPictureDraw(canvas, records, run));
        std::vector<float> xs, ys;
        for (std::size_t step = ofTruss; step < canvas.steps.size(); ++step) {
            xs.push_back(placeOf(canvas.steps[step].to).x);
            ys.push_back(placeOf(canvas.steps[step].to).y);
        }
        // The end points of the six steps span the box: 3 inches wide about its place, and 6
        // inches high below the chord. Pin 14 lies at 135, and the places beside it are 12 inches
        // away.
        ASSERT_EQ(xs.size(), 6u);
        EXPECT_NEAR(std::ranges::min(xs), x - 1.5, 0.25);
        EXPECT_NEAR(std::ranges::max(xs), x + 1.5, 0.25);
        EXPECT_NEAR(std::ranges::min(ys), -12, 0.25);
        EXPECT_NEAR(std::ranges::max(ys), -6, 0.25);
    }
}

TEST(MaterialPicture, ARoundedRidgeIsDrawnOnItsCurveAndStaysAsItWasInTheModel) {
    DesignedTruss truss(Fixture::installed);
    truss.design({.profile = TrussProfile::radiusPitched,
                  .left = {.depth = 18},
                  .right = {.depth = 18},
                  .ridgeDepth = 22});
    ASSERT_TRUE(truss.model.RadiusRidgeShiftEnabled);
    RestoreRadiusRidgeNodes(truss.run.mesh.model);
    const auto topOfChord = [&] {
        RecordingCanvas canvas({240000, 48000});
        DrawTrussPicture(canvas, truss.records, truss.run);
        // Starts at the lower edge of the canvas, so the smallest y that a wide pen reaches is the
        // highest point of the chord.
        double top = canvas.area().y;
        for (const Step& step : canvas.steps) {
            if (step.pen.width > 2) top = std::min(top, step.to.y);
        }
        return top;
    };
    const TrussModel before = truss.model;
    const double rounded = topOfChord();
    // Whatever the drawing does to put the ridge on its curve, it must leave the nodes as it found
    // them.
    EXPECT_TRUE(truss.model == before);
    truss.run.mesh.model.RadiusRidgeShiftEnabled = false;
    // A greater y is lower on the canvas: the rounded ridge stays below the peak that is drawn
    // without the shift.
    EXPECT_GT(rounded, topOfChord());
}

TEST_F(MaterialPictures, EachBearingPinHasItsOwnUseAndTheSpacingOfItsEnd) {
    TrussModel& model = run.mesh.model;
    model.SupportNodes[End::right] = {25, 27};
    // The right bearing now has two pins with a node between them, so there are three bearing pins
    // in all, with two boxes for each.
    model.CentrePinTable[Segment::bottomRight] = 26;
    run.mesh.bearings.DoublePinSpacing = {2, 24};
    run.tables.DesignReactionPercent = {50, 50, 120};
    draw();
    const std::vector<Step> boxes = all(Step::box);
    ASSERT_EQ(boxes.size(), 6u);
    EXPECT_NEAR(std::max(placeOf(boxes[1].from).x, placeOf(boxes[1].to).x), 279, 0.25);
    // The use of 50 belongs to the first pin on the right and that of 120 to the second, so
    // neighbours at one bearing differ in colour.
    EXPECT_EQ(boxes[1].pen.colour, black);
    EXPECT_EQ(boxes[2].pen.colour, red);
}

TEST_F(MaterialPictures, OnlyAPitchedTrussHasASplicePlate) {
    records.input.SpliceTensionConnector = true;
    draw();
    // The plate is the last thing drawn, so the last step tells whether there is one. The
    // connector is asked for in both halves, and only the profile and the ridge change.
    EXPECT_NE(canvas.steps.back().brush.colour, green);

    records.input.Profile = TrussProfile::pitched;
    run.mesh.model.RidgeNode = 15;
    draw();
    const Step plate = canvas.steps.back();
    EXPECT_EQ(plate.brush.colour, green);
    // Node 15 is at 147 inches, and the plate begins 3 inches to the left of it.
    EXPECT_NEAR(std::min(placeOf(plate.from).x, placeOf(plate.to).x), 147 - 2 * 1.5, 0.25);
}

}  // namespace
}  // namespace trelvapi
