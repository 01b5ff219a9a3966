// The additional loads of a truss, in groups that are designed one by one. Inches, radians and pounds.
#pragma once
#include <string>

#include "Enums.h"

namespace trelvapi {

// The job file holds further kinds, which carry no load.
enum class LoadType { point = 1, uniform = 3, tapered = 4, angled = 5, axial = 6, roaming = 10 };
enum class LoadedChord { top = 1, bottom = 2, both = 3 };

struct TrussGroupLoad {
    int LoadNumber = 0;  // within its group, from 1
    LoadType LoadTypeID = LoadType::point;
    LoadedChord LoadingChordID = LoadedChord::top;
    bool ReplacesApplicationLoad = false;  // where it lies, in place of adding to it

    // Stored from the left grid line; in a layout's list from the start of the loaded chord.
    double LoadStartLocation = 0;
    double LoadEndLocation = 0;
    double LoadLength = 0;

    // lb or lb/in. An angled load has its vertical part at the start and its horizontal part at the end.
    double StartDeadLoad = 0;
    double StartLiveLoad = 0;
    double EndDeadLoad = 0;
    double EndLiveLoad = 0;
    double AnglefromHorizontal = 0;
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

struct TrussLoadGroup {
    int LoadGroup = 0;  // 1 to 9 in the job file; 11 and 12 the extra load checks, 13 the safe load
    double LoadGroupOCSpacing = 0;
    int LoadGroupLaminationID = 0;
    int LoadGroupTrussQuantity = 0;
    std::string LoadGroupComment;
    bool RepetitiveFlag = false;  // its trusses count as repetitive members
    Table<TrussGroupLoad> Loads;

    bool operator==(const TrussLoadGroup&) const = default;
};

// The groups as one layout carries them. They go by their position here, not by their number.
struct TrussLoadList {
    Table<TrussLoadGroup> Groups;
    int BaseGroupIndex = 0;  // the group of the application loads, which has no loads of its own

    bool operator==(const TrussLoadList&) const = default;
};

}  // namespace trelvapi
