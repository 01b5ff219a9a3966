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
constexpr const char* oldSettingsReturn = "If you choose to 'Cancel' your old settings will be restored.";

// The length that is allowed in the place of the typed one. The user is told when it is another.
float CheckSpanLimits(Editing member, const char* what, const LengthLimits& limits, Text typed) {
    const float feet = typedLength(typed), allowed = limits.nearest(feet);
    // A length inside the limits comes back from nearest() unchanged. One that is too short comes
    // back longer, and is told as the minimum.
    if (allowed == feet) return feet;
    member.services.host.ask(std::string(allowed > feet ? "Minimum " : "Maximum ") + what +
                                 " length allowed is " + FormatLength(allowed) + ".",
                             platform::boxCritical, "Selvara Message");
    return allowed;
}

// Moves the spans to the front: 12, 0, 10 become 12, 10 with the empty places behind them. A span
// that is set to 0 is thereby taken out, and the next one moves up.
void closeGaps(Spans& spans) {
    Spans closed;
    for (int from = Spans::First, to = from; from <= Spans::Last; ++from)
        if (spans[from] != 0) closed[to++] = spans[from];
    spans = closed;
}

// The middle of a wall on the tip of an overhang stands up to 6 in behind the tip. One over the support stays
// there.
float besideTip(float formerOverhang, float overhang) {
    constexpr float halfWall = 0.501f;  // feet, with what a sum of lengths misses
    return overhang == 0 ? 0 : std::min(formerOverhang, halfWall);
}

// Gives a copy of the member with the new lengths, its loads and holes fitted to them. Places are
// measured from the left tip, so a left overhang that grows from 0 to 2 ft before a span of 10 ft
// shifts the old right end to 12. That is the new overall length, too, and the right end needs no
// move. What depends on the old lengths is worked out before they are overwritten, and the left
// end goes first because the right one is given in the shifted measure.
clsInput withLengths(clsInput member, const MemberValues& lengths) {
    const float grownAtLeft = lengths.OHLeft - member.OHLeft;
    const float shiftedEnd = overallLength(member) + grownAtLeft, length = overallLength(lengths);
    const float besideLeftTip = besideTip(member.OHLeft, lengths.OHLeft);
    const float besideRightTip = besideTip(member.OHRight, lengths.OHRight);
    member.Loading.OverallLength(overallLength(member));
    static_cast<MemberValues&>(member) = lengths;
    if (grownAtLeft != 0) member.AdjustLeftEnd(-grownAtLeft, besideLeftTip);
    if (!coincide(shiftedEnd, length)) member.AdjustRightEnd(length, besideRightTip);
    return member;
}

// A load that was cut cannot tell how long it had been. So, while its rows are what the last move made of
// them, a member moves its ends from where they were before: a length that comes back brings back all loads.
clsInput startOfMove(const clsInput& record) {
    const clsInput now = record.Clone(record.CopyID());
    if (!record.beforeMove) return now;
    clsInput before = *record.beforeMove;
    before.SpanID(record.SpanID());  // which a copy has anew, and a first save
    // Repeats the last move on the former member. If that gives the rows of today, nobody has
    // edited them since. With a load over 20 ft, a change to 12 cuts it to 12, and the return to
    // 20 starts from the member of 20 ft. A row edited in between makes the two differ, and then
    // the edited rows count.
    const clsInput moved = withLengths(before, record);
    const bool isUnchanged =
        moved.Loading.rows() == now.Loading.rows() && moved.Holes.rows() == now.Holes.rows();
    return isUnchanged ? before : now;
}

struct RowCounts {
    int Loads = 0, Holes = 0;
    bool operator==(const RowCounts&) const = default;
};

// Loads and holes that a shorter member has no place for.
RowCounts rowsCutOff(const clsInput& record, const MemberValues& lengths) {
    const clsInput after = withLengths(startOfMove(record), lengths);
    return {record.Loading.Count("SP") - after.Loading.Count("SP"),
            record.Holes.Count() - after.Holes.Count()};
}

// On new length a load ends where its live or its dead load is 0, though the other one may have to go on.
std::vector<float> endsOnNewLength(const clsInput& before, const clsInput& after) {
    std::vector<float> places;
    // Notes a load that reached the end before and stops short of it now, with something left of
    // it there. If a load has 40 live and no dead load at its end at 10 ft, and the member grows
    // from 10 to 14, the gap of 0 becomes 4 and the place 10 is noted.
    const auto compare = [&](float formerGap, float gap, float rest, float place) {
        if (!isBefore(0, formerGap) && isBefore(0, gap) && rest != 0) places.push_back(place);
    };
    for (const LoadRow& former : before.Loading.rows())
        for (const LoadRow& load : after.Loading.rows()) {
            if (load.LoadID != former.LoadID || load.PointLoad()) continue;
            compare(former.StartLocation, load.StartLocation, load.StartingLL + load.StartingDL,
                    load.StartLocation);
            compare(overallLength(before) - former.EndLocation, overallLength(after) - load.EndLocation,
                    load.EndingLL + load.EndingDL, load.EndLocation);
        }
    return places;
}

// Not again with each further length.
void tellNewEnds(Editing member, const clsInput& before, const clsInput& after) {
    const std::vector<float> places = endsOnNewLength(before, after);
    // The record still has the lengths from before this edit. Places that were told earlier in the
    // same move are therefore not new: after a step from 10 to 12 ft, the next one to 14 is
    // silent.
    if (places.size() <= endsOnNewLength(before, member.record()).size()) return;
    std::string told;
    for (const float place : places)
        told +=
            "A load reaches only to " + FormatLength(place) + ", where its live or its dead load is 0.\r\n";
    member.services.host.ask(told + "Enter what goes on from there.", platform::boxExclamation);
}

// Writes new lengths to the record and lets loads and holes follow. What is lost and what has to
// be told must be found out while the record still has its old lengths. Equal lengths return
// early, which keeps the memory of the last move.
void moveEnds(Editing member, const MemberValues& lengths) {
    clsInput& record = member.record();
    if (lengths == record) return;
    const bool losesRows = rowsCutOff(record, lengths) != RowCounts{};
    clsInput before = startOfMove(record);
    const clsInput after = withLengths(before, lengths);
    tellNewEnds(member, before, after);
    static_cast<MemberValues&>(record) = lengths;
    record.Loading.takeRows(after.Loading);
    record.Holes.takeRows(after.Holes);
    // One step back is remembered. Otherwise each move would hold on to all those before it.
    before.beforeMove = nullptr;
    // Rows that were given up must not return with the next length, so after a loss there is
    // nothing to go back to.
    record.beforeMove = losesRows ? nullptr : std::make_shared<const clsInput>(std::move(before));
}

// A truss has one span.
MemberValues lengthsAs(const MemberValues& record, Kind kind) {
    // mayBecome() and fitSpansToKind() both take their lengths from here, so the user is warned of
    // the same ones that are then stored.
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

// ---- What would be lost, in a line for each

std::string counted(int count, const std::string& what, const char* where) {
    // A count of 0 gives no line, so an empty list means that nothing is lost, and mayLose() then
    // asks nothing.
    return count == 0 ? "" : std::to_string(count) + what + (count == 1 ? "" : "s") + where + "\r\n";
}

std::string listOf(const RowCounts& rows, const char* where = " beyond the new end") {
    return counted(rows.Loads, " load", where) + counted(rows.Holes, " hole", where);
}

std::string lengthsChanged(const MemberValues& record, const MemberValues& after) {
    std::string lines;
    const auto compare = [&](const std::string& name, float before, float now) {
        if (now == before) return;
        lines += name + " of " + FormatLength(before);
        lines += (now == 0 ? "" : ", which becomes " + FormatLength(now)) + "\r\n";
    };
    compare("OH-Left", record.OHLeft, after.OHLeft);
    for (int span = Spans::First; span <= Spans::Last; ++span)
        compare("Span-" + std::to_string(span), record.Span[span], after.Span[span]);
    compare("OH-Right", record.OHRight, after.OHRight);
    return lines;
}

bool agrees(Editing member, const std::string& warning) {
    return member.services.host.ask(warning + oldSettingsReturn,
                                    platform::boxOKCancel | platform::boxSecondIsDefault,
                                    "Selvara Warning") == platform::answerOK;
}

bool mayLose(Editing member, const std::string& list) {
    return list.empty() || agrees(member, "If you select 'OK' you will lose:\r\n" + list);
}

template <class Change>
bool changeLengths(Editing member, Change change) {
    // The change is made on a copy of the lengths. After Cancel the record is therefore untouched,
    // and the result is false.
    const clsInput& record = member.record();
    MemberValues lengths = record;
    change(lengths);
    closeGaps(lengths.Span);
    if (!mayLose(member, listOf(rowsCutOff(record, lengths)))) return false;
    moveEnds(member, lengths);
    return true;
}

// Loads and holes that begin at this place or behind it, and have not gone along with a tip.
RowCounts rowsLeftFrom(float place, const clsInput& before, const clsInput& after) {
    RowCounts left;
    // A load counts only if its row began at the same place before, since one that was carried
    // along already has its new place.
    for (const LoadRow& load : after.Loading.rows())
        left.Loads +=
            !isBefore(load.StartLocation, place) &&
            std::ranges::any_of(before.Loading.rows(), [&](const LoadRow& former) {
                return former.LoadID == load.LoadID && coincide(former.StartLocation, load.StartLocation);
            });
    for (const HoleRow& hole : after.Holes.rows()) left.Holes += !isBefore(hole.Location, place);
    return left;
}

bool haveSameSpans(const MemberValues& member, const MemberValues& other) {
    bool same = true;
    for (int span = Spans::First; span <= Spans::Last; ++span)
        same &= coincide(member.Span[span], other.Span[span]);
    return same;
}

// Nobody but the user knows whether only a beam line moves, and all is right where it stands.
void tellRowsLeft(Editing member, const clsInput& before, int number, float feet) {
    const clsInput& record = member.record();
    const bool isAsEntered = record.beforeMove && haveSameSpans(record, *record.beforeMove);
    if (isAsEntered || haveSameSpans(record, before)) return;
    // The nearer one of the old and the new place of the support, so that rows between the two are
    // listed as well. With an overhang of 2 ft and a first span that goes from 10 to 8, this is 10
    // ft from the tip.
    float support = before.OHLeft + std::min(before.Span[number], feet);
    for (int span = Spans::First; span < number; ++span) support += before.Span[span];
    const std::string left = listOf(rowsLeftFrom(support, before, record), "");
    if (!left.empty())
        member.services.host.ask("A support has moved, but not what stands behind it:\r\n" + left +
                                     "Check whether it has to move, too.",
                                 platform::boxExclamation);
}

bool setSpan(Editing member, int number, float feet) {
    const clsInput before = member.record();
    if (!changeLengths(member, [&](MemberValues& lengths) { lengths.Span[number] = feet; })) return false;
    tellRowsLeft(member, before, number, feet);
    return true;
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
    // Looked at before the limits, which answer a length out of range with another one instead of
    // a refusal.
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
    // The new span is as long as the last one, as far as the limits let it.
    setSpan(member, last + 1, spanLimits(IsLatticaSelected(record)).nearest(record.Span[last]));
}

void addOverhang(Editing member, MemberEnd end) {
    if (overhangAt(member.record(), end) == 0) setOverhang(member, end, usualOverhang);
}

// Moves the ends twice. The first move cuts the member down to its first span, and the second
// gives that span its new length. Between them the memory of the move is dropped, or loads of the
// removed spans could come back on a longer first span. The user is not asked about rows that are
// lost here.
void keepOneSpan(Editing member, float feet) {
    MemberValues lengths = member.record();
    lengths.OHLeft = lengths.OHRight = 0;
    for (int span = Spans::First + 1; span <= Spans::Last; ++span)
        lengths.Span[span] = lengths.SType[span + 1] = 0;  // with the support before it
    moveEnds(member, lengths);
    member.record().beforeMove = nullptr;
    lengths.Span[Spans::First] = feet;
    moveEnds(member, lengths);
}

bool mayBecome(Editing member, Kind kind) {
    const clsInput& record = member.record();
    const MemberValues lengths = lengthsAs(record, kind);
    RowCounts cutOff = rowsCutOff(record, lengths);
    const int holes = takesHoles(kind) ? 0 : record.Holes.Count();
    // All holes go with this kind, so those beyond the new end are not counted a second time. Of 3
    // holes with 1 behind the end, the list names just the 3.
    if (holes > 0) cutOff.Holes = 0;
    const std::string others = lengthsChanged(record, lengths) + listOf(cutOff);
    if (holes > 0 && others.empty())
        return agrees(member,
                      "You have selected a member that does not allow holes\r\n"
                      "If you select 'OK' all holes will be erased.\r\n");
    return mayLose(member, others + counted(holes, " hole", ""));
}

// Takes the kind from the member, so the new one must be stored by then. Losses are not asked
// about here, which is what mayBecome() is for beforehand.
void fitSpansToKind(Editing member) {
    moveEnds(member, lengthsAs(member.record(), kindOf(member)));
}

}  // namespace selvara
