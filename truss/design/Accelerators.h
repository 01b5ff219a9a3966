// The short cuts of the layout search, each of which the user may switch off.
#pragma once
#include "truss/records/RunOptions.h"

namespace trelvapi {

enum class Accelerator {
    logEndPanels = 0,    // no end panel as long as one that was overloaded
    logBending = 1,      // no end pattern that has overloaded the middle of the top chord
    countOverloads = 2,  // no more trials with a number of panels that is hopeless
    fitSpan = 3,         // no template without end panels where the main panels are too long for the end
    fitDepth = 4,        // no end panel far longer than a tapered end is deep
    stopRepeating = 5,   // no more lengths of a panel that changes nothing
};

inline bool isOn(const RunOptions& options, Accelerator accelerator) {
    return options.AcceleratorSwitches[static_cast<int>(accelerator)];
}

}  // namespace trelvapi
