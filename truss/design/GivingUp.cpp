#include "GivingUp.h"

#include <algorithm>
#include <cmath>

#include "ControllingCheck.h"
#include "LayoutSearch.h"
#include "truss/checks/EndPins.h"
#include "truss/checks/Ratios.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

// The application load on the top chord, in lb/in.
double applicationLoad(const JobRecords& job) {
    const AreaLoads& base = job.parameters.BaseLoads;
    return (base.TCDeadLoad + base.TCLiveLoad + base.TCPartLoad) * job.input.ApplicationOCSpacing;
}

double deepest(const TrussInput& input) {
    const double atEnds = std::max(input.LeftEnd.TrussDepth, input.RightEnd.TrussDepth);
    return hasRidge(input.Profile) ? std::max(atEnds, input.RidgeDepth) : atEnds;
}

// The overhang from the outer face of the support and, with it, from its inner one.
double overhang(const TrussEndInput& end) {
    return std::max(end.TopChordAdjustment, 0.0);
}
double overhangAndSupport(const TrussEndInput& end) {
    return overhang(end) > 0 ? overhang(end) + end.SupportWidth : 0;
}

// The moment at the pin that is nearest to the middle.
double momentOfSpan(const JobRecords& job, const Properties& properties) {
    const TrussInput& input = job.input;
    const double hogging =
        (squared(overhangAndSupport(input.LeftEnd)) + squared(overhangAndSupport(input.RightEnd))) / 4;
    const double sagging =
        (squared(job.chords.DesignSpan) - squared(properties.PanelSizes.MaxTopPanelLength)) / 8;
    return applicationLoad(job) * std::max(sagging - hogging, 0.0);
}

// The capacity of the strongest grade, without the duration of a load.
template <class Capacity>
double strongest(const Properties& properties, Capacity capacityOf) {
    double most = 0;
    for (const ChordMaterialRow& grade : properties.ChordMaterialTable) {
        const double repetitive =
            properties.DesignMethodology.RepetitiveMemberFactor[grade.RepetitiveMemberID];
        most = std::max(most, capacityOf(grade) * std::max(repetitive, 1.0));
    }
    return most;
}

double longestDuration(const JobRecords& job) {
    const DesignMethod method = job.project.DesignMethodologyID;
    return std::max(job.durations.uncapped(method, LoadClass::dead),
                    job.durations.uncapped(method, job.parameters.ApplicationLoadTYPE));
}

double besideAPin(const auto& capacities) {
    return std::max(std::ranges::max(capacities[standardPin]), std::ranges::max(capacities[largePin]));
}

// Whether the top chord has the same length beyond its bearing pin in every layout. A pedestal clip moves
// that pin with the first web.
bool endsAlikeInAllLayouts(const TrussInput& input, End end) {
    return EndPinApplies(input, Chord::top, end) &&
           input.BearingClipRecords[end].Style != ClipStyle::pedestal;
}

}  // namespace

double leastChordPercent(const JobRecords& job, const Properties& properties) {
    const double force = momentOfSpan(job, properties) / deepest(job.input);
    const double strength = strongest(
        properties, [](const ChordMaterialRow& grade) { return besideAPin(grade.TensionCapacity); });
    return 100 * force / (strength * longestDuration(job));
}

bool canOverhangAlone(const JobRecords& job, const Properties& properties, End end) {
    const double moment = applicationLoad(job) * squared(overhang(job.input[end])) / 2;
    const double strength =
        strongest(properties, [](const ChordMaterialRow& grade) { return grade.BendingCapacity[noPin][0]; });
    return moment <= strength * longestDuration(job);
}

bool lacksRoomBeyondSupport(const MeshRecords& mesh) {
    return std::ranges::any_of(mesh.cantilevers, &CantileverRun::CantileverLacksRoom);
}

bool breaksOffAtSupport(const DesignContext& context) {
    return std::ranges::any_of(bothEnds, [&](End end) {
        return endsAlikeInAllLayouts(context.job.input, end) && overloadBeyondSupport(context, end);
    });
}

bool comesNear(const Attempt& attempt) {
    return attempt.withoutChordEnds <= mostToTakeOff || attempt.percent >= largestPercent;
}

bool staysTooWeak(const LayoutSearchState& search) {
    constexpr double stillToTakeOff = 5000;  // percent, over the number of trials
    return !search.passed && search.failed &&
           (search.failed->attempt.percent - 100) * search.weakTrials > stillToTakeOff;
}

}  // namespace trelvapi
