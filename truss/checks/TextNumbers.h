// The texts that this folder uses.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

// The number is the key by which the text database finds the words, so changing one shows the user
// other words.
constexpr TextId textRowBeforePin{4015};
constexpr TextId textRowAfterPin{4016};

// The words of the control texts
constexpr TextId textParallelToGrain{40703};
constexpr TextId textReactionAtSupport{42006};
constexpr TextId textCompression{50002};
constexpr TextId textTension{50003};
constexpr TextId textStandardPin{50004};
constexpr TextId textLargePin{50005};
constexpr TextId textTransition{50006};
constexpr TextId textCombinedLoad{50007};
constexpr TextId textPinBearing{50009};
constexpr TextId textCrossGrain{50010};
constexpr TextId textWeb{50011};
constexpr TextId textPanel{50012};
// The words of the control texts are not one run of numbers, so no id can be counted from its
// neighbour.
constexpr TextId textShear{25062};

constexpr TextId textUnknownScissorsPanels{50502};
constexpr TextId textUnknownPanelAnalysis{50503};
constexpr TextId textUnknownPinAnalysis{50504};

}  // namespace trelvapi
