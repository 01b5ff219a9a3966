// Where the checks may take the bending of a chord simply, or leave it out.
#include <cmath>

#include "LoadCaseSteps.h"
#include "truss/loads/CheckFactors.h"
#include "truss/loads/LoadPlaces.h"

namespace trelvapi {

namespace {

// Within this margin a load on the chord and the ceiling's dead load count as the same.
constexpr double ceilingTolerance = 0.01;  // lb/in

// The inner members of the chord, as far as the support of a cantilever does not part them from this one.
ByEnd<int> stretchAround(const LoadContext& context, Chord chord, int member) {
    // Without a cut the stretch is all inner members of the chord. A cut narrows it only on the
    // side away from the member: with inner members 2 to 9 and a left support whose inner member
    // is 4, member 6 gets 4 to 9 and member 3 gets 2 to 3.
    ByEnd<int> stretch = context.index.InnerChordMembers[chord];
    for (End end : bothEnds) {
        // A support parts the chord only if it bears on this very chord and its end is
        // cantilevered.
        if (context.index.BearingChord[end] != chord || !context.input[end].EndIsCantilevered()) continue;
        const int cut = context.index.SupportMembers[end].inner;
        if (member >= cut) stretch[End::left] = std::max(stretch[End::left], cut);
        if (member < cut) stretch[End::right] = std::min(stretch[End::right], cut - 1);
    }
    return stretch;
}

// Whether each member carries a load that is not uniform, in any case.
Table<char> unevenlyLoadedMembers(const TrussModel& model, const MemberLoadTables& loads) {
    auto uneven = Table<char>::withRows(model.MemberCount);
    for (int number = 1; number <= loads.AnalysisCaseCount(); ++number) {
        // What stands on a member only in a unit place does not mark it.
        if (loads.AnalysisCases[number].CaseType == AnalysisType::unitPlace) continue;
        // A mark once set stays, so that a single uneven load in one analysis case marks the
        // member for each design case, even one that leaves that case out.
        for (const MemberLoad& load : loads.loadsOf(number))
            uneven[load.LoadMember] |= load.LoadShape != Shape::uniform;
    }
    return uneven;
}

// Loads and the ceiling have opposite signs, so that their sum is what differs. With a ceiling of
// 1.5 a load of -1.5 gives 0 and keeps the flag, unless a member in the range is unevenly loaded,
// while -2 gives 0.5 and clears it. From heaviestCeiling on, a load clears it even where it equals
// the ceiling.
bool ClearsCeilingFlag(double load, double ceiling, ByEnd<int> members, const Table<char>& uneven) {
    if (load <= -heaviestCeiling || std::abs(load + ceiling) >= ceilingTolerance) return true;
    for (int member = members[End::left]; member <= members[End::right]; ++member) {
        if (uneven[member]) return true;
    }
    return false;
}

// The nodes at both ends go with their member. A node between two panels therefore takes the flag
// of whichever was written last, and a cleared panel also clears the nodes it shares with a
// flagged one.
void flagMembers(const TrussModel& model, ByEnd<int> members, bool ceilingOnly, int designCase,
                 LoadCaseTables& cases) {
    for (int member = members[End::left]; member <= members[End::right]; ++member) {
        cases.MemberCaseResults[designCase][member].CeilingFlag = ceilingOnly;
        for (int node : {model.MemberNodes[member].start, model.MemberNodes[member].end})
            cases.PanelPointResults[designCase][node].CeilingFlag = ceilingOnly;
    }
}

// Clears the flags of all panels that the roaming load can reach, and of their neighbours.
void clearFlagsUnder(const LoadContext& context, const LoadRange& range, int designCase,
                     LoadCaseTables& cases) {
    const TrussModel& model = context.model;
    if (!range.isOn(Chord::bottom)) return;
    for (int member = model.firstMember(Chord::bottom); member <= model.lastMember(Chord::bottom); ++member) {
        const auto [start, end] = model.MemberNodes[member];
        if (!range.overlaps(model.NodeX[start], model.NodeX[end])) continue;
        flagMembers(model, withNeighbours(model, member, context.index.InnerChordMembers[Chord::bottom]),
                    false, designCase, cases);
    }
}

}  // namespace

// Under additional loads, a panel beside one in tension is no plain inner panel.
void applyTensionRule(const LoadContext& context, AnalysedLayout& layout) {
    // A single load group means that there are no additional loads, and the flags that
    // combineForces set stay as they are.
    if (layout.loadList.Groups.size() == 1) return;
    for (Chord chord : bothChords) {
        const ByEnd<int>& inner = context.index.InnerChordMembers[chord];
        for (int member = inner[End::left]; member <= inner[End::right]; ++member) {
            if (member == context.model.ScissorsApexMember) continue;
            const ByEnd<int> near =
                withNeighbours(context.model, member, stretchAround(context, chord, member));
            for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
                // This is a view of the table, so that writing to it changes the layout. The axial
                // forces must have been combined before, and as they are only read here, the order
                // of the members does not matter.
                const auto results = layout.cases.MemberCaseResults[designCase];
                if (ForceSense(results[member].AxialForce) != Sense::tension) continue;
                for (int beside = near[End::left]; beside <= near[End::right]; ++beside) {
                    // Flag and load go together, as ofMember sets them: without the flag the load
                    // must be 0.
                    results[beside].InteriorChordFlag = false;
                    results[beside].PanelUniformLoad = 0;
                }
            }
        }
    }
}

// The bottom chord counts as carrying only its ceiling, except beside any other load.
void setCeilingFlags(const LoadContext& context, const CaseMultipliers& multipliers, AnalysedLayout& layout) {
    const TrussModel& model = context.model;
    const Table<char> uneven = unevenlyLoadedMembers(model, layout.loads);
    for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
        // All flags are set first and from then on only cleared, so that the order of the loads
        // below does not matter.
        flagMembers(model, context.index.ChordMembers[Chord::bottom], true, designCase, layout.cases);

        // The spacing is that of the load group, so that the same analysed load may match the
        // ceiling in one design case and not in another.
        const double ceiling =
            layout.groupOf(designCase).LoadGroupOCSpacing * context.parameters.BaseLoads.BCDeadLoad;
        for (const CaseMultiplier& multiplier : multipliers[designCase]) {
            const int analysed = multiplier.analysisCase;
            if (multiplier.factored == 0 || layout.loads.AnalysisCases[analysed].isOfSupport()) continue;
            // A roaming load clears all it can reach, not only where its analysis case puts it.
            // The loads of that case still go through the test below.
            if (const auto roaming =
                    roamingPartOf(context, layout.loadList, layout.loads.AnalysisCases[analysed]))
                clearFlagsUnder(context, roaming->range, designCase, layout.cases);
            for (const MemberLoad& load : layout.loads.loadsOf(analysed)) {
                // A load without a transverse part must be passed over here: its 0 would differ
                // from the ceiling by the whole ceiling and clear the flag.
                if (chordOfMember(model, load.LoadMember) != Chord::bottom || load.TransverseLoad == 0)
                    continue;
                const ByEnd<int> near =
                    withNeighbours(model, load.LoadMember, context.index.InnerChordMembers[Chord::bottom]);
                // The load is compared as its analysis case holds it, without the factor, since
                // the ceiling has none either.
                if (ClearsCeilingFlag(load.TransverseLoad, ceiling, near, uneven))
                    flagMembers(model, near, false, designCase, layout.cases);
            }
        }
    }
}

}  // namespace trelvapi
