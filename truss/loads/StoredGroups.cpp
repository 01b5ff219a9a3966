// From the rows of the job file to loads in pounds and inches.
#include <algorithm>
#include <cmath>

#include "CheckFactors.h"
#include "GroupClasses.h"
#include "LoadGroups.h"
#include "TextNumbers.h"
#include "truss/jobfiles/LoadGroupRows.h"

namespace trelvapi {

namespace {

constexpr double doubledTrussSpacing = 12;  // inches: trusses put so close for a load do not share it

// Leaves the thrusts alone, so direct must work them out beforehand.
void scale(TrussGroupLoad& load, double factor) {
    for (double* magnitude : {&load.StartDeadLoad, &load.StartLiveLoad, &load.EndDeadLoad, &load.EndLiveLoad})
        *magnitude *= factor;
}

// Makes one force of the entered magnitude: these shares of it press downward and push to the right.
void direct(TrussGroupLoad& load, double down, double right) {
    // The thrusts need the magnitudes as entered, so they come before the scaling by the downward
    // share. A single force has no second magnitude, hence the zeros at the end.
    load.DeadThrust = load.StartDeadLoad * right;
    load.LiveThrust = load.StartLiveLoad * right;
    load.EndDeadLoad = load.EndLiveLoad = 0;
    scale(load, down);
}

// The angle is in radians. A load of 100 at 30 degrees, down and to the left, becomes 50 downward
// and a thrust of -86.6. With SlottedBraceFlag set, the downward part is dropped and the thrust
// stays.
void resolveAngledLoad(TrussGroupLoad& load) {
    const int direction = load.LoadAppliedToID;
    const int down = direction == appliedUpLeft || direction == appliedUpRight ? -1 : 1;
    const int right = direction == appliedDownRight || direction == appliedUpRight ? 1 : -1;
    direct(load, load.SlottedBraceFlag ? 0 : down * std::sin(load.AnglefromHorizontal),
           right * std::cos(load.AnglefromHorizontal));
}

// An axial load pulls away from the chord at its end.
void directAxialLoad(TrussGroupLoad& load) {
    // A load of 500 at the right end gives a thrust of 500, at the left end -500, and at another
    // reference no thrust at all. The vertical part is zero in all three cases.
    const int end = load.ReferenceLocationID;
    direct(load, 0, end == numberOf(End::left) ? -1 : end == numberOf(End::right) ? 1 : 0);
}

void resolveMagnitudes(TrussGroupLoad& load, double spacing) {
    switch (load.LoadTypeID) {
        case LoadType::point:
        case LoadType::roaming:
            // A point load entered per length is gathered over the spacing: 10 at a spacing of 24
            // becomes 240.
            return direct(load, load.LoadUnitsID == lineLoadUnits ? spacing : 1, 0);
        case LoadType::uniform:
            // A uniform load is handled from here on as a tapered one with equal ends.
            load.EndDeadLoad = load.StartDeadLoad;
            load.EndLiveLoad = load.StartLiveLoad;
            [[fallthrough]];
        case LoadType::tapered:
            if (load.LoadUnitsID == areaLoadUnits) scale(load, spacing);
            return;
        case LoadType::angled:
            return resolveAngledLoad(load);
        case LoadType::axial:
            return directAxialLoad(load);
    }
    // A type not listed above keeps no magnitude.
    scale(load, 0);
}

void resolve(TrussGroupLoad& load, double spacing) {
    resolveMagnitudes(load, spacing);
    // Placement cuts base loads away wherever a replacing load has a stretch, so the flag may stay
    // on distributed loads only.
    if (!isDistributed(load)) load.ReplacesApplicationLoad = false;
    if (isDistributed(load) || load.LoadTypeID == LoadType::roaming)
        load.LoadLength = load.LoadEndLocation - load.LoadStartLocation;
    // Tested after the magnitudes are resolved. Without a dead part, the load takes its live class
    // here as well, so no dead class is named for it.
    load.DeadLoadClass = hasDeadLoad(load) ? LoadClass::dead : load.LiveLoadClass;
}

// Whether the load can be placed. Anything else would be left out of the analysis without a word.
bool canBePlaced(const TrussGroupLoad& load) {
    // These tests, and those on the applied codes below, compare by order, so they depend on the
    // sequence of the enumerators and constants.
    if (load.LiveLoadClass > LoadClass::earthquake) return false;
    if (hasLiveLoad(load) && load.LiveLoadClass < LoadClass::live) return false;

    const bool onOneChord =
        load.LoadingChordID == LoadedChord::top || load.LoadingChordID == LoadedChord::bottom;
    const int applied = load.LoadAppliedToID;
    switch (load.LoadTypeID) {
        case LoadType::point:
            return onOneChord && applied >= appliedAtPosition && applied <= appliedOnInvertedClip;
        case LoadType::angled:
            return onOneChord && applied >= appliedDownLeft && applied <= appliedUpRight;
        case LoadType::uniform:
        case LoadType::tapered:
        case LoadType::axial:
            return onOneChord;
        case LoadType::roaming:
            return onOneChord || load.LoadingChordID == LoadedChord::both;
    }
    // Types outside the list pass, their magnitudes already set to zero by resolveMagnitudes.
    return true;
}

bool pullsUpward(const TrussGroupLoad& load) {
    // Downward is positive, so a negative live magnitude lifts.
    return load.StartLiveLoad < 0 || load.EndLiveLoad < 0;
}

void resolveGroup(Services& services, const JobRecords& job, bool unscaled, TrussLoadGroup& group) {
    if (group.Loads.empty()) refuseGroup(services, textGroupWithoutLoads, group);
    if (group.Loads.size() > mostLoadsInGroup) refuseGroup(services, textGroupWithTooManyLoads, group);

    const double spacing = group.LoadGroupOCSpacing;
    // A group at 12 in where the application has 24 counts as doubled and gets no repetitive flag.
    // If the application is at 12 too, RepetitiveFlag decides.
    const bool doubled = spacing == doubledTrussSpacing && job.input.ApplicationOCSpacing != spacing;
    group.RepetitiveFlag =
        !doubled && RepetitiveFlag(job.input, job.parameters, spacing, group.LoadGroupTrussQuantity);

    for (TrussGroupLoad& load : group.Loads) {
        // With unscaled set, a spacing of 1 leaves area and line loads as entered. The checks that
        // follow read the resolved values, so this comes first.
        resolve(load, unscaled ? 1 : spacing);
        if (!canBePlaced(load)) refuseGroup(services, textGroupWithUnknownLoad, group);
        if (pullsUpward(load)) group.GroupUpliftFlags[load.LiveLoadClass] = true;
    }
    registerLoadClasses(services, job, group);
}

}  // namespace

StoredLoadGroups ReadLoadGroups(Services& services, const JobFile& file, const JobRecords& job,
                                const GroupReading& reading) {
    StoredLoadGroups stored;
    for (TrussLoadGroup& group : ReadLoadGroupRows(file, job.identity.MemberTypeIDIndex)) {
        stored.LoadGroupsChosen = reading.chosen.has_value();
        // Tested before the choice of groups, so a number out of range is refused even in a group
        // that was not chosen.
        if (group.LoadGroup < 1 || group.LoadGroup > mostStoredGroups ||
            stored.Groups.size() == mostStoredGroups)
            refuseGroup(services, textGroupNumberOutOfRange, group);
        if (reading.chosen && std::ranges::count(*reading.chosen, group.LoadGroup) == 0) continue;
        resolveGroup(services, job, reading.unscaled, group);
        stored.Groups.add(std::move(group));
    }
    // Numbered by how many groups were kept, not by their own numbers: after groups 2 and 5 it
    // becomes 3.
    stored.Groups.add(addedGroup(services, job, stored.Groups.size() + 1, textApplicationLoads));

    // Runs after the application group is added, so that it gets the fraction too.
    for (TrussLoadGroup& group : stored.Groups)
        group.Durations.DeadLoadFraction =
            deadLoadFraction(job.parameters.BaseLoads, topChordLoads(job).dead);
    return stored;
}

}  // namespace trelvapi
