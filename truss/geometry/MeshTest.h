// What the tests of the mesh share.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "MeshQuestions.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {

constexpr double thousandth = 0.001;
constexpr EndShape onBottomChord{.bearing = Chord::bottom};
constexpr EndShape withVerticalWeb{.bearing = Chord::bottom, .verticalWeb = true};
constexpr EndShape topCantilever{.cantilever = 36};
constexpr EndShape bottomCantilever{.bearing = Chord::bottom, .cantilever = 36};
constexpr EndShape onTwoPins{.bearing = Chord::bottom, .cantilever = 36, .doublePins = true};

struct NodeAt {
    int node;
    double x, y;
};

// A test begins with Truss A, meshed.
struct MeshTest : testing::Test, MeshedTruss {
    // The base class is built first, so the references below bind to records that already exist,
    // and a test that changes input or chords changes what the next mesh reads.
    MeshTest() : MeshedTruss(Fixture::trussA) {}

    TrussInput& input = records.input;
    ChordGeometry& chords = records.chords;

    // Starts a new run for the shape before meshing; the answer is that of remesh().
    bool meshes(const TrussShape& shape) {
        beginRun(shape);
        return remesh();
    }

    void expectNodes(const std::vector<NodeAt>& nodes) const {
        for (const auto& [node, x, y] : nodes) {
            EXPECT_NEAR(model.NodeX[node], x, thousandth) << "node " << node;
            EXPECT_NEAR(model.NodeY[node], y, thousandth) << "node " << node;
        }
    }

    // What holds for every mesh, whatever its shape.
    void expectClosed() const {
        // This assertion leaves only this function when it fails, which keeps the checks below
        // from reading an invalid model; the calling test goes on.
        ASSERT_TRUE(IsMeshValid(model, input));
        EXPECT_NEAR(LayoutDesignSpan(model, input, mesh.bearings), input.ClearSpan, thousandth);
        // Node 1 is the origin from which all horizontal positions are measured.
        EXPECT_NEAR(model.NodeX[1], 0, thousandth);
        for (End end : bothEnds) expectEndInPlace(end);
        expectEveryNodeInItsChord();
        expectMembersToFitTheirNodes();
    }

private:
    void expectEndInPlace(End end) const {
        const int pin = innerSupportNode(model, end);
        EXPECT_EQ(isTopChord(input, pin), input[end].IsTopChordBearing);
        if (input[end].VerticalWeb) {
            // The next pin inward is on the other chord, and a vertical web puts it at the same x
            // as the bearing pin.
            EXPECT_NEAR(model.NodeX[pin + inward(end)], model.NodeX[pin], thousandth) << "vertical web";
        }
        if (!input[end].EndIsCantilevered()) return;
        for (Chord chord : bothChords) {
            // The sign of inward() makes the distance positive at both ends: a left pin at 36 with
            // the chord end at 0 gives 36, and so does a right pin at 264 with the chord end at
            // 300.
            const double beyond =
                inward(end) * (model.NodeX[pin] - model.NodeX[chordEndNode(model, input, chord, end)]);
            EXPECT_NEAR(beyond, chords.CantileverChordExtension[EndChordToCode(chord, end)], thousandth)
                << "cantilever";
        }
    }

    // The chords run from end to end, and the webs join all their pins in one zigzag.
    void expectEveryNodeInItsChord() const {
        for (int node = 1; node <= model.NodeCount; ++node) {
            const bool isPin = !model.isVirtualNode(node);
            // A virtual node has a number but must carry no members, neither chord nor web.
            const auto& [panelBefore, panelAfter] = model.NodeChordMembers[node];
            // Nodes 1 and 2 each begin a chord, so nothing comes before them; the last two nodes
            // each end one, so nothing follows them.
            EXPECT_EQ(panelBefore.has_value(), isPin && node > 2) << "node " << node;
            EXPECT_EQ(panelAfter.has_value(), isPin && node < model.NodeCount - 1) << "node " << node;
            // The two outermost nodes at each end belong to chord pieces only. With 29 nodes, webs
            // may meet at 3 to 27.
            EXPECT_EQ(model.NodeWebMembers[node] != MembersAtNode{},
                      isPin && node > 2 && node < model.NodeCount - 1)
                << "node " << node;
        }
    }

    void expectMembersToFitTheirNodes() const {
        for (int member = 1; member <= model.MemberCount; ++member) {
            const auto [start, end] = model.MemberNodes[member];
            const double length = model.MemberLength[member];
            // The projections are signed from start node to end node, so swapped nodes or a wrong
            // sign in the cosine or sine fail here.
            EXPECT_NEAR(length * model.MemberCos[member], model.NodeX[end] - model.NodeX[start], thousandth)
                << "member " << member;
            EXPECT_NEAR(length * model.MemberSin[member], model.NodeY[end] - model.NodeY[start], thousandth)
                << "member " << member;
            // The projections alone could hide a wrong length: between nodes 3 across and 4 up, a
            // length of 10 with 0.3 and 0.4 passes both, and only the distance of 5 exposes it.
            EXPECT_NEAR(length, NodeDistance(model, start, end), thousandth) << "member " << member;
        }
    }
};

}  // namespace trelvapi
