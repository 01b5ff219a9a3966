#include "RangeChecks.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

struct RangeTexts {
    TextId missing, below, above;
};
constexpr RangeTexts rangeTexts[] = {
    // by ValueKind
    {textLengthMissing, textLengthBelow, textLengthAbove},
    {textLoadMissing, textLoadBelow, textLoadAbove},
    {textLoadMissing, textLoadBelow, textLoadAbove},
    {textAngleMissing, textAngleBelow, textAngleAbove},
    {textPercentMissing, textPercentBelow, textPercentAbove},
    {textPercent2Missing, textPercent2Below, textPercent2Above},
};

// These limits are in pounds, or in pounds per foot or per square foot.
constexpr double lowestLoad = -9999, highestLoad = 99999;

bool isPercent(ValueKind kind) {
    return kind == ValueKind::percent || kind == ValueKind::percent2;
}

Quantity quantityOf(ValueKind kind) {
    return kind == ValueKind::force ? Quantity::force : Quantity::areaLoad;
}

std::string lengthMask(const Units& units, const ValueRule& rule) {
    return rule.mask.value_or(units.DecimalMask(3, rule.detailed));
}

Converted read(const Units& units, Text typed, const ValueRule& rule) {
    if (mayGroupThousands(typed)) return {Converted::invalid};
    if (rule.kind == ValueKind::length)
        return units.readLength(typed, rule.detailed, lengthMask(units, rule));
    if (rule.kind == ValueKind::slope) return units.ConvertSlope(typed, slopeDegrees, slopeDegrees);
    if (!isPercent(rule.kind)) return units.readLoad(quantityOf(rule.kind), typed);
    const std::int32_t percent = toInt16(leadingNumber(typed));
    return {plain(percent) + "%", static_cast<double>(percent)};
}

std::string limitText(const Units& units, double limit, const ValueRule& rule) {
    if (rule.kind == ValueKind::length)
        return units.lengthText(limit, rule.detailed, lengthMask(units, rule));
    if (rule.kind == ValueKind::slope) return read(units, plain(limit), rule).text;
    if (isPercent(rule.kind)) return plain(limit) + "%.";
    const Quantity quantity = quantityOf(rule.kind);
    return units.loadText(quantity, limit) + " " + units.ActiveUOM.of(quantity).Units + ".";
}

}  // namespace

std::optional<int> typedCount(Text typed) {
    const std::optional<double> number = wholeNumber(typed);
    if (!number || std::trunc(*number) != *number || std::abs(*number) > std::numeric_limits<int>::max())
        return std::nullopt;
    return static_cast<int>(*number);
}

CheckedValue checkRange(const Units& units, Text typed, const ValueRule& rule) {
    const TextDatabase& texts = units.services.texts;
    const double minimum = texts.number(rule.minimum), maximum = texts.number(rule.maximum);
    const std::string text = trimmed(typed);
    if (text.empty() && rule.emptyAllowed) return {};

    const Converted converted = read(units, text, rule);
    const double number = rule.kind == ValueKind::slope ? leadingNumber(converted.text) : converted.value;
    const RangeTexts& errors = rangeTexts[static_cast<int>(rule.kind)];
    CheckedValue checked{converted.value, converted.text, ""};
    if (text.empty() || converted.refused() || (isPercent(rule.kind) && number == 0)) {
        checked.error = texts.caption(errors.missing);
    } else if (number > maximum) {
        checked.error = texts.caption(errors.above) + " " + limitText(units, maximum, rule);
    } else if (number < minimum) {
        checked.error = texts.caption(errors.below) + " " + limitText(units, minimum, rule);
    }
    return checked;
}

CheckedValue ValidateTextBoxValue(const Units& units, Text typed, const ValueRule& rule, TextId name) {
    CheckedValue checked = checkRange(units, typed, rule);
    if (!checked.valid()) checked.error = units.services.texts.caption(name) + ", " + checked.error;
    if (checked.shown.empty()) checked.shown = "0";
    return checked;
}

CheckedValue ValidateLoadValue(const Units& units, Text typed, std::optional<Quantity> quantity,
                               bool zeroAllowed) {
    const TextDatabase& texts = units.services.texts;
    const Converted load = quantity ? units.readLoad(*quantity, typed)
                                    : units.ConvertLoad(Quantity::force, typed, baseUnit, baseUnit);
    if (quantity == Quantity::areaLoad && load.value == 0 && !zeroAllowed) {
        return {0, "1", texts.caption(textLoadIsZero)};
    }

    const double perFoot = quantity == Quantity::areaLoad ? 144 : quantity == Quantity::lineLoad ? 12 : 1;
    const double bounded = std::clamp(load.value, lowestLoad / perFoot, highestLoad / perFoot);
    if (bounded == load.value) return {load.value, load.text, ""};

    const std::string error = texts.caption(bounded > load.value ? textLoadRaised : textLoadLowered);
    if (!quantity) return {load.value, plain(bounded), error};
    return {bounded, units.loadText(*quantity, bounded), error};
}

}  // namespace trelvapi
