// The texts that the loads use.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

// Each begins with a backslash.
constexpr TextId textLoadFactorFile{21282};
constexpr TextId textOtherLoadFactorFile{21283};

// The names of the groups that the engine adds
constexpr TextId textApplicationLoads{23001};
constexpr TextId textSafeLoadGroup{23009};
constexpr TextId textLiveLoadOnRightHalf{23010};
constexpr TextId textLiveLoadOnLeftHalf{23011};

// The number of the group follows these.
constexpr TextId textGroupWithoutLoads{50525};
constexpr TextId textGroupNumberOutOfRange{50526};
constexpr TextId textGroupWithTooManyLoads{50527};
constexpr TextId textGroupWithTooManyClasses{50528};
constexpr TextId textGroupWithUnknownLoad{50529};

}  // namespace trelvapi
