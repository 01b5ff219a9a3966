// What the checks of a floor have in common: they take their input and answer their results alike.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "IPerformance.h"

namespace flooring {

struct FloorChoice {
    std::int32_t Code = 0;
    std::string Name;
    bool isNamed() const;  // the name is neither empty nor "None"
};

// All that a check is told about a member.
struct FloorInput {
    std::vector<float> Spans;
    FloorJoist Joist;
    FloorChoice Topping, Sheathing, Ceiling, Bridging;
    std::int32_t AppClass = 0;
    float AppLoad = 0, AppDefl = 0;
};

struct FloorResult {
    std::string Note{}, Message{}, Warning{};
    double Rating = 0;
};

class FloorCheck : public IPerformance {
public:
    explicit FloorCheck(FloorInput input = {}) : input(std::move(input)) {}

    void Reset() override;
    void AppendMember(float length) override;

    void Topping(std::int32_t code, std::string name) override { input.Topping = {code, std::move(name)}; }
    void Sheathing(std::int32_t code, std::string name) override {
        input.Sheathing = {code, std::move(name)};
    }
    const std::string& SheathingName() const override { return input.Sheathing.Name; }
    void Ceiling(std::int32_t code, std::string name) override { input.Ceiling = {code, std::move(name)}; }
    void Bridging(std::int32_t code, std::string name) override { input.Bridging = {code, std::move(name)}; }
    platform::Grid PickList(PerformanceListCode list) const override;

    void Check(const FloorJoist& joist) override;
    void AppLoad(std::int32_t applicationClass, float load) override;
    void AppDefl(float deflection) override { input.AppDefl = deflection; }

    const std::string& Note(bool = false) const override { return result.Note; }
    const std::string& Message(bool = false) const override { return result.Message; }
    const std::string& Warning() const override { return result.Warning; }
    double Rating(bool = false) const override { return result.Rating; }

protected:
    FloorInput input;
    FloorResult result;
};

// A check of the vibration also answers for the performance rating that it has had made.
class VibrationCheck : public FloorCheck {
public:
    void Reset() override;

    const std::string& Note(bool performance = false) const override { return of(performance).Note; }
    const std::string& Message(bool performance = false) const override { return of(performance).Message; }
    double Rating(bool performance = false) const override { return of(performance).Rating; }

protected:
    void rateBy(IPerformance&& performance, const FloorCalculation& calculation);

    FloorResult performanceResult;

private:
    const FloorResult& of(bool performance) const { return performance ? performanceResult : result; }
};

}  // namespace flooring
