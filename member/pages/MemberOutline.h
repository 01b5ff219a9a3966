// Where a member lies in a picture of it.
#pragma once
#include <QPolygonF>
#include <QRectF>

#include "member/editing/MemberKind.h"

namespace selvara {

// Places along the member are feet from its left end, all else is pixels.
class MemberOutline {
public:
    // The member is drawn as long as the room is wide, and in the middle of its height. A slope that does not
    // fit is drawn flatter.
    MemberOutline(const MemberValues& member, const QRectF& room, double leastDepth, double mostDepth);

    double length() const { return feet; }
    double depth() const { return endDepth; }                       // where it is least
    double pixelsPerInch() const { return endDepth / inchesDeep; }  // of its depth
    double lowest() const { return base; }

    double x(double place) const { return left + place * pixelsPerFoot; }
    QPointF bottom(double place) const;
    QPointF top(double place) const;

    QPolygonF body() const;
    QPolygonF topBand(double thickness) const;
    QPolygonF bottomBand(double thickness) const;

private:
    double raised(double place) const;  // by the slope

    MemberProfile profile;
    bool falls;
    double feet, inchesDeep, left, pixelsPerFoot;
    double endDepth = 0, rise = 0, base = 0;
};

}  // namespace selvara
