// The checks of supports, clips, cantilevers and reinforced overhangs.
#include "Checks.h"
#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {
namespace {

// Inches
constexpr double lengthTolerance = 0.01;
// Compared as a lower bound, so a required width of 1000 or more counts as this mark and not as a
// length.
constexpr double impossibleWidth = 1000;  // how the data say that a clip does not take this number of pins

// The support types of masonry, bearing blocks and outriggers.
struct TypeRange {
    int first, last;
};
// The position in this table also picks the overhang limit and the name of the reinforcement, so
// the three tables must keep the same order. Both ends of a range belong to it: type 13 has
// position 0 and type 21 position 1, while 14 to 20 belong to none.
constexpr TypeRange reinforcementTypes[] = {{11, 13}, {21, 23}, {31, 35}};

// A reinforced top chord that ends short of a skewed support's far corner bears on less than its width.
double availableWidth(const TrussInput& input, End which) {
    const TrussEndInput& end = input[which];
    // The full support width holds unless the end bears on a reinforced top chord with a single
    // pin and the skew cuts off more than the chord extends.
    const bool shortened = end.IsTopChordBearing && !end.DoublePinFlag && end.ReinforcementIndex > 0 &&
                           skewCut(input, which) > end.TopChordAdjustment;
    if (!shortened) return end.SupportWidth;
    return BearingEndDistance(input, which, end.SupportWidth + end.TopChordAdjustment);
}

double requiredWidth(const Inspection& truss, End which) {
    const TrussEndInput& end = truss.input[which];
    // A reinforced single-pin end with a clip that is not flush takes one common limit. Other ends
    // take the width from the record of their clip, by the number of pins.
    if (truss.input.BearingClipRecords[which].Style != ClipStyle::flush && !end.DoublePinFlag &&
        end.ReinforcementIndex != 0)
        return truss.texts.number(limitReinforcedBearing);
    return valueOfClip(truss.input, which, [&](const auto& clip) {
        return end.DoublePinFlag ? clip.MinimumSupportWidthDoublePin : clip.MinimumSupportWidthSinglePin;
    });
}

MessageText bearingTooShort(const Inspection& truss, double required) {
    return truss.texts.sGetmessage(textBearingTooShort) + " " + truss.units.lengthText(required);
}

void checkOverhang(Inspection& truss, End which, std::size_t kind) {
    const double longest = truss.texts.number(limitsOfOverhang[kind]);
    // The fault starts a hundredth of an inch above the limit: with a longest overhang of 4 in,
    // 4.005 passes and 4.02 is reported.
    if (truss.input[which].TopChordAdjustment < longest + lengthTolerance) return;
    MessageText line = truss.texts.sGetmessage(textOverhangTooLong);
    line = replaceAll(line, "<END>", truss.texts.caption(textEndName[which]));
    line = replaceAll(line, "<TYPE>", truss.texts.caption(textsOfReinforcement[kind]));
    truss.add(replaceAll(line, "<LENGTH>", truss.units.lengthText(longest)));
}

}  // namespace

void CantileverDoublePinCheck(Inspection& truss) {
    for (const End which : bothEnds) {
        const TrussEndInput& end = truss.input[which];
        const bool onTopChord = bearsOnTopChord(truss.input.BearingLocation, which);
        // Concerns only an end that bears on its top chord; there a cantilever with a single pin
        // is a fault.
        if (onTopChord && end.EndIsCantilevered() && !end.DoublePinFlag) {
            truss.add(textCantileverNeedsTwoPins[which]);
        }
    }
}

void SupportWidthCheck(Inspection& truss) {
    for (const End which : bothEnds) {
        if (truss.input.BearingClipRecords[which].Style != ClipStyle::pedestal) continue;
        const double required = truss.texts.number(limitPedestalBearing);
        // The top chord extension counts towards the bearing: if 4 in are required, a support of 3
        // with an extension of 1 is enough.
        if (truss.input[which].SupportWidth + truss.input[which].TopChordAdjustment >= required) continue;
        truss.addUnspaced(truss.texts.caption(textEndOfPedestal[which]) + " " +
                          bearingTooShort(truss, required));
    }
}

void BearingWidthCheck(Inspection& truss) {
    for (const End which : bothEnds) {
        const TrussEndInput& end = truss.input[which];
        const double required = requiredWidth(truss, which);
        // The tolerance favours the input: 4 in required and 3.995 available passes, since 3.99 is
        // not more than 3.995.
        if (required - lengthTolerance <= availableWidth(truss.input, which)) continue;
        // Must come before the usual message, which would otherwise print the mark for an
        // unsuitable clip as a required length.
        if (required >= impossibleWidth) {
            truss.add(textClipDoesNotSuitPins);
            continue;
        }
        truss.addUnspaced(
            truss.texts.caption(textEndOfBearing[which]) + ". " + bearingTooShort(truss, required) +
            (end.SkewAngle != 0 ? ". Support is skewed and limits available bearing surface." : ""));
    }
}

void CutoffRangeCheck(Inspection& truss) {
    // Locked panels skip the cutoff checks for both ends.
    if (truss.design.PanelsLocked) return;
    for (const End which : bothEnds) {
        const TrussEndInput& end = truss.input[which];
        if (!end.EndIsCantilevered()) continue;
        const auto checkBelow = [&](double top, double bottom, TextId fault) {
            // Both minimum cutoffs must lie strictly below their bounds, so a minimum of 5 with a
            // maximum of 5 fails. A fault at the top, at the bottom or at both gives one line.
            if (end.TopMinimumCutoff < top && end.BtmMinimumCutoff < bottom) return;
            truss.add(truss.texts.caption(textEndName[which]) + " " + truss.texts.sGetmessage(fault) + ".");
        };
        // The same minimums are held against two bounds, first the maximum cutoffs and then the
        // chord extensions, so one end can get two lines.
        checkBelow(end.TopMaximumCutoff, end.BtmMaximumCutoff, textCutoffRangeEmpty);
        checkBelow(end.TopChordAdjustment, end.BtmChordAdjustment, textCutoffBeyondOverhang);
    }
}

void ReinforcementChecks(Inspection& truss) {
    for (const End which : bothEnds) {
        const int type = truss.input[which].ReinforcementIndex;
        for (std::size_t kind = 0; kind < std::size(reinforcementTypes); ++kind) {
            const auto [first, last] = reinforcementTypes[kind];
            // The ranges do not overlap, so an end gets at most one overhang check; a type outside
            // them, such as 0, gets none.
            if (type >= first && type <= last) checkOverhang(truss, which, kind);
        }
    }
}

void ClipEndCheck(Inspection& truss) {
    const TrussInput& input = truss.input;
    const bool bothFlush =
        bIsClipEndConfiguration(input, End::left) && bIsClipEndConfiguration(input, End::right);
    // Pairing matters only if both ends have the clip end configuration; then a double clip at one
    // end and none at the other is a fault.
    if (bothFlush &&
        bIsDoubleClipConfiguration(input, End::left) != bIsDoubleClipConfiguration(input, End::right)) {
        truss.add(textClipsDoNotPair);
    }
}

}  // namespace trelvapi
