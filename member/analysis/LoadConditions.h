// The ways in which a member is loaded, each solved on its own.
#pragma once
#include <limits>
#include <vector>

#include "BeamTables.h"
#include "LoadMask.h"

namespace selvara {

struct LoadCondition {
    std::int32_t Mask = 0;
    LoadCategory Category = livePart;  // of the loads that it is made for
    std::int16_t DurationIndex = Dead;
    float DurationFactor = 0;
    // Live load counts only here: on one side of a hole, or where a check load stands. What lifts the span of
    // the hole acts on its other side.
    double From = -everywhere, To = everywhere;
    std::int32_t WholeMembers = 0;  // bits of further members, whose live load counts wherever it is

    // Live loads that last longer are left out; dead load acts in every condition but that of the
    // self-weight.
    bool takes(LoadCategory category, std::int16_t durationIndex) const {
        return category == Category || (isLive(category) && isLive(Category))
                   ? durationIndex <= DurationIndex
                   : category == deadPart && (Mask & loadMask::withDeadLoad) != 0;
    }
    // Members count from 0 here. Only live loads come in patterns.
    bool loadsMember(LoadCategory category, int member) const {
        const bool carriesLive = ((Mask | WholeMembers) & loadMask::member(member + 1)) != 0;
        return !isLive(category) ||
               (category == livePart ? carriesLive : !carriesLive || cutsMember(category, member));
    }
    bool cutsMember(LoadCategory category, int member) const {
        return !loadsWholeMembers(category) && (Mask & ~WholeMembers & loadMask::member(member + 1)) != 0;
    }
    bool loadsWholeMembers(LoadCategory category) const {
        return !isLive(category) || (From == -everywhere && To == everywhere);
    }
    // Leaves the part of a load that acts; false when there is none.
    bool limit(LoadCategory category, int member, LineLoad& load) const {
        if (!loadsMember(category, member)) return false;
        if (!cutsMember(category, member)) return true;
        if (category == livePart) return load.cut(From, To);
        return From == -everywhere ? load.cut(To, everywhere) : load.cut(-everywhere, From);
    }

    static constexpr double everywhere = std::numeric_limits<double>::infinity();
};

// Every analysis begins with these; conditions count from 1.
constexpr int weightCondition = 1;
constexpr int deadCondition = 2;

// The durations of the live loads, the shortest type first; one without a factor when there is no live load.
std::vector<LoadDuration> liveDurations(const std::vector<LoadRecord>& loads);

// There is a condition for each pattern, or for each check load, and one for each side of each hole; beside
// load that lifts, also for each side of every place over a hole where a load begins or ends. Each of them
// comes once for every duration. The two conditions above go before them.
std::vector<LoadCondition> loadConditions(const BeamTables& beam, const std::vector<LoadDuration>& durations,
                                          bool checkLoads);

constexpr double checkLoadFromEnd = 15;  // inches, on members longer than twice that: the maker's rule

// A concentrated load in the middle of every member, near both ends of those that are longer than 30 inches,
// and at the edges of holes. Each is a condition of its own.
std::vector<LoadRecord> checkLoads(const BeamTables& beam, double force);

}  // namespace selvara
