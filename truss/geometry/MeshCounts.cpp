/*
 * Derives the sizes of a mesh from its panel counts. Both counts start from the same number of
 * webs between the supports and then add the cantilevers. CountNodes has to run first, since the
 * end patterns that it answers with are an input of CountMembers. Each also resizes its tables,
 * which discards the mesh before.
 */
#include "MeshCounts.h"

#include "Members.h"

namespace trelvapi {

namespace {

constexpr int chordEnds = 4;

int websBetweenSupports(const TrussInput& input, const MeshRecords& mesh, ByChord<int> mainPanels) {
    const TrussEndInput &left = input.LeftEnd, &right = input.RightEnd;
    const Chord chord = left.bearingChord();
    // Two webs for each panel: 8 main and 2 template panels give 20 webs. If the ends bear on
    // different chords, one more web is needed to end on the other chord, which makes 21.
    const int webs = 2 * (mainPanels[chord] + mesh.currentTemplate().panelCount(chord));
    if (chord != right.bearingChord()) return webs + 1 + (chord == Chord::bottom && left.VerticalWeb ? 2 : 0);
    return webs + (chord == Chord::bottom && left.VerticalWeb && right.VerticalWeb ? 4 : 0);
}

int cantileverPanels(const CantileverRuns& cantilevers, Chord chord, End end) {
    return cantilevers[EndChordToCode(chord, end)].panels();
}

}  // namespace

ByEnd<bool> CountNodes(const TrussInput& input, MeshRecords& mesh, ByChord<int> mainPanels) {
    TrussModel& model = mesh.model;
    // A zigzag of 20 webs touches 21 pins, and with the four chord ends that makes 25 nodes.
    model.NodeCount = websBetweenSupports(input, mesh, mainPanels) + 1 + chordEnds;

    ByEnd<bool> patterns;
    for (End end : bothEnds) {
        const TrussEndInput& support = input[end];
        if (!support.EndIsCantilevered()) continue;
        // A matched end takes its pattern from the request, and adds nothing to NodeCount here.
        if (matchedEnd(input.Matching) == end) {
            patterns[end] = mesh.request.FixedEndPanelSet[end];
            continue;
        }
        const int bearing = cantileverPanels(mesh.cantilevers, support.bearingChord(), end);
        const int across = cantileverPanels(mesh.cantilevers, other(support.bearingChord()), end);
        // With 2 panels on each chord the outermost pin is across from the bearing, and the end
        // adds 2 + 2 + 2 = 6 nodes, or 8 on two pins. With only 1 across it adds 2 + 1 + 1 = 4.
        patterns[end] = across >= bearing;
        model.NodeCount += bearing + across + (patterns[end] ? 2 : 1) + (bearsOnTwoPins(support) ? 2 : 0);
    }
    model.LeftEndPatternFlag = patterns[End::left];
    resetRows(model.NodeCount, model.NodeX, model.NodeY, model.NodeDofTable);

    model.RidgeNode = 0;
    model.RidgeHinge = std::nullopt;
    model.RadiusRidgeShiftEnabled = model.RadiusRidgeShiftApplied = false;
    return patterns;
}

void CountMembers(const TrussInput& input, MeshRecords& mesh, ByChord<int> mainPanels,
                  ByEnd<bool> endPatterns) {
    int webs = websBetweenSupports(input, mesh, mainPanels);
    ByChord<int> members;
    // 20 webs give 12 members on the chord that bears at the left and 11 on the other. With 21
    // webs both get 12, as the divisions round differently.
    members[input.LeftEnd.bearingChord()] = webs / 2 + 2;
    members[other(input.LeftEnd.bearingChord())] = (webs + 1) / 2 + 1;

    for (End end : bothEnds) {
        const TrussEndInput& support = input[end];
        if (!support.EndIsCantilevered()) continue;
        const Chord bearing = support.bearingChord();
        webs += 2 * cantileverPanels(mesh.cantilevers, bearing, end) + (endPatterns[end] ? 1 : 0);
        members[bearing] +=
            cantileverPanels(mesh.cantilevers, bearing, end) + (bearsOnTwoPins(support) ? 1 : 0);
        members[other(bearing)] += cantileverPanels(mesh.cantilevers, other(bearing), end) + 1;
    }

    TrussModel& model = mesh.model;
    model.WebMemberCount = webs;
    model.TopChordMemberCount = members[Chord::top];
    model.BottomChordMemberCount = members[Chord::bottom];
    // Must follow the three counts, from which it takes the size of the tables.
    dimensionMembers(model);
}

bool bearsOnTwoPins(const TrussEndInput& cantileveredEnd) {
    return cantileveredEnd.IsTopChordBearing || cantileveredEnd.DoublePinFlag;
}

}  // namespace trelvapi
