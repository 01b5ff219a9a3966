/*
 * Works out where the engine's grid lines, tips and ridge lie when the product's supports differ
 * in width from those the client measured with. Each end is measured first, with its support point
 * held in place, and the spans and shares are then built from both ends.
 */
#include "MemberLengths.h"

#include "platform/Numbers.h"

namespace trelvapi {
namespace {

// How much of the support's width lies between the support point and the face that the span refers to.
double shareOfWidth(int spanReference) {
    // With no named face, span and support point both lie on the centre line, so no width lies
    // between them.
    return spanReference == 0 ? 0 : shareInward(SupportFace{spanReference});
}

}  // namespace

double overhangOf(const mirevo::Member& member, End end) {
    return end == End::left ? member.LeftOverhangLength : member.RightOverhangLength;
}

double widthInForce(const mirevo::Member& member, const mirevo::Product& product, End end) {
    const float own = product.SupportWidth[numberOf(end)];
    return platform::widened(own != 0 ? own : member.SupportWidth[numberOf(end)]);
}

// The ends must be measured first, since the span adds their gains. If the whole width counts at
// both ends, a span of 240 with supports of 3.5 that become 5.5 grows by 2 at each end to 244.
MemberLengths::MemberLengths(const mirevo::Member& member, const mirevo::Product& product)
    : ends{measure(member, product, End::left), measure(member, product, End::right)},
      referenceSpan(member.MainSpanLength + ends[End::left].spanGain + ends[End::right].spanGain),
      total(member.LeftOverhangLength + member.MainSpanLength + member.RightOverhangLength),
      betweenSupportPoints(member.MainSpanLength) {
    for (const End end : bothEnds) {
        const int side = numberOf(end);
        // The client's width is used here, not the product's: 240 less twice 3.5 leaves 233,
        // whatever the product needs.
        betweenSupportPoints -=
            shareOfWidth(member.SpanReference[side]) * platform::widened(member.SupportWidth[side]);
    }
}

MemberLengths::EndLengths MemberLengths::measure(const mirevo::Member& member, const mirevo::Product& product,
                                                 End end) {
    const int side = numberOf(end), reference = member.SpanReference[side];
    const bool fromCentreLine = reference == 0;
    const double clientWidth = platform::widened(member.SupportWidth[side]);
    const double width = widthInForce(member, product, end);
    const double beyondSupportPoint = overhangOf(member, end) + clientWidth;
    // With an overhang of 24, a client width of 3.5, a product width of 5.5 and the whole width
    // counted, the tip is 27.5 from the support point. The gain is 2, and the cutoff 27.5 - 5.5 =
    // 22, as is the distance beyond the grid line before the offset. A narrower product gives a
    // negative gain.
    return {
        .face = fromCentreLine ? SupportFace::centreLine : SupportFace{reference},
        .overhangs = overhangOf(member, end) > 0,
        .spanGain = shareOfWidth(reference) * (width - clientWidth),
        .toTip = overhangOf(member, end) > 0 ? beyondSupportPoint : 0,
        .beyondGridLine =
            beyondSupportPoint - shareOfWidth(reference) * width + member.SpanReferenceOffset[side],
        .cutoff = beyondSupportPoint - (fromCentreLine ? width / 2 : width),
    };
}

double MemberLengths::shareAtSupport(End end) const {
    const double left = ends[End::left].toTip, right = ends[End::right].toTip;
    // With 27.5 to the left tip, 233 between the points and no right overhang, the left end bears
    // at 27.5 / 260.5 and the right at 1.
    return (end == End::left ? left : left + betweenSupportPoints) / (left + betweenSupportPoints + right);
}

double MemberLengths::middle() const {
    const auto beyond = [&](End end) { return ends[end].overhangs ? ends[end].beyondGridLine : 0; };
    // Counted from the left grid line: a span of 244 with 22 beyond it on the left runs from -22
    // to 244, and its middle is 111.
    return (referenceSpan + beyond(End::right) - beyond(End::left)) / 2;
}

}  // namespace trelvapi
