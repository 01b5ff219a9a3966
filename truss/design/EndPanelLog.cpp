/*
 * Learns from overloaded pins how long the first three panels at each end may still be. After a
 * trial has been set up, LogOverloadedEndPanels measures its end panels and tightens `longest`
 * across from the pins that failed. forbids then turns down a mesh with a longer panel, and the
 * count of failures feeds TemplateLoopLimit. All this lives in the object, so the trials of one
 * search must share it.
 */
#include "EndPanelLog.h"

#include <algorithm>
#include <cmath>

#include "Accelerators.h"
#include "platform/Numbers.h"

namespace trelvapi {
namespace {

constexpr int mostFailures = 25;

// Inches
constexpr double alikePanels = 4;
constexpr double shortening = 0.25;
constexpr double rangeKept = 7, leastRangeOfLimit = 4;  // above the shortest end panel
constexpr double slack = 0.1;

// The node across from the middle of a panel.
int nodeAt(const DesignContext& context, End end, int position) {
    // Position 0 is the outer node of the bearing member; each further position is one node
    // towards midspan.
    const TrussModel& model = context.run.mesh.model;
    const int member = SetEndConditions(model, context.job.input, context.job.chords).BearingMember[end];
    const MemberEnds nodes = model.MemberNodes[member];
    return (end == End::left ? nodes.start : nodes.end) + position * inward(end);
}

}  // namespace

EndPanelLog::EndPanelLog(ByEnd<double> limits) {
    for (End end : bothEnds) longest[end].entries.fill(limits[end]);
}

EndPanelLog::ByPosition EndPanelLog::endPanels(const DesignContext& context, End end) {
    const Table<double>& x = context.run.mesh.model.NodeX;
    ByPosition lengths;
    int node = nodeAt(context, end, 0);
    for (double& length : lengths) {
        node += inward(end);
        // The neighbours of a node lie on the other chord, so their distance is the panel across
        // from it: nodes at 30 and 54 give 24. Node numbers rise from left to right, which keeps
        // this positive at both ends.
        length = x[node + 1] - x[node - 1];
    }
    return lengths;
}

bool EndPanelLog::forbids(const DesignContext& context) const {
    if (!isOn(context.options, Accelerator::logEndPanels)) return false;
    return std::ranges::any_of(bothEnds, [&](End end) {
        // One panel that is too long at either end is enough; a length equal to its limit is
        // allowed.
        return !std::ranges::equal(endPanels(context, end), longest[end], std::less_equal{});
    });
}

void EndPanelLog::LogOverloadedEndPanels(const DesignContext& context) {
    if (!isOn(context.options, Accelerator::logEndPanels)) return;
    for (End end : bothEnds) {
        logEnd(context, end);
        double& limit = context.run.mesh.ends.EndPanelLengthLimit[end];
        const double logged = std::min(longest[end][1], longest[end][2]);
        // Small gains within the slack are ignored, and the limit must stay clear of the smallest
        // special panel. With a limit of 30, a logged 26.5 and a smallest panel of 20, 26.5 lies
        // above 24 and becomes the limit.
        if (limit - slack > logged &&
            logged > context.run.properties.PanelSizes.MinimumSpecialPanelSize + leastRangeOfLimit) {
            limit = platform::roundEven(logged, 1);
        }
    }
}

void EndPanelLog::logEnd(const DesignContext& context, End end) {
    const MeshRecords& mesh = context.run.mesh;
    const double limit = context.run.control.OverloadCapacityLimit / 100;
    const double least = mesh.ends.MinimumEndPanelLength[end] + rangeKept;
    const ByPosition lengths = endPanels(context, end);
    const bool hasTopPanel = mesh.currentTemplate().TemplatePanelCounts(EndChordToCode(Chord::top, end)) > 0;

    for (int position = 1; position <= 3; ++position) {
        const PanelPointRecord& pin = context.run.tables.PanelPointDesign[nodeAt(context, end, position)];
        const bool splits = pin.ParallelGrainRatio >= limit;
        const bool crushes = pin.CrossGrainRatio >= limit || pin.PinBearingRatio >= limit;
        // Counted before the tests of length, so a failure adds up even when it tightens nothing.
        if (position == 2 && crushes && !splits && hasTopPanel) ++EndPanelFailures[end];

        // Panels 1 and 3 are on the same chord. When they differ by 4 or more, the overload is not
        // put down to the panel's length.
        const bool isToBlame = (splits || crushes) && std::abs(lengths[1] - lengths[3]) < alikePanels;
        if (!isToBlame || lengths[position] >= longest[end][position]) continue;
        const double shorter = std::max(lengths[position] - shortening, least);
        // A panel of 30 with a least length of 24 gives 29.75. One of 24.2 stops at 24, and there
        // a main panel length of 22 takes its place.
        longest[end][position] =
            shorter < least + slack ? std::min(shorter, mesh.model.MainPanelLength) : shorter;
    }
}

double EndPanelLog::shortest(End end) const {
    return std::ranges::min(longest[end]);
}

bool EndPanelLog::TemplateLoopLimit(const LayoutTemplate& layout) const {
    return std::ranges::any_of(bothEnds, [&](End end) {
        // Reached with the 26th failure at an end, and only for templates with at most one top
        // panel there.
        return layout.TemplatePanelCounts(EndChordToCode(Chord::top, end)) <= 1 &&
               EndPanelFailures[end] > mostFailures;
    });
}

}  // namespace trelvapi
