/*
 * Takes a finished mesh of the mirrored truss and writes it into the context as a mesh of the
 * truss itself. Values held by end or by segment are exchanged first, along with the request,
 * bearings and cantilevers. TurnedModel then copies the model and renumbers its nodes, supports,
 * ridge and panels from the other end. Members are not turned but dimensioned and built anew from
 * the turned nodes, so they come last. The web pattern of each end must be known before the model
 * is built, because the model takes its left pattern flag from there.
 */
#include "TurnedLayout.h"

#include <cmath>

#include "Members.h"
#include "NodeCoordinates.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

BearingState turnedRound(BearingState bearings) {
    // The qualified name reaches the templates of the header, which this function's own name hides
    // here.
    const auto turn = [](auto&... values) { ((values = trelvapi::turnedRound(values)), ...); };
    turn(bearings.BearingOffset, bearings.DoublePinSpacing, bearings.BearingDepth, bearings.BearingPinDepth,
         bearings.FixedStarterAngle, bearings.ClipCapacity, bearings.InboardClipCapacity);
    if (bearings.SavedCantileverLength) turn(*bearings.SavedCantileverLength);
    // These limits are held by web slot and not by end, so the whole row is reversed instead of a
    // pair being exchanged.
    std::ranges::reverse(bearings.StarterWebAngleLimit);
    return bearings;
}

// Whether the webs of a cantilever begin one node further in.
ByEnd<bool> endPatterns(const TrussModel& model) {
    // A web pattern is ordinary when the first and last webs meet the third node from their ends;
    // any other node sets the flag.
    return {model.MemberNodes[1].start != nodeFromEnd(model, End::left, 3),
            model.MemberNodes[model.WebMemberCount].end != nodeFromEnd(model, End::right, 3)};
}

// The nodes and supports of a mesh, numbered and measured from the other end.
class TurnedModel {
public:
    // The source must be a different model from the context's. The turning reads it while the
    // other is being overwritten.
    TurnedModel(const MeshContext& context, const TrussModel& from)
        : context(context), from(from), model(context.mesh.model) {}

    void build() {
        // The full copy carries over whatever reads the same from both ends; the steps below
        // replace the rest.
        model = from;
        model.LeftEndPatternFlag = context.mesh.webAngles.EndWebMode[End::left];
        turnNodes(model.NodeX, model.NodeY);
        turnNodes(model.SavedNodeX, model.SavedNodeY);
        turnSupports();
        turnRidge();
        turnPanels();
        NumberDegreesOfFreedom(model);
    }

private:
    // Of 25 nodes, 1 becomes 25 and 6 becomes 20. Applying it twice gives the first number back.
    int numbered(int node) const { return from.NodeCount + 1 - node; }
    std::optional<int> numbered(std::optional<int> node) const {
        return node ? std::optional(numbered(*node)) : std::nullopt;
    }

    // Node 1 is the origin of x, and the left end of the top chord that of y.
    void turnNodes(Table<double>& xs, Table<double>& ys) const {
        std::ranges::reverse(xs);
        std::ranges::reverse(ys);
        // Both are copied before the loops, which overwrite the entries they come from. Places 0,
        // 10, 25 are reversed to 25, 10, 0, and taking each from 25 gives 0, 15, 25.
        const double origin = xs[1], height = ys[firstNode(context.input, Chord::top)];
        for (double& x : xs) x = origin - x;
        for (double& y : ys) y -= height;
    }

    void turnSupports() {
        for (const End end : bothEnds) {
            const auto [pin, secondPin] = from.SupportNodes[other(end)];
            // The pair also changes its order, to keep the lower number first: of 25 nodes, pins 5
            // and 7 become 19 and 21. A single pin is simply renumbered.
            model.SupportNodes[end] = {numbered(secondPin.value_or(pin)),
                                       secondPin ? std::optional(numbered(pin)) : std::nullopt};
        }
        model.CentrePinTable = turnedRound(from.CentrePinTable);
        for (std::optional<int>& node : model.CentrePinTable) node = numbered(node);
    }

    void turnRidge() {
        // Zero means that there is no ridge node and must stay zero; renumbered, it would become
        // one more than the node count.
        if (from.RidgeNode != 0) model.RidgeNode = numbered(from.RidgeNode);
        model.RidgeHinge = numbered(from.RidgeHinge);
    }

    // Main panels count along the chord that bears at the left end.
    void turnPanels() {
        const Chord bearing = context.input.LeftEnd.bearingChord();
        const double between = context.chords.ChordSlopeDifferenceCos[End::left];
        // The source counted its panels along the chord bearing at its own left, which is this
        // truss's right. If the chords differ, the length is carried over by the cosine between
        // them: at 0.98, a panel of 28 becomes 27.44 along the bottom or 28.57 along the top.
        if (bearing != context.input.RightEnd.bearingChord())
            model.MainPanelLength *= bearing == Chord::bottom ? between : 1 / between;
        model.ChordEndOffset = turnedRound(from.ChordEndOffset);
        model.EndPanelLength = turnedRound(from.EndPanelLength);
        model.EndPanelOutOfRange = turnedRound(from.EndPanelOutOfRange);
    }

    const MeshContext& context;
    const TrussModel& from;
    TrussModel& model;
};

}  // namespace

std::optional<MeshObstacle> takeTurnedLayout(const MeshContext& context, const MeshRecords& turned,
                                             const ChordGeometry& turnedChords) {
    ChordGeometry& chords = context.chords;
    chords.DesignSpan = turnedChords.DesignSpan;
    for (const auto lengths : {&ChordGeometry::ChordCutoff, &ChordGeometry::ChordCutoffLength,
                               &ChordGeometry::ChordCutoffMaximum, &ChordGeometry::CantileverChordExtension})
        chords.*lengths = turnedRound(turnedChords.*lengths);

    MeshRecords& mesh = context.mesh;
    mesh.request = turned.request;
    // Has to follow the copy of the request, which brings the source's template with it.
    mesh.request.CurrentTemplate = noTemplate;
    mesh.request.CutoffIncrease = turnedRound(turned.request.CutoffIncrease);
    mesh.request.CamberEndShift = turnedRound(turned.request.CamberEndShift);
    mesh.bearings = turnedRound(turned.bearings);
    mesh.cantilevers = turnedRound(turned.cantilevers);
    // Cleared as a whole before the patterns are set below; afterwards it would wipe them out.
    mesh.webAngles = {};
    mesh.obstacle = turned.obstacle;
    mesh.webAngles.EndWebMode = turnedRound(endPatterns(turned.model));

    TurnedModel(context, turned.model).build();
    dimensionMembers(mesh.model);
    return unless(buildMembers(context.services, context.input, context.properties, mesh.model),
                  MeshObstacle::starterWeb);
}

}  // namespace trelvapi
