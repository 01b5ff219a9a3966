// The texts that this folder uses.
#pragma once
#include "TextId.h"

namespace trelvapi {

constexpr TextId textMemberNotSaved{34501};
constexpr TextId textTrussRowNotAdded{34502};
constexpr TextId textBridgingNotSaved{34504};
constexpr TextId textPanelsNotSaved{34505};
constexpr TextId textPanelMiscNotSaved{34506};
constexpr TextId textWebsNotSaved{34507};
constexpr TextId textChordsNotSaved{34508};
constexpr TextId textMemberNotListed{34509};
constexpr TextId textNoMemberToClear{34510};
constexpr TextId textDetailsNotCleared{34511};
constexpr TextId textStoredWebsDoNotFit{6045};

constexpr TextId textTransferNameOfSeries4{52001};
constexpr TextId textOutputNameOfSeries10{52004};
constexpr TextId textUnitsHeading{53136};

}  // namespace trelvapi
