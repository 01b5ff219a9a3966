// For tests of failures: EXPECT_EQ(errorOf([] { strictNumber("x"); }), errTypeMismatch).
#pragma once
#include <string>

#include "platform/Error.h"

namespace platform {

// The number of the error that ends the steps; 0 when they end well.
template <class F>
std::int32_t errorOf(F steps) {
    try {
        steps();
        return 0;
    } catch (const Error& error) {
        return error.number;
    }
}

// The number and description of the error that the steps throw, "13: Type mismatch"; empty when they end
// well.
template <class F>
std::string errorTextOf(F steps) {
    try {
        steps();
        return {};
    } catch (const Error& error) {
        return std::to_string(error.number) + ": " + error.what();
    }
}

}  // namespace platform
