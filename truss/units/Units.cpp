// The unit settings, and what follows from them alone.
#include "Units.h"

#include <any>

#include "TextNumbers.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/services/InstalledFiles.h"
#include "truss/services/QueryDatabase.h"

namespace trelvapi {

using namespace platform;

namespace {

// Used for a NULL factor and for an unknown unit. It is neither above 0 nor one of the codes, so
// unitFactor() makes it withoutMeaning.
constexpr double noFactor = -9999;

UOMSettings ReadDeviceSettings(const QueryDatabase& database, const std::string& device) {
    const QueryParameters::value_type ofDevice{"Enter Output Device", device};
    const Rows row = database.read("qryUserUnitsOfMeasure", {ofDevice});
    if (!row.any()) throw Error(errNoCurrentRow, "There are no units for the device '" + device + "'.");

    // A NULL number is an error that names the column, whereas labels and units go through
    // textOf() without such a check.
    const auto number = [&](const std::string& column) {
        if (!isNull(row[column])) return as<double>(row[column]);
        throw Error(errInvalidNull, "The device '" + device + "' has no " + column + ".");
    };
    const auto choice = [&](const std::string& quantity) {
        return UnitChoice{toInt16(number(quantity + "_Index")), textOf(row[quantity + "_Label"]),
                          textOf(row[quantity + "_Units"]), unitFactor(number(quantity + "_Factor"))};
    };
    return {choice("Length"), choice("Force"),         choice("LineLoad"), choice("AreaLoad"),
            choice("Stress"), choice("BendingMoment"), choice("Slope")};
}

std::map<std::pair<Quantity, int>, UnitFactor> readFactors(const QueryDatabase& database) {
    std::map<std::pair<Quantity, int>, UnitFactor> factors;
    for (Rows rows = database.readTable("UOM Options"); rows.any(); rows.next()) {
        // A NULL factor still gets its entry, so GetConversionFactor() finds the unit and does not
        // report it as unknown.
        const Value factor = rows["Conversion Factor"];
        factors[{Quantity{as<int>(rows["Tab Index"])}, as<int>(rows["Option Index"])}] =
            unitFactor(isNull(factor) ? noFactor : as<double>(factor));
    }
    return factors;
}

}  // namespace

UnitFactor unitFactor(double stored) {
    if (stored > 0) return {UnitFactor::byFactor, stored};
    constexpr std::pair<double, UnitFactor::Kind> codes[] = {
        {-1, UnitFactor::feetInchSixteenths},
        {-2, UnitFactor::feetInches},
        {-3, UnitFactor::feetInchSixteenths},
        {-4, UnitFactor::degrees},
    };
    // The codes are small whole numbers, which a double holds exactly, so they can be compared
    // with ==. A stored -2.5 matches none and has no meaning.
    for (const auto& [code, kind] : codes)
        if (stored == code) return {kind, stored};
    return {UnitFactor::withoutMeaning, stored};
}

const UnitChoice& UOMSettings::of(Quantity quantity) const {
    // The order must follow the numbers of Quantity, from force = 1 to bendingMoment = 5: areaLoad
    // = 3 takes entry 2. Another number would reach outside the array.
    const UnitChoice* const byTab[] = {&Force, &LineLoad, &AreaLoad, &Stress, &BendingMoment};
    return *byTab[static_cast<int>(quantity) - 1];
}

// Everything is read into one Stored before a member is assigned, so an error in a later device
// leaves the former units and factors as they were. The result is kept with the OneLook, and a
// later call that finds it there skips the reading.
void Units::LoadUnitSettings() {
    struct Stored {
        UOMSettings screen, engineering, manufacturing;
        std::map<std::pair<Quantity, int>, UnitFactor> factors;
    };
    const QueryDatabase& database = services.installed[unitsFile];
    const OneLook forAllUnits(database);
    std::any& kept = forAllUnits.workedOut();
    if (!kept.has_value())
        kept = Stored{ReadDeviceSettings(database, "Screen"), ReadDeviceSettings(database, "EngrOutput"),
                      ReadDeviceSettings(database, "MfrOutput"), readFactors(database)};
    const auto& stored = std::any_cast<const Stored&>(kept);
    factors = stored.factors;
    ActiveUOM = ScreenUOM = stored.screen;
    EngrOutputUOM = stored.engineering;
    MfrOutputUOM = stored.manufacturing;
}

UnitFactor Units::GetConversionFactor(Quantity quantity, int unit) const {
    if (const auto found = factors.find({quantity, unit}); found != factors.end()) return found->second;
    services.messages.ReportMessage(
        services.texts.sGetmessage(textNoSuchUnit) + "   " + plain(static_cast<int>(quantity)),
        boxInformation);
    return unitFactor(noFactor);
}

// A length that is not detailed moves from metres to millimetres and from most forms with feet to
// inches, while lengthFeet and lengthKilometres stay. Indexes such as lengthAsTyped end at inches
// either way.
int Units::LengthDisplayUnit(bool detailed) const {
    switch (const int unit = ActiveUOM.Length.Index) {
        case lengthMillimetres:
        case lengthFeet:
        case lengthKilometres:
            return unit;
        case lengthMetres:
            return detailed ? unit : lengthMillimetres;
        case lengthFraction:
        case lengthFeetDecimalInches:
        case lengthThreeNumbers:
        case lengthThreeNumbers2:
        case lengthInches2:
            return detailed ? unit : lengthInches;
        default:
            return lengthInches;
    }
}

std::string Units::LengthUnitSuffix() const {
    const int unit = LengthDisplayUnit();
    return unit == lengthInches ? "\"" : unit == lengthMillimetres ? "mm" : "";
}

// In metric units 1 decimal becomes 0, and the mask is #0. A detailed length there ignores the
// number asked for and takes 2 decimals for millimetres, otherwise 3.
std::string Units::DecimalMask(int decimals, bool detailed) const {
    if (ActiveUOM.isMetric()) {
        const int ofDetailedLength = ActiveUOM.Length.Index == lengthMillimetres ? 2 : 3;
        decimals = detailed ? ofDetailedLength : decimals - 1;
    }
    return decimals <= 0 ? "#0" : "#0." + std::string(decimals, '0');
}

std::string Units::ForceFormat(Quantity quantity) const {
    if (quantity == Quantity::force) return ActiveUOM.Force.Index == 0 ? "####0" : "####0.00";
    if (quantity == Quantity::bendingMoment)
        return ActiveUOM.BendingMoment.Index == 0 ? "####0" : "####0.000";
    return {};
}

Quantity LoadUnitKind(Text units) {
    if (sameText(units, "LBS") || sameText(units, "KN")) return Quantity::force;
    if (sameText(units, "PLF") || sameText(units, "KN/M")) return Quantity::lineLoad;
    return Quantity::areaLoad;
}

std::string SingularUnitLabel(Text units) {
    if (units.ends_with('S') || units.ends_with('s')) units.remove_suffix(1);
    return std::string(units);
}

std::string CommaToDot(Text text) {
    return replaceAll(text, ",", ".");
}

// Looks at the digits on both sides of each comma until one qualifies. In "1,200" first is 0 and
// end is 5, so end - comma is 4, which means that exactly three digits follow: true. "1,25" has
// only two, and a leading 0 as in "0,125" rules out a group of thousands.
bool mayGroupThousands(Text typed) {
    for (std::size_t comma = typed.find(','); comma != Text::npos; comma = typed.find(',', comma + 1)) {
        std::size_t first = comma, end = comma + 1;
        while (first > 0 && isDigit(typed[first - 1])) --first;
        while (end < typed.size() && isDigit(typed[end])) ++end;
        if (first < comma && typed[first] != '0' && end - comma == 4) return true;
    }
    return false;
}

// Both comparisons are strict: a difference as large as the tolerance is outside, and with a
// tolerance of 0 even equal values fail.
bool IsWithinTolerance(double value, double target, float tolerance) {
    return value - tolerance < target && value + tolerance > target;
}

}  // namespace trelvapi
