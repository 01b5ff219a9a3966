#include "TrussPictures.h"

#include <algorithm>

#include "Marks.h"
#include "ModelQuestions.h"

namespace trelvapi {
namespace {

// As parts of the length of the truss.
constexpr double marginShare = 0.075, squareShare = 0.01, circleShare = 0.005;

void drawMember(CGraphic& graphic, const TrussModel& model, int member) {
    const auto [start, end] = model.MemberNodes[member];
    graphic.MoveTo(model.NodeX[start], model.NodeY[start]);
    graphic.LineTo(model.NodeX[end], model.NodeY[end]);
}

void drawSupportMarks(CGraphic& graphic, const TrussModel& model, double trussLength) {
    for (int node = 1; node <= model.NodeCount; ++node) {
        if (model.NodeDofTable[node][Freedom::y] != restrainedFreedom) continue;
        const double x = model.NodeX[node], y = model.NodeY[node];
        drawSquareMark(graphic, x, y, squareShare * trussLength, MarkFill::filled, green);
        graphic.MoveTo(x, y);
        graphic.CircleTo(circleShare * trussLength);
    }
}

}  // namespace

std::optional<double> ScaleToTruss(CGraphic& graphic, const TrussModel& model, const TrussInput& input) {
    const platform::Point area = graphic.Device().area();
    if (!IsMeshValid(model, input) || area.x <= 0 || area.y <= 0) return std::nullopt;

    const auto [left, right] = std::ranges::minmax(model.NodeX);
    const auto [bottom, top] = std::ranges::minmax(model.NodeY);
    const double length = right - left, margin = marginShare * length;
    const double aspect = area.x / area.y;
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

    graphic.ForeColor(black);
    graphic.DrawWidth(1);
    graphic.FillStyle(Filling::transparent);
    for (int member = 1; member <= model.MemberCount; ++member) drawMember(graphic, model, member);
    drawSupportMarks(graphic, model, *length);
    picture.finish();
}

}  // namespace trelvapi
