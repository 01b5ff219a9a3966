// What the loads of one condition do at one support, apart by the type of the loads and by whether they grow
// with the spacing: part 0 does not, part 1 is per unit of spacing.
#pragma once
#include <array>

#include "member/services/DesignMethod.h"
#include "platform/Error.h"

namespace selvara {

// Error 9 for a part or type that doesn't exist.
class DurationValues {
public:
    double& operator()(int spacingPart, int durationIndex) {
        return values[checked(spacingPart, 2)][checked(durationIndex, loadTypeCount)];
    }
    double operator()(int spacingPart, int durationIndex) const {
        return values[checked(spacingPart, 2)][checked(durationIndex, loadTypeCount)];
    }
    double operator()(int spacingPart) const {  // of all types
        double sum = 0;
        for (double value : values[checked(spacingPart, 2)]) sum += value;
        return sum;
    }
    double at(double spacing, int durationIndex) const {
        return (*this)(0, durationIndex) + spacing * (*this)(1, durationIndex);
    }

private:
    static int checked(int index, int count) {
        if (index < 0 || index >= count) throw platform::Error(platform::errIndex, "Subscript out of range");
        return index;
    }
    std::array<std::array<double, loadTypeCount>, 2> values{};
};

struct clsReaction {
    DurationValues Reaction;           // positive upward
    DurationValues PointLoadReaction;  // what comes from point loads that stand on the support
};

struct clsMoment {
    DurationValues Moment;  // negative where the member hogs
    std::array<DurationValues, 2>
        ETheta;  // of the span that starts at the support, and of the one that ends there
};

}  // namespace selvara
