/*
 * Turns a member's spans, slope and depth into pixel positions for a drawing. The constructor
 * settles the horizontal scales, the end depth, the rise and the base line once. After that x()
 * turns feet into pixels, raisedAt() gives the lift of the slope there, and the edges and polygons
 * are built from both. Since y grows downwards, a lift is subtracted.
 */
#include "MemberOutline.h"

#include <algorithm>
#include <cmath>

#include "member/editing/SpanEdits.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::inchesPerFoot;

// A member is drawn with this depth, in inches, while the design has yet to find its own.
double usualDepth(const MemberValues& member) {
    return IsLatticaSelected(member) ? 20 : 12;
}

// The second edge runs backwards so that the joined points go round the band instead of crossing
// it. A negative thickness lays the band above the edge.
QPolygonF band(const QPolygonF& edge, double thickness) {
    QPolygonF other = edge.translated(0, thickness);
    std::ranges::reverse(other);
    return edge + other;
}

}  // namespace

MemberOutline::MemberOutline(const MemberValues& member, const QRectF& room, const Limits& limits)
    : profile(ProfileCode(member)),
      falls(member.Slope < 0),
      feet(overallLength(member)),
      inchesDeep(member.Depth > 0 ? member.Depth : usualDepth(member)),
      left(room.left()),
      width(room.width()) {
    const double pixelsPerFoot = width / feet;  // but for short overhangs
    const auto overhang = [&](double length) {
        return Overhang{length, length > 0 ? std::max(length * pixelsPerFoot, limits.leastOverhang) : 0};
    };
    leftOverhang = overhang(member.OHLeft);
    rightOverhang = overhang(member.OHRight);
    // The spans share what the overhangs leave. On 600 pixels, a 30 foot member with a left
    // overhang of 1 foot has 20 pixels per foot; if leastOverhang is 78, the 29 feet of spans get
    // 522 / 29 = 18 each.
    pixelsPerSpanFoot = (width - leftOverhang.pixels - rightOverhang.pixels) /
                        (feet - leftOverhang.feet - rightOverhang.feet);
    const double fitting = room.height() * (member.Slope == 0 ? 0.8 : 0.45);
    // leastDepth is applied last, so it wins even where the room is lower than that.
    endDepth = std::max(limits.leastDepth,
                        std::min({inchesDeep / inchesPerFoot * pixelsPerFoot, fitting, limits.mostDepth}));
    // A pitched member reaches its full rise at the middle, over half the width: a slope of 3 on
    // 600 pixels rises 75 instead of 150.
    const double run = profile == pitchedProfile ? width / 2 : width;
    rise = std::min(std::abs(member.Slope) / inchesPerFoot * run, std::max(room.height() - endDepth, 0.0));
    base = room.center().y() + (endDepth + rise) / 2;
}

double MemberOutline::x(double place) const {
    const auto [leftFeet, leftPixels] = leftOverhang;
    const auto [rightFeet, rightPixels] = rightOverhang;
    place = std::clamp(place, 0.0, feet);  // beyond an end without overhang there is nothing to go by
    // Both comparisons are strict, so a clamped place never gets to a division by an overhang of 0
    // feet.
    if (place < leftFeet) return left + leftPixels * place / leftFeet;
    if (place > feet - rightFeet) return left + width - rightPixels * (feet - place) / rightFeet;
    return left + leftPixels + (place - leftFeet) * pixelsPerSpanFoot;
}

double MemberOutline::raisedAt(double x) const {
    const double share = (x - left) / width;
    // This is 0 at both ends and 1 at the middle; a quarter of the way along gives half the rise.
    if (profile == pitchedProfile) return rise * (1 - std::abs(2 * share - 1));
    return rise * (falls ? 1 - share : share);
}

QPointF MemberOutline::bottomAt(double x) const {
    return {x, profile == parallelProfile ? base - raisedAt(x) : base};
}

QPointF MemberOutline::topAt(double x) const {
    return {x, base - raisedAt(x) - endDepth};
}

QPolygonF MemberOutline::body() const {
    // The middle point makes the ridge of a pitched member. On the other profiles it lies on the
    // straight line between the ends.
    return {top(0), topAt(left + width / 2), top(feet), bottom(feet), bottom(0)};
}

QPolygonF MemberOutline::topBand(double thickness) const {
    return band({top(0), topAt(left + width / 2), top(feet)}, thickness);
}

QPolygonF MemberOutline::bottomBand(double thickness, double fromX, double toX) const {
    return band({bottomAt(fromX), bottomAt(toX)}, -thickness);
}

}  // namespace selvara
