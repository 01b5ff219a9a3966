// Takes in what a check of a floor is told.
#include "FloorCheck.h"

#include <algorithm>

#include "FloorTables.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace flooring {

namespace {

// Column 0 gets the codes and column 1 the names. An entry without a name is left out of both, so
// that a row still pairs a code with its own name.
template <class Type, std::size_t count>
platform::Grid choices(const Type (&types)[count]) {
    platform::Grid list(2);
    for (const Type& type : types) {
        if (!*type.Name) continue;
        list[0].push_back(type.Code);
        list[1].push_back(std::string(type.Name));
    }
    return list;
}

}  // namespace

bool FloorChoice::isNamed() const {
    const std::string name = platform::trimmed(Name);
    return !name.empty() && !platform::sameText(name, "none");
}

// The joist, the layers and the application load stay as they were told; they carry over to the
// next check unless they are set again.
void FloorCheck::Reset() {
    input.Spans.clear();
    result = {};
}

void FloorCheck::AppendMember(float length) {
    // Rounding comes before the test, so a length that rounds to 0 is dropped silently, just like
    // a negative one.
    const float rounded = platform::roundEven(length, 4);
    if (rounded > 0) input.Spans.push_back(rounded);
}

platform::Grid FloorCheck::PickList(PerformanceListCode list) const {
    switch (list) {
        case toppingChoices:
            return choices(toppingTypes);
        case sheathingChoices:
            return choices(sheathingTypes);
        case ceilingChoices:
            return choices(ceilingTypes);
        case bridgingChoices:
            return choices(bridgingTypes);
    }
    return {};
}

void FloorCheck::Check(const FloorJoist& joist) {
    input.Joist = joist;
    // The joist's EA is multiplied by the plies, so a count of 0 would take its area away.
    input.Joist.Plies = std::max<std::int16_t>(joist.Plies, 1);
}

void FloorCheck::AppLoad(std::int32_t applicationClass, float load) {
    input.AppClass = applicationClass;
    input.AppLoad = load;
}

void VibrationCheck::Reset() {
    FloorCheck::Reset();
    performanceResult = {};
}

void VibrationCheck::rateBy(IPerformance&& performance, const FloorCalculation& calculation) {
    // The results exist after the calculation, and they are copied because the rating object may
    // be a temporary. Its warning is not taken over.
    performance.Calc(calculation);
    performanceResult = {
        .Note = performance.Note(), .Message = performance.Message(), .Rating = performance.Rating()};
}

}  // namespace flooring
