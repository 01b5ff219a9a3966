// Where a member lies in a picture of it.
#pragma once
#include <QPolygonF>
#include <QRectF>

#include "member/editing/MemberKind.h"

namespace selvara {

// Places along the member are feet from its left end, all else is pixels.
class MemberOutline {
public:
    struct Limits {
        double leastDepth, mostDepth, leastOverhang;
    };
    // The member is drawn as long as the room is wide, and in the middle of its height. A slope that does not
    // fit is drawn flatter, and a short overhang longer.
    MemberOutline(const MemberValues& member, const QRectF& room, const Limits& limits);

    double length() const { return feet; }
    double depth() const { return endDepth; }                       // where it is least
    double pixelsPerInch() const { return endDepth / inchesDeep; }  // of its depth
    double lowest() const { return base; }

    double x(double place) const;
    QPointF bottom(double place) const { return bottomAt(x(place)); }
    QPointF top(double place) const { return topAt(x(place)); }
    QPointF bottomAt(double x) const;
    QPointF topAt(double x) const;

    QPolygonF body() const;
    QPolygonF topBand(double thickness) const;
    QPolygonF bottomBand(double thickness, double fromX, double toX) const;

private:
    struct Overhang {
        double feet, pixels;
    };
    double raisedAt(double x) const;  // by the slope

    MemberProfile profile;
    bool falls;
    double feet, inchesDeep, left, width;
    Overhang leftOverhang, rightOverhang;
    double pixelsPerSpanFoot = 0;
    double endDepth = 0, rise = 0, base = 0;
};

}  // namespace selvara
