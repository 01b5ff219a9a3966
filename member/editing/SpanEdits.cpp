// Spans and overhangs.
#include "SpanEdits.h"

#include <algorithm>

#include "Entries.h"
#include "MemberKind.h"
#include "member/input/LengthLimits.h"
#include "member/services/modArdeno.h"

namespace selvara {
namespace {

using platform::Text;
using Spans = decltype(MemberValues::Span);

constexpr float usualOverhang = 2;  // feet

// The length that is allowed in the place of the typed one. The user is told when it is another.
float CheckSpanLimits(Editing member, const char* what, const LengthLimits& limits, Text typed) {
    const float feet = typedLength(typed), allowed = limits.nearest(feet);
    if (allowed == feet) return feet;
    member.services.host.ask(std::string(allowed > feet ? "Minimum " : "Maximum ") + what +
                                 " length allowed is " + FormatLength(allowed) + ".",
                             platform::boxCritical, "Selvara Message");
    return allowed;
}

void closeGaps(Spans& spans) {
    Spans closed;
    for (int from = Spans::First, to = from; from <= Spans::Last; ++from)
        if (spans[from] != 0) closed[to++] = spans[from];
    spans = closed;
}

// Loads that reach an end go on doing so, and what lies outside the member is cut off.
clsInput withLengths(clsInput member, const MemberValues& lengths) {
    const float grownAtLeft = lengths.OHLeft - member.OHLeft;
    const float shiftedEnd = overallLength(member) + grownAtLeft, length = overallLength(lengths);
    static_cast<MemberValues&>(member) = lengths;
    if (grownAtLeft != 0) member.AdjustLeftEnd(-grownAtLeft);
    member.Loading.OverallLength(shiftedEnd);
    if (isBefore(shiftedEnd, length) || isBefore(length, shiftedEnd)) member.AdjustRightEnd(length);
    return member;
}

// A load that was cut cannot tell how long it had been. So, while its rows are what the last move made of
// them, a member moves its ends from where they were before: a length that comes back brings back all loads.
clsInput startOfMove(const clsInput& record) {
    const clsInput now = record.Clone(record.CopyID());
    if (!record.beforeMove) return now;
    const clsInput moved = withLengths(*record.beforeMove, record);
    const bool isUnchanged =
        moved.Loading.rows() == now.Loading.rows() && moved.Holes.rows() == now.Holes.rows();
    return isUnchanged ? *record.beforeMove : now;
}

RowCounts rowsMissingIn(const clsInput& after, const clsInput& before) {
    return {before.Loading.Count("SP") - after.Loading.Count("SP"),
            before.Holes.Count() - after.Holes.Count()};
}

RowCounts rowsCutOff(const clsInput& record, const MemberValues& lengths) {
    return rowsMissingIn(withLengths(startOfMove(record), lengths), record);
}

void moveEnds(clsInput& record, const MemberValues& lengths) {
    if (lengths == record) return;
    const bool losesRows = rowsCutOff(record, lengths) != RowCounts{};
    clsInput before = startOfMove(record);
    const clsInput after = withLengths(before, lengths);
    static_cast<MemberValues&>(record) = lengths;
    record.Loading.takeRows(after.Loading);
    record.Holes.takeRows(after.Holes);
    before.beforeMove = nullptr;
    record.beforeMove = losesRows ? nullptr : std::make_shared<const clsInput>(std::move(before));
}

// A truss has one span.
MemberValues lengthsAs(const MemberValues& record, Kind kind) {
    const bool truss = isOpenWeb(kind);
    const LengthLimits spans = spanLimits(truss), overhangs = overhangLimits(truss);
    MemberValues lengths = record;
    for (int span = Spans::First; span <= Spans::Last; ++span)
        lengths.Span[span] = truss && span > Spans::First ? 0 : spans.nearest(record.Span[span]);
    lengths.OHLeft = overhangs.nearest(record.OHLeft);
    lengths.OHRight = overhangs.nearest(record.OHRight);
    closeGaps(lengths.Span);
    return lengths;
}

template <class Change>
bool changeLengths(Editing member, Change change) {
    clsInput& record = member.record();
    MemberValues lengths = record;
    change(lengths);
    closeGaps(lengths.Span);
    if (!mayCutOff(member, rowsCutOff(record, lengths))) return false;
    moveEnds(record, lengths);
    return true;
}

bool setSpan(Editing member, int number, float feet) {
    return changeLengths(member, [&](MemberValues& lengths) { lengths.Span[number] = feet; });
}

bool setOverhang(Editing member, MemberEnd end, float feet) {
    return changeLengths(
        member, [&](MemberValues& lengths) { (end == leftEnd ? lengths.OHLeft : lengths.OHRight) = feet; });
}

}  // namespace

float overhangAt(const MemberValues& record, MemberEnd end) {
    return end == leftEnd ? record.OHLeft : record.OHRight;
}

bool enterSpan(Editing member, int number, Text typed) {
    if (number == Spans::First && typedLength(typed) == 0) refuseEntry("First span may not be zero.");
    const LengthLimits limits = spanLimits(IsLatticaSelected(member.record()));
    return setSpan(member, number, CheckSpanLimits(member, "span", limits, typed));
}

bool enterOverhang(Editing member, MemberEnd end, Text typed) {
    const LengthLimits limits = overhangLimits(IsLatticaSelected(member.record()));
    return setOverhang(member, end, CheckSpanLimits(member, "overhang", limits, typed));
}

bool canAddSpan(Editing member) {
    const int count = spanCount(member.record());
    return inputsOf(member).FurtherSpans && count > 0 && count < Spans::Last;
}

void addSpan(Editing member) {
    if (!canAddSpan(member)) return;
    const clsInput& record = member.record();
    const int last = spanCount(record);
    setSpan(member, last + 1, spanLimits(IsLatticaSelected(record)).nearest(record.Span[last]));
}

void addOverhang(Editing member, MemberEnd end) {
    if (overhangAt(member.record(), end) == 0) setOverhang(member, end, usualOverhang);
}

std::string textOf(const RowCounts& rows) {
    const auto counted = [](int count, const char* what) {
        return count == 0 ? "" : std::to_string(count) + " " + what + (count == 1 ? "" : "s");
    };
    const std::string loads = counted(rows.Loads, "load"), holes = counted(rows.Holes, "hole");
    return loads + (loads.empty() || holes.empty() ? "" : " and ") + holes;
}

bool mayCutOff(Editing member, const RowCounts& rows) {
    const int count = rows.Loads + rows.Holes;
    if (count == 0) return true;
    const std::string question =
        count == 1 ? " lies beyond the new end. Remove it?" : " lie beyond the new end. Remove them?";
    return member.services.host.ask(
               textOf(rows) + question,
               platform::boxOKCancel | platform::boxQuestion | platform::boxSecondIsDefault,
               "Selvara Warning") == platform::answerOK;
}

std::string lengthsChangedAs(const MemberValues& record, Kind kind) {
    const MemberValues after = lengthsAs(record, kind);
    std::string lines;
    const auto compare = [&](const std::string& name, float before, float now) {
        if (now != before)
            lines += name + (now == 0 ? " will be erased" : " will become " + FormatLength(now)) + ".\r\n";
    };
    compare("OH-Left", record.OHLeft, after.OHLeft);
    for (int span = Spans::First; span <= Spans::Last; ++span)
        compare("Span-" + std::to_string(span), record.Span[span], after.Span[span]);
    compare("OH-Right", record.OHRight, after.OHRight);
    return lines;
}

RowCounts rowsCutOffAs(const clsInput& record, Kind kind) {
    return rowsCutOff(record, lengthsAs(record, kind));
}

void fitSpansToKind(Editing member) {
    moveEnds(member.record(), lengthsAs(member.record(), kindOf(member)));
}

}  // namespace selvara
