/*
 * Draws the result of a design run as a picture of the truss, in which red strokes mark what
 * exceeds the capacity limit and black ones what does not. DrawDesignResult scales the picture and
 * sets a plain pen, then DesignPicture draws members and pin marks in a fixed order. The strokes
 * share the graphic's pen, so each takes its colour just before it is drawn, and where strokes
 * meet the later one shows.
 */
#include "DesignPicture.h"

#include <algorithm>

#include "Marks.h"
#include "TrussPictures.h"
#include "TrussStrokes.h"
#include "truss/design/DesignRun.h"

namespace trelvapi {
namespace {

constexpr int largePinPen = 3;

class DesignPicture {
public:
    DesignPicture(CGraphic& graphic, const DesignRun& run, double trussLength)
        : graphic(graphic), run(run), trussLength(trussLength) {
        // Leaves out the first two and the last two nodes: with 10 nodes, 3 to 8 are looked at.
        // The pins stay in rising order, on which the count of supports in draw relies.
        for (int node = 3; node <= model.NodeCount - 2; ++node) {
            if (!model.isVirtualNode(node)) pins.push_back(node);
        }
    }

    void draw() {
        const LayoutUse& use = run.use;
        for (int web = 1; web <= model.WebMemberCount; ++web) member(web, use.WebPercent[web]);
        for (int pin : pins) square(pin, use.PinPercent[pin]);
        // Panel members are numbered on from the web members, so their percentages are looked up
        // by the member number too.
        for (int panel = model.WebMemberCount + 1; panel <= model.MemberCount; ++panel)
            member(panel, use.PanelPercent[panel]);
        for (int pin : pins) circle(pin, std::max(use.PinBearingPercent[pin], use.ParallelGrainPercent[pin]));
        for (int pin : pins) cross(pin, use.CrossGrainPercent[pin]);

        // The mark of the support lies over the pin's own square, and must not hide that one's colour.
        int support = 0;
        for (int pin : pins) {
            // Reactions are numbered from 1 in the order of the bearing pins, so the count must
            // advance once for each of them. Taking the larger percentage keeps the square red if
            // either the reaction or the pin is over the limit.
            if (model.isBearingPin(pin))
                square(pin, std::max(run.tables.DesignReactionPercent[++support], use.PinPercent[pin]));
        }
    }

private:
    void colourBy(double percent) {
        // A percentage exactly at the limit is still black.
        graphic.ForeColor(percent > run.control.DesignCapacityLimit ? red : black);
    }

    PinBox boxAround(int pin) const {
        return boxAroundPin(model, run.mesh.bearings.DoublePinSpacing, pin, squareShare * trussLength);
    }

    void member(int number, double percent) {
        colourBy(percent);
        drawMember(graphic, model, number);
    }

    void square(int pin, double percent) {
        colourBy(percent);
        drawBox(graphic, boxAround(pin));
    }

    void circle(int pin, double percent) {
        colourBy(percent);
        graphic.DrawWidth(run.tables.NodePinZone[pin] == largePin ? largePinPen : 1);
        graphic.MoveTo(model.NodeX[pin], model.NodeY[pin]);
        graphic.CircleTo(circleShare * trussLength);
        // The other strokes rely on the width of 1 set before draw.
        graphic.DrawWidth(1);
    }

    void cross(int pin, double percent) {
        const PinBox box = boxAround(pin);
        colourBy(percent);
        graphic.MoveTo(box.left, box.top);
        graphic.LineTo(box.right, box.bottom);
        graphic.MoveTo(box.left, box.bottom);
        graphic.LineTo(box.right, box.top);
    }

    CGraphic& graphic;
    const DesignRun& run;
    // Must stay below run, from which it is initialised, as members are set up in the order of
    // their declaration.
    const TrussModel& model = run.mesh.model;
    const double trussLength;
    std::vector<int> pins;
};

}  // namespace

void DrawDesignResult(platform::Canvas& picture, const TrussInput& input, const DesignRun& run) {
    CGraphic graphic(picture);
    const std::optional<double> length = ScalePictureToTruss(graphic, run.mesh.model, input);
    // Without a length there is no scale for the marks, so the picture is left without strokes and
    // is not finished.
    if (!length) return;

    // Declared after the graphic, so that it is destroyed first and can still give the pen and
    // fill back through it.
    const KeptStyle kept(graphic);
    graphic.DrawWidth(1);
    graphic.FillStyle(Filling::transparent);
    DesignPicture(graphic, run, *length).draw();
    picture.finish();
}

}  // namespace trelvapi
