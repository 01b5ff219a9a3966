#include "KindEdits.h"

#include <algorithm>

#include "FloorEdits.h"
#include "HangerEdits.h"
#include "LoadEdits.h"
#include "ProductEdits.h"
#include "SpanEdits.h"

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
    if (input.IsLattica() == isOpenWeb(kind)) return;
    input.IsLattica(isOpenWeb(kind));
    input.OutputData().ResetAnalysis(isOpenWeb(kind), true);
}

// A top chord is far less steep than a roof may be, and a ridge points upward.
void fitSlopeToKind(Editing member) {
    MemberValues& record = member.record();
    const auto isAsSteep = [&](const cItem& entry) {
        return platform::as<float>(entry.Value) >= std::abs(record.Slope);
    };
    const bool hangs = record.Slope < 0 && ProfileCode(record) == pitchedProfile;
    if (hangs || std::ranges::none_of(slopeChoices(member).Entries, isAsSteep)) slopeWithHangers(member, 0);
}

void fitInputsToKind(Editing member, Kind kind) {
    clsInputData& input = member.input();
    const KindInputs inputs = inputsOf(member);
    if (kind != Kind::parallelTruss || !inputs.FloorMaterials) input.CheckPerformance(inputs.FloorMaterials);
    if (IsIJoistSelected(member.record())) input.UnbracedLengthBottom(unbracedContinuous);
    if (!inputs.RoamingLoad) input.AppRoamingLoad(0);
    member.record().ClearSpan = isOpenWeb(kind);
    fitSpansToKind(member);
    fitSlopeToKind(member);
    raiseAppLoads(member);
}

void proposeMissingRatios(Editing member) {
    const MemberValues& record = member.record();
    const bool stiffer = IsFloorUse(record) && !IsBeamSelected(record);
    if (record.LLDefl == 0) useListedRatio(member, RatioLoad::live, stiffer ? stifferRatio : smallestRatio);
    if (record.TLDefl == 0) useListedRatio(member, RatioLoad::total, smallestRatio);
}

// A stricter ratio that was typed comes back with the use that it was typed for.
void bringBackRatio(Editing member, RatioLoad load, const MemberValues& before) {
    if (ratioOf(before, load) > ratioOf(member.record(), load))
        enterRatio(member, load, std::to_string(ratioOf(before, load)), 0);
}

void chooseUse(Editing member, bool floor) {
    const clsInput& record = member.record();
    const std::shared_ptr<const MemberValues> returning =
        IsFloorUse(record) != floor ? record.otherUse : nullptr;
    changeUse(member, floor);
    member.input().CheckPerformance(inputsOf(member).FloorMaterials);
    proposeMissingMaterials(member);

    const bool stiffer = IsLatticaSelected(record) || (floor && IsIJoistSelected(record));
    useListedRatio(member, RatioLoad::live, stiffer ? stifferRatio : smallestRatio);
    useListedRatio(member, RatioLoad::total, smallestRatio);
    if (!returning) return;
    for (const RatioLoad load : {RatioLoad::live, RatioLoad::total}) bringBackRatio(member, load, *returning);
}

}  // namespace

void chooseKind(Editing member, Kind kind) {
    if (kind == Kind::residentialJoist && !inputsOf(member).ResidentialKind) kind = Kind::joist;
    if (!mayBecome(member, kind)) return;

    clsInputData& input = member.input();
    if (!takesHoles(kind)) input.DeleteHoles();
    ResetAnalysisForKind(input, kind);
    input.Category(seriesOf(kind));
    useFor(member, IsFloorUse(member.record()));
    input.Profile(ProfileCode(kind));
    fitInputsToKind(member, kind);
    pickFirstEntries(member);
    proposeMissingRatios(member);
    proposeMissingMaterials(member);
}

void chooseFloor(Editing member) {
    const Kind kind = kindOf(member);
    const bool keepsSlope = !IsFloorUse(member.record()) && (!isOpenWeb(kind) || kind == Kind::parallelTruss);
    const float slope = keepsSlope ? member.record().Slope : 0;
    slopeWithHangers(member, 0);
    if (isOpenWeb(kind) && kind != Kind::parallelTruss) chooseKind(member, Kind::parallelTruss);
    chooseUse(member, true);
    if (kind == Kind::taperedJoist) member.input().Profile(taperedProfile);  // which a floor refuses
    if (slope == 0) return;

    // A click on Floor and back must not level the roof.
    MemberValues roof = *member.record().otherUse;
    roof.Slope = slope;
    member.record().otherUse = std::make_shared<const MemberValues>(roof);
}

void chooseRoof(Editing member) {
    const std::shared_ptr<const MemberValues> roof =
        IsFloorUse(member.record()) ? member.record().otherUse : nullptr;
    chooseUse(member, false);
    if (!roof || roof->Slope == 0) return;
    slopeWithHangers(member, roof->Slope);
    fitSlopeToKind(member);
}

}  // namespace selvara
