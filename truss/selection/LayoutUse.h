// How much of its capacity each part of a layout uses, in percent: 0 for what is not rated.
#pragma once
#include <string>

#include "truss/records/Enums.h"

namespace trelvapi {

struct LayoutUse {
    // By node. The last pin of a chord may have its values from the check of the chord's end.
    Table<double> PinPercent;  // axial force with bending
    Table<double> PinBearingPercent;
    Table<double> CrossGrainPercent;
    Table<double> ParallelGrainPercent;  // the only one that may exceed largestPercent
    Table<std::string> PinNote;          // names an overloaded end pin

    Table<double> PanelPercent;  // by member number; webs have no row
    Table<double> WebPercent;

    // This warning of the search tells that the top chord is too short beyond its bearing pin, which no other
    // layout can mend.
    ByEnd<std::string> CutoffWarning;

    bool operator==(const LayoutUse&) const = default;
};

}  // namespace trelvapi
