// The checks of span, depths, slopes and application loads.
#include <algorithm>
#include <cmath>

#include "Checks.h"
#include "GeneralForm.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {
namespace {

// Half a millimetre is 0.0197 in, so rounding to a whole millimetre stays within this. A limit of
// 12 in is 304.8 mm; a depth of 305 mm is 12.008 in and still passes as the largest.
constexpr double depthTolerance = 0.02;   // in: what a depth in whole millimetres may miss its limit by
constexpr double loadTolerance = 0.001;   // psi
constexpr double slopeTolerance = 0.001;  // radians

// Tells the user at once in a message box that a check has no limits for the case. It adds no line
// to the truss, and the calling check ends there.
void reportUnprepared(const Inspection& truss, const char* note) {
    truss.units.services.messages.ReportMessage(note, platform::boxOK);
}

void addWithLimit(Inspection& truss, TextId fault, const std::string& limit) {
    truss.addUnspaced(truss.texts.sGetmessage(fault) + " = " + limit);
}

// The limit is a text number whose text holds the value. It must be in psi like the load, and is
// converted only for the message.
void checkLeastLoad(Inspection& truss, double load, TextId limit, TextId fault) {
    const double least = truss.texts.number(limit);
    // The tolerance favours the input: 0.001 psi is 0.144 psf, so against a least load of 20 psf a
    // load of 19.9 passes and one of 19.8 does not.
    if (least - loadTolerance <= load) return;
    truss.add(truss.texts.sGetmessage(fault) + " = " + truss.units.loadText(Quantity::areaLoad, least) + " " +
              truss.units.AreaLoadUnits());
}

// Angle and limit are both in radians, and the sign is dropped so that rising and falling chords
// are held to the same limit. The message shows the limit without its tolerance, as a slope per
// 12.
void checkSteepness(Inspection& truss, double angle, TextId limit, TextId fault) {
    const double steepest = truss.texts.number(limit);
    if (std::abs(angle) <= steepest + slopeTolerance) return;
    addWithLimit(truss, fault,
                 truss.units.ConvertSlope(platform::plain(steepest), baseUnit, slopePer12).text);
}

}  // namespace

void MaximumSpanLength(Inspection& truss) {
    const std::optional<SeriesLimits>& limits = seriesRules(truss.input.Series).frame.limits;
    // A series may have no limits, and they must not be read then.
    if (!limits) return reportUnprepared(truss, "Error in sub MaximumSpanLength - Invalid series");
    const double longest = truss.texts.number(limits->longestSpan);
    // A span of exactly the longest length passes; there is no tolerance here.
    if (truss.input.ClearSpan <= longest) return;
    truss.addUnspaced(truss.texts.sGetmessage(textSpanTooLong) + "." + truss.texts.caption(textMaximum) +
                      " = " + truss.units.lengthText(longest, true));
}

void ProfileDepthCheck(Inspection& truss) {
    const TrussInput& input = truss.input;
    const auto [shallow, deep] = std::minmax(input.LeftEnd.TrussDepth, input.RightEnd.TrussDepth);
    if (input.Profile == TrussProfile::tapered && shallow == deep) truss.addUnspaced(textTaperNeedsTwoDepths);
    if (!hasRidge(input.Profile)) return;
    // Flat means that ends and ridge are exactly equal, as with 20, 20 and 20. With ends of 20 and
    // a ridge of 18 only the line about the low ridge appears. Scissors may be flat on top.
    const bool isFlat = shallow == deep && input.RidgeDepth == deep;
    if (input.RidgeDepth < deep) truss.addUnspaced(textRidgeBelowEnd);
    if (isFlat && input.Profile != TrussProfile::scissors) truss.addUnspaced(textPitchNeedsSlope);
}

void DepthErrorCheck(Inspection& truss) {
    const TrussInput& input = truss.input;
    const std::optional<SeriesLimits>& limits = seriesRules(input.Series).frame.limits;
    if (!limits) return reportUnprepared(truss, "Error in sub DepthErrorCheck - Invaild series");

    // Lists in imperial units are held to the exact limits; the others widen each limit by the
    // tolerance, downwards for the least depth and upwards for the largest ones.
    const double tolerance = truss.units.ListUnitSystem == imperialLists ? 0 : depthTolerance;
    const double least = truss.texts.number(limits->leastDepth) - tolerance;
    const double largest = truss.texts.number(limits->largestEndDepth) + tolerance;
    const double largestRidge = truss.texts.number(limits->largestRidgeDepth) + tolerance;
    const auto add = [&](TextId fault, double limit) {
        addWithLimit(truss, fault, truss.units.lengthText(limit));
    };

    // The shallower and the deeper end stand for both, so two faulty ends still give one line for
    // each kind of fault.
    const auto [shallow, deep] = std::minmax(input.LeftEnd.TrussDepth, input.RightEnd.TrussDepth);
    if (shallow < least) add(textEndTooShallow, least);
    if (deep > largest) add(textEndTooDeep, largest);
    // The ridge depth is judged only for profiles that have a ridge. It shares the least depth
    // with the ends but has a largest depth of its own.
    if (!hasRidge(input.Profile)) return;
    if (input.RidgeDepth < least) add(textRidgeTooShallow, least);
    if (input.RidgeDepth > largestRidge) add(textRidgeTooDeep, largestRidge);
}

void ApplicationLoadCheck(Inspection& truss) {
    // Applications are numbered from 1 and the tables of limits from 0. With four limits,
    // application 4 takes index 3, while 0 and 5 are reported as unprepared.
    const int use = numberOf(truss.parameters.MemberApplication) - 1;
    if (use < 0 || use >= std::ssize(limitsOfLiveLoad)) {
        return reportUnprepared(truss, "Not prepared for this application in sub ApplicationLoadCheck");
    }
    const AreaLoads& loads = truss.parameters.BaseLoads;
    // Top and bottom chord loads are judged as a sum, so a light load on one chord can be made up
    // by the other.
    checkLeastLoad(truss, loads.TCLiveLoad + loads.BCLiveLoad, limitsOfLiveLoad[use], textLiveLoadTooLow);
    checkLeastLoad(truss, loads.TCDeadLoad + loads.BCDeadLoad, limitsOfDeadLoad[use], textDeadLoadTooLow);
}

void SlopeCheck(Inspection& truss) {
    const TrussInput& input = truss.input;
    const double left = truss.chords.TrussChordSlope[Segment::bottomLeft];
    const double right = truss.chords.TrussChordSlope[Segment::bottomRight];
    // The steeper half of the bottom chord decides, and a fixed layout is held to a limit of its
    // own.
    checkSteepness(truss, std::max(std::abs(left), std::abs(right)),
                   truss.FixedLayoutRequested ? limitSlopeOfFixedLayout : limitSlope,
                   textBottomChordTooSteep);
    if (input.SlopeToBeFound) {
        // The typed slope is a ratio and the limit an angle, hence the arctangent: 0.25 becomes
        // 0.245 radians.
        checkSteepness(truss, std::atan(input.BottomChordSlopeInput[End::left]), limitSlopeOfFixedLayout,
                       textTypedSlopeTooSteep);
    }
    if (input.Profile == TrussProfile::scissors) {
        // The left half must rise and the right half must fall; a level half on either side is a
        // fault too.
        if (left <= 0 || right >= 0) truss.addUnspaced(textScissorsMustRise);
    } else if (hasRidge(input.Profile) && !truss.FixedLayoutRequested && (left != 0 || right != 0)) {
        truss.addUnspaced(textSlopeNeedsFixedLayout);
    }
}

void RadiusPitchSeriesCheck(Inspection& truss) {
    // A series that has no steepest radius pitch in its rules does not take this profile.
    if (truss.input.Profile == TrussProfile::radiusPitched &&
        !seriesRules(truss.input.Series).frame.steepestRadiusPitch) {
        truss.addUnspaced(truss.input.SeriesText + " " + truss.texts.sGetmessage(textNoRadiusPitch));
    }
}

void SpliceConnectorCheck(Inspection& truss) {
    const TrussInput& input = truss.input;
    if (input.Profile == TrussProfile::pitched && input.SpliceTensionConnector &&
        !bSpliceConnectorApplies(input)) {
        truss.add(textNoSpliceConnector);
    }
}

void SlopeDirectionCheck(Inspection& truss) {
    const TrussInput& input = truss.input;
    if (input.SlopeDirection == SlopeSource::fromTwoSlopes &&
        input.BearingLocation != BearingChords::topTop) {
        truss.add(textTwoSlopesNeedTopBearing);
    }
}

void MatchingCamberCheck(Inspection& truss) {
    // Matched camber needs a truss to match, which an independent one does not have.
    if (truss.input.Matching == MatchingMode::independent && truss.input.Camber == CamberMode::matched) {
        truss.add(textCamberNeedsMatch);
    }
}

}  // namespace trelvapi
