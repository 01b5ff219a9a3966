/*
 * Solves a continuous beam for one load condition at a time. The loads that the condition takes
 * are gathered into terms at the supports, from which the equations give the support moments and
 * these the reactions. With both known, the deflections are completed and shear and moment are
 * summed from left to right over the stations. The two spacing parts are kept apart throughout.
 * Moments and station loads are working state that each run clears, but reactions and deflections
 * are added to what the caller hands in, so those must start at zero.
 */
#include "ConditionSolver.h"

namespace selvara {

namespace {

constexpr double million = 1e6;

// Overhangs are no unknowns of the equations: they enter as given moments at their supports.
std::vector<double> spanLengths(const std::vector<BeamMember>& members) {
    std::vector<double> lengths;
    for (const BeamMember& member : members)
        if (member.Kind == spanMember) lengths.push_back(member.Length);
    return lengths;
}

LoadTerms limitedTerms(const LoadCondition& condition, const LoadSet& set, const BeamMember& member,
                       int index) {
    LoadTerms terms;
    // Each load is copied, so the set stays whole for the next condition whatever limit does to
    // its argument.
    for (MemberLoad load : set.Loads)
        if (load.Member == index && condition.limit(set.Category, index, load))
            terms += loadTerms(member, load);
    return terms;
}

}  // namespace

ConditionSolver::ConditionSolver(const std::vector<BeamMember>& members, const std::vector<Station>& stations,
                                 const std::vector<LoadSet>& loads)
    : members(members), stations(stations), loads(loads), equations(spanLengths(members)) {}

// The order matters: bending needs the support moments, and the sums of forces need the finished
// reactions, both of which holdMember finds.
void ConditionSolver::solve(const LoadCondition& condition, const ConditionResults& into) {
    results = into;
    holdMember(condition);
    for (int part = 0; part < 2; ++part) {
        bendMembers(part);
        sumForces(part);
    }
}

void ConditionSolver::solveReactions(const LoadCondition& condition, clsReaction* into) {
    // addTerms writes deflections in any case, so they need a place to go even if nobody asks for
    // them. Forces can be null because only sumForces writes them.
    std::vector<BySpacingPart<MemberDeflections>> notAsked(members.size());
    results = {into, notAsked.data(), nullptr};
    holdMember(condition);
}

// Finds the moments at the supports, and their reactions.
void ConditionSolver::holdMember(const LoadCondition& condition) {
    loaded = {};
    moments.assign(equations.supportCount(), {});
    for (auto& part : stationLoads) part.assign(stations.size(), {});

    for (const LoadSet& set : loads)
        if (condition.takes(set.Category, set.DurationIndex)) collect(condition, set);
    for (int part = 0; part < 2; ++part) {
        for (int type = 0; type < loadTypeCount; ++type) {
            // A type without load has no moments at the supports, so there is nothing to solve.
            if (!loaded[part][type]) continue;
            equations.solve(moments, part, type);
            findReactions(part, type);
        }
    }
}

void ConditionSolver::collect(const LoadCondition& condition, const LoadSet& set) {
    const bool whole = condition.loadsWholeMembers(set.Category);
    loaded[set.SpacingPart][set.DurationIndex] = true;
    // A condition that loads whole members can use the terms prepared with the set; otherwise they
    // are worked out again from the loads that it leaves.
    for (int i = 0; i < static_cast<int>(members.size()); ++i)
        if (condition.loadsMember(set.Category, i))
            addTerms(set, i, whole ? set.Terms[i] : limitedTerms(condition, set, members[i], i));

    for (std::size_t i = 0; i + 1 < stations.size(); ++i) {
        if (!condition.loadsMember(set.Category, stations[i].Member)) continue;
        // The middle tells on which side of the cut a stretch lies, as its ends may fall on the
        // cut itself. Live load stays inside and every other category outside: with a cut from 0
        // to 60, the stretch from 40 to 50 takes live load, and the one from 60 to 70 takes the
        // others.
        const double middle = (stations[i].Position + stations[i + 1].Position) / 2;
        if (!whole && condition.cutsMember(set.Category, stations[i].Member) &&
            (middle >= condition.From && middle <= condition.To) != (set.Category == livePart))
            continue;
        StretchLoad& stretch = stationLoads[set.SpacingPart][i].Stretch;
        stretch.Start += set.Stretches[i].Start;
        stretch.End += set.Stretches[i].End;
    }
    for (MemberLoad load : set.Loads)
        if (load.IsPointLoad && condition.limit(set.Category, load.Member, load)) addPointLoad(set, load);
}

void ConditionSolver::addTerms(const LoadSet& set, int index, const LoadTerms& terms) {
    const BeamMember& member = members[index];
    for (int end = 0; end < 2; ++end) {
        const int support = member.Supports[end];
        if (support < 0) continue;
        // The moment of an overhang at its support follows from its load alone. What a span adds
        // at its ends goes into the equations instead, and turnOverhang reads it again.
        clsMoment& moment = moments[support];
        (member.Kind == spanMember ? moment.ETheta[end] : moment.Moment)(
            set.SpacingPart, set.DurationIndex) += terms.Ends[end];
        results.Reactions[support].Reaction(set.SpacingPart, set.DurationIndex) += terms.Reactions[end];
    }
    MemberDeflections& deflections = results.Deflections[index][set.SpacingPart];
    for (int i = 0; i < deflectionStations; ++i) {
        deflections.Bending[i] += terms.Bending[i];
        deflections.Shear[i] += terms.Shear[i];
    }
}

// A point load over a support goes straight into it and causes no shear, so it is kept apart from
// the forces at the stations.
void ConditionSolver::addPointLoad(const LoadSet& set, const MemberLoad& load) {
    const int support = stations[load.Station].Support;
    if (support < 0)
        stationLoads[set.SpacingPart][load.Station].Force += load.StartIntensity;
    else
        results.Reactions[support].PointLoadReaction(set.SpacingPart, set.DurationIndex) -=
            load.StartIntensity;
}

// The moments at a member's ends add to what it puts on its supports as a simple span.
void ConditionSolver::findReactions(int part, int type) {
    for (const BeamMember& member : members) {
        if (member.Kind != spanMember) continue;
        const auto [left, right] = member.Supports;
        // Two spans of 100 with a moment of -1000 over the middle support: the tilt is -10 in the
        // left span and 10 in the right one, which takes 10 from each outer support and adds 20 to
        // the middle one.
        const double tilt =
            (moments[right].Moment(part, type) - moments[left].Moment(part, type)) / member.Length;
        results.Reactions[left].Reaction(part, type) += tilt;
        results.Reactions[right].Reaction(part, type) -= tilt;
    }
}

// An overhang takes its slope from its neighbour in the list, so a left one must be followed by a
// span and a right one must come after one.
void ConditionSolver::bendMembers(int part) {
    for (std::size_t i = 0; i < members.size(); ++i) {
        AtDeflectionStations& bending = results.Deflections[i][part].Bending;
        if (members[i].Kind == spanMember)
            bendSpan(part, members[i], bending);
        else if (members[i].Kind == leftOverhang)
            turnOverhang(part, members[i], members[i + 1], bending);
        else
            turnOverhang(part, members[i], members[i - 1], bending);
    }
}

// The moments at both ends bend a span.
void ConditionSolver::bendSpan(int part, const BeamMember& span, AtDeflectionStations& bending) const {
    const double L = span.Length, perLength = 1 / L;
    const double left = moments[span.Supports[0]].Moment(part) / (6 * million);
    const double right = moments[span.Supports[1]].Moment(part) / (6 * million);
    // The curve is zero at both ends of the span, as the supports don't move. The moment at the
    // right end uses the same curve, mirrored.
    const auto bend = [=](double x) { return x * (3 * x - x * x * perLength - 2 * L); };
    for (int i = 0; i < deflectionStations; ++i) {
        const double x = span.DeflectionAt[i];
        bending[i] += left * bend(x) + right * bend(L - x);
    }
}

// An overhang turns with the end of the span beside it.
void ConditionSolver::turnOverhang(int part, const BeamMember& overhang, const BeamMember& span,
                                   AtDeflectionStations& bending) const {
    const int end = overhang.Kind == leftOverhang ? 0 : 1;
    const clsMoment &near = moments[span.Supports[end]], &far = moments[span.Supports[1 - end]];
    // The near moment turns the end twice as much as the far one, and the loads on the span add
    // their own share.
    const double rotation =
        ((2 * near.Moment(part) + far.Moment(part)) * span.Length - near.ETheta[end](part)) / (6 * million);
    for (int i = 0; i < deflectionStations; ++i) {
        const double x = overhang.DeflectionAt[i];
        // Measured from the support: on a left overhang of 24 the position 0 is the free end and
        // turns with an arm of 24.
        bending[i] += rotation * (end == 0 ? overhang.Length - x : x);
    }
}

void ConditionSolver::sumForces(int part) {
    double shear = 0, moment = 0;
    for (std::size_t i = 0; i < stations.size(); ++i) {
        const StationLoad& load = stationLoads[part][i];
        shear += load.Force;
        if (stations[i].Support >= 0) {
            const clsReaction& support = results.Reactions[stations[i].Support];
            // The reaction includes point loads right over the support, which were left out of the
            // station forces. They are taken off again, or the shear would jump too far.
            shear += support.Reaction(part) - support.PointLoadReaction(part);
        }
        StretchForces& forces = results.Forces[i][part];
        forces = {shear, shear, moment, load.Stretch.Start};
        if (i + 1 == stations.size()) break;
        const double length = stations[i + 1].Position - stations[i].Position;
        // The moment comes first because it needs the shear at the start of the stretch. With a
        // shear of 100 and an even load of -12 over a length of 10, it grows by 10 * (100 - 60) =
        // 400, and the shear then falls to -20.
        moment += length * (shear + length * (2 * load.Stretch.Start + load.Stretch.End) / 6);
        shear += length * (load.Stretch.Start + load.Stretch.End) / 2;
        forces.ShearEnd = shear;
    }
}

}  // namespace selvara
