// The forms in which a length is shown, and the way from a typed text to one of them.
#include <cmath>
#include <numeric>

#include "LengthReading.h"
#include "TextNumbers.h"
#include "Units.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

struct WholeParts {
    std::int32_t feet;
    int inches, sixteenths;
};

WholeParts wholePartsOf(double length) {
    WholeParts parts{toInt32(std::trunc(length / inchesPerFoot)), 0, 0};
    const double rest = length - inchesPerFoot * parts.feet;
    parts.inches = toInt32(std::trunc(rest));
    parts.sixteenths = toInt16((rest - parts.inches) * sixteenthsPerInch);
    if (parts.sixteenths == sixteenthsPerInch) parts = {parts.feet, parts.inches + 1, 0};
    if (parts.inches == inchesPerFoot) parts = {toInt32(parts.feet + 1.0), 0, 0};
    return parts;
}

std::string threeNumberForm(double length) {
    const auto [feet, inches, sixteenths] = wholePartsOf(length);
    return plain(feet) + " " + plain(inches) + " " + plain(sixteenths);
}

std::string fractionForm(double length) {
    const auto [feet, inches, sixteenths] = wholePartsOf(length);
    std::string form = feet != 0 ? plain(feet) + "'" : "";
    if (inches != 0) form += " " + plain(inches);
    if (sixteenths != 0) {
        const int divisor = std::gcd(sixteenths, 16);
        form += " " + plain(sixteenths / divisor) + "/" + plain(16 / divisor);
    }
    return inches != 0 || sixteenths != 0 ? form + "\"" : form;
}

std::string feetAndDecimalInchesForm(double length, Text mask) {
    double feet = toInt32(std::trunc(length / inchesPerFoot));
    std::string inches = format(length - inchesPerFoot * feet, mask);
    if (IsWithinTolerance(leadingNumber(inches), inchesPerFoot, 0.01f)) {
        feet += 1;
        inches = format(0.0, mask);
    }
    if (inches.ends_with('.')) inches.pop_back();
    return (feet != 0 ? format(feet, "##0") + "'" : "") + (inches.empty() ? "" : " " + inches + "\"");
}

// Three numbers begin at a foot, and fractions above 0.
int formFor(double length, int target) {
    const bool threeNumbers = target == lengthThreeNumbers || target == lengthThreeNumbers2;
    const float single = static_cast<float>(length);
    const bool tooShort = threeNumbers ? single < inchesPerFoot : target == lengthFraction && single <= 0;
    return tooShort ? lengthFeetDecimalInches : target;
}

// The form of a length above 0; nothing for a unit without a form.
std::optional<std::string> formOf(double length, int unit, Text mask) {
    const auto maskOr = [&](Text usual) { return mask.empty() ? usual : mask; };
    const double millimetres = length * millimetresPerInch;
    switch (unit) {
        case lengthFraction:
            return fractionForm(length);
        case lengthFeetDecimalInches:
        case lengthFeet:
            return feetAndDecimalInchesForm(length, maskOr("#0.000"));
        case lengthThreeNumbers:
        case lengthThreeNumbers2:
            return threeNumberForm(length);
        case lengthMillimetres:
            return format(millimetres, maskOr("###0.00")) + "mm";
        case lengthMetres:
            return format(millimetres / millimetresPerMetre, maskOr("#0.000")) + " m";
        case lengthKilometres:
            return format(millimetres / millimetresPerKilometre, maskOr("######0.000")) + " KM";
        case lengthInches:
        case lengthInches2:
        case baseUnit:
            return format(length, maskOr("#0.000")) + "\"";
        default:
            return {};
    }
}

Converted convert(Services& services, const TypedLength& typed, int source, int target, Text mask) {
    const auto refuse = [&](TextId reason) {
        services.messages.ReportMessage(services.texts.sGetmessage(reason), boxInformation);
        return Converted{"0"};
    };
    const std::optional<double> length = inchesOf(typed.text, source);
    if (!length) return refuse(textUnknownLengthSource);
    if (*length == 0) return {"0"};

    const std::optional<std::string> form =
        target == lengthAsTyped ? typed.text : formOf(std::abs(*length), formFor(*length, target), mask);
    if (!form) return refuse(textUnknownLengthTarget);
    if (leadingNumber(*form) == 0) return {"0"};

    const bool negative = typed.negative || *length < 0;
    const std::string sign = negative && !form->starts_with('-') ? "-" : "";
    return {sign + trimmed(*form), negative ? -std::abs(*length) : *length};
}

}  // namespace

Converted Units::ConvertLength(Text text, int source, int target, Text mask) const {
    if (trimmed(text).empty()) return {};
    try {
        const std::optional<TypedLength> typed = normalisedLength(text);
        if (!typed) return {Converted::invalid};
        return convert(services, *typed, source, target, mask);
    } catch (const Error&) {
        return {Converted::overflow};
    }
}

std::string Units::lengthText(double inches, bool detailed, Text mask) const {
    return ConvertLength(plain(inches), baseUnit, LengthDisplayUnit(detailed), mask).text;
}

Converted Units::readLength(Text typed, bool detailed, Text mask) const {
    const int unit = LengthDisplayUnit(detailed);
    return ConvertLength(typed, unit, unit, mask);
}

std::string Units::FormatLength(double inches, bool detailed, int decimals) const {
    return lengthText(inches, detailed, DecimalMask(decimals, detailed));
}

}  // namespace trelvapi
