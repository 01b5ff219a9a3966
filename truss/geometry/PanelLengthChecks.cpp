#include "PanelLengthChecks.h"

#include <algorithm>
#include <cmath>

#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

bool specialPanelsFit(const MeshContext& context) {
    const PanelSizeLimits& sizes = context.properties.PanelSizes;
    const auto fits = [&](double length) {
        return length >= sizes.MinimumSpecialPanelSize && length <= sizes.MaxTopPanelLength;
    };
    for (const Table<double>& panels : context.mesh.currentTemplate().TemplatePanelLengths) {
        if (!std::ranges::all_of(panels, fits)) return false;
    }
    return std::ranges::all_of(context.mesh.model.EndPanelLength,
                               [&](double length) { return length <= 0 || fits(length); });
}

bool bearingPanelsFit(const MeshContext& context, End end) {
    const TrussModel& model = context.mesh.model;
    const BearingClipRecord& clip = context.input.BearingClipRecords[end];
    const double firstPanel = NodeDistance(model, nodeFromEnd(model, end, 3), nodeFromEnd(model, end, 5));
    if (clip.Style == ClipStyle::flush)
        return firstPanel >= context.input.ClipDesignRecords[end].MinBrgPanelLength;

    const double shortest = clip.Style == ClipStyle::notSet ? 0 : clip.MinBrgPanelLength;
    if (context.chords.CantileverChordExtension[EndChordToCode(Chord::top, end)] == 0)
        return firstPanel >= shortest;
    if (!context.input[end].IsTopChordBearing) return true;

    const std::optional<int> across = model.CentrePinTable[EndChordToCode(Chord::bottom, end)];
    return across && NodeDistance(model, *across - 3, *across - 1) >= shortest &&
           NodeDistance(model, *across + 1, *across + 3) >= shortest;
}

bool standsOnPedestal(const MeshContext& context, End end) {
    return context.input.BearingClipRecords[end].Style == ClipStyle::pedestal &&
           context.input[end].IsTopChordBearing &&
           context.chords.CantileverChordExtension[EndChordToCode(Chord::top, end)] == 0;
}

double firstWebAngle(const TrussModel& model, End end) {
    const int head = nodeFromEnd(model, end, 3), foot = nodeFromEnd(model, end, 4);
    return std::atan2(std::abs(model.NodeX[foot] - model.NodeX[head]),
                      std::abs(model.NodeY[foot] - model.NodeY[head]));
}

}  // namespace

void CheckPanelLengthLimits(const MeshContext& context) {
    TrussModel& model = context.mesh.model;
    const PanelSizeLimits& sizes = context.properties.PanelSizes;
    const bool mainFits = model.MainPanelLength >= sizes.MinimumMainPanelSize &&
                          model.MainPanelLength <= sizes.MaxTopPanelLength;
    model.MeshFailed = !mainFits || (context.mesh.request.CurrentTemplate > 0 && !specialPanelsFit(context));
}

bool CheckEndPanelLengths(const MeshContext& context, ByEnd<double>& starterWebAngles) {
    constexpr double settledAngle = 0.00001;  // radians
    bool changed = false;
    for (End end : bothEnds) {
        if (!bearingPanelsFit(context, end)) {
            context.mesh.model.MeshFailed = true;
            break;
        }
        if (!standsOnPedestal(context, end)) continue;
        const double angle = firstWebAngle(context.mesh.model, end);
        if (std::abs(angle - starterWebAngles[end]) <= settledAngle) continue;
        starterWebAngles[end] = angle;
        changed = true;
    }
    return changed;
}

void CheckChordPanelLengths(const MeshContext& context) {
    TrussModel& model = context.mesh.model;
    const PanelSizeLimits& sizes = context.properties.PanelSizes;
    model.MeshFailed =
        !context.mesh.request.PinProbe && (longestPanel(model, Chord::top) > sizes.MaxTopPanelLength ||
                                           longestPanel(model, Chord::bottom) > sizes.MaxBottomPanelLength);
}

double longestPanel(const TrussModel& model, Chord chord) {
    double longest = 0;
    for (int member = model.firstMember(chord) + 1; member < model.lastMember(chord); ++member) {
        longest = std::max(longest, model.MemberLength[member]);
    }
    return longest;
}

}  // namespace trelvapi
