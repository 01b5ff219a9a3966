// What all pictures of a truss are drawn with.
#pragma once
#include "CGraphic.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// Half the size of a mark, as a part of the length of the truss.
constexpr double squareShare = 0.01, circleShare = 0.005;

inline void drawMember(CGraphic& graphic, const TrussModel& model, int member) {
    const auto [start, end] = model.MemberNodes[member];
    graphic.MoveTo(model.NodeX[start], model.NodeY[start]);
    graphic.LineTo(model.NodeX[end], model.NodeY[end]);
}

}  // namespace trelvapi
