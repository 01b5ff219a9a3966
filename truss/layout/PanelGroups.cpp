/*
 * Turns the member lengths of a mesh into runs of equal panels for each chord and marks at most
 * one run per chord as the main one. `BuildPanelGroups` replaces the plain or the cambered tables
 * in the layout; `mainLength`, `innerPanels` and `MainPanelLengths` work on groups already built,
 * so it has to run again after the mesh changes. The bottom chord chooses its main group first,
 * because the top chord's choice may follow from it. The first and last groups hold the end
 * pieces, which is why searches for inner groups start at 2 and stop before the last.
 */
#include "PanelGroups.h"

#include <algorithm>
#include <cmath>

#include "platform/Error.h"
#include "truss/geometry/Angles.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {
namespace {

// A group's length follows its members as a running mean.
PanelGroups groupBottomChord(const TrussModel& model, const Table<double>& lengths) {
    PanelGroups groups;
    for (int member = model.firstMember(Chord::bottom); member <= model.lastMember(Chord::bottom); ++member) {
        // The apex member joins no group and ends none, so equal panels on either side of it share
        // one.
        if (member == model.ScissorsApexMember) continue;
        // Compared with the mean so far, not with the neighbouring panel.
        if (groups.empty() || !isSameLength(lengths[member], groups[groups.last()].Length)) {
            // Starts with no panels, since the lines below count this member like any later one.
            groups.add({0, lengths[member]});
        }
        PanelGroup& group = groups[groups.last()];
        ++group.Quantity;
        // The newest member weighs as much as all before it: 24, 24.0008 and 24 give 24, then
        // 24.0004, then 24.0002.
        group.Length = (group.Length + lengths[member]) / 2;
    }
    return groups;
}

// A group has the length of its first member. The two panels to either side of a rounded ridge may differ
// more.
PanelGroups groupTopChord(const TrussModel& model, const TrussInput& input, const Table<double>& lengths) {
    constexpr double sameAtRoundedRidge = 0.125;
    PanelGroups groups;
    for (int member = model.firstMember(Chord::top); member <= model.lastMember(Chord::top); ++member) {
        const auto [start, end] = model.MemberNodes[member];
        // Both ends of the panel must lie within four nodes of the ridge node. With the ridge at
        // node 11, a panel from node 7 to node 9 still qualifies.
        const bool isRounded = input.Profile == TrussProfile::radiusPitched && start >= model.RidgeNode - 4 &&
                               end <= model.RidgeNode + 4;
        const double tolerance = isRounded ? sameAtRoundedRidge : samePanelLength;
        // At the tolerance itself a new group starts, in keeping with `isSameLength`. The group's
        // length stays that of its first member, so a 24.1 panel at the ridge is listed under 24.
        if (groups.empty() || std::abs(lengths[member] - groups[groups.last()].Length) >= tolerance) {
            groups.add({0, lengths[member]});
        }
        ++groups[groups.last()].Quantity;
    }
    return groups;
}

// The shortest length that may be a main one: the series' limit, unless no inner group reaches it.
double shortestMainLength(const PanelGroups& groups, const Properties& properties) {
    const double limit = properties.PanelSizes.MinimumMainPanelSize;
    // One inner group at the limit is enough to bar all shorter ones. If none reaches it, 0 lets
    // every length through, so a chord of short panels still gets a main group.
    for (int group = 2; group < groups.last(); ++group) {
        if (groups[group].Length >= limit) return limit;
    }
    return 0;
}

// The fullest group of the length that the mesh was laid with, if it holds more than a cantilever's panels.
std::optional<int> groupAsLaid(const PanelGroups& groups, double length, double shortest,
                               int cantileverPanels) {
    std::optional<int> best;
    // Unlike the other searches this one takes in the last group, which holds more than the end
    // piece when the two lengths agree.
    for (int group = 2; group <= groups.last(); ++group) {
        const PanelGroup& panels = groups[group];
        // A run no fuller than a cantilever's may be the cantilever's own panels, so it is passed
        // over.
        if (!isSameLength(panels.Length, length) || panels.Quantity <= cantileverPanels) continue;
        // The shortest length is tested for the first find alone, as later finds match the same
        // laid length. A later group must hold more panels, so the first of two equal runs stays.
        if (best ? panels.Quantity > groups[*best].Quantity : panels.Length >= shortest) best = group;
    }
    return best;
}

// The fullest group; of two that are as full, the longer.
std::optional<int> fullestInnerGroup(const PanelGroups& groups, double shortest) {
    // Pairs compare by quantity and then by length: of 2x20, 2x22 and 2x21 the group of 22 wins.
    const auto rank = [&](int group) { return std::pair(groups[group].Quantity, groups[group].Length); };
    std::optional<int> best;
    for (int group = 2; group < groups.last(); ++group) {
        if (groups[group].Length >= shortest && (!best || rank(group) > rank(*best))) best = group;
    }
    return best;
}

// Cambered panels have no length that they were laid with.
std::optional<int> chooseMainGroup(const LayoutContext& context, Chord chord, const PanelGroups& groups,
                                   std::optional<double> laidLength) {
    const std::optional<int> preset = context.layout.groups.PresetMainGroup[chord];
    // An unset preset compares as less than 2 and so fails here. So does one that names an end
    // piece, such as 4 among four groups; the choice then goes on as for any other layout.
    if (context.options.FixedLayoutRequested && preset >= 2 && preset < groups.last()) return preset;

    const double shortest = shortestMainLength(groups, context.properties);
    // The cantilevers are kept per corner, so both the chord and the end are needed.
    const auto cantileverPanels = [&](End end) {
        return context.mesh.cantilevers[EndChordToCode(chord, end)].CantileverMainPanels;
    };
    std::optional<int> laid;
    if (laidLength) {
        laid = groupAsLaid(groups, *laidLength, shortest,
                           std::max(cantileverPanels(End::left), cantileverPanels(End::right)));
    }
    // A single panel of the laid length yields to the fullest group: with 24 laid, the panels 20,
    // 20, 24 make 20 the main length. It is still taken when no inner group qualifies.
    if (laid && groups[*laid].Quantity > 1) return laid;
    const std::optional<int> fullest = fullestInnerGroup(groups, shortest);
    return fullest ? fullest : laid;
}

// The mesh lays its main panels on the chord that bears at the left end.
double laidLength(const LayoutContext& context, Chord chord, const PanelGroups& groups) {
    const bool laidOnTop = bearsOnTopChord(context.input.BearingLocation, End::left);
    double length = context.mesh.model.MainPanelLength;
    // If the mesh was laid on the top chord, the bottom panels are shorter by the cosine: 25 on
    // top with a cosine of 0.96 is 24 below.
    if (chord == Chord::bottom)
        return laidOnTop ? length * cosineBetweenChords(context.chords, End::left) : length;
    // Under a ridge the top chord's own fullest group supplies the length in place of the mesh's
    // figure.
    if (hasRidge(context.input.Profile)) length = std::ranges::max(groups, {}, &PanelGroup::Quantity).Length;
    return laidOnTop ? length : length / context.chords.ChordSlopeDifferenceCos[End::left];
}

// The first inner top group that stands over panels of this length.
std::optional<int> topGroupOver(const LayoutContext& context, const PanelGroups& top, double bottomLength) {
    const TrussProfile profile = context.input.Profile;
    // Parallel chords need no conversion, so their lengths are compared as they are.
    const double left =
        profile == TrussProfile::parallel ? 1 : cosineBetweenChords(context.chords, End::left);
    // Under a ridge the two sides may slope differently, so a top group counts if it fits the
    // cosine of either side.
    const double right = hasRidge(profile) ? cosineBetweenChords(context.chords, End::right) : left;
    for (int group = 2; group < top.last(); ++group) {
        const double length = top[group].Length;
        if (isSameLength(left * length, bottomLength) || isSameLength(right * length, bottomLength))
            return group;
    }
    return std::nullopt;
}

// The sizes of the slopes are compared without their signs, so a chord that rises and falls
// equally counts as even. Twin chords count as unequal whatever their slopes.
bool hasUnequalSlopes(const LayoutContext& context, Chord chord) {
    constexpr double sameSlope = 0.005;
    const auto steepness = [&](End end) { return std::abs(endSlope(context.chords, chord, end)); };
    return hasTwinChords(context.input.Series) ||
           std::abs(steepness(End::left) - steepness(End::right)) > sameSlope;
}

// The most frequent length of three panels or more that the other drill head can reach; else the main one.
double secondMainLength(const PanelGroups& groups, double distanceBetweenMains) {
    constexpr int fewestPanels = 3;
    constexpr double allowance = 0.125;
    const double main = mainLength(groups);
    // Starting from no panels at the main length makes the main one the answer when nothing
    // qualifies.
    std::pair best(0, main);
    for (int group = 2; group < groups.last(); ++group) {
        const double length = groups[group].Length;
        int panels = 0;
        // Adds up groups of one length that lie apart: 20, 20, 22, 20 holds three panels of 20,
        // enough to qualify.
        for (int other = 2; other < groups.last(); ++other) {
            if (isSameLength(groups[other].Length, length)) panels += groups[other].Quantity;
        }
        // With a distance of 1 the lengths must differ by 1.125, so 22.9 beside a main length of
        // 24 is too near.
        if (panels >= fewestPanels && std::abs(length - main) >= distanceBetweenMains + allowance) {
            // More panels win, and among equals the longer: three of 20 beat three of 19, but four
            // of 19 beat three of 20.
            best = std::max(best, std::pair(panels, length));
        }
    }
    return best.second;
}

// The length of the best run among the members from `first` to before `behind`: a later run must have as many
// panels, and cover more.
double lengthOfBestRun(const Table<double>& lengths, int first, int behind) {
    double best = 0;
    int mostPanels = 0;
    // Each round takes one run and the next starts behind it. An empty range leaves the length at
    // 0.
    for (int start = first, next = first; start < behind; start = next) {
        while (next < behind && isSameLength(lengths[next], lengths[start])) ++next;
        const int panels = next - start;
        // After 2x22, which covers 44, a run of 2x18 has as many panels but covers 36, so 22
        // stays.
        if (panels >= mostPanels && panels * lengths[start] > mostPanels * best) best = lengths[start];
        mostPanels = std::max(mostPanels, panels);
    }
    return best;
}

MainLengths ridgeSideMainLengths(const TrussModel& model, const TrussInput& input) {
    const ByEnd<int> span = spanMembers(model, input, Chord::top);
    // Walks to the first top panel that starts at or right of the ridge. Such a panel must exist,
    // for it is what ends the walk.
    int rightOfRidge = span[End::left];
    while (model.NodeX[model.MemberNodes[rightOfRidge].start] < model.NodeX[model.RidgeNode]) ++rightOfRidge;
    // The end of each range is exclusive: the panel right of the ridge belongs to the second
    // range, and 1 is added to keep the last span member in.
    return {lengthOfBestRun(model.MemberLength, span[End::left], rightOfRidge),
            lengthOfBestRun(model.MemberLength, rightOfRidge, span[End::right] + 1)};
}

}  // namespace

void BuildPanelGroups(const LayoutContext& context, PanelLengths lengths) {
    TrussModel& model = context.mesh.model;
    const bool isPlain = lengths == PanelLengths::plain, isUsers = context.options.FixedLayoutRequested;
    // The cambered tables are made from the cambered lengths, which have to be worked out
    // beforehand.
    const Table<double>& members = isPlain ? model.MemberLength : context.layout.camber.CamberedMemberLengths;
    ByChord<PanelGroups>& groups = isPlain ? context.layout.groups.Plain : context.layout.groups.Cambered;
    // Both chords are made anew, so no main mark of an earlier build survives.
    groups = {groupTopChord(model, context.input, members), groupBottomChord(model, members)};

    const auto choose = [&](Chord chord) {
        return chooseMainGroup(
            context, chord, groups[chord],
            isPlain ? std::optional(laidLength(context, chord, groups[chord])) : std::nullopt);
    };
    const std::optional<int> bottom = choose(Chord::bottom);
    std::optional<int> top;
    // The top chord follows the bottom one in plain tables alone, and neither in the user's own
    // layout nor under a double chord. There, or where no top group fits, it chooses for itself.
    if (bottom && isPlain && !isUsers && !context.properties.Series.DoubleChord) {
        top = topGroupOver(context, groups[Chord::top], groups[Chord::bottom][*bottom].Length);
    }
    if (!top) top = choose(Chord::top);

    if (top) groups[Chord::top][*top].Main = true;
    if (bottom) groups[Chord::bottom][*bottom].Main = true;
    // Comes last because both choices may read the length that the mesh was laid with.
    if (bottom && isUsers) model.MainPanelLength = mainLength(groups[Chord::bottom]);
}

// An end piece that happens to be as long as the panel beside it shares that panel's group.
PanelGroups innerPanels(const PanelGroups& groups) {
    PanelGroups inner;
    for (int place = 1; place <= groups.last(); ++place) {
        PanelGroup group = groups[place];
        // A group that is both first and last loses two: 14 equal members, end pieces included,
        // leave 12 panels. A group left with none is dropped.
        if (place == 1) --group.Quantity;
        if (place == groups.last()) --group.Quantity;
        if (group.Quantity > 0) inner.add(group);
    }
    return inner;
}

std::int64_t panelCount(const PanelGroups& groups) {
    std::int64_t count = 0;
    // A quantity below zero counts as none, so it cannot lower the sum.
    for (const PanelGroup& group : groups) count += std::max(group.Quantity, 0);
    return count;
}

double mainLength(const PanelGroups& groups) {
    const auto main = std::ranges::find(groups, true, &PanelGroup::Main);
    return main == groups.end() ? 0 : main->Length;
}

double cosineBetweenChords(const ChordGeometry& chords, End end) {
    return std::cos(angleBetweenChords(chords, end));
}

MainLengths MainPanelLengths(const LayoutContext& context, Chord chord, SecondMain second) {
    const PanelGroups& groups = context.layout.groups.Plain[chord];
    const SeriesProperties& series = context.properties.Series;
    const double main = mainLength(groups);
    // Under a ridge the top chord never searches for a second length. A double chord gets one
    // length for each side, measured on the mesh's members instead of the groups; other series get
    // the main length twice.
    if (chord == Chord::top && hasRidge(context.input.Profile)) {
        return series.DoubleChord ? ridgeSideMainLengths(context.mesh.model, context.input)
                                  : MainLengths{main, main};
    }
    // Without a second length the main one stands in both places, so callers can always read two.
    const bool hasSecond = second == SecondMain::search && hasUnequalSlopes(context, chord);
    return {main, hasSecond ? secondMainLength(groups, series.MinimumDistanceBetweenMains) : main};
}

ByEnd<int> spanMembers(const TrussModel& model, const TrussInput& input, Chord chord) {
    const auto at = [&](End end) {
        // A support without a chord member raises an error, so both numbers returned are real
        // members.
        if (const auto member = FindMemberAtSupport(model, input, MemberGroup::chord, chord, end))
            return *member;
        throw platform::Error(platform::errIndex, "A chord has no panel at its support.");
    };
    return {at(End::left), at(End::right)};
}

}  // namespace trelvapi
