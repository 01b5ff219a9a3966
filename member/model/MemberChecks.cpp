// What a record may hold, from a file or a grid, and no design can take as it is.
#include <cmath>

#include "clsGeometry.h"
#include "clsInput.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::plain;

constexpr float foot = platform::inchesPerFoot;  // in single precision, as all lengths here
// 0.1 / 12 is about 0.0083 ft, so a place that looks right when shown is not refused for its
// hidden digits.
constexpr float shownTolerance = 0.1f / foot;    // feet; lengths are shown to a tenth of an inch

[[noreturn]] void refuse(std::int32_t number, const std::string& reason) {
    throw platform::Error(number, reason, "clsInput");
}

void checkAmount(const char* name, float value) {
    // This has to come before the comparison: NaN is not less than zero and would pass it.
    if (!std::isfinite(value)) refuse(platform::errOverflow, name + std::string(" is not a number."));
    if (value < 0) refuse(platform::errInvalidArgument, name + std::string(" cannot be less than zero."));
}

void checkAmounts(const MemberValues& member) {
    // The marker for bracing at the supports is no length, so it is checked as 0.
    const auto distance = [](float unbraced) { return unbraced == unbracedAtSupports ? 0 : unbraced; };
    // The slope may be negative and goes in by its magnitude, so only a value that is not finite
    // is refused.
    const std::pair<const char*, float> amounts[] = {
        {"The left overhang", member.OHLeft},
        {"The right overhang", member.OHRight},
        {"The slope", std::abs(member.Slope)},
        {"The spacing", member.Tributary},
        {"The lateral support of the top", distance(member.UnBracedTop)},
        {"The lateral support of the bottom", distance(member.UnBracedBottom)},
        {"The live load", member.AppLiveLoad},
        {"The dead load", member.AppDeadLoad},
        {"The partition load", member.AppPartitionLoad},
        {"The concentrated load", member.AppSafeLoad},
        {"The roaming load", member.AppRoamingLoad},
        {"The depth", member.Depth},
        {"The width", member.Width},
        {"The number of plies", member.Multiple},
    };
    for (int span = 1; span <= member.Span.Last; ++span) checkAmount("A span", member.Span[span]);
    for (const auto& [name, value] : amounts) checkAmount(name, value);
}

// Both ends have the tolerance: on 10 ft, 10.008 passes and 10.01 is refused with 33876. A place
// before the start gets 33874. NaN fails both comparisons and is refused as well.
void checkPlace(const std::string& name, float feet, float overallLength) {
    if (feet >= -shownTolerance && feet <= overallLength + shownTolerance) return;
    refuse(feet < 0 ? 33874 : 33876, name + " lies outside the member: at " + plain(feet) + " ft of " +
                                         plain(platform::roundEven(overallLength, 3)) + " ft.");
}

// Order of the ends and mixed signs are not looked at here; CheckAllLoads does that. The end
// values of a point load must be finite too, but its end place is ignored.
void checkLoad(const LoadRow& load, const std::string& name, float overallLength) {
    for (const float value : {load.StartingLL, load.EndingLL, load.StartingDL, load.EndingDL})
        if (!std::isfinite(value)) refuse(platform::errOverflow, name + " is not a number.");
    checkPlace(name, load.StartLocation, overallLength);
    if (!load.PointLoad()) checkPlace(name, load.EndLocation, overallLength);
}

}  // namespace

void clsInput::checkForDesign() const {
    // The amounts come first, so that the length used for all places below is built from finite
    // spans and overhangs.
    checkAmounts(*this);
    const float length = overallLength(*this);
    for (const LoadRow& load : Loading.rows()) {
        const char* name = load.PointLoad()       ? "A point load"
                           : load.TypeCode == "T" ? "A tapered load"
                                                  : "A uniform load";
        // Rows that hold application loads are passed over; only entered loads are checked for
        // their place.
        if (!load.ApplicationLoad) checkLoad(load, name, length);
    }
    for (const HoleRow& hole : Holes.rows()) {
        // A location of 0 counts as not entered, so it gets its own message before sizes and edges
        // are looked at.
        if (hole.Location == 0) refuse(platform::errInvalidArgument, "A hole has no location.");
        checkAmount("The size of a hole", hole.Height);
        checkAmount("The size of a hole", hole.Width);
        // Both edges must lie on the member, not just the centre. The width is in inches and the
        // location in feet: a hole 6 inches wide at 0.2 ft has its left edge at 0.2 - 0.25 = -0.05
        // ft and is refused.
        for (const float side : {-0.5f, 0.5f})
            checkPlace("A hole", hole.Location + side * hole.Width / foot, length);
    }
}

}  // namespace selvara
