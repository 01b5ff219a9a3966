/*
 * Keeps the loads of one member in a single table, where rows that the designer entered stand
 * beside rows made from the application loads. Setters such as StartLocation work on the current
 * row, while the App methods find theirs by its flags, whatever row is current. Row numbers start
 * at 1, and 0 means that there is none. The ApplicationLoad flag separates the two sorts: Clone,
 * HasChanged, RemoveSelect and makeSnowOrRoof pass over the flagged rows. The duration factors
 * belong to the whole table, and the rows refer to them by index.
 */
#include "clsLoading.h"

#include <cmath>
#include <ranges>

#include "platform/Numbers.h"

namespace selvara {
namespace {

constexpr float noLoad = 0.01f;  // smaller application loads count as none

bool isLoadType(int index) {
    return index >= 0 && index < loadTypeCount;
}

void checkNotNegative(float location) {
    if (location < 0) throw platform::Error(33874, "Location cannot be less than zero.");
}

[[noreturn]] void refuseOrder() {
    throw platform::Error(33875, "Ending location must be greater than the starting location.");
}

// Comments count, ids and what only the grid needs do not.
bool sameLoad(const LoadRow& a, const LoadRow& b) {
    // Feet are compared with a tolerance, so 12 and 12.00005 are the same place; the loads
    // themselves must match exactly.
    const auto samePlace = [](float x, float y) { return std::abs(x - y) <= 0.0001f; };
    // Counts for loads with an extent only, as the end values of a point load have no meaning.
    // Uniform and tapered are told apart by these values, not by TypeCode.
    const bool sameEnd =
        a.EndingLL == b.EndingLL && a.EndingDL == b.EndingDL && samePlace(a.EndLocation, b.EndLocation);
    return a.StartingLL == b.StartingLL && a.StartingDL == b.StartingDL &&
           samePlace(a.StartLocation, b.StartLocation) && a.PointLoad() == b.PointLoad() &&
           (a.PointLoad() || sameEnd) && a.LoadDurationIndex == b.LoadDurationIndex && a.UseOC == b.UseOC &&
           a.AddOrReplace == b.AddOrReplace && a.Notes == b.Notes;
}

}  // namespace

// ---- Rows

int clsLoading::Count(platform::Text typeCode) const {
    // Application rows keep the default type "U", so "U" counts them too; "SP" goes by the flag
    // instead.
    return static_cast<int>(std::ranges::count_if(table, [&](const LoadRow& load) {
        if (typeCode == "SP") return !load.ApplicationLoad;
        return typeCode.empty() || load.TypeCode == typeCode;
    }));
}

bool clsLoading::ApplicationLoadExists() const {
    return std::ranges::any_of(table, &LoadRow::ApplicationLoad);
}

bool clsLoading::NeedOC() const {
    return std::ranges::any_of(table, &LoadRow::UseOC);
}

bool clsLoading::MixedUnits() const {
    return NeedOC() && !std::ranges::all_of(table, &LoadRow::UseOC);
}

int clsLoading::Add(platform::Text typeCode, std::int32_t loadID, std::int32_t gridIndex) {
    checkTypeOf(loadID, typeCode);
    // Must be asked before add, after which the id is in the table and a new row would miss its
    // type and grid index.
    const bool isNew = find(loadID) == 0;
    const int number = add(loadID);
    if (isNew) {
        change().TypeCode = typeCode;
        change().GridIndex = gridIndex;
    }
    return number;
}

int clsLoading::Append(LoadRow load, bool updateOnly) {
    // An update replaces the current row and may change its type, so the check is for additions.
    if (!updateOnly) checkTypeOf(load.LoadID, load.TypeCode);
    return store(std::move(load), updateOnly);
}

void clsLoading::checkTypeOf(std::int32_t loadID, platform::Text typeCode) const {
    const int found = find(loadID);
    if (found != 0 && row(found).TypeCode != typeCode)
        throw platform::Error(platform::errKeyExists, "A load of another type has this id.");
}

void clsLoading::RemoveSelect(platform::Text typeCode, const std::vector<std::int32_t>& keptIDs) {
    removeRows([&](const LoadRow& load) {
        return load.TypeCode == typeCode && !load.ApplicationLoad &&
               std::ranges::find(keptIDs, load.LoadID) == keptIDs.end();
    });
}

void clsLoading::StartLocation(float feet) {
    LoadRow& load = change();
    checkNotNegative(feet);
    // An end of 0 means not entered yet, so a new load takes a start of 10. Moving a load from 0-5
    // to 10-15 needs the end set first: a start of 10 is refused while the end is 5.
    if (!load.PointLoad() && load.EndLocation != 0 && load.EndLocation <= feet) refuseOrder();
    load.StartLocation = feet;
}

void clsLoading::EndLocation(float feet) {
    LoadRow& load = change();
    checkNotNegative(feet);
    if (feet <= load.StartLocation) refuseOrder();
    load.EndLocation = feet;
}

void clsLoading::PointLoad(bool value) {
    LoadRow& load = change();
    // Without this return, setting False on a tapered load with equal ends would turn it into a
    // uniform one.
    if (value == load.PointLoad()) return;
    const bool uniform = load.StartingLL == load.EndingLL && load.StartingDL == load.EndingDL;
    load.TypeCode = value ? "P" : uniform ? "U" : "T";
}

clsLoading clsLoading::Clone(std::int32_t newCopyID) const {
    clsLoading clone = *this;
    std::erase_if(clone.table, [](const LoadRow& load) { return load.ApplicationLoad; });
    // The copied cursor may lie beyond the rows that are left, so it is set to the last one, or to
    // 0 when none is.
    clone.cursor = clone.size();
    clone.CopyID(newCopyID);
    return clone;
}

bool clsLoading::HasChanged(const clsLoading& other) const {
    const auto entered = std::views::filter([](const LoadRow& load) { return !load.ApplicationLoad; });
    // The order counts: the same loads in another order are a change, and so is a different number
    // of them.
    return !std::ranges::equal(table | entered, other.table | entered, sameLoad);
}

// ---- Durations

float clsLoading::UserLoadDuration(int index) const {
    if (!isLoadType(index)) return 0;
    return (limitStates ? limitStatesDurations : allowableStress)[index];
}

void clsLoading::UserLoadDuration(int index, float value) {
    // 120 becomes 1.2 and is taken for snow; 99 becomes 0.99 and is ignored without an error, and
    // the earlier factor stays.
    const float factor = value > 10 ? value / 100 : value;
    if (!limitStates && index == Snow && factor >= 1 && factor <= 1.25f) allowableStress[Snow] = factor;
}

void clsLoading::makeSnowOrRoof(std::int16_t loadType) {
    for (LoadRow& load : table)
        if (!load.ApplicationLoad && isSnowOrRoof(load.LoadDurationIndex)) load.LoadDurationIndex = loadType;
}

float clsLoading::durationOf(const LoadRow& load) const {
    // UserLoadDuration would answer 0 here, which a caller could take for a factor.
    if (!isLoadType(load.LoadDurationIndex)) throw platform::Error(platform::errIndex, "Unknown load type.");
    return UserLoadDuration(load.LoadDurationIndex);
}

// ---- Application loads

int clsLoading::findAppRow(bool partition, bool create) {
    // The two flags identify the row. As one is added only when none is found, there is at most
    // one row of each sort.
    const auto found = std::ranges::find_if(
        table, [&](const LoadRow& load) { return load.ApplicationLoad && load.IsPartition == partition; });
    if (found != table.end()) return static_cast<int>(found - table.begin()) + 1;
    if (!create) return 0;
    LoadRow& load = table.emplace_back();
    load.SpanID = SpanID();
    load.ApplicationLoad = load.UseOC = true;
    load.IsPartition = partition;
    return size();
}

bool clsLoading::removeWithoutLoad(int number) {
    const LoadRow& load = row(number);
    // Live and dead load are tested apart, so -10 and 10 keep their row although they add up to 0.
    // The start values suffice, since application loads have equal ends.
    if (std::abs(load.StartingLL) > noLoad || std::abs(load.StartingDL) > noLoad) return false;
    RemoveRow(number);
    return true;
}

void clsLoading::AppLiveLoad(float loadDuration, std::int16_t index, float length, float value) {
    // A value of 0 creates no row, but still clears the live load of an existing one, which stays
    // while it has dead load.
    const int number = findAppRow(false, value != 0);
    if (number == 0) return;
    LoadRow& load = table[number - 1];
    load.StartingLL = load.EndingLL = value;
    load.EndLocation = length;
    // After a removal the reference to the row must not be used again, hence the return.
    if (removeWithoutLoad(number)) return;
    UserLoadDuration(index, loadDuration);
    load.LoadDurationIndex = index;
}

void clsLoading::AppDeadLoad(std::int16_t index, float length, float value) {
    const int number = findAppRow(false, value != 0);
    if (number == 0) return;
    LoadRow& load = table[number - 1];
    load.StartingDL = load.EndingDL = value;
    load.EndLocation = length;
    if (removeWithoutLoad(number)) return;
    const bool hasLiveLoad = load.StartingLL != 0;  // which keeps its duration
    if (!hasLiveLoad) load.LoadDurationIndex = index;
}

void clsLoading::AppPartitionLoad(std::int16_t index, float length, float value) {
    const int number = findAppRow(true, value != 0);
    if (number == 0) return;
    // This row is shared with no other load, so it can go at once.
    if (value == 0) return RemoveRow(number);
    LoadRow& load = table[number - 1];
    // Both pairs are written each time, so that a partition load that changes between dead and
    // live leaves nothing behind in the other pair.
    load.StartingLL = load.EndingLL = index == Dead ? 0 : value;
    load.StartingDL = load.EndingDL = index == Dead ? value : 0;
    load.EndLocation = length;
    load.LoadDurationIndex = index;
}

}  // namespace selvara
