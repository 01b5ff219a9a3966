/*
 * Looks for patterns of overload in a layout whose members have been designed or analysed, so that
 * a search can drop it early. One check counts overloaded pins and panels over both chords, using
 * ratios from the design tables. The other walks the middle of the top chord and compares
 * neighbours, using percentages from the analysis. Neither changes the run.
 */
#include "HopelessLayouts.h"

#include <algorithm>

#include "Accelerators.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

constexpr int mostMembersOfShortChord = 10;
constexpr int hopelessRun = 3;
constexpr double hopelessPanelShare = 0.4, hopelessPinShare = 0.35;

constexpr int endPanelsLeftOut = 3;
constexpr double slightOverload = 0.5, overloadByAddedLoad = 4;  // percentage points

// The count goes on from the top chord to the bottom chord.
struct OverloadCount {
    int examined = 0, pins = 0, panels = 0;
    int run = 1, longestRun = 0, lastOverloaded = 0;

    void add(int member, bool pinIsOverloaded, bool panelIsOverloaded) {
        ++examined;
        pins += pinIsOverloaded;
        if (!panelIsOverloaded) {
            longestRun = std::max(longestRun, std::exchange(run, 1));
            return;
        }
        ++panels;
        if (member == lastOverloaded + 1) ++run;
        lastOverloaded = member;
    }

    bool isHeavy() const {
        // Of 10 panels examined, 4 overloaded ones give 0.4 and are enough. Pins are divided by 2
        // less: 3 of 8 give 0.375, which is enough too. The test for more than 2 also keeps that
        // divisor above zero.
        return examined > 2 && (longestRun >= hopelessRun || 1.0 * panels / examined >= hopelessPanelShare ||
                                1.0 * pins / (examined - 2) >= hopelessPinShare);
    }
};

}  // namespace

bool CheckOverloadPercent(const DesignContext& context) {
    const TrussModel& model = context.run.mesh.model;
    const MemberDesignTables& tables = context.run.tables;
    if (!isOn(context.options, Accelerator::countOverloads) ||
        model.TopChordMemberCount <= mostMembersOfShortChord)
        return false;

    // The limit is kept in percent, while largestRatio() answers a plain ratio.
    const double limit = context.run.control.DesignCapacityLimit / 100;
    OverloadCount count;
    for (Chord chord : bothChords) {
        for (int member = model.firstMember(chord) + 1; member < model.lastMember(chord); ++member) {
            const auto [start, end] = model.MemberNodes[member];
            // Panels beyond the supports are left out. The loop bounds have already dropped the
            // first and last member of the chord.
            if (end < innerSupportNode(model, End::left)) continue;
            if (start >= innerSupportNode(model, End::right)) break;
            const ChordMemberRecord& panel = tables.ChordMemberDesign[member];
            count.add(member, tables.PanelPointDesign[start].largestRatio() > limit,
                      panel.largestRatio() > limit);
        }
        // Asked after each chord, so a bad top chord settles it without the bottom one.
        if (count.isHeavy()) return true;
    }
    return false;
}

bool hasCombinedBendingOverload(const DesignContext& context) {
    const DesignRun& run = context.run;
    const int first = run.analysed.index.BearingMember[End::left] + endPanelsLeftOut;
    const int last = run.analysed.index.BearingMember[End::right] - endPanelsLeftOut;
    if (context.job.input.FixedPin || !isOn(context.options, Accelerator::logBending) || first >= last)
        return false;

    const double limit = run.control.DesignCapacityLimit;
    // Without loads in this group the allowance equals the threshold of an overload. The first
    // overload then ends the walk with false, so only a truss with such loads can get true.
    const double allowance =
        run.analysed.loadList.Groups[1].Loads.empty() ? slightOverload : overloadByAddedLoad;
    std::array<bool, 2> overloadedBefore{};  // the pin, and the panel
    for (int member = first; member <= last; ++member) {
        const int node = run.mesh.model.MemberNodes[member].start;
        const std::array percents{std::max(run.use.PinPercent[node], run.use.PinBearingPercent[node]),
                                  run.use.PanelPercent[member]};
        for (std::size_t part = 0; part < percents.size(); ++part) {
            const bool isOverloaded = percents[part] > limit + slightOverload;
            // This test must come before the next one. With a limit of 100 and added loads, 102
            // followed by 105 is true, but 105 after a sound neighbour is false. Pins are compared
            // with pins, and panels with panels.
            if (isOverloaded && overloadedBefore[part]) return true;
            if (percents[part] > limit + allowance) return false;
            overloadedBefore[part] = isOverloaded;
        }
    }
    return false;
}

}  // namespace trelvapi
