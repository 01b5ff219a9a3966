/*
 * Takes what is typed into the header's spacing, camber and slope boxes, converts it through Units
 * and stores it in TrussInput. Camber boxes are rewritten with the value as taken, while
 * ReadChordSlope hands that text to its caller, and readSlopeBoxes drops it. ValidateSpacing
 * stores nothing and only answers a message. What a slope number means depends on SlopeMeasured,
 * which must therefore be set before a slope is read.
 */
#include "HeaderBoxes.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;

namespace {

// Inches
constexpr double spacingTolerance = 0.02;
// 0.032 inch is about 0.81 mm, more than the half millimetre that rounding can take off, so the
// figure shown is never below the real limit.
constexpr double metricSpacingMargin = 0.032;  // so that the limit, shown in whole millimetres, passes
constexpr double leastCamber = 0.001;

constexpr int camberEntriesWithoutValue = 3;

void readCamberPercent(const Services& services, quenmar::cListBox& box, TrussInput& input) {
    const std::optional<double> typed = wholeNumber(replaceAll(box.Text(), "%", ""));
    const double whole = roundEven(typed.value_or(0));
    // Keeps the percentage between 1 and 100, with a beep when that changes it: "150%" is stored
    // as 100, and the box then reads "100%".
    const double percent = std::clamp(whole, 1.0, 100.0);
    if (percent != whole) BeepUser(services);
    input.Camber = CamberMode::percent;
    if (typed) input.CamberAmount = percent;
    box.Text(format(percent, "#0") + "%");
}

void readCamberLength(const Units& units, quenmar::cListBox& box, TrussInput& input) {
    Converted camber = units.readLength(box.Text());
    // A camber of 0 or less is raised as well. Text and value are replaced together, so that the
    // box and the record agree.
    if (camber.value < leastCamber) camber = {units.lengthText(leastCamber), leastCamber};
    input.Camber = CamberMode::amount;
    input.CamberAmount = camber.value;
    box.Text(camber.text);
}

// An end left out of the braces has no tip, and neither has a combination that is not listed;
// SetSlopeCaptions shows both as blank.
ByEnd<std::optional<TextId>> slopeTips(SlopeMeasure measure, SlopeSource source) {
    if (measure == SlopeMeasure::endHeights) return {tipLeftElevation, tipRightElevation};
    if (measure == SlopeMeasure::slopes) {
        if (source == SlopeSource::given) return {tipSlope, tipRightSlope};
        if (source == SlopeSource::fromTwoSlopes) return {tipSlopeFromLeft, tipSlopeFromRight};
        if (source == SlopeSource::leftToDesign) return {tipLargestSlope};
    }
    if (measure == SlopeMeasure::rise) {
        if (source == SlopeSource::given) return {tipRise};
        if (source == SlopeSource::fromTwoSlopes) return {tipLeftRise, tipRightRise};
    }
    return {};
}

}  // namespace

MessageText ValidateSpacing(const Units& units, Text spacing) {
    const TextDatabase& texts = units.services.texts;
    const double inches = units.readLength(spacing).value;
    // The tolerance favours the user at both limits. With a least spacing of 12, a typed 11.99
    // passes, because 12 is not above 12.01, but 11.97 fails, because 12 is above 11.99.
    if (const double least = texts.number(limitLeastSpacing); least > inches + spacingTolerance) {
        const double shown = units.ListUnitSystem == metricLists ? least + metricSpacingMargin : least;
        return texts.sGetmessage(textSpacingTooSmall) + " " + units.FormatLength(shown, false, 1);
    }
    if (const double largest = texts.number(limitLargestSpacing); largest < inches - spacingTolerance) {
        return texts.sGetmessage(textSpacingTooLarge) + " " + units.lengthText(largest);
    }
    return {};
}

void ValidateCamber(const Units& units, quenmar::cListBox& cboCamber, TrussInput& input) {
    // The choice in the list is tested before the text, so one of the first three entries counts
    // whatever its wording is. For the others the percent sign decides between a share and a
    // length.
    if (cboCamber.ListIndex() >= 0 && cboCamber.ListIndex() < camberEntriesWithoutValue) {
        input.Camber = CamberMode{ListItemData(cboCamber)};
    } else if (cboCamber.Text().find('%') != Text::npos) {
        readCamberPercent(units.services, cboCamber, input);
    } else {
        readCamberLength(units, cboCamber, input);
    }
}

std::string ReadChordSlope(const Units& units, Text typed, End end, TrussInput& input) {
    if (trimmed(typed).empty()) return {};
    const SlopeMeasure measure = input.SlopeMeasured;
    if (measure == SlopeMeasure::slopes) {
        const Converted slope = units.readSlope(typed);
        // Slopes are stored as the tangent of the angle, so 1 in 12 becomes 0.0833; end heights
        // and rises are stored in inches. slopeBoxText in HeaderLists.cpp must undo exactly this.
        input.BottomChordSlopeInput[end] = std::tan(slope.value);
        return slope.text;
    }
    if (measure == SlopeMeasure::endHeights || measure == SlopeMeasure::rise) {
        const Converted length = units.readLength(typed, measure == SlopeMeasure::endHeights);
        input.BottomChordSlopeInput[end] = length.value;
        return length.text;
    }
    // A measure that is none of the three is reported, and the stored slope stays as it was.
    Services& services = units.services;
    services.messages.ReportMessage(services.texts.sGetmessage(textUnknownSlopeMeasure), boxInformation);
    return "0.0";
}

void readSlopeBoxes(const Units& units, const quenmar::cMDI& gMDI, TrussInput& input) {
    ReadChordSlope(units, gMDI.txtLeftBottomChordSlope.Text(), End::left, input);
    // A hidden box may hold a text that no longer applies, so it must not reach the record.
    if (gMDI.txtRightBottomChordSlope.Visible) {
        ReadChordSlope(units, gMDI.txtRightBottomChordSlope.Text(), End::right, input);
    }
}

void SetSlopeCaptions(const TextDatabase& texts, const TrussInput& input, quenmar::cMDI& gMDI) {
    const auto tips = slopeTips(input.SlopeMeasured, input.SlopeDirection);
    const auto tipOf = [&](End end) { return tips[end] ? texts.caption(*tips[end]) : ""; };
    gMDI.txtLeftBottomChordSlope.ToolTipText = tipOf(End::left);
    gMDI.txtRightBottomChordSlope.ToolTipText = tipOf(End::right);
}

}  // namespace trelvapi
