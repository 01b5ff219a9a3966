/*
 * Runs the unit conversions, the range checks and the text checks against the databases of a test
 * host. Most tests walk a table of typed texts with the value and the shown text expected for
 * each. Waiting messages are counted because an unreadable length is answered in the result, while
 * a unit without meaning is reported. Tests that need other settings change the database and load
 * again, or set ActiveUOM directly.
 */
#include "Units.h"

#include <gtest/gtest.h>

#include "RangeChecks.h"
#include "TextChecks.h"
#include "platform/testing/ErrorOf.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

using namespace platform;

class UnitsTest : public testing::Test {
protected:
    // Texts 1, 2 and 3 become 0, 45 and Depth, which ABoxIsCheckedAgainstItsLimits uses as
    // minimum, maximum and name.
    UnitsTest() {
        host.change(textFile, R"(REPLACE INTO General_Strings (ID, Type, [Ignore], English)
                                 VALUES (1, 0, -1, '0'), (2, 0, -1, '45'), (3, 0, -1, 'Depth'))");
        OpenTextDatabase(services);
        units.LoadUnitSettings();
    }

    std::size_t reports() const { return services.messages.waiting().size(); }

    TrussHost host;
    Services services{host};
    Units units{services};
};

TEST_F(UnitsTest, ReadsLengthsAsTheyAreTyped) {
    // The source unit counts only where the text has no marks: 10 is 10 feet under lengthFraction,
    // but 6" stays 6 inches under lengthMillimetres. Three bare numbers are feet, inches and
    // sixteenths: 10 6 8 is 120 + 6 + 8/16 = 126.5. A bare number added to a bracket is feet, so
    // =[1 6]+1 is 18 + 12 = 30.
    struct Case {
        const char* typed;
        double inches;
        // Under lengthKilometres a whole number is read as metres: both 254 and .254 mean 254 m,
        // which is 10000 inches.
        int source = lengthInches;
    };
    // clang-format off
    const Case cases[] = {
        {"10'6 1/2", 126.5}, {"10' 6 1 / 2\"", 126.5}, {"10 6 1/2", 126.5}, {"10' 1/2", 120.5},
        {"6 1/2 in", 6.5}, {"1/128", 0.0078125}, {"10 6 8", 126.5}, {"10'6 8\"", 126.5}, {"10 6", 126},
        {"10 6,5", 126.5}, {"10.5'", 126}, {"10.5 ft", 126}, {"10 ft 6 in", 126}, {"-10'", -120},
        {"10 feet 6 inches", 126}, {"10 ft. 6 in.", 126}, {"5’6”", 66}, {"3 657,6 mm.", 144},
        {"120''", 120}, {"11'' 6.0\"", 138},
        {"6 IN", 6}, {"6IN", 6}, {"6.5 IN", 6.5}, {"6 \"", 6, lengthMillimetres},
        {"7315.2 MM", 288}, {"7.3152m", 288}, {"1.5E+2", 150}, {"-25e-2", -0.25},
        {"10", 120, lengthFraction}, {"10.5", 126, lengthFraction}, {"10.5", 10.5, lengthThreeNumbers},
        {"254", 10, lengthMillimetres}, {"254", 10000, lengthKilometres}, {".254", 10000, lengthKilometres},
        {"=10+5 FT", 180}, {"=10 + 5.5", 15.5}, {"=10\"+5\"", 15}, {"=0-10", -10}, {"=2*(3+4)/-7", -2},
        {"=[10 6 8]+[1 0 0]", 138.5}, {"=[10'6]-[1'0]", 114}, {"=[-1 6]*2", -36}, {"=[1 6]+1", 30},
    };
    // clang-format on
    for (const Case& c : cases) {
        EXPECT_NEAR(units.ConvertLength(c.typed, c.source, lengthInches).value, c.inches, 1e-9) << c.typed;
    }
    EXPECT_EQ(reports(), 0u);
}

TEST_F(UnitsTest, RefusesWhatIsNoLength) {
    // A hundred thousand open brackets must end in INVALID; a reader that recursed without a limit
    // could exhaust the stack.
    const std::string deep = "=" + std::string(100'000, '(') + "1";
    const std::string endless = std::string(100'000, '1') + " 1";
    for (const Text typed : {"10 X", "1-6", "10 metres", "=1+", "=(1", "=1/0", "=10'+6\"", deep.c_str(), "6½",
                             "10.5'6", "5 1/2'", "7.3m2", "10+6", "=10'6", "=[10 6 8 2]", endless.c_str()}) {
        EXPECT_EQ(units.readLength(typed).text, "INVALID") << typed.substr(0, 20);
    }
    // A fraction over zero counts as an overflow, also in brackets, but the division =1/0 above is
    // INVALID.
    for (const char* typed : {"1/0", "=[1/0]"}) EXPECT_EQ(units.readLength(typed).text, "OVERFLOW");
    EXPECT_EQ(units.ConvertLength("1000000000000", baseUnit, lengthThreeNumbers).text, "OVERFLOW");
    EXPECT_EQ(units.readLength(" ").text, "");
    EXPECT_EQ(reports(), 0u);

    // Here the text is readable and the unit is not usable: 12 is no length unit, and
    // lengthWithoutForm cannot be shown. Each call adds one message and gives 0.
    EXPECT_EQ(units.ConvertLength("1.5", 12, lengthInches).text, "0");
    EXPECT_EQ(units.ConvertLength("1.5", lengthInches, lengthWithoutForm).text, "0");
    EXPECT_EQ(reports(), 2u);
}

TEST_F(UnitsTest, ShowsLengthsInEachForm) {
    struct Case {
        const char* inches;
        int target;
        const char* shown;
    };
    // Rounding carries into the next foot: 143.99 inches are 2303.84 sixteenths, so 2304, which is
    // 12 0 0. Below one foot the three numbers give way to plain inches, and under lengthFraction
    // a sum is shown with decimals instead of a fraction.
    const Case cases[] = {
        {"126.5", lengthFraction, "10' 6 1/2\""},
        {"120.1875", lengthFraction, "10' 3/16\""},
        {"288", lengthFraction, "24'"},
        {"11.99", lengthFraction, "1'"},
        {"-0.75", lengthFraction, "-3/4\""},
        {"=0-30", lengthFraction, "-2' 6.000\""},
        {"23.9999", lengthFeetDecimalInches, "2' 0.000\""},
        {"138.5", lengthThreeNumbers, "11 6 8"},
        {"143.99", lengthThreeNumbers, "12 0 0"},
        {"6.5", lengthThreeNumbers, "6.500\""},
        {"126.5", lengthMillimetres, "3213.10mm"},
        {"0.0001", lengthMillimetres, "0"},
        {"4.4E-16", lengthInches, "0"},
        {"126.5", lengthMetres, "3.213 m"},
        {"-1 / 2in", lengthAsTyped, "-1/2\""},
    };
    for (const Case& c : cases) EXPECT_EQ(units.ConvertLength(c.inches, baseUnit, c.target).text, c.shown);
}

TEST_F(UnitsTest, EveryLengthUnitReadsBackWhatItShows) {
    for (const int index : {0, 1, 2, 3, 4, 5, 6, 7, 8, 10, 11}) {
        units.ActiveUOM.Length.Index = index;
        for (const double inches : {-30.25, 0.5, 12.0, 286.4375}) {
            const std::string shown = units.lengthText(inches, true);
            // Metres are the coarsest unit here: three decimals round by up to 0.0005 m, which is
            // 0.0197 inches and just below 0.02.
            EXPECT_NEAR(units.readLength(shown, true).value, inches, 0.02) << index << ": " << shown;
        }
    }
}

TEST_F(UnitsTest, ConvertsLoads) {
    struct Case {
        Quantity quantity;
        const char* typed;
        int source, target;
        double value;
        const char* shown;
    };
    // The base units are pounds and inches: 40 PSF are 40 / 144 = 0.27778, and 110 PLF are 110 /
    // 12 = 9.1667. Unlike a length, a load keeps its value when the text is rounded to 0, as -.01
    // shows.
    const Case cases[] = {
        // clang-format off
        {Quantity::areaLoad, "40",   0,        4,        0.27778, "1.915"},
        {Quantity::force,    "1500", 0,        2,        1500,    "6.67" },
        {Quantity::lineLoad, "110",  0,        0,        9.1667,  "110"  },
        {Quantity::force,    "1,5",  baseUnit, baseUnit, 1.5,     "1.5"  },
        {Quantity::stress,   "-.01", 0,        0,        -0.01,   "0"    },
        {Quantity::force,    "7",    0,        5,        7,       "0"    },
        // clang-format on
    };
    for (const Case& c : cases) {
        const Converted load = units.ConvertLoad(c.quantity, c.typed, c.source, c.target);
        EXPECT_NEAR(load.value, c.value, 5e-5) << c.typed;
        EXPECT_EQ(load.text, c.shown);
    }
    EXPECT_EQ(reports(), 2u);  // of the last: no such unit, and so no factor

    EXPECT_EQ(units.ToBaseUnits("10'6 3/16\"", unitFactor(-1)), 126.1875);
    // The kind feetInches drops the third number: 10 6 8 gives 10 * 12 + 6 = 126.
    EXPECT_EQ(units.ToBaseUnits("10 6 8", unitFactor(-2)), 126);
    // A right angle gives the finite 1e8.
    EXPECT_EQ(units.ToBaseUnits("90", unitFactor(-4)), 1e8);
    EXPECT_NEAR(units.FromBaseUnits(units.ToBaseUnits("45", unitFactor(-4)), unitFactor(-4)), 45, 1e-9);
}

TEST_F(UnitsTest, ConvertsSlopes) {
    struct Case {
        const char* typed;
        int source, target;
        double angle;
        const char* shown;
    };
    // The angle is the arctangent of rise over run: 4/12 gives 0.32175 radians or 18.4°. The other
    // way, .5 rad gives tan(0.5) = 0.5463, shown as 546.3 mm/m.
    const Case cases[] = {
        // clang-format off
        {"4 / 12",   slopeRatio, slopeDegrees,             0.32175,  "18.4°"    },
        {"45D",      slopePer12, slopePer12,               0.78540,  "12.0/12"   },
        {"6",        slopePer10, slopeRatio,               0.54042,  ".6"        },
        {"-250mm/m", slopePer12, slopePer12,               -0.24498, "-3.0/12"   },
        {".5 rad",   slopePer12, slopeMillimetresPerMetre, 0.5,      "546.3 mm/m"},
        {"",         slopePer12, slopeDegrees,             0,        "0°"       },
        {"0/12",     slopePer12, slopePer12,               0,        "0"         },
        // clang-format on
    };
    for (const Case& c : cases) {
        const Converted slope = units.ConvertSlope(c.typed, c.source, c.target);
        EXPECT_NEAR(slope.value, c.angle, 5e-6) << c.typed;
        EXPECT_EQ(slope.text, c.shown);
    }
}

TEST_F(UnitsTest, AnOutputHasItsOwnUnitsUntilItEnds) {
    // AreaLoad_Index has to change too, because isMetric() goes by it and not by the length. The
    // constructor has already loaded the settings, so the second load must see the changed file.
    host.change(unitsFile,
                "UPDATE UserUnits SET Length_Index = 4, AreaLoad_Index = 4 WHERE Device = 'EngrOutput'");
    units.LoadUnitSettings();
    {
        const DeviceUnits output(units, units.EngrOutputUOM);
        // LengthDisplayUnit() turns metres into millimetres for a short length, and DecimalMask()
        // lowers the 1 decimal to 0.
        EXPECT_EQ(units.FormatLength(10, false, 1), "254mm");
        EXPECT_EQ(units.FormatLength(10, true, 1), "0.254 m");
    }
    EXPECT_EQ(units.FormatLength(10, false, 1), "10.0\"");
}

TEST_F(UnitsTest, SettingsThatCannotBeReadChangeNothing) {
    const UOMSettings before = units.ScreenUOM;
    // The new length index is readable, and the error comes only with the last device, so this
    // shows that the devices read before it are not taken over either.
    host.change(unitsFile, R"(UPDATE UserUnits SET Length_Index = 3;
                              UPDATE UserUnits SET Slope_Factor = NULL WHERE Device = 'MfrOutput')");
    EXPECT_EQ(errorTextOf([&] { units.LoadUnitSettings(); }),
              "94: The device 'MfrOutput' has no Slope_Factor.");
    EXPECT_EQ(units.ScreenUOM, before);
    EXPECT_EQ(units.ActiveUOM, before);
}

TEST_F(UnitsTest, ABoxIsCheckedAgainstItsLimits) {
    struct Case {
        ValueKind kind;
        const char *typed, *shown, *error;
    };
    // The limit itself is allowed: 3'9 is exactly 45 inches. For area loads the 45 is in pounds
    // per square inch, so the error names 45 * 144 = 6480 PSF. A percentage of 0 counts as not
    // entered.
    const Case cases[] = {
        {ValueKind::length, "3'9", "45.000\"", ""},
        {ValueKind::length, "45.01", "45.010\"", "Depth, above the maximum of 45.000\""},
        {ValueKind::length, "", "0", "Depth, enter a length."},
        {ValueKind::length, "deep", "INVALID", "Depth, enter a length."},
        {ValueKind::force, "-1", "-1", "Depth, below the minimum of 0 LBS."},
        {ValueKind::areaLoad, "6481", "6481", "Depth, above the maximum of 6480 PSF."},
        {ValueKind::slope, "12/12", "45.0°", ""},
        {ValueKind::slope, "13/12", "47.3°", "Depth, above the maximum of 45.0°"},
        {ValueKind::percent, "12.6", "13%", ""},
        {ValueKind::percent, "0", "0%", "Depth, enter a percentage above 0."},
        {ValueKind::percent2, "150", "150%", "Depth, above the maximum of 45%."},
    };
    for (const Case& c : cases) {
        const CheckedValue box =
            ValidateTextBoxValue(units, c.typed, {c.kind, TextId{1}, TextId{2}}, TextId{3});
        EXPECT_EQ(box.shown, c.shown);
        EXPECT_EQ(box.error, c.error);
    }
    const CheckedValue empty = checkRange(units, " ", {ValueKind::length, TextId{1}, TextId{2}, true});
    EXPECT_TRUE(empty.valid());
    EXPECT_FALSE(empty.value);
}

TEST_F(UnitsTest, ALoadIsHeldWithinItsBounds) {
    struct Case {
        std::optional<Quantity> quantity;
        const char *typed, *shown;
        double value;
        bool valid;
    };
    // The bound applies in the typed unit, before the conversion: 99999 / 12 = 8333.25 and -9999 /
    // 144 = -69.4375. Without a quantity only the shown text is held, and the value stays 100000.
    // Zero is refused for the area load but not for the force.
    const Case cases[] = {
        // clang-format off
        {Quantity::lineLoad, "108000", "99999", 8333.25,  false},
        {Quantity::lineLoad, "99999",  "99999", 8333.25,  true },
        {Quantity::areaLoad, "-10000", "-9999", -69.4375, false},
        {Quantity::areaLoad, "0",      "1",     0,        false},
        {Quantity::force,    "0",      "0",     0,        true },
        {std::nullopt,       "100000", "99999", 100000,   false},
        // clang-format on
    };
    for (const Case& c : cases) {
        const CheckedValue load = ValidateLoadValue(units, c.typed, c.quantity, false);
        EXPECT_EQ(load.shown, c.shown);
        EXPECT_NEAR(*load.value, c.value, 1e-9) << c.typed;
        EXPECT_EQ(load.valid(), c.valid) << c.typed;
    }
}

TEST_F(UnitsTest, NamesHoldNothingThatLeadsToAnotherFile) {
    EXPECT_TRUE(bValidProjectNumberText(services, " ab-12_c"));
    for (const char* name : {"12.5", "A B", "", "a/b"}) EXPECT_FALSE(bValidProjectNumberText(services, name));
    EXPECT_TRUE(bValidFileNameText("JOB 1.2"));
    for (const char* name : {"c:", "a/b", ".", "..", ""}) EXPECT_FALSE(bValidFileNameText(name)) << name;

    EXPECT_EQ(RemoveCharacters(services, "a-b-c", "ABC"), "--");
    EXPECT_EQ(ReplaceText(services, "x?y", "", "z"), "x?y");
    // The one message comes from ReplaceText() with nothing to find; refused names stay silent.
    EXPECT_EQ(reports(), 1u);
}

}  // namespace
}  // namespace trelvapi
