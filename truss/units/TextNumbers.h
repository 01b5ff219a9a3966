// The texts that this folder uses.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

// These number the messages that sGetmessage() looks up; GetConversionFactor() writes the number
// of the quantity behind this one.
constexpr TextId textNoSuchUnit{32502};
constexpr TextId textFactor{32504}, textFactorHasNoMeaning{32505};
constexpr TextId textUnknownSlopeSource{32506}, textUnknownSlopeTarget{32507};
constexpr TextId textUnknownLengthSource{32509}, textUnknownLengthTarget{32510};

// This row and the next four each hold the errors for one kind of value: nothing usable typed,
// below the minimum, above the maximum.
constexpr TextId textLengthMissing{1930}, textLengthBelow{1905}, textLengthAbove{1906};
constexpr TextId textAngleMissing{1931}, textAngleBelow{1907}, textAngleAbove{1908};
constexpr TextId textLoadMissing{1932}, textLoadBelow{1909}, textLoadAbove{1910};
constexpr TextId textPercentMissing{1933}, textPercentBelow{1911}, textPercentAbove{1912};
constexpr TextId textPercent2Missing{1934}, textPercent2Below{1913}, textPercent2Above{1914};
constexpr TextId textLoadIsZero{1021}, textLoadRaised{1581}, textLoadLowered{1582};

constexpr TextId textNothingToRemove{1576};
// ReplaceText() writes the replacement behind this text.
constexpr TextId textNothingToReplace{1579};

}  // namespace trelvapi
