#include "Ratios.h"

#include <cmath>

#include "platform/Error.h"

namespace trelvapi {

double finiteValue(double value) {
    if (!std::isfinite(value)) {
        throw platform::Error(platform::errOverflow, "A force or capacity of a check is not a number.");
    }
    return value;
}

double ratioOf(double demand, double capacity) {
    if (finiteValue(capacity) <= 0) {
        throw platform::Error(platform::errDivisionByZero,
                              "A check cannot be made: the property data give a part no capacity.");
    }
    return finiteValue(demand / capacity);
}

}  // namespace trelvapi
