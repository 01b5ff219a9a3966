/*
 * Settles the materials of a layout in shared design tables, either by choosing them or by taking
 * them as given. A choice seeds the chord grades, fits pins and webs in up to two trials, and then
 * settles the chords. Both trials write to the same tables, so their order decides which webs are
 * left there at the end. Given materials, from the user or from an earlier choice, are put in the
 * tables first and then rated without a new choice. Overloads found afterwards are mended in
 * place, and the answer tells whether a material row changed.
 */
#include "SelectMaterials.h"

#include <algorithm>

#include "ChordGradeRecords.h"
#include "LayoutSymmetry.h"
#include "SelectChords.h"
#include "SelectWebs.h"
#include "TransitionSearch.h"
#include "truss/checks/ChordExtensions.h"
#include "truss/checks/PinChecks.h"
#include "truss/checks/PinHoles.h"
#include "truss/checks/SharedPins.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

using TransitionWebs = std::optional<ByEnd<int>>;

// The size of a pin changes the tubes on it, and these its rout.
void fitWebs(const SelectionContext& context, MemberDesignTables& tables, TransitionWebs transitions) {
    SetPinZones(context.model, context.input, tables, transitions);
    SelectWebs(context, tables);
    SetRoutes(context, tables);
}

// Rows are appended in the order of PanelPointDesign, so the trial table has to be empty at the
// start, as it is in a new PinZoneTrials.
void tryLargePins(const SelectionContext& context, MemberDesignTables& tables, PinZoneTrials& trials) {
    fitWebs(context, tables, std::nullopt);
    for (Chord chord : bothChords) CheckPins(context, tables, chord);
    for (const PanelPointRecord& pin : tables.PanelPointDesign) {
        trials.largePinRatio.add(pin.sectionRatio());
    }
}

void tryStandardPins(const SelectionContext& context, MemberDesignTables& tables, PinZoneTrials& trials) {
    fitWebs(context, tables, trials.range);
    for (Chord chord : bothChords) {
        CheckPinBearings(context, tables, chord);
        CheckCrossGrainBending(context, tables, chord);
    }
    for (const PanelPointRecord& pin : tables.PanelPointDesign) {
        trials.standardPinRatio.add(std::max(pin.PinBearingRatio, pin.CrossGrainRatio));
    }
    // This loop comes after the pin loop because it raises rows which that loop appends. A web
    // counts against both its end nodes: a pin at 0.6 with webs at 0.7 and 0.9 on it ends at 0.9.
    for (int web = 1; web <= tables.Webs.last(); ++web) {
        const WebDesign& design = tables.Webs[web];
        trials.webNodes.add(context.model.MemberNodes[web]);
        trials.isSpecialWeb.add(
            isSpecialCompressionWeb(context.properties.WebMaterialTable[design.MaterialRow]));
        for (End end : bothEnds) {
            double& ratio = trials.standardPinRatio[context.model.MemberNodes[web].at(end)];
            ratio = std::max(ratio, governingRatio(design));
        }
    }
}

void choosePinsAndWebs(const SelectionContext& context, MemberDesignTables& tables) {
    PinZoneTrials trials;
    trials.range = tables.TransitionRange;
    // With no room between the two ends of the range, such as 8 and 7, there is nothing to
    // compare, and one fit without transitions settles it.
    if (trials.range[End::left] >= trials.range[End::right]) return fitWebs(context, tables, std::nullopt);
    tryLargePins(context, tables, trials);
    tryStandardPins(context, tables, trials);

    const TrussInput& input = context.input;
    const bool wantsSymmetry = input.SymmetricalLayouts || hasRidge(input.Profile);
    const TransitionWebs best = bestTransitionWebs(
        trials, wantsSymmetry && TestLayoutSymmetry(context.model, input, context.job.chords));
    // The standard trial has to run last: when the best transitions equal its range, the tables
    // already hold its webs and routs.
    if (best != trials.range) fitWebs(context, tables, best);  // else the webs of the last trial stay
}

// The outermost webs with one hole of each size. A single one says nothing of where the standard pins end.
TransitionWebs transitionsAmong(const Table<WebDesign>& webs) {
    // Webs 5, 9 and 16 with both holes give 5 and 16. Web 9 alone among 24 gives 1 and 24, and
    // none gives no transitions at all.
    std::vector<int> found;
    for (int web = 1; web <= webs.last(); ++web) {
        if (webs[web].PinZones == transitionHoles) found.push_back(web);
    }
    if (found.empty()) return std::nullopt;
    return found.size() == 1 ? ByEnd<int>{1, webs.last()} : ByEnd<int>{found.front(), found.back()};
}

// The web rows, the pin zones and the chord rows must be in the tables before this call, since it
// rates them and chooses none.
void checkGivenMaterials(const SelectionContext& context, MemberDesignTables& tables) {
    rateWebs(context, tables);
    SetRoutes(context, tables);
    for (Chord chord : bothChords) CheckChordSegments(context, tables, chord);
}

bool strengthenWebs(const SelectionContext& context, MemberDesignTables& tables, const LayoutUse& use) {
    if (std::ranges::max(use.WebPercent) <= context.control.DesignCapacityLimit) return false;
    // This has to be a copy. SelectWebs clears the rows in the tables before it chooses, while it
    // reads this table for the row that each web may not go below.
    const Table<WebDesign> before = tables.Webs;
    SelectWebs(context, tables, before);
    // Rows alone are compared, so new ratios or fork marks on the same tubes do not count as a
    // change.
    return !std::ranges::equal(before, tables.Webs, {}, &WebDesign::MaterialRow, &WebDesign::MaterialRow);
}

}  // namespace

void SelectMaterials(const SelectionContext& context, MemberDesignTables& tables) {
    SeedChordGrades(context, tables);
    choosePinsAndWebs(context, tables);
    SelectChords(context, tables);
}

bool ApplyUserMaterials(const SelectionContext& context, MemberDesignTables& tables,
                        const MaterialSelection& selection) {
    const TrussModel& model = context.model;
    if (selection.Webs.size() != model.WebMemberCount) return false;

    const auto apply = [&] {
        SetPinZones(model, context.input, tables, transitionsAmong(selection.Webs));
        // The user's webs replace the whole table after the zones are set, and are paired after
        // that, because PairWebs has to work on the new entries.
        tables.Webs = selection.Webs;
        PairWebs(model, context.input, tables.Webs);
        for (Chord chord : bothChords) {
            SetChordNodeGrades(model, context.input, chord, selection.Chords[chord], tables.NodeChordRow);
        }
        checkGivenMaterials(context, tables);
        return true;
    };
    // An error in the checks comes after the tables have been written to, so a False from here can
    // leave them partly filled.
    return trapped(context.services, apply, [](const platform::Error&) { return false; });
}

void holdMaterials(const SelectionContext& context, MemberDesignTables& tables,
                   const MemberDesignTables& chosen) {
    tables.Webs = chosen.Webs;
    tables.NodePinZone = chosen.NodePinZone;
    tables.NodeChordRow = chosen.NodeChordRow;
    checkGivenMaterials(context, tables);
}

bool strengthenOverloads(const SelectionContext& context, MemberDesignTables& tables, const LayoutUse& use) {
    // This comes first because the step back of a grade judges the end pieces by the results
    // written here.
    CheckChordExtensions(context, tables, context.model.MemberLength);
    bool changed = strengthenWebs(context, tables, use);
    // The |= does not stop early, so the second chord gets its step even when the webs or the
    // first chord have changed.
    for (Chord chord : bothChords) changed |= stepBackOverloadedGrade(context, tables, use, chord);
    return changed;
}

}  // namespace trelvapi
