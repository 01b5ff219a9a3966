/*
 * Throws for finiteValue and ratioOf: overflow for NaN or infinity, division by zero for a
 * capacity not above 0.
 */
#include "Ratios.h"

#include "platform/Error.h"

namespace trelvapi {

void throwNoNumber() {
    throw platform::Error(platform::errOverflow, "A force or capacity of a check is not a number.");
}

void throwNoCapacity() {
    throw platform::Error(platform::errDivisionByZero,
                          "A check cannot be made: the property data give a part no capacity.");
}

}  // namespace trelvapi
