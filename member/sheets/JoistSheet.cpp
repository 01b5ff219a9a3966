/*
 * Prints the calculation sheet of a joist or beam, either on paper or as a picture, from a member
 * already designed and analysed. The constructor settles whether the product is overstressed and
 * whether the sheet may leave that out; print() then goes from input and diagrams to results and
 * closing lines. The results are either strength checks, deflections and notes, or the full table
 * of deflections. The strength checks must be printed before the deflections, because they record
 * where the rating bars of the deflections stand.
 */
#include "JoistSheet.h"

#include <algorithm>

#include "ProductWords.h"
#include "member/services/modTools.h"
#include "platform/Texts.h"

namespace selvara {

using platform::plain;
using platform::roundEven;

namespace {

constexpr double noCapacity = 999.99;  // the share where nothing is carried, and the largest one shown

// Compares rounded values with zero, so the share agrees with the numbers on the sheet. A moment
// of 2347 against a capacity of 0.4 gives noCapacity, shown as 99999%, while 0.3 against 0 gives
// 0.
double shareOf(double governing, double carried) {
    if (roundEven(carried) == 0) return roundEven(governing) == 0 ? 0 : noCapacity;
    return std::abs(governing / carried);
}

}  // namespace

// The product counts as overstressed when the design is not OK or a span deflects too much. This
// is fixed here, before anything is printed, because isForUse() depends on it.
JoistSheet::JoistSheet(const DesignedMember& member, const SheetRequest& request)
    : CalcSheet(member, request, 8),
      columns(onPaper ? paperColumns : pictureColumns),
      isOverstressed(!design.OK() || !SpanDeflectionsOK(design)) {
    // Notes and messages are joined with the delimiter and split at the same one, which leaves one
    // entry for each note.
    notes = platform::split(AppendNote(design.Notes(), design.Messages(), IDesign::Delimiter()),
                            IDesign::Delimiter());
    // The question comes last in the condition, so the box opens only for an overstressed member,
    // a user with the engineer permission and a full sheet that is neither part of a report nor of
    // a batch. In other cases omitsOverstress stays false. The second button is the default, so
    // the omission has to be chosen.
    const bool mayOmit = (member.services.user.Permissions() & engineer) != 0;
    if (isOverstressed && mayOmit && !isShort && !report && !member.input.BatchPrintingInProgress())
        omitsOverstress = member.services.host.ask(texts[textOmitOverstressed],
                                                   platform::boxYesNo | platform::boxQuestion |
                                                       platform::boxSecondIsDefault) == platform::answerYes;
}

// A short picture gets neither input nor diagrams. printDesign() and printAdditions() are
// overrides that the base class calls.
void JoistSheet::print() {
    clsGraph graph = diagramOf(member, design.Tributary());
    if (onPaper) printInput(graph);
    if (onPaper || !isShort) printDiagrams(graph);
    placeDesign();
    printEnd();
}

// With allResults the table of PrintResults() takes the place of strength, deflections and notes.
void JoistSheet::printDesign() {
    printProduct();
    if (tellsReactions()) printReactions();
    if (allResults) PrintResults();
    if (!isShort) gap(1);
    if (!allResults) {
        printStrength();
        printDeflections();
        gap(onPaper ? 3 : 1, 0);
        printNotes();
    }
}

void JoistSheet::printAdditions() {
    if (onPaper) printHangers();
    printFloorRating();
    printSupplement();
}

void JoistSheet::printInput(clsGraph& graph) {
    printHeading();
    printLoads(graph);
    printHoles();
}

void JoistSheet::printProduct() {
    const bool isSpaced = (member.loading.NeedOC() || design.Glued()) && design.ICrossSection() &&
                          !(member.services.user.Permissions() & glulamOnly);
    std::string line = texts[textStars];
    // Asks isForUse() and not isOverstressed, so the warning disappears when the user chose to
    // omit it.
    if (!isForUse()) line += texts[textOverstressed];
    line += texts[textUse] +
            (report ? ProductDescription(texts, design) : productWords(texts, design, design.ProductName()));
    if (design.IsVented()) line += texts[textVented];
    if (isSpaced) line += spacingWords();
    if (design.Glued()) line += " " + texts[textGluedSheathing];
    printProductLine(line + " " + texts[textStars], 12);
}

void JoistSheet::printReactions() {
    const float spacing = design.Tributary(), weight = design.UniformWeight();
    const int supports = member.geometry.Count(countSupports);
    // The callers pass limitStates as unfactored, so a limit states sheet lists reactions as the
    // loads were entered: 500 lb of floor and 280 lb of snow give 780, without factors.
    const auto reaction = [&](int support, AnalysisLoadType type, bool critical, bool unfactored) {
        return analysis.MaxVerticalReaction(support, type, spacing, weight, critical, unfactored);
    };
    printSupportHeading();
    printSupportRow(texts[textCriticalLive], [&](int support) {
        return reactionText(reaction(support, liveLoad, true, limitStates));
    });
    // A short load may give a larger reaction than the critical one.
    for (int support = 1; support <= supports; ++support) {
        // Compares what would be printed, so a difference lost in rounding adds no row.
        if (roundEven(reaction(support, liveLoad, false, limitStates).Value) <=
            roundEven(reaction(support, liveLoad, true, limitStates).Value))
            continue;
        printSupportRow(texts[textMaximumLive],
                        [&](int each) { return reactionText(reaction(each, liveLoad, false, limitStates)); });
        // The row already holds all supports, so the first one with a larger reaction settles the
        // matter.
        break;
    }
    printSupportRow("Dead Load:", [&](int support) {
        return reactionText(reaction(support, deadLoad, false, limitStates).Value);
    });
    printEnteredReactions();
    printNetUplift(weight);
}

// ---- Strength

// What a check uses of what the product carries.
struct JoistSheet::StrengthCheck {
    // The share is a fraction, 1 being 100%. It is passed in because the checks differ in how they
    // round and in what they do when nothing is carried.
    SheetText name, unit;
    double share;
    double governing;
    DesignValue carried;
    std::string combination;
};

// Prints one row and notes two positions on the way: behind the percentage and behind the carried
// value. printRatedDeflections() starts its bars there, so at least one check has to be printed
// before it.
void JoistSheet::printStrengthCheck(const StrengthCheck& check) {
    printLabel(texts[check.name] + " (" + texts[check.unit] + ")");
    // Only the printed number is capped; the bar receives the share as it is.
    PrintRJustNew(canvas, percent(std::min(check.share, noCapacity)), columns.percent);
    liveLoadBars = canvas.at.x;
    DrawRatingBar(canvas, check.share, liveLoadBars);
    PrintRJustNew(canvas, wholeNumber(check.governing), columns.governing);
    PrintRJustNew(canvas, wholeNumber(check.carried.Value), columns.carried);
    totalLoadBars = canvas.at.x;
    PrintRJustNew(canvas, percent(check.carried.Duration.Factor), columns.duration);
    const std::string combination = " - " + check.combination;
    // A long combination is fitted to the rest of the line, so the text size has to be restored
    // for the next row.
    fitFont(canvas, combination, canvas.area().x - canvas.at.x);
    canvas.print(combination);
    canvas.font.size = textSize;
    canvas.printLine();
}

void JoistSheet::printReactionCheck(int support) {
    DesignValue carried = design.DesignReaction(support);
    // At least 1, so that a capacity of zero cannot be a divisor.
    carried.Value = std::max(1.0, carried.Value);
    const double governing = design.ControlReaction(support), share = std::abs(governing / carried.Value);
    if (static_cast<float>(share) < passLimit) return;
    printStrengthCheck({support == 1 ? textEndReaction : textIntermediateReaction, textPounds, share,
                        governing, carried,
                        design.ControlLoadCombinationElementName(reactionControl, support)});
}

// The argument is 1 for the positive and 2 for the negative moment, not a sign to multiply with.
// Both values are rounded first, so the share matches the two printed numbers.
void JoistSheet::printMomentCheck(int sign) {
    const DesignValue carried = design.DesignMoment(sign);
    const double governing = design.ControlMoment(sign);
    printStrengthCheck({sign == 1 ? textPositiveMoment : textNegativeMoment, textFootPounds,
                        shareOf(roundEven(governing), roundEven(carried.Value)), governing, carried,
                        design.ControlLoadCombinationElementName(momentControl, sign)});
}

void JoistSheet::printStrength() {
    const clsGeometry& geometry = member.geometry;
    canvas.font.bold = true;
    if (limitStates) PrintRJustNew(canvas, texts[textFactoredResults], labelColumn);
    PrintRJustNew(canvas, texts[textPercent], columns.percent);
    PrintRJustNew(canvas, "Design", columns.governing);
    PrintRJustNew(canvas, texts[textAllowable], columns.carried);
    PrintRJustNew(canvas, texts[textDuration], columns.duration);
    canvas.printLine(" - " + texts[textCombination]);

    if (!design.IsBeam()) {
        const bool left = design.LeftOverhangExists(), right = design.RightOverhangExists();
        // With overhangs on both sides no support is an end support. The two flags add 0 or 1
        // each: one span with one overhang makes 2, and so has an inner support.
        if (!(left && right)) printReactionCheck(1);
        // An overhang that is too short to count makes no support an inner one.
        if (geometry.Count(countSpans) + left + right > 1) printReactionCheck(2);
    }

    const DesignValue shear = design.DesignShear();
    // Unlike shareOf(), a shear capacity that rounds to zero gives noCapacity even when there is
    // no shear.
    const double force = design.ControlShear(), carried = roundEven(shear.Value);
    printStrengthCheck({textShear, textPounds,
                        carried == 0 ? noCapacity : std::abs(roundEven(force) / carried), force, shear,
                        design.ControlLoadCombinationElementName(shearControl)});
    printMomentCheck(1);
    // A negative moment is listed when it does not round to zero, or when there are several
    // members, even with a value of 0.
    if (roundEven(design.ControlMoment(2)) != 0 || geometry.Count(countMembers) > 1) printMomentCheck(2);
    if (member.holes.Count() > 0) {
        const DesignValue atHoles = design.DesignHoleShear();
        const double holeForce = std::abs(design.ControlHoleShear());
        // The number of the governing hole stands before the load combination.
        printStrengthCheck({textHoleShear, textPounds, shareOf(holeForce, atHoles.Value), holeForce, atHoles,
                            texts[textPartialSpan] + plain(design.ControlHoleShearHoleNumber()) + ") " +
                                design.ControlLoadCombinationElementName(holeShearControl)});
    }
    printRepetitiveFactor();
}

// ---- Deflections

void JoistSheet::printDeflections() {
    gap(isShort ? 1 : 2);
    printDeflectionHeading(texts[textInches], columns.totalLoad);
    printStiffness();

    // The same search serves both directions. On paper the upward row is left out here; the
    // downward row is printed in both forms, with bars.
    if (member.geometry.Count(countOverhangs) > 0) {
        DeflectionSearch search{.Direction = upwardDeflection, .MemberKind = overhangMembers};
        if (!onPaper) {
            printLabel(texts[textOverhangUp]);
            printDeflection(design.MaximumDeflectionLL(search), liveLoadColumn, liveLoadColumn + 3,
                            overhangMark);
            printDeflection(design.MaximumDeflectionTL(search), columns.totalLoad, columns.totalLoad + 3,
                            overhangMark);
            canvas.printLine();
        }
        search.Direction = downwardDeflection;
        printLabel(texts[textOverhangDown]);
        printRatedDeflections(design.MaximumDeflectionLL(search), design.MaximumDeflectionTL(search),
                              overhangMark);
    }

    // An upward deflection counts when it is the larger one.
    const auto larger = [](const LargestDeflection& plain, const LargestDeflection& any) {
        // On a tie the plain search wins; the other one replaces it only when its magnitude is
        // strictly larger.
        return std::abs(plain.Value) >= std::abs(any.Value) ? plain : any;
    };
    printLabel(texts[textSpan]);
    printRatedDeflections(larger(design.MaximumDeflectionLL(), design.MaximumDeflectionLL({.MaxAbs = true})),
                          larger(design.MaximumDeflectionTL(), design.MaximumDeflectionTL({.MaxAbs = true})),
                          spanMark);
}

// Needs the bar positions that printStrengthCheck() stored. An allowable deflection of zero gives
// no bar, which also avoids dividing by it.
void JoistSheet::printRatedDeflections(const LargestDeflection& live, const LargestDeflection& total,
                                       DeflectionMark mark) {
    const auto print = [&](const LargestDeflection& deflection, int column, double bars) {
        printDeflection(deflection, column, column + 3, mark);
        if (deflection.Allowable != 0)
            DrawRatingBar(canvas, std::abs(deflection.Value / deflection.Allowable), bars);
    };
    print(live, liveLoadColumn, liveLoadBars);
    print(total, columns.totalLoad, totalLoadBars);
    canvas.printLine();
}

void JoistSheet::printStiffness() {
    PrintRJust(canvas, "EI =", 67);
    // EI is given in millions: 250,000,000 is printed as 250 x 10 with the exponent 6.
    canvas.print(" " + wholeNumber(design.MOEI() / 1e6) + " x 10");
    printExponent("6 ");
    canvas.print("lb-in");
    printExponent("2 ");
    if (design.ICrossSection()) {
        // K is the value of MORK() divided by 100,000 times the depth. A depth of zero prints 0.0
        // instead of dividing by it.
        const double depth = 1e5 * design.ShearDepth();
        PrintLJust(canvas, "K = ", 80);
        PrintLJust(canvas, platform::format(depth != 0 ? roundEven(design.MORK() / depth, 2) : 0, "0.0"), 83);
    }
    canvas.printLine();
}

// Prints in smaller letters and restores the size, so the text that follows is not affected.
void JoistSheet::printExponent(platform::Text digit) {
    const double size = canvas.font.size;
    canvas.font.size -= onPaper ? 4 : 2;
    canvas.print(digit);
    canvas.font.size = size;
}

// ---- The end

void JoistSheet::printEnd() {
    // A picture gets its floor rating here and is finished at once; on paper printClosing() ends
    // the sheet.
    if (onPaper) {
        printClosing();
        return;
    }
    if (hasFloorRating()) PrintPerformanceRating(canvas, design.PerformanceRating());
    canvas.finish();
}

void JoistSheet::printHangers() {
    const auto print = [&](platform::Text name, const std::string& hanger, const std::string& place) {
        if (hanger.empty()) return;
        PrintLJustNew(canvas, name, 0);
        PrintLJust(canvas, {}, 10);
        // The place goes on a line of its own below the hanger. Both are wrapped at the column
        // just reached.
        PrintWrapped(canvas, place.empty() ? hanger : hanger + "\n" + place, canvas.at.x);
        canvas.printLine();
    };
    // Joined only for two questions: whether there is any hanger at all, and whether either one
    // carries an asterisk and so needs the footnote, which is printed once for both.
    const std::string both = details.LeftHanger + details.RightHanger;
    if (both.empty()) return;
    // The gap belongs to the block, so it stays with the hangers when they are kept together.
    keepTogether([&] {
        gap(2);
        print("Left Hanger:", details.LeftHanger, report ? report->LeftHangerPlace : "");
        print("Right Hanger:", details.RightHanger, report ? report->RightHangerPlace : "");
        if (both.find('*') != std::string::npos) canvas.printLine("* Web stiffeners required.");
    });
}

}  // namespace selvara
