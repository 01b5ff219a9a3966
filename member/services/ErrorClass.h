// How the user is told of an error is a bit of its number.
#pragma once
#include <cstdint>

namespace selvara {

enum ErrorClass : std::int32_t {
    warningError = 0x1000,
    printoutNoteError = 0x2000,  // is not shown, but kept for the printout
    informationError = 0x4000,
    ownError = 0x8000,  // "Selvara Error", with its own text
};

}  // namespace selvara
