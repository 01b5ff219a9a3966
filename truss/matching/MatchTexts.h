// The texts of matching. Those of the items that must agree stand in the tables of MatchChecks.cpp.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// Taking the other truss
constexpr TextId textUseMatchedPanels{40616}, textMatchStopped{40601};
constexpr TextId textNotReadAgain{40617}, textCannotBeMatched{40618};
constexpr TextId textOtherNotDesigned{40682};
constexpr TextId textOtherNotRead{40619}, textOtherLayoutNotRead{40620}, textOtherNotPrepared{40621};
constexpr TextId textOtherLayoutNotBuilt{40623}, textOtherCamberFailed{40624};
constexpr TextId textErrorInTrussPicture{40625}, textErrorInComparison{40626}, textErrorInLayoutText{40627};
constexpr TextId textErrorInMatching{40628};

// The start of the design
constexpr TextId textMatchInputsUnread{40607}, textMatchNeedsLevelChord{40608};
constexpr TextId textErrorInMatchReset{40609}, textErrorInMatchInput{40610},
    textErrorInMatchProperties{40611};
constexpr TextId textErrorInMatchTemplates{40612}, textErrorInFirstMatchedMesh{40613};
constexpr ByEnd<TextId> textRidgeLeavesNoRoom{TextId{40614}, TextId{40615}};
constexpr TextId textLongerThanMatch{40600}, textSpacedWiderThanMatch{40602};
constexpr TextId textMatchedCamberFailed{40603}, textErrorInMatchedDesign{40604};

// The search
constexpr TextId textMatchedLayoutFound{40605}, textMatchedTemplate{40005};
constexpr TextId textMatchedLayoutNotMeshed{40720}, textNoMatchedLayout{40009};
constexpr TextId textErrorInMatchedSearch{40606};

}  // namespace trelvapi
