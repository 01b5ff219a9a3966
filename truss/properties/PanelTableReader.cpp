// Reads the panel table from its file: for each series five records for end panels and five for inner ones,
// of little-endian singles. The last of each five also holds the axes.
#include <bit>
#include <cstring>

#include "PropertyReader.h"
#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

namespace {

// The values are copied from the file byte for byte, without swapping, so a big-endian build would
// read wrong numbers.
static_assert(std::endian::native == std::endian::little);

constexpr std::size_t recordValues = 1700;
// 14 * 8 * 5 * 3 = 1680 values, which start each record and end before the axes at 1688.
constexpr std::size_t gridValues = gridSpans * gridDepths * gridPanels * gridCambers;
constexpr std::size_t firstAxisValue = 1688;
constexpr std::size_t recordsPerKind = 5;
constexpr std::size_t recordsPerSeries = 2 * recordsPerKind;
// A float, because the braces that fill the axes accept no product that has become a double.
constexpr float foot = platform::inchesPerFoot;

// `record` counts from 0.
std::vector<float> valuesOf(const std::string& file, std::size_t record, std::size_t first,
                            std::size_t count) {
    // The division drops a record that is cut short at the end: 68000 bytes hold ten records of
    // 6800, numbered 0 to 9. Only the record is checked here, so `first + count` must not pass
    // 1700.
    if (record >= file.size() / (recordValues * sizeof(float))) {
        throw platform::Error(platform::errReadPastEnd,
                              std::string(panelTableFile) + " lacks the panel table of this series.");
    }
    std::vector<float> values(count);
    std::memcpy(values.data(), &file[(record * recordValues + first) * sizeof(float)], count * sizeof(float));
    return values;
}

PanelGrids gridsFrom(const std::string& file, std::size_t firstRecord, float chordDepth) {
    const auto grid = [&](std::size_t place) { return valuesOf(file, firstRecord + place, 0, gridValues); };
    const std::vector<float> axes =
        valuesOf(file, firstRecord + recordsPerKind - 1, firstAxisValue, recordValues - firstAxisValue);
    // Written as a negation so that a step that is not a number is refused along with zero and
    // negative ones.
    if (!(axes[2] > 0 && axes[5] > 0 && axes[8] > 0)) {
        throw platform::Error(platform::errInvalidArgument, std::string(panelTableFile) + " is damaged.");
    }
    // Spans and radii are turned from feet into inches. Taking the chord depth off both ends of
    // the depth axis leaves its step unchanged. `axes[10]` is passed over, as the middle camber is
    // straight.
    return {
        .Allowable100 = grid(0),
        .Allowable115 = grid(1),
        .Allowable125 = grid(2),
        .Breaking66 = grid(3),
        .Breaking115 = grid(4),
        .Spans = {axes[0] * foot, axes[1] * foot, axes[2] * foot},
        .Depths = {axes[3] - chordDepth, axes[4] - chordDepth, axes[5]},
        .Panels = {axes[6], axes[7], axes[8]},
        .SaggingRadius = axes[9] * foot,
        .CamberedRadius = axes[11] * foot,
    };
}

}  // namespace

// Needs `properties.Series` filled beforehand, for the chord depth. Series 0 has no table and
// leaves it unset. The ids count from 1: id 2 starts at record 10, with end panels in 10 to 14 and
// inner ones in 15 to 19.
void PropertyReader::GetTarrowPanTbl() {
    if (input.TarrowSeriesID == 0) return;
    const std::string file = platform::readFile(platform::findFile(services.DataFolder() / panelTableFile));
    const std::size_t firstRecord = static_cast<std::size_t>(input.TarrowSeriesID - 1) * recordsPerSeries;
    const auto chordDepth = static_cast<float>(properties.Series.ChordDepth);
    properties.TarrowPanelTable = {gridsFrom(file, firstRecord, chordDepth),
                                   gridsFrom(file, firstRecord + recordsPerKind, chordDepth)};
}

}  // namespace trelvapi
