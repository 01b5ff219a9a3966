#include "SeriesRules.h"

#include <gtest/gtest.h>

#include "truss/services/Services.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

// Property data are found by these names, and a job file holds only the number.
TEST(SeriesRules, AreGivenForEverySeriesThatIsOfferedUnderItsName) {
    TrussHost host;
    Services services(host);
    OpenTextDatabase(services);
    for (const TableEntry& offered : services.texts.entries("SeriesForCBO"))
        EXPECT_EQ(seriesRules(offered.DIndex).name, offered.Text);
    EXPECT_EQ(seriesRules(5).frame.chords, ChordMake::unknown);
}

}  // namespace
}  // namespace trelvapi
