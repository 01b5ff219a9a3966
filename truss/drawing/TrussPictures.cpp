/*
 * Draws a truss model and the results of its analysis on a canvas. Each picture starts by fitting
 * the user coordinates to the truss through ScaleToTruss, and ends there if that gives no length;
 * after that the helpers draw in the model's own coordinates and size the support marks by the
 * length. DrawHighEnergyMembers paints over what is there and so has to follow DrawAnalysisModel,
 * while the other pictures clear the canvas first. Nodes, members and load cases are counted from
 * 1.
 */
#include "TrussPictures.h"

#include <algorithm>
#include <cmath>

#include "Marks.h"
#include "TrussStrokes.h"
#include "platform/Numbers.h"
#include "truss/analysis/FrameAnalysis.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

// As parts of the length of the truss.
constexpr double marginShare = 0.075, deflectionShare = 0.05;

constexpr int shownCase = 1;

void drawSupportMarks(CGraphic& graphic, const TrussModel& model, double trussLength) {
    graphic.ForeColor(black);
    graphic.FillStyle(Filling::transparent);
    for (int node = 1; node <= model.NodeCount; ++node) {
        // The vertical freedom decides: a node that is held only sideways gets no mark.
        if (model.NodeDofTable[node][Freedom::y] != restrainedFreedom) continue;
        const double x = model.NodeX[node], y = model.NodeY[node];
        drawSquareMark(graphic, x, y, squareShare * trussLength, MarkFill::filled, green);
        graphic.MoveTo(x, y);
        graphic.CircleTo(circleShare * trussLength);
    }
}

void drawGeometry(CGraphic& graphic, const TrussModel& model, double trussLength) {
    graphic.ForeColor(black);
    graphic.DrawWidth(1);
    for (int member = 1; member <= model.MemberCount; ++member) drawMember(graphic, model, member);
    drawSupportMarks(graphic, model, trussLength);
}

void drawAxialForces(CGraphic& graphic, const TrussModel& model, CaseRows<const double> forces) {
    constexpr int widestPen = 10;
    const KeptStyle kept(graphic);
    const auto [least, most] = std::ranges::minmax(forces);
    // Whichever sign it has, the force of the greatest size is one of these two.
    const double largest = std::max(-least, most);
    for (int member = 1; member <= model.MemberCount; ++member) {
        // The largest force gets a pen of 10 and a force of 0 a pen of 1; two thirds of the
        // largest give 1 + 6 = 7. When all forces are 0 the division would be 0 / 0, so it is
        // skipped.
        const double extraWidth = largest == 0 ? 0 : std::abs(forces[member]) * (widestPen - 1) / largest;
        graphic.ForeColor(forces[member] < 0 ? blue : black);
        graphic.DrawWidth(static_cast<int>(platform::roundEven(1 + extraWidth)));
        drawMember(graphic, model, member);
    }
}

double largestDeflection(const TrussModel& model, const AnalysisResults& results) {
    double largest = 0;
    for (int node = 1; node <= model.NodeCount; ++node)
        largest = std::max(largest, std::abs(results.displacementOf(model, shownCase, node, Freedom::y)));
    return largest;
}

// The model comes by value because its nodes are moved here. The animation passes the same model
// for every frame, and the displacements must not add up.
void drawDeflectedShape(CGraphic& graphic, TrussModel model, const AnalysisResults& results,
                        double enlargement) {
    for (int node = 1; node <= model.NodeCount; ++node) {
        model.NodeX[node] += enlargement * results.displacementOf(model, shownCase, node, Freedom::x);
        model.NodeY[node] += enlargement * results.displacementOf(model, shownCase, node, Freedom::y);
    }
    const KeptStyle kept(graphic);
    graphic.ForeColor(blue);
    for (int member = 1; member <= model.MemberCount; ++member) drawMember(graphic, model, member);
}

}  // namespace

std::optional<double> ScaleToTruss(CGraphic& graphic, const TrussModel& model, const TrussInput& input) {
    const platform::Point area = graphic.Device().area();
    // This has to come first: an empty model has no least or greatest coordinate, and the aspect
    // divides by the height of the area.
    if (!IsMeshValid(model, input) || area.x <= 0 || area.y <= 0) return std::nullopt;

    const auto [left, right] = std::ranges::minmax(model.NodeX);
    const auto [bottom, top] = std::ranges::minmax(model.NodeY);
    const double length = right - left, margin = marginShare * length;
    const double aspect = area.x / area.y;
    // The direction that needs more room sets the scale for both. A truss 294 long and 14.5 deep
    // has a margin of 22.05. On an area of 6000 by 3000 the length needs 169.05 and the depth only
    // 29.3 * 2 = 58.6, so the length binds.
    const double halfWidth = std::max(length / 2 + margin, ((top - bottom) / 2 + margin) * aspect);
    const double halfHeight = halfWidth / aspect;
    const double x = (left + right) / 2, y = (bottom + top) / 2;
    graphic.ScaleUser(x - halfWidth, y - halfHeight, x + halfWidth, y + halfHeight);
    return length;
}

std::optional<double> ScalePictureToTruss(CGraphic& graphic, const TrussModel& model,
                                          const TrussInput& input) {
    const std::optional<double> length = ScaleToTruss(graphic, model, input);
    if (length) graphic.Cls();
    return length;
}

void DrawTrussGeometry(platform::Canvas& picture, const TrussModel& model, const TrussInput& input) {
    CGraphic graphic(picture);
    const std::optional<double> length = ScalePictureToTruss(graphic, model, input);
    if (!length) return;

    drawGeometry(graphic, model, *length);
    picture.finish();
}

void DrawAnalysisModel(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                       const AnalysisResults& results) {
    CGraphic graphic(picture);
    const std::optional<double> length = ScalePictureToTruss(graphic, model, input);
    if (!length) return;

    drawAxialForces(graphic, model, results.AxialForce[shownCase]);
    // Drawn after the members, so that thick lines do not cover the marks.
    drawSupportMarks(graphic, model, *length);
    picture.finish();
}

void DrawHighEnergyMembers(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                           const AnalysisResults& results) {
    constexpr double highShare = 0.9;
    CGraphic graphic(picture);
    // Scales without clearing, since the red lines go over the existing picture.
    if (!ScaleToTruss(graphic, model, input)) return;

    // Filled in member order, so that the index is the member number.
    Table<double> energies;
    for (int member = 1; member <= model.MemberCount; ++member)
        energies.add(strainEnergy(model, results, shownCase, member));
    // On an unloaded truss all energies are 0, and so is this limit; every member then reaches it
    // and is drawn.
    const double high = highShare * std::ranges::max(energies);

    const KeptStyle kept(graphic);
    graphic.ForeColor(red);
    graphic.DrawWidth(3);
    for (int member = 1; member <= model.MemberCount; ++member) {
        if (energies[member] >= high) drawMember(graphic, model, member);
    }
}

void AnimateDeflectedShape(platform::Canvas& picture, const TrussModel& model, const TrussInput& input,
                           const AnalysisResults& results, const std::function<void(double seconds)>& pause) {
    constexpr int lastFrame = 10;
    constexpr double betweenFrames = 0.01, atFullDeflection = 0.35;  // seconds
    CGraphic graphic(picture);
    const std::optional<double> length = ScalePictureToTruss(graphic, model, input);
    if (!length) return;
    const double deflection = largestDeflection(model, results);
    // The enlargement below divides by the deflection. In this case pause is never called.
    if (deflection == 0) return DrawTrussGeometry(picture, model, input);

    const auto show = [&](int frame) {
        graphic.Cls();
        drawGeometry(graphic, model, *length);
        // In frame 10 the largest vertical deflection appears as a twentieth of the truss length,
        // in frame 5 as half of that. The product is a double before frame enters it, so no
        // integer division cuts the fraction to 0.
        drawDeflectedShape(graphic, model, results,
                           deflectionShare * *length / deflection * frame / lastFrame);
        // The frame has to be finished before the pause, which is the time it stays in view.
        picture.finish();
        pause(betweenFrames);
    };
    for (int frame = 0; frame <= lastFrame; ++frame) show(frame);
    pause(atFullDeflection);
    // Full deflection is drawn a second time here, so pause is called 11 + 1 + 11 = 23 times in
    // all.
    for (int frame = lastFrame; frame >= 0; --frame) show(frame);
}

}  // namespace trelvapi
