#include "MeshCounts.h"

#include "Members.h"

namespace trelvapi {

namespace {

constexpr int chordEnds = 4;

int websBetweenSupports(const MeshContext& context, ByChord<int> mainPanels) {
    const TrussEndInput &left = context.input.LeftEnd, &right = context.input.RightEnd;
    const Chord chord = left.bearingChord();
    const int webs = 2 * (mainPanels[chord] + context.mesh.currentTemplate().panelCount(chord));
    if (chord != right.bearingChord()) return webs + 1 + (chord == Chord::bottom && left.VerticalWeb ? 2 : 0);
    return webs + (chord == Chord::bottom && left.VerticalWeb && right.VerticalWeb ? 4 : 0);
}

int cantileverPanels(const MeshContext& context, Chord chord, End end) {
    return context.mesh.cantilevers[EndChordToCode(chord, end)].panels();
}

}  // namespace

ByEnd<bool> CountNodes(const MeshContext& context, ByChord<int> mainPanels) {
    TrussModel& model = context.mesh.model;
    model.NodeCount = websBetweenSupports(context, mainPanels) + 1 + chordEnds;

    ByEnd<bool> patterns;
    for (End end : bothEnds) {
        const TrussEndInput& input = context.input[end];
        if (!input.EndIsCantilevered()) continue;
        if (matchedEnd(context.input.Matching) == end) {
            patterns[end] = context.mesh.request.FixedEndPanelSet[end];
            continue;
        }
        const int bearing = cantileverPanels(context, input.bearingChord(), end);
        const int across = cantileverPanels(context, other(input.bearingChord()), end);
        patterns[end] = across >= bearing;
        model.NodeCount += bearing + across + (patterns[end] ? 2 : 1) + (bearsOnTwoPins(input) ? 2 : 0);
    }
    model.LeftEndPatternFlag = patterns[End::left];
    resetRows(model.NodeCount, model.NodeX, model.NodeY, model.NodeDofTable);

    model.RidgeNode = 0;
    model.RidgeHinge = std::nullopt;
    model.RadiusRidgeShiftEnabled = model.RadiusRidgeShiftApplied = false;
    return patterns;
}

void CountMembers(const MeshContext& context, ByChord<int> mainPanels, ByEnd<bool> endPatterns) {
    int webs = websBetweenSupports(context, mainPanels);
    ByChord<int> members;
    members[context.input.LeftEnd.bearingChord()] = webs / 2 + 2;
    members[other(context.input.LeftEnd.bearingChord())] = (webs + 1) / 2 + 1;

    for (End end : bothEnds) {
        const TrussEndInput& input = context.input[end];
        if (!input.EndIsCantilevered()) continue;
        const Chord bearing = input.bearingChord();
        webs += 2 * cantileverPanels(context, bearing, end) + (endPatterns[end] ? 1 : 0);
        members[bearing] += cantileverPanels(context, bearing, end) + (bearsOnTwoPins(input) ? 1 : 0);
        members[other(bearing)] += cantileverPanels(context, other(bearing), end) + 1;
    }

    TrussModel& model = context.mesh.model;
    model.WebMemberCount = webs;
    model.TopChordMemberCount = members[Chord::top];
    model.BottomChordMemberCount = members[Chord::bottom];
    dimensionMembers(model);
}

bool bearsOnTwoPins(const TrussEndInput& cantileveredEnd) {
    return cantileveredEnd.IsTopChordBearing || cantileveredEnd.DoublePinFlag;
}

}  // namespace trelvapi
