// The quantities that are converted by a factor, and slopes.
#include <cmath>
#include <ranges>

#include "LengthReading.h"
#include "TextNumbers.h"
#include "Units.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr double degreesPerRadian = 180 / 3.141592654;
constexpr double riseOfVertical = 100'000'000;  // in per foot

struct SlopeForm {
    double run;  // for which the rise is given; 0 for an angle
    Text mask, mark;
};
constexpr SlopeForm slopeForms[] = {
    // by SlopeUnit
    {12, "####.0##", "/12"},
    {10, "####.0##", "/10"},
    {1, "#######.0##", ""},
    {0, "########.0", degreeSign},
    {1000, "#############.0", " mm/m"},
    {0, "############.0", " rad"},
};

// The marks in the order in which they are looked for.
constexpr std::pair<Text, SlopeUnit> typedSlopeMarks[] = {
    // clang-format off
    {"/12",      slopePer12              },
    {"/10",      slopePer10              },
    {"mm/m",     slopeMillimetresPerMetre},
    {"rad",      slopeRadians            },
    {"~",        slopeDegrees            },
    {"d",        slopeDegrees            },
    {degreeSign, slopeDegrees            },
    // clang-format on
};

const SlopeForm* slopeFormOf(int unit) {
    if (unit == baseUnit) unit = slopeRadians;
    return unit >= slopePer12 && unit <= slopeRadians ? &slopeForms[unit] : nullptr;
}

int slopeUnitOf(Text typed, int source) {
    for (const auto& [mark, unit] : typedSlopeMarks) {
        if (findText(typed, mark) != Text::npos) return unit;
    }
    return source;
}

// Whether the text is one number, and at most its mark behind it: the rise of "3 1/2" would be 31.
bool isSlope(Text text) {
    if (mayGroupThousands(text)) return false;
    const std::string typed = trimmed(replaceAll(replaceAll(CommaToDot(text), " /", "/"), "/ ", "/"));
    for (const Text mark : typedSlopeMarks | std::views::keys) {
        if (const std::size_t place = findText(typed, mark); place != Text::npos)
            return place + mark.size() == typed.size() && wholeNumber(typed.substr(0, place));
    }
    return wholeNumber(typed).has_value();
}

Text usualMask(Quantity quantity, int unit) {
    const bool coarse = unit == 0 || unit == 2 || unit == 3;
    if (quantity == Quantity::force) return unit == 2 ? "########.##" : "########.#";
    if (quantity == Quantity::lineLoad) return coarse ? "#####.#" : unit == 1 ? "#####.###" : "#####.##";
    if (quantity == Quantity::areaLoad && !coarse) return "#####.###";
    return "#######.#";
}

std::string written(double number, Text mask) {
    std::string text = trimmed(format(number, mask));
    if (text.ends_with('.')) text.pop_back();
    return text;
}

double reportFactor(Services& services, double factor) {
    const MessageText start = services.texts.sGetmessage(textFactor) + " " + signedText(factor) + " ";
    services.messages.ReportMessage(start + services.texts.sGetmessage(textFactorHasNoMeaning),
                                    boxInformation);
    return 0;
}

}  // namespace

double Units::ToBaseUnits(Text text, const UnitFactor& factor) const {
    switch (factor.kind) {
        case UnitFactor::byFactor:
            return leadingNumber(text) * factor.number;
        case UnitFactor::feetInchSixteenths:
            return FeetInchSixteenthsToInches(text);
        case UnitFactor::feetInches:
            return FeetInchesToInches(text);
        case UnitFactor::degrees: {
            const double degrees = leadingNumber(text);
            const bool vertical = std::abs(degrees) == 90 || std::abs(degrees) == 270;
            return vertical ? riseOfVertical : std::tan(degrees / degreesPerRadian) * inchesPerFoot;
        }
        default:
            return reportFactor(services, factor.number);
    }
}

double Units::FromBaseUnits(double value, const UnitFactor& factor) const {
    switch (factor.kind) {
        case UnitFactor::byFactor:
            return leadingNumber(plain(value)) / factor.number;
        case UnitFactor::feetInchSixteenths:
        case UnitFactor::feetInches:
            return value / inchesPerFoot;
        case UnitFactor::degrees:
            return std::atan(value / inchesPerFoot) * degreesPerRadian;
        default:
            return reportFactor(services, factor.number);
    }
}

UnitFactor Units::factorOf(Quantity quantity, int unit) const {
    if (unit == baseUnit) return {UnitFactor::byFactor, 1};
    const UnitChoice& active = ActiveUOM.of(quantity);
    return unit == active.Index ? active.Factor : GetConversionFactor(quantity, unit);
}

Converted Units::ConvertLoad(Quantity quantity, Text text, int source, int target, Text mask) const {
    const double value = ToBaseUnits(CommaToDot(text), factorOf(quantity, source));
    const std::string shown = written(FromBaseUnits(value, factorOf(quantity, target)),
                                      mask.empty() ? usualMask(quantity, target) : mask);
    return {leadingNumber(CommaToDot(shown)) == 0 ? "0" : shown, value};
}

std::string Units::loadText(Quantity quantity, double value, Text mask) const {
    return ConvertLoad(quantity, plain(value), baseUnit, ActiveUOM.of(quantity).Index, mask).text;
}

Converted Units::readLoad(Quantity quantity, Text typed) const {
    const int unit = ActiveUOM.of(quantity).Index;
    return ConvertLoad(quantity, typed, unit, unit);
}

Converted Units::ConvertSlope(Text text, int source, int target, Text mask) const {
    const auto perRadian = [](int unit) { return unit == slopeDegrees ? degreesPerRadian : 1; };
    const auto report = [&](TextId reason) {
        services.messages.ReportMessage(services.texts.sGetmessage(reason), boxInformation);
    };
    const std::string typed = replaceAll(CommaToDot(text), " ", "");
    source = slopeUnitOf(typed, source);

    double angle = 0;
    if (const SlopeForm* from = slopeFormOf(source)) {
        const double number = leadingNumber(typed);
        angle = from->run != 0 ? std::atan(number / from->run) : number / perRadian(source);
    } else {
        report(textUnknownSlopeSource);
    }

    const SlopeForm* to = slopeFormOf(target);
    if (!to) report(textUnknownSlopeTarget);
    if (!to || angle == 0) return {target == slopeDegrees ? std::string("0") + degreeSign : "0", angle};

    const double number = to->run != 0 ? std::tan(angle) * to->run : angle * perRadian(target);
    const std::string shown = written(number, mask.empty() ? to->mask : mask);
    return {shown.empty() || shown == "0" ? "0" : shown + std::string(to->mark), angle};
}

std::string Units::slopeText(double angle, Text mask) const {
    return ConvertSlope(plain(angle), slopeRadians, ActiveUOM.Slope.Index, mask).text;
}

Converted Units::readSlope(Text typed) const {
    if (!isSlope(typed)) return {Converted::invalid};
    return ConvertSlope(typed, ActiveUOM.Slope.Index, ActiveUOM.Slope.Index);
}

}  // namespace trelvapi
