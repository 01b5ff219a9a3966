// The texts that this folder uses.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// Text outputs
constexpr TextId textControllingCheck{7050};
constexpr TextId textCannotWriteOutput{53335}, textDesignNotAffected{53338};
constexpr TextId textsOfOutputAdvice[] = {TextId{53339}, TextId{53336}, TextId{53337}};

// The head of the engineering report
constexpr TextId textProject{55069}, textTruss{55070}, textLocation{55071}, textQuantity{55072};
constexpr TextId textDelivery{55073}, textProjectNumber{55074}, textDeliveryDescription{55075};
constexpr TextId textReportTitle{55076}, textPage{55078};

// The profile
constexpr TextId textBearingAt{55151}, textPanelsNotTaken{55158};
constexpr ByEnd<TextId> textBearingEnd{TextId{55152}, TextId{55153}};

}  // namespace trelvapi
