/*
 * Works out how far a truss may deflect from its span, use, slope and building code, and judges
 * the camber by twice the deflection. Each limit keeps the ratio it came from, so that a
 * cantilever can be judged by the same ratio with its own length.
 */
#include "DeflectionLimits.h"

#include <algorithm>

#include "truss/records/ProjectDesignInput.h"

namespace trelvapi {

namespace {

DeflectionLimit spanOver(double span, double ratio) {
    return {span / ratio, ratio};
}

// Between the short spans and the long ones, the limit stays at what the first long span is allowed.
DeflectionLimit floorLiveLimit(double span, double shortRatio, double longRatio) {
    constexpr double firstLongSpan = 240;  // inches
    const double flatPart = firstLongSpan / longRatio;
    // With ratios of 360 and 480 the flat part is 240 / 480 = 0.5 inch. Spans up to 180 inches use
    // 360, those from there to 240 stay at 0.5, and 286 inches are allowed 286 / 480 = 0.596.
    if (span / shortRatio <= flatPart) return spanOver(span, shortRatio);
    return {std::max(flatPart, span / longRatio), longRatio};
}

}  // namespace

DeflectionLimits GetDeflectionLimits(double designSpan, Application application, bool isSloped,
                                     int buildingCode) {
    const DeflectionLimit total = spanOver(designSpan, 240);
    if (application == Application::residentialFloor) return {total, floorLiveLimit(designSpan, 360, 480)};
    if (application == Application::commercialFloor) return {total, floorLiveLimit(designSpan, 480, 600)};
    if (!isSloped) return {total, spanOver(designSpan, 360)};
    return {spanOver(designSpan, 180),
            spanOver(designSpan, buildingCode == canadianBuildingCode ? 360 : 240)};
}

bool isCamberTooLarge(const JobRecords& job, const DeflectionResults& deflections) {
    constexpr double floorSpanRatio = 360, roofSpanRatio = 240;
    const double allowed =
        job.chords.DesignSpan / (job.parameters.isFloor() ? floorSpanRatio : roofSpanRatio);
    // The peak is negative downward, so its sign is turned before it is compared.
    return job.design.CamberComputed >
           2 * (deflections.PeakDeflectionNode ? -deflections.PeakDeflection : allowed);
}

}  // namespace trelvapi
