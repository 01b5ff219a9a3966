// The bearing clips that a series offers on one kind of support.
#pragma once
#include <string>

#include "truss/records/ClipRecords.h"

namespace trelvapi {

struct BearingClipRow {
    int DIndex = 0;  // of the option: what a job file stores
    int BearingClipID = 0;
    ClipStyle Style = ClipStyle::notSet;
    std::string Description;
    int TextDBID = 0;   // the number of the text with its name
    int Uplift100 = 0;  // lb
    int UpliftMax = 0;
    float Height = 0;  // inches; 0 where the data has none
    float Width = 0;
    FlushClipKind flushKind{};

    bool operator==(const BearingClipRow&) const = default;
};

using BearingClipList = Table<BearingClipRow>;  // the default clip first

}  // namespace trelvapi
