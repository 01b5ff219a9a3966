/*
 * Paints a member from the side with its supports, numbered holes, slope and dimension lines.
 * display() and highlight() only store what to show and ask for a repaint; paintEvent() then
 * builds one Sketch, whose constructor settles the sizes, and has it draw layer upon layer. Places
 * along the member are in feet and the outline turns them into dots, while many other sizes are
 * multiples of a line of text or of the size of a support sign. The signs, the web and the
 * dimension lines share centreBeside(), so that they agree on where an outer support stands.
 */
#include "MemberDiagram.h"

#include <QPainter>
#include <algorithm>
#include <cmath>

#include "MemberOutline.h"
#include "member/editing/MemberKind.h"
#include "member/editing/SpanEdits.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

// These lengths are multiples of a line of text.
constexpr double roomAbove = 1.6, roomForSlope = 2.7, roomForLengths = 3.8, roomBeside = 5.5,
                 leastDepth = 1.1, leastTip = 1;
constexpr double smallestSign = 2, largestSign = 7;

struct Part {
    int number;
    float from, to;  // feet, added up as overallLength() does
};

// Each part begins where the last one ended, and one without length is left out. A left overhang
// of 2 with spans of 10 and 12 gives 0 to 2, 2 to 12 and 12 to 24, and no part for the right
// overhang.
std::vector<Part> partsOf(const MemberValues& member) {
    std::vector<Part> parts;
    const auto append = [&](int number, float feet) {
        const float from = parts.empty() ? 0 : parts.back().to;
        if (feet > 0) parts.push_back({number, from, from + feet});
    };
    append(MemberDiagram::leftOverhang, member.OHLeft);
    for (int span = 1; span <= spanCount(member); ++span) append(span, member.Span[span]);
    append(MemberDiagram::rightOverhang, member.OHRight);
    return parts;
}

const char* signOf(std::int32_t supportType) {
    switch (supportType) {
        case beamSupport:
            return "supportBeam";
        case ledgerSupport:
            return "supportLedger";
        case pocketSupport:
            return "supportPocket";
        case steelSupport:
            return "supportSteel";
        default:
            return "supportWall";
    }
}

// A share of 0 gives the ground and 1 the colour. Black at 0.28 on white leaves each channel at
// 0.72.
QColor blend(const QColor& ground, const QColor& colour, float share) {
    const auto mix = [&](float from, float to) { return from + (to - from) * share; };
    return QColor::fromRgbF(mix(ground.redF(), colour.redF()), mix(ground.greenF(), colour.greenF()),
                            mix(ground.blueF(), colour.blueF()));
}

QString lengthText(double feet) {
    return platform::qtText(FormatLength(static_cast<float>(feet)));
}

// Signs grow with the diagram, but keep clear of each other.
double signSizeIn(const QRectF& area, double line, const MemberValues& member) {
    // The margins are those that Sketch gives its outline, so this is the scale of the drawing
    // too.
    const double pixelsPerFoot = (area.width() - 2 * roomBeside * line) / overallLength(member);
    double size = area.height() / 4;
    for (int span = 1; span <= spanCount(member); ++span)
        size = std::min(size, 1.5 * member.Span[span] * pixelsPerFoot);
    return std::clamp(size, smallestSign * line, largestSign * line);
}

// One painting of the diagram.
class Sketch {
public:
    // Members are initialised in the order of their declaration, and these build on each other:
    // signSize needs area and line, outline needs signSize, and chord needs outline. Keep that
    // order when adding or moving one. The member is held by reference and has to outlive the
    // sketch.
    Sketch(QWidget& widget, const MemberValues& member, int accented)
        : painter(&widget),
          member(member),
          accented(accented),
          area(widget.rect()),
          line(widget.fontMetrics().height()),
          signSize(signSizeIn(area, line, member)),
          ink(widget.palette().color(QPalette::Text)),
          ground(widget.palette().color(QPalette::Base)),
          accent(platform::accentColour(widget.palette())),
          outline(member,
                  area.adjusted(roomBeside * line, (member.Slope == 0 ? roomAbove : roomForSlope) * line,
                                -roomBeside * line, -signSize - roomForLengths * line),
                  {leastDepth * line, 0.7 * signSize, signSize / 2 + leastTip * line}),
          chord(std::max(3.0, outline.depth() / 8)) {
        painter.setRenderHint(QPainter::Antialiasing);
    }

    void drawMember() {
        drawBody(ink);
        // The accented part is the whole body painted once more in the accent colour, clipped to
        // that part and one dot on either side. So its edges fall exactly on those already drawn.
        // When no part has the accented number, nothing is added.
        for (const Part& part : partsOf(member)) {
            if (part.number != accented) continue;
            painter.setClipRect(
                QRectF(QPointF(outline.x(part.from) - 1, 0), QPointF(outline.x(part.to) + 1, area.bottom())));
            drawBody(accent);
            painter.setClipping(false);
        }
    }

    void drawSupports() {
        float place = member.OHLeft;
        for (int span = 1; const int support : supportsFromLeft(member)) {
            drawSupport(support, place);
            // There is one support more than there are spans. With two spans the left end moves on
            // by Span[1] and the inner support by Span[2]; the right end must not move on, as no
            // span follows it.
            if (support != rightEnd) place += member.Span[span++];
        }
    }

    void drawHole(const HoleRow& hole, int number) {
        const QPointF top = outline.top(hole.Location), centre = (top + outline.bottom(hole.Location)) / 2;
        // However high the hole, both chords or flanges stay visible. The width then follows from
        // the drawn height, so that the shape keeps its proportions: a hole 10 high and 20 wide
        // that is cut to 30 dots becomes 60 wide. Without a height the width is 0, which avoids a
        // division by zero.
        const double height = std::min(hole.Height * outline.pixelsPerInch(), outline.depth() - 2 * chord);
        QRectF shape(0, 0, hole.Height > 0 ? height * hole.Width / hole.Height : 0, height);
        shape.moveCenter(centre);
        painter.setPen(QPen(accent, 1.5));
        painter.setBrush(ground);
        hole.Shape == roundHole ? painter.drawEllipse(shape) : painter.drawRect(shape);
        const QString caption = QString::number(number);
        painter.drawText(textBox(caption, top.x(), top.y() - 0.2 * line), Qt::AlignCenter, caption);
    }

    // The rise over a run of 12, as a triangle on the member.
    void drawSlope() {
        // The triangle stands nearer the lower end, with its tip towards the higher one. Its
        // proportions are the same for each slope; only the figure of the rise changes, and that
        // stands on the side away from the tip.
        const QPointF on = outline.top(outline.length() * (member.Slope < 0 ? 0.7 : 0.3));
        const double towardsTop = member.Slope < 0 ? -1 : 1;
        const QPointF foot = on - QPointF(0, 0.5 * line), corner = foot - QPointF(0, line);
        const QPointF tip = corner + QPointF(towardsTop * 2.2 * line, 0);
        painter.setPen(QPen(ink, 1));
        painter.setBrush(Qt::NoBrush);
        painter.drawPolygon(QPolygonF{foot, corner, tip});

        const QString run = "12", rise = platform::qtText(platform::plain(std::abs(member.Slope)));
        painter.drawText(textBox(run, (corner.x() + tip.x()) / 2, corner.y()), Qt::AlignCenter, run);
        const QRectF beside = textBox(rise, foot.x(), foot.y());
        painter.drawText(beside.translated(-towardsTop * beside.width() / 2, 0), Qt::AlignCenter, rise);
    }

    void drawLengths() {
        const double partsY = outline.lowest() + signSize + 1.3 * line, overallY = partsY + 2.2 * line;
        double taken = -area.width();  // up to here the room above the line
        for (const Part& part : partsOf(member)) {
            const QString text = lengthText(part.to - part.from);
            QRectF box = placeOf(text, part, partsY);
            // A text that would run into the last one above the line goes below it and leaves
            // taken as it was. After a text from 40 to 90, one from 80 to 130 goes below, and one
            // that starts at 125 is above again.
            if (box.left() < taken)
                box.moveTop(partsY);
            else
                taken = box.right();
            drawDimension(part, partsY, text, box);
        }
        // With a single part the overall length would only repeat it.
        if (partsOf(member).size() == 1) return;
        const Part whole{MemberDiagram::rightOverhang + 1, 0, overallLength(member)};
        const QString text = "Overall " + lengthText(whole.to);
        drawDimension(whole, overallY, text, placeOf(text, whole, overallY));
    }

private:
    void drawBody(const QColor& colour) {
        const QPen edge(blend(ground, colour, 0.85f), 1.2, Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin);
        const QColor solid = blend(ground, colour, 0.28f);
        painter.setPen(edge);
        // An open web has no filled body behind it. A beam is one solid piece, so it is done after
        // this; the other members get a pale web and then, like the truss, their two solid bands.
        if (IsLatticaSelected(member)) {
            drawOpenWeb();
        } else {
            painter.setBrush(IsBeamSelected(member) ? solid : blend(ground, colour, 0.08f));
            painter.drawPolygon(outline.body());
        }
        if (IsBeamSelected(member)) return;
        painter.setBrush(solid);
        painter.drawPolygon(outline.topBand(chord));
        painter.drawPolygon(outline.bottomBand(chord, innerFace(leftEnd), innerFace(rightEnd)));
    }

    // On its top chord or, any other member, in a hanger.
    bool hangs(MemberEnd end) const { return hasBearingChoice(member, end) && !bearsOnBottom(member, end); }

    // Of an outer support, from its place outwards: a clear span reaches to its face.
    double centreBeside(MemberEnd end) const {
        // The sign bears on the middle half of its top edge, so half of that bearing is a quarter
        // of the sign. With signSize 40, at the left end, the centre lies at 0 beside an overhang,
        // or at -10 with a clear span; at -11 when the member hangs, one dot clear of it; and at
        // +10, under the member, when it rests there.
        const double halfWidth = signSize / 4, outwards = end == leftEnd ? -halfWidth : halfWidth;
        return overhangAt(member, end) > 0 ? member.ClearSpan * outwards
               : hangs(end)                ? outwards + (end == leftEnd ? -1 : 1)
                                           : -outwards;
    }

    // A span ends at the centre of an outer support that the member rests on, a clear one at its inner face.
    double measuredAt(float place) const {
        const bool isLeft = place == 0;
        // Places inside the member need no shift. The exact comparison with the ends works because
        // the parts are added up in the same way as the overall length.
        if (!isLeft && place < overallLength(member)) return outline.x(place);
        const MemberEnd end = isLeft ? leftEnd : rightEnd;
        const bool restsAtTip = overhangAt(member, end) == 0 && !hangs(end);
        // With signSize 40 a member resting at its left tip is measured from 10 dots inwards, the
        // centre of the support, or from 20 with a clear span, its inner face.
        return outline.x(place) + (restsAtTip ? (member.ClearSpan ? 2 : 1) * centreBeside(end) : 0);
    }

    // Here the member begins to have its whole depth: at its end, or at the inner face of a support that
    // reaches up to the top chord of a truss which goes on beyond it.
    double innerFace(MemberEnd end) const {
        const double overhang = hangs(end) ? overhangAt(member, end) : 0;
        const double support = outline.x(end == leftEnd ? overhang : outline.length() - overhang);
        if (overhang == 0) return support;
        // From the centre of the support a quarter of the sign inwards. With signSize 40 at the
        // left end this is 10 dots past the place of the support, or exactly at it with a clear
        // span, since the centre then lies 10 dots outwards.
        return support + centreBeside(end) + (end == leftEnd ? signSize : -signSize) / 4;
    }

    void drawOpenWeb() {
        const double from = innerFace(leftEnd), to = innerFace(rightEnd);
        // A multiple of four and at least 4, so that the web starts and ends at the top chord,
        // where the even joints are. A web 800 dots long and 50 deep gets 16 diagonals, each 50
        // dots wide and so at about 45 degrees.
        const int diagonals = 4 * std::max(1, platform::toInt32((to - from) / outline.depth() / 4));
        // Puts the joints in the middle of the chords' thickness instead of on their outer edges.
        const QPointF intoChord(0, chord / 2);
        QPolygonF web;
        for (int joint = 0; joint <= diagonals; ++joint) {
            const double x = from + (to - from) * joint / diagonals;
            web << (joint % 2 == 0 ? outline.topAt(x) + intoChord : outline.bottomAt(x) - intoChord);
        }
        // drawBody() goes on to draw the chords with the pen it has set, so the pens used here
        // must not outlast this method.
        painter.save();
        painter.setPen(
            QPen(painter.pen().color(), std::max(1.5, chord / 3), Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin));
        painter.drawPolyline(web);
        for (const double end : {from, to}) painter.drawLine(outline.topAt(end), outline.bottomAt(end));
        painter.setPen(QPen(painter.pen().color(), 1, Qt::DashLine));
        const double leftTip = outline.x(0), rightTip = outline.x(outline.length());
        // Holds only where the truss hangs on a support and reaches beyond it; elsewhere the web
        // begins at the tip itself.
        if (from > leftTip) drawPossibleOverhang(leftTip, from);
        if (to < rightTip) drawPossibleOverhang(rightTip, to);
        painter.restore();
    }

    // Beyond such a support a truss goes on with its top chord alone or with both, as its design finds best.
    void drawPossibleOverhang(double tip, double innerFace) {
        painter.drawPolyline(
            QPolygonF{outline.topAt(tip), outline.bottomAt(tip), outline.bottomAt(innerFace)});
    }

    // A sign bears the member on the middle half of its top edge.
    void drawSupport(int support, double place) {
        QPointF seat = outline.bottom(place);
        // Numbers up to rightEnd are the two ends, which alone can hang or be shifted. An inner
        // support stays right below its place.
        if (support <= rightEnd) {
            const auto end = static_cast<MemberEnd>(support);
            // A hanging truss rests on the underside of its top chord, hence one chord below the
            // top; any other hanging member has its sign at the top.
            if (hangs(end)) seat = outline.top(place) + QPointF(0, IsLatticaSelected(member) ? chord : 0);
            if (hangs(end) && overhangAt(member, end) == 0)
                drawHanging(place, (end == leftEnd ? -signSize : signSize) / 4);
            seat.rx() += centreBeside(end);
        }

        painter.save();
        painter.translate(seat);
        // The right sign is the mirror image of the left one. The origin has been moved to the
        // seat before, so the picture flips about its own middle and stays in place.
        if (support == rightEnd) painter.scale(-1, 1);
        platform::picture(signOf(member.SType[support]))
            .paint(&painter, QRectF(-signSize / 2, 0, signSize, signSize).toRect());
        painter.restore();
    }

    // The top chord of a truss reaches over its support; any other member sits in a hanger.
    void drawHanging(double place, double outwards) {
        const QPointF top = outline.top(place), bottom = outline.bottom(place), out(outwards, 0);
        if (IsLatticaSelected(member)) {
            painter.setPen(QPen(blend(ground, ink, 0.85f), 1.2));
            painter.setBrush(blend(ground, ink, 0.28f));
            // The chord is drawn on by two quarters of a sign, just across the part that bears it.
            // At the left end this width is negative, which normalized() puts right.
            painter.drawRect(QRectF(top, top + 2 * out + QPointF(0, chord)).normalized());
        } else {
            painter.setPen(QPen(ink, 5, Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin));
            painter.drawPolyline(
                QPolygonF{top, bottom, bottom - out});  // its inner half lies behind the member
        }
    }

    QRectF textBox(const QString& text, double centre, double bottom) const {
        const double width = painter.fontMetrics().horizontalAdvance(text) + line / 2;
        return {centre - width / 2, bottom - line, width, line};
    }

    // A text stands above the middle of its part; that of a short overhang moves outwards.
    QRectF placeOf(const QString& text, const Part& part, double y) const {
        const double from = measuredAt(part.from), to = measuredAt(part.to);
        QRectF box = textBox(text, (from + to) / 2, y - 1);
        // An overhang from 100 to 130 with a text 60 wide gets it from 40 to 100, clear of the
        // text of the first span.
        if (box.width() > to - from && part.number == MemberDiagram::leftOverhang) box.moveRight(from);
        if (box.width() > to - from && part.number == MemberDiagram::rightOverhang) box.moveLeft(to);
        return box;
    }

    void drawDimension(const Part& part, double y, const QString& text, const QRectF& box) {
        const bool hasAccent = part.number == accented;
        const QPointF from(measuredAt(part.from), y), to(measuredAt(part.to), y);
        const QPointF slash(0.2 * line, -0.2 * line), upright(0, 0.3 * line);
        painter.setPen(hasAccent ? QPen(accent, 1.5) : QPen(blend(ground, ink, 0.6f), 1));
        painter.drawLine(from, to);
        for (const QPointF& end : {from, to}) {
            painter.drawLine(end - upright, end + upright);
            painter.drawLine(end - slash, end + slash);
        }
        painter.setPen(hasAccent ? accent : ink);
        painter.drawText(box, Qt::AlignCenter, text);
    }

    QPainter painter;
    const MemberValues& member;
    const int accented;
    const QRectF area;
    const double line;  // the height of a line of text
    const double signSize;
    const QColor ink, ground, accent;
    const MemberOutline outline;
    const double chord;  // or flange: its thickness
};

}  // namespace

MemberDiagram::MemberDiagram(const QString& name) {
    setObjectName(name);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
}

void MemberDiagram::display(const clsInput& record) {
    // The values are kept because painting happens later, whenever Qt asks for it. A change of the
    // record shows only after the next display().
    member = record;
    holes = record.Holes.rows();
    update();
}

void MemberDiagram::highlight(int part) {
    accented = part;
    update();
}

QSize MemberDiagram::minimumSizeHint() const {
    // This makes 33 lines of text across and 10.7 down, so the least size grows with the font.
    const QSizeF lines(6 * roomBeside, roomAbove + 3 * leastDepth + smallestSign + roomForLengths);
    return (lines * fontMetrics().height()).toSize();
}

void MemberDiagram::paintEvent(QPaintEvent*) {
    // Without a length there is no scale to divide by. Written as a negation, the test also turns
    // away a length that is not a number.
    if (spanCount(member) == 0 || !(overallLength(member) > 0)) return;
    Sketch sketch(*this, member, accented);
    // The supports come first because the member has to cover the inner half of a hanger; holes
    // and slope go on top of the member.
    sketch.drawSupports();
    sketch.drawMember();
    for (int number = 1; const HoleRow& hole : holes) {
        if (hole.Location > 0) sketch.drawHole(hole, number);
        // Holes without a location are not drawn but still counted, so each number stays that of
        // its row: when the first has none, the second is still marked 2.
        ++number;
    }
    if (member.Slope != 0) sketch.drawSlope();
    sketch.drawLengths();
}

}  // namespace selvara
