/*
 * Compares panel lengths with the limits of the series and the clips at successive stages of a
 * mesh, and returns an obstacle or nothing. CheckPanelLengthLimits needs only computed lengths,
 * CheckEndPanelLengths and followStarterWebs measure between placed pins, and
 * CheckChordPanelLengths reads the lengths of finished members. The model is only read; what
 * followStarterWebs remembers lies in the caller's angles.
 */
#include "PanelLengthChecks.h"

#include <algorithm>
#include <cmath>

#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

bool specialPanelsFit(const MeshRecords& mesh, const PanelSizeLimits& sizes) {
    const auto fits = [&](double length) {
        return length >= sizes.MinimumSpecialPanelSize && length <= sizes.MaxTopPanelLength;
    };
    for (const Table<double>& panels : mesh.currentTemplate().TemplatePanelLengths) {
        if (!std::ranges::all_of(panels, fits)) return false;
    }
    // Zero or less means that there is no such end panel. The template's panels above have no such
    // exemption.
    return std::ranges::all_of(mesh.model.EndPanelLength,
                               [&](double length) { return length <= 0 || fits(length); });
}

bool bearingPanelsFit(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords,
                      End end) {
    const BearingClipRecord& clip = input.BearingClipRecords[end];
    const double firstPanel = NodeDistance(model, nodeFromEnd(model, end, 3), nodeFromEnd(model, end, 5));
    if (clip.Style == ClipStyle::flush) return firstPanel >= input.ClipDesignRecords[end].MinBrgPanelLength;

    const double shortest = clip.Style == ClipStyle::notSet ? 0 : clip.MinBrgPanelLength;
    if (chords.CantileverChordExtension[EndChordToCode(Chord::top, end)] == 0) return firstPanel >= shortest;
    if (!input[end].IsTopChordBearing) return true;

    // A top chord cantilever rests on two pins, with the centre pin between them on the other
    // chord. If that is node 8, the bearing pins are 7 and 9, and the panels outside them are
    // measured, 5 to 7 and 9 to 11. Without a centre pin the end fails.
    const std::optional<int> across = model.CentrePinTable[EndChordToCode(Chord::bottom, end)];
    return across && NodeDistance(model, *across - 3, *across - 1) >= shortest &&
           NodeDistance(model, *across + 1, *across + 3) >= shortest;
}

bool standsOnPedestal(const TrussInput& input, const ChordGeometry& chords, End end) {
    return input.BearingClipRecords[end].Style == ClipStyle::pedestal && input[end].IsTopChordBearing &&
           chords.CantileverChordExtension[EndChordToCode(Chord::top, end)] == 0;
}

double firstWebAngle(const TrussModel& model, End end) {
    const int head = nodeFromEnd(model, end, 3), foot = nodeFromEnd(model, end, 4);
    // Counts from the vertical, in radians: 13.925 across and 14.5 down give 0.765, about 43.8
    // degrees.
    return std::atan2(std::abs(model.NodeX[foot] - model.NodeX[head]),
                      std::abs(model.NodeY[foot] - model.NodeY[head]));
}

}  // namespace

std::optional<MeshObstacle> CheckPanelLengthLimits(const MeshRecords& mesh, const PanelSizeLimits& sizes) {
    const double length = mesh.model.MainPanelLength;
    const bool mainFits = length >= sizes.MinimumMainPanelSize && length <= sizes.MaxTopPanelLength;
    return unless(mainFits && (mesh.request.CurrentTemplate == 0 || specialPanelsFit(mesh, sizes)),
                  MeshObstacle::mainPanelLength);
}

std::optional<MeshObstacle> CheckEndPanelLengths(const TrussModel& model, const TrussInput& input,
                                                 const ChordGeometry& chords) {
    const auto fit = [&](End end) { return bearingPanelsFit(model, input, chords, end); };
    return unless(std::ranges::all_of(bothEnds, fit), MeshObstacle::bearingPanel);
}

bool followStarterWebs(const TrussModel& model, const TrussInput& input, const ChordGeometry& chords,
                       ByEnd<double>& starterWebAngles) {
    constexpr double settledAngle = 0.00001;  // radians
    bool haveMoved = false;
    for (End end : bothEnds) {
        if (!standsOnPedestal(input, chords, end)) continue;
        const double angle = firstWebAngle(model, end);
        // A small change is not stored, so slow drift adds up against the last stored angle until
        // it counts. The loop goes on after a move, as both angles must be brought up to date.
        if (std::abs(angle - starterWebAngles[end]) <= settledAngle) continue;
        starterWebAngles[end] = angle;
        haveMoved = true;
    }
    return haveMoved;
}

std::optional<MeshObstacle> CheckChordPanelLengths(const TrussModel& model, const PanelSizeLimits& sizes) {
    return unless(longestPanel(model, Chord::top) <= sizes.MaxTopPanelLength &&
                      longestPanel(model, Chord::bottom) <= sizes.MaxBottomPanelLength,
                  MeshObstacle::ridgePanelLength);
}

double longestPanel(const TrussModel& model, Chord chord) {
    double longest = 0;
    // Leaves out the first and the last member, the pieces beyond the end pins: of a top chord
    // from 25 to 38 it looks at 26 to 37.
    for (int member = model.firstMember(chord) + 1; member < model.lastMember(chord); ++member) {
        longest = std::max(longest, model.MemberLength[member]);
    }
    return longest;
}

}  // namespace trelvapi
