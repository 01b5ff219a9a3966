/*
 * Solves the three-moment equations by elimination. The constructor derives the pivots from the
 * spans alone, so solve can reuse them for each spacing part and load type.
 */
#include "SupportMoments.h"

namespace selvara {

ThreeMomentEquations::ThreeMomentEquations(std::vector<double> spanLengths)
    : spans(std::move(spanLengths)), pivots(spans.size()) {
    for (std::size_t s = 1; s < spans.size(); ++s) {
        pivots[s] = 2 * (spans[s - 1] + spans[s]);
        if (s > 1) pivots[s] -= spans[s - 1] * spans[s - 1] / pivots[s - 1];
    }
}

void ThreeMomentEquations::solve(std::vector<clsMoment>& supports, int spacingPart, int durationIndex) const {
    const auto moment = [&](std::size_t s) -> double& {
        return supports[s].Moment(spacingPart, durationIndex);
    };
    for (std::size_t s = 1; s < spans.size(); ++s) {
        const auto& [starting, ending] = supports[s].ETheta;
        // The outer moment is known and enters as it is; later ones are still unfinished right
        // sides.
        const double before = s == 1 ? moment(0) : moment(s - 1) / pivots[s - 1];
        moment(s) =
            starting(spacingPart, durationIndex) + ending(spacingPart, durationIndex) - spans[s - 1] * before;
    }
    // Goes backward, since each moment needs the finished one behind it.
    for (std::size_t s = spans.size(); s-- > 1;)
        moment(s) = (moment(s) - spans[s] * moment(s + 1)) / pivots[s];
}

}  // namespace selvara
