/*
 * Takes half the chord's width times the tangent of the skew, whatever its sign: 45 degrees on a
 * single chord 3.5 wide give 1.75.
 */
#include "ChordEndOffset.h"

#include <cmath>

#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

double ChordEndOffset(const TrussInput& input, const SeriesProperties& series, End end) {
    constexpr double gapOfTwinChords = 0.25, widthOfWideChord = 3.5;
    if (!bIsSecondClipConfiguration(input, end)) return 0;
    double width = seriesRules(input.Series).hasWideChord ? widthOfWideChord : series.ChordWidth;
    if (hasTwinChords(input.Series)) width += gapOfTwinChords;
    return std::tan(std::abs(input[end].SkewAngle)) * width / 2;
}

}  // namespace trelvapi
