// A place or a direction in the plane of the truss.
#pragma once
#include <cmath>

#include "truss/records/TrussModel.h"

namespace trelvapi {

struct Point {
    double x = 0, y = 0;

    Point operator+(Point step) const { return {x + step.x, y + step.y}; }
    Point operator-(Point step) const { return {x - step.x, y - step.y}; }
    Point operator*(double factor) const { return {x * factor, y * factor}; }

    double length() const { return std::sqrt(x * x + y * y); }
    Point unit() const { return *this * (1 / length()); }

    // The place where the line through this point with that tangent reaches another x.
    Point along(double tangent, double toX) const { return {toX, y + tangent * (toX - x)}; }
};

inline Point pointOf(const TrussModel& model, int node) {
    return {model.NodeX[node], model.NodeY[node]};
}

inline void moveNode(TrussModel& model, int node, Point to) {
    model.NodeX[node] = to.x;
    model.NodeY[node] = to.y;
}

}  // namespace trelvapi
