// The installed data that no script checks by running, and the fixtures on top of them.
#include <gtest/gtest.h>

#include <cstring>

#include "TrussHost.h"

namespace trelvapi {
namespace {

using namespace platform;

TEST(InstalledData, ThePanelTableFileHoldsTenRecordsOfFloats) {
    constexpr std::size_t valuesOfARecord = 1700;
    constexpr std::size_t place = 4 + 14 * 1 + 112 * 1;  // span 22 ft, depth 18 in, panel 21 in
    const float loads[] = {173, 193, 205, 255, 405, 192, 217, 233, 276, 456};  // plf

    const std::string bytes = readFile(TrussHost().installedFile("PROPFIL2.DTA"));
    std::vector<float> values(std::size(loads) * valuesOfARecord);
    ASSERT_EQ(bytes.size(), values.size() * sizeof(float));
    std::memcpy(values.data(), bytes.data(), bytes.size());
    for (std::size_t record = 0; record < std::size(loads); ++record)
        EXPECT_NEAR(values[record * valuesOfARecord + place], loads[record], 0.5) << "record " << record;
}

TEST(InstalledData, EveryFixtureFitsThem) {
    const std::pair<Fixture, double> clearSpans[] = {
        {Fixture::none,   0  },
        {Fixture::sample, 288},
        {Fixture::trussA, 281},
        {Fixture::trussR, 0  }
    };
    for (const auto& [fixture, clearSpan] : clearSpans) {
        const TrussHost host(fixture);
        EXPECT_EQ(as<double>(Database::open(host.newJobFile()).table("TrussIDInfo")["ClearSpan"]), clearSpan);
    }
}

}  // namespace
}  // namespace trelvapi
