/*
 * Describes in constant tables what the load editor shows for a type of load, and uses the same
 * tables to correct a load's choices. A layout names just what differs from the defaults of
 * LoadLayout, and LoadLayouts ties the types to the layouts, which several types may share. Both
 * the display and the repair go through layoutOf, so a type missing from that table has neither. A
 * load's type must be set before its choices are repaired.
 */
#include "LoadLayouts.h"

#include "truss/units/UOMSettings.h"

namespace trelvapi {

namespace {

constexpr TextId textStartAndEnd{3186};
constexpr TextId textLiveAtStartAndEnd{3187};
constexpr TextId textDeadAtStartAndEnd{3188};
constexpr TextId textLiveAlongAngle{3189};
constexpr TextId textDeadAlongAngle{3190};
constexpr TextId textLocationOnTruss{3199};
constexpr TextId textLiveAlongChord{3200};
constexpr TextId textDeadAlongChord{3201};
constexpr TextId tipPlaceOfLoad{3255};
constexpr TextId tipPlaceOnTruss{3290};

// The same code twice leaves a single choice, so repair turns any other unit into force.
constexpr Codes forceOnly{numberOf(Quantity::force), numberOf(Quantity::force)};
constexpr Codes lineOrAreaLoad{numberOf(Quantity::lineLoad), numberOf(Quantity::areaLoad)};
// Wider than the default range, which ends at 2.
constexpr Codes eitherOrBothChords{numberOf(LoadedChord::top), numberOf(LoadedChord::both)};
constexpr Codes atPosition{appliedAtPosition, appliedAtPosition};
constexpr Codes atPanelPoints{appliedAtPanelPoints, appliedAtPanelPoints};
constexpr Codes directions{appliedDownLeft, appliedUpRight};

constexpr LoadLayout SingleLocationLayout{.startTip = tipPlaceOfLoad};

// Fields named in such a list must stand in the order in which LoadLayout declares them, or the
// code does not compile.
constexpr LoadLayout SingleLocationLayoutWithoutChord{
    .locationCaption = textLocationOnTruss, .startTip = tipPlaceOnTruss, .chordShown = false};

constexpr LoadLayout AnywhereLoadLayout{
    .locations = 2, .locationCaption = textStartAndEnd, .chords = eitherOrBothChords};

constexpr LoadLayout UniformLoadLayout{.locations = 2,
                                       .locationCaption = textStartAndEnd,
                                       .distributed = true,
                                       .units = lineOrAreaLoad,
                                       .sideViews = atPosition,
                                       .sidePicture = false,
                                       .endPicture = false};

// Starts from a copy of the uniform layout, so a change there reaches tapered loads too. The
// function runs while compiling, since an initializer list cannot begin with another layout's
// values.
constexpr LoadLayout TaperedLoadLayout = [] {
    LoadLayout layout = UniformLoadLayout;
    layout.liveCaption = textLiveAtStartAndEnd;
    layout.deadCaption = textDeadAtStartAndEnd;
    layout.endMagnitudes = true;
    return layout;
}();

constexpr LoadLayout AngledLoadLayout{.liveCaption = textLiveAlongAngle,
                                      .deadCaption = textDeadAlongAngle,
                                      .angle = true,
                                      .units = forceOnly,
                                      .sideViews = directions,
                                      .endView = onOneSide,
                                      .endPicture = false};

// With no locations, repairChoices leaves ReferenceLocationID alone, because here it holds the
// chord's end that the user chose.
constexpr LoadLayout ReferenceOnlyLayout{.locations = 0,
                                         .liveCaption = textLiveAlongChord,
                                         .deadCaption = textDeadAlongChord,
                                         .units = forceOnly,
                                         .sideViews = atPosition,
                                         .sidePicture = false,
                                         .endPicture = false};

// Without codes for units and chords, repair leaves both as they are. The default would have
// forced them into 1 to 2.
constexpr LoadLayout WindScreenLayout{.screen = true,
                                      .chordShown = false,
                                      .units = std::nullopt,
                                      .chords = std::nullopt,
                                      .sideViews = atPanelPoints,
                                      .endView = onOneSide,
                                      .sidePicture = false,
                                      .endPicture = false};

// The pointers stay valid because the layouts are constants of the whole program. A new type needs
// a row here to get a layout.
constexpr std::pair<LoadType, const LoadLayout*> LoadLayouts[] = {
    // clang-format off
    {LoadType::point,   &SingleLocationLayout            },
    {secondPointLoad,   &SingleLocationLayout            },
    {LoadType::uniform, &UniformLoadLayout               },
    {LoadType::tapered, &TaperedLoadLayout               },
    {LoadType::angled,  &AngledLoadLayout                },
    {LoadType::axial,   &ReferenceOnlyLayout             },
    {windScreen,        &WindScreenLayout                },
    {loadWithoutChord,  &SingleLocationLayoutWithoutChord},
    {thirdPointLoad,    &SingleLocationLayout            },
    {LoadType::roaming, &AnywhereLoadLayout              },
    // clang-format on
};

// Both ends of the range are allowed: with codes 1 to 2, a 2 stays and a 3 becomes 1. A missing
// range changes nothing.
void repair(int& choice, const std::optional<Codes>& allowed) {
    if (allowed && !allowed->contain(choice)) choice = allowed->first;
}

}  // namespace

const LoadLayout* layoutOf(LoadType type) {
    for (const auto& [known, layout] : LoadLayouts) {
        if (known == type) return layout;
    }
    return nullptr;
}

// Brings a load into line after its type has changed. A uniform load that becomes a point load
// loses its end location, gets AddReplaceID 1 and LoadOffsetID 1, and keeps its units if their
// code is 1 or 2.
void repairChoices(LoadGroupDetail& load) {
    const LoadLayout* layout = layoutOf(load.type());
    // A load of an unknown type is left wholly as it is.
    if (!layout) return;
    // One or two locations are measured from the left end, whatever was chosen before.
    if (layout->locations > 0) load.ReferenceLocationID = numberOf(End::left);
    if (layout->locations < 2) load.LoadEndLocation = 0;
    if (!layout->distributed) load.AddReplaceID = inAddition;
    // Overwritten without a test, as a layout allows one value and not a range.
    load.LoadOffsetID = layout->endView;
    repair(load.LoadAppliedToID, layout->sideViews);
    repair(load.LoadUnitsID, layout->units);
    repair(load.LoadingChordID, layout->chords);
}

}  // namespace trelvapi
