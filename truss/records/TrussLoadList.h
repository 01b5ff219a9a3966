// The additional loads of a truss, in groups that are designed one by one. Inches, radians and pounds.
#pragma once
#include <algorithm>
#include <string>

#include "Enums.h"

namespace trelvapi {

// The kinds of loads that a design knows. The job file holds further kinds, which carry no load.
enum class LoadType { point = 1, uniform = 3, tapered = 4, angled = 5, axial = 6, roaming = 10 };
constexpr LoadType windScreen{7}, secondPointLoad{2};

// Whether a load of this type has a start and an end.
constexpr bool isStretch(LoadType type) {
    return type == LoadType::uniform || type == LoadType::tapered || type == LoadType::roaming;
}

enum class LoadedChord { top = 1, bottom = 2, both = 3 };

// Values of LoadAppliedToID: where a point load stands, and where an angled one points.
enum AppliedTo : int {
    appliedAtPosition = 1,
    appliedAtPanelPoints = 2,  // shared by the pins on both sides
    appliedOnHeader = 3,       // this and the next go to the nearest pin
    appliedOnInvertedClip = 4,
    appliedDownLeft = 5,
    appliedDownRight = 6,
    appliedUpLeft = 7,
    appliedUpRight = 8,
};

// The values of LoadUnitsID that are given per inch of spacing
constexpr int lineLoadUnits = 2;  // of a point load
constexpr int areaLoadUnits = 3;  // of a distributed load

struct TrussGroupLoad {
    int LoadNumber = 0;  // within its group, from 1
    LoadType LoadTypeID = LoadType::point;
    LoadedChord LoadingChordID = LoadedChord::top;
    bool ReplacesApplicationLoad = false;  // where it lies, in place of adding to it

    // The places of the load, stored from the left grid line; in a layout's list they count from the start of
    // the loaded chord.
    double LoadStartLocation = 0;
    double LoadEndLocation = 0;
    double LoadLength = 0;

    // The magnitudes, in lb or lb/in. They press downward, as soon as a design has read them.
    double StartDeadLoad = 0;
    double StartLiveLoad = 0;
    double EndDeadLoad = 0;
    double EndLiveLoad = 0;
    // What angled and axial loads push along the chord, in lb to the right. It follows from the magnitude.
    double DeadThrust = 0;
    double LiveThrust = 0;
    double AnglefromHorizontal = 0;
    bool SlottedBraceFlag = false;  // an angled load that has no vertical part
    LoadClass DeadLoadClass = LoadClass::none;
    LoadClass LiveLoadClass = LoadClass::none;  // "LoadClassID" of the job file

    // Codes of the load window's lists
    int LoadAppliedToID = 0;
    int ReferenceLocationID = 0;
    int LoadUnitsID = 0;
    std::string LoadComment;

    // Where a layout takes a concentrated load
    int ChordMember = 0;
    End MemberEnd = End::left;  // left is the member's start
    int PanelPointNode = 0;

    bool operator==(const TrussGroupLoad&) const = default;
};

inline bool hasDeadLoad(const TrussGroupLoad& load) {
    return load.StartDeadLoad != 0 || load.EndDeadLoad != 0 || load.DeadThrust != 0;
}
inline bool hasLiveLoad(const TrussGroupLoad& load) {
    return load.StartLiveLoad != 0 || load.EndLiveLoad != 0 || load.LiveThrust != 0;
}
inline void dropLiveLoad(TrussGroupLoad& load) {
    load.StartLiveLoad = load.EndLiveLoad = load.LiveThrust = 0;
    load.LiveLoadClass = LoadClass::none;
}
// The way in which the live part of a load pulls, all in all.
enum class Pull { down, up };
inline Pull pullOf(const TrussGroupLoad& load) {
    return load.StartLiveLoad + load.EndLiveLoad < 0 ? Pull::up : Pull::down;
}
inline bool isDistributed(const TrussGroupLoad& load) {
    return load.LoadTypeID == LoadType::uniform || load.LoadTypeID == LoadType::tapered;
}
// The chord whose length a load is measured along: for a load on both chords, the top one.
inline Chord chordOf(const TrussGroupLoad& load) {
    return load.LoadingChordID == LoadedChord::bottom ? Chord::bottom : Chord::top;
}

struct GroupLoadClass {
    LoadClass ClassNumber = LoadClass::none;
    double ClassFactor = 0;  // its duration factor
    int ClassPercent = 0;    // the same, rounded

    bool operator==(const GroupLoadClass&) const = default;
};

struct GroupDurationRecord {
    Table<GroupLoadClass> Classes;  // those that the group holds, in the order in which they were met
    double DeadLoadFraction = 0;    // of the top chord's base loads

    bool operator==(const GroupDurationRecord&) const = default;
};

// The places that a roaming load may take, as x of the model.
struct LoadRange {
    LoadedChord chord = LoadedChord::top;
    double start = 0;
    double end = 0;

    bool overlaps(double left, double right) const { return start < right && (end > left || start == left); }
    double nearestTo(double x) const { return std::max(std::min(x, end), start); }
    bool isOn(Chord loaded) const {
        return chord == LoadedChord::both || numberOf(chord) == numberOf(loaded);
    }

    auto operator<=>(const LoadRange&) const = default;
};

constexpr int safeLoadGroup = 13;
constexpr int mostLoadsInGroup = 20;

struct TrussLoadGroup {
    int LoadGroup = 0;  // 1 to 9 in the job file; 11 and 12 the extra load checks; or safeLoadGroup
    double LoadGroupOCSpacing = 0;
    int LoadGroupLaminationID = 0;
    int LoadGroupTrussQuantity = 0;
    std::string LoadGroupComment;
    bool RepetitiveFlag = false;  // its trusses count as repetitive members
    Table<TrussGroupLoad> Loads;

    // The engine has repeated a group, to put its roaming loads on the free end of a chord, or to leave out
    // what presses on the truss or what lifts it.
    bool RepeatsAnother = false;
    bool WithoutBaseLiveLoad = false;

    // These two follow from the loads, and are worked out by a design run.
    GroupDurationRecord Durations{};
    ByLoadClass<bool> GroupUpliftFlags{};  // a live load of that class pulls upward

    bool operator==(const TrussLoadGroup&) const = default;
};

// The groups as one layout carries them. They go by their position here, not by their number.
struct TrussLoadList {
    Table<TrussLoadGroup> Groups;
    int BaseGroupIndex = 0;  // the group of the application loads, which has no loads of its own

    bool operator==(const TrussLoadList&) const = default;
};

}  // namespace trelvapi
