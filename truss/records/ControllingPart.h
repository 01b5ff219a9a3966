// The part of a truss that has used most of its capacity, and the check that says so.
#pragma once

namespace trelvapi {

enum class PinCheck { combinedLoad, bearing, crossGrain, parallelToGrain };

enum class TrussPart { web, pin, panel, vibration };  // the last one is the floor that the trusses make

struct ControllingPart {
    double percent = 0;
    TrussPart part = TrussPart::web;
    int number = 0;                           // of the member or the node; 0 for the floor
    PinCheck check = PinCheck::combinedLoad;  // of a pin

    bool operator==(const ControllingPart&) const = default;
};

}  // namespace trelvapi
