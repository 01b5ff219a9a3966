// Spans and overhangs.
#include "SpanEdits.h"

#include <algorithm>

#include "Entries.h"
#include "LengthText.h"
#include "MemberKind.h"

namespace selvara {
namespace {

using platform::Text;
using Spans = decltype(MemberValues::Span);

constexpr float usualOverhang = 2;  // feet

struct LengthLimits {
    const char* What;
    float Least, Most;  // feet

    float nearest(float feet) const { return feet == 0 ? 0 : std::clamp(feet, Least, Most); }
};

LengthLimits spanLimits(const MemberValues& record) {
    return IsLatticaSelected(record) ? LengthLimits{"span", 3, 70} : LengthLimits{"span", 2, 60};
}

LengthLimits overhangLimits(const MemberValues& record) {
    return {"overhang", IsLatticaSelected(record) ? 1 : 0.5f, 20};
}

// The length that is allowed in the place of the typed one. The user is told when it is another.
float CheckSpanLimits(Editing member, const LengthLimits& limits, Text typed) {
    const float feet = typedLength(typed), allowed = limits.nearest(feet);
    if (allowed == feet) return feet;
    member.services.host.ask(std::string(allowed > feet ? "Minimum " : "Maximum ") + limits.What +
                                 " length allowed is " + FormatLength(allowed) + ".",
                             platform::boxCritical, "Selvara Message");
    return allowed;
}

// Loads that reach an end go on doing so, and what lies outside the member is cut off.
void AdjustEnds(Editing member, float formerLeftOverhang, float formerLength) {
    clsInput& record = member.record();
    const float grownAtLeft = record.OHLeft - formerLeftOverhang, length = overallLength(record);
    if (grownAtLeft != 0) member.input().AdjustLeftEnd(-grownAtLeft);

    const float shiftedEnd = formerLength + grownAtLeft;
    record.Loading.OverallLength(shiftedEnd);
    if (isBefore(shiftedEnd, length) || isBefore(length, shiftedEnd)) member.input().AdjustRightEnd(length);
}

void closeGaps(Spans& spans) {
    Spans closed;
    for (int from = Spans::First, to = from; from <= Spans::Last; ++from)
        if (spans[from] != 0) closed[to++] = spans[from];
    spans = closed;
}

template <class Change>
void changeLengths(Editing member, Change change) {
    clsInput& record = member.record();
    const float formerLeftOverhang = record.OHLeft, formerLength = overallLength(record);
    change(record);
    closeGaps(record.Span);
    AdjustEnds(member, formerLeftOverhang, formerLength);
}

void setSpan(Editing member, int number, float feet) {
    changeLengths(member, [&](clsInput& record) { record.Span[number] = feet; });
}

void setOverhang(Editing member, MemberEnd end, float feet) {
    changeLengths(member, [&](clsInput& record) { record.Overhang(end - leftEnd) = feet; });
}

}  // namespace

int spanCount(const MemberValues& record) {
    int count = 0;
    while (count < Spans::Last && record.Span[count + 1] != 0) ++count;
    return count;
}

float overhangAt(const MemberValues& record, MemberEnd end) {
    return end == leftEnd ? record.OHLeft : record.OHRight;
}

float overallLength(const MemberValues& record) {
    float length = record.OHLeft;
    for (int span = Spans::First; span <= Spans::Last; ++span) length += record.Span[span];
    return length + record.OHRight;
}

void enterSpan(Editing member, int number, Text typed) {
    if (number == Spans::First && typedLength(typed) == 0) refuseEntry("First span may not be zero.");
    setSpan(member, number, CheckSpanLimits(member, spanLimits(member.record()), typed));
}

void enterOverhang(Editing member, MemberEnd end, Text typed) {
    setOverhang(member, end, CheckSpanLimits(member, overhangLimits(member.record()), typed));
}

bool canAddSpan(Editing member) {
    const int count = spanCount(member.record());
    return inputsOf(member).FurtherSpans && count > 0 && count < Spans::Last;
}

void addSpan(Editing member) {
    if (!canAddSpan(member)) return;
    const clsInput& record = member.record();
    const int last = spanCount(record);
    setSpan(member, last + 1, spanLimits(record).nearest(record.Span[last]));
}

void addOverhang(Editing member, MemberEnd end) {
    if (overhangAt(member.record(), end) == 0) setOverhang(member, end, usualOverhang);
}

void fitSpansToKind(Editing member) {
    const int lastSpan = inputsOf(member).FurtherSpans ? Spans::Last : Spans::First;
    changeLengths(member, [&](clsInput& record) {
        for (int span = Spans::First; span <= Spans::Last; ++span)
            record.Span[span] = span > lastSpan ? 0 : spanLimits(record).nearest(record.Span[span]);
        for (const int end : {0, 1})
            record.Overhang(end) = overhangLimits(record).nearest(record.Overhang(end));
    });
}

}  // namespace selvara
