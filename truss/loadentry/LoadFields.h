// The boxes and lists of the load editor, each with the value of a load that it stands for.
#pragma once
#include <optional>

#include "truss/projects/LoadRows.h"
#include "truss/services/TextId.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

// The member pointer lets one piece of code read or write any box as load.*field.value, so the
// editor needs no branch for each box.
struct LoadField {
    // The kind decides which checks and which conversion LoadEditor::enter applies to the typed
    // text.
    enum Kind { location, magnitude, angle, screenValue };

    const char* name;
    double LoadGroupDetail::*value;
    Kind kind;
    TextId tip;
    int units = lengthUnits;  // of a screen's value, as a code of LoadUnitsID
};

// Works like LoadField, but for a member that holds the code of the chosen entry.
// LoadEditor::choose writes through it.
struct LoadList {
    const char* name;
    int LoadGroupDetail::*code;
    // Name of the lookup table with the entries, which also turns a stored code back into words,
    // as the type column of the Loads page does.
    const char* table;
    std::optional<TextId> tip;
};

namespace LoadFields {

using Load = LoadGroupDetail;
using enum LoadField::Kind;
// Plain integers, because LoadField::units also has to hold lengthUnits; enterScreenValue turns
// them back into a Quantity.
constexpr int force = numberOf(Quantity::force), lineLoad = numberOf(Quantity::lineLoad),
              areaLoad = numberOf(Quantity::areaLoad);

// Tell fields apart by their member pointer, not by address: constants like these have a separate
// copy in each source file that includes them.
constexpr LoadField start{"txtLoadStartLocation", &Load::LoadStartLocation, location, TextId{3254}};
constexpr LoadField end{"txtLoadEndLocation", &Load::LoadEndLocation, location, TextId{3255}};
constexpr LoadField startLive{"txtStartLiveLoad", &Load::StartLiveLoad, magnitude, TextId{3258}};
constexpr LoadField endLive{"txtEndLiveLoad", &Load::EndLiveLoad, magnitude, TextId{3259}};
constexpr LoadField startDead{"txtStartDeadLoad", &Load::StartDeadLoad, magnitude, TextId{3260}};
constexpr LoadField endDead{"txtEndDeadLoad", &Load::EndDeadLoad, magnitude, TextId{3261}};
constexpr LoadField slope{"txtAngleFromHorizontal", &Load::AnglefromHorizontal, angle, TextId{3262}};

// This and the next two give no units and so are read as lengths.
constexpr LoadField screenHeight{"txtWSHeight", &Load::WsScreenHeight, screenValue, TextId{3267}};
constexpr LoadField centreLine{"txtWSHeightToCL", &Load::WsCenterLineHeight, screenValue, TextId{3269}};
constexpr LoadField postSpacing{"txtWSPostSpacing", &Load::WsOnCenterPostSpacing, screenValue, TextId{3270}};
// The areaLoad unit also marks a field as a pressure: entering one makes enterScreenValue look for
// pressure on both sides.
constexpr LoadField pressure{"txtWSPressure", &Load::WsHorizontalWindPressure, screenValue, TextId{3268},
                             areaLoad};
constexpr LoadField oppositePressure{"txtWSPressureOpp", &Load::WsHorizontalWindPressureOpp, screenValue,
                                     TextId{3268}, areaLoad};
// The weight of a post is a force, while that of the screen below is a load per length.
constexpr LoadField postWeight{"txtWSPostWeight", &Load::WsPostWeight, screenValue, TextId{3271}, force};
constexpr LoadField screenWeight{"txtWSScreenWeight", &Load::WsScreenWeight, screenValue, TextId{3272},
                                 lineLoad};

constexpr LoadList type{"dbLoadType", &Load::LoadTypeID, "LoadTypesForCBO", TextId{3251}};
// Choosing from this list or the next moves both ends of the load to the reference.
constexpr LoadList referenceEnd{"dbReferenceLocation", &Load::ReferenceLocationID,
                                "LoadReferenceLocationsForCBO", TextId{3252}};
constexpr LoadList referencePoint{"dbReferencePoint", &Load::ReferencePointID, "LoadReferencePointsForCBO",
                                  TextId{3253}};
constexpr LoadList loadClass{"dbLoadClass", &Load::LoadClassID, "LoadClassesForCBO", TextId{3256}};
// The unit chosen here decides which limits apply to the magnitudes.
constexpr LoadList units{"dbLoadUnits", &Load::LoadUnitsID, "LoadUnitsForCBO", TextId{3257}};
constexpr LoadList chord{"dbLoadingChord", &Load::LoadingChordID, "LoadingChordForCBO", TextId{3263}};
// The one list without a tip, and the reason why LoadList::tip is optional.
constexpr LoadList addReplace{"dbAddReplace", &Load::AddReplaceID, "LoadAddReplaceForCBO", std::nullopt};
constexpr LoadList sideView{"dbSideView", &Load::LoadAppliedToID, "LoadAppliedToForCBO", TextId{3276}};
constexpr LoadList endView{"dbEndView", &Load::LoadOffsetID, "LoadOffsetsForCBO", TextId{3278}};

}  // namespace LoadFields

}  // namespace trelvapi
