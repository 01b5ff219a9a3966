/*
 * Changes a member's kind, or its use as floor or roof, and then repairs the inputs that no longer
 * suit it. The three public clicks run inside keepEntries, which stores a snapshot of the record
 * before the click and afterwards puts back the entries that have an input again. In between,
 * becomeKind sets series and profile and then fits spans, slope, loads, products and ratios to
 * them, while chooseUse changes occupancy and ratios. The snapshots stay in the record's
 * lastWithInput, so an entry can return several clicks later.
 */
#include "KindEdits.h"

#include <algorithm>

#include "FloorEdits.h"
#include "HangerEdits.h"
#include "LoadEdits.h"
#include "ProductEdits.h"
#include "SpanEdits.h"
#include "member/design/ProfileRise.h"

namespace selvara {
namespace {

constexpr int smallestRatio = 0, stifferRatio = 1;  // entries of their lists

// The series that stands for a kind until one of its products is picked. Beams have none in common.
const char* seriesOf(Kind kind) {
    if (isOpenWeb(kind)) return openWebSeries;
    if (kind == Kind::beam) return "";
    return kind == Kind::residentialJoist ? residentialSeries : joistSeries;
}

// Trusses have an analysis and a design of their own.
void ResetAnalysisForKind(clsInputData& input, Kind kind) {
    // A step from one truss to another ends here, as the flag already matches; the analysis is
    // reset when the member changes between open web and other kinds.
    if (input.IsLattica() == isOpenWeb(kind)) return;
    input.IsLattica(isOpenWeb(kind));
    input.OutputData().ResetAnalysis(isOpenWeb(kind), true);
}

bool fitsKind(Editing member, float slope) {
    // The range comes from the profile in the record, so the new profile must be set before this
    // is asked.
    return slopeRange(ProfileCode(member.record())).holds(slope);
}

// ---- What is typed stays. A click changes it only where the member then has no input for it, and the click
// that brings the input back brings the value back.

void bringBackSlope(Editing member, const MemberValues& from) {
    if (fitsKind(member, from.Slope)) slopeWithHangers(member, from.Slope);
}

struct KeptEntry {
    bool KindInputs::*Input;
    void (*BringBack)(Editing member, const MemberValues& from);
};
// An entry's position here is also its position in lastWithInput, so both loops of keepEntries
// depend on the same order.
constexpr KeptEntry keptEntries[] = {
    {&KindInputs::TopLateralSupport,
     [](Editing member, const MemberValues& from) { member.input().UnbracedLengthTop(from.UnBracedTop); }},
    {&KindInputs::BottomLateralSupport,
     [](Editing member, const MemberValues& from) {
         member.input().UnbracedLengthBottom(from.UnBracedBottom);
     }},
    {&KindInputs::RoamingLoad,
     [](Editing member, const MemberValues& from) { member.input().AppRoamingLoad(from.AppRoamingLoad); }},
    {&KindInputs::FloorRating,
     [](Editing member, const MemberValues& from) { checkFloorRating(member, from.CheckPerformance); }},
    {&KindInputs::FloorMaterials,
     [](Editing member, const MemberValues& from) {
         if (member.record().Glued != from.Glued) chooseAttachment(member, attachmentChoices(from).Chosen);
     }},
    {&KindInputs::MemberSlope, bringBackSlope},
    {&KindInputs::TopChordSlope, bringBackSlope},
};

template <class Click>
void keepEntries(Editing member, Click click) {
    auto& lastWithInput = member.record().lastWithInput;
    lastWithInput.resize(std::size(keptEntries));
    // All slots filled by this click share one snapshot. It is taken before the click, which may
    // overwrite the entries.
    const auto before = std::make_shared<const MemberValues>(member.record());
    KindInputs inputs = inputsOf(member);
    inputs.TopChordSlope &= before->Slope != 0;  // none is entered yet
    // A slot whose input is absent keeps its older snapshot, which is the one that must come back
    // later.
    for (std::size_t i = 0; i < std::size(keptEntries); ++i)
        if (inputs.*keptEntries[i].Input) lastWithInput[i] = before;
    click();
    // Read again, because the click may have changed which inputs exist. A slot that is still null
    // has nothing to restore.
    inputs = inputsOf(member);
    for (std::size_t i = 0; i < std::size(keptEntries); ++i)
        if (inputs.*keptEntries[i].Input && lastWithInput[i])
            keptEntries[i].BringBack(member, *lastWithInput[i]);
}

void fitInputsToKind(Editing member, Kind kind) {
    clsInputData& input = member.input();
    const KindInputs inputs = inputsOf(member);
    // A parallel truss with floor materials keeps its rating as it is; elsewhere the rating is
    // switched on or off with the floor materials.
    if (kind != Kind::parallelTruss || !inputs.FloorMaterials) input.CheckPerformance(inputs.FloorMaterials);
    if (IsIJoistSelected(member.record())) input.UnbracedLengthBottom(unbracedContinuous);
    if (!inputs.RoamingLoad) input.AppRoamingLoad(0);
    member.record().ClearSpan = isOpenWeb(kind);
    fitSpansToKind(member);
    if (!fitsKind(member, member.record().Slope)) slopeWithHangers(member, 0);
    // The least live load depends on the kind: a floor joist with 30 psf that becomes a truss is
    // raised to 40.
    raiseAppLoads(member);
}

void proposeMissingRatios(Editing member) {
    // A ratio of 0 counts as missing. Others stay, so a typed 420 survives a change of kind.
    const MemberValues& record = member.record();
    const bool stiffer = IsFloorUse(record) && !IsBeamSelected(record);
    if (record.LLDefl == 0) useListedRatio(member, RatioLoad::live, stiffer ? stifferRatio : smallestRatio);
    if (record.TLDefl == 0) useListedRatio(member, RatioLoad::total, smallestRatio);
}

// A stricter ratio that was typed comes back with the use that it was typed for.
void bringBackRatio(Editing member, RatioLoad load, const MemberValues& before) {
    // The larger number is the stricter ratio. A former 600 replaces a listed 480, but a former
    // 420 does not.
    if (ratioOf(before, load) > ratioOf(member.record(), load))
        enterRatio(member, load, std::to_string(ratioOf(before, load)), 0);
}

void chooseUse(Editing member, bool floor) {
    const clsInput& record = member.record();
    // Taken before changeUse, which puts the loads of the use being left in leftOtherUse. It is
    // null when the use stays the same or the other use was not visited before.
    const auto returning = IsFloorUse(record) != floor ? record.leftOtherUse : nullptr;
    changeUse(member, floor);
    member.input().CheckPerformance(inputsOf(member).FloorMaterials);
    proposeMissingMaterials(member);

    // A truss takes the second live ratio on a roof too, an I-joist on a floor only.
    const bool stiffer = IsLatticaSelected(record) || (floor && IsIJoistSelected(record));
    useListedRatio(member, RatioLoad::live, stiffer ? stifferRatio : smallestRatio);
    useListedRatio(member, RatioLoad::total, smallestRatio);
    if (!returning) return;
    for (const RatioLoad load : {RatioLoad::live, RatioLoad::total})
        bringBackRatio(member, load, returning->front());
}

void becomeKind(Editing member, Kind kind) {
    if (kind == Kind::residentialJoist && !inputsOf(member).ResidentialKind) kind = Kind::joist;
    // This must come before the first change, so that a cancelled question leaves the member as it
    // was.
    if (!mayBecome(member, kind)) return;

    clsInputData& input = member.input();
    if (!takesHoles(kind)) input.DeleteHoles();
    ResetAnalysisForKind(input, kind);
    input.Category(seriesOf(kind));
    useFor(member, IsFloorUse(member.record()));
    // Has to precede fitInputsToKind, which checks the slope against the profile in the record.
    input.Profile(ProfileCode(kind));
    fitInputsToKind(member, kind);
    pickFirstEntries(member);
    proposeMissingRatios(member);
    proposeMissingMaterials(member);
}

}  // namespace

void chooseKind(Editing member, Kind kind) {
    keepEntries(member, [&] { becomeKind(member, kind); });
}

void chooseFloor(Editing member) {
    keepEntries(member, [&] {
        const Kind kind = kindOf(member);
        // keepEntries already holds the slope in its snapshot, so chooseRoof can bring it back.
        slopeWithHangers(member, 0);
        if (isOpenWeb(kind) && kind != Kind::parallelTruss) becomeKind(member, Kind::parallelTruss);
        chooseUse(member, true);
        if (kind == Kind::taperedJoist) member.input().Profile(taperedProfile);  // which a floor refuses
    });
}

void chooseRoof(Editing member) {
    keepEntries(member, [&] { chooseUse(member, false); });
}

}  // namespace selvara
