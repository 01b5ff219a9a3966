// The forces of the members and pins in each design case.
#include <cmath>

#include "CompositeAction.h"
#include "FreePanels.h"
#include "PanelPoints.h"
#include "truss/loads/MemberLoads.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

// The first kind that fits wins: a virtual node is never a ridge or a chord end, and a node at the
// ridge hinge is never a chord end.
PanelPointCheckKind kindOfNode(const LoadContext& context, int node) {
    const TrussModel& model = context.model;
    if (model.isVirtualNode(node)) return PanelPointCheckKind::virtualNode;
    // In a scissors truss the neighbours of the hinge count as ridge too: with the hinge at node 7
    // these are nodes 6 to 8, otherwise node 7 alone.
    const int ridgeWidth = context.input.Profile == TrussProfile::scissors ? 1 : 0;
    if (model.RidgeHinge && std::abs(node - *model.RidgeHinge) <= ridgeWidth)
        return PanelPointCheckKind::ridge;

    for (End end : bothEnds) {
        const int topEnd = context.index.ChordEndNodes[Chord::top][end];
        // In a clip end the second node inward from the end of the top chord counts as an end as
        // well, such as node 3 where the chord starts at node 1.
        const bool inClip = node == topEnd + 2 * inward(end) && bIsClipEndConfiguration(context.input, end);
        if (inClip || node == topEnd || node == context.index.ChordEndNodes[Chord::bottom][end])
            return PanelPointCheckKind::chordEnd;
    }
    return PanelPointCheckKind::ordinary;
}

// Whether the couple of an eccentric clip bends the member.
bool isBesideEccentricClip(const LoadContext& context, int member) {
    return std::ranges::any_of(bothEnds, [&](End end) {
        // The limits are member numbers of the bearing chord, so that members of the other chord
        // and webs fall outside them.
        const ByEnd<int>& limits = context.index.InnerChordMembers[context.index.BearingChord[end]];
        const MembersAtSupport& at = context.index.SupportMembers[end];
        // The range reaches one member beyond those at the support on either side. At a left end
        // with outer member 3 and inner member 4 it is 2 to 5; with no outer member and inner
        // member 2 it is 2 to 3. At the right end the innermost has the lower number, hence the
        // min and max below.
        const int innermost = at.inner + inward(end),
                  outermost = at.outer ? *at.outer - inward(end) : at.inner;
        return isEccentric(context.input.BearingClipRecords[end]) &&
               member >= std::max(std::min(innermost, outermost), limits[End::left]) &&
               member <= std::min(std::max(innermost, outermost), limits[End::right]);
    });
}

Table<EndForces> sumOf(const TrussModel& model, const AnalysisResults& results,
                       const std::vector<CaseMultiplier>& multipliers) {
    auto sum = Table<EndForces>::withRows(model.MemberCount);
    for (const CaseMultiplier& multiplier : multipliers) {
        if (multiplier.factored == 0) continue;
        // This walks along with the rows of the sum, so that each analysis case needs a row for
        // every member, in the same order.
        auto more = results.EndForce[multiplier.analysisCase].begin();
        for (EndForces& ends : sum) {
            EndForces next = ends;  // stored as a whole, so that numbers are added two at a time
            addForce(next.start, more->start, multiplier.factored);
            addForce(next.end, more->end, multiplier.factored);
            ends = next;
            ++more;
        }
    }
    return sum;
}

// Combines the analysis cases into one design case.
class Combination {
public:
    // The object keeps references to its arguments, which must outlive it. The forces are summed
    // once here and then serve all members and points of the design case.
    Combination(const LoadContext& context, const AnalysedLayout& layout, int designCase,
                const std::vector<CaseMultiplier>& multipliers)
        : context(context),
          model(context.model),
          layout(layout),
          multipliers(multipliers),
          forces(sumOf(model, layout.results, multipliers)),
          panels(context, layout, designCase, multipliers) {
        for (const auto& [analysed, factored, unfactored, entered] : multipliers) {
            // Only cases that load the truss in this design case may decide whether a panel is
            // uniformly loaded; one with a factor of 0 must not deny it.
            if (factored != 0 && !layout.loads.AnalysisCases[analysed].isOfSupport())
                uniformLoads.push_back({layout.panels.LoadVectorValue[analysed], factored});
        }
    }

    // This relies on the numbering: webs come first, then the top chord, then the bottom chord.
    // The apex member of a scissors truss keeps an empty result.
    MemberCaseResult ofMember(int member) const {
        MemberCaseResult result;
        if (member == model.ScissorsApexMember) return result;
        if (member <= model.WebMemberCount) {
            // A force on the start that points along the member presses it, so that the sign is
            // turned to make tension positive: a push of 800 gives -800.
            result.AxialForce = -directionOf(model, member).along(forces[member].start);
            return result;
        }
        const FreePanel panel = panels.of(member, forces[member].start);
        const PanelBending bending = bendingBetweenPins(panel);
        result.AxialForce = bending.axialForce;
        result.PanelMoment = bending.largest;
        result.LeastPanelMoment = bending.least;
        // Webs have returned above, so that this takes in the top chord alone.
        if (member <= model.lastMember(Chord::top))
            result.PanelShear = largestShear(panel, context.properties.Series.ChordDepth);
        // The flag tells a panel with a uniform load of 0 from one whose load is not uniform, as
        // both have 0 in PanelUniformLoad.
        const std::optional<double> uniform = uniformLoadOn(member);
        result.InteriorChordFlag = uniform.has_value();
        result.PanelUniformLoad = uniform.value_or(0);
        return result;
    }

    PanelPointResult ofPoint(const PanelPoint& point, double compositeFactor) const {
        PanelPointResult result;
        // A tip gets no forces from panels, but still its deflection below.
        if (!point.isTip)
            result = point.resultUnder(
                {forces[point.panels[End::left]].end, forces[point.panels[End::right]].start});
        // Deflections go by the unfactored multipliers, unlike the forces, so that a case with a
        // factored multiplier of 0 may still count here.
        double deflection = 0;
        for (const CaseMultiplier& each : multipliers)
            deflection += layout.results.displacementOf(model, each.analysisCase, point.node, Freedom::y) *
                          each.unfactored;
        // Stiffness from composite action lessens the deflection: 0.6 with a factor of 1.2 becomes
        // 0.5. The factor must not be 0.
        result.Deflection = deflection / compositeFactor;
        return result;
    }

    // A chord that overhangs its support alone counts as drilled all along the support. So its bearing pin is
    // checked for the larger moment of that stretch, which may be at the outer face.
    void raiseOverSupports(CaseRows<PanelPointResult> results) const {
        for (const End end : bothEnds) {
            const std::optional<double> fromPin = overhungSupportFace(context, end);
            if (!fromPin) continue;
            const int member = context.index.ChordMembers[Chord::top][end];
            const FreePanel piece = panels.of(member, forces[member].start);
            // Places on a panel count from its left end, but the face is given from the pin, which
            // is at the right end of a left overhang. With a length of 20 and a face 2 from the
            // pin, the place is 18 at the left end and 2 at the right.
            const double face = end == End::left ? piece.length - *fromPin : *fromPin;
            const double atFace = bendingAt(piece, face).largest;
            double& atPin = results[model.SupportNodes[end].pin].ChordMoment;
            // The moments are compared by size, but the one taken keeps its sign: -1200 at the
            // face replaces 900 at the pin.
            if (std::abs(atFace) > std::abs(atPin)) atPin = atFace;
        }
    }

    void addLoadsOnNodes(CaseRows<PanelPointResult> results) const {
        for (const CaseMultiplier& multiplier : multipliers) {
            for (const MemberLoad& load : layout.loads.loadsOf(multiplier.analysisCase)) {
                if (load.LoadShape != Shape::atNode) continue;
                const MemberEnds& nodes = model.MemberNodes[load.LoadMember];
                // A load on a node is held by a member, and its StartPos tells at which end: 0 is
                // the start, anything else the end.
                PanelPointResult& result = results[load.StartPos == 0 ? nodes.start : nodes.end];
                result.PointLoadAxial += load.AxialLoad * multiplier.factored;
                result.PointLoadTransverse += load.TransverseLoad * multiplier.factored;
            }
        }
    }

private:
    // The uniform load on a panel. There is none when anything else bends it.
    std::optional<double> uniformLoadOn(int member) const {
        // The couple of the clip bends the panel even where all its loads are uniform.
        if (isBesideEccentricClip(context, member)) return std::nullopt;
        double sum = 0;
        for (const auto& [loads, factor] : uniformLoads) {
            const std::optional<double>& load = loads[member];
            if (!load) return std::nullopt;
            // The sign is turned, so that loads that are negative in the tables give a positive
            // sum: -2 with a factor of 1.2 and -1 with 1.6 give 4. With no loading cases at all
            // the sum is 0, which still counts as uniform.
            sum -= *load * factor;
        }
        return sum;
    }

    // The rows are a view into the layout's panel tables, not a copy.
    struct UniformLoads {
        CaseRows<const std::optional<double>> byMember;
        double factor;
    };

    const LoadContext& context;
    // This must stay declared before the forces, as members are set up in the order of their
    // declaration and summing the forces reads the model.
    const TrussModel& model;
    const AnalysedLayout& layout;
    const std::vector<CaseMultiplier>& multipliers;
    const Table<EndForces> forces;
    const FreePanels panels;
    std::vector<UniformLoads> uniformLoads;
};

}  // namespace

void SetPanelPointCheckKinds(const LoadContext& context, LoadCaseTables& cases) {
    const TrussModel& model = context.model;
    // Kinds are appended in the order of the nodes, so that the table must be empty before for its
    // rows to match the node numbers.
    for (int node = 1; node <= model.NodeCount; ++node) cases.NodeKind.add(kindOfNode(context, node));

    cases.ShortPanelLength = Table<double>::withRows(model.NodeCount);
    for (const PanelPoint& point : panelPoints(context, cases)) {
        const auto lengthTo = [&](End side) {
            // Where the chord ends there is no panel on that side whose length could be looked up.
            return point.isChordEnd[side] ? noPanel : model.MemberLength[point.panels[side]];
        };
        cases.ShortPanelLength[point.node] = std::min(lengthTo(End::left), lengthTo(End::right));
    }
}

void combineForces(const LoadContext& context, const CaseMultipliers& multipliers, AnalysedLayout& layout) {
    const TrussModel& model = context.model;
    const std::vector<PanelPoint> points = panelPoints(context, layout.cases);
    const int caseCount = layout.cases.DesignCaseCount();
    // These calls add rows for cases to what is there, so that the tables must come in empty for
    // the case numbers to fit.
    layout.cases.MemberCaseResults.addCases(caseCount, model.MemberCount);
    layout.cases.PanelPointResults.addCases(caseCount, model.NodeCount);
    for (int designCase = 1; designCase <= caseCount; ++designCase) {
        const Combination combination(context, layout, designCase, multipliers[designCase]);

        const auto members = layout.cases.MemberCaseResults[designCase];
        for (int member = 1; member <= model.MemberCount; ++member)
            members[member] = combination.ofMember(member);

        // The stiffness depends on the spacing of the load group, and so is worked out for each
        // design case.
        const double composite =
            EffectiveStiffness(model, context.input, context.parameters, context.properties,
                               layout.groupOf(designCase).LoadGroupOCSpacing);
        const auto nodes = layout.cases.PanelPointResults[designCase];
        // This writes each point's result as a whole, so it must come before the two steps below,
        // which change the moment at a support and add to the point loads.
        for (const PanelPoint& point : points) nodes[point.node] = combination.ofPoint(point, composite);
        combination.raiseOverSupports(nodes);
        combination.addLoadsOnNodes(nodes);
    }
}

}  // namespace trelvapi
