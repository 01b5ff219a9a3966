// clsInputData: the rows of the member's loads and holes, and what is refused before it reaches them.
#include <algorithm>

#include "Refusals.h"
#include "clsInputData.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// Both limits are themselves allowed: with a limit of 9999, 9999 and -9999 pass and 10000 does
// not. Loads that are too low go out under the same number with their own words, as the stored
// text speaks only of a load that is too large.
void checkSize(float load, float limit, const StringTable& texts) {
    if (load < -limit)
        throw platform::Error(largeLoad, "Load cannot be less than -" + platform::plain(limit) + ".");
    if (load > limit)
        throw platform::Error(largeLoad,
                              textOf(largeLoad, texts) + " The limit is " + platform::plain(limit) + ".");
}

}  // namespace

// Runs before a setter stores anything, so an error leaves the earlier value in place.
void clsInputData::CheckLoading(float value, float otherValue, std::optional<float> startingLoad) const {
    if (!IDesign::AllowNegativeLoads() && std::min(value, otherValue) < 0)
        refuse(loadBelowZero, services.texts);
    // Only the ending setters pass a starting load. An ending live load of 50 over an ending dead
    // load of -50 is refused when the load starts with 0, but taken when it starts with 10. A
    // value of 0 is exempt, so that an end can be cleared.
    if (startingLoad && value != 0 && otherValue + value + *startingLoad == 0)
        refuse(loadsOfZero, services.texts);
    for (const float each : {value, otherValue})
        checkSize(each, loads().PointLoad() ? 99999 : 9999, services.texts);
}

void clsInputData::CheckAllLoads() const {
    InputDetail().checkForDesign();
    loads().CheckAllLoads();
}

void clsInputData::StartingLiveLoad(float value) {
    CheckLoading(value, loads().StartingDL());
    loads().StartingLL(value);
}

void clsInputData::StartingDeadLoad(float value) {
    CheckLoading(value, loads().StartingLL());
    loads().StartingDL(value);
}

void clsInputData::EndingLiveLoad(float value) {
    CheckLoading(value, loads().EndingDL(), loads().StartingLoad());
    loads().EndingLL(value);
}

void clsInputData::EndingDeadLoad(float value) {
    CheckLoading(value, loads().EndingLL(), loads().StartingLoad());
    loads().EndingDL(value);
}

void clsInputData::CheckLoadLocation(float feet) const {
    if (feet < 0) refuse(locationBelowZero, services.texts);
    // A location right at the end counts as on the member: with 16 ft, 16 passes and 16.001 does
    // not.
    if (isBefore(OverallInputLength(), feet)) refuse(locationPastEnd, services.texts);
}

void clsInputData::StartingLocation(float feet) {
    CheckLoadLocation(feet);
    loads().StartLocation(feet);
}

void clsInputData::EndingLocation(float feet) {
    CheckLoadLocation(feet);
    loads().EndLocation(feet);
}

int clsInputData::AppendLoad(LoadRow load, float loadDuration) {
    load.LoadDurationIndex = Dead;
    // A later match replaces an earlier one, so the last type in this order whose factor the
    // duration reaches is kept. Dead remains when it reaches none, and an index already in the row
    // is overwritten.
    for (const auto loadType : {Floor, Snow, Roof, Wind})
        if (loadDuration >= allowableStressDurations[loadType]) load.LoadDurationIndex = loadType;
    return loads().Append(std::move(load));
}

void clsInputData::CurrentHoleRow(std::int16_t row) {
    InputDetail().CurrentHoleRow = row;
    Holes().MoveAbsolute(0, row);
}

}  // namespace selvara
