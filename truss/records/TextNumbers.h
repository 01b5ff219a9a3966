// The texts that this folder uses.
#pragma once
#include "SeriesRules.h"

namespace trelvapi {

constexpr TextId textTopChord{50013};
constexpr TextId textBottomChord{50014};

// The ids go by position. Only the low twin series has different texts in third and fourth place,
// and only the two doubled ones give a fifth; the others leave it at its default.
constexpr SeriesLimits limitsOfRouted{TextId{1540}, TextId{1544}, TextId{1545}, TextId{1545}};
constexpr SeriesLimits limitsOfLowTwin{TextId{1541}, TextId{1546}, TextId{1547}, TextId{1548}};
constexpr SeriesLimits limitsOfDoubled{TextId{1542}, TextId{1549}, TextId{1550}, TextId{1550}, TextId{5019}};
constexpr SeriesLimits limitsOfDeepDoubled{TextId{1543}, TextId{1551}, TextId{1552}, TextId{1552},
                                           TextId{5020}};

}  // namespace trelvapi
