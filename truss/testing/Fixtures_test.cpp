// The installed data that no script checks by running, and the fixtures on top of them.
#include <gtest/gtest.h>

#include <cstring>

#include "ReadyTruss.h"

namespace trelvapi {
namespace {

using namespace platform;

TEST(InstalledData, ThePanelTableFileHoldsTenRecordsOfFloats) {
    constexpr std::size_t valuesOfARecord = 1700;
    // Works out at 130, so record 0 is checked at float 130 of the file and record 1 at float
    // 1830.
    constexpr std::size_t place = 4 + 14 * 1 + 112 * 1;  // span 22 ft, depth 18 in, panel 21 in
    const float loads[] = {173, 193, 205, 255, 405, 192, 217, 233, 276, 456};  // plf

    const std::string bytes = readFile(TrussHost().installedFile("PROPFIL2.DTA"));
    std::vector<float> values(std::size(loads) * valuesOfARecord);
    // Ten records of 1700 floats make 17000 values. The size has to stop the test here, because
    // the copy below takes its length from the file, and a longer one would run past the end of
    // the vector.
    ASSERT_EQ(bytes.size(), values.size() * sizeof(float));
    std::memcpy(values.data(), bytes.data(), bytes.size());
    for (std::size_t record = 0; record < std::size(loads); ++record)
        EXPECT_NEAR(values[record * valuesOfARecord + place], loads[record], 0.5) << "record " << record;
}

TEST(Fixtures, EachIsReadyForADesign) {
    const struct {
        Fixture fixture;
        double clearSpan, topChordStart, longestPanel;
    } cases[] = {
        {Fixture::sample, 288, -3.25, 24},
        {Fixture::trussA, 281, 0.25, 30},
        {Fixture::trussR, 283.5, -2.5, 24.5},
    };
    for (const auto& c : cases) {
        // A new truss for each case, with its own host and job file. The constructor already
        // throws when the input fails a check.
        ReadyTruss truss(c.fixture);
        EXPECT_DOUBLE_EQ(truss.records.input.ClearSpan, c.clearSpan);
        EXPECT_DOUBLE_EQ(truss.records.input.LeftEnd.TopChordEnd, c.topChordStart);
        EXPECT_DOUBLE_EQ(truss.properties.PanelSizes.MaxTopPanelLength, c.longestPanel);
        EXPECT_EQ(truss.takeMessages(), "");
    }
}

TEST(Fixtures, AChangedTrussGetsTheClipsOfItsSupports) {
    ReadyTruss truss(Fixture::trussA);
    TrussInput& input = truss.records.input;
    // Left on the top chord, right on the bottom chord. The right clip must change with it: 111 is
    // what giveShape() would choose for a bottom chord of series 1, 100 * 1 + 11.
    input.BearingLocation = BearingChords::topBottom;
    input.RightEnd.ClipIDIndex = 111;
    // Reads the clips anew into the same records, so the reference `input` shows them afterwards.
    truss.prepare();
    EXPECT_EQ(input.BearingClipRecords[End::left].Style, ClipStyle::rotated);
    EXPECT_EQ(input.BearingClipRecords[End::right].Style, ClipStyle::centredPin);
}

}  // namespace
}  // namespace trelvapi
