// The texts of this folder.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// These are numbers for looking texts up; MessageContext::text fetches the wording with its kind,
// and word fetches it without. The builders put several texts together into one line, so a changed
// wording has to fit the pieces around it.
constexpr TextId textOldDesign{616};
constexpr TextId textSummary{25071}, textWarningCount{25068}, textCautionCount{25069}, textNoteCount{25070};

// Words
constexpr ByEnd<TextId> textEndInCapitals{TextId{25052}, TextId{25053}};
// Pairs by end are filled by position, left before right. Swapped numbers would compile and name
// the wrong end.
constexpr ByEnd<TextId> textEndInSentence{TextId{25105}, TextId{25106}};
constexpr ByChord<TextId> textChordInCapitals{TextId{25065}, TextId{25066}};
constexpr ByChord<TextId> textChordInSentence{TextId{25006}, TextId{25007}};
constexpr TextId textPinWord{50008}, textAndWord{6040};

// The input and the settings
constexpr TextId textCantileverOnTopChord{25051}, textCantileveredEnd{25082}, textAsymmetricLayout{25009};
constexpr ByEnd<TextId> textLongCantilever{TextId{25010}, TextId{25011}};
constexpr TextId textCantileverQuarterOfSpan{25054};
constexpr TextId textCamberAsAmount{25021}, textCamberIs{25042}, textPercentOfDeflection{25043};
constexpr TextId textWetUse{25057}, textWoodReducedBy{25059}, textAsSetForProject{25060};
constexpr ByEnd<TextId> textSkewedSupport{TextId{25100}, TextId{25101}};
constexpr TextId textSteepChordSlope{7062}, textSteepChord{7063};
// The clip text passes through lineForEnds, so it needs "<ENDS>" for the ends to be named.
constexpr TextId textClipAndBuildingCode{25123}, textChordsShouldBeLvl{25124};
// A length is added after either flush clip text, and textOfSpanEntered follows that length when
// there is a ridge.
constexpr TextId textFlushClipTolerance{25102}, textFlushClipWithRidge{25114}, textOfSpanEntered{25115};
constexpr TextId textDoubleFlushClip{25120};

// Loads
constexpr TextId textAngledLoads{25036}, textWindScreenLoads{25037};
constexpr TextId textAngledLoad{25030}, textWindScreenLoad{25031}, textHeaderLoad{25055},
    textInvertedClipLoad{25056};
constexpr TextId textOfLoadGroup{25032}, textLoadNumber{25033}, textLoadActsAt{25034},
    textAfterLoadPin{25035};
constexpr TextId textExtraLoadCheck{25081}, textConcentratedLoadChecked{25083},
    textConcentratedLoadNotChecked{25093};
constexpr TextId textApplicationGroupComment{23001};
constexpr TextId textWiderThanDeck{25107}, textWideGroups{25108}, textWideApplicationLoads{25109};

// Chords
constexpr TextId textRidgeConnection{25126}, textRidgeOverloaded{25127}, textInstallConnector{25084};
constexpr TextId textPanelsWithoutTableValue{25008}, textBottomChordInCompression{25012};
constexpr TextId textCrossGrainOverload{25061}, textEndGradeRuns{25104}, textLightTruss{25013};
// One text for each segment, filled by position in the order of Segment.
constexpr BySegment<TextId> textCutoffTooShort{TextId{25044}, TextId{25045}, TextId{25046}, TextId{25047}};
constexpr TextId textExtensionOverloaded{25067};
constexpr TextId textExtensionShear{25062}, textExtensionBending{25063}, textExtensionDeflection{25129};
constexpr TextId textChordCarriesOverhang{25130};

// Deflection and camber
constexpr TextId textExceedsLimit{25023}, textTotalDeflection{25024}, textLiveDeflection{25025};
// The numbers run by end first and by kind of deflection second, so the live texts take 25026 and
// 25028 and the total ones 25027 and 25029. They are not consecutive within a pair.
constexpr ByEnd<TextId> textTipLiveDeflection{TextId{25026}, TextId{25028}};
constexpr ByEnd<TextId> textTipTotalDeflection{TextId{25027}, TextId{25029}};
constexpr TextId textSupportMovesOutward{25085}, textSupportMovesInward{25086}, textTipOutOfLevel{25087};
constexpr TextId textCamberAboveDeflection{25088}, textScissorsCamber{25092};
constexpr TextId textChordLengthsDiffer{25040}, textAfterCambering{25041};

// Supports
constexpr ByEnd<TextId> textUplift{TextId{25014}, TextId{25015}};
constexpr ByEnd<TextId> textBearingOverloaded{TextId{25017}, TextId{25018}};
// The four bearing texts are numbered along the truss: outer left 25016, left 25017, right 25018,
// outer right 25019. That is why this pair encloses the one above.
constexpr ByEnd<TextId> textOuterBearingOverloaded{TextId{25016}, TextId{25019}};
constexpr ByEnd<TextId> textReinforcedBearingOverloaded{TextId{25096}, TextId{25097}};
constexpr ByEnd<TextId> textStressUnderReinforcement{TextId{25098}, TextId{25099}};
constexpr ByEnd<TextId> textBeveledPlate{TextId{25038}, TextId{25039}};
// Outriggers get one line for the truss, while textDetailAndClip names its ends through "<ENDS>".
constexpr TextId textOutriggersInWetUse{25103}, textDetailAndClip{25125};

// Webs
constexpr TextId textEndWeb{25050}, textWebTooSteep{25048}, textWebOutOfRange{25049};
// Opens the clearance line; textInnerWeb or textOuterWeb comes next if the end has two pins, then
// textWebRunsIntoSupport and the length.
constexpr ByEnd<TextId> textSupportOfWeb{TextId{25072}, TextId{25073}};
constexpr TextId textOuterWeb{25074}, textInnerWeb{25075}, textWebRunsIntoSupport{25076};
// Either text is followed by textEndOfWebPair, which tells the end.
constexpr TextId textLargeWebsAtPin{25077}, textNarrowWebsAtPin{25078};
constexpr ByEnd<TextId> textEndOfWebPair{TextId{25079}, TextId{25080}};
constexpr TextId textNoVerticalWeb{25128}, textSpecialWebMaterial{25118};
// Both carry the web's number where they have "<WEB#>".
constexpr TextId textWebNeedsSpecialEnds{25121}, textWebHasSpecialEnds{25122};
// The text for short webs has to leave a parenthesis open: the builder adds the minimum length and
// then "): " before the entries. textWebWord is repeated before each backward web.
constexpr TextId textWebsLeanBackward{60049}, textWebsTooShort{60050}, textWebWord{60053};
// Fetched as words and set behind an angle, so they bring no kind of their own into the line.
constexpr TextId textWebOnTheLeft{60051}, textWebOnTheRight{60052};
constexpr TextId textWebChordAngles{60054}, textWebPairAngles{60055};

// The layout
constexpr TextId textMorePanelsForLoads{25089}, textMorePanels{25090};
constexpr TextId textSpanMissed{5015}, textFewWebsPaired{5016};
constexpr TextId textSplicePanelTooShort{5017};
constexpr TextId textFirstPanelMissesBearing{5018}, textTopChordEndsMissed{5036};
constexpr TextId textMainPanelsDiffer{25111}, textCheckLayout{25110};
constexpr ByChord<TextId> textFewMainPanels{TextId{25112}, TextId{25113}};

}  // namespace trelvapi
