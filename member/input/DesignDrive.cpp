// clsInputData: the design method, the loads of a design, and its start.
#include <algorithm>

#include "Refusals.h"
#include "clsInputData.h"
#include "platform/Numbers.h"

namespace selvara {

void clsInputData::DesignMethod(std::int32_t code) {
    if (code == designMethod) return;
    // The properties take the code first, since the loop below asks them whether the new method is
    // one of limit states.
    properties.DesignsMethod(code);
    designMethod = project->BuildingCode = code;
    output->DesignMethod(code);
    for (const int copy : allCopies) copies[copy].Loading.LimitStatesDesign(properties.LimitStatesMethod());
}

// ---- Durations

float& clsInputData::durationFactor(int loadType) {
    if (loadType < 0 || loadType >= loadTypeCount)
        throw platform::Error(platform::errIndex, "There is no such load type.");
    // The table has one row for each design method, allowable stress first, and
    // DesignMethodIndex() counts from 1. The result is a reference, through which
    // UserLoadDuration() changes the table.
    return durations[DesignMethodIndex() - 1][loadType];
}

void clsInputData::UserLoadDuration(int loadType, float factor) {
    // The factor is kept twice, in the table and in the loads. A bad load type throws here, before
    // the loads are touched.
    durationFactor(loadType) = factor;
    loads().UserLoadDuration(loadType, factor);
}

// Overwrites the factors in the loads with those of the table, which therefore win whenever a run
// starts.
void clsInputData::useDurations() {
    for (int loadType = Dead; loadType < loadTypeCount; ++loadType)
        loads().UserLoadDuration(loadType, durationFactor(loadType));
}

platform::Grid clsInputData::PickList() const {
    platform::Grid list(2);
    // Starts at Floor, so Dead is not listed. The first column holds the load types, the second
    // their factors under the current design method.
    for (int loadType = Floor; loadType < loadTypeCount; ++loadType) {
        list[0].push_back(platform::plain(loadType));
        list[1].push_back(platform::plain(durations[DesignMethodIndex() - 1][loadType]));
    }
    return list;
}

// ---- What a design needs besides

HoleSurroundings clsInputData::surroundings() const {
    // The lesser end depth counts, which matters for a tapered member.
    return {geometry, services.texts, services.user.Permissions(), design().WebDepth(),
            std::min(design().EndDepth(1), design().EndDepth(2))};
}

// The dead load gets the duration Dead whatever index is passed, while live and partition load
// share that index. Loads of 0 clear the rows, as forgetLastDesign() uses it.
void clsInputData::AppendAppLoads(float liveLoad, float deadLoad, float partitionLoad, float overallLength,
                                  float loadDuration, std::int16_t loadDurationIndex) {
    loads().AppLiveLoad(loadDuration, loadDurationIndex, overallLength, liveLoad);
    loads().AppDeadLoad(Dead, overallLength, deadLoad);
    loads().AppPartitionLoad(loadDurationIndex, overallLength, partitionLoad);
}

// ---- The runs

bool clsInputData::hasLoads() const {
    // Application loads count only as a pair: 40 live with 0 dead is not enough, but a single row
    // of loads is.
    return loads().Count() > 0 || (design().AppLiveLoad != 0 && design().AppDeadLoad != 0);
}

float clsInputData::safeLoad() const {
    return design().IsFloor() ? design().AppSafeLoad : 0;
}

void clsInputData::designAsEntered(Overhangs overhangs) {
    // Comes first, because the checks read the design that it fills. It also empties the
    // application rows, so they are made again below, before the run.
    applyInput();
    checkInput(TaperedSearch::refused);
    checkRecord();
    const IDesign& member = design();
    if (!openWeb)  // its analysis takes them by itself
        AppendAppLoads(member.AppLiveLoad, member.AppDeadLoad, member.AppPartitionLoad, OverallInputLength(),
                       member.AppLoadDuration(), member.AppLoadDurationIndex);
    runDesign(safeLoad(), overhangs);
}

// Takes the design as it stands: unlike designAsEntered() it neither applies the record anew nor
// calls checkRecord(), and it lets a search with tapered profiles pass.
void clsInputData::DoDesign(float basicLoad) {
    checkInput(TaperedSearch::allowed);
    runDesign(basicLoad, Overhangs::plain);
}

void clsInputData::runDesign(float basicLoad, Overhangs overhangs) {
    constexpr int noReinforcement = -2, reinforcementFound = -1;
    if (!hasLoads()) refuse(noLoads, services.texts);
    useDurations();
    output->ResetAnalysis(openWeb);  // what was entered since the last run counts
    design().ReinforcedOH(noReinforcement);
    output->DoDesign(basicLoad);
    // The first run is made without reinforcement. Only if the caller allows more than plain
    // overhangs and the design then asks for it does a second run follow with reinforcement.
    if (overhangs == Overhangs::plain || !design().TryReinforcedOH()) return;
    design().ReinforcedOH(reinforcementFound);
    output->DoDesign(basicLoad);
}

// Without loads this quietly does nothing, where runDesign() would refuse.
void clsInputData::ReDesign() {
    CheckAllLoads();
    if (hasLoads()) output->ReDesign(safeLoad());
}

void clsInputData::rateFloor() {
    IDesign& joist = design();
    // Comes before the returns below, so that it also happens for members that get no rating here.
    joist.ResetVibration(openWeb);
    const bool wantsRating = InputDetail().CheckPerformance;
    if (openWeb) return;  // the truss engine has rated it
    // Only floor joists are rated: under limit states each of them, otherwise just those whose
    // record asks for it.
    if (joist.IsBeam() || !joist.IsFloor() || !(LimitStatesMethod() || wantsRating)) return;
    Vibration().Check({.GluedFloor = joist.Glued(),
                       .MemberDepth = joist.ShearDepth(),
                       .MOE = static_cast<float>(joist.MOE()),
                       .EIy = static_cast<float>(joist.MOEI(true)),
                       .Ky = static_cast<float>(joist.MORK()),
                       .FThickness = static_cast<float>(joist.FlangeThickness()),
                       .FWidth = static_cast<float>(joist.FlangeWidth()),
                       .ISection = joist.ICrossSection(),
                       .MemberWeight = joist.VibrationWeight(),
                       .Plies = static_cast<std::int16_t>(joist.Multiple())});
    Vibration().AppDefl(static_cast<float>(joist.MaximumDeflectionLL().Value));
    Vibration().AppLoad(0, joist.AppLiveLoad);
    joist.VibrationCalc({.BaseUnit = services.user.BaseUnit(),
                         .Tributary = joist.Tributary(),
                         .Series = joist.Series(),
                         .BeamSupport = BeamSupportMask(),
                         .NBC = LimitStatesMethod(),
                         .WithPerformance = wantsRating});
}

}  // namespace selvara
