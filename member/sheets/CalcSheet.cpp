// The pages of a calculation sheet, and the lines of the result that both sheets write alike.
#include "CalcSheet.h"

#include <algorithm>

#include "ProductWords.h"
#include "member/products/clsSystem.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Text;

namespace {

enum InkColour : std::int32_t { black = 0, red = 0x0000FF };

constexpr Text noteBullet = "• ";
// Room that foot() keeps free at the end of each printed page.
constexpr int footLines = 8;
constexpr double diagramTextSize = 8;
constexpr int noGaps = -2;  // as widest gap; above it stands -1, half a line everywhere

}  // namespace

// Keeps references to the member, canvas, portion and details, so these must outlive the sheet.
// Fields are set in the order of their declaration: onPaper needs canvas, and textSize needs
// onPaper, so they must stay behind them in the class.
CalcSheet::CalcSheet(const DesignedMember& member, const SheetRequest& request, double pictureTextSize)
    : member(member),
      design(member.design),
      analysis(member.analysis),
      texts(member.services.texts),
      canvas(request.canvas),
      portion(request.portion),
      details(request.details),
      report(request.report),
      onPaper(canvas.kind() != platform::Surface::picture),
      allResults(request.results == SheetResults::all),
      isShort(portion.Top == resultsPictureTop),
      limitStates(member.properties.LimitStatesMethod()),
      textSize(onPaper ? 10 : pictureTextSize) {}

// ---- Pages

void CalcSheet::endLines(int count) {
    for (; count > 0; --count) canvas.printLine();
}

// Leaves the font changed, which is why keepTogether saves and restores it around this call.
void CalcSheet::continueOnNextPage() {
    canvas.font = {.size = textSize};
    DoubleLine(canvas, true);
    canvas.font.size = 8;
    canvas.printLine("    (Continued Next Page) ");
    canvas.newPage();
    PrintCalcHeading(true);
    canvas.printLine();
}

// The closing lines of the sheet begin here.
double CalcSheet::foot() {
    // A trial run from the top of the page gives the height of the closing lines. If they take 100
    // of a page 1000 high, the foot begins at 900.
    const platform::Point end = canvas.measure([&] {
        canvas.at = {};
        canvas.font = {.size = textSize};
        endLines(footLines);
    });
    return canvas.area().y - end.y;
}

bool CalcSheet::fits(const std::function<void()>& print) {
    const auto wholeLines = [&] {
        print();
        // A line that is still open counts with its full height.
        if (canvas.at.x > 0) canvas.printLine();
    };
    // A picture has no closing lines, so it may be filled to its edge.
    return canvas.measure(wholeLines).y <= (onPaper ? foot() : canvas.area().y);
}

void CalcSheet::keepTogether(const std::function<void()>& print) {
    // A trial run must not start real pages, and a picture has no next one. The steps run once to
    // be measured and again to be printed, so they must give the same result each time. What is
    // too long even for a fresh page is printed there anyway.
    if (onPaper && !canvas.isMeasuring() && !fits(print)) {
        const platform::Font font = canvas.font;
        continueOnNextPage();
        canvas.font = font;
    }
    print();
}

void CalcSheet::gap(int lines, int least) {
    if (canvas.at.x > 0) canvas.printLine();
    // With widestGap at 2, a gap of 3 shrinks to 2 lines. At 0 it still keeps 1, as `least` holds
    // until the half lines begin, and a gap of 0 lines stays 0.
    if (widestGap >= 0) return endLines(std::min(lines, std::max(widestGap, least)));
    if (widestGap == noGaps || lines == 0) return;
    // Blank lines are as high as the font, so half the size gives half a line.
    canvas.font.size = textSize / 2;
    canvas.printLine();
    canvas.font.size = textSize;
}

bool CalcSheet::designFitsOnNextPage() {
    constexpr int longerHeading = 3;  // lines
    // Tries the page as it would be after the break: below the heading, with some lines to spare
    // for its longer form. The additions are left out, since they may go to a further page.
    return fits([&] {
        canvas.at = {0, headingEnd};
        endLines(longerHeading);
        printDesign();
    });
}

void CalcSheet::placeDesign() {
    constexpr int widest = 3;
    const auto printAlone = [&] { printDesign(); };
    const auto print = [&] {
        printDesign();
        printAdditions();
    };
    // Answers whether there are gaps with which it fits.
    const auto chooseGaps = [&](const std::function<void()>& whatFollows, int from) {
        canvas.font.size = textSize;
        // Each try measures everything anew with the gaps that widestGap then allows, from 3 down
        // to half lines (-1) and none (-2). The first that fits stays set for the real printing;
        // when none does, it is back at 0.
        for (widestGap = from; widestGap >= noGaps; --widestGap)
            if (fits(whatFollows)) return true;
        widestGap = 0;
        return false;
    };
    // Must come before the measuring, because these rows add to the height.
    if (tellsReactions()) forNextMember = enteredLoads();
    // The order matters, as each call leaves its choice in widestGap. First everything is tried
    // here, then, on paper, the design without its additions and with gaps from 0 down. Failing
    // both, the design moves on if it fits there as a whole; otherwise it starts here and its
    // parts break where they must.
    if (!chooseGaps(print, widest) && onPaper && !chooseGaps(printAlone, 0) && designFitsOnNextPage()) {
        continueOnNextPage();
        chooseGaps(print, widest);
    }
    print();
}

void CalcSheet::printDiagrams(const clsGraph& graph, bool loadsOnly) {
    canvas.font.size = diagramTextSize;
    keepTogether([&] { graph.ShowGraphs(canvas, portion, loadsOnly); });
}

// ---- Lines of the result

// " @ 16" o.c."
std::string CalcSheet::spacingWords() const {
    const float spacing = design.Tributary() * member.services.user.BaseUnit();
    return " @ " + platform::plain(spacing) + "\"" + texts[textOnCenter];
}

void CalcSheet::printProductLine(Text line, double size) {
    gap(isShort ? 0 : 3);
    // A moment that is written below its diagram and the larger letters always need their room.
    const bool isTight = !isShort && widestGap < 0;
    canvas.font.size = diagramTextSize;
    if (isTight) canvas.printLine();
    canvas.font.bold = true;
    canvas.font.size = size;
    fitFont(canvas, line, canvas.area().x);
    canvas.at.x = std::max(0.0, platform::roundEven((canvas.area().x - canvas.extent(line).x) / 2));
    PrintWrapped(canvas, line);
    if (isTight) canvas.printLine();
    canvas.font.bold = false;
    // Set back before the gap, whose blank lines would otherwise take the height of the large
    // letters.
    canvas.font.size = textSize;
    gap(onPaper ? 3 : isShort ? 1 : 2);
}

void CalcSheet::printLabel(Text label) {
    canvas.font.bold = true;
    PrintRJustNew(canvas, label, labelColumn);
    canvas.font.bold = false;
}

void CalcSheet::printSupportHeading() {
    printLabel(texts[limitStates ? textUnfactoredReactions : textReactions]);
    canvas.font.bold = true;
    for (int support = 1; support <= member.geometry.Count(countSupports); ++support)
        PrintRJustNew(canvas, texts[textSupport] + " " + platform::plain(support),
                      supportColumn(support) + 2);
    canvas.font.bold = false;
}

// Corrects for the slope before the value becomes a whole number. Printed reactions and the
// entered loads both go through here, so they are told on the same basis.
std::int32_t CalcSheet::pounds(double reaction) const {
    return platform::toInt32(reaction / member.geometry.SlopeCorrection());
}

std::string CalcSheet::reactionText(double reaction) const {
    return platform::plain(pounds(reaction));
}

std::string CalcSheet::reactionText(const GoverningReaction& reaction) const {
    // A duration of 1.15 is shown as 115.
    return reactionText(reaction.Value) + " (" + wholeNumber(reaction.LoadDuration * 100) + ")";
}

bool CalcSheet::countsInFull(std::int16_t loadType) const {
    const clsProperties& properties = member.properties;
    return std::ranges::any_of(properties.System().combinationsOf(properties.DesignsMethod()),
                               [=](const LoadCombinationRow& combination) {
                                   // One strength combination with a factor of at least 1 is
                                   // enough; a load that has 0.75 in all of them doesn't count in
                                   // full.
                                   return combination.isStrength() && combination.Factors[loadType] >= 1;
                               });
}

// A single load that presses on the supports, and that the code counts in full, is the live load above.
std::vector<CalcSheet::EnteredLoad> CalcSheet::enteredLoads() const {
    std::vector<EnteredLoad> loads;
    for (const LoadDurationIndex kind : {Floor, Snow, Roof, Wind, Quake}) {
        for (const bool upward : {false, true}) {
            EnteredLoad load{member.loading.nameUnderCode(kind), upward};
            for (int support = 1; support <= member.geometry.Count(countSupports); ++support)
                load.Pounds.push_back(
                    pounds(analysis.EnteredReaction(support, kind, upward, design.Tributary())));
            // Judged by the whole pounds, so a load that comes to 0 at every support gets no row.
            if (std::ranges::any_of(load.Pounds, std::identity())) loads.push_back(std::move(load));
        }
    }
    // A floor load alone that presses down is dropped if it counts in full. With snow beside it
    // both stay, and so does a single load that pulls upward.
    if (loads.size() == 1 && !loads[0].Upward && countsInFull(loads[0].Kind)) loads.clear();
    return loads;
}

void CalcSheet::printEnteredReactions() {
    // Filled by placeDesign before it measures; when it is empty, no row is printed.
    for (const EnteredLoad& load : forNextMember)
        printSupportRow(platform::replaceAll(texts[textOnNextMember], "?", LoadTypeName(load.Kind)),
                        [&](int support) { return platform::plain(load.Pounds[support - 1]); });
}

void CalcSheet::printNetUplift(float memberWeight) {
    std::vector<GoverningReaction> uplifts;
    // All supports are worked out first, since one uplift decides whether the row appears. The
    // other supports then stay blank.
    for (int support = 1; support <= member.geometry.Count(countSupports); ++support)
        uplifts.push_back(analysis.NetUplift(support, totalLoad, design.Tributary(), memberWeight));
    const auto isUplift = [](const GoverningReaction& reaction) { return reaction.Value < 0; };
    if (std::ranges::none_of(uplifts, isUplift)) return;
    printSupportRow((limitStates ? "Factored " : "") + texts[textNetUplift], [&](int support) {
        const GoverningReaction& uplift = uplifts[support - 1];
        return isUplift(uplift) ? reactionText(uplift) : "";
    });
}

void CalcSheet::printRepetitiveFactor() {
    const float factor = design.RepetitiveFactor();
    if (isShort || factor <= 1) return;
    canvas.printLine();
    canvas.font.bold = true;
    // A factor of 1.15 is told as 15.
    printCentred(canvas, "(" + wholeNumber((factor - 1) * 100) + texts[textRepetitiveIncrease]);
    canvas.printLine();
}

void CalcSheet::printDeflectionHeading(Text unitName, int totalLoadColumn) {
    canvas.font.bold = true;
    PrintRJustNew(
        canvas,
        texts[limitStates ? textUnfactoredDeflection : textDeflection] + " (" + std::string(unitName) + ")",
        labelColumn);
    for (const auto& [name, column] :
         {std::pair{textLiveLoad, liveLoadColumn}, {textTotalLoad, totalLoadColumn}}) {
        PrintRJustNew(canvas, texts[name], column);
        // The ratio heading starts three columns after the end of the column whose deflection it
        // belongs to.
        PrintLJustNew(canvas, texts[textRatio], column + 3);
    }
    canvas.font.bold = false;
}

void CalcSheet::printDeflection(const LargestDeflection& deflection, int column, int ratioColumn,
                                DeflectionMark mark) {
    PrintRJustNew(canvas, platform::format(deflection.Value, "##0.000"), column);
    PrintRatio(canvas, deflection.Ratio, ratioColumn, mark);
}

bool CalcSheet::hasFloorRating() const {
    // All four must hold: the rating was asked for, the design is for a floor, it is no beam, and
    // it has a note to print.
    return member.ratesFloor && design.IsFloor() && !design.IsBeam() && !design.PerformanceNote().empty();
}

// ---- Notes

void CalcSheet::printNote(std::string note, bool isFailure) {
    if (note.empty()) return;
    // Done outside the steps below, which may run more than once.
    if (!note.ends_with('.')) note += '.';
    keepTogether([&] {
        // Saved within the steps, so that a trial run also puts the pen back and the red of a
        // failure doesn't reach the next note.
        const platform::Pen pen = canvas.pen;
        if (isFailure) canvas.pen.colour = red;
        PrintWrapped(canvas, std::string(noteBullet) + note);
        canvas.pen = pen;
        canvas.printLine();
    });
}

std::string CalcSheet::repetitiveNote() const {
    const bool isApplied = design.RepetitiveFactor() > 1;
    if (limitStates)
        return isApplied ? "System factor increase applied in design."
                         : "No system factor increase applied in design.";
    return isApplied ? "Repetitive member increase applied in design."
                     : "No repetitive member increase applied in design.";
}

void CalcSheet::printNotes() {
    canvas.font = {.size = textSize, .bold = true};
    if (!onPaper) canvas.pen.colour = red;
    if (design.IsLattica() && !SpanDeflectionsOK(design))  // a joist has a bar for them
        printNote("This design does not meet the chosen deflection criteria between its supports.");
    if (!OverhangDeflectionsOK(design, member.geometry))
        printNote("This design does not meet the chosen deflection criteria at an overhang.");
    if (design.IsTapered() && !design.IsLattica())
        printNote(texts[textShearDepth] + platform::plain(design.ShearDepth()) + " in" +
                  texts[textMomentDepth] + platform::plain(design.MomentDepth()) + " in" +
                  texts[textDepthEnd]);
    for (const std::string& note : notes) printNote(note);
    if (design.IsBeam() || design.IsLattica()) printNote(repetitiveNote());
    // The longest note of a floor takes no second line from a page that is full.
    const std::string basicLoad = design.BasicLoadNote();
    // With no gaps left to give up, the letters shrink until the note fits the width. The size is
    // set back right after it.
    if (widestGap == noGaps) fitFont(canvas, std::string(noteBullet) + basicLoad, canvas.area().x);
    printNote(basicLoad);
    canvas.font.size = textSize;
    // Line breaks are taken out so that the text runs on under one bullet; a failed check turns it
    // red on paper too.
    if (limitStates && design.IsFloor())
        printNote(platform::replaceAll(design.VibrationNote(), "\r\n", ""), design.failsVibration());
    // This runs in trials as well as in print, so bold and red must not carry over into what
    // follows.
    canvas.font.bold = false;
    canvas.pen.colour = black;
}

void CalcSheet::printClosing() {
    // Prints nothing, but moves on to a new page if the sheet already reaches below the foot,
    // where the closing lines need their room.
    keepTogether([] {});
    canvas.font = {.size = textSize};
    DoubleLine(canvas, true);
    printFilePath();
    // A sheet for use ends with the disclaimer and trademarks in small print; the other gets the
    // large warning in their place.
    if (isForUse()) {
        canvas.font.size = 8;
        PrintWrapped(canvas, texts[textDisclaimer]);
        endLines(2);
        PrintWrapped(canvas, texts[textTrademarks] + " " + member.services.application.ProductNotice());
    } else {
        canvas.font.size = 20;
        printCentred(canvas, texts[textDoNotUse]);
    }
    canvas.font.size = 12;
    canvas.finish();
}

}  // namespace selvara
