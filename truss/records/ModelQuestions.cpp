/*
 * Finds nodes and members of a truss mesh by arithmetic on their numbers, and tells whether the
 * mesh can be used. Nodes alternate between the chords from left to right, starting with the chord
 * that bears at the left end, so a step of 2 stays on a chord and a step of 1 changes it. The
 * lookups rest on this numbering and do not check the mesh themselves; IsMeshValid does, and a
 * NodeCount of 0 marks a mesh as unusable.
 */
#include "ModelQuestions.h"

#include <algorithm>
#include <cmath>

#include "InputQuestions.h"
#include "platform/Numbers.h"

namespace trelvapi {

namespace {

// The last comparison holds the numbering to its order, in which the bottom chord's members come
// last.
bool countsAgree(const TrussModel& model) {
    return model.NodeCount > 0 && model.WebMemberCount > 0 && model.TopChordMemberCount > 0 &&
           model.BottomChordMemberCount > 0 && model.MemberCount == model.lastMember(Chord::bottom);
}

bool tablesHoldEveryMember(const TrussModel& model) {
    const auto allFit = [&](const auto&... tables) { return ((tables.last() == model.MemberCount) && ...); };
    return allFit(model.MemberNodes, model.MemberKind, model.MemberModulus, model.MemberArea,
                  model.MemberInertia, model.MemberLength, model.MemberCos, model.MemberSin);
}

// A pin of 0 means that the end has no support node.
bool webReachesSupport(const TrussModel& model, End end) {
    const int node = model.SupportNodes[end].pin;
    if (node == 0) return false;
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        if (model.MemberNodes[web].start == node || model.MemberNodes[web].end == node) return true;
    }
    return false;
}

}  // namespace

bool IsMeshValid(const TrussModel& model, const TrussInput& input) {
    // The counts and table sizes come first because the search for a web at the supports reads
    // MemberNodes up to WebMemberCount.
    if (!countsAgree(model) || !tablesHoldEveryMember(model)) return false;
    if (!webReachesSupport(model, End::left) || !webReachesSupport(model, End::right)) return false;
    // At least two nodes must lie on either side of the ridge: with 11 nodes it may be 3 to 9.
    return !hasRidge(input.Profile) || (model.RidgeNode >= 3 && model.RidgeNode <= model.NodeCount - 2);
}

bool keepMeshIfValid(TrussModel& model, const TrussInput& input) {
    if (IsMeshValid(model, input)) return true;
    // Makes every later IsMeshValid fail too. DesignPasses is left as it was, unlike in ClearMesh.
    model.NodeCount = 0;
    return false;
}

void ClearMesh(TrussModel& model) {
    model.NodeCount = 0;
    model.DesignPasses = false;
}

double NodeDistance(const TrussModel& model, int from, int to) {
    const double run = model.NodeX[to] - model.NodeX[from];
    const double rise = model.NodeY[to] - model.NodeY[from];
    return std::sqrt(rise * rise + run * run);
}

int firstNode(const TrussInput& input, Chord chord) {
    return chord == input.LeftEnd.bearingChord() ? 1 : 2;
}

bool isTopChord(const TrussInput& input, int node) {
    // A remainder of -1, for node 1 where the top chord starts at 2, is also unequal to 0 and
    // gives the right answer.
    return (node - firstNode(input, Chord::top)) % 2 == 0;
}

// Mirrors a place at the right end: of 11 nodes, place 1 is node 11 and place 2 is node 10.
int nodeFromEnd(const TrussModel& model, End end, int place) {
    return end == End::left ? place : model.NodeCount + 1 - place;
}

int chordEndNode(const TrussModel& model, const TrussInput& input, Chord chord, End end) {
    return nodeFromEnd(model, end, chord == input[end].bearingChord() ? 1 : 2);
}

bool isCentredPin(const TrussModel& model, int node) {
    return std::ranges::any_of(model.CentrePinTable, [&](const auto& centred) { return centred == node; });
}

// Both end nodes are left out. With 11 nodes and top bearing at both ends, the top chord gives 3,
// 5, 7, 9 and the bottom chord 4, 6, 8. Centred pins are included.
std::vector<int> pinsOf(const TrussModel& model, const TrussInput& input, Chord chord) {
    std::vector<int> nodes;
    nodes.reserve(static_cast<std::size_t>(model.NodeCount / 2));
    const int last = chordEndNode(model, input, chord, End::right);
    for (int node = firstNode(input, chord) + 2; node < last; node += 2) nodes.push_back(node);
    return nodes;
}

bool isSecondApexNode(const TrussModel& model, const TrussInput& input, Chord chord, int node) {
    return input.Profile == TrussProfile::scissors && chord == Chord::bottom && node == model.RidgeNode + 1;
}

int innerSupportNode(const TrussModel& model, End end) {
    const SupportPins& pins = model.SupportNodes[end];
    // A second pin is taken into account at the left end only.
    return end == End::left ? pins.secondPin.value_or(pins.pin) : pins.pin;
}

// The chord that does not bear has its first pin one number further inward: 2 for a support at
// node 1, 10 for one at node 11.
int firstPinOfSpan(const TrussModel& model, const TrussInput& input, Chord chord, End end) {
    return innerSupportNode(model, end) + (chord == input[end].bearingChord() ? 0 : inward(end));
}

int EndMember(const TrussModel& model, Chord chord, End end) {
    return end == End::left ? model.firstMember(chord) : model.lastMember(chord);
}

// The left segment of a chord comes before its right one, so a chord of a single member answers
// with its left end's panel point. Members between the ends have none.
std::optional<int> EndMemberNode(const TrussModel& model, int member) {
    for (Segment segment : allSegments) {
        if (member == EndMember(model, chordOf(segment), endOf(segment))) {
            return ChordEndPanelPoint(model, segment);
        }
    }
    return std::nullopt;
}

int ChordEndPanelPoint(const TrussModel& model, Segment segment) {
    const MemberEnds& nodes = model.MemberNodes[EndMember(model, chordOf(segment), endOf(segment))];
    // Members run from left to right, so the inner node is the end of the leftmost member and the
    // start of the rightmost.
    return endOf(segment) == End::left ? nodes.end : nodes.start;
}

std::optional<int> FindMemberAtSupport(const TrussModel& model, const TrussInput& input, MemberGroup group,
                                       Chord chord, End end) {
    // The chord picks the pin even when webs are searched; the group only picks the range of
    // members.
    const int node = firstPinOfSpan(model, input, chord, end);
    const bool amongWebs = group == MemberGroup::webs;
    const int last = amongWebs ? model.WebMemberCount : model.lastMember(chord);
    for (int member = amongWebs ? 1 : model.firstMember(chord); member <= last; ++member) {
        const MemberEnds& nodes = model.MemberNodes[member];
        if ((end == End::left ? nodes.start : nodes.end) == node) return member;
    }
    return std::nullopt;
}

ChordLists ChordSegmentNodeLists(const TrussModel& model, const TrussInput& input) {
    ChordLists lists;
    for (Chord chord : bothChords) {
        // Starts empty at 2, so that an index is the member's position in its chord: the first one
        // added is the chord's second member.
        lists.Members[chord] = Table<int>::withBounds(2, 1);
        for (int member = model.firstMember(chord) + 1; member <= model.lastMember(chord); ++member) {
            // Taking the start of every member after the first lists each inner node once. The
            // apex member of a scissors truss adds no node, but still counts as a member.
            if (member != model.ScissorsApexMember) lists.Nodes[chord].add(model.MemberNodes[member].start);
            if (member != model.lastMember(chord)) lists.Members[chord].add(member);
        }
        for (End end : bothEnds) lists.EndMembers[EndChordToCode(chord, end)] = EndMember(model, chord, end);
    }
    // A flush clip takes the outermost inner node of the top chord out of the range. The last
    // index needs the node list filled above.
    lists.FirstTopIndex = bIsClipEndConfiguration(input, End::left) ? 2 : 1;
    lists.LastTopIndex =
        lists.Nodes[Chord::top].last() - (bIsClipEndConfiguration(input, End::right) ? 1 : 0);
    return lists;
}

// Counts steps of 2 from the chord's first node, less the nodes that are no panel points. With
// first node 1 and a centred pin at 3, node 7 is 3 - 1 = 2. The chord's first node gives 0 and so
// has no number.
std::optional<int> PanelPointNumber(const TrussModel& model, const TrussInput& input, Chord chord, int node) {
    const int first = firstNode(input, chord);
    int uncounted = 0;
    for (int passed = first; passed <= node; passed += 2) {
        if (!isPanelPoint(model, input, chord, passed)) ++uncounted;
    }
    const int number = platform::toInt32((node - first) / 2.0 - uncounted);
    if (number <= 0) return std::nullopt;
    return number;
}

// The reverse of PanelPointNumber. Every skipped node moves the target, and with it the loop's
// bound, so nodes newly passed are checked too: point 2 from node 1 is 5, or 7 with a centred pin
// at 3.
int BridgingRowNode(const TrussModel& model, const TrussInput& input, Chord chord, int panelPoint) {
    const int first = firstNode(input, chord);
    int node = first + 2 * panelPoint;
    for (int passed = first; passed <= node; passed += 2) {
        if (!isPanelPoint(model, input, chord, passed)) node += 2;
    }
    return node;
}

bool isPanelPoint(const TrussModel& model, const TrussInput& input, Chord chord, int node) {
    return !isCentredPin(model, node) && !isSecondApexNode(model, input, chord, node);
}

Table<BridgingPin> BridgingPinTable(const TrussModel& model, const TrussInput& input,
                                    const BridgingState& bridging) {
    Table<BridgingPin> pins;
    // Without a positive row count the table stays empty, whatever rows are still stored.
    if (bridging.NumberBridgingRows.value_or(0) <= 0) return pins;
    for (const BridgingRow& row : bridging.BridgingRows) {
        pins.add({PanelPointNumber(model, input, Chord::bottom, row.NodeNumber), row.Offset, row.NodeNumber});
    }
    return pins;
}

}  // namespace trelvapi
