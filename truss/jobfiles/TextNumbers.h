// The texts that this folder uses.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

// ReleaseDescription answers with this one for a null description, and with the next when no row
// matches.
constexpr TextId textNoDescription{24034};
constexpr TextId textReleaseNotFound{24035};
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
constexpr TextId textStoredWebsDoNotFit{6045}, titleStoredWebs{6046};

// SupplementHeaderLine adds the blank, the version and the colon itself, so these captions need
// none of them.
constexpr TextId textSupplementTitle{53001}, textDesignedOn{53004};
// Taken for a transfer alone, while the name of series 10 below is used either way.
constexpr TextId textTransferNameOfSeries4{52001};
constexpr TextId textOutputNameOfSeries10{52004};
// Stands before the unit labels; ControlSummaryText supplies the colon and the brackets.
constexpr TextId textUnitsHeading{53136};

constexpr TextId textsOfNoOutputFolder[] = {TextId{29521}, TextId{29522}, TextId{29523}};

// By output type
constexpr TextId textsOfOutputTypes[] = {TextId{21033}, TextId{21034}, TextId{21036}, TextId{21037},
                                         TextId{21038}, TextId{21044}, TextId{21045}, TextId{21043}};

}  // namespace trelvapi
