// The plane frame of one layout: its pins, members and supports. Inches, radians and psi; x runs to the
// right from the left end, y upward.
//
// The chord that bears at the left end has the odd nodes, the other chord the even ones, from left to right.
// The members are the webs, then the top chord, then the bottom chord, each from left to right.
#pragma once
#include <optional>

#include "Enums.h"

namespace trelvapi {

enum class Freedom { x = 1, y = 2, rotation = 3 };

// The numbers of a node's freedoms, from 1, or one of the two values below.
using NodeFreedoms = FixedTable<int, Freedom::x, Freedom::rotation>;
constexpr int restrainedFreedom = 0;  // also one that the node does not have
constexpr int virtualFreedom = -1;    // all three of a node that is no part of the frame

// The members of one kind that meet at a node.
struct MembersAtNode {
    std::optional<int> ending;
    std::optional<int> starting;

    bool operator==(const MembersAtNode&) const = default;
};

struct MemberEnds {
    int start = 0;
    int end = 0;

    int at(End side) const { return side == End::left ? start : end; }

    bool operator==(const MemberEnds&) const = default;
};

enum class MemberType { bar = 1, beam = 2 };  // pin-ended as a web, or bending as a chord

// The nodes that bear at one end. Of two, `pin` is the left one.
struct SupportPins {
    int pin = 0;  // 0 until it is placed
    std::optional<int> secondPin;

    bool operator==(const SupportPins&) const = default;
};

struct TrussModel {
    int NodeCount = 0;  // 0: there is no model, whatever the tables hold
    int WebMemberCount = 0;
    int TopChordMemberCount = 0;
    int BottomChordMemberCount = 0;
    int MemberCount = 0;
    int DofCount = 0;

    // By node
    Table<double> NodeX;
    Table<double> NodeY;
    Table<double> SavedNodeX;  // as they were when the coordinates were finished
    Table<double> SavedNodeY;
    Table<NodeFreedoms> NodeDofTable;
    Table<MembersAtNode> NodeWebMembers;
    Table<MembersAtNode> NodeChordMembers;

    // By member
    Table<MemberEnds> MemberNodes;
    Table<MemberType> MemberKind;
    Table<double> MemberModulus;
    Table<double> MemberArea;
    Table<double> MemberInertia;
    Table<double> MemberLength;
    Table<double> MemberCos;  // of the direction from its start to its end
    Table<double> MemberSin;

    ByEnd<SupportPins> SupportNodes;
    BySegment<std::optional<int>> CentrePinTable;  // a virtual node, midway between its chord's neighbours
    int RidgeNode = 0;                             // of a profile with a ridge
    std::optional<int> RidgeHinge;                 // the same node, unless the ridge is rounded
    std::optional<int> ScissorsApexMember;         // joins the two nodes at the apex of the bottom chord
    std::optional<int> SpliceMember;               // the bottom chord member with the tension connector

    // A rounded ridge
    bool RadiusRidgeShiftEnabled = false;       // it has passed its checks
    bool RadiusRidgeShiftApplied = false;       // its three pins stand on the curve
    FixedTable<double, -1, 1> SavedRidgeNodeX;  // where they stood before
    FixedTable<double, -1, 1> SavedRidgeNodeY;
    double RidgeShift = 0;  // how far the middle one was moved; it stays when the pin is put back

    // The layout
    double MainPanelLength = 0;        // along the chord
    BySegment<double> ChordEndOffset;  // horizontal, from the bearing pin to the first panel point
    ByEnd<double> EndPanelLength;      // along the bearing chord; 0 without such a panel
    ByEnd<bool> EndPanelOutOfRange;
    bool LeftEndPatternFlag = false;  // the webs' zigzag starts one node later
    bool InteriorPanelsFit = true;    // none is longer than the series allows

    bool DesignPasses = false;      // it passes every check
    int MeshRunCount = 0;           // the meshes made in this run
    int MeshRunCountAtRefresh = 0;  // when the result lists were last shown

    int MemberDofPerNode(int member) const { return MemberKind[member] == MemberType::bar ? 2 : 3; }
    bool isVirtualNode(int node) const { return NodeDofTable[node][Freedom::x] == virtualFreedom; }
    std::optional<End> supportAt(int node) const {
        for (End end : bothEnds) {
            if (node == SupportNodes[end].pin || node == SupportNodes[end].secondPin) return end;
        }
        return std::nullopt;
    }
    bool isBearingPin(int node) const { return NodeDofTable[node][Freedom::y] == restrainedFreedom; }

    int firstMember(Chord chord) const {
        return WebMemberCount + (chord == Chord::top ? 0 : TopChordMemberCount) + 1;
    }
    int lastMember(Chord chord) const {
        return WebMemberCount + TopChordMemberCount + (chord == Chord::top ? 0 : BottomChordMemberCount);
    }

    bool operator==(const TrussModel&) const = default;
};

}  // namespace trelvapi
