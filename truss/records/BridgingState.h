// The rows of bridging on the bottom chord.
#pragma once
#include <optional>

#include "Table.h"

namespace trelvapi {

// Where a row is fastened: at its pin, or to the chord before or after it.
enum class BridgingOffset { atPin = 0, beforePin = 1, afterPin = 2 };

struct BridgingRow {
    int NodeNumber = 0;
    BridgingOffset Offset = BridgingOffset::atPin;

    bool operator==(const BridgingRow&) const = default;
};

struct BridgingState {
    bool PinBearing = true;                // the rows hang on pins, whose checks take them in
    int BridgingOptions = 1;               // 1 on the pins; from 2 the kinds of the double chords
    bool BridgingLocationsLocked = false;  // the bridging lock: the user has fixed the rows
    std::optional<int> NumberBridgingRows =
        0;  // none when their design failed; the job file's until one runs
    Table<BridgingRow> BridgingRows;

    bool operator==(const BridgingState&) const = default;
};

}  // namespace trelvapi
