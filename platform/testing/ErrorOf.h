// For tests of failures: EXPECT_EQ(errorOf([] { strictNumber("x"); }), errTypeMismatch).
#pragma once
#include "Error.h"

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

}  // namespace platform
