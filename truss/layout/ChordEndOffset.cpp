#include "ChordEndOffset.h"

#include <cmath>

#include "truss/records/InputQuestions.h"

namespace trelvapi {

double ChordEndOffset(const TrussInput& input, const SeriesProperties& series, End end) {
    constexpr double gapOfTwinChords = 0.25, widthOfSeries7 = 3.5;
    if (!bIsSecondClipConfiguration(input, end)) return 0;
    double width = input.Series == 7 ? widthOfSeries7 : series.ChordWidth;
    if (hasTwinChords(input.Series)) width += gapOfTwinChords;
    return std::tan(std::abs(input[end].SkewAngle)) * width / 2;
}

}  // namespace trelvapi
