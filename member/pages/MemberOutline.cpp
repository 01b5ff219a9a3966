#include "MemberOutline.h"

#include <algorithm>
#include <cmath>

#include "member/editing/SpanEdits.h"

namespace selvara {
namespace {

constexpr double inchesPerFoot = 12;

// A member is drawn with this depth, in inches, while the design has yet to find its own.
double usualDepth(const MemberValues& member) {
    return IsLatticaSelected(member) ? 20 : 12;
}

QPolygonF band(const QPolygonF& edge, double thickness) {
    QPolygonF other = edge.translated(0, thickness);
    std::ranges::reverse(other);
    return edge + other;
}

}  // namespace

MemberOutline::MemberOutline(const MemberValues& member, const QRectF& room, double leastDepth,
                             double mostDepth)
    : profile(ProfileCode(member)),
      falls(member.Slope < 0),
      feet(overallLength(member)),
      inchesDeep(member.Depth > 0 ? member.Depth : usualDepth(member)),
      left(room.left()),
      pixelsPerFoot(room.width() / feet) {
    const double fitting = room.height() * (member.Slope == 0 ? 0.8 : 0.45);
    endDepth =
        std::max(leastDepth, std::min({inchesDeep / inchesPerFoot * pixelsPerFoot, fitting, mostDepth}));
    const double run = profile == pitchedProfile ? room.width() / 2 : room.width();
    rise = std::min(std::abs(member.Slope) / inchesPerFoot * run, std::max(room.height() - endDepth, 0.0));
    base = room.center().y() + (endDepth + rise) / 2;
}

double MemberOutline::raised(double place) const {
    const double share = place / feet;
    if (profile == pitchedProfile) return rise * (1 - std::abs(2 * share - 1));
    return rise * (falls ? 1 - share : share);
}

QPointF MemberOutline::bottom(double place) const {
    return {x(place), profile == parallelProfile ? base - raised(place) : base};
}

QPointF MemberOutline::top(double place) const {
    return {x(place), base - raised(place) - endDepth};
}

QPolygonF MemberOutline::body() const {
    return {top(0), top(feet / 2), top(feet), bottom(feet), bottom(0)};
}

QPolygonF MemberOutline::topBand(double thickness) const {
    return band({top(0), top(feet / 2), top(feet)}, thickness);
}

QPolygonF MemberOutline::bottomBand(double thickness) const {
    return band({bottom(0), bottom(feet)}, -thickness);
}

}  // namespace selvara
