// The texts that this folder uses.
#pragma once
#include "truss/geometry/MeshObstacle.h"
#include "truss/records/Enums.h"
#include "truss/records/Table.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// The run
constexpr TextId textErrorInReset{40501}, textErrorInInput{40502}, textErrorInProperties{40503};
// The numbers do not follow the groups: 40504 to 40506 stand here, 40705 among the texts of the
// search. Look through the whole list before giving out a new one.
constexpr TextId textErrorInFirstMesh{40504};
constexpr TextId textNoHardware{40701}, textSlopesDoNotSuit{40702};
constexpr TextId textMatchedTaperSlopes{40505}, textMatchedPitchSlopes{40506};
constexpr TextId textStopped{10008}, textCamberFailed{10009}, textEndedByErrors{10509};
// The texts in this array and the next are told apart by position alone, so their order must stay.
constexpr TextId textsOfNegativeReactions[] = {TextId{40706}, TextId{40707}, TextId{40708}};
constexpr TextId textsOfLoadPlacement[] = {TextId{40709}, TextId{40710}};
constexpr TextId textNoLoads{40730};
constexpr TextId textNoCantileverVerticalWebs{42008};

// The question about dead loads on a slope; the limits are radians
constexpr TextId limitGentleSlope{7061}, limitSteepSlope{7062};
constexpr TextId textGentleSlope{7055}, textSteepSlope{7059}, textLoadsAlongSlope{7056},
    textWeightOnPlan{7060};
constexpr TextId textSlopeQuestion{7057}, textSlopeTitle{7058}, textDoNotAskAgain{7507};

// The search
constexpr TextId textFirstLayoutFailed{40001}, textPanelsAtTheirShortest{40011};
constexpr TextId textNoPinAtRidge{40013}, textGeometryFails{40014};
// The progress line joins these three in this order, with the reduction after the first and the
// panel count after the last.
constexpr TextId textTryingTemplates{40012}, textFewerPanels{40015}, textMainPanelCount{40705};
constexpr TextId textSearchCutShort{40016};

// Its choice, and the wrap-up
constexpr TextId textLayoutPasses{40003}, textLayoutFails{40007}, textFewerThanAtStart{40004},
    textTemplate{40005};
// A pass and its failure are not neighbours in number, here 40006 and 40008, so neither can be
// reckoned from the other.
constexpr TextId textMainPanelsPass{40006}, textMainPanelsFail{40008}, textNoLayout{40009};
constexpr TextId textOtherEndPasses{40017}, textOtherEndFails{40018};
constexpr TextId textNearestLayout{40020};
// One entry for each obstacle, in the order of the enumeration; the second and third share 40022.
// A new obstacle between these bounds needs its entry at the same place, or the later ones get the
// wrong text.
constexpr FixedTable<TextId, MeshObstacle::bearingClips, MeshObstacle::pinAtRidge> textObstacle{
    TextId{40021}, TextId{40022}, TextId{40022}, TextId{40023}, TextId{40024}, TextId{40025},
    TextId{40026}, TextId{40027}, TextId{40028}, TextId{40029}, TextId{40030}, TextId{40031},
    TextId{40032}, TextId{40033}, TextId{40034}, TextId{40035}, TextId{40036}, TextId{40037}};
constexpr TextId textNotMeshedAgain{40720}, textNotDesignedAgain{40704};
constexpr TextId textStepFailed{40711}, textStepPlaceholder{40719};
constexpr TextId textMakingShopNotes{40714}, textSavingShopNotes{40715}, textCamberTooLarge{25094};

// The list of overloaded members
constexpr ByEnd<TextId> textTopCutoffTooShort{TextId{1532}, TextId{1533}};
constexpr TextId textMoreOverloads{10512};
constexpr TextId textLayoutCannotBeBuilt{42001};
constexpr TextId textEndWebAngleFails{42002};
constexpr TextId textWebChordAngleFails{42003};
constexpr TextId textWebPairAngleFails{42004};
constexpr TextId textWebOrderFails{42005};
constexpr TextId textWebTooShort{42012};
constexpr TextId textLayoutsTried{42013};
constexpr TextId textControlling{42014};
constexpr TextId textAgainstClipLength{42015};

}  // namespace trelvapi
