/*
 * Prints the calculation sheet of an open-web truss, on paper or on screen, from results that are
 * already worked out. The constructor settles the verdict and its cause, and the later steps read
 * them to word the product line, the control percentage and the feasibility sentence. print sets
 * the order: on paper the input comes first and a closing last, with the design between them.
 * printDesign and printAdditions override hooks of the base sheet and are not called directly
 * here. Forces and pricing appear only when the analysis is complete.
 */
#include "OpenWebSheet.h"

#include <cmath>

#include "ProductWords.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {

using platform::plain;
using platform::replaceAll;
using platform::roundEven;

// The fields are initialised in the order the header declares them, and each verdict reads the
// ones before it, so reordering them there would use values not yet set. A truss that fails on
// vibration alone is not critical even when CriticalComponentPercent reaches passLimit, which lets
// the sheet blame vibration. A critical truss is overstressed at once, without asking
// verdictOnTruss.
OpenWebSheet::OpenWebSheet(const DesignedMember& member, const SheetRequest& request)
    : CalcSheet(member, request, 9),
      truss(*analysis.QW()),
      output(truss.DesignOutput()),
      onlyVibrates(design.failsVibration() && output.PartPercent < passLimit &&
                   DeflectionsOK(design, member.geometry)),
      isCritical(!onlyVibrates && output.CriticalComponentPercent >= passLimit),
      status(isCritical ? trussOverstressed : verdictOnTruss(design, member.geometry)) {
    // Notes receives the verdict and can change it through the pointer. Only a change to
    // overstressed is taken over, and a caution stays a caution.
    int errorControl = status;
    notes = platform::split(design.Notes(&errorControl), IDesign::Delimiter());
    if (status != trussCaution && errorControl == trussOverstressed) status = trussOverstressed;
}

void OpenWebSheet::print() {
    if (onPaper) printInput();
    placeDesign();
    if (onPaper) {
        printClosing();
        return;
    }
    // Only the screen gets here: the rating and finish are skipped on paper, where printClosing
    // comes last.
    if (hasFloorRating()) PrintPerformanceRating(canvas, design.PerformanceRating());
    canvas.finish();
}

void OpenWebSheet::printDesign() {
    printProduct();
    if (analysis.Complete()) printForces();  // a truss that was refused has its reasons alone
    printNotes();
    gap(1, 0);
    keepTogether([&] { printStatements(); });
}

void OpenWebSheet::printAdditions() {
    printFloorRating();
}

void OpenWebSheet::printForces() {
    printReactions();
    if (allResults) PrintResults();
    gap(1);
    for (const int end : {1, 2}) canvas.printLine(truss.BearingInfo(end));
    // The short deflection table stands in for PrintResults, so a sheet carries one or the other.
    if (!allResults) printDeflections();
    gap(onPaper ? 2 : 1);
}

void OpenWebSheet::printInput() {
    clsGraph graph = diagramOf(member, design.Tributary());
    printHeading();
    printApplicationLoad();
    printLoads(graph);
    printHoles();
    printDiagrams(graph, true);
}

void OpenWebSheet::printProduct() {
    std::string name = design.ProductName();
    // The mark is tested before the caution, so a marked name gets its own sentence whatever the
    // verdict. The sentence replaces the mark in place, and the spacing still follows it. Such a
    // line has no stars and no call to use the product.
    const bool isMarked = name.find(IDesign::DepthMark()) != std::string::npos;
    if (isMarked) {
        name = replaceAll(name, IDesign::DepthMark(),
                          status == trussOverstressed
                              ? " design is not feasible due to geometric constraints."
                              : " design is feasible, but it cannot be designed in Selvara. Please contact "
                                "your Vostrel technical representative for assistance.");
    } else if (status == trussCaution) {
        printProductLine("CAUTION: " + withInchMark(name) + " does not meet the chosen deflection limits.",
                         12);
        return;
    }
    std::string line = productWords(texts, design, name) + (design.IsVented() ? texts[textVented] : "") +
                       spacingWords() + (design.Glued() ? " " + texts[textGluedSheathing] : "") + " ";
    if (!isMarked) {
        // The refusal stands just before the word USE, so it has to end in "DO NOT" for the line
        // to read "DO NOT USE". It is printed only for an overstressed truss.
        const std::string refusal = onlyVibrates ? " VIBRATES TOO MUCH! DO NOT" : texts[textOverstressed];
        line = texts[textStars] + (status == trussOverstressed ? refusal : "") + texts[textUse] + line +
               texts[textStars];
    }
    printProductLine(line, isMarked ? 10 : 12);
}

void OpenWebSheet::printReactions() {
    const float spacing = design.Tributary(), weight = design.UniformWeight();
    if (isCritical) {
        canvas.font.bold = true;
        // The share is stored as a fraction: 1.083 is told as 108.3%.
        canvas.printLine("Design control at critical component = " +
                         plain(roundEven(output.CriticalComponentPercent * 100, 1)) + "%");
    }
    printSupportHeading();
    // The whole result is passed on here, so the load duration follows the value, as in "533
    // (100)". The dead row passes the Value alone and shows just "160".
    printSupportRow("Live (" + unit(textPounds) + ") (DOL%)", [&](int support) {
        return reactionText(analysis.MaxVerticalReaction(support, liveLoad, spacing, weight, true));
    });
    printSupportRow("Dead (" + unit(textPounds) + ")", [&](int support) {
        return reactionText(analysis.MaxVerticalReaction(support, deadLoad, spacing, weight).Value);
    });
    printEnteredReactions();
    printNetUplift(0);
}

void OpenWebSheet::printDeflections() {
    printRepetitiveFactor();
    gap(isShort ? 1 : 2);
    printDeflectionHeading(unit(textInches), totalLoadColumn);

    const auto printRow = [&](SheetText label, const DeflectionSearch& search) {
        const DeflectionMark mark = search.MemberKind == spanMembers ? spanMark : overhangMark;
        canvas.printLine();
        printLabel(texts[label]);
        printDeflection(design.MaximumDeflectionLL(search), liveLoadColumn, liveLoadColumn + 3, mark);
        printDeflection(design.MaximumDeflectionTL(search), totalLoadColumn, totalLoadColumn + 3, mark);
    };
    if (member.geometry.Count(countOverhangs) > 0) {
        if (!onPaper)
            printRow(textOverhangUp, {.Direction = upwardDeflection, .MemberKind = overhangMembers});
        printRow(textOverhangDown, {.MemberKind = overhangMembers});
    }
    printRow(textSpan, {});
}

// The distance between braces is told in whole inches, no more than what the chord allows.
std::string OpenWebSheet::lateralSupport() const {
    const double spacing = output.BottomChordBraceSpacing;
    if (spacing > 0) return replaceAll(texts[textBottomEdgeSpaced], "?", plain(std::floor(spacing))) + ".";
    return texts[textTopEdgeSupport] + "  " + texts[textBottomEdgeSupport];
}

void OpenWebSheet::printStatements() {
    if (onPaper) {
        // A caution gets neither sentence, as its product line already carries the warning.
        if (status == trussOverstressed)
            canvas.printLine("This truss design is NOT feasible.");
        else if (status == trussPasses)
            PrintWrapped(canvas,
                         "This truss design is feasible.  The finished design shall be produced by "
                         "Vostrel Engineering.  ");
        PrintWrapped(canvas, ExpandResourceText(texts, textCustomDesigned));
        canvas.printLine();
    }
    PrintWrapped(canvas, lateralSupport());
    canvas.printLine();
    if (!analysis.Complete()) return;
    const std::string& price = texts[textPricingLoad];
    canvas.printLine(replaceAll(price, "?", plain(output.PricingLoad)));
    // The index borrows the text of the load: the number goes in first, then "Load" becomes
    // "Index", as in "Pricing Index (plf) = 61". If the text lost the word "Load", both lines
    // would carry the same label.
    canvas.printLine(replaceAll(replaceAll(price, "?", plain(output.PricingIndex)), "Load", "Index"));
}

}  // namespace selvara
