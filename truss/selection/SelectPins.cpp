/*
 * Turns the ratios in the design tables into percentages and lets the pins at the chord ends
 * override those of their nodes. The end pins are designed and checked first, then the percentages
 * are taken from the tables, and the end pins are folded in last, as each is compared with the
 * percentage of its node. Folding in also writes back to the tables, so ratios and percentages
 * both show the end pin.
 */
#include "SelectPins.h"

#include <algorithm>

#include "ChordNodes.h"
#include "SelectWebs.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/checks/EndPins.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

constexpr double negligiblePercent = 0.05;
constexpr double cutoffStep = 1;  // inches

double percentOf(double ratio) {
    return std::clamp(100 * ratio, 0.0, largestPercent);
}

// The percentages are replaced, while the ratios in the tables can only rise. A pin without a
// governing case is filed under case 0.
void replaceNodeValues(const EndPin& pin, double percent, MemberDesignTables& tables, LayoutUse& use) {
    const int node = pin.PinNode;
    use.PinBearingPercent[node] = percent;
    use.ParallelGrainPercent[node] = 100 * pin.EndSplitRatio;

    tables.PinParallelForceCase[node] = pin.GoverningCase.value_or(0);
    tables.PinBearingCase[node][tables.NodePinZone[node]] = pin.GoverningCase.value_or(0);
    PanelPointRecord& record = tables.PanelPointDesign[node];
    record.PinBearingRatio = std::max(record.PinBearingRatio, percent / 100);
    record.ParallelGrainRatio = std::max(record.ParallelGrainRatio, pin.EndSplitRatio);
}

std::string cutoffWarning(const std::string& chordEnd, double percent) {
    return chordEnd + " cutoff is too short due to load. - " + platform::format(percent, "#000.0") +
           "% - INCREASE CUTOFF LENGTH, IF POSSIBLE.";
}

}  // namespace

LayoutUse percentagesOf(const TrussModel& model, const MemberDesignTables& tables) {
    LayoutUse use;
    // Rows are made for all nodes, but the loop below fills in those of the chord pins; the rest
    // keep their reset values.
    resetRows(model.NodeCount, use.PinPercent, use.PinBearingPercent, use.CrossGrainPercent,
              use.ParallelGrainPercent, use.PinNote);
    // The bounds are member numbers, so a panel is looked up by its member and not by its place in
    // the chord.
    use.PanelPercent = Table<double>::withBounds(model.firstMember(Chord::top), model.MemberCount);

    for (const WebDesign& web : tables.Webs) use.WebPercent.add(percentOf(governingRatio(web)));
    for (Chord chord : bothChords) {
        for (int node : chordPins(model, chord)) {
            const PanelPointRecord& pin = tables.PanelPointDesign[node];
            use.PinPercent[node] = percentOf(pin.sectionRatio());
            use.PinBearingPercent[node] = percentOf(pin.PinBearingRatio);
            use.CrossGrainPercent[node] = percentOf(pin.CrossGrainRatio);
            use.ParallelGrainPercent[node] = percentOf(pin.ParallelGrainRatio);
        }
        // Leaves out the first and the last member of the chord, its end pieces, which keep the
        // default percentage.
        for (int member = model.firstMember(chord) + 1; member < model.lastMember(chord); ++member) {
            const ChordMemberRecord& panel = tables.ChordMemberDesign[member];
            use.PanelPercent[member] = percentOf(panel.largestRatio());
        }
    }
    return use;
}

void foldInEndPins(const TextDatabase& texts, const TrussInput& input, const RunControl& control,
                   MemberDesignTables& tables, LayoutUse& use, ByEnd<double>& CutoffIncrease) {
    for (Chord chord : bothChords) {
        for (End end : bothEnds) {
            const EndPin& pin = tables.EndPinRecord[chord][end];
            const double percent = percentOf(pin.EndPinBearingRatio);
            if (pin.EndSplitRatio <= 0 || percent <= negligiblePercent) continue;
            // An end pin that is used no more than its node changes nothing, so folding the same
            // pin in twice counts once.
            if (percent <= use.PinBearingPercent[pin.PinNode]) continue;

            // The search does not fail its layouts for what none of them can mend.
            const bool onlyWarns = EndPinApplies(input, chord, end) && !control.FixedLayoutDesigned;
            if (!onlyWarns) replaceNodeValues(pin, percent, tables, use);
            // A pin within the limit has had its values folded in by now, but needs no note,
            // warning or longer cutoff.
            if (percent <= control.DesignCapacityLimit) continue;

            const std::string chordEnd = texts.caption(textChordEnds[chord][end]);
            if (onlyWarns) {
                use.CutoffWarning[end] = cutoffWarning(chordEnd, percent);
                continue;
            }
            use.PinNote[pin.PinNode] = chordEnd + ", " + texts.caption(textEndSplit);
            // Adds to what the caller passes in, so the inches grow from one layout to the next:
            // two such calls give 2.
            if (chord == Chord::bottom && !input[end].IsTopChordBearing) CutoffIncrease[end] += cutoffStep;
        }
    }
}

LayoutUse SelectPins(const SelectionContext& context, MemberDesignTables& tables,
                     ByEnd<double>& CutoffIncrease) {
    SetPinToEndDesign(context, tables);
    CheckEndSplits(context, tables);
    LayoutUse use = percentagesOf(context.model, tables);
    foldInEndPins(context.services.texts, context.input, context.control, tables, use, CutoffIncrease);
    return use;
}

}  // namespace trelvapi
