/*
 * Compares the computed camber with twice the peak deflection, or with twice a fraction of the
 * span when there is no peak node.
 */
#include "CamberLimit.h"

namespace trelvapi {

bool isCamberTooLarge(const JobRecords& job, const DeflectionResults& deflections) {
    constexpr double floorSpanRatio = 360, roofSpanRatio = 240;
    const double allowed =
        job.chords.DesignSpan / (job.parameters.isFloor() ? floorSpanRatio : roofSpanRatio);
    // Downward deflection is negative, hence the minus sign. Without a peak, a design span of 360
    // allows a floor 1, so a camber above 2 is too large; a roof is allowed 1.5, which makes it 3.
    return job.design.CamberComputed >
           2 * (deflections.PeakDeflectionNode ? -deflections.PeakDeflection : allowed);
}

}  // namespace trelvapi
