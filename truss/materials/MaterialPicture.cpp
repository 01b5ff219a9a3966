/*
 * Draws a truss with its materials: chords coloured by grade, webs with the colour and symbol of
 * their tube, pins, supports, a splice plate where there is one, and bridging marks on request.
 * The materials come from the job's design or from the materials form; both are first brought into
 * ShownMaterials, so one class draws either. drawPicture scales the canvas before anything else,
 * since all later positions are those of the truss nodes. Later strokes cover earlier ones, so the
 * order of drawing matters.
 */
#include "MaterialPicture.h"

#include <algorithm>
#include <cmath>

#include "MaterialsForm.h"
#include "platform/Numbers.h"
#include "truss/drawing/Marks.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/drawing/TrussStrokes.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/geometry/RadiusRidge.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr Colour mainGradeBrown = 0x13458B, endGradeSand = 0x60A4F4, grey = 0xCBCBCB, white = 0xFFFFFF;

constexpr double twipsPerChordPixel = 800;  // of the picture's height
constexpr int webPen = 2;
constexpr double symbolsPerDepth = 7;
constexpr double largePinFactor = 1.3;
constexpr double supportShares[] = {squareShare, 1.5 * squareShare};  // two boxes, one within the other

enum class WebSymbol { none, circle, triangle, square };

WebSymbol WebSymbolKind(int series, double diameter) {
    using enum WebSymbol;
    constexpr double anyOther = 0;
    constexpr struct {
        int series;
        double diameter;
        WebSymbol symbol;
    } symbols[] = {
        {plainChordSeries, 1.0, circle},
        {plainChordSeries, 1.125, square},
        {2, 1.125, triangle},
        {2, 1.375, circle},
        {2, 1.5, square},
        {3, 2.0, square},
        {3, anyOther, circle},
        {6, 1.0, triangle},
        {6, 1.25, circle},
        {6, 1.5, square},
    };
    for (const auto& row : symbols) {
        // The first row that fits wins, so the series 3 row for 2.0 must stay above the one for
        // any other diameter: 2.0 gives a square, 1.5 a circle. Routed series share the rows of
        // the plain chord series. Diameters are compared exactly, and a tube without a row gets no
        // symbol.
        if (row.series == (isRoutedSeries(series) ? plainChordSeries : series) &&
            (row.diameter == diameter || row.diameter == anyOther))
            return row.symbol;
    }
    return none;
}

struct Place {
    double x = 0, y = 0;
};

Place between(const TrussModel& model, int from, int to, double share = 0.5) {
    return {std::lerp(model.NodeX[from], model.NodeX[to], share),
            std::lerp(model.NodeY[from], model.NodeY[to], share)};
}

// Empty fields are allowed: a web without a label is drawn without tube colour and symbol, and a
// chord without transition pins in the main grade.
struct ShownMaterials {
    Table<std::string> tubes;  // their labels, by web
    TransitionWebs transitionWebs;
    ByChord<ByEnd<std::optional<int>>> transitionPins;
};

ShownMaterials materialsOf(const MaterialSelection& selection, const DesignRun& run) {
    ShownMaterials shown;
    // A selection that does not belong to this mesh would put labels on the wrong webs, so nothing
    // of it is shown and the truss appears without materials.
    if (run.tables.Webs.size() != selection.Webs.size() || !materialsFit(selection, run)) return shown;
    for (const WebDesign& web : selection.Webs)
        shown.tubes.add(run.properties.WebMaterialTable[web.MaterialRow].Label);
    shown.transitionWebs = transitionWebsOf(selection.Webs);
    for (const Chord chord : bothChords) {
        const ChordGradeRecord& grades = selection.Chords[chord];
        // The transition pins of a chord with a single grade are left out, so no end grade is
        // drawn there.
        if (grades.MultiGradeChord)
            shown.transitionPins[chord] = {grades.ChordTransitionPinLeft, grades.ChordTransitionPinRight};
    }
    return shown;
}

ShownMaterials materialsOf(const MaterialsForm& form) {
    ShownMaterials shown;
    // The labels are added in web order, because tubeOf looks them up by web number.
    for (int web = 1; web <= form.model.WebMemberCount; ++web)
        shown.tubes.add(chosenEntry(form, WebColumn::material, web));
    shown.transitionWebs = ReadWebTransitions(form);
    for (const Chord chord : bothChords)
        shown.transitionPins[chord] = ReadChordTransitionPins(form, chord).pins;
    return shown;
}

class MaterialPicture {
public:
    MaterialPicture(CGraphic& graphic, const JobRecords& job, const DesignRun& run, ShownMaterials materials,
                    Overloads overloads)
        : graphic(graphic),
          input(job.input),
          run(run),
          materials(std::move(materials)),
          overloads(overloads) {
        ShiftRadiusRidgeNodes(model, job.chords);
    }

    // Draws the picture. Answers false, and leaves it empty, in a box so low that a chord would have no
    // width.
    bool draw(double trussLength) {
        // A picture 4000 high gives a chord pen of 5. The webs and pins set widths of their own,
        // so the chords have to be drawn while this one is in force.
        const int chordPen = toInt32(graphic.Device().area().y / twipsPerChordPixel);
        if (chordPen < 1) return false;
        const KeptStyle kept(graphic);
        graphic.DrawWidth(chordPen);
        for (const Chord chord : bothChords) drawChord(chord);

        const Table<int> pinSizes = pinZonesWith(materials.transitionWebs, model, input).NodePinZone;
        for (int web = 1; web <= model.WebMemberCount; ++web) {
            drawWeb(web);
            for (const End end : bothEnds) {
                // A node is drawn again for each web that meets there, so its pin also covers the
                // end of the web just drawn.
                const int node = model.MemberNodes[web].at(end);
                drawPin(node, pinSizes[node] != standardPin, circleShare * trussLength);
            }
        }

        // The pins leave a solid filling behind, and the support boxes, drawn over them, would
        // hide them with it.
        graphic.FillStyle(Filling::transparent);
        for (const double share : supportShares) {
            for (const End end : bothEnds) drawSupports(end, share * trussLength);
        }
        if (input.Profile == TrussProfile::pitched && input.SpliceTensionConnector) drawSplicePlate();
        return true;
    }

private:
    bool isOver(const Table<double>& percents, int row) const {
        // A percentage equal to the limit is not over it. A row that the table lacks, as before a
        // design, counts as not over.
        return overloads == Overloads::red && percents.has(row) &&
               percents[row] > run.control.DesignCapacityLimit;
    }

    bool IsPinOverLimit(int node) const {
        return isOver(use.PinPercent, node) || isOver(use.PinBearingPercent, node) ||
               isOver(use.CrossGrainPercent, node);
    }

    // An end grade that stops at the first or the last pin is not shown.
    bool hasEndGrade(Chord chord, int member) const {
        const auto number = [&](int node) { return PanelPointNumber(model, input, chord, node); };
        const auto& [left, right] = materials.transitionPins[chord].entries;
        const MemberEnds& nodes = model.MemberNodes[member];
        // With a left transition at point 4, the members that end at points 2, 3 and 4 have the
        // end grade, and the one from 4 to 5 does not.
        if (left && number(nodes.end) <= left) return left > 1;
        // With a right transition at point 10 and a last member that starts at 13, the members
        // that start at 10 or later have the end grade. A transition at 13 shows none.
        return right && right < number(model.MemberNodes[model.lastMember(chord)].start) &&
               number(nodes.start) >= right;
    }

    void drawChord(Chord chord) {
        for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
            const Colour ofGrade = hasEndGrade(chord, member) ? endGradeSand : mainGradeBrown;
            // An overload hides the grade of the member.
            graphic.ForeColor(isOver(use.PanelPercent, member) ? red : ofGrade);
            drawMember(graphic, model, member);
        }
    }

    // Finds the row by its label. The answer is null when the web has no label or the table has no
    // such row; otherwise it points into the run's own table and holds only as long as that stays
    // unchanged.
    const WebMaterialRow* tubeOf(int web) const {
        if (!materials.tubes.has(web)) return nullptr;
        const Table<WebMaterialRow>& tubes = run.properties.WebMaterialTable;
        const auto found = std::ranges::find(tubes, materials.tubes[web], &WebMaterialRow::Label);
        return found == tubes.end() ? nullptr : &*found;
    }

    void drawWeb(int web) {
        const auto [start, end] = model.MemberNodes[web];
        const auto drawStretch = [&](double fromShare, double toShare, Colour colour) {
            const Place from = between(model, start, end, fromShare),
                        to = between(model, start, end, toShare);
            graphic.DrawWidth(webPen);
            graphic.ForeColor(colour);
            graphic.MoveTo(from.x, from.y);
            graphic.LineTo(to.x, to.y);
        };
        const Colour ofEnds = isOver(use.WebPercent, web) ? red : grey;
        const WebMaterialRow* tube = tubeOf(web);
        // The middle half shows the tube and the outer quarters the load, so an overloaded web
        // turns red at its ends and still shows its tube. Without a tube the whole web has the
        // colour of its ends.
        drawStretch(0.25, 0.75, tube ? tube->RGBColor : ofEnds);
        if (tube) drawSymbol(WebSymbolKind(input.Series, tube->Diameter), start, end);
        drawStretch(0, 0.25, ofEnds);
        drawStretch(0.75, 1, ofEnds);
    }

    // The depth that sizes the symbols. A parallel truss has one depth, less the pin depth at both
    // chords; for other profiles the shallower end decides, measured one panel in from each end of
    // the top chord. A depth of 21 inches gives a size of 3.
    double WebSymbolDepth() const {
        if (input.Profile == TrussProfile::parallel)
            return input[End::left].TrussDepth - 2 * run.properties.Series.PinDepth;
        return std::min(DepthAtNode(model, chordEndNode(model, input, Chord::top, End::left) + 2),
                        DepthAtNode(model, chordEndNode(model, input, Chord::top, End::right) - 2));
    }

    void drawSymbol(WebSymbol symbol, int start, int end) {
        constexpr double squareSide = 1.7;  // times the size
        const double size = WebSymbolDepth() / symbolsPerDepth;
        const auto [x, y] = between(model, start, end);
        // The triangle moves half its size to the right on a web that falls from start to end or
        // lies level, and to the left on one that rises.
        const double apexShift = model.NodeY[start] >= model.NodeY[end] ? size / 2 : -size / 2;
        graphic.DrawWidth(1);
        if (symbol == WebSymbol::circle) DrawCircleMark(graphic, x, y, size, MarkFill::hollow, black);
        if (symbol == WebSymbol::triangle)
            DrawTriangleMark(graphic, x + apexShift, y + size, size, MarkFill::hollow, black);
        if (symbol == WebSymbol::square)
            drawSquareMark(graphic, x, y, squareSide * size / 2, MarkFill::hollow, black);
    }

    void drawPin(int node, bool isLarge, double standardRadius) {
        const bool isOverloaded = IsPinOverLimit(node);
        graphic.DrawWidth(1);
        graphic.ForeColor(isOverloaded ? red : black);
        // An overload outranks the size in colour, but a large pin keeps its larger circle even
        // when it is red.
        graphic.FillColor(isOverloaded ? red : isLarge ? grey : white);
        graphic.FillStyle(Filling::solid);
        graphic.MoveTo(model.NodeX[node], model.NodeY[node]);
        graphic.CircleTo(isLarge ? largePinFactor * standardRadius : standardRadius);
    }

    void drawSupports(End end, double half) {
        const auto draw = [&](int pin, int support) {
            graphic.ForeColor(isOver(run.tables.DesignReactionPercent, support) ? red : black);
            drawBox(graphic, boxAroundPin(model, run.mesh.bearings.DoublePinSpacing, pin, half));
        };
        const SupportPins& pins = model.SupportNodes[end];
        // The box goes by the pin, but the reaction by the number of the support: a second pin at
        // the same end has the next number.
        draw(pins.pin, firstSupport(model, end));
        if (pins.secondPin) draw(*pins.secondPin, firstSupport(model, end) + 1);
    }

    void drawSplicePlate() {
        const double depth = run.properties.Series.ChordDepth;
        // With a chord 1.5 inches deep the plate is 6 inches long and 2.4 high.
        const double halfLength = 2 * depth, halfHeight = depth / 1.25;
        const auto [x, y] = between(model, model.RidgeNode - 1, model.RidgeNode + 1);
        graphic.ForeColor(black);
        graphic.FillColor(green);
        graphic.FillStyle(Filling::solid);
        graphic.MoveTo(x - halfLength, y - halfHeight);
        graphic.BoxTo(x + halfLength, y + halfHeight);
    }

    // The run must stay above use and model, which are initialised from it. The graphic, input and
    // run are only referred to and have to outlive this object, while the materials are its own.
    CGraphic& graphic;
    const TrussInput& input;
    const DesignRun& run;
    const ShownMaterials materials;
    const Overloads overloads;
    const LayoutUse& use = run.use;
    TrussModel model = run.mesh.model;  // a copy, whose ridge may be rounded
};

// A row beside its pin stands in the middle of that panel.
Place placeOf(const BridgingRow& row, const TrussModel& model, const TrussInput& input) {
    const int node = row.NodeNumber;
    // Nodes of one chord are two numbers apart. Nodes 1 and 2 have none before them, so a row
    // before such a pin falls through to the next line and stands at the pin itself.
    if (row.Offset == BridgingOffset::beforePin && node > 2) return between(model, node - 2, node);
    if (row.Offset != BridgingOffset::afterPin) return between(model, node, node);
    const bool isAtApex = input.Profile == TrussProfile::scissors && model.RidgeNode == node + 1;
    // In a scissors truss with ridge node 11, a row after pin 10 stands halfway between nodes 10
    // and 14, elsewhere between 10 and 12.
    return between(model, node, node + (isAtApex ? 4 : 2));
}

void drawBridgingMark(CGraphic& graphic, Place place) {
    constexpr double width = 3, height = 6, lift = 2.5, diagonal = 6.633;  // inches
    // The box is centred over the place and reaches from 2.5 to 8.5 inches above it. One diagonal
    // rises from the lower left corner, the other falls from the upper left one.
    const double left = place.x - width / 2, bottom = place.y + lift, angle = std::atan(height / width);
    DrawRectangle(graphic, width, height, {left, bottom});
    DrawLineAtAngle(graphic, diagonal, {left, bottom, angle});
    DrawLineAtAngle(graphic, diagonal, {left, bottom + height, -angle});
}

bool drawPicture(Canvas& picture, const JobRecords& job, const DesignRun& run, ShownMaterials materials,
                 Overloads overloads, const Table<BridgingRow>& rows = {}) {
    const TrussModel& model = run.mesh.model;
    CGraphic graphic(picture);
    const std::optional<double> length = ScalePictureToTruss(graphic, model, job.input);
    if (!length) return false;

    // When the box is too low for chords, the bridging marks are left out too, but the picture is
    // still finished and counts as drawn. Only a truss that cannot be scaled answers false.
    if (MaterialPicture(graphic, job, run, std::move(materials), overloads).draw(*length)) {
        for (const BridgingRow& row : rows) {
            // The upper limit keeps the node two further on within the model: of 40 nodes, 38 is
            // the last that can carry a row.
            const bool isOnLayout = row.NodeNumber >= 1 && row.NodeNumber <= model.NodeCount - 2;
            if (isOnLayout) drawBridgingMark(graphic, placeOf(row, model, job.input));
        }
    }
    picture.finish();
    return true;
}

}  // namespace

bool DrawTrussPicture(Canvas& picture, const JobRecords& job, const DesignRun& run, Overloads overloads) {
    return drawPicture(picture, job, run, materialsOf(job.design.Materials, run), overloads);
}

bool DrawTrussPicture(Canvas& picture, const MaterialsForm& form) {
    // The mesh is checked first, so the form's materials are not read for a model that cannot be
    // drawn.
    return IsMeshValid(form.model, form.input) &&
           drawPicture(picture, form.job, form.run, materialsOf(form), Overloads::red);
}

bool BridgingPictureDraw(Canvas& picture, const JobRecords& job, const DesignRun& run) {
    const BridgingState& bridging = job.design.Bridging;
    // Without bridging rows the answer is false and the canvas is left as it was.
    return bridging.NumberBridgingRows &&
           drawPicture(picture, job, run, materialsOf(job.design.Materials, run), Overloads::red,
                       bridging.BridgingRows);
}

}  // namespace trelvapi
