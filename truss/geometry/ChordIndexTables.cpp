/*
 * Turns a model's member and node numbers into lookup tables by chord and by end. SetEndConditions
 * first has SetChordNodeRanges fill the ranges, then records the bearing chord and the flags of an
 * end, and last searches for the members at its support. The searches read those ranges and flags,
 * so the order of filling matters. One code serves both ends, with inward(end) giving the
 * direction of counting.
 */
#include "ChordIndexTables.h"

#include <algorithm>

#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// The first number, going inward from `from`, that passes the test; `last` if none before it does.
template <class Test>
int firstInward(End end, int from, int last, Test passes) {
    // The test is not run on `last`, so getting `last` back does not show that it passes. A `from`
    // already at or past `last` comes back untested.
    int number = from;
    while ((last - number) * inward(end) > 0 && !passes(number)) number += inward(end);
    return number;
}

// The top chord pin at a cantilever's inner bearing pin, or the next one outside a bottom chord bearing.
int topPinAtCantilever(const TrussModel& model, const ChordIndexTables& tables, End end) {
    const Chord bearing = tables.BearingChord[end];
    const std::optional<int> centred = model.CentrePinTable[EndChordToCode(other(bearing), end)];
    // Nodes of one chord are two numbers apart, so 1 crosses to the other chord and 2 moves one
    // pin along the same chord. At a left end with a centred pin 10, a top chord bearing gives 11
    // and a bottom chord bearing gives 8.
    if (tables.DoublePinEnd[end] && centred) return *centred + (bearing == Chord::top ? 1 : -2) * inward(end);

    const int pin = firstInward(end, nodeFromEnd(model, end, 1), nodeFromEnd(model, other(end), 1),
                                [&](int node) { return model.isBearingPin(node); });
    return bearing == Chord::top ? pin : pin - inward(end);
}

int FindBearingMember(const TrussModel& model, const ChordIndexTables& tables, End end) {
    const ByEnd<int>& top = tables.ChordMembers[Chord::top];
    if (!tables.CantileverEnd[end]) {
        return tables.BearingChord[end] == Chord::top ? tables.InnerChordMembers[Chord::top][end] : top[end];
    }
    const int pin = topPinAtCantilever(model, tables, end);
    // Matching the node on the member's outer side picks the member that runs inward from the pin,
    // not the one that ends there.
    return firstInward(end, top[end], top[other(end)],
                       [&](int member) { return model.MemberNodes[member].at(end) == pin; });
}

MembersAtSupport FindSupportMembers(const TrussModel& model, const ChordIndexTables& tables, End end) {
    const int second = tables.InnerChordMembers[tables.BearingChord[end]][end];
    if (!tables.CantileverEnd[end]) return {second, std::nullopt};

    const int last = tables.ChordMembers[tables.BearingChord[end]][other(end)];
    const auto firstThatBearsToward = [&](End side) {
        return firstInward(end, second, last, [&](int member) {
            return model.isBearingPin(model.MemberNodes[member].at(side));
        });
    };
    if (!tables.DoublePinEnd[end]) return {firstThatBearsToward(end), std::nullopt};

    // The outer member ends at the outer pin and the next one lies between the pins, so the inner
    // member is two numbers on. At a left end 4 gives 6, or 5 if the chord's last member is 5.
    const int outer = firstThatBearsToward(other(end));
    return {end == End::left ? std::min(outer + 2, last) : std::max(outer - 2, last), outer};
}

}  // namespace

ChordIndexTables SetChordNodeRanges(const TrussModel& model, const TrussInput& input) {
    ChordIndexTables tables;
    for (Chord chord : bothChords) {
        for (End end : bothEnds) {
            tables.ChordMembers[chord][end] = EndMember(model, chord, end);
            tables.InnerChordMembers[chord][end] = EndMember(model, chord, end) + inward(end);
            tables.ChordEndNodes[chord][end] = chordEndNode(model, input, chord, end);
        }
    }
    return tables;
}

ChordIndexTables SetEndConditions(const TrussModel& model, const TrussInput& input,
                                  const ChordGeometry& chords) {
    ChordIndexTables tables = SetChordNodeRanges(model, input);
    for (End end : bothEnds) {
        tables.BearingChord[end] = input[end].bearingChord();
        tables.DoublePinEnd[end] = model.SupportNodes[end].secondPin.has_value();
        tables.CantileverEnd[end] = chords.CantileverChordExtension[EndChordToCode(Chord::top, end)] > 0;
        tables.OverhangingEnd[end] = tables.CantileverEnd[end] || isChordOverhang(input[end]);
        tables.BearingMember[end] = FindBearingMember(model, tables, end);
        tables.SupportMembers[end] = FindSupportMembers(model, tables, end);
    }
    return tables;
}

}  // namespace trelvapi
