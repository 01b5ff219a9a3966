// The load groups as one layout carries them.
#include <algorithm>

#include "GroupClasses.h"
#include "LoadGroups.h"
#include "LoadPlaces.h"
#include "TextNumbers.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// These are the groups' numbers, not their positions: both groups are appended behind the entered
// ones, however many there are.
constexpr int rightHalfGroup = 11;
constexpr int leftHalfGroup = 12;

// Where a chord starts, from the left grid line.
double chordOrigin(const LoadContext& context, Chord chord) {
    const TrussEndInput& left = context.input.LeftEnd;
    const double nodeOne = left.IsTopChordBearing ? left.TopChordEnd : left.BottomChordEnd;
    // Node 1 is the start of the bearing chord. The other chord starts at node 2, whose x is added
    // to the grid position of node 1.
    return chord == left.bearingChord() ? nodeOne : nodeOne + context.model.NodeX[2];
}

// Turns stations from the grid line into stations along the chord: with an origin of 3, a load at
// 27 moves to 24. It must run once per load, since a second pass would take the origin off again.
// The shift comes before LocateChordPanelPoint, which counts from the start of the chord.
void layOnChord(const LoadContext& context, TrussGroupLoad& load) {
    const double origin = chordOrigin(context, chordOf(load));
    load.LoadStartLocation -= origin;
    load.LoadEndLocation -= origin;
    if (load.LoadTypeID == LoadType::point || load.LoadTypeID == LoadType::angled ||
        load.LoadTypeID == windScreen)
        LocateChordPanelPoint(context.model, load);

    if (!hasDeadLoad(load)) load.DeadLoadClass = LoadClass::none;
    if (!hasLiveLoad(load)) load.LiveLoadClass = LoadClass::none;
}

// The distance from the left end of the top chord to its bearing pin.
double leftPinStation(const LoadContext& context) {
    const TrussEndInput& left = context.input.LeftEnd;
    return BearingEndDistance(context.input, End::left, left.TopChordAdjustment + left.SupportWidth,
                              context.bearings.BearingOffset[End::left]);
}

double topChordLength(const TrussInput& input) {
    return input.RightEnd.TopChordEnd - input.LeftEnd.TopChordEnd;
}

// A group with the dead load on the whole top chord, and the live load only from `start` to `end`.
TrussLoadGroup partlyLoadedGroup(const LoadContext& context, int number, TextId name, double start,
                                 double end) {
    TrussLoadGroup group = addedGroup(context.services, context.job, number, name);
    const auto add = [&](double from, double to, TopChordLoads perArea, bool replaces) {
        TrussGroupLoad load;
        load.LoadNumber = group.Loads.size() + 1;
        load.LoadTypeID = LoadType::uniform;
        load.LoadUnitsID = areaLoadUnits;
        load.ReplacesApplicationLoad = replaces;
        load.LoadStartLocation = from;
        load.LoadEndLocation = to;
        load.LoadLength = to - from;
        // Pressure times spacing gives load per length: 10 psf is 0.0694 psi, and at 24 in that
        // makes 1.67 lb/in.
        load.StartDeadLoad = load.EndDeadLoad = perArea.dead * group.LoadGroupOCSpacing;
        load.StartLiveLoad = load.EndLiveLoad = perArea.live * group.LoadGroupOCSpacing;
        load.DeadLoadClass = LoadClass::dead;
        load.LiveLoadClass = context.parameters.ApplicationLoadTYPE;
        group.Loads.add(load);
    };
    const TopChordLoads base = topChordLoads(context.job);
    // This load takes the place of the application load over the whole chord and has no live part,
    // which clears the base live load. The second load must not replace anything, or the dead load
    // would be lost where it lies.
    add(0, topChordLength(context.input), {.dead = base.dead}, true);
    add(start, end, {.live = base.live}, false);
    // Comes after both loads are in, because the classes are taken from the group's loads.
    registerLoadClasses(context.services, context.job, group);
    return group;
}

// Splits the live load at the middle between the pins. With the left pin at 2 and a span of 240,
// the halves run from 2 to 122 and from 122 to 242. They are clipped to the chord, as a pin may
// lie beyond its end.
void AddExtraLoadCheckGroups(const LoadContext& context, TrussLoadList& list) {
    const double leftPin = leftPinStation(context), span = context.job.chords.DesignSpan;
    const double middle = leftPin + span / 2;
    list.Groups.add(partlyLoadedGroup(context, rightHalfGroup, textLiveLoadOnRightHalf, middle,
                                      std::min(topChordLength(context.input), leftPin + span)));
    list.Groups.add(
        partlyLoadedGroup(context, leftHalfGroup, textLiveLoadOnLeftHalf, std::max(0.0, leftPin), middle));
}

bool pulls(const TrussGroupLoad& load, Pull way) {
    return hasLiveLoad(load) && load.LoadTypeID != LoadType::axial && pullOf(load) == way;
}

// Whether live loads of one class press on the truss and lift it. Classes have combinations without each
// other.
bool pullsBothWays(const LoadContext& context, const TrussLoadGroup& group) {
    return std::ranges::any_of(allLoadClasses, [&](LoadClass loadClass) {
        const auto isPulled = [&](Pull way) {
            return std::ranges::any_of(group.Loads, [&](const TrussGroupLoad& load) {
                return load.LiveLoadClass == loadClass && pulls(load, way);
            });
        };
        const bool hasBaseLoad =
            loadClass == context.parameters.ApplicationLoadTYPE && topChordLoads(context.job).live > 0;
        // Lift is needed in either case; the base live load can only stand for the pressing side.
        // A group where wind lifts and snow presses is not repeated, since no single class does
        // both.
        return isPulled(Pull::up) && (hasBaseLoad || isPulled(Pull::down));
    });
}

// Works on its own copy, so the entered group stays in the list with its loads complete. Axial
// loads pull neither way here and remain in both repeats. The lifting repeat also goes without the
// base live load, which would press against it.
TrussLoadGroup pulledOneWay(TrussLoadGroup group, Pull way) {
    group.RepeatsAnother = true;
    group.WithoutBaseLiveLoad = way == Pull::up;
    for (TrussGroupLoad& load : group.Loads) {
        if (!pulls(load, way == Pull::up ? Pull::down : Pull::up)) continue;
        dropLiveLoad(load);
    }
    return group;
}

// Live loads that lift the truss may be absent while the others act, and the other way round (ASCE 7, 2.4.1).
void repeatGroupsPulledBothWays(const LoadContext& context, TrussLoadList& list) {
    // Counted before the loop, so that repeats are not repeated in turn. Of three groups with one
    // pulled both ways, five result, and positions 4 and 5 are not visited.
    const int entered = list.Groups.size();
    for (int position = 1; position <= entered; ++position) {
        if (!pullsBothWays(context, list.Groups[position])) continue;
        for (const Pull way : {Pull::down, Pull::up})
            list.Groups.add(pulledOneWay(list.Groups[position], way));
    }
}

}  // namespace

// Works on a copy of the stored groups, whose stations stay on the grid line for the next layout.
// The order of the steps matters. Entered loads are laid on the chords first, because the extra
// check groups are made in chord stations already. Those groups come before the repeats so that
// they can be repeated too, and the free ends come last so that groups already split by their pull
// are also fixed at the tips.
TrussLoadList BuildTrussLoadList(const LoadContext& context, const StoredLoadGroups& stored) {
    TrussLoadList list{stored.Groups, stored.Groups.size()};
    for (TrussLoadGroup& group : list.Groups) {
        for (TrussGroupLoad& load : group.Loads) layOnChord(context, load);
    }
    if (bExtraLoadCheckApplies(context.parameters)) AddExtraLoadCheckGroups(context, list);
    repeatGroupsPulledBothWays(context, list);
    repeatGroupsForFreeEnds(context, list);
    return list;
}

int AddSafeLoadGroup(const LoadContext& context, TrussLoadList& list) {
    TrussLoadGroup group = addedGroup(context.services, context.job, safeLoadGroup, textSafeLoadGroup);
    // Entered by hand, as the group has no loads from which its class could be taken.
    RegisterGroupLoadClass(context.services, context.job, group, LoadClass::live);
    list.Groups.add(std::move(group));
    // Positions count from 1, so the size is the position of the group just added.
    return list.Groups.size();
}

}  // namespace trelvapi
