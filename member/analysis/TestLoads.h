// For tests: loads in one line. Positions are inches, loads pounds, or pounds per inch.
#pragma once
#include "IAnalysis.h"

namespace selvara {

inline AnalysisLoad taperedLoad(float start, float end, float from, float to) {
    return {
        .StartLL = start, .EndLL = end, .StartLocation = from, .EndLocation = to, .LoadDurationIndex = Floor};
}
inline AnalysisLoad uniformLoad(float live, float dead, float from, float to) {
    AnalysisLoad load = taperedLoad(live, live, from, to);
    load.StartDL = load.EndDL = dead;
    return load;
}
inline AnalysisLoad pointLoad(float live, float at) {
    AnalysisLoad load = taperedLoad(live, 0, at, 0);
    load.PointLoad = true;
    return load;
}

}  // namespace selvara
