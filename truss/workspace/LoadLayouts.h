// What the load editor shows for each type of load, and which choices that type allows.
#pragma once
#include <optional>

#include "truss/projects/LoadRows.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// The codes of a list from the first to the last. The first one takes the place of a choice that is not among
// them.
struct Codes {
    int first = 0, last = 0;

    bool contain(int code) const { return code >= first && code <= last; }
};

// These are types that a job file may hold, but no list offers.
constexpr LoadType loadWithoutChord{8}, thirdPointLoad{9};

// Values of LoadOffsetID and AddReplaceID
constexpr int centredOnTruss = 1, onOneSide = 2;
constexpr int inAddition = 1;

constexpr TextId textLocation{3007};
constexpr TextId textLiveLoad{3009};
constexpr TextId textDeadLoad{3010};
constexpr TextId tipStartOfLoad{3254};

// What the editor shows for a type of load. The defaults are those of a concentrated load.
struct LoadLayout {
    int locations = 1;  // a load with none stands at a chord's end, which the user chooses
    TextId locationCaption = textLocation;
    TextId startTip = tipStartOfLoad;
    TextId liveCaption = textLiveLoad;
    TextId deadCaption = textDeadLoad;

    bool distributed = false;  // it may replace the application's load, and reach to its chord's very end
    bool endMagnitudes = false;
    bool angle = false;
    bool screen = false;  // in the place of the magnitudes
    bool chordShown = true;

    // Without codes any choice may stay. The units are shown only where there is a choice of them.
    std::optional<Codes> units = Codes{1, 2};
    std::optional<Codes> chords = Codes{1, 2};
    Codes sideViews = {appliedAtPosition, appliedOnInvertedClip};
    int endView = centredOnTruss;

    // Whether the two small pictures mean anything for the load.
    bool sidePicture = true, endPicture = true;
};

// The layout of a type; null for a number that is no type.
const LoadLayout* layoutOf(LoadType type);

// Puts an allowed choice in the place of each that the load's type does not allow.
void repairChoices(LoadGroupDetail& load);

}  // namespace trelvapi
