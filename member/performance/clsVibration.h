// Checks a floor of joists against the Canadian vibration criterion, and has its feel rated on request.
#pragma once
#include "FloorCheck.h"

namespace selvara {

class clsVibration : public FloorCheck {
public:
    using FloorCheck::FloorCheck;

    void Reset() override;
    // Answers the note of the criterion: an empty one for other building codes and for what is no floor.
    std::string Calc(const FloorCalculation& calculation) override;

    const std::string& Note(bool performance = false) const override { return of(performance).Note; }
    const std::string& Message(bool performance = false) const override { return of(performance).Message; }
    double Rating(bool performance = false) const override { return of(performance).Rating; }

private:
    const FloorResult& of(bool performance) const { return performance ? feel : result; }

    FloorResult feel;  // of the performance rating
};

}  // namespace selvara
