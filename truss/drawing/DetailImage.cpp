/*
 * Turns the stored input of one truss end into the settings of a clsQWSupport, lays the given
 * values over them, checks the outcome and has the detail drawn. A text that is no number, or too
 * small an area, ends the work silently, while a code or label without a picture ends it with a
 * message. These checks come before the first drawing step, so a refused detail leaves the device
 * untouched.
 */
#include "DetailImage.h"

#include <cmath>

#include "cVGraphic.h"
#include "clsQWSupport.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/units/Units.h"

namespace trelvapi {
namespace {

using platform::Surface;

constexpr TextId textDetailTitle{29501};
constexpr TextId textWrongReferenceLocation{29502};
constexpr TextId textWrongEnd{29503};
constexpr TextId textWrongSeriesOrSupport{29504};
constexpr TextId textWrongSupportChord{29505};
constexpr TextId textWrongReinforcement{29506};
constexpr TextId textWrongClipStyle{29507};
constexpr TextId textGridLabelTooLong{29508};
constexpr TextId textDetailNotDrawn{29509};

constexpr std::int32_t errNoRedrawImage = 480;
constexpr int longestGridLabel = 5;

// Inches
constexpr float previewWidth = 8.25f, heightOnPaper = 2.25f;
constexpr float leastWidth = 1.8f, leastHeight = 1.5f;

// The size is in inches. A picture gives both its measures, so 12240 by 8640 twips become 8.5 by
// 6. A printer gives its width only, and a preview neither.
void takeArea(SupportSettings& settings, const platform::Canvas& device) {
    constexpr float twipsPerInch = 1440;
    settings.DrawingWidth = device.kind() == Surface::preview ? previewWidth : device.area().x / twipsPerInch;
    settings.DrawingHeight =
        device.kind() == Surface::picture ? device.area().y / twipsPerInch : heightOnPaper;
}

SupportSettings storedSettings(const TrussInput& input, const ChordGeometry& chords, End end) {
    const TrussEndInput& stored = input[end];
    const bool cantilevered = stored.EndIsCantilevered();
    // An end that is neither left nor right counts as right here, just to have an index for the
    // clip and the slopes. SupportEnd keeps the end as given, so that problemOfPlace can refuse
    // it.
    const End side = end == End::left ? End::left : End::right;
    const auto slope = [&](Chord chord) {
        // The chord's angle is in radians and becomes a rise in inches per foot: a tangent of 0.1
        // gives 1.2.
        return inchesPerFoot * std::tan(chords.TrussChordSlope[EndChordToCode(chord, side)]);
    };
    return {
        .SupportEnd = end,
        .SeriesNumber = input.Series,
        .ReinforcementStyle = stored.ReinforcementIndex,
        .ClipStyle = input.BearingClipRecords[side].Style,
        .Cantilevered = cantilevered,
        .VerticalWebAtBottomSupport = !cantilevered && stored.VerticalWeb,
        .VerticalWebAtCantilever = cantilevered && stored.CantileverVerticalWebs[1],
        .DoublePinBearing = stored.DoublePinFlag,
        .paintedEnd = input.PaintedTrussEnd == numberOf(end),
        .TopChordAdjustments = static_cast<float>(stored.TopChordAdjustment),
        .BottomChordAdjustments = static_cast<float>(stored.BtmChordAdjustment),
        .MinimumChordCutoff = stored.IsBtmChordMinimum,
        .TopChordSlope = slope(Chord::top),
        .BtmChordSlope = slope(Chord::bottom),
        .SupportChord = stored.bearingChord(),
        .SupportType = stored.SupportMaterialIndex,
        .SupportWidth = static_cast<float>(stored.SupportWidth),
        .SupportReferenceLocation = stored.OffsetLocationIndex,
        .GridOffset = static_cast<float>(stored.OffsetDistance),
        .GridLabel = stored.ReferenceLabel,
        .centreMark = stored.OffsetLocationIndex == SupportFace::centreLine,
    };
}

// Keeps the setting when no value is given. A text that is no number leaves by the platform::Error
// that takeValues catches.
template <class Setting>
void replace(Setting& setting, const DetailValues::Given& given) {
    if (!given) return;
    const double number = platform::strictNumber(*given);
    if constexpr (std::is_floating_point_v<Setting>) {
        setting = number;
    } else {
        // The cast checks no range, so an enum can hold a code without a name until one of the
        // problem functions refuses it. For a flag, any whole number but 0 gives true.
        setting = static_cast<Setting>(platform::toInt32(number));
    }
}

// Takes the given values over. Answers False when one of them is no number.
bool takeValues(SupportSettings& settings, const DetailValues& given) try {
    // The values are taken one after the other, so a bad one leaves those before it already
    // replaced. After False the settings must not be drawn.
    replace(settings.SupportReferenceLocation, given.referenceLocation);
    replace(settings.TopChordAdjustments, given.topChordAdjustment);
    replace(settings.BottomChordAdjustments, given.bottomChordAdjustment);
    replace(settings.SupportWidth, given.supportWidth);
    replace(settings.GridOffset, given.gridOffset);
    replace(settings.SupportType, given.supportType);
    replace(settings.SupportChord, given.supportChord);
    replace(settings.ReinforcementStyle, given.reinforcementStyle);
    replace(settings.ClipStyle, given.clipStyle);
    replace(settings.Cantilevered, given.cantilevered);
    // The stored label is trimmed as well, so the check of its length does not count outer blanks.
    settings.GridLabel = platform::trimmed(given.gridLabel.value_or(settings.GridLabel));
    return true;
} catch (const platform::Error&) {
    return false;
}

// A reason for not drawing. The value is the offending code, which report puts behind the text;
// the label's problem has none.
struct Problem {
    TextId text;
    std::optional<int> value = {};
};

// Both bounds belong to the range. The test relies on the order of the codes, with no gaps looked
// for between them.
template <class Code>
std::optional<Problem> outside(Code code, Code first, Code last, TextId text) {
    return code < first || code > last ? std::optional(Problem{text, numberOf(code)}) : std::nullopt;
}

// Kept apart from problemOfParts because the check of the size comes between the two: a wrong face
// or end is reported even for a tiny picture, a wrong part is not.
std::optional<Problem> problemOfPlace(const SupportSettings& settings) {
    const auto face = outside(settings.SupportReferenceLocation, SupportFace::outside, SupportFace::inside,
                              textWrongReferenceLocation);
    return face ? face : outside(settings.SupportEnd, End::left, End::right, textWrongEnd);
}

// Stops at the first problem, so a wrong chord together with a wrong clip style names just the
// chord.
std::optional<Problem> problemOfParts(const SupportSettings& settings) {
    if (!drawnSeries(settings.SeriesNumber)) return Problem{textWrongSeriesOrSupport, settings.SeriesNumber};
    if (!isSupportKind(settings.SupportType)) return Problem{textWrongSeriesOrSupport, settings.SupportType};
    if (const auto chord = outside(settings.SupportChord, Chord::top, Chord::bottom, textWrongSupportChord))
        return chord;
    if (!drawnReinforcement(settings.ReinforcementStyle))
        return Problem{textWrongReinforcement, settings.ReinforcementStyle};
    if (const auto clip =
            outside(settings.ClipStyle, ClipStyle::notSet, ClipStyle::flush, textWrongClipStyle))
        return clip;
    // The label passes if cutting it to five characters changes nothing: ABCDE stays, ABCDEF is
    // refused.
    if (platform::cut(settings.GridLabel, longestGridLabel) != settings.GridLabel)
        return Problem{textGridLabelTooLong};
    return std::nullopt;
}

void report(Services& services, const Problem& problem) {
    MessageText message = services.texts.sGetmessage(problem.text);
    if (problem.value) message += " " + std::to_string(*problem.value);
    message += lineBreak + services.texts.sGetmessage(textDetailNotDrawn);
    services.messages.ReportMessage(message, platform::boxInformation,
                                    {.title = services.texts.caption(textDetailTitle)});
}

}  // namespace

void DrawSupportDetailImage(platform::Canvas& device, const Units& units, const TrussInput& input,
                            const ChordGeometry& chords, End end, const DetailValues& given,
                            bool drawDimensions) {
    clsQWSupport detail(units);
    // A reference, so the area and the given values that are set below reach the detail itself.
    SupportSettings& settings = detail.settings = storedSettings(input, chords, end);
    settings.Draw_Dimensions = drawDimensions;
    takeArea(settings, device);

    if (!takeValues(settings, given)) return;
    if (const auto problem = problemOfPlace(settings)) return report(units.services, *problem);
    if (settings.DrawingWidth < leastWidth || settings.DrawingHeight < leastHeight) return;
    if (const auto problem = problemOfParts(settings)) return report(units.services, *problem);

    try {
        detail.Draw(*graphicOn(device));
    } catch (const platform::Error& error) {
        // This one error ends the drawing without a word. The others are shown under the product's
        // name, and no platform::Error goes on to the caller.
        if (error.number != errNoRedrawImage)
            units.services.messages.ReportMessage(error.what(), platform::boxInformation,
                                                  {.title = productName});
    }
}

}  // namespace trelvapi
