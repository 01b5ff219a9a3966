/*
 * Estimates from a few dimensions how hard the application load bends the truss, and compares that
 * with the strongest chord grade on offer. One question turns the moment of the span into a chord
 * force by way of the depth, the other takes an overhang as a bare cantilever. Both go through
 * strongest(), which also picks the more favourable duration factor.
 */
#include "SpanMoment.h"

#include <algorithm>

#include "truss/checks/Ratios.h"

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
// The support counts only where there is an overhang: 20.5 with a support of 3.5 gives 24, but 0
// gives 0.
double overhangAndSupport(const TrussEndInput& end) {
    return overhang(end) > 0 ? overhang(end) + end.SupportWidth : 0;
}

// The moment at the pin that is nearest to the middle.
double momentOfSpan(const JobRecords& job, const Properties& properties) {
    // With load w and span L, the moment half a panel p from the middle is w(L² - p²)/8. The end
    // moments wa²/2 lower it by their mean, hence the 4. Span 240, panel 60 and 24 at both ends
    // give 6750 - 288 = 6462 times the load.
    const TrussInput& input = job.input;
    const double hogging =
        (squared(overhangAndSupport(input.LeftEnd)) + squared(overhangAndSupport(input.RightEnd))) / 4;
    const double sagging =
        (squared(job.chords.DesignSpan) - squared(properties.PanelSizes.MaxTopPanelLength)) / 8;
    return applicationLoad(job) * std::max(sagging - hogging, 0.0);
}

// The capacity of the strongest grade.
template <class Capacity>
double strongest(const JobRecords& job, const Properties& properties, Capacity capacityOf) {
    double most = 0;
    for (const ChordMaterialRow& grade : properties.ChordMaterialTable) {
        const double repetitive =
            properties.DesignMethodology.RepetitiveMemberFactor[grade.RepetitiveMemberID];
        // A repetitive factor below 1 counts as 1.
        most = std::max(most, capacityOf(grade) * std::max(repetitive, 1.0));
    }
    const DesignMethod method = job.project.DesignMethodologyID;
    return most * std::max(job.durations.uncapped(method, LoadClass::dead),
                           job.durations.uncapped(method, job.parameters.ApplicationLoadTYPE));
}

double tensionBesideAPin(const ChordMaterialRow& grade) {
    double most = 0;
    for (const int pin : {standardPin, largePin})
        most = std::max(most, std::ranges::max(grade.TensionCapacity[pin]));
    return most;
}

}  // namespace

// Depth and capacity are divisors, so both must be above 0. A moment of 60000 at depth 20 is a
// force of 3000, which is 25 percent of a capacity of 12000.
double leastChordPercent(const JobRecords& job, const Properties& properties) {
    const double force = momentOfSpan(job, properties) / deepest(job.input);
    return 100 * force / strongest(job, properties, tensionBesideAPin);
}

// Measures from the outer face of the support, and takes the bending capacity without a pin.
bool canOverhangAlone(const JobRecords& job, const Properties& properties, End end) {
    const double moment = applicationLoad(job) * squared(overhang(job.input[end])) / 2;
    return moment <= strongest(job, properties,
                               [](const ChordMaterialRow& grade) { return grade.BendingCapacity[noPin][0]; });
}

}  // namespace trelvapi
