// The texts that this folder uses. Those named limit... hold a number.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// The header
constexpr TextId textSlopeButton{6};
constexpr TextId textSlopeAsRiseOverRun{7}, textSlopeAsElevations{8}, textSlopeAsRise{9};
constexpr TextId tipSlope{256}, tipRightSlope{258}, tipSlopeFromLeft{269}, tipSlopeFromRight{270};
constexpr TextId tipLargestSlope{282}, tipLeftElevation{266}, tipRightElevation{267};
constexpr TextId tipRise{268}, tipLeftRise{271}, tipRightRise{272};
constexpr TextId textUnknownProfile{35509}, textAfterUnknownProfile{35510}, textUnknownSlopeMeasure{591};

constexpr TextId textSpacingTooSmall{502}, textSpacingTooLarge{503};
// The number in braces is the key of a text, not the limit itself: 504 is no spacing. The value
// comes from the text that the key finds.
constexpr TextId limitLeastSpacing{504}, limitLargestSpacing{505};
constexpr TextId textNoQuantity{508};
constexpr TextId textProfileDiffers{509}, textSeriesDiffers{510};
constexpr TextId textConfigurationDiffers{511}, textMatchingDiffers{512};

// Span and slopes
constexpr TextId textNoClearSpan{513};
constexpr TextId limitRidgeFromEnd{1127};
constexpr TextId textChordLengthsDiffer{33502}, textSlopesOppose{33503};
constexpr TextId textTwoSlopesNeedParallel{33505}, textFreeSlopeNeedsParallel{33506};

constexpr TextId textSpanTooLong{515}, textMaximum{516};
constexpr TextId textTaperNeedsTwoDepths{517}, textRidgeBelowEnd{518}, textPitchNeedsSlope{598};
constexpr TextId textEndTooShallow{519}, textRidgeTooShallow{520}, textEndTooDeep{521}, textRidgeTooDeep{522};

// SlopeCheck compares these with angles in radians, so their texts must hold radians, not a rise
// per 12.
constexpr TextId limitSlope{1561}, limitSlopeOfFixedLayout{1562};
constexpr TextId textBottomChordTooSteep{525}, textTypedSlopeTooSteep{526};
constexpr TextId textSlopeNeedsFixedLayout{527}, textScissorsMustRise{528};
constexpr TextId textNoRadiusPitch{529}, textTwoSlopesNeedTopBearing{594};

// Application loads; the limits by Application
constexpr TextId textLiveLoadTooLow{523}, textDeadLoadTooLow{524};
// ApplicationLoadCheck takes the entry at the application's number less one, so the order must
// follow Application: number 1 finds 91553 and number 4 finds 91559.
constexpr TextId limitsOfLiveLoad[] = {TextId{91553}, TextId{91555}, TextId{91557}, TextId{91559}};
// Needs as many entries as the live load table, because the index is tested against the size of
// that one only.
constexpr TextId limitsOfDeadLoad[] = {TextId{91554}, TextId{91556}, TextId{91558}, TextId{91560}};

// Supports
constexpr ByEnd<TextId> textEndName{TextId{25052}, TextId{25053}};
constexpr ByEnd<TextId> textEndOfPedestal{TextId{530}, TextId{531}};
constexpr ByEnd<TextId> textEndOfBearing{TextId{536}, TextId{537}};
// Each end has a whole message of its own here, while the short bearing text is shared and gets
// the name of the end put before it.
constexpr ByEnd<TextId> textCantileverNeedsTwoPins{TextId{534}, TextId{535}};
constexpr TextId textBearingTooShort{532}, textClipDoesNotSuitPins{538}, textClipsDoNotPair{607};
// The reinforced limit takes the place of the clip's own least width in requiredWidth.
constexpr TextId limitPedestalBearing{533}, limitReinforcedBearing{80003};
constexpr TextId textCutoffRangeEmpty{1585}, textCutoffBeyondOverhang{1586};

// Masonry, bearing blocks, outrigger
constexpr TextId textOverhangTooLong{1603};
// Has the order of the ranges of reinforcement types in SupportChecks.cpp; a new range needs an
// entry here and in the next table.
constexpr TextId limitsOfOverhang[] = {TextId{1600}, TextId{1601}, TextId{1602}};
constexpr TextId textsOfReinforcement[] = {TextId{1604}, TextId{1605}, TextId{1606}};

// Materials
constexpr TextId textNoSpliceConnector{560}, textCamberNeedsMatch{595};
constexpr TextId textLVLForBothChords{1588}, textUnlockMaterials{1589};
constexpr TextId textLockedGradeNotForWetUse{601}, textGradeOnlyDry{21524};
constexpr TextId textGradeNotInCode{603}, textGradeNeedsOtherAnalysis{21523};

// Additional loads
constexpr TextId textLoadGroup{539}, textLoad{540};
// These three are reported with the group and number of the load put before them, so their texts
// need not name it.
constexpr TextId textLoadTooShort{541}, textLoadChangesSign{542}, textLoadIsNothing{543};
constexpr TextId textEndLoadOnCantilever{544}, textScreenNotWind{548}, textReplacingWithoutDeadLoad{549};
// The first two concern a single group, the third the groups taken together.
constexpr TextId textTooManyClasses{545}, textWindWithEarthquake{546}, textSnowWithRoof{547};
constexpr TextId textRoamingBothWays{617};

}  // namespace trelvapi
