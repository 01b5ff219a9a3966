/*
 * Checks how tables number their rows and refuse keys out of bounds, and how a project's load
 * duration factors are looked up, as a factor or a whole percent.
 */
#include "Table.h"

#include <gtest/gtest.h>

#include "LoadDurationFactors.h"
#include "platform/testing/ErrorOf.h"

namespace trelvapi {
namespace {

using platform::errIndex;
using platform::errorOf;

TEST(Table, KeepsItsBounds) {
    // Rows -1 to 1 hold 7, 7, 7; adding 8 makes row 2, and removing row 0 moves it down to row 1.
    auto table = Table<int>::withBounds(-1, 1, 7);
    table.add(8);
    table.remove(0);
    EXPECT_EQ(table[-1], 7);
    EXPECT_EQ(table[1], 8);
    for (int outside : {-2, 2}) EXPECT_EQ(errorOf([&] { table[outside]; }), errIndex);

    // A last row before the first empties the table but keeps first at -1, so last is -2.
    table.resize(-5);
    EXPECT_EQ(table.last(), -2);
    EXPECT_EQ(errorOf([] { Table<bool>{true}[0]; }), errIndex);
    EXPECT_EQ(errorOf([] { ByLoadClass<int>{}[LoadClass::none]; }), errIndex);
    EXPECT_EQ(errorOf([] { ByEnd<int>{}[static_cast<End>(3)]; }), errIndex);
}

TEST(LoadDurationFactors, AreThoseOfTheProject) {
    constexpr DesignMethod method = DesignMethod::allowableStress;
    LoadDurationFactors factors;
    EXPECT_EQ(errorOf([&] { factors.uncapped(method, LoadClass::dead); }), errIndex);

    factors.Project[method] = {0.9f, 1, 1.15f, 1.25f, 1.6f, 1.33f};
    EXPECT_EQ(factors.LoadDurationFactorValue(method, LoadClass::wind, false), 1.6f);
    EXPECT_EQ(factors.LoadDurationFactorValue(method, Application::residentialFloor, true), 100);
    EXPECT_EQ(factors.LoadDurationFactorValue(method, Application::snowRoof, true), 115);
}

}  // namespace
}  // namespace trelvapi
