// The texts that a fixed layout uses.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// What is wrong in the Panels dialog
constexpr TextId textPanelInputTitle{555};
constexpr TextId textGroupIncomplete{550};
constexpr TextId textRightPinBeyondChord{551}, textLeftPinMissing{552}, textPinsOutOfOrder{553};
constexpr TextId textDoublePinsApart{554};
constexpr TextId textCountsDoNotFitWebs{556}, textTopCount{557}, textBottomCount{558};
constexpr TextId textFirstPinTooNearEnd{559};
constexpr TextId textCountsDoNotFitBearings{610};
constexpr ByChord<TextId> textNoPanels{TextId{41016}, TextId{41017}};
constexpr ByChord<TextId> textNoMainPanels{TextId{41018}, TextId{41019}};
constexpr TextId textTooFewTopPanels{5516};
constexpr ByChord<TextId> textTooManyPanels{TextId{5517}, TextId{5518}};

// Why a layout cannot be built
constexpr TextId textFixedLayoutFailed{5502};
// The right text is given only for a layout of the user; otherwise pinsFitSupport refuses that end
// silently.
constexpr ByEnd<TextId> textCantileverNeedsTwoPins{TextId{5526}, TextId{5527}};
// The first is listed when the panel between two pins, plus 0.005, is shorter than their spacing.
constexpr TextId textDoublePinsTooClose{5528}, textPinsDoNotFitSupport{5548};
constexpr TextId textFixedWebTooShort{5545};
// The bottom text also serves when the node numbers of the chords do not meet, or the right
// bearing chord does not end in the last node.
constexpr ByChord<TextId> textPanelsNotPossible{TextId{5546}, TextId{5547}};
constexpr TextId textThe{5513}, textEndPieceTooShort{5514};
constexpr ByChord<TextId> textLeftEndOfChord{TextId{5011}, TextId{5012}};
// Also given when the panels beyond the bearing cannot be counted.
constexpr TextId textCantileverPanelsDiffer{5515};
constexpr ByEnd<TextId> textCantileverMissing{TextId{611}, TextId{613}};
// Used for a support without a pin and for an end web that misses it.
constexpr ByEnd<TextId> textWebMissesBearingPin{TextId{612}, TextId{614}};

// The ridge
constexpr TextId textRidgeHasNoPin{5509}, textPedestalMovesPins{5544};
// Pieces of one message; the pin's number and its offset are set between them.
constexpr TextId textPin{5529}, textTakenAsRidge{5530}, textFromTheRidge{5531};
constexpr TextId textRidgePanelsChange{5539}, textOtherPanelsStay{5540}, textCorrectThePanels{5541};
constexpr TextId textRadiusRidgeFailed{5510};
// The first also covers a ridge with fewer than two points on either side.
constexpr TextId textRidgeTooCurved{5532}, textRidgePanelTooLong{5534};
constexpr TextId textSeriesHasNoRadius{5535}, textSlopesTooSteepForRadius{5536};

}  // namespace trelvapi
