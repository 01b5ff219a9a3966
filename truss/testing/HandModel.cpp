/*
 * Builds truss models directly from coordinates, with nodes and members numbered from 1 in the
 * order they are added. levelModel() takes its nodes from the two chords in turn, so odd numbers
 * lie on the top chord and even ones on the bottom chord; webs then join neighbours, and chord
 * members join nodes two apart. addNode() decides from SupportNodes what is held, so the supports
 * must be set before the first node. addMember() reads the coordinates of its nodes, so both must
 * exist by then.
 */
#include "HandModel.h"

#include <cmath>

#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

constexpr double pinLineDepth = 14.5;

constexpr HandSection webSection{MemberType::bar, 29e6, 0.143, 0};
constexpr HandSection chordSection{MemberType::beam, 2e6, 5.25, 0.984375};

// Adds a chord, and answers the number of its members.
int addChord(TrussModel& model, int firstNode) {
    // With 29 nodes, a start at 1 gives 14 members and a start at 2 gives 13.
    const int before = model.MemberCount;
    for (int node = firstNode; node + 2 <= model.NodeCount; node += 2)
        addMember(model, node, node + 2, chordSection);
    return model.MemberCount - before;
}

// Gives one pin more than panels, and the two chord ends around them: 0, 3, 12 and 294 give 0,
// then 3, 27 ... 291, then 294, which is 15 places.
std::vector<double> twentyFourApart(double chordStart, double firstPin, int panels, double chordEnd) {
    std::vector<double> places{chordStart};
    for (int pin = 0; pin <= panels; ++pin) places.push_back(firstPin + 24 * pin);
    places.push_back(chordEnd);
    return places;
}

}  // namespace

void addNode(TrussModel& model, double x, double y) {
    const int node = ++model.NodeCount;
    const bool isPinned = node == model.SupportNodes[End::left].pin;
    const SupportPins& right = model.SupportNodes[End::right];
    const bool bears = isPinned || node == right.pin || node == right.secondPin;
    // A held direction takes the shared mark and uses up no number, so the free directions are
    // numbered without gaps.
    const auto freedom = [&](bool isHeld) { return isHeld ? restrainedFreedom : ++model.DofCount; };
    model.NodeX.add(x);
    model.NodeY.add(y);
    // The left pin is held in both directions, the pins at the right only in the second, and the
    // third freedom is free at every node. The braces fix the order of the calls from left to
    // right, and so the numbering.
    model.NodeDofTable.add({freedom(isPinned), freedom(bears), freedom(false)});
    // Empty entries keep these tables as long as the node list, so that addMember() can reach them
    // by node number.
    model.NodeWebMembers.add({});
    model.NodeChordMembers.add({});
}

void addMember(TrussModel& model, int start, int end, const HandSection& section) {
    const int member = ++model.MemberCount;
    // Divides the run and the rise below, so the two nodes must not coincide.
    const double length = NodeDistance(model, start, end);
    const double run = model.NodeX[end] - model.NodeX[start];
    const double rise = model.NodeY[end] - model.NodeY[start];
    model.MemberNodes.add({start, end});
    model.MemberKind.add(section.kind);
    model.MemberModulus.add(section.modulus);
    model.MemberArea.add(section.area);
    model.MemberInertia.add(section.inertia);
    model.MemberLength.add(length);
    model.MemberCos.add(run / length);
    model.MemberSin.add(rise / length);

    // A node keeps one starting and one ending member of each kind; a further one of the same kind
    // would replace it.
    auto& meeting = section.kind == MemberType::bar ? model.NodeWebMembers : model.NodeChordMembers;
    meeting[start].starting = member;
    meeting[end].ending = member;
}

TrussModel levelModel(const std::vector<double>& topX, const std::vector<double>& bottomX) {
    TrussModel model;
    model.SupportNodes[End::left].pin = 3;
    // The last top node but one. For 15 top and 14 bottom places that is node 27 of 29.
    model.SupportNodes[End::right].pin = static_cast<int>(topX.size() + bottomX.size()) - 2;
    for (std::size_t place = 0; place < topX.size(); ++place) {
        addNode(model, topX[place], 0);
        // The last top place has no partner below. With too few bottom places, at() throws.
        if (place + 1 < topX.size()) addNode(model, bottomX.at(place), -pinLineDepth);
    }
    model.SavedNodeX = model.NodeX;
    model.SavedNodeY = model.NodeY;

    // Leaves out the two chord ends on each side: 29 nodes give 24 webs, from 3-4 to 26-27. The
    // webs must come before the chords, as their count is taken from the total so far.
    for (int node = 3; node < model.NodeCount - 2; ++node) addMember(model, node, node + 1, webSection);
    model.WebMemberCount = model.MemberCount;
    model.TopChordMemberCount = addChord(model, 1);
    model.BottomChordMemberCount = addChord(model, 2);
    return model;
}

TrussModel modelOfTrussR() {
    TrussModel model = levelModel(twentyFourApart(0, 3, 12, 294), twentyFourApart(6, 15, 11, 288));
    model.MainPanelLength = 24;
    model.ChordEndOffset = {0.0, 12.0, 0.0, 12.0};
    return model;
}

}  // namespace trelvapi
