// The input that heads a printed sheet: the member's spacing, its loads and its holes.
#include <algorithm>

#include "CalcSheet.h"
#include "member/analysis/BeamTables.h"
#include "platform/Texts.h"

namespace selvara {

using platform::format;
using platform::plain;
using platform::roundEven;

namespace {

// The load was added and never filled in. One that replaces the application load by nothing is a load.
bool isEmpty(const LoadRow& load) {
    if (load.StartingLL != 0 || load.StartingDL != 0) return false;
    return load.PointLoad() || (load.EndingLL == 0 && load.EndingDL == 0 && load.AddOrReplace == 0);
}

// Rounded to a whole number, a load of 12.5 psf would be one that nobody has entered.
std::string entered(float load) {
    return plain(roundEven(load, 2));
}

std::string inFeet(float place) {
    return plain(roundEven(place, 2));
}

}  // namespace

void CalcSheet::printHeading() {
    member.services.host.busy(true);
    PrintCalcHeading(false);
    canvas.font.size = textSize;
    canvas.printLine();

    const float baseUnit = member.services.user.BaseUnit();
    std::string line = "  " + texts[textTributary] + " ";
    if (design.IsBeam())
        line += plain(roundEven(design.Tributary(), 1)) + unit(textFeet);
    else
        line += plain(roundEven(design.Tributary() * baseUnit, 1)) + unit(textInches);
    if (!design.IsFloor())
        line += "  " + platform::upper(texts[textTopChordSlope]) + " " +
                plain(roundEven(member.geometry.Slope(), 3)) + "/" + plain(baseUnit);
    const bool isClear = member.geometry.ClearSpan();
    line += "  " + texts[textInputReflects] + (limitStates ? texts[textUnfactoredLoads] : "") +
            texts[textHorizontal] +
            platform::lower(isClear ? texts[textClearSpans] + "." : texts[textCenterSpans]);
    canvas.printLine(line);
    printSupportTypes();

    // The columns of the lists below leave room for the largest loads.
    const std::string place = " 9999999" + unit(textPounds) + " @ 9999.99" + unit(textFeet);
    loadColumn = canvas.extent(format("P999", texts[maskLabel]) + format(place, texts[maskLoad])).x;
    commentColumn =
        loadColumn + canvas.extent(loadWords("999999", "999999", textPlf, spread, 200) + "    ").x;
}

std::string CalcSheet::durationWords(float duration) const {
    return "  " + texts[textDurationIs] + " " + percent(duration);
}

// Live load and snow count on the horizontal, and dead load where it lies.
std::string CalcSheet::deadLoadPlace(LoadShape shape) const {
    return shape == spread && member.geometry.Slope() != 0 ? " along slope" : "";
}

// "LL = 40 psf    DL = 15 psf  Duration = 100%"
std::string CalcSheet::loadWords(const std::string& live, const std::string& dead, SheetText unitName,
                                 LoadShape shape, float duration) const {
    return texts[textLiveIs] + live + unit(unitName) + "    " + texts[textDeadIs] + dead + unit(unitName) +
           deadLoadPlace(shape) + durationWords(duration);
}

// The application load of an open-web truss has no row in the loads table.
void CalcSheet::printApplicationLoad() {
    canvas.print("Application Load: ");
    canvas.at.x = loadColumn;
    canvas.printLine(texts[textLiveIs] + entered(design.AppLiveLoad) + unit(textPsf) + "    " +
                     texts[textDeadIs] + entered(design.AppDeadLoad) + unit(textPsf) + deadLoadPlace(spread) +
                     (design.AppPartitionLoad != 0
                          ? "    Partition = " + entered(design.AppPartitionLoad) + unit(textPsf)
                          : "") +
                     durationWords(design.AppLoadDuration()));
    if (design.AppRoamingLoad == 0) return;
    canvas.print("Roaming Load: ");  // without it the dead reactions could not be checked
    canvas.at.x = loadColumn;
    canvas.printLine(texts[textDeadIs] + entered(design.AppRoamingLoad) + unit(textPounds) +
                     " anywhere on the top chord");
}

// The diagram names the loads, and its drawing gets the names of the distributed ones.
void CalcSheet::printLoads(clsGraph& graph) {
    const int rows = member.loading.Count();
    for (graph.MoveFirst(); !graph.IndexEOF(); graph.MoveNext()) {
        const int number = graph.LoadID();
        const bool isRow = number > 0 && number <= rows;
        if ((design.IsLattica() && number < 1) || (isRow && isEmpty(member.loading.row(number)))) continue;
        if (!graph.PointLoad()) graph.AppendLabels();
        keepTogether([&] {
            printLoadName(graph);
            if (number > rows) return;  // the member's weight, of which the line goes on to tell
            if (isRow) printLoadValues(member.loading.row(number));
            canvas.printLine();
        });
    }
    const float weight = design.UniformWeight(false) * member.services.user.BaseUnit();
    if (weight != 0) canvas.printLine("Member Weight = " + plain(roundEven(weight, 1)) + unit(textPlf));
}

// What acts on the member, as the diagram shows it.
void CalcSheet::printLoadName(const clsGraph& load) {
    const float start = load.StartLocation(), end = load.EndLocation();
    const bool isPartial = isBefore(0, start) || isBefore(end, member.geometry.OverallLength());
    std::string force = wholeNumber(load.StartingLoad());
    if (load.PointLoad()) {
        force += unit(textPounds) + " @ " + inFeet(start) + unit(textFeet);
    } else {
        const std::string to = " " + texts[textTo] + " ";
        if (load.StartingLoad() != load.EndingLoad()) force += to + wholeNumber(load.EndingLoad());
        force += unit(textPlf);
        if (isPartial) force += ", " + inFeet(start) + to + inFeet(end) + unit(textFeet);
    }
    tellsPlaces |= load.PointLoad() || isPartial || design.IsLattica();
    canvas.at.x = 0;
    canvas.print(format(load.Label(), texts[maskLabel]) + " " + format(force, texts[maskLoad]));
}

// What the designer entered.
void CalcSheet::printLoadValues(const LoadRow& load) {
    const float duration = member.loading.UserLoadDuration(load.LoadDurationIndex);
    std::string live = entered(load.StartingLL), dead = entered(load.StartingDL);
    canvas.at.x = std::max(canvas.at.x + canvas.extent(" ").x, loadColumn);
    if (load.PointLoad()) {
        canvas.print(loadWords(live, dead, load.UseOC ? textPlf : textPounds, concentrated, duration));
    } else {
        if (load.StartingLL != load.EndingLL || load.StartingDL != load.EndingDL) {
            const std::string to = " " + texts[textTo] + " ";
            live += to + entered(load.EndingLL) + " ";
            dead += to + entered(load.EndingDL) + " ";
        }
        canvas.print(loadWords(live, dead, load.UseOC ? textPsf : textPlf, spread, duration));
        if (load.AddOrReplace != 0) canvas.print("  replaces");
    }
    const float length = (load.EndLocation - load.StartLocation) * member.services.user.BaseUnit();
    if ((load.PointLoad() || length <= widestWall) && design.RequireWebStiffeners(load.StartLocation))
        markStiffeners();
    printComment(load.Notes);
}

void CalcSheet::printComment(const std::string& comment) {
    canvas.at.x = std::max(canvas.at.x + canvas.extent("  ").x, commentColumn);
    PrintWrapped(canvas, comment, canvas.at.x);
}

void CalcSheet::markStiffeners() {
    needsStiffeners = true;
    canvas.font.size = 12;
    canvas.font.bold = true;
    canvas.print("  * ");
    canvas.font.size = textSize;
    canvas.font.bold = false;
}

// Places count from where the first span is measured, or from the tip of an overhang. The clear spans of a
// joist or beam follow each other without the supports between them.
std::string CalcSheet::measuringLine() const {
    constexpr int leftEnd = 1;
    const clsGeometry& geometry = member.geometry;
    const bool isTruss = design.IsLattica(), isClear = geometry.ClearSpan();
    const bool hangs = !isTruss && (geometry.BearingLocation() & leftEnd) == 0;
    const SheetText origin = geometry.OHLeft() > 0 ? textLeftEnd
                             : isClear || hangs    ? textLeftFace
                                                   : textLeftCenter;
    const bool skipsSupports = isClear && !isTruss && geometry.Count(countMembers) > 1;
    return (isTruss ? " " + texts[textOnTopChord] : "") + " " +
           platform::replaceAll(texts[textMeasuredFrom], "?", texts[origin]) +
           (skipsSupports ? texts[textWithoutSupports] : "") + ".";
}

void CalcSheet::printHole(int number, const HoleRow& hole) {
    const double sizeColumn = canvas.extent("H99  99.999 in. diameter  ").x;
    canvas.print(format("H" + plain(number), texts[maskLabel]));
    SheetText shape = textRound;
    if (hole.Diameter() != 0) {
        canvas.print(plain(roundEven(hole.Diameter(), 3)) + unit(textInches) + unit(textDiameter));
    } else {
        shape = hole.Height == hole.Width ? textSquare : textRectangular;
        canvas.print(plain(roundEven(hole.Height, 3)) + " x " + plain(roundEven(hole.Width, 3)) +
                     unit(textInches));
    }
    canvas.at.x = sizeColumn;
    canvas.print(unit(shape) + " " + unit(textHoleThroughWeb) + " " + inFeet(hole.Location) + unit(textFeet));
    printComment(hole.Notes);
    canvas.printLine();
}

void CalcSheet::printHoles() {
    int number = 0;
    for (const HoleRow& hole : member.holes.rows()) {
        ++number;
        keepTogether([&] { printHole(number, hole); });
    }
    if (needsStiffeners) keepTogether([&] { canvas.printLine("  * " + texts[textInstallStiffeners]); });
    if (tellsPlaces || number > 0) keepTogether([&] { canvas.printLine(measuringLine()); });
    canvas.printLine();
}

}  // namespace selvara
