// Lengths, loads and slopes as texts: read from what was typed, and written in the user's units.
#pragma once
#include <map>
#include <string>
#include <utility>

#include "UOMSettings.h"
#include "truss/services/Services.h"

namespace trelvapi {

constexpr char degreeSign[] = "°";

// These choose which field of list entries like "24 in|610 mm" is kept.
constexpr int imperialLists = 1, metricLists = 2;

struct Converted {
    std::string text;  // in the target unit
    double value = 0;  // in the base unit, with all its digits

    // A length or a typed slope that cannot be read has one of these texts, and the value 0.
    static constexpr char invalid[] = "INVALID", overflow[] = "OVERFLOW";
    bool refused() const { return text == invalid || text == overflow; }
};

// In all conversions, an empty mask stands for the usual one of the target unit. A comma is read as the
// decimal point. A unit that has no meaning is reported, and gives 0.
class Units {
public:
    explicit Units(Services& services) : services(services) {}

    Services& services;
    UOMSettings ScreenUOM, EngrOutputUOM, MfrOutputUOM;
    UOMSettings ActiveUOM;   // the one that conversions go by
    int ListUnitSystem = 0;  // 0 until a window has set it: the lists keep both fields

    // Reads the three devices and all factors, and makes the screen active. An error changes nothing.
    void LoadUnitSettings();

    UnitFactor GetConversionFactor(Quantity quantity, int unit) const;

    // Lengths. Marks and words in the text outrank the source unit: 10'6 1/2, 6 IN, 7315.2 MM, and sums like
    // =[10 6 8]+[1 0 0]. What is too small for the target's digits is "0", and its value is 0 too.
    Converted ConvertLength(platform::Text text, int source, int target, platform::Text mask = {}) const;

    // Detailed is for spans and other long lengths; the short unit is mostly inches or millimetres.
    int LengthDisplayUnit(bool detailed = false) const;
    std::string LengthUnitSuffix() const;  // for clients
    std::string lengthText(double inches, bool detailed = false, platform::Text mask = {}) const;
    Converted readLength(platform::Text typed, bool detailed = false, platform::Text mask = {}) const;

    // Words the length with the mask that DecimalMask() gives.
    std::string FormatLength(double inches, bool detailed, int decimals) const;

    // Converts forces, line loads, area loads, stresses and bending moments.
    Converted ConvertLoad(Quantity quantity, platform::Text text, int source, int target,
                          platform::Text mask = {}) const;
    std::string loadText(Quantity quantity, double value, platform::Text mask = {}) const;  // without Units
    Converted readLoad(Quantity quantity, platform::Text typed) const;
    const std::string& ForceUnits() const { return ActiveUOM.Force.Units; }
    const std::string& AreaLoadUnits() const { return ActiveUOM.AreaLoad.Units; }

    double ToBaseUnits(platform::Text text, const UnitFactor& factor) const;
    double FromBaseUnits(double value, const UnitFactor& factor) const;

    // Slopes; the value is the angle. A mark in the text outranks the source unit: 4/12, 18.4°, 45D.
    Converted ConvertSlope(platform::Text text, int source, int target, platform::Text mask = {}) const;
    std::string slopeText(double angle, platform::Text mask = {}) const;
    // Reads a typed slope, and refuses what a length would refuse: more than a number and its mark.
    Converted readSlope(platform::Text typed) const;

    // A mask with that many decimals in imperial units. In metric ones it has one less, or for a detailed
    // length as many as its unit needs.
    std::string DecimalMask(int decimals, bool detailed = false) const;

    // This mask is for clients: that of a report's column of forces or moments; empty for other quantities.
    std::string ForceFormat(Quantity quantity) const;

private:
    UnitFactor factorOf(Quantity quantity, int unit) const;

    std::map<std::pair<Quantity, int>, UnitFactor> factors;
};

// Makes another device's units active while an output is written.
class DeviceUnits {
public:
    DeviceUnits(Units& units, const UOMSettings& device) : units(units) { units.ActiveUOM = device; }
    ~DeviceUnits() { units.ActiveUOM = units.ScreenUOM; }
    DeviceUnits(const DeviceUnits&) = delete;

private:
    Units& units;
};

// The quantity that units like "LBS" and "KN/M" measure; whatever is no force and no line load is an area
// load.
Quantity LoadUnitKind(platform::Text units);

std::string SingularUnitLabel(platform::Text units);  // "LB" of "LBS"
std::string CommaToDot(platform::Text text);
// Whether the comma of a typed number may be meant for thousands, as in "1,200", so that it is refused;
// "0,125" is clear.
bool mayGroupThousands(platform::Text typed);
bool IsWithinTolerance(double value, double target, float tolerance);

}  // namespace trelvapi
