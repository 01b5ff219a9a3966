// What all pictures of a truss are drawn with.
#pragma once
#include "CGraphic.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

// Half the size of a mark, as a part of the length of the truss.
constexpr double squareShare = 0.01, circleShare = 0.005;

inline void drawMember(CGraphic& graphic, const TrussModel& model, int member) {
    const auto [start, end] = model.MemberNodes[member];
    graphic.MoveTo(model.NodeX[start], model.NodeY[start]);
    graphic.LineTo(model.NodeX[end], model.NodeY[end]);
}

struct PinBox {
    double left, top, right, bottom;
};

// The box around a pin that bears. The boxes of two bearing pins meet in the middle.
inline PinBox boxAroundPin(const TrussModel& model, const ByEnd<double>& doublePinSpacing, int pin,
                           double half) {
    const std::optional<End> support = model.supportAt(pin);
    const auto reach = [&](int neighbour) {
        return support && isCentredPin(model, neighbour) ? doublePinSpacing[*support] / 2 : half;
    };
    const double x = model.NodeX[pin], y = model.NodeY[pin];
    return {x - reach(pin - 1), y + half, x + reach(pin + 1), y - half};
}

inline void drawBox(CGraphic& graphic, const PinBox& box) {
    graphic.MoveTo(box.left, box.top);
    graphic.BoxTo(box.right, box.bottom);
}

}  // namespace trelvapi
