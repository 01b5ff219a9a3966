/*
 * Checks the questions asked of a model, and the pin names and panel places built on them, against
 * a truss small enough to count by hand. Each test asks a SmallTruss by node or member number, so
 * the expected values rest on the numbering that its constructor sets up. Changes made by
 * doubleLeftPin, makeScissors or a direct assignment stay until the truss is replaced, so the
 * order of steps within a test matters.
 */
#include "ModelQuestions.h"

#include <gtest/gtest.h>

#include <functional>

#include "PinNames.h"
#include "truss/services/Services.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

// Thirteen nodes; web i joins the nodes i + 2 and i + 3. On the top chord, which has the members 9 to 14:
//
//   1--3-----5-----7-----9-----11--13
//       \   / \   / \   / \   /
//     2--- 4-----6-----8-----10---12       members 15 to 19
//
// On the bottom chord it is upside down: the top chord has the members 9 to 13, the bottom chord 14 to 19.
struct SmallTruss {
    // Members get their numbers from the order of the additions: webs 1 to 8, then the top chord,
    // then the bottom one. The bearing chord starts at node 1 and gets six members; the other
    // starts at node 2 and gets five, and the counts have to agree with that.
    explicit SmallTruss(Chord bearing = Chord::top) {
        input.LeftEnd.IsTopChordBearing = input.RightEnd.IsTopChordBearing = bearing == Chord::top;
        model.NodeCount = 13;
        model.WebMemberCount = 8;
        model.TopChordMemberCount = bearing == Chord::top ? 6 : 5;
        model.BottomChordMemberCount = 11 - model.TopChordMemberCount;
        model.MemberCount = 19;
        for (int web = 1; web <= 8; ++web) model.MemberNodes.add({web + 2, web + 3});
        for (Chord chord : bothChords) {
            for (int node = chord == bearing ? 1 : 2; node <= 11; node += 2)
                model.MemberNodes.add({node, node + 2});
        }
        model.NodeDofTable.resize(13, {1, 1, 1});
        model.MemberKind.resize(19);
        // One entry for each of the 19 members: a table whose length differs from its count makes
        // the mesh invalid, even though no values are set here.
        for (auto* table : {&model.MemberModulus, &model.MemberArea, &model.MemberInertia,
                            &model.MemberLength, &model.MemberCos, &model.MemberSin}) {
            table->resize(19);
        }
        // Nodes 3 and 11 are where the first and last webs end, so each support has the web that a
        // valid mesh needs.
        model.SupportNodes[End::left].pin = 3;
        model.SupportNodes[End::right].pin = 11;
    }

    // A second bearing pin at node 5, with the virtual node 4 between the two.
    void doubleLeftPin() {
        model.SupportNodes[End::left].secondPin = 5;
        model.CentrePinTable[Segment::bottomLeft] = 4;
        model.NodeDofTable[4] = {virtualFreedom, virtualFreedom, virtualFreedom};
    }

    // Member 17 joins the nodes 6 and 8 on either side of the ridge node 7, so these two become
    // one pin. The numbers fit only the truss that bears on its top chord.
    void makeScissors() {
        input.Profile = TrussProfile::scissors;
        model.RidgeNode = 7;
        model.ScissorsApexMember = 17;
    }

    std::optional<int> atSupport(MemberGroup group, Chord chord, End end) const {
        return FindMemberAtSupport(model, input, group, chord, end);
    }

    TrussInput input;
    TrussModel model;
};

TEST(ModelQuestions, RefuseAModelThatDoesNotHoldTogether) {
    // Each entry breaks one rule. With one top chord member fewer the counts give 8 + 5 + 5 = 18
    // against 19, and no web reaches node 13, as they end at 11.
    const std::pair<const char*, std::function<void(TrussModel&)>> faults[] = {
        {"cleared", ClearMesh},
        {"counts", [](auto& model) { --model.TopChordMemberCount; }},
        {"a table of another mesh", [](auto& model) { model.MemberSin.add(0); }},
        {"no support", [](auto& model) { model.SupportNodes[End::left].pin = 0; }},
        {"no web at a support", [](auto& model) { model.SupportNodes[End::right].pin = 13; }},
        {"ridge at the left end", [](auto& model) { model.RidgeNode = 2; }},
        {"ridge at the right end", [](auto& model) { model.RidgeNode = 12; }},
    };
    for (const auto& [name, spoil] : faults) {
        // A new truss for each fault, because a failed test leaves the model without nodes.
        SmallTruss truss;
        truss.makeScissors();
        EXPECT_TRUE(keepMeshIfValid(truss.model, truss.input));
        spoil(truss.model);
        EXPECT_FALSE(keepMeshIfValid(truss.model, truss.input)) << name;
        EXPECT_EQ(truss.model.NodeCount, 0);
    }
}

TEST(ModelQuestions, FindTheMembersAtEndsAndSupports) {
    SmallTruss truss;
    EXPECT_EQ(ChordEndPanelPoint(truss.model, Segment::bottomLeft), 4);
    EXPECT_EQ(EndMemberNode(truss.model, 14), 11);
    EXPECT_EQ(EndMemberNode(truss.model, 13), std::nullopt);

    // Member 10 runs inward from pin 3 to node 5. On the bottom chord node 10 stands for pin 11,
    // and member 18 runs inward from there to node 8.
    EXPECT_EQ(truss.atSupport(MemberGroup::chord, Chord::top, End::left), 10);
    EXPECT_EQ(truss.atSupport(MemberGroup::chord, Chord::bottom, End::right), 18);
    EXPECT_EQ(truss.atSupport(MemberGroup::webs, Chord::top, End::right), 8);
    // Web 1 leads from node 4 back to pin 3, so the first one toward the middle is web 2.
    EXPECT_EQ(truss.atSupport(MemberGroup::webs, Chord::bottom, End::left), 2);
    // Node 5 is now the inner pin, so the answer moves on from member 10 to 11.
    truss.doubleLeftPin();
    EXPECT_EQ(truss.atSupport(MemberGroup::chord, Chord::top, End::left), 11);
    // Inward from a right support means to the left, and nothing lies left of node 1.
    truss.model.SupportNodes[End::right].pin = 1;
    EXPECT_EQ(truss.atSupport(MemberGroup::chord, Chord::top, End::right), std::nullopt);

    EXPECT_EQ(SmallTruss(Chord::bottom).atSupport(MemberGroup::chord, Chord::top, End::left), 10);
}

TEST(ModelQuestions, ListTheChordsWithoutTheirEnds) {
    SmallTruss truss;
    truss.makeScissors();
    truss.input.BearingClipRecords[End::right] = {.ClipID = 113, .Style = ClipStyle::flush};
    const ChordLists lists = ChordSegmentNodeLists(truss.model, truss.input);
    EXPECT_EQ(lists.Nodes[Chord::top], (Table<int>{3, 5, 7, 9, 11}));
    // The apex pair 6 and 8 appears once, as node 8.
    EXPECT_EQ(lists.Nodes[Chord::bottom], (Table<int>{4, 8, 10}));
    EXPECT_EQ(lists.Members[Chord::top][2], 10);
    // The last index is a place in the chord, not a member number: the top chord has six members,
    // and its end members are left out.
    EXPECT_EQ(lists.Members[Chord::top].last(), 5);
    EXPECT_EQ(lists.Members[Chord::bottom][4], 18);
    EXPECT_EQ(lists.EndMembers, (BySegment<int>{9, 15, 14, 19}));
    EXPECT_EQ(lists.FirstTopIndex, 1);
    // The flush clip at the right end takes node 11, the fifth pin, out of the range.
    EXPECT_EQ(lists.LastTopIndex, 4);

    truss.doubleLeftPin();
    EXPECT_EQ(bCheckBothEndNodes(truss.model, truss.input), (ByEnd<SupportPins>{SupportPins{1, 2}, {5, {}}}));
    // Each pin is looked up in the list of the chord that its own end bears on, so the right end
    // now asks the bottom chord for node 11.
    truss.input.RightEnd.IsTopChordBearing = false;
    EXPECT_EQ(bCheckBothEndNodes(truss.model, truss.input), std::nullopt);
}

TEST(ModelQuestions, CountPanelPointsAndPanelsAlongAChord) {
    SmallTruss truss;
    // The truss is captured by reference, so the same lambda also answers for the one assigned
    // further down.
    const auto number = [&](Chord chord, int node) {
        return PanelPointNumber(truss.model, truss.input, chord, node);
    };
    EXPECT_EQ(number(Chord::top, 1), std::nullopt);
    EXPECT_EQ(number(Chord::top, 11), 5);
    EXPECT_EQ(number(Chord::bottom, 10), 4);
    truss.doubleLeftPin();
    truss.makeScissors();
    EXPECT_EQ(number(Chord::top, 11), 5);
    // Node 4 is virtual and does not count, and 6 and 8 share the number 1; node 10 is therefore
    // pin 2 in the bridging row below.
    EXPECT_EQ(number(Chord::bottom, 8), 1);

    const BridgingState bridging{.NumberBridgingRows = 1, .BridgingRows = {{10, BridgingOffset::afterPin}}};
    EXPECT_EQ(BridgingPinTable(truss.model, truss.input, bridging),
              (Table<BridgingPin>{{2, BridgingOffset::afterPin, 10}}));

    EXPECT_EQ(PanelPosition(truss.model, 8), std::nullopt);
    EXPECT_EQ(PanelPosition(truss.model, 9), (PanelPlace{Chord::top, 0}));
    EXPECT_EQ(PanelPosition(truss.model, 17), (PanelPlace{Chord::bottom, std::nullopt}));
    // 18 - 15 gives 3, less 1 for the apex member that was passed.
    EXPECT_EQ(PanelPosition(truss.model, 18), (PanelPlace{Chord::bottom, 2}));

    truss = SmallTruss(Chord::bottom);
    EXPECT_EQ(number(Chord::top, 4), 1);
    EXPECT_EQ(number(Chord::bottom, 5), 2);
}

TEST(ModelQuestions, NameTheNodes) {
    TrussHost host;
    Services services(host);
    SmallTruss truss;
    truss.doubleLeftPin();
    truss.makeScissors();
    const auto name = [&](int node) { return NodeName(services.messages, truss.model, truss.input, node); };
    EXPECT_EQ(name(11), "Top Pin 05");
    // Node 4 is skipped, 6 is counted as 1 and 8 is passed over as the second apex node, which
    // leaves 2 for node 10.
    EXPECT_EQ(name(10), "Btm Pin 02");
    EXPECT_EQ(name(4), "Virtual Node: -4");
    EXPECT_EQ(name(8), "Chord End, Node: 8");
    EXPECT_EQ(name(12), "Chord End, Node: 12");
    EXPECT_TRUE(services.messages.waiting().empty());
    // Node 14 is beyond the 13 nodes, and this is the first call here that leaves a message.
    EXPECT_EQ(name(14), "GET_PIN_NUMBER_ERROR");
    EXPECT_EQ(services.messages.waiting().size(), 1u);

    truss = SmallTruss(Chord::bottom);
    EXPECT_EQ(name(3), "Btm Pin 01");
    ClearMesh(truss.model);
    EXPECT_EQ(name(3), "GET_PIN_NUMBER_ERROR");
}

}  // namespace
}  // namespace trelvapi
