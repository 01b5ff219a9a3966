// The texts of the sheets by their numbers in the string table.
#pragma once
#include <cstdint>

namespace selvara {

enum SheetText : std::int32_t {
    maskPercent = 60,
    maskLoad = 67,  // 21 places from the left, and a blank
    maskLabel = 68,

    textDeflection = 125,
    textRatio = 126,
    textPsf = 128,
    textPlf,
    textPounds,
    textRound,
    textSquare,
    textRectangular,
    textFeet,
    textInches,
    textTributary,
    textInputReflects,
    textUnfactoredLoads,
    textHorizontal,
    textClearSpans,
    textCenterSpans,
    textLiveIs,
    textDeadIs,
    textTo,
    textDurationIs,
    textHoleThroughWeb,
    textDiameter,
    textInstallStiffeners,

    textReactions = 151,
    textUnfactoredReactions,
    textSupport,
    textCriticalLive,
    textNetUplift,
    textFactoredResults,
    textPercent,
    textAllowable,
    textDuration,
    textCombination,
    textEndReaction,
    textIntermediateReaction,
    textShear,
    textPositiveMoment,
    textNegativeMoment,
    textFootPounds,
    textHoleShear,
    textPartialSpan,
    textRepetitiveIncrease,
    textUnfactoredDeflection,
    textLiveLoad,
    textTotalLoad,
    textOverhangUp,
    textOverhangDown,
    textSpan,
    textOnCenter,
    textGluedSheathing,
    textStars,
    textUse,
    textPlies,  // ten places for each number of plies
    textTapered,
    textVented,
    textShearDepth,
    textMomentDepth,
    textDepthEnd,
    textDisclaimer,

    textOverstressed = 188,
    textOmitOverstressed,
    textDoNotUse,

    textSectionName = 193,
    textLocation,
    textSectionNumber,
    textSheet,
    textDesigner,
    textContinuation,
    textType,
    textMaximumLive,
    textTrademarks,
    textOnNextMember,  // with the kind of load for the "?"
    textMeasuredFrom,  // with one of the next three
    textLeftEnd,
    textLeftFace,
    textLeftCenter,
    textWithoutSupports,
    textOnTopChord,

    textPricingLoad = 2046,
    textTopEdgeSupport,
    textBottomEdgeSpaced = 2055,  // the top edge continuously, and the bottom edge every "?" inches
    textBottomEdgeSupport = 2057,
    textTopChordSlope = 4118,

    textCustomDesigned = 20034,
    textGeometricConstraint = 20041,
    textConstraintExamples,
    textClipOverloaded,
    textSpecialHardware = 20045,
    textHardwareAdvice,
};

}  // namespace selvara
