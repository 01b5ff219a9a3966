// What a truss model answers about its nodes and members, and how its pins are numbered for people.
#pragma once
#include <optional>
#include <vector>

#include "BridgingState.h"
#include "TrussInput.h"
#include "TrussModel.h"

namespace trelvapi {

// Whether there is a model, its tables fit its counts, a web reaches each support, and a ridge lies between
// the ends.
bool IsMeshValid(const TrussModel& model, const TrussInput& input);

// Makes the same test for whoever owns the model: one that fails it has no nodes afterwards.
bool keepMeshIfValid(TrussModel& model, const TrussInput& input);

void ClearMesh(TrussModel& model);

double NodeDistance(const TrussModel& model, int from, int to);

inline double horizontalLength(const TrussModel& model, int member) {
    return model.MemberLength[member] * model.MemberCos[member];
}

// The chord of a member that is no web.
inline Chord chordOfMember(const TrussModel& model, int member) {
    return member <= model.lastMember(Chord::top) ? Chord::top : Chord::bottom;
}

// The first node of a chord is 1 or 2, and the chord has every second node from there.
int firstNode(const TrussInput& input, Chord chord);
bool isTopChord(const TrussInput& input, int node);

// A node by its place from that end: 1 is the end of the bearing chord, 2 that of the other chord.
int nodeFromEnd(const TrussModel& model, End end, int place);
int chordEndNode(const TrussModel& model, const TrussInput& input, Chord chord, End end);

bool isCentredPin(const TrussModel& model, int node);  // one of CentrePinTable

// The nodes of a chord between its two ends, from the left; virtual ones too.
std::vector<int> pinsOf(const TrussModel& model, const TrussInput& input, Chord chord);

// Whether the node is the second one at the apex of a scissors truss: the bottom chord has two there, which
// count as one pin.
bool isSecondApexNode(const TrussModel& model, const TrussInput& input, Chord chord, int node);

// The first function answers the bearing pin of an end that is nearer to the middle of the span; the second a
// chord's pin there, or the first one inside it.
int innerSupportNode(const TrussModel& model, End end);
int firstPinOfSpan(const TrussModel& model, const TrussInput& input, Chord chord, End end);

// The number of an end's first bearing pin: they count from 1 at the left.
inline int firstSupport(const TrussModel& model, End end) {
    return end == End::left ? 1 : model.SupportNodes[End::left].secondPin ? 3 : 2;
}

// The first or last member of a chord, which runs out to the chord's end.
int EndMember(const TrussModel& model, Chord chord, End end);

// The pin at the inner end of such a member. Any other member has none.
std::optional<int> EndMemberNode(const TrussModel& model, int member);
int ChordEndPanelPoint(const TrussModel& model, Segment segment);

enum class MemberGroup { webs = 1, chord = 2 };

// The first web, or member of the chord, that leaves an end's inner bearing pin toward the middle of the
// span. On the chord that does not bear, the next node inward stands for that pin.
std::optional<int> FindMemberAtSupport(const TrussModel& model, const TrussInput& input, MemberGroup group,
                                       Chord chord, End end);

// The chords without their end members.
struct ChordLists {
    ByChord<Table<int>> Nodes;    // the pins from the left, from 1; the apex of a scissors truss counts once
    ByChord<Table<int>> Members;  // from 2: by their place in the chord
    BySegment<int> EndMembers;
    int FirstTopIndex = 0;  // the top pins without those inside flush clips
    int LastTopIndex = 0;

    bool operator==(const ChordLists&) const = default;
};
ChordLists ChordSegmentNodeLists(const TrussModel& model, const TrussInput& input);

// A pin's number along its chord, from 1 at the left; virtual nodes do not count. The chord's left end has
// none.
std::optional<int> PanelPointNumber(const TrussModel& model, const TrussInput& input, Chord chord, int node);

// The node of such a panel point number.
int BridgingRowNode(const TrussModel& model, const TrussInput& input, Chord chord, int panelPoint);

// Whether the node is one that these numbers count.
bool isPanelPoint(const TrussModel& model, const TrussInput& input, Chord chord, int node);

struct BridgingPin {
    std::optional<int> PinNumber;  // the panel point on the bottom chord
    BridgingOffset Offset = BridgingOffset::atPin;
    int NodeNumber = 0;

    bool operator==(const BridgingPin&) const = default;
};
Table<BridgingPin> BridgingPinTable(const TrussModel& model, const TrussInput& input,
                                    const BridgingState& bridging);

}  // namespace trelvapi
