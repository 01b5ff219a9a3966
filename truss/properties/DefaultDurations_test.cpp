/*
 * Checks the default duration factors against a database supplied by TrussHost. One test saves
 * changed factors and reads them back, the other removes the rows and makes sure that reading and
 * saving both fail without holding the file open.
 */
#include "DefaultDurations.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

TEST(DefaultDurations, StoreOnlyThoseOfAllowableStress) {
    TrussHost host;
    Services services(host);
    LoadDurationFactors factors = ReadLoadDurationFactors(services);
    EXPECT_EQ(factors.Project, (DurationFactorSet{ByLoadClass<float>{0.9f, 1, 1.15f, 1.25f, 1.6f, 1.6f},
                                                  {0.65f, 1, 1, 1, 1.15f, 1.15f}}));

    factors.Project[DesignMethod::allowableStress][LoadClass::snow] = 1.1f;
    const LoadDurationFactors expected = factors;
    // Changed after the copy was taken, so the saved set differs from the expected one in limit
    // states alone. Reading must still give 1 there, not 0.5.
    factors.Project[DesignMethod::limitStates][LoadClass::snow] = 0.5f;
    SaveLoadDurationFactors(services, factors);
    EXPECT_EQ(ReadLoadDurationFactors(services), expected);
}

TEST(DefaultDurations, LetTheFileGoWhenARowIsMissing) {
    TrussHost host;
    Services services(host);
    const LoadDurationFactors factors = ReadLoadDurationFactors(services);
    host.change(defaultsFile, "DELETE FROM UserLoadDurations");
    // Both calls fail after opening the database, so the file is released only if the error closes
    // it on the way out.
    EXPECT_EQ(platform::errorOf([&] { ReadLoadDurationFactors(services); }), platform::errNoCurrentRow);
    EXPECT_EQ(platform::errorOf([&] { SaveLoadDurationFactors(services, factors); }),
              platform::errNoCurrentRow);

    // Only a file that nobody has open can be replaced.
    const auto other = platform::Database::open(host.installedFile(patternsFile));
    EXPECT_NO_THROW(other.compactTo(host.installedFile(defaultsFile)));
}

}  // namespace
}  // namespace trelvapi
